using static Lumora.Client.Table.TableNow;

namespace Lumora.Client.TableUi;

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

    /// <summary>The table is restored after the round has ended: by a new connection, or by a replay that was moved there.</summary>
    protected static bool IsRestored(object?[] datas) => Flag(datas, 1);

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
