/*
 * Plays the end of a round as timed steps on the table view. ShowGameEnd collects the winners,
 * lets Announce play the win at once and return a lead in seconds, then starts two sequences side
 * by side: one opens the hands and later brings up the result, the other shows the patterns. Both
 * count from the same lead, so changing it shifts both. After a reconnect the hands are opened
 * from the same message without announcement or delays. The class adds no round state of its own;
 * the data comes from the message and the current Model and View.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The end of a Guangdong round: who won and how, the open hands, the patterns, and then the result.</summary>
public sealed class GuangDongGameViewCompt : BaseGameViewCompt
{
    /// <summary>Seconds until the hands open: after a special win's scene has begun, and after a win on a discard.</summary>
    const float SceneLead = 0.5f,
        DiscardLead = 0.3f;

    /// <summary>Milliseconds until the word of a win on a discard shows.</summary>
    const float WordDelay = 500;

    public override void Init(object?[] datas) => playType = PlayType.AreaGd;

    /// <summary>
    /// Without a table model this gives Unknown, so callers need no null check.
    /// </summary>
    static Direction Seat(long uid) => Model?.GetPlayerRelativeDirection(uid) ?? Direction.Unknown;

    /// <summary>
    /// A result counts as a win only if it carries a winning tile. The list keeps the order of
    /// ResultList, which decides whom GetWiner falls back to, and is empty if nobody won.
    /// </summary>
    static List<Bean_Desk_ResultItemInfo> Winners(Bean_Desk_RoundItemInfo round) =>
        [.. round.ResultList.Where(result => result.WinCardInfo != null)];

    /// <summary>Whose win is presented: the local player's, or else the first.</summary>
    static Bean_Desk_ResultItemInfo? GetWiner(List<Bean_Desk_ResultItemInfo> winners) =>
        winners.Find(winner => winner.Uid == GameContext.Uid) ?? winners.FirstOrDefault();

    public override void ShowAllHandCardForReconnet(PbMessage msg)
    {
        if (msg.PushDeskRoundEndInfo?.BeanDeskRoundItemInfo is not { } round)
            return;
        var winners = Winners(round);
        // Only a win on a discard passes a tile here, the same one that Announce hands out as
        // inserted; every other ending passes null.
        View?.ShowAllPlayersHandCard(
            round.HandCardInfoList,
            [.. winners.Select(winner => Seat(winner.Uid))],
            round.EndType == (int)EndType.Ron ? GetWiner(winners)?.WinCardInfo : null,
            false
        );
    }

    public override void ShowGameEnd(PbMessage msg)
    {
        // Sent before the checks, so the request goes out even if the message has no round or
        // there is no view.
        MahjongSocketCmd.ReqPlayerPowerInfo();
        if (msg.PushDeskRoundEndInfo is not { BeanDeskRoundItemInfo: { } round } end || View is not { } table)
            return;
        var winners = Winners(round);
        // Has to run before the sequences are built, because both need lead and the first also
        // needs inserted.
        var lead = Announce(table, round, winners, out var inserted);
        var seats = winners.Select(winner => Seat(winner.Uid)).ToArray();
        var quick = GameUtils.IsQuickMode();
        var patterns = !quick && SeesPatterns;
        var list = patterns ? Patterns(round) : [];
        var isFlat = table is FlatGameView;
        // How long the open hands can be seen before the result covers them.
        var celebration =
            isFlat ? 3
            : patterns ? 1.8f
            : 3.6f;
        // The second interval starts when the hands open and contains lead once more. Example: a
        // discard win in 3D with the single pattern QiDui opens the hands at 0.3 s, shows the
        // pattern at 0.3 + 1.8 = 2.1 s, and brings the result 0.3 + 2.5 + 1.8 = 4.6 s after the
        // opening, at 4.9 s. In quick mode the result follows one second after the opening.
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(lead)
                .AppendCallback(() => table.ShowAllPlayersHandCard(round.HandCardInfoList, seats, inserted, true))
                .AppendInterval(quick ? 1 : lead + PatternTime(list) + celebration)
                .AppendCallback(() =>
                {
                    if (end.BeanDeskLevelResultInfo is { } level)
                        App.WindowManager.Open(WindowConst.LevelResultWindow, level);
                    else
                        AskResults(ResultConst.HandleResult, msg);
                })
        );
        // The patterns follow when the hands lie open.
        var opening = isFlat ? 1 : 1.8f;
        if (!quick)
            AddSequence(
                Stage
                    .Tweens.Sequence()
                    .AppendInterval(lead + opening)
                    .AppendCallback(() => ShowPatterns(table, patterns, list, GetWiner(winners)))
            );
        GameUtils.Vibrate(false);
    }

    /// <summary>Announces the winners; returns the delay before the hands open.</summary>
    static float Announce(
        GameView table,
        Bean_Desk_RoundItemInfo round,
        List<Bean_Desk_ResultItemInfo> winners,
        out Bean_Card_HandCardInfo? inserted
    )
    {
        inserted = null;
        if (GetWiner(winners) is not { } winner)
            return 0;
        if (round.EndType == (int)EndType.Tumo)
        {
            // A special scene replaces the usual win word and its vibration. If both counters are
            // set, only the last-tile scene plays.
            if (winner.BaseMultiResult?.LastTileWin >= 1)
            {
                table.PlayGameSpine("Haidilaoyue");
                return SceneLead;
            }
            if (winner.BaseMultiResult?.ExtraTileWin >= 1)
            {
                table.PlayGameSpine("Gangshangkaihua");
                return SceneLead;
            }
            ShowWin(table, winner, ActionType.Tumo, delay: 0, scale: 1);
            return 0;
        }
        if (round.EndType != (int)EndType.Ron)
            return 0;
        inserted = winner.WinCardInfo;
        foreach (var one in winners)
            ShowWin(table, one, ActionType.Ron, WordDelay, GameView.WinWordScale(winners.Count));
        // The Uid of the winning tile is that of the player who gave it up, so this tip appears at
        // their seat, not at a winner's.
        table.PlayGameTip(Seat(winner.WinCardInfo.Uid), GameView.NameOfGift(winners.Count));
        // A tile robbed from a kong never reached the river, so there is no discard to put the
        // effect on.
        if (!winner.RobKongWin)
            table.addPaoEffectToRiver(true);
        return DiscardLead;
    }

    /// <summary>
    /// The delay is in milliseconds, unlike the lead that Announce returns. Only the local player's
    /// own win vibrates.
    /// </summary>
    static void ShowWin(GameView table, Bean_Desk_ResultItemInfo winner, ActionType type, float delay, float scale)
    {
        table.PlayActionTip(Seat(winner.Uid), type, delay, scale);
        if (winner.Uid == GameContext.Uid)
            GameUtils.VibrateOnWin();
    }

    // ---- patterns ----

    /// <summary>The patterns to show: the local player's alone in the middle, otherwise each winner's at their seat.</summary>
    static List<FanData> Patterns(Bean_Desk_RoundItemInfo round)
    {
        var list = new List<FanData>();
        foreach (var result in round.ResultList)
        {
            if (PatternOf(result) is not { } type)
                continue;
            // Drops whatever was collected from earlier results. If the local player has no
            // pattern, the loop goes on and the others' are shown.
            if (result.Uid == GameContext.Uid)
                return [new(type, Direction.Unknown)];
            list.Add(new(type, Seat(result.Uid)));
        }
        // A lone pattern moves from its seat to the middle.
        if (list.Count == 1)
            list[0].flag = Direction.Unknown;
        return list;
    }

    static YakuType? PatternOf(Bean_Desk_ResultItemInfo result)
    {
        // This game type derives its pattern from counters instead of YakuList: SevenPair 0 gives
        // none, SevenPair 1 with two kongs gives ShuangHaoHuaQiXiaoDui, and a kong count outside 1
        // to 3 gives plain QiDui.
        if (Model?.homeInfo?.Category == (int)GameType.TypeTuiDaoHu && result.BaseMultiResult is { } multi)
            return multi.SevenPair < 1
                ? null
                : multi.QiduiKongCount switch
                {
                    1 => YakuType.HaoHuaQiXiaoDui,
                    2 => YakuType.ShuangHaoHuaQiXiaoDui,
                    3 => YakuType.SanHaoHuaQiXiaoDui,
                    _ => YakuType.QiDui,
                };
        if (result.WinCardInfo == null || result.YakuList.Count == 0)
            return null;
        var type = (YakuType)result.YakuList.Keys.First();
        // A pattern without a skin is left out here, so PatternTime reserves no time for something
        // that cannot be played.
        return View?.gameAniView?.GetFanSkinName(type, Direction.Unknown) is { Length: > 0 } ? type : null;
    }

    /// <summary>How long the patterns are celebrated, in seconds.</summary>
    static float PatternTime(List<FanData> list) =>
        list switch
        {
            [] => 0,
            [var only] => 0.5f
                + only.type switch
                {
                    YakuType.TianHu
                    or YakuType.DiHu
                    or YakuType.HaoHuaQiXiaoDui
                    or YakuType.ShuangHaoHuaQiXiaoDui
                    or YakuType.SanHaoHuaQiXiaoDui => 2.5f,
                    YakuType.QingYiShe
                    or YakuType.HunYiShe
                    or YakuType.ZiYiSe
                    or YakuType.PengHu
                    or YakuType.HunPeng
                    or YakuType.QingPeng
                    or YakuType.QiDui
                    or YakuType.QiXiaoDui
                    or YakuType.QingYaoJiu
                    or YakuType.HunYaoJiu
                    or YakuType.ShiSanYao => 2,
                    _ => 1.47f,
                },
            _ => 1.733f,
        };

    /// <summary>Plays the animated patterns, or shows the winner's highest one as a plain picture.</summary>
    static void ShowPatterns(GameView table, bool animated, List<FanData> list, Bean_Desk_ResultItemInfo? winner)
    {
        if (animated)
        {
            // An empty list shows nothing; it does not fall back to the plain picture.
            if (list.Count > 0)
                table.gameAniView?.PlayEndTipSpine(list);
            return;
        }
        if (winner is not { YakuList.Count: > 0 })
            return;
        // Equal values are decided by the higher key, so the choice does not depend on the map's
        // order: with 5 and 9 both worth 2, 9 is shown.
        var type = winner.YakuList.OrderByDescending(yaku => yaku.Value).ThenByDescending(yaku => yaku.Key).First().Key;
        const int lastPlain = 32; // patterns with higher numbers get the brighter effects of a rare one
        if (GameView.GetEndImgSource((YakuType)type).Length > 0)
            table.gameAniView?.PlayEndTip((YakuType)type, type > lastPlain);
    }
}
