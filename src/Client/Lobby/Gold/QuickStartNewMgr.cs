using System.Globalization;

namespace Lumora.Client.Lobby;

/// <summary>
/// Entry point for all coin matches. The wanted room is remembered until a round starts, so the entry can resume after coins were
/// bought or granted. This file picks the game and room automatically.
/// </summary>
public sealed partial class QuickStartNewMgr : Singleton<QuickStartNewMgr>
{
    const int HighestLevel = 6;
    const string NoCoins = "金币不足！",
        LastServerKey = "LastServerId";

    /// <summary>How far the player is on the way from a friend room into a coin match.</summary>
    public AfterFriendRoom isToGoldState;

    /// <summary>The pending entry: its origin, game and room.</summary>
    public GoldEnterType enterType;
    public int gameType,
        serverId;

    /// <summary>Coins that came for this entry and are still to be shown.</summary>
    public long GetGoldNum;

    /// <summary>What is being bought for this entry, for premium currency or for money.</summary>
    public int shopId,
        appShopId;

    /// <summary>The next choice of a room takes the cheapest. So it does after a start that a running match has prevented.</summary>
    public bool isGetMiniConfig;

    public readonly GameLevelUpgradeInfo upgradeInfo = new();

    static PlayerInfoMgr Session => PlayerInfoMgr.Instance;

    /// <param name="clearAll">Also forgets the room of the last round, as for a player who comes to the lobby.</param>
    public void reset(bool clearAll)
    {
        (enterType, gameType, serverId, GetGoldNum, shopId, appShopId) = (GoldEnterType.None, 0, 0, 0, 0, 0);
        upgradeInfo.Reset(clearAll);
    }

    /// <summary>The player moves to a room of another level.</summary>
    public void SetNowUpgradeServer(BeanHomeDetail server) => (upgradeInfo.hasShowAction, upgradeInfo.nowHomeDetail) = (false, server);

    // ---- the lists of rooms ----

    /// <summary>The same list without the rooms above the highest level.</summary>
    public static BeanHomeInfo CutHomeConfig(BeanHomeInfo config)
    {
        config.homeList = config.homeList?.FindAll(room => room.level <= HighestLevel);
        return config;
    }

    /// <summary>Runs the action once the game's rooms are known, at once if they already are.</summary>
    static void WithRooms(CategoryInfo info, Action known, Action arrived)
    {
        if (Session.hasHomeConfig(info.subType))
        {
            known();
            return;
        }
        ConfigCenter.Instance.GetHomeConfigByCategory(
            ConfigConst.HomeConfig,
            info,
            rooms =>
            {
                Session.SetHomeConfig(CutHomeConfig(rooms));
                arrived();
            }
        );
    }

    /// <summary>Enters a room of a game.</summary>
    /// <param name="info">The game.</param>
    /// <param name="known">Does so if its rooms are known already. If they must be loaded first, the ordinary quick start does.</param>
    void GetRoomsAndEnter(CategoryInfo info, Action known) => WithRooms(info, known, () => HallQuickStartHandler(info, serverId, false));

    // ---- the quick start ----

    /// <summary>The game played last, else the first on the lobby's cards.</summary>
    public GameType GetQuickTypeByDefault() =>
        Session.loginData switch
        {
            { lastGame: not 0 and var last } => (GameType)last,
            { fc.hallCards: [var first, ..] } => (GameType)first,
            _ => GameType.Type100,
        };

    /// <summary>Forgets any entry that was pending and enters a game as <see cref="HallQuickStart"/> does.</summary>
    public void StartFrom(GoldEnterType origin, CategoryInfo game)
    {
        reset(false);
        enterType = origin;
        HallQuickStart(game, false);
    }

    /// <summary>Enters a game: the given one, or else the last. Its last room comes first, if the player may still enter it.</summary>
    /// <param name="cateInfo">The game.</param>
    /// <param name="IsNewLogic">Changes nothing. Patches pass it.</param>
    public void HallQuickStart(CategoryInfo? cateInfo, bool IsNewLogic)
    {
        if (GameUtils.CheckHasRoom())
            return;
        var (given, last) = (cateInfo?.subType ?? 0, Session.loginData.lastGame);
        gameType = given != 0 ? given : (int)GetQuickTypeByDefault();
        serverId = last != 0 && last == gameType ? LastServer : 0;
        var info = CategoryInfo.CreateWithSubType(gameType);
        GetRoomsAndEnter(info, () => HallQuickStartHandler(info, serverId, IsNewLogic));
    }

