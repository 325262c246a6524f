namespace Lumora.Client.Economy;

/// <summary>
/// Offers for a player who cannot afford a room: today's relief, just enough to enter, a larger top-up, or a lower room of the game.
/// </summary>
public sealed partial class GoldBrokenWindow : BaseWindow
{
    const float CardWidth = 250,
        Edge = 82,
        Height = 404,
        HeightWithButton = 480;

    const string TooFewCoins = "title_jbbz",
        TooFewBeans = "title_jdbz";

    // Sorting orders above the window with a game's rooms, and above the table.
    const int OverRooms = 6,
        OverTable = 20;

    public Transform window = null!;
    public Image TitleImg = null!;
    public GoldBrokenCard1 Card1 = null!;
    public GoldBrokenCard2 Card2 = null!;
    public GoldBrokenCard3 Card3 = null!;
    public GoldBrokenCard[] CardList = null!;
    public SceneObject lowerRoomBtn = null!,
        noOffer = null!;
    public Text lowerRoomText = null!;

    GoldBrokeCardParam? wanted;
    BeanHomeDetail? room;

    static QuickStartNewMgr Quick => QuickStartNewMgr.Instance;

    /// <summary>The coins have come, even if the answer that should have said so was lost.</summary>
    protected override bool IsSettled => room != null && GameUtils.GetCurrencyNumByGameType((GameType)room.category) >= room.minEnterCoin;

    public override void InitUI()
    {
        base.InitUI();
        // After a purchase the shortfall that the cards were computed for no longer applies.
        Listen(EventConst.CommonPaySuccess2, _ => App.WindowManager.CloseWindow(this));
        // A new day brings new reliefs.
        Listen(HttpMsg.GetReliefInfo, _ => ShowRelief());
    }

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        if (!Args(datas).Require(0, out GoldBrokeCardParam? param))
            return;
        wanted = param;
        var beans = GameUtils.IsBeanType(param.gameType);
        TitleImg.Sprite = beans ? TooFewBeans : TooFewCoins;
        TitleImg.SetNativeSize();
        room = PlayerInfoMgr.Instance.GetServerConfig(Quick.serverId);
        ShowRelief();
        Card2.UpdateCard(room);
        Card3.UpdateCard(room);
        lowerRoomText.Value = param.cancel;
        lowerRoomBtn.SetActive(param.cancel != "" && PlayerInfoMgr.Instance.GetCanPlayServerConfig() != null);
        window.Height = lowerRoomBtn.ActiveSelf ? HeightWithButton : Height;
        if (App.WindowManager.IsShow(WindowConst.NewHallMainWindow))
            this.SortOutsideTable(true, OverRooms);
        else
            this.SortOutsideTable(App.ViewManager.IsShow(ViewConst.Game), OverTable, WindowSorting.TopLayer);
    }

    void ShowRelief()
    {
        if (wanted != null)
            Card1.UpdateCard(wanted, room);
    }

    /// <summary>Fits the sheet to the cards; one may appear late, with its configuration.</summary>
    protected override void OnFrame()
    {
        var shown = 0;
        foreach (var card in CardList)
            shown += card.Object.ActiveSelf ? 1 : 0;
        noOffer.SetActive(shown == 0 && !PayUtils.CanPay);
        var width = Edge + CardWidth * Math.Max(2, shown);
        if (window.Width != width)
            window.Width = width;
    }

    internal static void OnTicketExchangeAvoid(object? body)
    {
        if (!TicketOffer.Book(body) || !App.WindowManager.IsShow(WindowConst.GoldBrokenWindow))
            return;
        App.WindowManager.Close(WindowConst.GoldBrokenWindow);
        Quick.QuickStart();
    }

    void OnLowerRoom()
    {
        Statistic.BrokeToLowerRoom();
        App.WindowManager.CloseWindow(this);
        Quick.EnterAffordable();
    }

    public override void OnCloseBkg()
    {
        if (!isAnimating && ClickBgClose)
            CancelEntry();
        base.OnCloseBkg();
    }

    void OnCloseBtn()
    {
        CancelEntry();
        OnClickClose();
    }

    /// <summary>The player has given up the room that he was about to enter.</summary>
    internal static void CancelEntry()
    {
        Quick.GetGoldNum = 0;
        Quick.enterType = GoldEnterType.None;
    }
}
