namespace Lumora.Client.Economy;

/// <summary>Offers a pack for real money whose premium currency becomes coins or beans at once.</summary>
public sealed class BrokeBuyWindow : BrokeDialog
{
    public Text Cost = null!,
        Tips = null!;

    JsonNode? AppShopItem;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        AppShopItem = GameUtils.GetAppShopItemById(Args(datas).Optional(0, 0));
        var pack = AppShopVO.From(AppShopItem);
        goldNum = pack.Num;
        Cost.Value = $"确认¥{pack.Cost}";
        Tips.Value = $"<color=#cca37a>注：剩余{pack.Extra}翠岭币将会发到帐号</color>";
        Tips.Object.SetActive(pack.Extra > 0);
        if (pack.Type is not (27 or PayKind.BeanPack))
            return;
        var beans = pack.Type == PayKind.BeanPack;
        var amount = App.StringUtils.LabelNumberInGame(pack.Num) + TicketOffer.Name(beans);
        Content.Value = $"是否充值<color=#FF6C00>{pack.AppTips}翠岭币</color>，充值成功后系统将为您自动兑换<color=#FF6C00>{amount}</color>";
        ShowCurrency(beans);
    }

    public override void OnOk()
    {
        if (goldNum <= 0 || AppShopItem == null)
            return;
        Statistic.GoldBrokenBuy("3", "");
        GameUtils.BuyGold(GameUtils.ShopItemCostType.RMB, AppShopItem);
        App.WindowManager.CloseWindow(this);
    }
}
