using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// Ids of the result controller's functions: <c>App.ControllerManager.ApplyFunc(ControllerConst.Result, ResultConst.OpenResult,
/// end)</c>.
/// </summary>
public static class ResultConst
{
    public const int NextRound = 0,
        FriendNextRound = 1,
        ChangeDesk = 2,
        MyRoundOk = 3,
        HandleResult = 10001,
        CloseLiuju = 10002,
        OpenResult = 10003,
        CloseResult = 10004,
        OpenRoundResult = 10005,
        CloseRoundResult = 10006,
        OpenFinalResult = 10007,
        CloseFinalResult = 10008,
        HideShareDouble = 10009;
}

/// <summary>The function numbers of the Guangdong results, which are the general ones.</summary>
public static class GdmjResultConst
{
    public const int HandleResult = ResultConst.HandleResult,
        CloseLiuju = ResultConst.CloseLiuju,
        OpenResult = ResultConst.OpenResult,
        CloseResult = ResultConst.CloseResult,
        OpenRoundResult = ResultConst.OpenRoundResult,
        CloseRoundResult = ResultConst.CloseRoundResult,
        OpenFinalResult = ResultConst.OpenFinalResult,
        CloseFinalResult = ResultConst.CloseFinalResult;
}

/// <summary>The function numbers of the Sichuan results.</summary>
public static class ScmjResultConst
{
    public const int HandleResult = 20001,
        CloseLiuju = 20002,
        OpenResult = 20003,
        CloseResult = 20004,
        OpenRoundResult = 20005,
        CloseRoundResult = 20006,
        OpenFinalResult = 20007,
        CloseFinalResult = 20008;
}

/// <summary>
/// Routes all calls about a finished round by function id. The current rule family registers the functions; an unknown id does
/// nothing.
/// </summary>
public class ResultController : BaseController
{
    BaseResultControllerCompt? controllerCompt;

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterFunc(ResultConst.NextRound, NextRound);
        RegisterFunc(ResultConst.ChangeDesk, ChangeDesk);
        RegisterFunc(ResultConst.FriendNextRound, FriendNextRound);
        LoadCompt(null);
        Listen(ComptMsg.LOAD_COMPT, LoadCompt);
    }

    object? NextRound(object?[] datas) => ForwardToGame(GameConst.NextRound);

    object? ChangeDesk(object?[] datas) => ForwardToGame(GameConst.ChangeDesk);

    object? FriendNextRound(object?[] datas) => ForwardToGame(GameConst.FriendNextRound);

    object? ForwardToGame(int function)
    {
        ApplyControllerFunc(ControllerConst.Game, function);
        return null;
    }

    public override void Init()
    {
        base.Init();
        AddListener();
    }

    static readonly string[] beginnings = [.. BaseResultControllerCompt.Beginnings, SocketMsg.SocketReqGoldMatch];

    public override void AddListener()
    {
        foreach (var beginning in beginnings)
            App.MessageCenter.AddListener(beginning, OnCloseAll);
    }

    public override void RemoveListener()
    {
        foreach (var beginning in beginnings)
            App.MessageCenter.RemoveListener(beginning, OnCloseAll);
    }

    // ---- the family of rules ----

    public BaseResultControllerCompt? GetCompt() => controllerCompt;

    static PlayType Area => GameUtils.GetPlayType(PlayerInfoMgr.Instance.GetGameType());

    /// <summary>True when this rule family's result component still has to be loaded; any other family's is destroyed first.</summary>
    public bool CheckCompt()
    {
        if (controllerCompt.IsAlive() && controllerCompt!.IsAvailableForGame())
            return false;
        if (controllerCompt.IsAlive())
            BaseCompt.DestroyCompt(controllerCompt!);
        controllerCompt = null;
        return true;
    }

    public virtual void LoadCompt(object? obj)
    {
        var needNewCompt = CheckCompt();
        Log.Trace($"needNewCompt = {needNewCompt}");
        if (!needNewCompt)
            return;
        Log.Trace($"gameType = {PlayerInfoMgr.Instance.GetGameType()}");
        switch (Area)
        {
            case PlayType.AreaSc:
                Log.Trace("new scmjResultControllerCompt");
                controllerCompt = BaseCompt.CreateCompt<ScmjResultControllerCompt>(Object, this);
                break;
            case PlayType.AreaGd:
                Log.Trace("new gdResultControllerCompt");
                controllerCompt = BaseCompt.CreateCompt<GuangDongResultControllerCompt>(Object, this);
                break;
        }
    }

    // ---- offers after a round ----

    Push_Desk_RoundEndInfo? LastRound => controllerCompt?.RoundEndInfo;

    /// <summary>What the server says about the bonus after this round.</summary>
    public IReadOnlyList<long>? GetRewardInfo() => LastRound?.NewSystemPaidShareDouble;

    /// <summary>How often a win of so many coins may still be doubled, or a loss be paid back.</summary>
    public long GetLeftTimes(long coins)
    {
        Log.Debug($"wwww ::: GetLeftTimes ------ coins : {coins}");
        if (LastRound is not { } end)
            return 0;
        var won = coins >= 1;
        Log.Debug(
            won
                ? $"wwww ::: GetLeftTimes win : shareDoubleRemainTimes {end.ShareDoubleRemainTimes}, shareDoubleThreshold {end.ShareDoubleThreshold}"
                : $"wwww ::: GetLeftTimes lose : systemPaidRemainTimes {end.SystemPaidRemainTimes}, systemPaidThreshold {end.SystemPaidThreshold}"
        );
        var leftTimes = Math.Abs(coins) <= (won ? end.ShareDoubleThreshold : end.SystemPaidThreshold) ? GetTimes(coins) : 0;
        Log.Debug($"wwww ::: GetLeftTimes 99 : leftTimes : {leftTimes}");
        return leftTimes;
    }

    /// <summary>The remaining uses, regardless of the amount.</summary>
    public long GetTimes(long coins)
    {
        if (LastRound is not { } end || CaiShenJiangLinMgr.Instance.IsChangingScene)
            return 0;
        return Math.Max(0, coins >= 1 ? end.ShareDoubleRemainTimes : end.SystemPaidRemainTimes);
    }

    /// <summary>A new match or round starts: the last results close.</summary>
    void OnCloseAll(object? body)
    {
        Overlay?.endFlags.Reset();
        Close(
            WindowConst.LevelResultWindow,
            WindowConst.Result,
            WindowConst.NewResult,
            WindowConst.LiuJuWindow,
            WindowConst.BigWinShareWindow
        );
    }
}

