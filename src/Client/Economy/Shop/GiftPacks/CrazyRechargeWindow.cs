/*
 * Fills the two slots of a gift pack whose product id is the gift id passed to Open. The base
 * window finds the entry with that id and hands it to ShowGoods, which puts coins in the first
 * slot and beans or diamonds in the second.
 */
namespace Lumora.Client.Economy;

/// <summary>The one-yuan pack: coins, and beans or diamonds on top. The server names its product.</summary>
public sealed class CrazyRechargeWindow : GiftPackWindow
{
    public Image Icon1 = null!,
        Icon2 = null!;
    public Text num1Txt = null!,
        num2Txt = null!;

    protected override int ProductIdOf(long giftId) => (int)giftId;

    protected override void ShowGoods(JsonNode entry)
    {
        var coins = entry.Long("num");
        var beans = entry.Long("firstExtra");
        var diamonds = entry.Long("extra");
        if (coins > 0)
        {
            num1Txt.Value = App.StringUtils.ConvertToChineseUnit(coins) + "金币";
            Icon1.Sprite = MoneyPicture.OfCoins(coins);
        }
        // Beans go first: an entry with both firstExtra and extra shows only the beans.
        if (beans > 0)
        {
            num2Txt.Value = App.StringUtils.ConvertToChineseUnit(beans) + "金豆";
            Icon2.Sprite = MoneyPicture.OfBeans(beans);
        }
        else if (diamonds > 0)
        {
            num2Txt.Value = $"{diamonds}钻石";
            Icon2.Sprite = MoneyPicture.OfDiamonds(diamonds);
        }
    }
}
