namespace Lumora.Client.Helpers;

/// <summary>Entering and leaving tables, on a server that has them.</summary>
public static partial class GameUtils
{
    /// <summary>True while a match that the player left still runs; it then offers to return there.</summary>
    public static bool CheckHasRoom()
    {
        if (Table is not { isExitStatus: true })
            return false;
        PopInGameHint();
        return true;
    }

    /// <summary>Runs the action on a server that serves this kind of room; it changes server first if it must.</summary>
    public static void EnterServerForType(Action func, HomeType homeType)
    {
        if (connectFunc != null)
            return;
        connectFunc = func;
        switch (App.ConnManager.ChangeServerForEnter(homeType))
        {
            case ChangeServerRes.Unchanged:
                CheckConnectFunc();
                break;
            case ChangeServerRes.Error:
                DropConnectFunc();
                ToastTips($"服务器出错，{WhereToTurn}");
                break;
        }
    }

    public static bool CheckConnectFunc()
    {
        var func = connectFunc;
        connectFunc = null;
        func?.Invoke();
        return func != null;
    }

    /// <summary>Gives up an entry that waited for its server. Left pending, it would block every later one.</summary>
    public static void DropConnectFunc() => connectFunc = null;

    [CalledByPatches]
    public static bool CheckClubConnectFunc()
    {
        var func = ClubConnectFunc;
        ClubConnectFunc = null;
        func?.Invoke();
        return func != null;
    }

    public static void SetLastHomeType(HomeType homeType)
    {
        if (homeType is HomeType.GoldGame or HomeType.FriendGame)
            App.LocalStorage.SetInt(LocalStorageKey.LastPlayHomeType, (int)homeType);
    }

    public static void GetServerInfo()
    {
        ShowRequstMask();
        MahjongHttpCmd.ServerInfo(App.GlobalData.VerClient);
    }

    public static void HomeQuit(bool isChangeDesk)
    {
        Log.Debug($"血战退房间 发送退出房间消息 isChangeDesk{isChangeDesk}");
        MahjongSocketCmd.HomeQuit(isChangeDesk);
    }

    public static void ExitRoom() => MahjongSocketCmd.HomeExit();

    public static void StartGoldMatch(int serverId) => EnterServerForType(() => MahjongSocketCmd.StartMatch(serverId), HomeType.GoldGame);

    /// <summary>Opens the form that creates a friend room.</summary>
    /// <param name="gameType">The game to start with, or none for the last one.</param>
    /// <param name="isSetPlayMode">The form is only filled in; its button creates no room.</param>
    public static void OFRoom(GameType gameType, bool isSetPlayMode)
    {
        GameUtils.isSetPlayMode = isSetPlayMode;
        GetRuleConfig(() => ShowCreateRoom(gameType));
    }

    public static void SetEnterGameFunc(Action func) => enterGameFunc = func;

    public static void ClearEnterGameFunc() => enterGameFunc = null;

    public static void OnEnterGame()
    {
        var func = enterGameFunc;
        enterGameFunc = null;
        func?.Invoke();
    }
}