/// <summary>The results of one family of rules: which window shows the outcome, and what comes after it.</summary>
public abstract class BaseResultControllerCompt : BaseControllerCompt
{
    /// <summary>With any of these a new match or round starts.</summary>
    internal static readonly string[] Beginnings =
    [
        SocketMsg.SocketMatchStart,
        SocketMsg.SocketGameReadyGo,
        SocketMsg.SocketHomePrePlay,
        SocketMsg.SocketDiceInfo,
    ];

    protected ResultController controller = null!;
    protected Push_Desk_RoundEndInfo? roundEndInfo;

    /// <summary>The round whose result was shown last.</summary>
    (int Battle, int Round) shown;

    /// <summary>The last round that this family has handled.</summary>
    public Push_Desk_RoundEndInfo? RoundEndInfo => roundEndInfo;

    protected abstract PlayType Family { get; }
    protected abstract IReadOnlyDictionary<int, ControllerApplyFunc> Functions { get; }
    protected abstract void OnCloseAll(object? body);

    public override void Init(object?[] datas)
    {
        playType = Family;
        controller = (ResultController)datas[0]!;
        AddListener();
    }

    public override void AddListener()
    {
        foreach (var beginning in Beginnings)
            App.MessageCenter.AddListener(beginning, OnCloseAll);
        foreach (var (number, function) in Functions)
            controller.RegisterFunc(number, function);
    }

    public override void RemoveListener()
    {
        foreach (var beginning in Beginnings)
            App.MessageCenter.RemoveListener(beginning, OnCloseAll);
        if (controller.IsAlive())
            foreach (var number in Functions.Keys)
                controller.UnRegisterFunc(number);
    }

    protected static ControllerApplyFunc Do(Action<object?[]> work) =>
        datas =>
        {
            work(datas);
            return null;
        };

    protected static bool AtTheTable => App.SceneController.GetCurSceneKey() == SceneConst.Game;

    protected static bool Flag(object?[] datas, int index) => datas.Length > index && datas[index] is true;

    /// <summary>The round-end record, alone or in its envelope.</summary>
    protected static Push_Desk_RoundEndInfo? RoundEnd(object?[] datas) =>
        datas.FirstOrDefault() switch
        {
            Push_Desk_RoundEndInfo end => end,
            PbMessage message => message.PushDeskRoundEndInfo,
            _ => null,
        };

    /// <summary>Whether the login lists the last digit of the player's id for the newer window. An unreadable list counts as empty.</summary>
    protected static bool SeesNewResult
    {
        get
        {
            var fc = PlayerInfoMgr.Instance.loginData?.fcJson;
            var digits = Json.Parse(fc.Text("newResult")).Items();
            return GameUtils.IsTestMode(GameUtils.TestModeType.Enums, [.. digits.Select(digit => digit.AsInt(-1))], true);
        }
    }

    static (int Battle, int Round) CurrentRound => (Model?.roundInfo?.BattleId ?? 0, Model?.roundInfo?.RoundId ?? 0);

    /// <summary>The player has seen the result of this round, and may have closed it.</summary>
    protected bool HasShownResult => shown != default && shown == CurrentRound;

    protected void NoteResult() => shown = CurrentRound;

    /// <summary>Brings an open result up to date below whatever the player has opened over it. False if none is open.</summary>
    protected static bool Refresh(string window, Push_Desk_RoundEndInfo? end)
    {
        if (!App.WindowManager.IsShow(window))
            return false;
        var open = App.WindowManager.GetWindow<BaseWindow>(window)!;
        if (open is not BaseGoldResultWindow coins || !coins.Shows(end))
            open.Open([end]);
        return true;
    }

    /// <summary>Shows the table's start and change-table buttons.</summary>
    protected static void OfferNextRound()
    {
        Overlay?.roundEnd.ShowStartBtn(0);
        Overlay?.roundEnd.ShowChangeDesk();
    }
}
