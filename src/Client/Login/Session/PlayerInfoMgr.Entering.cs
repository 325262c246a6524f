namespace Lumora.Client.Login;

/// <summary>The ways to a table, and back to the lobby.</summary>
public sealed partial class PlayerInfoMgr
{
    bool loadingGoldRoom;

    static GameModel? Table => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game);
    static GameController? TableLogic => App.ControllerManager.GetController<GameController>(ControllerConst.Game);

    public void EnterGame(BeanHomeDetail room) =>
        UserClothMgr.Instance.TryPopExpiredTips(() =>
        {
            GameUtils.SetLocalStorage(LocalStorageKey.ClickQuickStart, "1");
            GameUtils.EnterServerForType(() => RealEnterGame(room), HomeType.GoldGame);
        });

    public void RealEnterGame(BeanHomeDetail room)
    {
        if (!App.Socket.IsConnected())
        {
            GameUtils.ToastTips("与服务器连接断开，请稍后再试");
            return;
        }
        if (Table?.homeInfo is { } last)
            last.HomeType = (int)HomeType.GoldGame;
        if (GameUtils.CheckHasRoom())
            return;
        curServerConfigInfo = room;
        EnterGoldRoom(room);
    }

    public void EnterGoldRoom(BeanHomeDetail room)
    {
        // The load takes some frames, in which a second click must not ask for a second match.
        if (loadingGoldRoom)
            return;
        loadingGoldRoom = true;
        RoomsReturn.Current.Leave();
        SetGameType((GameType)room.category, true);
        AssetBundleMgr.Instance.LoadAssetAsyn<Template>(
            calls =>
            {
                loadingGoldRoom = false;
                // Meanwhile the player may have signed out, or an earlier click may already be opening the table.
                if (Instance != this || App.SceneController.IsChanging)
                    return;
                App.LevelManager.AnimationSpine = calls;
                App.SceneController.EnterGoldRoom(room.serverId);
            },
            AssetBundleName.SpinePopAnimation,
            "Spines/Animation/AnimationSpines"
        );
    }

    public void EnterFriendRoom()
    {
        if (Table?.homeInfo is not { } room)
            return;
        room.HomeType = (int)HomeType.FriendGame;
        if (GameUtils.CheckHasRoom())
        {
            GameUtils.ClearEnterGameFunc(); // meant for this room's table, not for the next one
            return;
        }
        SetGameType((GameType)room.Category, true);
        App.SceneController.RunSceneWithAciton(SceneConst.Game, () => TableLogic?.EnterFriendRoom(true));
    }

    /// <summary>Enters a table whose match is already running.</summary>
    public void EnterGameReally()
    {
        SetGameType((GameType)(Table?.homeInfo?.Category ?? 0), true);
        App.SceneController.RunScene(SceneConst.Game);
    }

    /// <summary>The games of the Sichuan family have no recordings.</summary>
    public void EnterReplayRoom()
    {
        if (Table?.homeInfo is not { } room || GameUtils.GetPlayType((GameType)room.Category) == PlayType.AreaSc)
            return;
        SetGameType((GameType)room.Category, true);
        App.SceneController.RunSceneWithAciton(SceneConst.Game, () => TableLogic?.EnterReplayRoom());
    }

    public void EnterHall(bool isAnimation = true, bool showHistory = false)
    {
        if (showHistory)
        {
            GameUtils.SetTempData(GameUtils.ShowHistory, true);
            GameUtils.openFriendRoom = false; // the records lead back to the lobby itself
        }
        App.SceneController.RunSceneWithParams(SceneConst.Hall, isAnimation, showHistory);
        Statistic.LobbyEntered(afterLogin: false);
    }
}
