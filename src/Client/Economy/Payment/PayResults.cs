namespace Lumora.Client.Economy;

/// <summary>Handles a confirmed payment from any source: reward pop-ups, statistics and events. It changes no balance.</summary>
static class PayResults
{
    public const string Recharged = "充值成功";

    /// <summary>Closes the offers after a round.</summary>
    public static void CloseOffers()
    {
        foreach (var offer in (string[])[WindowConst.NoLoseWindow, WindowConst.DoubleWindow, WindowConst.FirePowerWindow])
            if (App.WindowManager.IsShow(offer))
                App.WindowManager.Close(offer);
    }

    /// <param name="eventFirst">The event precedes the reward pop-up, as for store purchases.</param>
    public static void Announce(AppShopVO item, bool eventFirst = false)
    {
        if (item.Type is PayKind.CoinRevive or PayKind.BeanRevive)
            Statistic.RevivePaid(item.ProductId);
        if (eventFirst)
            App.MessageCenter.Dispatch(EventConst.CommonPaySuccess, item);
        if (item.Type == PayKind.BeanPack)
            ShowReward(RewardType.Bean, item.Num, item.Extra, thenPlay: true);
        if (!eventFirst)
            App.MessageCenter.Dispatch(EventConst.CommonPaySuccess, item);
    }

    /// <param name="eventFirst">The event precedes the reward pop-up, as for store purchases.</param>
    public static void Announce(RechargeItem recharge, bool eventFirst = false)
    {
        if (eventFirst)
            App.MessageCenter.Dispatch(EventConst.CommonPaySuccess2, recharge);
        ShowReward(
            recharge.Currency,
            recharge.Num,
            recharge.Ticket - recharge.exVal,
            recharge.EntersGame,
            IsInRound ? recharge.JinZhongZhao : 0
        );
        if (!eventFirst)
            App.MessageCenter.Dispatch(EventConst.CommonPaySuccess2, recharge);
    }

    /// <summary>Ends the shop's purchase of premium currency, whose first-purchase bonus is now used.</summary>
    public static void FinishTicketPurchase()
    {
        App.TicketMgr.initTicketFirstBuy = false;
        if (ShopWindow.TicketTotalNum <= 0)
            return;
        if (ShopWindow.ShopId != "")
        {
            App.TicketMgr.MarkBought(ShopWindow.ShopId);
            Statistic.ShopTicketsOrdered(ShopWindow.Source, ShopWindow.ShopId, paid: true);
        }
        ShopWindow.ShopId = "";
        ShopWindow.TicketTotalNum = 0;
        App.WindowManager.GetWindow<ShopWindow>(WindowConst.ShopWindow)?.UpdateTicketTab();
    }

    public static void FinishFreeGoldPurchase()
    {
        if (App.FreeGoldMgr.productId > 0)
            App.FreeGoldMgr.BuySuccess();
    }

    public static bool IsNoLoseOrDouble(JsonNode? product) => product.Int("type") is PayKind.NoLose or PayKind.Double;

    /// <summary>Shields protect in the running round. Who has paid too late for it gets none.</summary>
    static bool IsInRound =>
        PayUtils.Table is { roundStatus: not ERoundStatus.RoundEnd } table
        && table.GetPartnerInfo(GameContext.Uid) is { BrokenStatus: not (int)BrokenStatus.BROKEN };

    /// <param name="tickets">What is left of the premium currency that was exchanged.</param>
    static void ShowReward(RewardType currency, long amount, long tickets, bool thenPlay, int shields = 0)
    {
        if (thenPlay)
            App.AlmsMgr.SetAlmsCloseFunc(QuickStartNewMgr.Instance.QuickStart);
        List<RewardInfo> rewards = [new(currency, amount)];
        if (tickets > 0)
            rewards.Add(new(RewardType.Ticket, tickets));
        if (shields > 0)
            rewards.Add(RewardInfo.Shields(shields));
        Payout.Show(rewards);
    }
}
