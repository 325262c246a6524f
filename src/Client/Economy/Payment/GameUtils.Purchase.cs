namespace Lumora.Client.Helpers;

/// <summary>Starts purchases of shop items, and finds the item behind a product of the store.</summary>
public static partial class GameUtils
{
    public static void Buy(ShopItemCostType costType, JsonNode data, bool autoExchange = false)
    {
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
                var goods = AutoExchange ? $"{PurchaseManager.AutoExchangeBuyType}" : "";
                PayUtils.SendProductOrder(data, id, GetTypeStr(data), cost, PayUtils.PayType(PayKind.ShopItem, goods));
                ToastTips(PayUtils.Paying);
                break;
            case RunningPlatform.Ios:
                PayUtils.SendStoreOrder(PayKind.ShopItem, id, "");
                break;
        }
        RememberFirstBuy(cost, id);
    }

    /// <summary>Buys what was offered to a player short of coins.</summary>
    public static void BuyGold(ShopItemCostType costType, JsonNode data)
    {
        var id = data.Int("productId");
        switch (costType)
        {
            case ShopItemCostType.Diamond:
                MahjongHttpCmd.BuyShopItem(id);
                break;
            case ShopItemCostType.Ticket:
                MahjongHttpCmd.BuyShopItemByTicket(id);
                break;
            case ShopItemCostType.RMB:
                PayUtils.CommonPay(AppShopVO.From(data));
                RememberFirstBuy(data.Int("cost"), data.Int("appProductid"));
                break;
        }
    }

    /// <summary>The shop item behind a store's product; 0 when nothing tells it.</summary>
    public static int GetPorductId(string appProductId)
    {
        var pending = Table?.IosProductInfo;
        if (pending.Text("appProductid") == appProductId && pending.Int("productId") != 0)
            return pending.Int("productId");
        if (PayUtils.CommonPayInfo is { ProductId: not 0 } order)
            return order.ProductId;
        return PurchaseManager.ProductOf(KeychainManager.Instance.GetData(KeychainKey.PURCHASE_ITEMINFO + appProductId));
    }

    static void RememberFirstBuy(int price, int id)
    {
        var purchases = PurchaseManager.Instance;
        purchases.firstBuyScene = FirstBuyScene.CoinShortage;
        purchases.firstBuyPrice = price;
        purchases.firstBuyId = id;
    }
}
