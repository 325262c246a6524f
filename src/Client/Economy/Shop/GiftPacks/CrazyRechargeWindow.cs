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
        if (entry.Long("num") > 0)
            (num1Txt.Value, Icon1.Sprite) = (App.StringUtils.ConvertToChineseUnit(entry.Long("num")) + "金币", "hd_1y_jb");
        if (entry.Long("firstExtra") > 0)
            (num2Txt.Value, Icon2.Sprite) = (App.StringUtils.ConvertToChineseUnit(entry.Long("firstExtra")) + "金豆", "hd_1y_jd");
        else if (entry.Int("extra") > 0)
            (num2Txt.Value, Icon2.Sprite) = ($"{entry.Int("extra")}钻石", "hd_1y_zs");
    }
}
