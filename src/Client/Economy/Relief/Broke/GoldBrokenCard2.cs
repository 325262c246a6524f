namespace Lumora.Client.Economy;

/// <summary>Just enough to enter the room: for premium currency or, when that is short, with a recharge pack.</summary>
public class GoldBrokenCard2 : GoldBrokenCard
{
    public Text Tip = null!;

    long needTicket,
        awardNum;
    bool beans;
    RechargeItem? recharge;

    /// <summary>The balance to which the offer brings the player.</summary>
    /// <param name="reserve">How many times the room's minimum a comfortable balance is.</param>
    protected virtual long Target(BeanHomeDetail room, int reserve) => room.minEnterCoin;

    /// <summary>Whether a pack's order names the room. Of the smaller offer the payment servers expect it for beans, of the larger one for coins.</summary>
    protected virtual bool NamesRoom(bool forBeans) => forBeans;

    public void UpdateCard(BeanHomeDetail? room)
    {
        Object.SetActive(false);
        if (room == null)
            return;
        beans = GameUtils.IsBeanType(room.category);
        NobleMultiple = NobleModel.Current.GetPrivilegeMultibleByLevel(NoblePrivilegeID.入场金币补充);
        WithConfig(ConfigConst.AppFunction, function => Offer(room, Math.Max(1, function.FirstItem("data").Int("moneyMulti"))));
    }

    void Offer(BeanHomeDetail room, int reserve)
    {
        var gap = Target(room, reserve) - GameUtils.GetCurrencyNumByGameType((GameType)room.category);
        if (gap <= 0)
            return;
        needTicket = TicketOffer.Price(gap, beans, NobleMultiple);
        awardNum = needTicket * TicketOffer.Unit(beans) * NobleMultiple;
        recharge = null;
        if (Wallet.Current.Tickets >= needTicket)
            UpdateCardView();
        else if (PayUtils.CanPay)
            WithConfig(ConfigConst.AppRechargeItems, packs => OfferPack(room, packs));
    }

    void OfferPack(BeanHomeDetail room, JsonNode? packs)
    {
        if (TicketOffer.PackFor(packs, needTicket) is not { } fitting)
            return;
        var scene = beans ? RechargeScene.PAY_FREE_TICKET_SCENE_ENTER_GAME_BEAN : RechargeScene.PAY_FREE_TICKET_SCENE_ENTER_GAME_COIN;
        recharge = TicketOffer.Recharge(fitting, scene, needTicket, awardNum);
        if (NamesRoom(beans))
        {
            recharge.Type = RechargeItem.BankruptcyCard;
            recharge.ServerID = room.serverId;
        }
        UpdateCardView();
    }

    void UpdateCardView()
    {
        var extra = recharge?.Ticket - needTicket ?? 0;
        Tip.Value = $"注：额外获得{Highlighted(extra)}翠岭币";
        Tip.Object.SetActive(extra > 0);
        Show(beans, awardNum, recharge == null ? $"{needTicket}" : $"￥{recharge.Cost}", recharge == null);
    }

    public void OnBtnClick()
    {
        if (recharge != null)
        {
            PayUtils.CommonPay2(recharge);
            return;
        }
        var scene = beans
            ? TicketExchangeScene.EXCHANGE_FREE_TICKET_SCENE_ENTER_GAME_BEAN
            : TicketExchangeScene.EXCHANGE_FREE_TICKET_SCENE_ENTER_GAME_COIN;
        MoneyRequests.Handle(HttpMsg.TicketFreeExchange, GoldBrokenWindow.OnTicketExchangeAvoid);
        MahjongHttpCmd.TicketExchange(needTicket, scene);
    }
}
