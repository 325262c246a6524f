using System.Globalization;

namespace Lumora.Client.Helpers;

/// <summary>Purchases and rewarded videos.</summary>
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
                var order = new AppShopVO();
                order.InitData(data);
                PayUtils.CommonPay(order);
                RememberFirstBuy(data.Int("cost"), data.Int("appProductid"));
                break;
        }
    }

    /// <summary>The shop item behind a store's product; 0 when nothing tells it.</summary>
    public static int GetPorductId(string appProductId)
    {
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
        if (PayUtils.CommonPayInfo is { ProductId: not 0 } order)
            return order.ProductId;
        var stored = KeychainManager.Instance.GetData(KeychainKey.PURCHASE_ITEMINFO + appProductId);
        Log.Debug($"获取持久化存储数据 {KeychainKey.PURCHASE_ITEMINFO}:{stored}");
        var id = 0;
        var parts = stored.Split('_');
        if (parts.Length > 1 && parts[0] == GameContext.Uid.ToString(CultureInfo.InvariantCulture) && int.TryParse(parts[1], out id))
        {
            Log.Debug($"商品ID：{parts[1]}");
            Log.Debug($"purchase 01 productid:{id}");
        }
        Log.Debug($"purchase 02 productid:{id}");
        return id;
    }

    /// <summary>
    /// Plays a rewarded video. If it is interrupted, asks whether to watch again (<paramref name="fail"/>) or skip the reward
    /// (<paramref name="giveUp"/>), provided the login answer enabled that question.
    /// </summary>
    public static void ShowRewardVideo(Action success, Action? fail, int count = 0, int type = 0, Action? giveUp = null)
    {
        Log.Debug("uuuu :: GameUtile.ShowRewardVideo - 000");
        if (!AsksAgain)
        {
            App.AdManager.ShowRewardVideo(success, () => giveUp?.Invoke());
            return;
        }
        Log.Debug("uuuu :: GameUtile.ShowRewardVideo - 111");
        App.AdManager.ShowRewardVideo(
            () =>
            {
                Log.Debug("uuuu :: GameUtile.ShowRewardVideo - success");
                success();
            },
            () =>
            {
                Log.Debug("uuuu :: GameUtile.ShowRewardVideo - fails");
                if (fail == null || !AsksAgain)
                    return;
                var text =
                    count < 1
                        ? "观看完整的视频才能领取奖励哦~"
                        : $"观看完整的视频才可领取{Highlighted(count)}{(type == (int)RewardType.Diamond ? "钻石" : "金币")}哦~";
                ShowSmallPop(
                    PopUpType.NORMAL,
                    text,
                    sureCallBack: () =>
                    {
                        Statistic.RewardVideoRetry();
                        fail();
                    },
                    cancelCallBack: () =>
                    {
                        Statistic.RewardVideoCancel();
                        giveUp?.Invoke();
                    },
                    sureLabel: "重新观看",
                    cancelLabel: "放弃领取"
                );
            }
        );
    }

    static bool AsksAgain => PlayerInfoMgr.Instance.loginData?.sw?.reADSwitch == true;

    static void RememberFirstBuy(int price, int id)
    {
        var purchases = PurchaseManager.Instance;
        (purchases.firstBuyScene, purchases.firstBuyPrice, purchases.firstBuyId) = (2, price, id);
    }
}
