namespace Lumora.Client.Login;

/// <summary>The coin rooms of each game type, and the choice of one.</summary>
public sealed partial class PlayerInfoMgr
{
    readonly Dictionary<int, BeanHomeInfo> homeConfigMap = [];

    /// <summary>The coin room being entered or played; in a friend room it holds that room's rules.</summary>
    public BeanHomeDetail? curServerConfigInfo;

    /// <summary>The rooms of the current game type.</summary>
    public BeanHomeInfo? homeConfig { get; private set; }

    public void SetHomeConfig(BeanHomeInfo rooms) => homeConfig = homeConfigMap[rooms.subType] = rooms;

    public BeanHomeInfo? getHomeConfig(int type) => homeConfigMap.GetValueOrDefault(type);

    /// <summary>Whether the rooms of a game type are known. If they are, they become the current ones.</summary>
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

    /// <summary>The highest room that the player may enter. It does not become the current one.</summary>
    public BeanHomeDetail? GetCanPlayServerConfig() => Rooms.LastOrDefault(room => IsCanEnter(room) == HallEnterResult.Success);

    /// <summary>In spite of its name the same.</summary>
    [CalledByPatches]
    public BeanHomeDetail? GetCanPlayServerConfigMin() => GetCanPlayServerConfig();

    /// <summary>The beginners' room; it becomes the current one, unless the caller only looks.</summary>
    public BeanHomeDetail? GetChujiServerConfig(bool onlyLook)
    {
        var found = Rooms.FirstOrDefault(room => !room.locked);
        if (found != null && !onlyLook)
            curServerConfigInfo = found;
        return found;
    }

    public BeanHomeDetail? GetServerConfig(int serverId) => Rooms.LastOrDefault(room => room.serverId == serverId);

    [CalledByPatches]
    public BeanHomeDetail? GetServerConfigById(int serverId) => GetServerConfig(serverId);

    /// <summary>Whether a room is the one that asks for the fewest coins among a game type's open rooms.</summary>
    public bool IsChuji(int serverId, int type)
    {
        var open = Rooms.Where(room => room.category == type && room.minEnterCoin != 0 && !room.locked);
        return serverId == (open.MinBy(room => room.minEnterCoin)?.serverId ?? 0);
    }
}