    /// <summary>The coin room played last; 0 when none was.</summary>
    internal static int LastServer
    {
        get =>
            int.TryParse(GameUtils.GetLocalStorage(LastServerKey), NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) ? id : 0;
        set => GameUtils.SetLocalStorage(LastServerKey, value.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Enters that room of the current list, or the nearest. If none is affordable, opens the bankruptcy offer.</summary>
    /// <param name="info">The game.</param>
    /// <param name="serverId">The room.</param>
    /// <param name="IsNewLogic">Changes nothing. Patches pass it.</param>
    public void HallQuickStartHandler(CategoryInfo info, int serverId, bool IsNewLogic)
    {
        var room = GetRoomFor(serverId);
        if (info.subType == 0)
            reset(false);
        else if (room != null)
            Enter(room);
        else if (Session.GetChujiServerConfig(false) is { } first)
        {
            this.serverId = first.serverId;
            App.AlmsMgr.OpenBrokenWindow(-1, false, (GameType)first.category);
        }
        else
            GameUtils.ToastTips(NoCoins);
    }

    /// <summary>The wanted room, if the player may enter it, else the nearest.</summary>
    static BeanHomeDetail? GetRoomFor(int wanted) =>
        wanted != 0 && Session.GetServerConfig(wanted) is { } room && Session.IsCanEnter(room) == HallEnterResult.Success
            ? room
            : Session.GetNearlyServerConfig();

    /// <summary>Enters the highest room of a game that the player can afford.</summary>
    /// <param name="info">The game.</param>
    /// <param name="hasStatistic">Changes nothing. Patches pass it.</param>
    public void QuickStartWithType(CategoryInfo info, bool hasStatistic)
    {
        serverId = 0;
        if (GameUtils.CheckHasRoom())
            isGetMiniConfig = true;
        else
            GetRoomsAndEnter(info, QuickStart);
    }

    public void QuickStartHandler() => QuickStartWithType(CategoryInfo.CreateWithSubType((int)GetQuickTypeByDefault()), true);

    /// <summary>Enters a room of the current list, as after coins have come: the one that they were meant for, or the nearest.</summary>
    public void QuickStart()
    {
        if (App.AppGuideManager.BaoyingStart())
            return;
        if (GetRoomFor(serverId) is { } room)
            Enter(room);
        else if (App.AlmsMgr.ShowAlmsView(false))
        {
            if (isToGoldState == AfterFriendRoom.Entering)
                isToGoldState = AfterFriendRoom.NeedsCoins;
            App.AlmsMgr.SetAlmsCloseFunc(QuickStart);
        }
        else
        {
            GameUtils.ToastTips(NoCoins);
            isToGoldState = AfterFriendRoom.Nothing;
        }
    }

    void Enter(BeanHomeDetail room)
    {
        isToGoldState = AfterFriendRoom.Nothing;
        Session.EnterGame(room);
    }

    /// <summary>Called when the friend room has closed. True when a coin match follows and is being entered.</summary>
    public bool CheckEnterGold()
    {
        if (isToGoldState != AfterFriendRoom.RoomGone)
            return false;
        isToGoldState = AfterFriendRoom.Entering;
        QuickStartHandler();
        return true;
    }

    // ---- room level selection ----

    public void OpenNewHallMain(GameType type) =>
        ConfigCenter.Instance.GetHomeConfigByMainCategory(
            ConfigConst.HomeConfig,
            (int)GameUtils.CheckGameTypeOpen(GetTab(type)),
            rooms => App.WindowManager.Open(WindowConst.NewHallMainWindow, CutHomeConfig(rooms))
        );

    /// <summary>The same for the older lobby, whose window shows the current list.</summary>
    public void OpenHallMain(GameType type) =>
        ConfigCenter.Instance.GetHomeConfigByCategory(
            ConfigConst.HomeConfig,
            CategoryInfo.CreateWithSubType((int)type),
            rooms =>
            {
                Session.SetHomeConfig(CutHomeConfig(rooms));
                App.WindowManager.Open(WindowConst.HallMainWindow);
            }
        );

    /// <summary>Picks the mode of a two-mode game: the one played last, else by the server's percentage switch.</summary>
    static GameType GetTab(GameType type)
    {
        var last = (GameType)Session.loginData.lastGame;
        return type switch
        {
            GameType.TYPE_CRAZYMJ => Mode(GameType.TYPE_CRAZYMJ_BUXIPAI),
            GameType.TypeTuiDaoHu => Mode(GameType.TypeHZTuiDaoHu),
            GameType.Type100 => Mode(GameType.TYPE_GUOHU100),
            GameType.TYPE_HONGZHONGXUELIU_BXP => GameType.TYPE_HONGZHONGXUELIU,
            _ => type,
        };

        GameType Mode(GameType other) =>
            last == type || last == other ? last
            : GameUtils.IsTestMode(GameUtils.TestModeType.Percent, [NewHallMainWindow.ShareOfSecondMode(type)], true) ? other
            : type;
    }
}
