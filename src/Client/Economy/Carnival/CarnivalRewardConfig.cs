namespace Lumora.Client.Economy;

/// <summary>How a prize is delivered.</summary>
public static class CarnivalReceiveType
{
    public const int MAIL_IN_KIND = 1,
        TELEPHONE_BILI = 2,
        VIRTUAL_PROPS_MINIGAME = 3,
        VIRTUAL_PROPS_APP = 4;
}

/// <summary>One prize item.</summary>
public sealed class CarnivalRewardConfig
{
    public const int TopUpType = 2,
        MembershipType = 3,
        BeanType = 7;

    /// <summary>What is won (<see cref="BeanType"/> and the like), how many of it, and how it is delivered (<see cref="CarnivalReceiveType"/>).</summary>
    public int id,
        type,
        num,
        receive_type;

    /// <summary>Ids of the game texts that offer the prize, and that show it once it is claimed.</summary>
    public int receive_desc,
        check_desc;
    public string desc = "",
        icon = "",
        icon1 = "",
        icon2 = "";

    public static CarnivalRewardConfig Read(JsonNode item) =>
        new()
        {
            id = item.Int("id"),
            type = item.Int("type"),
            num = item.Int("num"),
            receive_type = item.Int("receive_type"),
            receive_desc = item.Int("receive_desc"),
            check_desc = item.Int("check_desc"),
            desc = item.Text("desc"),
            icon = Picture(item, "icon"),
            icon1 = Picture(item, "icon1"),
            icon2 = Picture(item, "icon2"),
        };

    static string Picture(JsonNode item, string key) =>
        item.Text(key) == "" && item.Int("type") == BeanType ? MoneyPicture.OfBeans(item.Long("num")) : item.Text(key);
}
