/*
 * Lets the player pick 1 to 99 day cards, showing the cost as the number changes, and exchanges
 * diamonds for them. Open looks up the price first, because UpdateBuyNum derives the cost text and
 * its colour from it. OnBuyBtn sends the request, and OnExchange finishes the purchase when the
 * answer arrives.
 */
namespace Lumora.Client.TableUi;

/// <summary>Sells day cards of the tile counter for diamonds.</summary>
public sealed class CardRecordBuyWindow : BaseWindow
{
    const int MaxCount = 99;

    public Text numText = null!,
        costText = null!,
        diamondiText = null!;
    public Button cutBtn = null!,
        addBtn = null!,
        addFiveBtn = null!;

    JsonNode? userItem;
    int buyCount,
        price;

    /// <summary>
    /// The sum of two balances, or 0 while there is no login data.
    /// </summary>
    static long Diamonds => PlayerInfoMgr.Instance.loginData is { } login ? login.userInfo.Zuanshis + login.chargeInfo.creditsBalance : 0;

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        ShopWindow.ShopId = ""; // no product of the shop is being bought any more
        userItem = App.BagManager.GetLocalItemCfg().Items("itemConfig").LastOrDefault(entry => entry.Int("id") == CardRecordButton.DayId);
        price = userItem.Int("costNum");
        UpdateBuyNum(1);
        diamondiText.Value = "拥有钻石：" + App.StringUtils.ConvertToChineseUnit(Diamonds);
    }

    public void OnBtnCut() => UpdateBuyNum(buyCount - 1);

    public void OnBtnAdd() => UpdateBuyNum(buyCount + 1);

    public void OnBtnAddFive() => UpdateBuyNum(buyCount + 5);

    public bool CanBuy() => Diamonds >= price * buyCount;

    void UpdateBuyNum(int count)
    {
        // Clamped here so that the buttons need no check of their own: 97 plus 5 gives 99.
        buyCount = Math.Clamp(count, 1, MaxCount);
        numText.Value = $"{buyCount}";
        costText.Value = App.StringUtils.ConvertToChineseUnit(price * buyCount, 4);
        costText.Colour = OfPrice(CanBuy());
        addBtn.Interactable = addFiveBtn.Interactable = buyCount != MaxCount;
        cutBtn.Interactable = buyCount != 1;
    }

    public void OnBuyBtn()
    {
        // Without a configuration entry there is no price, so nothing is ordered.
        if (userItem == null)
            return;
        // Counted before the balance check, so orders that fail for lack of diamonds are reported
        // too.
        Statistic.ItemOrdered(CardRecordButton.DayCard, buyCount);
        if (!CanBuy())
        {
            DiamondSources.TellShortage();
            return;
        }
        MoneyRequests.Handle(SocketMsg.ResExchangeMoreItem, OnExchange);
        MahjongSocketCmd.ReqExchangeMoreItems(CardRecordButton.DayId, CardRecordButton.DayCard, buyCount);
    }

    void OnExchange(object? body)
    {
        if (body is not PbMessage { ResExchangeMoreItem: { Ret: 0, ItemId: CardRecordButton.DayCard } answer })
            return;
        // The bag comes first, because the counter button reads the new card from it when the
        // event arrives.
        App.BagManager.SetItem(answer.Item);
        App.MessageCenter.Dispatch(EventConst.UpdateCardRecordView);
        App.WindowManager.Close(WindowConst.CardRecordBuyWindow);
        if (TableNow.View != null)
            App.WindowManager.Open(WindowConst.CardRecordWindow);
        Statistic.ItemBought(CardRecordButton.DayCard, answer.Count);
    }
}
