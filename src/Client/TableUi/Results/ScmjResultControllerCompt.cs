/*
 * Maps function numbers to the steps that end a Sichuan round. HandleResult stores the round and
 * opens its settlement; later calls open the coin result, the round result or the final result,
 * and their counterparts close them. A call marked as restored refreshes what was open or goes
 * back to the settlement, depending on HasShownResult. A confirmed ready state or the start of a
 * new round closes all these windows together.
 */
using static Lumora.Client.Table.TableNow;
using static Lumora.Client.TableUi.ScmjResultConst;

namespace Lumora.Client.TableUi;

/// <summary>The end of a Sichuan round: who was not ready and who pays back, then the outcome.</summary>
public sealed class ScmjResultControllerCompt : BaseResultControllerCompt
{
    /// <summary>
    /// Built at the first access and then kept, since the entries are bound to this instance.
    /// </summary>
    IReadOnlyDictionary<int, ControllerApplyFunc>? functions;

    protected override PlayType Family => PlayType.AreaSc;

    /// <summary>
    /// HandleResult needs its class name as a key because the bare name means the method here; the
    /// other bare keys come from the static import.
    /// </summary>
    protected override IReadOnlyDictionary<int, ControllerApplyFunc> Functions =>
        functions ??= new Dictionary<int, ControllerApplyFunc>
        {
            [ScmjResultConst.HandleResult] = Do(HandleResult),
            [OpenResult] = Do(OpenResultView),
            [CloseResult] = Do(CloseResultView),
            [OpenRoundResult] = Do(OpenRoundResultView),
            [CloseRoundResult] = Do(CloseRoundResultView),
            [OpenFinalResult] = Do(OpenFinalResultView),
            // The notice of a disbanded room asks for the final result by its general number.
            [ResultConst.OpenFinalResult] = Do(OpenFinalResultView),
            [CloseFinalResult] = Do(CloseFinalResultView),
            [ResultConst.MyRoundOk] = Do(OnMyRoundOk),
            [ResultConst.HideShareDouble] = Do(HideShareDouble),
        };

    void HandleResult(object?[] datas)
    {
        Log.DebugWarning("scmj HandleResult");
        if (RoundEnd(datas) is not { } end)
            return;
        // The game controller gets the round even when the player is not at the table; only
        // storing it and showing the settlement depend on that.
        App.ControllerManager.GetController<GameController>(ControllerConst.Game)?.GetLiushuiDuiju(end);
        Close(WindowConst.GameLiuShui);
        if (!AtTheTable)
            return;
        roundEndInfo = end;
        ShowSettlement(end);
    }

    static void ShowSettlement(Push_Desk_RoundEndInfo end)
    {
        // The flag is true for every home type but GoldGame. Without room information nothing
        // opens.
        if (Model?.homeInfo is { } room)
            App.WindowManager.Open(WindowConst.ScmjRoundChaJiao, end, room.HomeType != (int)HomeType.GoldGame);
    }

    /// <summary>Whoever has looked away as the round ended sees its settlement first too. False if he has seen the result already.</summary>
    bool StartsWithSettlement(Push_Desk_RoundEndInfo? end)
    {
        if (HasShownResult || end == null)
            return false;
        // A settlement already on screen is left alone, but the answer is still true, so the
        // caller opens no result over it.
        if (!App.WindowManager.IsShow(WindowConst.ScmjRoundChaJiao))
            ShowSettlement(end);
        return true;
    }

    void OpenResultView(object?[] datas)
    {
        Log.Debug("SCMJ OpenResultView 1");
        if (RoundEnd(datas) is not { } end)
            return;
        Overlay?.seats.ShowBalances();
        if (IsRestored(datas))
        {
            // The order matters: an unseen result goes back to the settlement, a seen one
            // refreshes whichever result window accepts it, and the next round is offered only if
            // neither does.
            if (!StartsWithSettlement(end) && !Refresh(WindowConst.NewResult, end) && !Refresh(WindowConst.ScmjResult, end))
                OfferNextRound();
            return;
        }
        NoteResult();
        var newer = SeesNewResult;
        if (newer)
            Log.Debug("SCMJ OpenResultView 2");
        App.WindowManager.Open(newer ? WindowConst.NewResult : WindowConst.ScmjResult, end);
    }

    void OpenRoundResultView(object?[] datas)
    {
        Overlay?.seats.ShowBalances();
        var end = RoundEnd(datas);
        // A restored call ends here if the refresh or the settlement took it; otherwise the window
        // opens as for a fresh call. Unlike in OpenResultView, a missing round does not stop it.
        if (IsRestored(datas) && (HasShownResult ? Refresh(WindowConst.ScmjRoundResult, end) : StartsWithSettlement(end)))
            return;
        NoteResult();
        // The final result takes precedence, so a round result arriving later does not cover it.
        if (!App.WindowManager.IsShow(WindowConst.ScmjFinalResult))
            App.WindowManager.Open(WindowConst.ScmjRoundResult, end);
    }

    static void OpenFinalResultView(object?[] datas)
    {
        Close(WindowConst.ScmjRoundResult);
        App.WindowManager.Open(WindowConst.ScmjFinalResult, datas.FirstOrDefault());
    }

    static void CloseResultView(object?[] datas)
    {
        Close(WindowConst.ScmjResult, WindowConst.NewResult);
        // Closing through here also offers the next round; CloseEverything closes the same two
        // windows without that offer.
        OfferNextRound();
    }

    static void CloseRoundResultView(object?[] datas) => Close(WindowConst.ScmjRoundResult);

    static void CloseFinalResultView(object?[] datas)
    {
        Close(WindowConst.ScmjFinalResult);
        Overlay?.roundEnd.ShowLeaveBtn();
    }

    /// <summary>The server has confirmed that the player is ready for the next round.</summary>
    static void OnMyRoundOk(object?[] datas)
    {
        CloseEverything(keepCountdown: Flag(datas, 0));
        Overlay?.endFlags.Reset();
    }

    static void HideShareDouble(object?[] datas)
    {
        // Either version may have been opened, so both are tried, and only an active one is told.
        foreach (var window in (string[])[WindowConst.ScmjResult, WindowConst.NewResult])
            if (App.WindowManager.GetWindow<BaseGoldResultWindow>(window) is { Object.Active: true } open)
                open.HideShareDouble();
    }

    static void CloseEverything(bool keepCountdown)
    {
        Close(WindowConst.ScmjResult, WindowConst.NewResult, WindowConst.ScmjFinalResult);
        // Closed apart from the others because this window receives the countdown flag as an
        // argument.
        App.WindowManager.Close(WindowConst.ScmjRoundResult, keepCountdown);
        Close(WindowConst.ScmjRoundChaJiao);
    }

    protected override void OnCloseAll(object? body) => CloseEverything(keepCountdown: false);
}
