using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

/// <summary>
/// Routes all calls about a finished round by function id. The current rule family registers the functions; an unknown id does
/// nothing.
/// </summary>
public class ResultController : BaseController
{
    /// <summary>With any of these a new match or round starts, or the search for one.</summary>
    static readonly string[] beginnings = [.. BaseResultControllerCompt.Beginnings, SocketMsg.SocketReqGoldMatch];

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

    [CalledByPatches]
    public BaseResultControllerCompt? GetCompt() => controllerCompt;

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
        var gameType = PlayerInfoMgr.Instance.GetGameType();
        Log.Trace($"gameType = {gameType}");
        switch (GameUtils.GetPlayType(gameType))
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
        var limit = won ? end.ShareDoubleThreshold : end.SystemPaidThreshold;
        var leftTimes = Math.Abs(coins) <= limit ? GetTimes(coins) : 0;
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
        UnreadResult.Instance.Skip();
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
