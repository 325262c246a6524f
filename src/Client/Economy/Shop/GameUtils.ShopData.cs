/*
 * Keeps the shop and app-shop product lists in PlayerInfoMgr and answers lookups from there.
 * KeepShop and KeepAppShop take the "data" of a fetched configuration and store it under
 * "shopConfig" or "appShopConfig", the keys that the lookups by id and by type read, so a lookup
 * finds products only once a list has been stored. The other methods work on a single product row:
 * they compute the amount it gives, or choose the words for its currency, its price unit and its
 * buy button.
 */
namespace Lumora.Client.Helpers;

/// <summary>The shop's product lists, and what a product gives.</summary>
public static partial class GameUtils
{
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
        // For tickets the two bonuses exclude each other: with num 100, extra 10 and firstExtra
        // 50, a first purchase gives 150 and a later one 110. The noble multiplier is not applied.
        if (offer?.Goods == RewardType.Ticket)
            return num + (App.TicketMgr.IsTicketFirstBuy(data.Int("productId")) ? firstExtra : extra);
        var privilege = offer?.Goods == RewardType.Bean ? NoblePrivilegeID.商城兑换金豆 : NoblePrivilegeID.商城兑换金币;
        // The bonus is multiplied too: num 1000 and extra 200 at a multiplier of 2 give 2400.
        return (num + extra) * (offer?.IsMultipliedByNobles == true ? NobleModel.GetPrivilegeMulti(privilege) : 1);

        // A negative amount counts as 0, so it cannot reduce the sum.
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
            ShopItemCostType.Diamond => "兑换",
            ShopItemCostType.RMB => "购买",
            _ => "",
        };

    /// <summary>
    /// The clone is needed because a JsonNode can have only one parent, and "data" still belongs to
    /// the answer.
    /// </summary>
    static void KeepShop(JsonNode? answer) => SetLocalShopCfg(new JsonObject { ["shopConfig"] = answer.Get("data")?.DeepClone() });

    static void KeepAppShop(JsonNode? answer) => SetLocalAppShopCfg(new JsonObject { ["appShopConfig"] = answer.Get("data")?.DeepClone() });
}
