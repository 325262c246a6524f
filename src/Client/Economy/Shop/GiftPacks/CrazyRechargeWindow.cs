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
        var (coins, beans, diamonds) = (entry.Long("num"), entry.Long("firstExtra"), entry.Long("extra"));
        if (coins > 0)
            (num1Txt.Value, Icon1.Sprite) = (App.StringUtils.ConvertToChineseUnit(coins) + "金币", MoneyPicture.OfCoins(coins));
        if (beans > 0)
            (num2Txt.Value, Icon2.Sprite) = (App.StringUtils.ConvertToChineseUnit(beans) + "金豆", MoneyPicture.OfBeans(beans));
        else if (diamonds > 0)
            (num2Txt.Value, Icon2.Sprite) = ($"{diamonds}钻石", MoneyPicture.OfDiamonds(diamonds));
    }
}
