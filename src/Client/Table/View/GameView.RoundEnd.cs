using System.Collections;
using System.Numerics;
using Google.Protobuf.Collections;
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>The end of a round: open hands, action tips, win effects and horse tiles.</summary>
public partial class GameView
{
    /// <summary>Seconds until the losers' hands open, for which a Sichuan kong holds the messages back, and until the horses turn over.</summary>
    const float OthersLater = 1.5f,
        SichuanKongTime = 0.7f,
        HorseDelay = 2;

    GameAniView? ShowEffects()
    {
        gameAniView?.Object.SetActive(true);
        return gameAniView;
    }

    /// <summary>Lays all hands open, the winners' first.</summary>
    /// <param name="handCardLineMap">What everyone held.</param>
    /// <param name="winnerDirection">Who won.</param>
    /// <param name="cardInfo">The discard that was won on.</param>
    /// <param name="isAni">Animate.</param>
    /// <param name="othersLater">Seconds after which the losers' hands open, when it is animated.</param>
    public void ShowAllPlayersHandCard(
        MapField<long, Bean_Card_HandCardLineInfo> handCardLineMap,
        IReadOnlyList<Direction> winnerDirection,
        Bean_Card_HandCardInfo? cardInfo,
        bool isAni,
        float othersLater = OthersLater
    )
    {
        StopRoutine(openingHands);
        openingHands = StartRoutine(Delay_ShowAllPlayersHandCard(handCardLineMap, winnerDirection, cardInfo, isAni, othersLater));
    }

    IEnumerator Delay_ShowAllPlayersHandCard(
        MapField<long, Bean_Card_HandCardLineInfo> handCardLineMap,
        IReadOnlyList<Direction> winnerDirection,
        Bean_Card_HandCardInfo? cardInfo,
        bool isAni,
        float othersLater
    )
    {
        yield return GetWaitForEndOfFrame();
        if (Model is not { } model)
            yield break;
        model.SetStatisticGhostNum();
        var hands = handCardLineMap
            .Select(entry => (Seat: model.GetPlayerRelativeDirection(entry.Key), entry.Value.HandCardMap))
            .Where(entry => handCardViewMap.ContainsKey(entry.Seat))
            .ToArray();
        foreach (var (seat, tiles) in hands.Where(hand => winnerDirection.Contains(hand.Seat)))
        {
            handCardViewMap[seat].ShowOpenCards(tiles, cardInfo, isAni);
            handCardViewMap[seat].MarkWinningTile();
        }
        if (isAni && othersLater > 0)
            AfterDelay(othersLater, OpenOthers);
        else
            OpenOthers();
        ClearPoint();
        HideDisplayCard();

        void OpenOthers()
        {
            foreach (var (seat, tiles) in hands.Where(hand => !winnerDirection.Contains(hand.Seat)))
                handCardViewMap[seat].ShowOpenCards(tiles, null, isAni);
        }
    }

    /// <summary>Plays the win effect over a winning tile; the offset and <paramref name="isScreenPos"/> are for flat tiles.</summary>
    public virtual void AddHuEffect(Vector3 pos, float x, float y, bool isScreenPos) =>
        FlatEffect.PlayOnce("HuPaiEffect", Transform, (isScreenPos ? pos : Transform.ToLocal(pos)) + new Vector3(x, y, 0), 1.33f);

    // ---- calls and tips ----

    /// <summary>The size of a winner's word: smaller when several win at once.</summary>
    public static float WinWordScale(int winners) => winners == 1 ? 1 : 0.8f;

    /// <summary>What a discard is called that so many players win on.</summary>
    public static GameTipType NameOfGift(int winners) =>
        winners switch
        {
            3 => GameTipType.YiPaoSanXiang,
            2 => GameTipType.YiPaoShuangXiang,
            _ => GameTipType.DianPao,
        };

    public virtual void PlayHuSound(Direction flag, ActionType type)
    {
        if (Model?.GetPartnerInfoByDirection(flag) is { } player)
            App.AudioManager.PlaySound(
                AudioPath.ActionSound(player.Sex, type == ActionType.LianHu && GameUtils.IsCrazyMj() ? ActionType.Ron : type)
            );
    }

    /// <summary>Plays the voice and effect of a call: 吃 碰 杠 胡.</summary>
    public virtual void PlayActionTip(
        Direction flag,
        ActionType type,
        float delayTime,
        float scale,
        AniCallBack.CompleteDelegate? complete = null,
        object? param = null
    )
    {
        PlayHuSound(flag, type);
        if (type is ActionType.MinKong or ActionType.AnKong or ActionType.KaKong or ActionType.GhostKong && GameUtils.IsAreaScMj())
            App.SocketMessageHandler.LockByTime(SichuanKongTime);
        HideDisplayCard();
        if (ShowEffects() is { } effects)
            effects.PlayActionTip(flag, type, delayTime, scale, complete, param);
        else
            complete?.Invoke(param);
    }

