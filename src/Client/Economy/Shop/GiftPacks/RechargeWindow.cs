/*
 * Builds the contents of a gift pack whose product id is the enum value given to the constructor.
 * The base window looks up that product and calls ShowGoods, which clears the list and adds a row
 * for each currency with a positive amount, then one for each pair in "getItems". A pair that is
 * incomplete, has no numeric id or is unknown to the bag's configuration gets no row.
 */
namespace Lumora.Client.Economy;

/// <summary>A gift pack with a fixed product: a row for each thing in it, its price and its purchase limit.</summary>
public abstract class RechargeWindow(ReChargeType recharge) : GiftPackWindow
{
    public Template itemObject = null!;
    public Transform contentTransform = null!;
    public Text priceText = null!,
        xiangouText = null!;
    public SceneObject discountObj = null!;
    public ArtNumber artNumber = null!;

    protected override int ProductIdOf(long giftId) => (int)recharge;

    protected override void ShowGoods(JsonNode entry)
    {
        // Rows are only ever added below, so those of an earlier call must go first.
        App.DisplayUtils.RemoveAllChild(contentTransform);
        priceText.Value = entry.Int("cost") > 0 ? $"￥{entry.Int("cost")}" : "";
        // A limit of 1 and limits above 3 take the last arm and read as one purchase.
        xiangouText.Value = entry.Int("limitCount") switch
        {
            <= 0 => "",
            2 => "仅限购买两次",
            3 => "仅限购买三次",
            _ => "仅限购买一次",
        };
        if (entry.Long("num") > 0)
            AddRow().SetDateCoin(entry);
        if (entry.Long("firstExtra") > 0)
            AddRow().SetDateBean(entry);
        // IsBean reads the product that the base window stores before it calls ShowGoods. A bean
        // pack gets no diamond row even if its extra is positive.
        if (!IsBean && entry.Int("extra") > 0)
            AddRow().SetDateDiamond(entry);
        // Pairs of item id and count.
        foreach (var pair in entry.Text("getItems").Split(',').Chunk(2))
            if (
                pair is [var id, var count]
                && int.TryParse(id, out var itemId)
                && App.BagManager.GetItemCfgById(BagManager.BagIdOf(itemId)) is { } item
            )
                AddRow().SetDate(item, count);
        SetDisCount(entry.Double("discount"));
    }

    /// <param name="discount">Tenths of the full price; 0 shows no badge.</param>
    void SetDisCount(double discount)
    {
        discountObj.SetActive(discount > 0);
        // The invariant culture keeps the decimal point, so 8.5 becomes "8.5折" under any system
        // language.
        artNumber.SetText(FormattableString.Invariant($"{discount}折"));
    }

    RechargeItemRender AddRow() => itemObject.Instantiate<RechargeItemRender>(contentTransform);
}
