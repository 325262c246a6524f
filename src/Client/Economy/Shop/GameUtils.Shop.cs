namespace Lumora.Client.Helpers;

/// <summary>Opens the shop's windows, caches its product lists, and announces new balances.</summary>
public static partial class GameUtils
{
    // ---- windows ----

    public static void OpenShopBuy(int id, int count, int scene) =>
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ItemConfig,
            text =>
            {
                KeepItems(Json.Parse(text));
                App.WindowManager.Open(WindowConst.ShopBuyWindow, id, count, scene);
            }
        );

    public static void OpenShop(ShopTabIndex tab) =>
        OpenShop(
            tab switch
            {
                ShopTabIndex.Gold => 0,
                ShopTabIndex.Ticket => 1,
                _ => (int)tab,
            },
            -1
        );

    /// <param name="type">What to show: 0 coins, 1 premium currency, 2 beans, 3 the exchange tab. Templates number their buttons so.</param>
    /// <param name="scene">See <see cref="ShopWindow.scene"/>.</param>
    public static void OpenShop(int type, int scene)
    {
        ShopWindow.scene = scene;
        ConfigCenter.Instance.GetConfigByNameList(
            [ConfigConst.ShopConfig, ConfigConst.ItemConfig],
            texts =>
            {
                if (texts.TryGetValue(ConfigConst.ShopConfig, out var shop))
                    KeepShop(Json.Parse(shop));
                if (texts.TryGetValue(ConfigConst.ItemConfig, out var items))
                    KeepItems(Json.Parse(items));
                App.WindowManager.Open(WindowConst.ShopWindow, GetLocalShopCfg(), type);
            },
            false
        );
    }

    /// <param name="windowConst">The pack's window.</param>
    /// <param name="time">The pack's end, in Unix seconds.</param>
    /// <param name="giftId">The pack.</param>
    /// <param name="onShown">For a window that the player has not asked for, see <see cref="PopWindowManager.Greet"/>.</param>
    public static void OpenRecharge(string windowConst, long time, long giftId, Action? onShown = null) =>
        ConfigCenter.Instance.GetConfigByNameList(
            [ConfigConst.ShopConfig, ConfigConst.ItemConfig, ConfigConst.AppShopConfig],
            _ =>
            {
                var centre = ConfigCenter.Instance;
                if (centre.GetConfig(ConfigConst.ShopConfig) is JsonObject shop)
                    KeepShop(shop);
                if (centre.GetConfig(ConfigConst.ItemConfig) is JsonObject items)
                    KeepItems(items);
                if (centre.GetConfig(ConfigConst.AppShopConfig) is JsonObject appShop)
                    KeepAppShop(appShop);
                if (App.WindowManager.IsShow(windowConst))
                    return;
                App.PopWindowManager.currentRechargeType = windowConst;
                if (onShown == null)
                    App.PopWindowManager.StartActivity(PopWindowType.RechargeWindow, time, giftId);
                else
                    App.PopWindowManager.Greet(PopWindowType.RechargeWindow, onShown, time, giftId);
            },
            false
        );

    // ---- data ----

    public static JsonNode? GetLocalShopCfg() => PlayerInfoMgr.Instance.shopCfg;

    public static void SetLocalShopCfg(JsonNode? cfg) => PlayerInfoMgr.Instance.shopCfg = cfg;

    public static JsonNode? GetLocalAppShopCfg() => PlayerInfoMgr.Instance.appShopCfg;

    public static void SetLocalAppShopCfg(JsonNode? cfg) => PlayerInfoMgr.Instance.appShopCfg = cfg;

    public static JsonNode? GetShopItemById(int id) =>
        GetLocalShopCfg().Items("shopConfig").FirstOrDefault(item => item.Int("productId") == id);

    public static List<JsonNode> GetShopItemsByType(int type) =>
        [.. GetLocalShopCfg().Items("shopConfig").Where(item => item.Int("type") == type)];

    public static JsonNode? GetAppShopItemById(int id) =>
        GetLocalAppShopCfg().Items("appShopConfig").FirstOrDefault(item => item.Int("productId") == id);

    public static List<JsonNode> GetAppShopItemsByType(int type) =>
        [.. GetLocalAppShopCfg().Items("appShopConfig").Where(item => item.Int("type") == type)];

    /// <summary>What an item gives, with its bonus and the noble rank's share.</summary>
    public static long GetTotalNumByShopItem(JsonNode data)
    {
        long num = Amount("num"),
            extra = Amount("extra"),
            firstExtra = Amount("firstExtra");
        var offer = ShopOffer.Of(data.Int("type"));
        if (offer?.Goods == RewardType.Ticket)
            return num + (App.TicketMgr.IsTicketFirstBuy(data.Int("productId")) ? firstExtra : extra);
        var privilege = offer?.Goods == RewardType.Bean ? NoblePrivilegeID.商城兑换金豆 : NoblePrivilegeID.商城兑换金币;
        return (num + extra) * (offer?.IsMultipliedByNobles == true ? NobleModel.GetPrivilegeMulti(privilege) : 1);

        long Amount(string key) => Math.Max(0, data.Long(key));
    }

    public static string GetTypeStr(JsonNode data) =>
        (ShopItemType)data.Int("type") switch
        {
            ShopItemType.Coin => "金币",
            ShopItemType.Diamond or ShopItemType.ScmjDiamond or ShopItemType.GoldDiamond => "钻石",
            _ => "",
        };

    [CalledByPatches]
    public static string GetCostTypeStr(JsonNode data) =>
        (ShopItemCostType)data.Int("costType") switch
        {
            ShopItemCostType.Diamond => "钻石",
            ShopItemCostType.RMB => "元",
            _ => "",
        };

    [CalledByPatches]
    public static string GetBuyStr(JsonNode data) =>
        (ShopItemCostType)data.Int("costType") switch
        {
            ShopItemCostType.Diamond => "换取",
            ShopItemCostType.RMB => "购买",
            _ => "",
        };

    static void KeepShop(JsonNode? answer) => SetLocalShopCfg(new JsonObject { ["shopConfig"] = answer.Get("data")?.DeepClone() });

    static void KeepAppShop(JsonNode? answer) => SetLocalAppShopCfg(new JsonObject { ["appShopConfig"] = answer.Get("data")?.DeepClone() });

    static void KeepItems(JsonNode? answer) =>
        App.BagManager.SetLocalItemCfg(new JsonObject { ["itemConfig"] = answer.Get("data")?.DeepClone() });

    // ---- currencies ----

    /// <summary>
    /// Shows a changed balance everywhere, also at the player's own seat. <see cref="Wallet"/> calls it after every change, so nobody
    /// else has to.
    /// </summary>
    public static void UpdateCoin()
    {
        App.MessageCenter.Dispatch(EventConst.UpdateCurrency);
        if (Table?.partnerList?.FirstOrDefault(seat => seat.Uid == GameContext.Uid) is not { } own)
            return;
        var balance = IsBeanType(Room?.Category ?? 0) ? Wallet.Current.Beans : Wallet.Current.Coins;
        // The table has written a payment of the round into the seat before, and shows it when its animation has ended.
        if (own.Coin == balance)
            return;
        own.Coin = balance;
        App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)?.seats.ShowBalances();
    }

    /// <summary>Coins come as the new balance, diamonds and tickets as what was granted.</summary>
    public static void UpdateUserItems(Push_Stage_User_Items_Info msg)
    {
        if (PlayerInfoMgr.Instance.loginData is not { } data)
            return;
        foreach (var item in msg.Items)
            switch ((RewardType)item.Id)
            {
                case RewardType.Coin:
                    data.wallet.Set(RewardType.Coin, item.Num);
                    break;
                case RewardType.Diamond or RewardType.Ticket:
                    data.wallet.Add((RewardType)item.Id, item.Num);
                    break;
            }
    }

    public static List<RewardInfo> ParseNobleAwards(JsonNode? node) =>
        node.Get("data")
            .Items("nobleAwards")
            .Select(award => new RewardInfo(
                (RewardType)award.Int("type"),
                award.Long("num"),
                title: award.Int("from") == 1 ? "贵族加成" : ""
            ))
            .ToList();

    public static void HandleNobleRewards(RewardInfo origin, JsonNode? node)
    {
        var rewards = ParseNobleAwards(node);
        if (rewards.Count == 0)
            rewards.Add(origin);
        else
            rewards[0].desc = origin.desc;
        ShowRewardList(rewards);
    }
}
