using System.Collections;

namespace Lumora.Client.Net;

/// <summary>Handles the player information after each gate login: reloads the player's room or opens the hall.</summary>
public sealed partial class ConnectManager
{
    const int CountSeconds = 60;

    PbMessage? receivedPlayerInfo;
    Routine? timeoutNumCor;

    /// <summary>Set when start-up has finished loading; until then the player information is held.</summary>
    public bool isReadyHandlePlayerInfo;

    /// <summary>The last reload answer.</summary>
    public Res_Home_Reload? reloadInfo;

    void OnHomeReload(object? body)
    {
        if (body is not PbMessage { ResHomeReload: { HomeInfo: null or { HomeId: > 0 } } reload } message)
            return;
        reloadInfo = reload;
        isTryMingpai = reload.TryMingPai == 1;
        TableReload.Take(message);
    }

    void OnStagePlayInfo(object? body)
    {
        if (body is not PbMessage { PushStageGlobalInfo: { } info } message)
            return;
        Log.Debug("OnStagePlayInfo  11");
        receivedPlayerInfo = message;
        if (PlayerInfoMgr.Instance.loginData is { } login)
            login.IPAddress = App.StringUtils.FormatIPAddress(info.PlayerInfo?.Area ?? "");
        CheckHandlePlayerInfo();
    }

    public void CheckHandlePlayerInfo()
    {
        if (!isReadyHandlePlayerInfo || receivedPlayerInfo is not { } received)
            return;
        HandlePlayerInfo(received);
        App.MessageCenter.Dispatch(EventConst.ResponseSocketPlayerInfo);
        receivedPlayerInfo = null;
    }

    void HandlePlayerInfo(PbMessage message)
    {
        Log.Debug("HandlePlayerInfo  11");
        App.LoginManager.UpdateLoginProgress(LoginProgressType.PlayerInfo, 100);
        GameUtils.HideNetToastTips();
        PlayerInfoMgr.Instance.isReloadStatus = false;
        var invited = PlatformUtils.GetFriendRoomId();
        Log.Debug($"启动参数 roomId:{invited}");

        var info = message.PushStageGlobalInfo;
        if (info.HomeInfo is { } room)
            GoToRoom(room, info.PlayerInfo?.Status ?? 0, invited);
        else if (App.SceneController.GetCurSceneKey() == SceneConst.Game)
            LeaveTable(invited);
        else
            GoToHall(invited);

        GameUtils.JoinRoomByClipboard();
        GiveLateReward();
        NotificationMgr.Instance.RequstDeviceToken(false);
        TimedOnlineRewardMgr.Instance.CheckPullData(false);
        SocketRepeatMgr.Instance.ReSend();
    }

    /// <summary>The player asked for the next round, and stays at the table until it comes.</summary>
    static bool WaitsForNextRound => App.ViewManager.IsShow(ViewConst.GameUI) && PlayerInfoMgr.Instance.IsChangeDeskClickAndNoMatchStartYet;

    void GoToRoom(Bean_Home_HomeInfo room, int status, int invited)
    {
        PlayerInfoMgr.Instance.isInResult = false;
        GameUtils.DropConnectFunc();
        if (invited >= 0 && (GameUtils.GetHomeType() != HomeType.FriendGame || room.HomeId != invited))
            GameUtils.ToastTips("需要回到大厅才能加入好友房哦");
        if (status != (int)PlayerStatus.PlayerStatusExit)
            MahjongSocketCmd.GameReload(room.HomeId);
        else if (WaitsForNextRound)
            Log.Debug("HandlePlayerInfo.Remain on the same scene");
        else
        {
            var searches = App.WindowManager.IsShow(WindowConst.NewMatchWindow) || App.WindowManager.IsShow(WindowConst.MatchWindow);
            App.SceneController.EnterHall();
            if (searches) // or the search would end without a word
                GameUtils.ToastTips("您离开的对局还在进行", 3);
            Log.Debug("HandlePlayerInfo.Return to hall");
        }
        PlatformUtils.ResetFriendRoomId();
    }

    /// <summary>The table scene is open, but the player is no longer in a room.</summary>
    void LeaveTable(int invited)
    {
        var player = PlayerInfoMgr.Instance;
        if (GameUtils.GetHomeType() != HomeType.REPLAY)
        {
            if (invited >= 0)
            {
                GameUtils.DropConnectFunc();
                if (ChangeSeverForJoin(invited))
                    return;
                if (App.ControllerManager.GetControllerModel<HallModel>(ControllerConst.Hall) is { } hall)
                    hall.isAttemptToFriendRoom = true;
                player.EnterHall();
                return; // the hall joins the room
            }
            var shown = GameUtils.IsResultShow();
            if (!GameUtils.CheckConnectFunc() && !shown && !(player.isInResult && player.isSharing))
            {
                // The answer that would have led on to the next table was lost.
                if (WaitsForNextRound)
                    EarlyFinish.NextRoundByCallBack();
                else
                {
                    player.EnterHall();
                    TellRoomEnded();
                }
            }
        }
        PlatformUtils.ResetFriendRoomId();
    }

    /// <summary>Only those who were online have seen the result, or read that the room was closed.</summary>
    static void TellRoomEnded()
    {
        if (GameMatchController.IsSearching || TableNow.Model is not { homeInfo: { } room } table)
            return;
        var seen =
            table.roundInfo?.RoundStatus is (int)RoundStatus.Final
            || TableNow.IsCoinMatch && table.roundInfo?.RoundStatus is (int)RoundStatus.Balance;
        if (!seen)
            GameUtils.ToastTips(room.Status == (int)HomeStatus.Uninit ? "房间已解散" : "您离线时对局已结束", 3);
    }

    void GoToHall(int invited)
    {
        if (invited >= 0)
        {
            GameUtils.DropConnectFunc();
            if (ChangeSeverForJoin(invited))
                return;
            GameUtils.JoinRoom(invited, "");
        }
        else
        {
            if (App.SceneController.GetCurSceneKey() == SceneConst.Hall)
                (App.ViewManager.GetView<BaseView>(ViewConst.Hall) as IHallView)?.ReopenFromBack();
            else
                App.SceneController.EnterHall(isLogin: true);
            GameUtils.CheckConnectFunc();
        }
        PlatformUtils.ResetFriendRoomId();
    }

    /// <summary>Grants the reward of a video that ended while the connection was down.</summary>
    static void GiveLateReward()
    {
        if (!App.AdManager.DoSuccess)
            return;
        Log.Debug("OnStagePlayInfo 222 断线重连，领取奖励");
        App.AdManager.GiveWaiting();
    }

    // ---- player counts ----

    /// <summary>Asks for the numbers of players that the hall shows, now and every minute until called again.</summary>
    public void SendSyncPlayerCnt()
    {
        timeoutNumCor?.Stop();
        timeoutNumCor = StartRoutine(Count());
        DoCountdown();

        IEnumerator Count()
        {
            while (true)
            {
                yield return GetWaitForSeconds(CountSeconds);
                DoCountdown();
            }
        }
    }

    public void DoCountdown()
    {
        if (!App.WindowManager.IsShow(WindowConst.NewHallMainWindow))
            MahjongSocketCmd.SyncPlayerCnt(0);
        else if (App.WindowManager.GetWindow<NewHallMainWindow>(WindowConst.NewHallMainWindow)?.data is { } shown)
            MahjongSocketCmd.SyncPlayerCnt(shown.category);
    }
}
