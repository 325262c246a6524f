namespace Lumora.Client.Login;

public enum HallEnterResult
{
    Success,
    TimeWrong,
    CoinWrong,
    Locked,
}

/// <summary>The current game type, the choice of a coin room, and entering a table.</summary>
public sealed partial class PlayerInfoMgr
{
    bool loadingGoldRoom;

    readonly Dictionary<int, BeanHomeInfo> homeConfigMap = [];
    GameType gameType;

    /// <summary>The coin room being entered or played; in a friend room it holds that room's rules.</summary>
    public BeanHomeDetail? curServerConfigInfo;

    // ---- the game type ----

    public GameType GetGameType() => gameType;

    /// <summary>Sets the game type and, if asked, announces a change of the rule family.</summary>
    public void SetGameType(GameType type, bool needDispatch)
    {
        if (App.ConnManager.GetCurServerType() != ServerType.Normal)
            return;
        if (type == gameType)
        {
            if (App.ControllerManager.GetController<ResultController>(ControllerConst.Result) is { } results && results.CheckCompt())
                results.LoadCompt(null);
            return;
        }
        gameType = type;
        if (needDispatch)
            App.MessageCenter.Dispatch(ComptMsg.LOAD_COMPT);
    }

    /// <summary>Levels have no game type. A leftover Sichuan type would end the level in a Sichuan result window with no way out.</summary>
    public void ClearGameType()
    {
        if (gameType == GameType.TypeNone)
            return;
        gameType = GameType.TypeNone;
        App.MessageCenter.Dispatch(ComptMsg.LOAD_COMPT);
    }

    // ---- coin rooms ----

    /// <summary>The rooms of the current game type.</summary>
    public BeanHomeInfo? homeConfig { get; private set; }

    public void SetHomeConfig(BeanHomeInfo rooms) => homeConfig = homeConfigMap[rooms.subType] = rooms;

    public BeanHomeInfo? getHomeConfig(int type) => homeConfigMap.GetValueOrDefault(type);

    public bool hasHomeConfig(int type)
    {
        if (getHomeConfig(type) is not { } known)
            return false;
        SetHomeConfig(known);
        return true;
    }

    public HallEnterResult IsCanEnter(BeanHomeDetail room)
    {
        if (room.locked)
            return HallEnterResult.Locked;
        var hour = GameUtils.GetHour();
        if (room.openBeginTime >= room.openEndTime || hour < room.openBeginTime || hour > room.openEndTime)
            return HallEnterResult.TimeWrong;
        var money = GameUtils.GetCurrencyNumByGameType((GameType)room.category);
        return room.minEnterCoin != 0 && money < room.minEnterCoin || room.maxEnterCoin != 0 && money > room.maxEnterCoin
            ? HallEnterResult.CoinWrong
            : HallEnterResult.Success;
    }

    IEnumerable<BeanHomeDetail> Rooms => homeConfig?.homeList ?? [];

    /// <summary>
    /// The highest room that the player may enter, or the cheapest if the quick start asks for it; it becomes the current one.
    /// </summary>
    public BeanHomeDetail? GetNearlyServerConfig()
    {
        var open = Rooms.Where(room => IsCanEnter(room) == HallEnterResult.Success);
        var found = QuickStartNewMgr.Instance.isGetMiniConfig ? open.FirstOrDefault() : open.LastOrDefault();
        QuickStartNewMgr.Instance.isGetMiniConfig = false;
        if (found != null)
            curServerConfigInfo = found;
        return found;
    }

    public BeanHomeDetail? GetCanPlayServerConfig() => Rooms.LastOrDefault(room => IsCanEnter(room) == HallEnterResult.Success);

    [CalledByPatches]
    public BeanHomeDetail? GetCanPlayServerConfigMin() => GetCanPlayServerConfig();

    /// <summary>The beginners' room.</summary>
    public BeanHomeDetail? GetChujiServerConfig(bool onlyLook)
    {
        var found = Rooms.FirstOrDefault(room => !room.locked);
        if (found != null && !onlyLook)
            curServerConfigInfo = found;
        return found;
    }

    public BeanHomeDetail? GetServerConfig(int serverId) => Rooms.LastOrDefault(room => room.serverId == serverId);

    public BeanHomeDetail? GetServerConfigById(int serverId) => GetServerConfig(serverId);

    public bool IsChuji(int serverId, int type) =>
        serverId
        == (
            Rooms.Where(room => room.category == type && room.minEnterCoin != 0 && !room.locked).MinBy(room => room.minEnterCoin)?.serverId
            ?? 0
        );

    // ---- entering a table ----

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
        Statistic.EnterHall(1);
    }
}
