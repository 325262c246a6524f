namespace Lumora.Client.Economy;

/// <summary>
/// Helps a player who can afford no room: with the reliefs of the day, or with an offer of coins. The other file claims the reliefs.
/// </summary>
public sealed partial class AlmsMgr
{
    /// <summary>Seconds left to recharge in a running round; -1 when the player is not broke.</summary>
    public int brokeTime = -1;

    /// <summary>Null until the server has sent the counters.</summary>
    public ReliefData? reliefData;

    /// <summary>Runs when the player claims the reward pop-up.</summary>
    Action? almsCloseFunc;

    /// <summary>An offer waits for the reliefs to be known.</summary>
    Press? waiting;

    public AlmsMgr()
    {
        App.MessageCenter.AddListener(HttpMsg.GetReliefInfo, OnGetReliefInfo);
        App.MessageCenter.AddListener(HttpMsg.HttpReliefAward, OnReliefAward);
        App.MessageCenter.AddListener(HttpMsg.GetReliefAward, OnGetReliefAwardGold);
        App.MessageCenter.AddListener(HttpMsg.GetBeanReliefAward, OnGetBeanReliefAward);
        App.MessageCenter.AddListener(HttpMsg.GetFreeLifeAward, OnGetFreeLifeAward);
    }

    static QuickStartNewMgr Quick => QuickStartNewMgr.Instance;

    // ---- the day's reliefs ----

    public void GetReliefInfo() => MahjongHttpCmd.GetReliefInfo();

    /// <summary>Fetches the counters unless they are known.</summary>
    public void PrepareReliefInfo()
    {
        if (reliefData == null)
            GetReliefInfo();
    }

    void OnGetReliefInfo(object? body)
    {
        reliefData = ReliefData.Read(Json.Parse(body));
        App.MessageCenter.Dispatch(EventConst.GetReliefData);
        // A player without coins may have been waiting for this.
        if (
            Quick.enterType != GoldEnterType.None
            && waiting is { IsCurrent: true }
            && PlayerInfoMgr.Instance.GetServerConfig(Quick.serverId) is { } room
        )
            OpenBrokenWindow(brokeTime, false, (GameType)room.category);
        waiting = null;
    }

    /// <summary>A free relief is left, and the player is poor enough for it.</summary>
    public bool CanGetReward() => Due().Free > 0;

    /// <summary>
    /// The reliefs in coins that the player can claim now: without any condition, and for a video. None while the counters are not known;
    /// then it fetches them.
    /// </summary>
    public (long Free, long Video) Due()
    {
        if (reliefData == null)
        {
            GetReliefInfo();
            return default;
        }
        if (!ConfigCenter.Instance.HasConfig(ConfigConst.HomeConfig))
            return default;
        var rooms = Json.Parse<BeanHomeRes>(ConfigCenter.Instance.GetConfigStr(ConfigConst.HomeConfig))?.data ?? [];
        // Relief leads back to the cheapest of several rooms; a single one is no such choice.
        if (rooms.Count < 2)
            return default;
        return PlayerInfoMgr.Instance.loginData.userInfo.coin < CheapestEntry(rooms) ? reliefData.Left(beans: false) : default;
    }

    /// <summary>The fewest coins with which a player can enter a room. A 0 means that the room has no minimum of its own.</summary>
    public static long CheapestEntry(List<BeanHomeDetail> rooms)
    {
        var cheapest = rooms[0].minEnterCoin;
        foreach (var room in rooms)
            if (room.minEnterCoin != 0 && room.minEnterCoin < cheapest)
                cheapest = room.minEnterCoin;
        return cheapest;
    }

    /// <summary>Forgets the counters at logout; they belong to the account.</summary>
    public void Clear()
    {
        reliefData = null;
        almsCloseFunc = null;
        waiting = null;
        brokeTime = -1;
    }

    // ---- out of coins ----

    /// <summary>True when the player can afford no room; otherwise the highest that he can enter becomes the current one. It shows nothing.</summary>
    /// <param name="onlyShare">Changes nothing.</param>
    public bool ShowAlmsView(bool onlyShare) => PlayerInfoMgr.Instance.GetNearlyServerConfig() == null;

    /// <summary>Offers coins for the room that the player wanted, as soon as the reliefs are known.</summary>
    /// <param name="time">See <see cref="brokeTime"/>.</param>
    /// <param name="IsNewLogic">Changes nothing.</param>
    /// <param name="gametype">Changes nothing.</param>
    public void OpenBrokenWindow(int time, bool IsNewLogic, GameType gametype)
    {
        brokeTime = time;
        if (reliefData == null)
        {
            waiting = new();
            GetReliefInfo();
        }
        else if (time == -1)
            ConfigCenter.Instance.GetConfigByName(ConfigConst.HomeConfig, _ => GameUtils.BrokeGoldExchange(BrokeDialog.ToLowerRoom));
        else if (reliefData.Left(beans: false).Free < 1)
            GameUtils.Broke(time);
        else
            GameUtils.BrokeGoldExchange("");
    }

    public void SetAlmsCloseFunc(Action? action) => almsCloseFunc = action;

    public void CheckAlmsCloseFunc()
    {
        var action = almsCloseFunc;
        almsCloseFunc = null;
        action?.Invoke();
    }
}
