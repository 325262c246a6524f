/*
 * Shows a win while the round is running. OnHu holds back later messages, closes open panels and
 * hands over to ShowSelfDrawn or ShowOnDiscard, which add the tile to the winner's row, record the
 * win in the model and play words and patterns. In blood battle the winner's rank follows through
 * ShowEndState. If the local player is among the winners, CloseHand then greys the hand, which
 * relies on the tile already being in the front row. RebuildWins uses the same rows, ShowMask and
 * AsDiscard after a reload.
 */
using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.Table;

/// <summary>Wins during play: the tile goes to the winner's row, and later messages wait for the effects.</summary>
public sealed partial class ScmjGameControllerCompt
{
    /// <summary>For how long a win holds back the messages that follow it, with patterns to show and without.</summary>
    const float WithPatterns = 1.9f,
        Plain = 1.1f;

    /// <summary>Seconds until a winner's rank shows at the seat.</summary>
    const float FlagDelay = 2;

    /// <summary>
    /// Listener for XUELIU_HU. Bodies of another kind are ignored. A win without a tile, or without
    /// a model, still locks the messages and closes the panels, but shows nothing more.
    /// </summary>
    void OnHu(object? body)
    {
        if (body is not PbMessage { PushDeskHuInfo: { } win } message)
            return;
        using var time = new RunTime("OnHu");
        // False only if the Sichuan view is there and finds no pattern. Without that view patterns
        // are assumed, which gives the longer lock of 1.9 seconds instead of 1.1.
        var patterns = View?.GetCompt() is not ScmjGameViewCompt family || family.GetFanListFromHuInfo(win) is { Count: > 0 };
        App.SocketMessageHandler.LockByTime(patterns ? WithPatterns : Plain);
        var table = App.ControllerManager.GetController<GameController>(ControllerConst.Game);
        table?.EndIntroduction();
        table?.HideKaKongCard(message);
        View?.CheckCloseActionPanel();
        View?.HideDisplayCard();
        if (win.Card is not { } tile || Model is not { } model)
            return;
        var best = BestOwnMulti(win);
        // The result tells whether the front seat won. Other kinds of win add no tile and count as
        // not won, though CloseHand below still goes by the list of winners.
        var won = (EndType)win.WinType switch
        {
            EndType.Tumo => ShowSelfDrawn(model, win, tile, patterns),
            EndType.Ron => ShowOnDiscard(model, win, tile, patterns),
            _ => false,
        };
        // Must come after the switch: ShowMask greys the hand only if the front row already holds
        // a won tile.
        if (win.Winners.Contains(GameContext.Uid))
            CloseHand();
        if (won && GameUtils.IsCrazyMj())
            CelebrateCrazy(best);
    }

    /// <summary>For the developer's panel: a sample won tile at every seat.</summary>
    public void TestHuPai()
    {
        // Goes to the rows alone and not to the model, yet the sample in the front row counts as a
        // win the next time ShowMask runs.
        foreach (var seat in GameUtils.GetDirectionArray())
            WonTiles?.AddHuCard(seat, new() { Cid = 28 }, Direction.Right, hasEffect: true);
    }

    /// <summary>For developers: adds a tile to a seat's won tiles, as if the seat had drawn it.</summary>
    [CalledByPatches]
    public void ShowHu(Direction flag, int Cid, bool ani) => WonTiles?.AddHuCard(flag, new() { Cid = Cid }, flag, ani);

    /// <summary>The local player's multiplier in an unlimited-win type; also raises the overlay's best score.</summary>
    static int BestOwnMulti(Push_Desk_HuInfo win)
    {
        // Zero in other game types, or when the local player has no entry among the winners'
        // details.
        if (!GameUtils.IsCrazyMj() || !win.WinInfos.TryGetValue(GameContext.Uid, out var own))
            return 0;
        if (Overlay is { } overlay)
            overlay.maxCrzayHuScore = Math.Max(overlay.maxCrzayHuScore, own.TotalBaseMulti);
        // The floor of 0 matters to CelebrateCrazy, which compares this value with a threshold
        // that may itself be 0.
        return Math.Max(0, own.TotalBaseMulti);
    }

