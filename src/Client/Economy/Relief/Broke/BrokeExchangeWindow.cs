/*
 * Sells coins or beans for premium currency, priced by what the wanted room still lacks. Open
 * starts the countdown if a round is running, then loads the shop, finds the product and lets
 * ShowOffer set the price. OnOk sends that price, and the static answer handlers book the new
 * balance through Book, which also closes the window. The countdown lives in AlmsMgr.brokeTime, so
 * this window changes shared state.
 */
namespace Lumora.Client.Economy;

/// <summary>Offers to exchange premium currency for exactly what the room still needs.</summary>
public sealed class BrokeExchangeWindow : BrokeDialog
{
    JsonNode? ShopItem;

    /// <summary>The price, in premium currency.</summary>
    long needTicketNum;

    ShopItemType Product => (ShopItemType)ShopItem.Int("type");

    public override void Open(object?[] datas)
    {
        goldNum = 0;
        // Runs before the base, which leaves the left button's caption and role alone when the
        // label is empty.
        if (App.AlmsMgr.brokeTime != -1 && Args(datas).Optional(2, "") == "")
        {
            TimerManager.Instance.RestartLoop(1000, UpdateText);
            ShowCountdown(App.AlmsMgr.brokeTime);
        }
        base.Open(datas);
        var isClosable = ClickBgClose;
        if (isClosable)
            Statistic.BrokeExchangeShown();
        ConfigCenter.Instance.GetConfigByName(
            ConfigConst.ShopConfig,
            text =>
            {
                if (!this.IsAlive())
                    return;
                // The list must be stored before the lookup by id on the next line.
                GameUtils.SetLocalShopCfg(new JsonObject { ["shopConfig"] = Json.Parse(text).Get("data")?.DeepClone() });
                ShopItem = GameUtils.GetShopItemById(Args(datas).Optional(0, 0));
                ShowOffer();
                // The form that cannot be closed only shows what coins would cost, and sells beans alone.
                if (isClosable)
                    goldNum = ShopItem.Long("num");
            }
        );
    }

    void ShowOffer()
    {
        if (Product is not (ShopItemType.GoldTicket or ShopItemType.GoldenBeanFromClb) || Room is not { } room)
            return;
        var beans = Product == ShopItemType.GoldenBeanFromClb;
        // Only the shortfall is priced: a minimum of 5000 with 3200 coins passes 1800 to Price.
        needTicketNum = TicketOffer.Price(room.minEnterCoin - (beans ? Wallet.Current.Beans : Wallet.Current.Coins), beans, 1);
        var amount = needTicketNum * TicketOffer.Unit(beans);
        var offered = App.StringUtils.ConvertToChineseUnit(amount) + TicketOffer.Name(beans);
        Content.Value = $"是否使用{Highlighted($"{needTicketNum}翠岭币")}兑换{Highlighted(offered)}";
        ShowCurrency(beans, amount);
    }

    void UpdateText()
    {
        var left = --App.AlmsMgr.brokeTime;
        ShowCountdown(left);
        // Stops at 0, so brokeTime does not run on to -1, which means not broke.
        if (left <= 0)
            TimerManager.Instance.clearTimer(UpdateText);
    }

    public override void OnOk()
    {
        if (Product == ShopItemType.GoldenBeanFromClb)
        {
            MoneyRequests.Handle(HttpMsg.TICKET_FREE_EXCHANGE_BEAN, OnTicketFreeExchangeBean);
            MahjongHttpCmd.TickFreeExchangeBean(needTicketNum);
        }
        else if (Product == ShopItemType.GoldTicket && goldNum > 0)
        {
            Statistic.BrokeExchange();
            MoneyRequests.Handle(HttpMsg.TICKET_FREE_EXCHANGE_COIN, OnTicketFreeExchangeCoin);
            MahjongHttpCmd.TickFreeExchangeCoin(needTicketNum);
        }
    }

    static void OnTicketFreeExchangeBean(object? body)
    {
        var answer = Json.Parse(body);
        // Read before Book overwrites the balance; 500 beans before and 2500 after show a reward
        // of 2000.
        var before = Wallet.Current.Beans;
        if (Book(answer))
            GameUtils.HandleNobleRewards(new(RewardType.Bean, Wallet.Current.Beans - before), answer);
    }

    static void OnTicketFreeExchangeCoin(object? body)
    {
        var answer = Json.Parse(body);
        if (Book(answer))
            App.WindowManager.Open(WindowConst.ClaimReward, new RewardInfo(RewardType.Coin, answer.Get("data").Long("update")));
    }

    /// <summary>
    /// Without data it returns false and leaves wallet and window untouched. Otherwise the quick
    /// start is queued until CheckAlmsCloseFunc runs it.
    /// </summary>
    static bool Book(JsonNode? answer)
    {
        if (answer.Get("data") is not JsonObject data)
            return false;
        Wallet.Current.SetFromExchange(data);
        App.AlmsMgr.SetAlmsCloseFunc(Quick.QuickStart);
        App.WindowManager.Close(WindowConst.BrokeExchangeWindow);
        return true;
    }

    public override void Close(object?[] datas)
    {
        TimerManager.Instance.clearTimer(UpdateText);
        base.Close(datas);
    }

    protected override void OnDestroy()
    {
        // Repeated here so that the timer also ends when the window is destroyed without Close.
        TimerManager.Instance.clearTimer(UpdateText);
        base.OnDestroy();
    }
}
