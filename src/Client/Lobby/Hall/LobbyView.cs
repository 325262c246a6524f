namespace Lumora.Client.Lobby;

/// <summary>Base of the new and the older lobby.</summary>
public abstract partial class LobbyView : BaseView, IHallView
{
    public Text uidText = null!;

    protected static LoginData Login => PlayerInfoMgr.Instance.loginData;

    public override ViewConst GetViewKey() => ViewConst.Hall;

    public abstract void UpdateOnlineNums();
    public abstract void UpdateAppGuide();
    public abstract void UpdateRed();
    public abstract void UpdateLeft();

    /// <summary>The connection is back, and the player is still in the lobby.</summary>
    public virtual void ReopenFromBack()
    {
        MahjongHttpCmd.ServerInfo(App.GlobalData.VerClient); // without a mask, which would swallow the player's first click
        App.AppGuideManager.GetMinGoldPaid();
    }

    protected void OnUpdateNickName(object? body) => uidText.Value = Login.userInfo.nickname;

    /// <summary>Shows a notice once per run, and again if it changes.</summary>
    protected static void OnServerInfo(object? msg)
    {
        var info = Json.Parse(msg);
        if (!GameUtils.CheckHttpResData(info) || GameUtils.CheckShowMaintanence(info))
            return;
        if (App.WindowManager.GetWindow<SvrBoardWindow>(WindowConst.SvrBoardWindow) is { Type: PopUpStruct.Maintenance })
            App.WindowManager.Close(WindowConst.SvrBoardWindow);
        SvrBoardWindow.Show(info.Get("data").Get("board"));
    }

    /// <summary>Joins the friend room that a launch link or a server change left pending.</summary>
    protected static void CheckJoinFriendRoom()
    {
        if (HallModel.Current is not { isAttemptToFriendRoom: true } hall)
            return;
        hall.isAttemptToFriendRoom = false;
        var room = PlatformUtils.GetFriendRoomId();
        if (room >= 0)
            GameUtils.JoinRoom(room, GameUtils.GetGameUUID());
        PlatformUtils.ResetFriendRoomId();
    }

    // ---- buttons shared by both lobbies ----

    protected void OnSetting()
    {
        App.WindowManager.Open(WindowConst.SettingWindow);
        Statistic.SettingsButton();
    }

    protected void OnRecord()
    {
        Statistic.RecordsInLobby();
        App.WindowManager.Open(WindowConst.HistoryRecord, false);
    }

    protected void OnCustomService()
    {
        Statistic.CustomerServiceInLobby();
        GameUtils.CustomService();
    }

    protected void OnMyInfo()
    {
        Statistic.OwnProfileButton();
        Log.Debug($"个人信息 打开  uid:{GameContext.Uid}");
        App.RoleInfoManager.OpenRoleInfo(GameContext.Uid, RoleInfoScene.None);
    }

    /// <summary>Shows the goals of the furthest level. Only the level server knows them, so the connection moves there first.</summary>
    protected void OnClickLevel()
    {
        if (!GameUtils.CheckHasRoom())
            GameUtils.EnterServerForType(() => App.LevelManager.OpenLevel(App.LevelManager.GetFarestLevel()), HomeType.Level);
    }

    protected void OnSign() => App.SignManager.OpenSign();

    // ---- no button of this lobby does these ----

    /// <summary>For developers: switches straight to the table scene.</summary>
    [CalledByPatches]
    public void OnTest() => App.SceneController.RunScene(SceneConst.Game);

    [CalledByPatches]
    public void IOSLog(string str) => Log.Debug($"IOS原生日志：{str}");

    /// <summary>Enters the first level.</summary>
    [CalledByPatches]
    protected void OnStartLevel() => App.SceneController.EnterLevel(1);

    /// <summary>Enters one certain coin room.</summary>
    [CalledByPatches]
    protected void OnStartGame() => App.SceneController.EnterGoldRoom(10000);

    /// <summary>Only counts the press: there is no leaderboard.</summary>
    [CalledByPatches]
    protected void OnLeaderboard() => Statistic.LeaderboardButton();

    [CalledByPatches]
    protected void OnLeaderboard2() => Statistic.SecondLeaderboardButton();
}
