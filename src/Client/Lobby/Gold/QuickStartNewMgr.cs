using System.Globalization;

namespace Lumora.Client.Lobby;

/// <summary>From where a coin match is entered.</summary>
public enum GoldEnterType { None, Hall, HallMain, HallMainCard, NextRound, ChangeDesk }

/// <summary>The way into a coin match: it chooses game and room where the player has not, and enters.</summary>
public sealed class QuickStartNewMgr : Singleton<QuickStartNewMgr>
{
    const int HighestLevel = 6;

    public int shopId, appShopId, serverId, gameType;
    public GoldEnterType enterType;

    /// <summary>The next choice of a room takes the cheapest.</summary>
    public bool isGetMiniConfig;

    /// <summary>Coins that are being bought to play at once.</summary>
    public long GetGoldNum;

    static PlayerInfoMgr Session => PlayerInfoMgr.Instance;

    public void OnGetGoldCb(int code, int item, object? data) => GetGoldNum = 0;
    public bool CheckEnterGold() => false;
    public void reset(bool clearAll) => (gameType, serverId, GetGoldNum, shopId, appShopId, enterType) = (0, 0, 0, 0, 0, GoldEnterType.None);

    /// <summary>The rooms without those above the highest level.</summary>
    public BeanHomeInfo CutHomeConfig(BeanHomeInfo rooms)
    {
        rooms.homeList?.RemoveAll(room => room.level > HighestLevel);
        return rooms;
    }

    /// <summary>The game played last, else the first on the lobby's cards.</summary>
    public GameType GetQuickTypeByDefault() => Session.loginData is not { } login ? GameType.Type100
        : login.lastGame != 0 ? (GameType)login.lastGame
        : login.fc.hallCards is [var first, ..] ? (GameType)first : GameType.Type100;

    public void HallQuickStart(CategoryInfo category, bool IsNewLogic)
    {
        if (GameUtils.CheckHasRoom()) return;
        var last = Session.loginData.lastGame;
        gameType = category.subType != 0 ? category.subType : (int)GetQuickTypeByDefault();
        _ = int.TryParse(GameUtils.GetLocalStorage("LastServerId"), NumberStyles.Integer, CultureInfo.InvariantCulture, out var lastServer);
        serverId = last != 0 && last == gameType ? lastServer : 0;
        var info = CategoryInfo.CreateWithSubType(gameType);
        if (Session.hasHomeConfig(gameType)) { Start(info); return; }
        ConfigCenter.Instance.GetHomeConfigByCategory(ConfigConst.HomeConfig, info, rooms =>
        {
            Session.SetHomeConfig(CutHomeConfig(rooms));
            Start(info);
        });
    }

    /// <summary>Once more on the rooms at hand, after coins have come.</summary>
    public void QuickStart()
    {
        if (Session.GetNearlyServerConfig() is { } room) Session.EnterGame(room);
        else GameUtils.ToastTips("金币不足！");
    }

    public void OpenNewHallMain(GameType type) => ConfigCenter.Instance.GetHomeConfigByMainCategory(ConfigConst.HomeConfig, (int)GameUtils.CheckGameTypeOpen(type), rooms =>
        App.WindowManager.Open(WindowConst.NewHallMainWindow, CutHomeConfig(rooms)));

    void Start(CategoryInfo info)
    {
        var room = serverId != 0 ? Session.GetServerConfig(serverId) : null;
        if (room == null || Session.IsCanEnter(room) != HallEnterResult.Success) room = Session.GetNearlyServerConfig();
        if (room != null) { Session.EnterGame(room); return; }
        serverId = Session.GetChujiServerConfig(false)?.serverId ?? 0;
        GameUtils.ToastTips("金币不足！");
    }
}
