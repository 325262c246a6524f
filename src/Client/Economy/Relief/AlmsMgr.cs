namespace Lumora.Client.Economy;

/// <summary>Helps a player who can afford no room: with the reliefs of the day, or with an offer of coins.</summary>
public sealed class AlmsMgr
{
    /// <summary>Seconds left to recharge in a running round; -1 when the player is not broke.</summary>
    public int brokeTime = -1;

    /// <summary>None until the server has told them.</summary>
    public ReliefData? reliefData;

    Action? almsCloseFunc;
    SceneConst requstScene;
    bool coinsForVideo,
        beansForVideo;

    /// <summary>An offer waits for the reliefs to be known.</summary>
    bool waiting;

    public AlmsMgr()
    {
        App.MessageCenter.AddListener(HttpMsg.GetReliefInfo, OnGetReliefInfo);
        App.MessageCenter.AddListener(HttpMsg.GetReliefAward, answer => OnAward(answer, false, coinsForVideo));
        App.MessageCenter.AddListener(HttpMsg.GetBeanReliefAward, answer => OnAward(answer, true, beansForVideo));
    }

    static QuickStartNewMgr Quick => QuickStartNewMgr.Instance;

    // ---- the day's reliefs ----

    public void GetReliefInfo()
    {
        requstScene = App.SceneController.GetCurSceneKey();
        MahjongHttpCmd.GetReliefInfo();
    }

    void OnGetReliefInfo(object? body)
    {
        reliefData = ReliefData.Read(Json.Parse(body));
        App.MessageCenter.Dispatch(EventConst.GetReliefData);
        // A player without coins may have been waiting for this.
        if (
            Quick.enterType != GoldEnterType.None
            && App.SceneController.GetCurSceneKey() == requstScene
            && waiting
            && PlayerInfoMgr.Instance.GetServerConfig(Quick.serverId) is { } room
        )
            OpenBrokenWindow(brokeTime, false, (GameType)room.category);
        waiting = false;
    }

    /// <summary>A free relief is left, and the player is poor enough for it.</summary>
    public bool CanGetReward()
    {
        if (reliefData == null)
        {
            GetReliefInfo();
            return false;
        }
        if (!ConfigCenter.Instance.HasConfig(ConfigConst.HomeConfig))
            return false;
        var rooms = Json.Parse<BeanHomeRes>(ConfigCenter.Instance.GetConfigStr(ConfigConst.HomeConfig))?.data ?? [];
        var cheapest = rooms.Where(room => room.minEnterCoin > 0).Select(room => room.minEnterCoin).DefaultIfEmpty().Min();
        return reliefData.Left(false).Free > 0 && cheapest > PlayerInfoMgr.Instance.loginData.userInfo.coin;
    }

    public void GetReliefAwardGold(bool video)
    {
        coinsForVideo = video;
        MahjongHttpCmd.GetReliefAwardGold(video ? 1 : 0, "");
    }

    public void GetBeanReliefAward(bool video)
    {
        beansForVideo = video;
        MahjongHttpCmd.GetBeanReliefAward(video ? 1 : 0);
    }

    void OnAward(object? body, bool beans, bool video)
    {
        var answer = Json.Parse(body);
        if (answer.Int("code", -1) == 0 && answer.Get("data") is JsonObject data)
        {
            reliefData?.Use(beans, video);
            Statistic.WelfareCenter(2, 4, 1);
            App.WindowManager.Close(WindowConst.GoldBrokenWindow);
            if (data.Get("userInfo") is JsonObject purse)
                Wallet.Current.Set(RewardType.Coin, purse.Long("coin", Wallet.Current.Coins));
            GameUtils.UpdateCoin();
            Quick.OnGetGoldCb(data.Long("awardNum"), beans ? RewardType.Bean : RewardType.Coin, answer);
            SetAlmsCloseFunc(() => NotificationMgr.Instance.RequestNotificationAuthorization("3"));
        }
        else
        {
            // Nothing was granted: what is paid for later must not be taken for it.
            Quick.GetGoldNum = 0;
            Statistic.WelfareCenter(2, 4, 2);
            GameUtils.ToastTips("领取失败");
        }
        App.WindowManager.GetWindow<WelfareCenterWindow>(WindowConst.WelfareCenterWindow)?.UpdateShow();
    }

    // ---- without coins ----

    /// <summary>True when the player can afford no room. It shows nothing.</summary>
    public bool ShowAlmsView(bool onlyShare) => PlayerInfoMgr.Instance.GetNearlyServerConfig() == null;

    /// <summary>Offers coins for the room that the player wanted, as soon as the reliefs are known.</summary>
    public void OpenBrokenWindow(int time, bool IsNewLogic, GameType gametype)
    {
        brokeTime = time;
        if (reliefData == null)
        {
            waiting = true;
            GetReliefInfo();
        }
        else if (time == -1)
            ConfigCenter.Instance.GetConfigByName(ConfigConst.HomeConfig, _ => GameUtils.BrokeGoldExchange("前往低级场"));
        else if (reliefData.Left(false).Free < 1)
            GameUtils.Broke(time);
        else
            GameUtils.BrokeGoldExchange("");
    }

    /// <summary>What follows when the player has taken the coins.</summary>
    public void SetAlmsCloseFunc(Action? action) => almsCloseFunc = action;

    public void CheckAlmsCloseFunc()
    {
        var action = almsCloseFunc;
        almsCloseFunc = null;
        action?.Invoke();
    }
}
