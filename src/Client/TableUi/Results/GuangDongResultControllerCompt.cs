/*
 * Takes the end of a Guangdong round from the ResultController and picks the windows that show it.
 * HandleResult separates coin rooms from friend rooms; each path opens a horse window if there are
 * horses, or else goes straight to the result. The functions that open a result note the round as
 * shown, and a restored table uses that note to choose between starting with the horses and
 * refreshing what is open. The closing functions bring back the table's buttons where a next step
 * is due.
 */
using static Lumora.Client.Table.TableNow;
using static Lumora.Client.TableUi.GdmjResultConst;

namespace Lumora.Client.TableUi;

/// <summary>The end of a Guangdong round: horses first where there are any, then the outcome.</summary>
public sealed class GuangDongResultControllerCompt : BaseResultControllerCompt
{
    /// <summary>They turn up the round's horses, and then ask for its result.</summary>
    static readonly string[] horseWindows = [WindowConst.Kaima, WindowConst.RoundKaiMa, WindowConst.JihuKaima];
    /// <summary>
    /// OpenResultView opens one of these. Which one is not recorded, so later steps go through them
    /// all.
    /// </summary>
    static readonly string[] coinResults = [WindowConst.Result, WindowConst.NewResult, WindowConst.Result2Player];

    /// <summary>
    /// Built on first use and kept, so listeners are removed by the same numbers they were
    /// registered with.
    /// </summary>
    IReadOnlyDictionary<int, ControllerApplyFunc>? functions;

    protected override PlayType Family => PlayType.AreaGd;

    protected override IReadOnlyDictionary<int, ControllerApplyFunc> Functions =>
        functions ??= new Dictionary<int, ControllerApplyFunc>
        {
            [GdmjResultConst.HandleResult] = Do(HandleResult),
            [OpenResult] = Do(OpenResultView),
            [CloseResult] = Do(CloseResultView),
            [CloseLiuju] = Do(CloseLiujuView),
            [OpenRoundResult] = Do(OpenRoundResultView),
            [CloseRoundResult] = Do(CloseRoundResultView),
            [OpenFinalResult] = Do(OpenFinalResultView),
            [CloseFinalResult] = Do(CloseFinalResultView),
            [ResultConst.MyRoundOk] = Do(OnMyRoundOk),
            [ResultConst.HideShareDouble] = Do(_ => HideShareDouble()),
        };

    // ---- choosing the result window ----

    void HandleResult(object?[] datas)
    {
        if (RoundEnd(datas) is not { } end)
            return;
        // This and the closing below happen in any scene; what follows needs the table.
        App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.GetLiushuiDuiju(end);
        Close(WindowConst.GameLiuShui, WindowConst.GameLiuShuiOld, WindowConst.GameLiuShuiOld2);
        if (!AtTheTable)
            return;
        Overlay?.passedWins.HideGlow();
        if (Model is not { homeInfo: { } room } model || end.BeanDeskRoundItemInfo is not { } round)
            return;
        if (room.Category == (int)GameType.TYPE_GUOHU100)
            model.guoHuCountMap?.Clear();
        if (room.HomeType == (int)HomeType.GoldGame)
        {
            // A coin round that ends with an empty wall has its own window and skips both the
            // horses and the coin result.
            if (round.EndType == (int)EndType.WallEmpty)
            {
                App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.ClearGameEnd();
                App.WindowManager.Open(WindowConst.LiuJuWindow, end);
                Overlay?.seats.ShowBalances();
                return;
            }
            roundEndInfo = end;
            if (room.Category == (int)GameType.TypeHZTuiDaoHu) // in the others the horses' window takes them from the table
                View?.showKaimaInfo(end);
            ShowCoinRound(end, round, room.Category);
        }
        else
            ShowFriendRound(end, round, room.Category);
        CaiShenJiangLinMgr.Instance.IsChangingScene = false;
    }

    /// <summary>
    /// Looks at the first player's result alone; an empty list counts as no horse.
    /// </summary>
    static bool HasNumericHorse(Bean_Desk_RoundItemInfo round) => round.ResultList.FirstOrDefault()?.NumbericHorseWinInfo != null;

    /// <param name="end">The round's end.</param>
    /// <param name="round">What it came to.</param>
    /// <param name="category">The game.</param>
    /// <param name="returned">The player was away as the round ended.</param>
    void ShowCoinRound(Push_Desk_RoundEndInfo end, Bean_Desk_RoundItemInfo round, int category, bool returned = false)
    {
        var birds = GameUtils.HasBirds(category);
        // Games with birds go straight to the result if there are neither birds nor a numeric
        // horse. The others look at HorseInfo alone.
        if (birds ? round.BirdInfo.Count == 0 && !HasNumericHorse(round) : round.HorseInfo.Count == 0)
        {
            OpenResultView([end]);
            return;
        }
        if (birds || category == (int)GameType.TypeHZTuiDaoHu)
            App.WindowManager.Open(WindowConst.RoundKaiMa, end);
        else
            App.WindowManager.Open(WindowConst.Kaima, end, returned);
    }

    /// <summary>
    /// A numeric horse is enough for a horse window here in any game, even when the list of tiles
    /// is empty.
    /// </summary>
    void ShowFriendRound(Push_Desk_RoundEndInfo end, Bean_Desk_RoundItemInfo round, int category)
    {
        var numeric = HasNumericHorse(round);
        var horses = category == (int)GameType.TypeZhuanZhuan ? round.BirdInfo : round.HorseInfo;
        if (horses.Count == 0 && !numeric)
        {
            OpenRoundResultView([end]);
            return;
        }
        // TypeShaoGuan without a numeric horse opens JihuKaima, for example, but with one it opens
        // RoundKaiMa like the remaining games.
        var jihu = (GameType)category switch
        {
            GameType.TypeJiHu => true,
            GameType.TypeShaoGuan or GameType.TypeQingYuan100 => !numeric,
            _ => false,
        };
        App.WindowManager.Open(jihu ? WindowConst.JihuKaima : WindowConst.RoundKaiMa, end);
    }

