/*
 * Handles the answers to payment queries, prepay requests, shop exchanges and fire-power
 * recharges, once ListenToPayments has registered the handlers. An unpaid query is repeated after
 * a delay until the allowed number is used up, and then ends in OnPayFailed. A paid one goes to
 * OnPayConfirmed, which takes over the balances, closes the purchase and tells the listeners. What
 * was bought is mostly read from records set when ordering, in PayUtils, ShopWindow, FreeGoldMgr
 * and the table model, so they must stay in place until the answer comes.
 */
namespace Lumora.Client.Login;

/// <summary>The server's answers about payments and shop exchanges; they may come when the window that asked is gone.</summary>
public sealed partial class MainController
{
    /// <summary>
    /// With a limit of 5, an unpaid answer at a count of 4 leads to another query, and one at a
    /// count of 5 fails the payment.
    /// </summary>
    const int MostPayQueries = 5,
        PayQueryDelay = 1000;

    void ListenToPayments()
    {
        var events = App.MessageCenter;
        events.AddListener(HttpMsg.CHECK_PAYRESULT, OnCheckPayResult);
        events.AddListener(HttpMsg.HttpShopBuy, OnShopBuyCb);
        events.AddListener(HttpMsg.PREPAY, OnPrepay);
        events.AddListener(SocketMsg.PushFireRecharge, OnFireCharge);
        events.AddListener(SocketMsg.ResExchangeMoreItem, ShopBuyWindow.Book);
        events.AddListener(SocketMsg.ResFireSupplyCoin, FirePowerHzslWindow.Book);
    }

    void OnCheckPayResult(object? msg)
    {
        var answer = Json.Parse(msg);
        // A missing code is read as -1 and dropped like an error. Such an answer neither schedules
        // another query nor fails the payment.
        if (answer.Int("code", -1) != 0 || answer.Object("data") is not { } data || PayUtils.Table is not { } table)
            return;
        if (data.Bool("status"))
        {
            table.CheckPayResultNum = 0;
            OnPayConfirmed(data, table.ProductInfo);
        }
        // Sending a query counts it.
        else if (table.CheckPayResultNum < MostPayQueries)
            TimerManager.Instance.doOnce(PayQueryDelay, QueryPayResultAgain);
        else
            OnPayFailed();
    }

    void QueryPayResultAgain()
    {
        // The order id is read when the timer fires, so the querying ends quietly if the table
        // model or its order has gone by then.
        if (PayUtils.Table?.AndroidOrderId is { Length: > 0 } order)
            MahjongHttpCmd.CheckPayResult(order);
    }

    /// <summary>The answer's balances already count the purchase, so nothing is added here.</summary>
    static void OnPayConfirmed(JsonObject data, JsonNode? product)
    {
        GameUtils.HideTips();
        GameUtils.ToastTips(PayResults.Recharged);
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Android)
            Statistic.PaymentConfirmed();
        var login = PlayerInfoMgr.Instance.loginData;
        // Sets the balance rather than adding to it; an answer without beans keeps the present
        // value.
        login.wallet.Set(RewardType.Bean, data.Long("bean", login.bean));
        if (data.Has("userBag"))
        {
            login.userBag.SetUserInfoFromServerData(data.Get("userBag"));
            PayResults.FinishTicketPurchase();
        }
        if (data.Has("userInfo"))
        {
            login.userInfo.SetUserInfoFromServerData(data.Get("userInfo"));
            QuickStartNewMgr.Instance.OnGetGoldCb(0, RewardType.Coin, null);
        }
        // Beans alone count only for a common pack. The call does nothing unless a free-coin offer
        // has set its productId, which orders of other kinds reset to 0.
        if (data.Has("userInfo") || PayUtils.CommonPayInfo != null && data.Has("bean"))
            PayResults.FinishFreeGoldPurchase();
        if (PayResults.IsNoLoseOrDouble(product))
            Statistic.RoundPackPaid();
        // With eventFirst left false, a reward pop-up is shown before the success event goes out.
        if (PayUtils.CommonPayInfo is { } item)
            PayResults.Announce(item);
        if (PayUtils.CommonPayInfo2 is { } recharge)
            PayResults.Announce(recharge);
        Statistic.FirstTimeBuy();
        // Comes last, so that listeners find the new balances and the closed purchase records.
        App.MessageCenter.Dispatch(EventConst.RECHARGE_COMPLETE);
    }

    static void OnPayFailed()
    {
        GameUtils.HideTips();
        GameUtils.ToastTips("支付失败", 1);
        QuickStartNewMgr.Instance.OnGetGoldFailsCb();
        // Must run before the reset below, since the total above 0 is what marks a ticket order.
        if (ShopWindow.TicketTotalNum > 0 && ShopWindow.ShopId != "")
            Statistic.ShopTicketsOrdered(ShopWindow.Source, ShopWindow.ShopId, paid: false);
        ShopWindow.TicketTotalNum = 0;
        if (App.FreeGoldMgr.productId > 0)
            App.FreeGoldMgr.BuyFail();
    }

    /// <summary>The answer to an exchange of diamonds or premium currency for coins.</summary>
    void OnShopBuyCb(object? msg)
    {
        var answer = Json.Parse(msg);
        if (answer.Int("code", -1) == 0 && GameUtils.GetShopItemById(answer.Get("data").Int("productId")) is { } product)
        {
            OnCoinsExchanged(product, answer);
            var costType = (ShopItemCostType)product.Int("costType");
            if (costType == ShopItemCostType.Ticket && ShopWindow.ShopId != "")
                Statistic.ShopPaidInTickets(ShopWindow.Source, ShopWindow.ShopId);
            else if (costType == ShopItemCostType.Diamond && ShopWindow.ShopId != "")
                Statistic.ShopPaidInDiamonds(ShopWindow.Source, ShopWindow.ShopId);
        }
        // Cleared after a failed exchange too, but only once the statistics have read it, so that
        // a later answer is not booked under this item.
        ShopWindow.ShopId = "";
        GoldBrokenWindow.ClearStatisticValues();
    }

    static void OnCoinsExchanged(JsonNode product, JsonNode? answer)
    {
        // An LCount above 0 wins: 500 gives 500, while 0 falls back to the total worked out from
        // the item.
        var amount = product.Long("LCount") is > 0 and var shown ? shown : GameUtils.GetTotalNumByShopItem(product);
        if (amount > 0)
            QuickStartNewMgr.Instance.OnGetGoldCb(amount, RewardType.Coin, answer);
        var login = PlayerInfoMgr.Instance.loginData;
        var data = answer.Get("data");
        login.userInfo.SetUserInfoFromServerData(data.Get("userInfo"));
        login.chargeInfo.SetUserInfoFromServerData(data.Get("chargeInfo"));
        login.userBag.SetUserInfoFromServerData(data);
    }

    void OnPrepay(object? msg)
    {
        var answer = Json.Parse(msg);
        // Success renews the paying tip, as the payment is still to come; any other answer just
        // takes the tip away.
        if (answer.Int("code", -1) == 0 && answer.Get("data").Has("orderInfo"))
            GameUtils.ToastTips(PayUtils.Paying);
        else
            GameUtils.HideTips();
    }

    void OnFireCharge(object? message)
    {
        if (message is not PbMessage { PushFireRecharge: { } privilege })
            return;
        App.FirePowerMgr.Take(privilege, this);
        // Every push reaches the manager, but only this reason also checks at once whether to show
        // the supply window.
        if (privilege.Reason == FirePowerMgr.CheckNow)
            App.FirePowerMgr.CheckShowSupplyCoinWindow(delay: 0);
    }
}
