/*
 * Routes a purchase by its currency: diamonds and tickets become a request to the game server,
 * while real money goes through PayUtils to the payment of the running platform. Buy builds its
 * own shop order for each platform, whereas BuyGold hands the item to PayUtils.CommonPay. Both
 * then note the real-money purchase in PurchaseManager. GetPorductId goes the other way, from the
 * store's product id back to the game's, using the records that such orders leave behind.
 */
namespace Lumora.Client.Helpers;

/// <summary>Starts purchases of shop items, and finds the item behind a product of the store.</summary>
public static partial class GameUtils
{
    public static void Buy(ShopItemCostType costType, JsonNode data, bool autoExchange = false)
    {
        // Set on every call, so that the choice of an earlier purchase does not carry over; the
        // Android branch reads it below.
        AutoExchange = autoExchange;
        int id = data.Int("productId"),
            cost = data.Int("cost");
        if (costType == ShopItemCostType.Diamond)
        {
            MahjongHttpCmd.BuyShopItem(id);
            return;
        }
        if (costType != ShopItemCostType.RMB)
            return;
        TAUtils.Recharge_click(id, cost, PayKind.ShopItem, -1);
        switch (App.DeviceManager.GetRunningPlatform())
        {
            case RunningPlatform.Android:
                product = data;
                // Fills the product part of the order's pType. When empty, the separators remain:
                // outside a coin room the result is the kind followed by five underscores, and
                // SendProductOrder still reads the kind from before the first one.
                var goods = AutoExchange ? $"{PurchaseManager.AutoExchangeBuyType}" : "";
                PayUtils.SendProductOrder(data, id, GetTypeStr(data), cost, PayUtils.PayType(PayKind.ShopItem, goods));
                ToastTips(PayUtils.Paying);
                break;
            case RunningPlatform.Ios:
                Log.Debug("调用IOS原生支付0");
                PayUtils.SendStoreOrder(PayKind.ShopItem, id, "");
                break;
        }
        RememberFirstBuy(cost, id);
    }

    /// <summary>Buys what was offered to a player short of coins.</summary>
    public static void BuyGold(ShopItemCostType costType, JsonNode data)
    {
        Log.Debug($"uuuu :: 金币不足充值换取 BuyGold : costType : {costType} , data : {data.ToJsonString()}");
        var id = data.Int("productId");
        switch (costType)
        {
            case ShopItemCostType.Diamond:
                Log.Debug($"uuuu :: 换取 ： {id}");
                MahjongHttpCmd.BuyShopItem(id);
                break;
            case ShopItemCostType.Ticket:
                MahjongHttpCmd.BuyShopItemByTicket(id);
                break;
            case ShopItemCostType.RMB:
                // CommonPay drops the records of earlier orders and keeps this item as
                // CommonPayInfo, from which the confirmed payment is announced later.
                PayUtils.CommonPay(AppShopVO.From(data));
                RememberFirstBuy(data.Int("cost"), data.Int("appProductid"));
                break;
        }
    }

    /// <summary>The shop item behind a store's product; 0 when nothing tells it.</summary>
    public static int GetPorductId(string appProductId)
    {
        // The pending product counts only if its store id matches; with a productId of 0 the
        // search goes on to the next source.
        if (Table?.IosProductInfo is { } pending && pending.Text("appProductid") == appProductId)
        {
            var known = pending.Int("productId");
            Log.Debug($"purchase 00 productid:{known}");
            if (known != 0)
            {
                Log.Debug($"purchase 02 productid:{known}");
                return known;
            }
        }
        // The last common order comes before the keychain, which is read only when no such order
        // with an id is held.
        if (PayUtils.CommonPayInfo is { ProductId: not 0 } order)
            return order.ProductId;
        var stored = KeychainManager.Instance.GetData(KeychainKey.PURCHASE_ITEMINFO + appProductId);
        Log.Debug($"获取持久化存储数据 {KeychainKey.PURCHASE_ITEMINFO}:{stored}");
        var id = PurchaseManager.ProductOf(stored);
        if (id != 0)
        {
            Log.Debug($"商品ID：{id}");
            Log.Debug($"purchase 01 productid:{id}");
        }
        Log.Debug($"purchase 02 productid:{id}");
        return id;
    }

    static void RememberFirstBuy(int price, int id)
    {
        var purchases = PurchaseManager.Instance;
        purchases.firstBuyScene = FirstBuyScene.CoinShortage;
        purchases.firstBuyPrice = price;
        purchases.firstBuyId = id;
    }
}
