/*
 * Fills one account's card in BindAccountWindow, which passes null for a row that its list does
 * not reach.
 */
namespace Lumora.Client.Login;

/// <summary>One of the two accounts.</summary>
public sealed class BindAccountRender : BaseBehaviour
{
    public Text txtNickName = null!,
        txtGold = null!,
        txtCreateTime = null!,
        txtId = null!;
    public AsyncImage imgAvatar = null!;

    public void SetData(JsonNode? account)
    {
        txtId.Value = $"id:{account.Long("userid")}";
        // Markup goes off before the name is set, so tags in a nickname are not interpreted.
        txtNickName.Markup = false;
        txtNickName.Value = account.Text("nickname");
        txtGold.Value = "金币:" + App.StringUtils.ConvertToChineseUnit(account.Long("coin"));
        txtCreateTime.Value = Day(account.Text("createtime"));
        if (account.Text("avtarUrl") is { Length: > 0 } picture)
            imgAvatar.SetAsyncUrl(picture);
    }

    /// <summary>
    /// Drops time and year: "2021-03-05 10:20:30" gives "03-05"; without exactly three
    /// dash-separated parts the result is empty.
    /// </summary>
    static string Day(string time) => time.Split(' ')[0].Split('-') is [_, var month, var day] ? $"{month}-{day}" : "";
}
