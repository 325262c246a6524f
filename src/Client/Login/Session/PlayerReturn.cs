namespace Lumora.Client.Login;

/// <summary>
/// Decides where the player goes when the server has said where he sits: to his table, to the next one, or to the lobby. The client asks
/// after each connection, when its window is no longer minimised, and when it no longer understands the table.
/// </summary>
public sealed class PlayerReturn
{
    /// <summary>Where the player was at each question that is not answered yet. The server answers in order.</summary>
    readonly Queue<(BaseScene? Scene, int SeatRequests)> asked = [];

    public static PlayerReturn Current => Stage.Current.Single<PlayerReturn>();

    static PlayerInfoMgr Session => PlayerInfoMgr.Instance;

    static (BaseScene? Scene, int SeatRequests) Here => (App.SceneController.GetCurScene(), App.Socket.SeatRequests);

    /// <summary>The player has asked for the next round, and stays at the table until it comes.</summary>
    static bool WaitsForNextRound => App.ViewManager.IsShow(ViewConst.GameUI) && Session.IsChangeDeskClickAndNoMatchStartYet;

    /// <summary>The table of a level or a friend match is gone as soon as the last round is over, before the result shows.</summary>
    internal static bool LooksAtResult =>
        GameUtils.IsResultShow()
        || Session.isInResult && (Session.isSharing || GameUtils.GetHomeType() == HomeType.Level)
        || TableNow.IsFriendRoom && TableNow.Model?.roundInfo?.RoundStatus == (int)RoundStatus.Final;

    static bool WatchesReplay => App.SceneController.GetCurSceneKey() == SceneConst.Game && GameUtils.GetHomeType() == HomeType.REPLAY;

    /// <summary>The server has not said yet where the player sits, so he may be about to leave this scene.</summary>
    public bool IsAsking => asked.Count > 0;

    public void NoteQuestion() => asked.Enqueue(Here);

    /// <summary>What was asked over the last connection is not answered any more.</summary>
    public void ForgetQuestions() => asked.Clear();

    public void Go(Push_Stage_GlobalInfo info)
    {
        // It was true before the player went to this scene, or asked for another seat.
        if (asked.TryDequeue(out var then) && then != Here)
        {
            MahjongSocketCmd.PlayerInfo();
            return;
        }
        var invited = PlatformUtils.GetFriendRoomId();
        Log.Debug($"启动参数 roomId:{invited}");
        var atTable = App.SceneController.GetCurSceneKey() == SceneConst.Game;
        if (info.HomeInfo is { } room)
            GoToRoom(room, info.PlayerInfo?.Status ?? 0, invited);
        else if (WatchesReplay)
            Log.Debug("A replay goes on.");
        else if (invited >= 0)
        {
            FollowInvitation(invited, atTable);
            return;
        }
        else if (atTable)
            LeaveTable();
        else
            GoToLobby();
        PlatformUtils.ResetFriendRoomId();
        if (!App.SceneController.IsChanging)
            App.PopWindowManager.HandlePushMessage(); // it may have waited for this
    }

    static void GoToRoom(Bean_Home_HomeInfo room, int status, int invited)
    {
        Session.isInResult = false;
        GameUtils.DropConnectFunc();
        if (invited >= 0 && room.HomeId != invited)
            GameUtils.ToastTips("需要回到大厅才能加入好友房哦");
        if (status != (int)PlayerStatus.PlayerStatusExit || Visits.Current.IsGuest) // a guest comes for nothing else
            MahjongSocketCmd.GameReload(room.HomeId);
        else if (WatchesReplay)
            Log.Debug("A replay goes on, and so does the match that the player has left.");
        else if (WaitsForNextRound)
            Log.Debug("HandlePlayerInfo.Remain on the same scene");
        else if (App.SceneController.GetCurSceneKey() == SceneConst.Hall)
            GoToLobby(); // what he has open there stays open
        else
        {
            var searched = GameMatchController.IsSearching;
            App.SceneController.EnterHall();
            if (searched) // or the search would end without a word
                GameUtils.ToastTips("您离开的对局还在进行", 3);
            Log.Debug("HandlePlayerInfo.Return to hall");
        }
    }

    /// <summary>Joins the room of a launch link, or of another server, which its new connection then leads on to.</summary>
    static void FollowInvitation(int room, bool atTable)
    {
        GameUtils.DropConnectFunc();
        if (App.ConnManager.ChangeSeverForJoin(room))
            return;
        if (atTable)
        {
            if (HallModel.Current is { } hall)
                hall.isAttemptToFriendRoom = true;
            Session.EnterHall();
            return;
        }
        GameUtils.JoinRoom(room, "");
        PlatformUtils.ResetFriendRoomId();
    }

    /// <summary>The table is open, but the player no longer sits there.</summary>
    static void LeaveTable()
    {
        var stays = LooksAtResult;
        if (GameUtils.CheckConnectFunc() || stays)
            return;
        // What he has asked for was lost with the connection.
        if (GameMatchController.IsSearching && Session.curServerConfigInfo is { } wanted)
        {
            if (App.WindowManager.GetWindow<NewMatchWindow>(WindowConst.NewMatchWindow)?.IsLeaving == true)
                Session.EnterHall(); // he has given up the search since
            else
                MahjongSocketCmd.StartMatch(wanted.serverId);
            return;
        }
        if (WaitsForNextRound)
        {
            EarlyFinish.NextRoundByCallBack();
            return;
        }
        // The server keeps the seat for a while only; the table's buttons find another.
        if (TableNow.IsCoinMatch && TableNow.Model?.roundInfo?.RoundStatus == (int)RoundStatus.Balance)
            return;
        Session.EnterHall();
        TellRoomEnded();
    }

    /// <summary>Only those who were online have seen the result. A room that waits for its match keeps no seat for long.</summary>
    static void TellRoomEnded()
    {
        if (TableNow.Model is not { homeInfo: { } room } table)
            return;
        if (table.roundInfo?.RoundStatus != (int)RoundStatus.Final)
            GameUtils.ToastTips(room.Status == (int)HomeStatus.Uninit ? "您离线太久，座位已让出" : "您离线时对局已结束", 3);
    }

    static void GoToLobby()
    {
        if (App.SceneController.GetCurSceneKey() == SceneConst.Hall)
            (App.ViewManager.GetView<BaseView>(ViewConst.Hall) as IHallView)?.ReopenFromBack();
        else
            App.SceneController.EnterHall(isLogin: true);
        GameUtils.CheckConnectFunc();
    }
}
