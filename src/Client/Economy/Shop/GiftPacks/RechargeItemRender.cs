namespace Lumora.Client.Economy;

/// <summary>One thing in a gift pack.</summary>
public sealed class RechargeItemRender : Component
{
    public AsyncImage icon = null!;
    public Text numberText = null!;

    public void SetDateCoin(JsonNode pack) => Show(pack.Text("icon"), App.StringUtils.ConvertToChineseUnit(pack.Long("num")));

    public void SetDateBean(JsonNode pack) => Show(pack.Text("appIcon2"), App.StringUtils.ConvertToChineseUnit(pack.Long("firstExtra")));

    public void SetDateDiamond(JsonNode pack) =>
        Show(pack.Text("appIcon"), "钻石×" + App.StringUtils.ConvertToChineseUnit(pack.Long("extra")));

    /// <param name="item">An entry of the item configuration.</param>
    public void SetDate(JsonNode item, string count)
    {
        Object.Name = item.Text("desc");
        Show(item.Text("icon"), $"{item.Text("desc")}×{count}");
    }

    void Show(string picture, string words)
    {
        ItemPicture.Show(icon, picture);
        numberText.Value = words;
    }
}
