/*
 * Sorts the shop configuration into one list per tab and draws the chosen list together with the
 * balances and the noble strip. Open parses the configuration, then UpdateView draws the tab held
 * in tabIndex, and each tab's method goes through ShowTab before it fills the list. Currency and
 * noble events redraw what depends on them while a click on a row arrives as an event and goes to
 * OnShopBuyTip. The pending product and its premium currency are cleared at both opening and
 * closing.
 */
namespace Lumora.Client.Economy;

/// <summary>The shop: premium currency, coins, beans and item cards in four tabs.</summary>
public sealed partial class ShopWindow : BaseWindow
{
    const float TabsX = 108,
        TabsXOnLongScreen = 228,
        ListX = 120,
        ListY = -396,
        ListYBelowStrip = -416;

    /// <summary>The sorting order above a round's result.</summary>
    const int OverResult = 11;

    public Transform TabGroup = null!;

    /// <summary>The selected state of each tab.</summary>
    public SceneObject tabTicket = null!,
        tabCoin = null!,
        tabGoldenBean = null!,
        tabExchange = null!;

    /// <summary>The button that selects each tab.</summary>
    public SceneObject bTicket = null!,
        bCoin = null!,
        bGoldenBean = null!,
        bExchange = null!;
    public Text lCoin = null!,
        lDiamond = null!,
        lTicket = null!,
        NobleLevel = null!,
        NobleMultli = null!;
    public ScrollerList list = null!;
    public ScrollView scrollRect = null!;
    public SceneObject NobleGroup = null!;

    /// <summary>
    /// Filled by PaserCfg alone; the tab methods only read them, so a redraw needs no new
    /// configuration.
    /// </summary>
    readonly List<JsonNode> ticketItems = [],
        coinItems = [],
        goldenBeanItems = [],
        exchangeItems = [];
    ShopTabIndex tabIndex;

    bool HasExchange => exchangeItems.Count > 0;

    public override void InitUI()
    {
        base.InitUI();
        PlaceTabs();
        this.WhenResized(PlaceTabs);
    }

    void PlaceTabs()
    {
        // The list is centred, so a slightly wider screen (such as a maximised window) has no room for the full offset.
        var room = (Transform.Width - GlobalConst.DesignScreenWidth) / 2;
        // The offset grows with half the extra width but stays from 108 to 228: room of 50 gives
        // 158, room of 200 stops at 228, and negative room stays at 108.
        var x = App.DeviceManager.GetIsLongDevice() ? Math.Clamp(TabsX + room, TabsX, TabsXOnLongScreen) : TabsX;
        TabGroup.AnchoredPosition = TabGroup.AnchoredPosition with { X = x };
    }

    /// <param name="datas">The shop configuration, and what to show: 0 coins, 1 premium currency, 2 beans, 3 the exchange tab.</param>
    public override void Open(object?[] datas)
    {
        base.Open(datas);
        BlessMgr.Instance.buyBlessAction = null;
        ShopId = "";
        TicketTotalNum = 0;
        // Callers count coins as 0 and premium currency as 1, while ShopTabIndex has these two the
        // other way round; 2 and 3 agree in both. Without the argument the premium currency tab
        // opens.
        tabIndex = Args(datas).Optional(1, 1) switch
        {
            0 => ShopTabIndex.Gold,
            1 => ShopTabIndex.Ticket,
            var index => (ShopTabIndex)index,
        };
        // Has to come before UpdateView, which draws from the lists filled here and asks
        // HasExchange.
        PaserCfg(Args(datas).Optional<JsonNode>(0));
        UpdateView();
        Listen(EventConst.BuyShopItem, OnBuyTip);
        Listen(EventConst.UpdateCurrency, UpdateCurrency);
        Listen(EventConst.NOBLE_DATA_UPDATE, UpdateNobleInfo);
        this.SortOutsideTable(App.WindowManager.IsShow(WindowConst.NewResult), OverResult, WindowSorting.TopLayer);
    }

    public override void Close(object?[] datas)
    {
        base.Close(datas);
        ShopId = "";
        TicketTotalNum = 0;
        PurchaseManager.Instance.firstBuyScene = 0;
    }

    public void UpdateView()
    {
        UpdateCurrency(null);
        switch (tabIndex)
        {
            case ShopTabIndex.Ticket:
                OnTicket();
                break;
            case ShopTabIndex.Gold:
                OnCoin();
                break;
            case ShopTabIndex.Bean:
                OnGoldenBean();
                break;
            case ShopTabIndex.Exchange when HasExchange:
                OnExchange();
                break;
        }
    }

    /// <summary>After a payment the first-purchase bonus of a row may be gone.</summary>
    public void UpdateTicketTab()
    {
        // Other tabs show no first-purchase bonus, so they are left alone and pick up the change
        // when the ticket tab is next selected.
        if (tabIndex == ShopTabIndex.Ticket)
            OnTicket();
    }

    /// <summary>Sorts the products into the tabs.</summary>
    void PaserCfg(JsonNode? cfg)
    {
        // Emptied first, or parsing again would add the same rows a second time.
        foreach (var rows in (List<JsonNode>[])[ticketItems, coinItems, goldenBeanItems, exchangeItems])
            rows.Clear();
        foreach (var row in cfg.Items("shopConfig").Where(row => row.Int("hide") <= 0))
        {
            var rows = ShopOffer.Of(row.Int("type"))?.Tab switch
            {
                ShopTabIndex.Ticket => ticketItems,
                ShopTabIndex.Gold => coinItems,
                ShopTabIndex.Bean => goldenBeanItems,
                ShopTabIndex.Exchange => exchangeItems,
                _ => null,
            };
            // A type without a tab is logged and dropped, so a new server type does not stop the
            // other rows from showing.
            if (rows == null)
                Log.Warn($"The shop lists no product of type {row.Int("type")}, such as {row.Int("productId")}.");
            rows?.Add(row);
        }
        // The exchange tab has two sources: shop rows first, then the bag's items that pass its
        // display check. Either is enough to make HasExchange true.
        exchangeItems.AddRange(App.BagManager.GetLocalItemCfg().Items("itemConfig").Where(App.BagManager.CheckItemShow));
    }

