namespace Lumora.Client.Economy;

/// <summary>A kind of prize, such as a phone or 50 million beans.</summary>
public sealed class CarnivalRewardConfig
{
    const int TopUpType = 2,
        MembershipType = 3,
        BeanType = 7;

    public int id;

    /// <summary>What it is: a phone top-up, days of membership, beans, or something else.</summary>
    public int type;

    /// <summary>The amount, of money or days.</summary>
    public int num;

    /// <summary>A <see cref="CarnivalReceiveType"/>.</summary>
    public int receive_type;

    /// <summary>Ids of the game texts that offer the prize, and that show it once it is claimed.</summary>
    public int receive_desc,
        check_desc;

    /// <summary>The name.</summary>
    public string desc = "";

    /// <summary>The large picture; <see cref="icon1"/> is the small one of the winners' list. Sprites or web addresses.</summary>
    public string icon = "",
        icon1 = "";

    [CalledByPatches]
    public string icon2 = "";

    public bool IsTopUp => type == TopUpType;
    public bool IsMembership => type == MembershipType;
    public bool IsBeans => type == BeanType;

    public static CarnivalRewardConfig Read(JsonNode item)
    {
        var config = new CarnivalRewardConfig
        {
            id = item.Int("id"),
            type = item.Int("type"),
            num = item.Int("num"),
            receive_type = item.Int("receive_type"),
            receive_desc = item.Int("receive_desc"),
            check_desc = item.Int("check_desc"),
            desc = item.Text("desc"),
            icon = item.Text("icon"),
            icon1 = item.Text("icon1"),
            icon2 = item.Text("icon2"),
        };
        // The server names no picture for money.
        if (config.IsBeans && config.icon == "")
            config.icon = MoneyPicture.OfBeans(config.num);
        if (config.IsBeans && config.icon1 == "")
            config.icon1 = MoneyPicture.OfBeans(config.num);
        return config;
    }
}
