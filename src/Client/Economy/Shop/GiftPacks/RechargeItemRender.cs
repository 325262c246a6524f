/*
 * Fills one row of a gift pack with a picture and a caption. RechargeWindow creates a row and
 * calls one of the setters on it; those for currencies differ in the keys they read and in the
 * side on which the currency's name stands, and share ShowMoney.
 */
namespace Lumora.Client.Economy;

/// <summary>One thing in a gift pack.</summary>
public sealed class RechargeItemRender : Component
{
    public AsyncImage icon = null!;
    public Text numberText = null!;

    public void SetDateCoin(JsonNode pack) => ShowMoney(pack.Text("icon"), RewardType.Coin, pack.Long("num"), after: "金币");

    public void SetDateBean(JsonNode pack) => ShowMoney(pack.Text("appIcon2"), RewardType.Bean, pack.Long("firstExtra"), after: "金豆");

    public void SetDateDiamond(JsonNode pack) => ShowMoney(pack.Text("appIcon"), RewardType.Diamond, pack.Long("extra"), before: "钻石×");

    /// <param name="item">An entry of the item configuration.</param>
    public void SetDate(JsonNode item, string count)
    {
        Object.Name = item.Text("desc");
        ItemPicture.Show(icon, item.Text("icon"));
        numberText.Value = $"{item.Text("desc")}×{count}";
    }

    /// <summary>
    /// The caption is put together around the shortened amount, so an extra of 50 gives "钻石×50".
    /// </summary>
    void ShowMoney(string picture, RewardType currency, long amount, string before = "", string after = "")
    {
        ItemPicture.ShowMoney(icon, picture, currency, amount);
        numberText.Value = before + App.StringUtils.ConvertToChineseUnit(amount) + after;
    }
}
