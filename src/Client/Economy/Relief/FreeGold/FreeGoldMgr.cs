namespace Lumora.Client.Economy;

/// <summary>The daily free coins and beans, and the cheap packs with a daily limit.</summary>
public sealed partial class FreeGoldMgr
{
    internal static readonly Claim<JsonNode> FreeCoins = new(UrlData.GetFreeGoldAward, HttpMsg.GetFreeGoldAward)
    {
        Reload = MahjongHttpCmd.GetFreeGoldInfo,
    };
    internal static readonly Claim<JsonNode> FreeBeans = new(UrlData.GetFreeBeanAward, HttpMsg.GetFreeBeanAward)
    {
        Reload = MahjongHttpCmd.GetFreeGoldInfo,
    };

    /// <summary>Null until the server has sent the offers.</summary>
    public List<FreeGoldItem>? freeGoldItemList;

    JsonNode? config;

    public FreeGoldMgr()
    {
        App.MessageCenter.AddListener(HttpMsg.GetFreeGoldInfo, OnGetFreeGoldInfo);
        App.MessageCenter.AddListener(HttpMsg.GetFreeGoldAward, OnFreeGoldAward);
        App.MessageCenter.AddListener(HttpMsg.GetFreeBeanAward, OnFreeBeanAward);
    }

    public delegate void FreeGoldDelegate();

    /// <summary>The offers' entries are known, from the server's answer or from <see cref="GetConfig"/>.</summary>
    public bool HasConfig => config != null;

    IEnumerable<FreeGoldItem> Offers => freeGoldItemList ?? [];

    public void Clear()
    {
        freeGoldItemList = null;
        productId = 0;
        appProductId = 0;
    }

    public void GetFreeGoldInfo() => MahjongHttpCmd.GetFreeGoldInfo();

    void OnGetFreeGoldInfo(object? body)
    {
        var data = Json.Parse(body).Get("data");
        if (data.Get("reliefConfig").Get("itemList") is JsonArray list)
        {
            config = list;
            freeGoldItemList ??=
            [
                .. list.Select(entry => new FreeGoldConfigItem(entry))
                    .Where(cfg => cfg.IsFree || cfg.IsPack && PayUtils.CanPay)
                    .Select(cfg => new FreeGoldItem(cfg)),
            ];
        }
        if (data.Get("reliefInfo") is { } info)
            CountPacks(info);
        if (data.Has("freeCoin"))
            SetCount(FreeGoldConfigItem.FreeCoins, data.Int("freeCoin"));
        if (data.Has("freeBean"))
            SetCount(FreeGoldConfigItem.FreeBeans, data.Int("freeBean"));
        App.MessageCenter.Dispatch(EventConst.GetFreeGoldData);
    }

    /// <summary>
    /// Counts what was bought today. In the server's record each decimal digit counts one pack, the last digit that of slot 1. On a new day
    /// everything begins at 0.
    /// </summary>
    void CountPacks(JsonNode info)
    {
        var newDay = GameUtils.CheckIsAnotherDay(info.Long("lastRechargeTime"), PlayerInfoMgr.ServerSeconds);
        var record = $"{Math.Max(0, info.Long("rechargeRecordNew"))}";
        foreach (var offer in Offers.Where(offer => newDay || offer.cfg.IsPack))
            offer.buyNum = !newDay && offer.cfg.slotIndex is > 0 and var slot && slot <= record.Length ? record[^slot] - '0' : 0;
    }

    void SetCount(int type, int count)
    {
        foreach (var offer in Offers.Where(offer => offer.cfg.type == type))
            offer.buyNum = count;
    }

    public bool CanGetFreeGold() => CanGetFreeGold(beans: false) || CanGetFreeGold(beans: true);

    public bool CanGetFreeGold(bool beans) => Offers.Any(offer => offer.cfg.IsFree && offer.cfg.IsBean == beans && offer.Left > 0);

    [CalledByPatches]
    public bool CanBuyGold() => Offers.Any(offer => offer.Left > 0);

    /// <summary>Opens the coins or the beans, or the other page when only that one still has something free.</summary>
    public void OpenFreeGoldView(bool isBean) =>
        App.WindowManager.Open(WindowConst.FreeGoldWindow, CanGetFreeGold(isBean) || !CanGetFreeGold(!isBean) ? isBean : !isBean);

    [CalledByPatches]
    public void CloseFreeGoldView() => App.WindowManager.Close(WindowConst.FreeGoldWindow);

    /// <summary>Where the player is, as analytics number it: 3 at a table, 2 among the rooms of a game, else 1.</summary>
    [CalledByPatches]
    public int GetOpenScene() =>
        App.SceneController.GetCurSceneName() == SceneName.GameScene3D ? 3
        : App.WindowManager.IsShow(WindowConst.NewHallMainWindow) ? 2
        : 1;

    /// <summary>Calls back once the offers' entries are known; never, if their configuration is empty.</summary>
    public void GetConfig(FreeGoldDelegate cb)
    {
        if (HasConfig)
        {
            cb();
            return;
        }
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.FreeGoldConfig,
            text =>
            {
                config ??= Json.Parse(text).Get("data");
                if (HasConfig)
                    cb();
            }
        );
    }

    /// <summary>The offer behind a product of the store; 0 when there is none.</summary>
    public int GetPorductId(int appProductId) =>
        config.Items().FirstOrDefault(offer => offer.Int("appProductid") == appProductId && offer.Has("id")).Int("id");

    // ---- the free offers ----

    public void GetFreeGoldAward(bool isBean)
    {
        if (isBean)
            MahjongHttpCmd.GetFreeBeanAward();
        else
            MahjongHttpCmd.GetFreeGoldAward();
    }

    void OnFreeGoldAward(object? body) => OnAward(Json.Parse(body), RewardType.Coin);

    void OnFreeBeanAward(object? body) => OnAward(Json.Parse(body), RewardType.Bean);

    void OnAward(JsonNode? answer, RewardType currency)
    {
        var data = answer.Get("data");
        var granted = data.Bool("isGet") && data.Long("awardNum") > 0;
        Statistic.FreeCoinsClaimed(currency == RewardType.Bean, granted);
        if (!granted)
            return;
        if (data.Get("userInfo") is { } user)
            PlayerInfoMgr.Instance.loginData.userInfo.SetUserInfoFromServerData(user);
        Wallet.Current.Set(RewardType.Bean, data.Long("bean", Wallet.Current.Beans));
        SetCount(data.Has("bean") ? FreeGoldConfigItem.FreeBeans : FreeGoldConfigItem.FreeCoins, 1);
        App.MessageCenter.Dispatch(EventConst.GetFreeGoldData);
        GameUtils.HandleNobleRewards(new(currency, data.Long("awardNum")), answer);
    }
}