    /// <summary>
    /// Reached directly when a coin round has no horses, or through the controller's OpenResult
    /// number. A second argument of true marks a restored table.
    /// </summary>
    void OpenResultView(object?[] datas)
    {
        if (RoundEnd(datas) is not { } end)
            return;
        Overlay?.seats.ShowBalances();
        if (IsRestored(datas))
        {
            // The order counts: horses come first if the result is still unseen, then an open
            // result is refreshed, and if neither applies the table offers the next round.
            if (!StartsWithHorses(end) && !coinResults.Any(result => Refresh(result, end)))
                OfferNextRound();
            return;
        }
        Close(WindowConst.Kaima, WindowConst.LiuJuWindow);
        if (!AtTheTable)
            return;
        // Noted before the window opens, so that a later restore of this round does not start with
        // the horses again.
        NoteResult();
        // The newer window takes precedence over the one for two players.
        var window =
            SeesNewResult ? WindowConst.NewResult
            : Model?.homeInfo?.Category == (int)GameType.TypeTwo ? WindowConst.Result2Player
            : WindowConst.Result;
        // Handed to the big-win window as its closing step, so the result follows it.
        // CheckShowBigWin returns false, so the result opens directly.
        void OpenWindow() => App.WindowManager.Open(window, end);
        if (BigWinShareMgr.CheckShowBigWin(end))
            App.WindowManager.Open(WindowConst.BigWinShareWindow, end, (Action)OpenWindow);
        else
            OpenWindow();
    }

    void OpenRoundResultView(object?[] datas)
    {
        Overlay?.seats.ShowBalances();
        var end = RoundEnd(datas);
        // A result seen before is refreshed if still open and opened again if not. An unseen one
        // starts with the horses; if the round or room is missing, the window opens at once.
        if (IsRestored(datas) && (HasShownResult ? Refresh(WindowConst.RoundResult, end) : StartsWithHorses(end)))
            return;
        NoteResult();
        Close(WindowConst.RoundKaiMa, WindowConst.JihuKaima);
        // The final result is not covered by a round's result, though the round still counts as
        // shown.
        if (!App.WindowManager.IsShow(WindowConst.FinalResult))
            App.WindowManager.Open(WindowConst.RoundResult, end);
    }

    /// <summary>Whoever has looked away as the round ended sees the horses first too. False if he has seen the result already.</summary>
    bool StartsWithHorses(Push_Desk_RoundEndInfo? end)
    {
        if (HasShownResult || end?.BeanDeskRoundItemInfo is not { } round || Model?.homeInfo is not { } room)
            return false;
        // An open horse window asks for the result itself, so a second one must not be opened.
        if (horseWindows.Any(App.WindowManager.IsShow))
            return true;
        if (room.HomeType == (int)HomeType.GoldGame)
            ShowCoinRound(end, round, room.Category, returned: true);
        else
            ShowFriendRound(end, round, room.Category);
        // Also true for a round without horses: the calls above have then opened the result
        // themselves, passing the record alone so that it does not count as restored.
        return true;
    }

    static void OpenFinalResultView(object?[] datas)
    {
        Close(WindowConst.RoundResult);
        App.WindowManager.Open(WindowConst.FinalResult, datas.FirstOrDefault());
    }

    // ---- closing ----

    static void CloseLiujuView(object?[] datas)
    {
        Close(WindowConst.LiuJuWindow);
        OfferNextRound();
    }

    static void CloseResultView(object?[] datas)
    {
        Close(WindowConst.Result2Player, WindowConst.Result, WindowConst.NewResult, WindowConst.BigWinShareWindow);
        OfferNextRound();
    }

    static void CloseRoundResultView(object?[] datas) => Close(WindowConst.RoundResult);

    /// <summary>
    /// After the final result there is no next round to offer, so the button to leave appears.
    /// </summary>
    static void CloseFinalResultView(object?[] datas)
    {
        Close(WindowConst.FinalResult);
        Overlay?.roundEnd.ShowLeaveBtn();
    }

    /// <summary>The server has confirmed that the player is ready for the next round.</summary>
    static void OnMyRoundOk(object?[] datas) => CloseEverything(keepCountdown: Flag(datas, 0));

    /// <param name="keepCountdown">The friend room's result leaves its countdown on the overlay's button.</param>
    static void CloseEverything(bool keepCountdown)
    {
        Close(
            WindowConst.LiuJuWindow,
            WindowConst.Kaima,
            WindowConst.Result,
            WindowConst.NewResult,
            WindowConst.Result2Player,
            WindowConst.FinalResult,
            WindowConst.RoundKaiMa,
            WindowConst.JihuKaima
        );
        // Closed apart from the others because this window takes the countdown flag as an
        // argument.
        App.WindowManager.Close(WindowConst.RoundResult, keepCountdown);
        Close(WindowConst.BigWinShareWindow);
    }

    /// <summary>
    /// Runs for each message in Beginnings, whatever its body. A new round has begun, so no
    /// countdown is kept.
    /// </summary>
    protected override void OnCloseAll(object? body) => CloseEverything(keepCountdown: false);

    static void HideShareDouble()
    {
        // The window may be missing or inactive, and then it is skipped.
        foreach (var window in coinResults)
            if (App.WindowManager.GetWindow<BaseGoldResultWindow>(window) is { Object.Active: true } open)
                open.HideShareDouble();
    }
}
