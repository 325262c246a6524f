/*
 * Offers an item's prices and sends the chosen one to UserClothMgr. Open builds priceDatas with
 * PricesOf, then fills either the plain text for a single price or a row of cards for several. A
 * card's click comes back through Select, which stores selectIndex; OnClick reads the option at
 * that index and starts the purchase. The answer arrives later in OnAnswer, which closes the
 * window only after a success.
 */
namespace Lumora.Client.Economy;

/// <summary>Sells or renews one dress-up item at one of up to three prices.</summary>
public sealed class NewSkinBuyWindow : BaseWindow
{
    /// <summary>A currency, the amount of it, and the days that it buys; no days means for ever.</summary>
    public sealed record PriceData(GetClothType type, int num, int day);

    /// <summary>
    /// The base price is counted too, so at most two groups of three numbers are read from
    /// morePriceTime: "1,60,7,1,200,30,1,9" gives 60 for 7 days and 200 for 30 days, and the
    /// incomplete last group is dropped.
    /// </summary>
    const int MostOptions = 3;

    /// <summary>Between two price cards, and between three, which fill the window.</summary>
    const float WideGap = 50,
        NarrowGap = 10;

    public Text name = null!,
        Pay = null!,
        Buy = null!,
        Time = null!;
    public ClothIcon icon = null!;
    public SceneObject pay1 = null!,
        groupTime = null!;
    public Row payMore = null!;
    public Template cardTemplate = null!;

    UserClothItemData? data;
    List<PriceData> priceDatas = [];
    readonly List<NewSkinBuyRender> cards = [];
    /// <summary>
    /// Index into priceDatas, and also the price number passed to BuyId, so the list must not be
    /// sorted or filtered for display.
    /// </summary>
    int selectIndex;

    /// <summary>The base price, then the further ones; the server counts them the same way.</summary>
    public static List<PriceData> PricesOf(ClothData item) =>
        [
            new(item.sellType, item.price, (int)item.time),
            .. item
                .morePriceTime.Split(',')
                .TakeWhile(piece => int.TryParse(piece, out _))
                .Select(int.Parse)
                .Chunk(3)
                .Where(numbers => numbers.Length == 3)
                .Select(numbers => new PriceData((GetClothType)numbers[0], numbers[1], numbers[2]))
                .Take(MostOptions - 1),
        ];

    public override void Open(object?[] datas)
    {
        base.Open(datas);
        if (!Args(datas).Require(0, out data))
            return;
        name.Value = data.name;
        icon.Show(data);
        priceDatas = PricesOf(data);
        // With a single price no card exists and Select is never called, so a choice left from an
        // earlier opening has to be cleared here.
        selectIndex = 0;
        pay1.SetActive(priceDatas.Count == 1);
        payMore.Object.SetActive(priceDatas.Count > 1);
        if (priceDatas.Count == 1)
            SetPrice1(data, priceDatas[0]);
        else
            SetPriceMore();
        groupTime.SetActive(data is { canUse: true, unLockTime: > 0 });
        if (groupTime.ActiveSelf)
            Time.Value = App.DateUtils.GetFormatBySecond(data.unLockTime * 1000, DateStyle.Date);
        Statistic.SkinPurchaseShown(data);
    }

    public void Select(int index)
    {
        selectIndex = index;
        for (var i = 0; i < cards.Count; i++)
            cards[i].Select(i == index);
    }

    public void OnClick()
    {
        // One purchase may be pending at a time, and BuyId would ignore a second without calling
        // back; leaving here also keeps such a click out of the statistics.
        if (data == null || IsClosing || UserClothMgr.Instance.IsBuying)
            return;
        var option = priceDatas[selectIndex];
        var enough = NewSkinMgr.Instance.CheckCurrencyEnough(option.type, option.num);
        if (enough)
            UserClothMgr.Instance.BuyId(data, OnAnswer, selectIndex, option);
        // Reported also when the currency falls short. The statistic counts prices from 1, the
        // request from 0.
        Statistic.SkinPurchased(data, selectIndex + 1, enough);
    }

    public override void OnClickClose()
    {
        base.OnClickClose();
        Statistic.SkinPurchaseClosed(data);
    }

    void OnAnswer(bool bought)
    {
        // The answer can come after the player has closed the window.
        if (bought && this.IsAlive() && !IsClosing)
            OnClickClose();
    }

    void SetPrice1(ClothData item, PriceData price)
    {
        var amount = App.StringUtils.ConvertToChineseUnit(price.num);
        Pay.Value = $"支付{Highlighted($" {amount} {NewSkinMgr.Instance.GetPriceNameByType(price.type)}")}";
        // A time of 30 reads "*30天" and -1 reads "*永久"; other values add nothing after the name.
        var span = item.time switch
        {
            -1 => "*永久",
            >= 1 => $"*{item.time}天",
            _ => "",
        };
        Buy.Value = $"购买{Highlighted($" {item.name} {span}")}";
    }

    void SetPriceMore()
    {
        App.DisplayUtils.RemoveAllChild(payMore.Transform);
        // The old cards have just been removed from the row; keeping them here would shift the
        // positions given to the new ones.
        cards.Clear();
        foreach (var price in priceDatas)
        {
            var card = cardTemplate.Instantiate<NewSkinBuyRender>(payMore.Transform);
            card.SetData(price, this, cards.Count);
            cards.Add(card);
        }
        payMore.Gap = cards.Count < MostOptions ? WideGap : NarrowGap;
        Select(0);
    }
}
