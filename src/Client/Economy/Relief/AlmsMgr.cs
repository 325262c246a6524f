namespace Lumora.Client.Economy;

/// <summary>Helps a player who can afford no room: with the reliefs of the day, or with an offer of coins.</summary>
public sealed class AlmsMgr
{
    /// <summary>The kinds of claim: without a condition, and after a video.</summary>
    public const string Free = "0",
        Video = "1";

    internal static readonly Claim<JsonNode> CoinRelief = Relief(UrlData.GetReliefAward, HttpMsg.GetReliefAward),
        BeanRelief = Relief(UrlData.GetBeanReliefAward, HttpMsg.GetBeanReliefAward),
        Revival = Relief(UrlData.GetFreeLifeAward, HttpMsg.GetFreeLifeAward),
        VideoCoins = Relief(UrlData.HttpReliefAward, HttpMsg.HttpReliefAward);

    /// <summary>Seconds left to recharge in a running round; -1 when the player is not broke.</summary>
    public int brokeTime = -1;

    /// <summary>Null until the server has sent the counters.</summary>
    public ReliefData? reliefData;

    Action? almsCloseFunc;

    /// <summary>The kind of the claim that awaits its answer; empty when there is none.</summary>
    string reliefAwardType = "",
        reliefBeanAwardType = "";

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

    /// <summary>The reliefs in coins that the player can claim now: without any condition, and for a video.</summary>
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
        return PlayerInfoMgr.Instance.loginData.userInfo.coin < CheapestEntry(rooms) ? reliefData.Left(false) : default;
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

    // ---- claims ----

    static Claim<JsonNode> Relief(string path, string name) =>
        new(path, name) { Reload = MahjongHttpCmd.GetReliefInfo, Failure = "领取失败" };

    public void GetReliefAwardGold(string type, string awardtype)
    {
        reliefAwardType = type;
        MahjongHttpCmd.GetReliefAwardGold(type == Video ? 1 : 0, awardtype);
    }

    public void GetBeanReliefAward(string type)
    {
        reliefBeanAwardType = type;
        MahjongHttpCmd.GetBeanReliefAward(type == Video ? 1 : 0);
    }

    /// <param name="type">"1" at a bean table, "0" at a coin table.</param>
    public void GetFreeLifeAward(string type) => MahjongHttpCmd.GetFreeLifeAward(type == "1" ? 1 : 0);

    void OnGetReliefAwardGold(object? body)
    {
        var video = reliefAwardType == Video;
        reliefAwardType = "";
        OnAward(Json.Parse(body), beans: false, video);
    }

    void OnGetBeanReliefAward(object? body)
    {
        var video = reliefBeanAwardType == Video;
        reliefBeanAwardType = "";
        OnAward(Json.Parse(body), beans: true, video);
    }

    void OnAward(JsonNode? answer, bool beans, bool video)
    {
        // The answer carries the amount. A stale one would be credited with the next payment.
        Quick.GetGoldNum = 0;
        if (answer.Get("data") is not JsonObject data)
        {
            Statistic.ReliefClaimed(video, granted: false);
            App.WindowManager.Close(WindowConst.GoldBrokenWindow);
        }
        else if (answer.Int("code", -1) != 0)
            Statistic.WelfareClaimed(Statistic.WelfareActivity.Relief, granted: false);
        else
        {
            Statistic.WelfareClaimed(Statistic.WelfareActivity.Relief, granted: true);
            Statistic.ReliefClaimed(video, granted: true);
            reliefData?.Use(beans, video);
            App.WindowManager.Close(WindowConst.GoldBrokenWindow);
            Grant(answer, data, beans);
        }
        GoldBrokenWindow.ClearStatisticValues();
        WelfareCenterWindow.Refresh();
        SetAlmsCloseFunc(() => NotificationMgr.Instance.RequestNotificationAuthorization("3"));
    }

    /// <summary>Coins come with the answer, beans with a push of their own.</summary>
    static void Grant(JsonNode? answer, JsonObject data, bool beans)
    {
        var amount = Math.Max(0, data.Long("awardNum"));
        if (!beans && data.Has("userInfo"))
            Wallet.Current.Set(RewardType.Coin, data.Get("userInfo").Long("coin", Wallet.Current.Coins));
        else if (data.Int("awardType") == (int)RewardType.Bean)
            beans = true;
        else if (!beans)
            Wallet.Current.Add(RewardType.Coin, amount);
        if (amount > 0)
            Quick.OnGetGoldCb(amount, beans ? RewardType.Bean : RewardType.Coin, answer);
    }

    void OnGetFreeLifeAward(object? body)
    {
        var answer = Json.Parse(body);
        if (!answer.Has("data"))
            return;
        if (answer.Int("code", -1) != 0)
        {
            Statistic.WelfareClaimed(Statistic.WelfareActivity.Relief, granted: false);
            return;
        }
        if (reliefData != null)
            reliefData.freeLifeCount++;
        GameUtils.ToastTips("复活成功");
    }

    /// <summary>The coins for a video of <see cref="AlmsWindow"/> or <see cref="GetCoinWindow"/>.</summary>
    void OnReliefAward(object? body)
    {
        var answer = Json.Parse(body);
        if (answer.Get("data") is not JsonObject data)
        {
            App.WindowManager.Close(WindowConst.AlmsWindow);
            return;
        }
        if (answer.Int("code", -1) != 0)
            return;
        App.WindowManager.Close(WindowConst.AlmsWindow);
        if (data.Get("userInfo") is JsonObject user)
            Wallet.Current.Set(RewardType.Coin, user.Long("coin", Wallet.Current.Coins));
        GameUtils.ShowReward(RewardType.Coin, GlobalConst.VideoAwardCoin);
    }

    // ---- out of coins ----

    /// <summary>True when the player can afford no room. It shows nothing.</summary>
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
            ConfigCenter.Instance.GetConfigByName(ConfigConst.HomeConfig, _ => GameUtils.BrokeGoldExchange("前往低级场"));
        else if (reliefData.Left(false).Free < 1)
            GameUtils.Broke(time);
        else
            GameUtils.BrokeGoldExchange("");
    }

    /// <summary>Sets the action that runs when the player claims the reward pop-up.</summary>
    public void SetAlmsCloseFunc(Action? action) => almsCloseFunc = action;

    public void CheckAlmsCloseFunc()
    {
        var action = almsCloseFunc;
        almsCloseFunc = null;
        action?.Invoke();
    }
}