    public virtual void PlayGameTip(Direction flag, GameTipType type)
    {
        // Of two players one loses alone, so there is nobody to pay for.
        if (Model is not { } model || model.GetPlayerNums() == 2 && type is GameTipType.JiuZhangLuoDi or GameTipType.ShiErZhangLuoDi)
            return;
        ShowEffects()?.PlayGameTip(flag, type);
        if (type == GameTipType.DianPao)
            ActionPanel?.HideAllBtns();
    }

    /// <param name="player">Whose seat.</param>
    /// <param name="score">What the seat won or lost.</param>
    /// <param name="state">The protocol's CoinUpdateState, or -1.</param>
    public virtual void PlayTipScore(Direction player, long score, int state) => ShowEffects()?.PlayTipScore2(player, score, state);

    public virtual void PlayGameSpine(string type) => ShowEffects()?.PlayGameSpine(type);

    /// <summary>The picture of a pattern at the end of a round; empty when it has none.</summary>
    public static string GetEndImgSource(YakuType key) => key.Row()?.Picture ?? "";

    // ---- horse tiles ----

    static readonly GameType[] withoutHorses =
    [
        GameType.TypeXueLiuChengHe,
        GameType.TypeXueZhanDaoDi,
        GameType.TYPE_CRAZYMJ,
        GameType.TYPE_CRAZYMJ_BUXIPAI,
        GameType.TYPE_HONGZHONGXUELIU,
        GameType.TYPE_HONGZHONGXUELIU_BXP,
        GameType.TypeHZTuiDaoHu,
    ];

    readonly Dictionary<Direction, IHorseGroup> horses = [];

    /// <summary>Lays out the horse tiles, which are turned up after the round.</summary>
    /// <param name="quietly">No hint and no sound: the table is being restored after a reload.</param>
    public void LayHorses(bool quietly = false)
    {
        var game = (GameType)(Model?.homeInfo?.Category ?? 0);
        if (IsAmongFriends || IsLevel || KaimaCard is not { ActiveSelf: false } || withoutHorses.Contains(game))
            return;
        var twoPlayers = game == GameType.TypeTwo;
        KaimaCard.SetActive(!twoPlayers);
        if (quietly)
            return;
        if (!twoPlayers && Model?.roundInfo is { } round && round.DealerUid != GameContext.Uid)
            Overlay?.notices.Say(NoticeRank.Round, "对局结束后四家买马");
        App.AudioManager.PlaySound(AudioPath.Playcard);
    }

    void ClearHorses(bool stay)
    {
        if (!stay)
            KaimaCard?.SetActive(false);
        foreach (var group in horses.Values)
            group.Lay();
    }

    protected void AddHorses(Direction seat, IHorseGroup group)
    {
        horses[seat] = group;
        group.Sit(seat);
    }

    public IHorseGroup? HorsesOf(Direction seat) => horses.GetValueOrDefault(seat);

    /// <summary>Turns up the horses of the round, and which of them hit.</summary>
    /// <param name="info">The round's end.</param>
    /// <param name="delay">Seconds until then.</param>
    /// <param name="seen">They have turned over before the player's eyes, and only return to the table.</param>
    public virtual void showKaimaInfo(Push_Desk_RoundEndInfo info, float delay = HorseDelay, bool seen = false)
    {
        if (Model is not { } model || info.BeanDeskRoundItemInfo is not { } round || GameUtils.GetHomeType() == HomeType.REPLAY)
            return;
        var results = round.ResultList.LastOrDefault(result => result.Uid == GameContext.Uid)?.OpenHorseResult;
        foreach (var (uid, own) in model.homeInfo?.Category == (int)GameType.TypeZhuanZhuan ? round.BirdInfo : round.HorseInfo)
        {
            if (!horses.TryGetValue(model.GetPlayerRelativeDirection(uid), out var group))
                continue;
            var tiles = own
                .HorseList.Select(horse => new KaimaCardInfo(
                    horse.Cid,
                    KaimaCardInfo.HitOf(results?.LastOrDefault(result => result.SourceUid == uid && result.Cid == horse.Cid))
                ))
                .ToArray();
            AfterDelay(
                delay,
                () =>
                {
                    KaimaCard?.SetActive(true);
                    if (seen)
                        group.LayOpen(tiles);
                    else
                        group.SetData(tiles);
                }
            );
        }
    }
}
