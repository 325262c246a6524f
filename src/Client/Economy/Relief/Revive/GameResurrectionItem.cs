/*
 * Displays one revive pack and starts what its type calls for on a click: a relief claim, a free
 * revive, a ticket exchange through the window, or a recharge when tickets are short. The window
 * calls SetAttachment and SetInfo right after creating the row, and the other methods rely on
 * both. A recharge takes a detour: the price list is loaded, the player confirms, and only then is
 * the order built and paid.
 */
namespace Lumora.Client.Economy;

/// <summary>One pack of the revive window, with the button that claims or buys it.</summary>
public sealed class GameResurrectionItem : Component
{
    public Image icon = null!;
    public Text priceBtnTxt = null!,
        goldTxt = null!,
        addTxt = null!,
        leftTxt = null!,
        saleTxt = null!;
    public SceneObject saleGroup = null!,
        freeGroup = null!,
        priceGroup = null!;

    GameResurrectionWindow attachment = null!;
    GameResurrectionItemData itemData = null!;

    string Amount => App.StringUtils.ConvertToChineseUnit(itemData.goldNum) + GetGoldName();

    /// <summary>How analytics name the pack.</summary>
    int Reported =>
        itemData.itemType switch
        {
            GameResurrectionItemType.救济金 => 1,
            GameResurrectionItemType.复活礼包 => 99,
            _ => itemData.price,
        };

    public void SetAttachment(GameResurrectionWindow window) => attachment = window;

    public void SetInfo(GameResurrectionItemData data)
    {
        itemData = data;
        var privilegeMulti = NobleModel.GetPrivilegeMulti(NoblePrivilegeID.复活礼包折扣);
        // Only labels the multiplier. The window has already worked it into goldNum, so applying
        // it here would count it twice.
        saleGroup.SetActive(privilegeMulti > 1);
        saleTxt.Value = $"贵族{privilegeMulti}倍";
        freeGroup.SetActive(data.price < 1);
        priceGroup.SetActive(data.price > 0);
        priceBtnTxt.Value = $"{data.price}";
        icon.Sprite = data.isBean ? MoneyPicture.OfBeans(data.goldNum) : MoneyPicture.OfCoins(data.goldNum);
        addTxt.Value = data.jinzhongzhaoNum > 0 ? $"+{data.jinzhongzhaoNum}金钟罩" : "";
        goldTxt.Value = Amount;
        leftTxt.Value = data.leftNum > 0 ? $"今日还剩{Highlighted(data.leftNum)}次" : "";
        Statistic.ReviveOffered(Reported);
    }

    public string GetGoldName() => TicketOffer.Name(itemData.isBean);

    public void OnBuy()
    {
        switch (itemData.itemType)
        {
            case GameResurrectionItemType.救济金:
                // Notes the plain relief amount for the quick start, or 0 while no relief data is
                // there.
                QuickStartNewMgr.Instance.GetGoldNum = App.AlmsMgr.reliefData?.freeAwardNum ?? 0;
                App.AlmsMgr.GetReliefAwardGold(AlmsMgr.Free, "");
                break;
            case GameResurrectionItemType.复活礼包:
                App.AlmsMgr.GetFreeLifeAward(itemData.isBean ? "1" : "0");
                break;
            // The guard sends a paid pack that costs more than the tickets at hand on to the
            // default branch, where a recharge is offered.
            case GameResurrectionItemType.付费购买 when Wallet.Current.Tickets >= itemData.price:
                attachment.Exchange(itemData.price);
                break;
            default:
                ConfigCenter.Instance.GetConfigByName(ConfigConst.AppRechargeItems, text => OfferRecharge(Json.Parse(text)));
                // Leaves before the report below, since the player has not agreed to pay yet;
                // Recharge reports the choice after the confirmation.
                return;
        }
        Statistic.ReviveChosen(Reported);
    }

    void OfferRecharge(JsonNode? packs)
    {
        // The list may arrive after the row is gone, and then nothing is shown. Otherwise the
        // first entry in list order with enough tickets is taken, which is the smallest sufficient
        // one only if the list ascends.
        if (!this.IsAlive() || packs.Items("data").FirstOrDefault(entry => entry.Int("ticket") >= itemData.price) is not { } pack)
            return;
        // A pack of 30 tickets for a price of 25 leaves 5, which the note mentions; an exact match
        // leaves the note empty.
        var rest = pack.Int("ticket") - itemData.price;
        GameUtils.ShowSmallPop2(
            PopUpType.NORMAL,
            $"是否充值{Highlighted($"{pack.Int("cost")}元")}，将自动兑换{Highlighted(Amount)}",
            rest > 0 ? $"注: 剩余{rest}翠岭币将发到账户" : "",
            sureCallBack: () => Recharge(pack),
            sureLabel: "充值",
            cancelLabel: "取消"
        );
    }

    void Recharge(JsonNode pack)
    {
        Statistic.ReviveChosen(itemData.price);
        // The popup's callback can outlive the window, so the request for more time is sent only
        // while that is alive; the payment goes ahead either way.
        if (attachment.IsAlive())
            attachment.Prolong();
        PurchaseManager.Instance.firstBuyScene = FirstBuyScene.Revive;
        PurchaseManager.Instance.firstBuyPrice = pack.Int("cost");
        var scene = itemData.isBean ? RechargeScene.PAY_FREE_TICKET_SCENE_RECEIVE_BEAN : RechargeScene.PAY_FREE_TICKET_SCENE_RECEIVE_COIN;
        // The order carries both the tickets to buy and the exchange to make with them, hence the
        // revive price and amount beside the recharge pack.
        var order = TicketOffer.Recharge(pack, scene, itemData.price, itemData.goldNum);
        order.Type = RechargeItem.RevivePack;
        order.JinZhongZhao = itemData.jinzhongzhaoNum;
        order.ServerID = TableNow.Room?.serverId ?? 0;
        PayUtils.CommonPay2(order);
    }
}