    // ---- tabs ----

    void OnTicket()
    {
        // ShowTab sets tabIndex, which the callback below compares, so it has to run before the
        // request.
        ShowTab(ShopTabIndex.Ticket);
        Fill(ticketItems);
        // A bonus for the first purchase may be gone.
        App.TicketMgr.GetLastFirstConfig(_ =>
        {
            // The rows are already on screen; this second fill draws them with the fresh bonus
            // state. The answer may come after the window has gone or another tab was chosen, and
            // filling then would put ticket rows under the wrong tab.
            if (this.IsAlive() && tabIndex == ShopTabIndex.Ticket)
                Fill(ticketItems);
        });
        Statistic.ShopTicketTab(Source);
    }

    void OnCoin()
    {
        ShowTab(ShopTabIndex.Gold);
        Fill(coinItems);
        // Has to follow ShowTab, which turns on the button of every tab that is not selected;
        // without exchange rows this one is turned off again.
        bExchange.SetActive(HasExchange);
        Statistic.ShopCoinTab(Source);
    }

    void OnGoldenBean() => ShowExchangeTab(ShopTabIndex.Bean, goldenBeanItems);

    void OnExchange() => ShowExchangeTab(ShopTabIndex.Exchange, exchangeItems);

    void ShowExchangeTab(ShopTabIndex index, List<JsonNode> rows)
    {
        ShowTab(index);
        Fill(rows);
        Statistic.ShopExchangeTab(Source);
    }

    /// <summary>Up to eight cards fit into two lines, so that none is cut at the screen's edge.</summary>
    void Fill(List<JsonNode> rows)
    {
        // Six rows make two lines of three, seven make a line of four and one of three; from nine
        // on a third line is needed.
        list.colCount = rows.Count > 6 ? 4 : 3;
        list.SetData(rows);
        // The width depends on the column count and the cards come from SetData, so this runs
        // last. With a list 1000 wide, four columns and a gap of 10, each card gets 240.
        foreach (var card in list.GetItems())
            card.Transform.Width = list.Transform.Width / list.colCount - list.gap;
    }

    void ShowTab(ShopTabIndex index)
    {
        // Compared before tabIndex is overwritten. A redraw of the same tab, as after a noble
        // update, thus keeps the player's scroll position.
        if (index != tabIndex)
        {
            scrollRect.StopMovement();
            scrollRect.ScrollToTop();
        }
        tabIndex = index;
        // In the order of ShopTabIndex.
        (SceneObject Chosen, SceneObject Button)[] tabs =
        [
            (tabTicket, bTicket),
            (tabCoin, bCoin),
            (tabGoldenBean, bGoldenBean),
            (tabExchange, bExchange),
        ];
        // The position in the array is compared with the enum's number, so a new tab needs the
        // same place in both. Exactly one of the two objects is active for each tab.
        for (var i = 0; i < tabs.Length; i++)
        {
            tabs[i].Chosen.SetActive(i == (int)index);
            tabs[i].Button.SetActive(i != (int)index);
        }
        UpdateNoble(index);
    }

    void UpdateNoble(ShopTabIndex index)
    {
        var noble = NobleModel.Current;
        // The pattern covers both tabs before && applies, so coins and beans alike wait for the
        // noble data.
        var shown = index is ShopTabIndex.Gold or ShopTabIndex.Bean && noble.IsModelReady();
        NobleGroup.SetActive(shown);
        // The list moves down by 20 to make room for the strip, and back up on tabs without it.
        scrollRect.Transform.AnchoredPosition = new(ListX, shown ? ListYBelowStrip : ListY);
        if (!shown)
            return;
        NobleLevel.Value = $"当前贵族等级：{HighlightedOnDark(noble.GetCurrentLevel())}";
        NobleMultli.Value = $"购买倍数：{HighlightedOnDark($"{Multiplier(beans: index == ShopTabIndex.Bean)}")}";
    }

    // ---- events and buttons ----

    void OnBuyTip(object? row) => OnShopBuyTip(row);

    /// <summary>
    /// A new level changes the multiplier, and the data may only now be ready, so the whole tab is
    /// redrawn and not just the strip.
    /// </summary>
    void UpdateNobleInfo(object? _) => UpdateView();

    void UpdateCurrency(object? _)
    {
        UpdateCoinTxt();
        UpdateDiamondTxt();
        UpdateTicketTxt();
    }

    public void UpdateCoinTxt() => lCoin.Value = App.StringUtils.ConvertToChineseUnit(Wallet.Current.Coins);

    public void UpdateDiamondTxt() =>
        lDiamond.Value = App.StringUtils.ConvertToChineseUnit(PlayerInfoMgr.Instance.loginData.userInfo.GetTotalDiamonds());

    public void UpdateTicketTxt() => lTicket.Value = App.StringUtils.ConvertToChineseUnit(Wallet.Current.Tickets);

    void OnOpenNoble() => App.WindowManager.Open(WindowConst.GameNobleMainWindow, NobleFromType.Shop);

    void OnPayLegal()
    {
        App.WindowManager.HideWindow(WindowConst.ShopWindow);
        App.WindowManager.Open(WindowConst.GameLegalWindow, GameLegelType.PayLegal);
    }
}
