namespace Lumora.Client.Economy;

/// <summary>Offers a pack for real money whose premium currency becomes coins or beans at once.</summary>
public sealed class BrokeBuyWindow : BrokeDialog
{
    public SceneObject tipsPlate = null!;
    public Text Cost = null!,
        Tips = null!;

    JsonNode? AppShopItem;

    /// <summary>Seconds left to pay before the round is given up.</summary>
    int CountDown;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        AppShopItem = GameUtils.GetAppShopItemById(Args(datas).Optional(0, 0));
        var pack = AppShopVO.From(AppShopItem);
        goldNum = 0;
        Cost.Value = $"确认¥{pack.Cost}";
        Tips.Value = $"注：剩余{pack.Extra}翠岭币将会发到账号";
        Tips.Object.SetActive(pack.Extra > 0);
        tipsPlate.SetActive(pack.Extra > 0);
        if (pack.Type is not (PayKind.CoinPack or PayKind.BeanPack))
            return;
        goldNum = pack.Num;
        var beans = pack.Type == PayKind.BeanPack;
        var amount = App.StringUtils.ConvertToChineseUnit(pack.Num) + TicketOffer.Name(beans);
        Content.Value = $"是否充值{Highlighted($"{pack.AppTips}翠岭币")}，充值成功后系统将为您自动兑换{Highlighted(amount)}";
        ShowCurrency(beans, pack.Num);
    }

    public override void OnOk()
    {
        if (goldNum <= 0 || AppShopItem == null)
            return;
        Statistic.BrokePurchase();
        GameUtils.BuyGold(ShopItemCostType.RMB, AppShopItem);
        App.WindowManager.CloseWindow(this);
    }

    /// <summary>Takes the time left to pay from a push about the player's seat. Patches that run the countdown listen with it.</summary>
    public void UpdateBrokeTime(object? message)
    {
        if (
            (message as PbMessage)?.PushDeskPlayerInfo?.PartnerInfo is { InvestTime: > 0, BrokenStatus: not (int)BrokenStatus.NORMAL } seat
            && seat.Uid == GameContext.Uid
        )
        {
            CountDown = seat.InvestTime;
            ShowCountdown(CountDown);
        }
    }

    /// <summary>One step of the countdown. Patches that run it call this every second.</summary>
    public void UpdateLeftText()
    {
        CountDown--;
        ShowCountdown(CountDown);
        if (CountDown < 1)
            TimerManager.Instance.clearTimer(UpdateLeftText);
    }

    public override void Close(object?[] datas)
    {
        StopCountdown();
        base.Close(datas);
    }

    protected override void OnDestroy()
    {
        StopCountdown();
        base.OnDestroy();
    }

    void StopCountdown()
    {
        TimerManager.Instance.clearTimer(UpdateLeftText);
        App.MessageCenter.RemoveListener(SocketMsg.SocketDeskMyInfo, UpdateBrokeTime);
    }
}