    /// <summary>Returns whether the local player has won.</summary>
    bool ShowSelfDrawn(GameModel model, Push_Desk_HuInfo win, Bean_Card_HandCardInfo tile, bool patterns)
    {
        var lastTile = win.WinInfos.Values.Any(info => info.LastTileWin > 0);
        // A last-tile win goes before a win after a kong. With LastTileWin 1 and ExtraTileWin 1 in
        // the same entry, lastTile is true and this is false, so just the last-tile animation
        // plays.
        var afterKong = win.WinInfos.Values.Any(info => info.LastTileWin <= 0 && info.ExtraTileWin >= 1);
        var special = lastTile || afterKong;
        var delay = special ? WithPatterns : 0;
        // OnHu may have locked for only 1.1 seconds, less than the 1.9 that the patterns now wait
        // for the animation.
        if (special)
            App.SocketMessageHandler.LockByTime(WithPatterns);
        var seat = model.GetPlayerRelativeDirection(tile.Uid);
        WonTiles?.AddHuCard(seat, AsDiscard(tile), seat, hasEffect: true);
        // The winning tile was drawn into the hand, so it has to leave the hand view, found by its
        // Sid, and the rest is put in order again.
        if (View?.handCardViewMap.GetValueOrDefault(seat) is { } hand)
        {
            hand.DoPutdown(tile.Sid, 0, 0);
            hand.OrderHandCard();
        }
        model.TakeWin(tile.Uid, tile, selfDrawn: true);
        // One announcement per win: the special animation, else the win word with its sound, else
        // the plain action tip when there are no patterns.
        if (special)
            View?.PlayGameSpine(lastTile ? "Haidilaoyue" : "Gangshangkaihua");
        else if (patterns)
            SayWin(seat, ActionType.Tumo);
        else
            View?.PlayActionTip(seat, ActionType.Tumo, delayTime: 0, scale: 1);
        // Blood battle goes through ShowPatterns even for a special win, since the rank hangs on
        // its callback. In other types a special win shows no patterns.
        if (IsBloodBattle)
        {
            // A winner missing from WinIndexs gets index 0.
            var flag = new EndStateParam(seat, EndType.Tumo, win.WinIndexs.GetValueOrDefault(tile.Uid));
            ShowPatterns(win, delay, ShowEndState, flag);
        }
        else if (!special)
            ShowPatterns(win, delay);
        if (seat == Direction.Front)
            GameUtils.VibrateOnWin();
        return seat == Direction.Front;
    }

    /// <inheritdoc cref="ShowSelfDrawn"/>
    bool ShowOnDiscard(GameModel model, Push_Desk_HuInfo win, Bean_Card_HandCardInfo tile, bool patterns)
    {
        var lastDiscard = GameUtils.IsCrazyMj() && win.WinInfos.Values.Any(info => info.HaidiGun >= 1);
        if (lastDiscard)
            PlayLastDiscard(model, win);
        // The tip stands at the seat the tile came from and depends on how many players won on it.
        View?.PlayGameTip(model.GetPlayerRelativeDirection(tile.Uid), GameView.NameOfGift(win.Winners.Count));
        var won = false;
        var scale = GameView.WinWordScale(win.Winners.Count);
        // One tile can win for several players. Each gets an own copy in the row and an own record
        // in the model.
        foreach (var winner in win.Winners)
        {
            var seat = model.GetPlayerRelativeDirection(winner);
            WonTiles?.AddHuCard(seat, AsDiscard(tile), seat, hasEffect: true);
            model.TakeWin(winner, tile, selfDrawn: false);
            var flag = IsBloodBattle ? new EndStateParam(seat, EndType.Ron, win.WinIndexs.GetValueOrDefault(winner)) : null;
            // After a last-discard animation the win word is left out, except in blood battle,
            // where the rank must still be shown.
            if (flag != null || !lastDiscard)
            {
                // The plain tip gets ShowEndState as its callback, while the win word has none, so
                // there it is called directly. Outside blood battle the flag is null and
                // ShowEndState does nothing.
                if (!patterns)
                    View?.PlayActionTip(seat, ActionType.Ron, delayTime: 0, scale, ShowEndState, flag);
                else
                {
                    SayWin(seat, ActionType.Ron, scale);
                    ShowEndState(flag);
                }
            }
            if (seat != Direction.Front)
                continue;
            won = true;
            GameUtils.VibrateOnWin();
        }
        // A robbed kong's tile comes from a meld, so the rivers stay as they are.
        if (!win.RobbedKong)
            View?.addPaoEffectToRiver(false);
        // The last-discard animation stands in for the patterns.
        if (!lastDiscard)
            ShowPatterns(win, 0);
        return won;
    }

