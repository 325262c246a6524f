/*
 * Connects server messages to the lobby through one table of listeners, used both to add and to
 * remove them. Balance pushes go to the wallet, while disbanded rooms, invitations and feedback
 * answers are handed on to other code. Player counts form a loop: a routine asks for them, and
 * OnTimerNotice stores the answer in HallModel and has the open windows and the lobby view redraw.
 */
using System.Collections;
using CoinUpdateType = Lumora.Client.Table.CoinUpdateType;

namespace Lumora.Client.Lobby;

/// <summary>Handles server pushes while the lobby is open: balances, disbanded rooms, invitations and online counts.</summary>
public sealed class HallController : BaseController
{
    /// <summary>Seconds between two questions for the numbers of players.</summary>
    const int CountSeconds = 60;

    /// <summary>
    /// The running routine, kept so that a new call to FollowOnlineNums can stop it.
    /// </summary>
    Routine? onlineNums;

    protected override void OnCreate()
    {
        InitModel<HallModel>();
        base.OnCreate();
    }

    public static HallController? Current => App.ControllerManager.GetController<HallController>(ControllerConst.Hall);

    public HallModel GetRealModel() => GetModel<HallModel>()!;

    (string Name, MessageDelegate Call)[] Listeners =>
        [
            (SocketMsg.SocketCoinUpdate, OnCoinUpdate),
            (SocketMsg.SocketDisassmbleRoom, OnDisassembleRoom),
            (SocketMsg.SocketInvitePlayAgain, OnShowInvitation),
            (SocketMsg.SocketTimerNotice, OnTimerNotice),
            (HttpMsg.FEEDBACK_CONFIG, OnFeedBackConfig),
            (HttpMsg.FEEDBACK_COMMIT, OnCommitFeedBack),
        ];

    public override void AddListener()
    {
        foreach (var (name, call) in Listeners)
            App.MessageCenter.AddListener(name, call);
    }

    public override void RemoveListener()
    {
        // The table is built anew on each read, but delegates for the same method and target
        // compare equal, so these match the ones added.
        foreach (var (name, call) in Listeners)
            App.MessageCenter.RemoveListener(name, call);
    }

    static void OnCoinUpdate(object? body)
    {
        if ((body as PbMessage)?.PushDeskCoinUpdate is not { } push)
            return;
        var type = (CoinUpdateType)push.Type;
        if (type.IsOfPoints())
            return;
        // A push may list several players; only the entry of the logged-in player changes the
        // wallet.
        foreach (var (_, own) in push.UpdateInfo)
        {
            if ((int)own.Uid != PlayerInfoMgr.Instance.loginData.userInfo.uid)
                continue;
            // The current room's category decides which balance is set; without a room
            // configuration, category 0 is tested.
            var beans = GameUtils.IsBeanType(PlayerInfoMgr.Instance.curServerConfigInfo?.category ?? 0);
            Wallet.Current.Set(beans ? RewardType.Bean : RewardType.Coin, own.Current);
            // Called for its side effect: the relief flow reads the current room that it sets.
            if (type == CoinUpdateType.CoinUpdateKong && own.Current < 1)
                PlayerInfoMgr.Instance.GetNearlyServerConfig();
            else if (type is CoinUpdateType.SystemPaid or CoinUpdateType.ShareDouble)
                App.AppGuideManager.ShowMinGoldPaidAward(beans ? own.UpdateNum64 : own.UpdateNum);
        }
    }

    static void OnDisassembleRoom(object? body)
    {
        if (body is PbMessage message)
            GameUtils.OnDisassembleRoom(message);
    }

    static void OnShowInvitation(object? body)
    {
        // An invitation without a sender is dropped.
        if ((body as PbMessage)?.PushStageInvitePlayAgain is { Sender: not null } push)
            App.WindowManager.Open(WindowConst.Invitation, push);
    }

    void OnTimerNotice(object? body)
    {
        if ((body as PbMessage)?.PushStageTimerNotice is not { } notice)
            return;
        // The model must be updated first, because the redraws below read their counts from it.
        GetRealModel().SetOnlineNum(notice);
        foreach (var key in (string[])[WindowConst.HallMainWindow, WindowConst.NewHallMainWindow, WindowConst.SelectCategoryWindow])
            if (App.WindowManager.IsShow(key))
                (App.WindowManager.GetWindow<BaseWindow>(key) as IShowsOnlineNums)?.UpdateOnlineNums();
        (App.ViewManager.GetView<BaseView>(ViewConst.Hall) as IHallView)?.UpdateOnlineNums();
    }

    /// <summary>Asks for the numbers of players that the lobby shows, now and every minute until called again.</summary>
    public void FollowOnlineNums()
    {
        // Stopping the earlier routine keeps repeated calls, such as each opening of the game
        // list, from adding up to several questions a minute.
        StopRoutine(onlineNums);
        onlineNums = StartRoutine(Ask());

        IEnumerator Ask()
        {
            while (true)
            {
                // Asks before waiting, so the first question goes out at once and the next 60
                // seconds later.
                AskOnlineNums();
                yield return GetWaitForSeconds(CountSeconds);
            }
        }
    }

    public static void AskOnlineNums()
    {
        // Category 0 asks for the totals by game, which HallModel keeps apart from the counts by
        // room of a category of 1 or more. While the room list is shown, only its own category is
        // asked for, and nothing at all if it has no data yet.
        if (!App.WindowManager.IsShow(WindowConst.NewHallMainWindow))
            MahjongSocketCmd.SyncPlayerCnt(0);
        else if (App.WindowManager.GetWindow<NewHallMainWindow>(WindowConst.NewHallMainWindow)?.data is { } shown)
            MahjongSocketCmd.SyncPlayerCnt(shown.category);
    }

    static void OnFeedBackConfig(object? body) => FeedBackMgr.Instance.OnGetFeedbackConfig(body);

    static void OnCommitFeedBack(object? body) => FeedBackMgr.Instance.OnCommitFeedback(body);
}
