/*
 * Turns the host's PAY_SUCCESS message into credited goods. ReceiveJava calls OnPaid, which finds
 * the order id, drops a repeated one, and then either asks the server with CheckPayResult or adds
 * the goods to Wallet.Current itself. A Credit overload handles each kind of record, and one order
 * may pass through more than one of them. RECHARGE_COMPLETE goes out after the last credit, so its
 * listeners find the wallet already changed.
 */
namespace Lumora.Client.Platform;

/// <summary>
/// Handles a finished payment. On channels where the host's report is trusted, the client credits the goods from the order's records;
/// otherwise it asks the server.
/// </summary>
public static partial class Android
{
    /// <summary>In milliseconds.</summary>
    const int SuccessToastDelay = 1500;

    static void OnPaid(string param)
    {
        var channel = GetChannel();
        var order = channel == AndroidChannel.HUAWEI ? OrderOfStore(param) : param;
        // The host may report a payment twice; credit it only once.
        if (!Stage.Current.Single<Orders>().Done.Add(order))
            return;
        PayUtils.Recall(order);
        var table = PayUtils.Table;
        if (table != null)
            (table.CheckPayResultNum, table.AndroidOrderId) = (0, order);
        PayResults.CloseOffers();

        // An OPPO order, for example, ends in this branch, and nothing is added to the wallet
        // here.
        if (channel is not (AndroidChannel.YINGYONGBAO or AndroidChannel.OFFICIAL))
        {
            MahjongHttpCmd.CheckPayResult(order);
            GameUtils.ToastTips("正在查询支付结果，请稍后...");
            return;
        }
        GameUtils.HideTips();
        TimerManager.Instance.doOnce(SuccessToastDelay, TellPaid);
        if (table?.ProductInfo is { } product)
            Credit(product);
        if (ShopWindow.ShopId != "")
        {
            Wallet.Current.Add(RewardType.Ticket, ShopWindow.TicketTotalNum);
            PayResults.FinishTicketPurchase();
            // Cleared once the tickets are added, or the next payment would add them again.
            ShopWindow.ShopId = "";
        }
        if (PayUtils.CommonPayInfo is { } item)
            Credit(item);
        if (PayUtils.CommonPayInfo2 is { } recharge)
            Credit(recharge);
        App.MessageCenter.Dispatch(EventConst.RECHARGE_COMPLETE);
        MoneyRequests.ReloadBalances();
    }

    static void TellPaid() => GameUtils.ToastTips(PayResults.Recharged);

    /// <summary>This store wraps the order id in JSON; any other text is the id itself.</summary>
    static string OrderOfStore(string text) => Json.Parse(text.Replace("\\", "")).Text("orderNo", text);

    /// <summary>
    /// The quick-start goods and the award are independent: with GetGoldNum and productId both at 0
    /// the wallet stays as it is, yet the calls that finish the purchase still run.
    /// </summary>
    static void Credit(JsonNode product)
    {
        var quick = QuickStartNewMgr.Instance;
        if (quick.GetGoldNum > 0)
        {
            Wallet.Current.Add(RewardType.Diamond, product.Long("extra"));
            Wallet.Current.Add(RewardType.Coin, quick.GetGoldNum);
        }
        var award = (RewardType)product.Int("awardType");
        // The or joins only the award kinds, so productId must be above 0 for each of them. An
        // awardNum of 1000 with a multiplier of 2 adds 2000.
        if (App.FreeGoldMgr.productId > 0 && award is RewardType.Coin or RewardType.Diamond or RewardType.Bean)
            Wallet.Current.Add(award, product.Long("awardNum") * NobleModel.GetPrivilegeMulti(NoblePrivilegeID.免费金币倍数));
        PayResults.FinishFreeGoldPurchase();
        quick.OnGetGoldCb(0, RewardType.Coin, null);
        // Only code patches mark an offer so.
        if (GoldBrokenWindow.valu2 == "4")
        {
            Statistic.ReliefPaidFor(GoldBrokenWindow.valu3);
            GoldBrokenWindow.ClearStatisticValues();
        }
        if (PayResults.IsNoLoseOrDouble(product))
            Statistic.RoundPackPaid();
    }

    static void Credit(AppShopVO item)
    {
        // These two kinds were credited from their own records.
        if (item.Type is not (PayKind.Tickets or PayKind.FreeGoldPack))
            Wallet.Current.Add(item.Type is PayKind.BeanPack or PayKind.BeanRevive ? RewardType.Bean : RewardType.Coin, item.Num);
        // The range goes by the numeric values of PayKind, so a kind inserted between these two
        // would earn tickets too.
        if (item.Type is >= PayKind.CoinRevive and <= PayKind.BeanRevive && item.Extra > 0)
            Wallet.Current.Add(RewardType.Ticket, item.Extra);
        // These beans come on top of the coins above: a GiftPack with Num 1000 and FirstExtra 50
        // gives 1000 coins and 50 beans.
        if (item.Type is PayKind.GiftPack or PayKind.OneYuanPack)
            Wallet.Current.Add(RewardType.Bean, item.FirstExtra);
        PayResults.Announce(item);
    }

    static void Credit(RechargeItem recharge)
    {
        Wallet.Current.Add(RewardType.Ticket, recharge.Ticket - recharge.exVal);
        Wallet.Current.Add(recharge.Currency, recharge.Num);
        Log.Debug($"支付：{recharge.scene}");
        PayResults.Announce(recharge);
    }

    sealed class Orders
    {
        /// <summary>
        /// Add returns false for an id already present, which is how OnPaid spots a repeat.
        /// </summary>
        public readonly HashSet<string> Done = [];
    }
}
