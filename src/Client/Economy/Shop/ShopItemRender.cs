using static Lumora.Client.Helpers.GameUtils;

namespace Lumora.Client.Economy;

/// <summary>One card of the shop: a product or an item card, with its picture, amount, bonus and price.</summary>
public sealed class ShopItemRender : BaseScrollerListRender
{
    const float PriceGap = 10;

    /// <summary>The sizes of heaps that have sparkles of their own, and the number of those for all others.</summary>
    static readonly int[] largeHeaps = [4, 5, 6];
    const int AnyOtherHeap = 1;

    public AsyncImage icon = null!;
    public Image extraTipImg = null!,
        costIcon = null!;
    public Text lCount = null!,
        lextraTip = null!,
        lCost = null!;
    public Transform effect = null!;

    string effectName = "";

    JsonObject Row => (JsonObject)data!;
    ShopItemType Type => (ShopItemType)Amount("type");
    ShopItemCostType CostType => (ShopItemCostType)Amount("costType");
    bool IsItemCard => Row.Has("itemId");

    /// <summary>What a card of this type sells; null for an item card.</summary>
    ShopOffer? Offer => ShopOffer.Of((int)Type);
    bool SellsBeans => Offer?.Goods == RewardType.Bean;

    public override void DataChanged()
    {
        base.DataChanged();
        extraTipImg.Object.SetActive(false);
        // The answer to an exchange shows this amount as the reward.
        var amount = GetTotalNumByShopItem(Row);
        Row["LCount"] = amount;
        var appIcon = Row.Text("appIcon");
        var currency = Amount("num") > 0 && Offer is { } offer ? offer.Goods : RewardType.None;
        ItemPicture.ShowMoney(icon, appIcon != "" ? appIcon : Row.Text("icon"), currency, amount);
        ShowSparkles(appIcon);
        if (IsItemCard)
        {
            lCount.Value = Row.Text("desc");
            ShowPrice(Amount("costNum"), 1);
        }
        else if (Row.Has("exchange_cost"))
        {
            // Only the picture shows; a reused card must not keep another product's amount and price.
            lCount.Value = "";
            PlacePrice(null, "");
        }
        else
        {
            var multiplied = CostType == ShopItemCostType.Ticket && Offer?.IsMultipliedByNobles == true;
            var multiplier = multiplied ? ShopWindow.Multiplier(SellsBeans) : 1;
            ShowAmount(multiplier);
            ShowPrice(Amount("cost"), multiplier);
        }
    }

    public void OnBuy()
    {
        if (Row.Int("itemId") > 0)
        {
            OpenShopBuy(Row.Int("itemId"), 1, ShopBuyWindow.FromShop);
            return;
        }
        var exchanges = CostType is ShopItemCostType.Diamond or ShopItemCostType.Ticket;
        if (!SellsBeans && exchanges)
            Statistic.ZuanshiToCoin(Row.Text("cost"));
        else if (!SellsBeans && CostType == ShopItemCostType.RMB)
            Statistic.GetZuanshi(Row.Text("cost"));
        if ((SellsBeans || exchanges) && MatchGuard.RefusesNow())
            return;
        Statistic.ShopProductPressed(Type, ShopWindow.Source, Row.Text("productId"));
        App.MessageCenter.Dispatch(EventConst.BuyShopItem, Row);
    }

    static string InUnits(long amount) => App.StringUtils.ConvertToChineseUnit(amount);

    long Amount(string key) => Math.Max(0, Row.Long(key));

    void ShowAmount(int multiplier)
    {
        var num = Amount("num");
        var extra = Amount("extra");
        // A row with a bonus shows that instead of the noble multiplier.
        var amount = extra > 0 ? num : num * multiplier;
        // Only the badge tells the bonus of beans.
        lCount.Value = InUnits(SellsBeans ? amount : amount + extra) + RewardInfo.GetName(Offer?.Goods ?? RewardType.Coin);
        if (extra > 0)
            ShowBadge((SellsBeans ? "送" : "含赠送") + InUnits(extra));
    }

    void ShowPrice(long price, int multiplier)
    {
        // An item card names its currency by the reward's number.
        switch (CostType)
        {
            case ShopItemCostType.Diamond or (ShopItemCostType)RewardType.Diamond:
                PlacePrice("sc_icon_xzs", InUnits(price));
                break;
            case (ShopItemCostType)RewardType.Coin:
                PlacePrice("sc_icon_xjb", InUnits(price));
                break;
            case ShopItemCostType.RMB:
                PlacePrice(null, $"￥{Row.Int("cost")}");
                if (Type == ShopItemType.Ticket && App.TicketMgr.IsTicketFirstBuy(Row.Int("productId")))
                    ShowFirstBonus();
                break;
            case ShopItemCostType.Ticket:
                PlacePrice("sc_icon_cl", InUnits(price));
                if (multiplier >= 2)
                    ShowBadge($"贵族{multiplier}倍");
                break;
            default:
                if (SellsBeans)
                    ShowPriceOfBeans(price);
                else
                    PlacePrice(null, "");
                break;
        }
    }

    /// <summary>Beans are paid with what the shop takes for their type, whatever the row says.</summary>
    void ShowPriceOfBeans(long price)
    {
        PlacePrice(Offer?.Payment == ShopItemCostType.Ticket ? "sc_icon_cl" : "sc_icon_xjb", InUnits(price));
        ShowBadge(Row.Text("tips"));
    }

    void ShowFirstBonus()
    {
        lCount.Value = InUnits(Amount("num") + Amount("firstExtra")) + "翠岭币";
        if (Amount("firstExtra") > Amount("extra"))
            ShowBadge(Row.Text("tips"));
    }

    void ShowBadge(string words)
    {
        if (words == "")
            return;
        extraTipImg.Object.SetActive(true);
        lextraTip.Value = words;
    }

    /// <summary>Centres the currency's icon and the price together.</summary>
    void PlacePrice(string? currency, string price)
    {
        lCost.Value = price;
        var textWidth = lCost.Transform.Width = lCost.PreferredWidth;
        costIcon.Object.SetActive(currency != null);
        if (currency == null)
        {
            App.DisplayUtils.SetLocalPosX(lCost.Transform, 0);
            return;
        }
        costIcon.Sprite = currency;
        costIcon.SetNativeSize();
        var half = (costIcon.Transform.Width + textWidth + PriceGap) / 2;
        App.DisplayUtils.SetLocalPosX(costIcon.Transform, costIcon.Transform.Width / 2 - half);
        App.DisplayUtils.SetLocalPosX(lCost.Transform, half - textWidth / 2);
    }

    /// <summary>The three largest heaps of coins and diamonds sparkle more.</summary>
    void ShowSparkles(string appIcon)
    {
        var heap = largeHeaps.FirstOrDefault(
            size => appIcon.Contains($"app_jinbi{size}") || appIcon.Contains($"app_zuanshi{size}"),
            AnyOtherHeap
        );
        var name = $"jinbi{heap}";
        if (name == effectName)
            return;
        effectName = name;
        App.DisplayUtils.RemoveAllChild(effect);
        effect.LocalScale = heap == AnyOtherHeap ? new(0.8f, 0.8f, 1) : new(1, 1, 1);
        Resources.Load<Template>("Art/Effect/Shop/" + name)!.Instantiate(effect);
    }
}