    static void SayWin(Direction seat, ActionType type, float scale = 1)
    {
        View?.PlayHuSound(seat, type);
        View?.gameAniView?.PlayWinWord(seat, type, scale);
    }

    static void PlayLastDiscard(GameModel model, Push_Desk_HuInfo win)
    {
        var list = win.Winners.Select(winner => new FanData(YakuType.Miaoshouhuichun, model.GetPlayerRelativeDirection(winner))).ToList();
        // With a single winner the seat is replaced by Unknown; with several, each entry keeps its
        // own.
        if (list is [var single])
            single.flag = Direction.Unknown;
        View?.gameAniView?.PlayEndTipSpine(list);
    }

    static void ShowPatterns(Push_Desk_HuInfo win, float delay, AniCallBack.CompleteDelegate? then = null, object? param = null)
    {
        // Without the Sichuan view the callback runs at once and the delay is dropped, so a
        // blood-battle rank is not lost with the patterns.
        if (View?.GetCompt() is ScmjGameViewCompt family)
            family.showHuEffect(win, delay, then, param);
        else
            then?.Invoke(param);
    }

    /// <summary>
    /// The music changes on every such win; the shake also needs the vibration setting and a high
    /// enough multiplier. With shakemultiple 32, a best of 40 shakes and 16 does not. A negative
    /// shakemultiple turns the shake off, and 0 lets every win shake.
    /// </summary>
    static void CelebrateCrazy(int best)
    {
        App.AudioManager.PlayGameBgm(AudioPath.GameBgmHu, isMatch: false);
        if (
            App.LocalStorage.GetBool(LocalStorageKey.Vibrate)
            && PlayerInfoMgr.Instance.loginData?.fc is { shakemultiple: >= 0 } functions
            && best >= functions.shakemultiple
        )
            App.MessageCenter.Dispatch(EventConst.ShakeCamera);
    }

    /// <summary>Greys the local hand after a win; only drawn tiles can be played from then on.</summary>
    void CloseHand()
    {
        ShowMask();
        OwnHand?.HideTingMark();
        if (IsCoinMatch)
            View?.CloseActionSelectView();
        SichuanOverlay?.HuAutoPlay();
    }

    /// <summary>Shows a blood-battle winner's rank after a delay.</summary>
    void ShowEndState(object? body)
    {
        using var sampler = PerformanceUtils.StartSampler(nameof(ShowEndState));
        // The overlay is looked up again when the 2 seconds are over, so nothing happens if it has
        // gone by then. RebuildWins calls the overlay directly and so has no delay.
        if (IsBloodBattle && Overlay != null && body is EndStateParam param)
            InvokeLater(() => SichuanOverlay?.ShowEndState(param.direction, param.endType, param.index), FlagDelay);
    }

    /// <summary>Greys the hand of a winner again. The table's view calls it when it has changed.</summary>
    public void ShowMask()
    {
        if (View == null)
            return;
        // The front row is what decides, not the model. Without a won tile the mask is not lifted
        // here, but hasHuPai is set back to false. TableMusic reads that flag to choose the track.
        var won = WonTiles?.FrontHuPaiNum() > 0;
        if (won)
            OwnHand?.MaskAllCard();
        if (OwnHand?.GetScmjAb() is { } choosing)
            choosing.hasHuPai = won;
    }

    /// <summary>
    /// Builds a new object on each call, so the rows do not share one with the hand. MoreData is
    /// not carried over, so RebuildWins has to read it from the hand's tile.
    /// </summary>
    static Bean_Card_RiverCardInfo AsDiscard(Bean_Card_HandCardInfo tile) =>
        new()
        {
            Cid = tile.Cid,
            Type = tile.Type,
            Num = tile.Num,
            Text = tile.Text,
            Sid = tile.Sid,
            Wid = tile.Wid,
            Uid = tile.Uid,
        };
}
