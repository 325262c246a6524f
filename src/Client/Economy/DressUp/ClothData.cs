namespace Lumora.Client.Economy;

/// <summary>A dress-up item as the configuration "cloth_config" offers it.</summary>
public class ClothData(JsonNode? row) : IComparable<ClothData>
{
    public int id = row.Int("id"),
        sort = row.Int("sort"),
        price = row.Int("price");
    public ClothType type = (ClothType)row.Int("type");
    public GetClothType sellType = (GetClothType)row.Int("sellType");

    /// <summary>Days that the base price buys; below 1 there is no limit.</summary>
    public long time = row.Int("time");

    /// <summary>The suit that this item belongs to; 0 or less for none.</summary>
    public int masterSuit = row.Int("masterSuit");

    /// <summary>Addresses of the small and the large picture.</summary>
    public string icon = row.Text("appIcon") is { Length: > 0 } own ? own : row.Text("icon"),
        preUrl = row.Text("preUrl");
    public string name = row.Text("name"),
        fullName = row.Text("fullName") is { Length: > 0 } full ? full : row.Text("name"),
        des = row.Text("des"),
        appDes = row.Text("appDes"),
        version = row.Text("version");

    /// <summary>The lowest client version that lists the item.</summary>
    public string appVersion = Unescaped(row, "appVersion");

    /// <summary>A suit's members, as "[1,2,3]".</summary>
    public string suitId = Unescaped(row, "suitId");

    /// <summary>Further prices, three numbers each: currency, amount, days.</summary>
    public string morePriceTime = row.Text("morePriceTime");

    /// <summary>Extra settings, such as a bubble's "fontColor".</summary>
    public JsonNode? exData = Unescaped(row, "exData") is { Length: > 0 } extra ? Json.Parse(extra) : null;

    /// <summary>The larger <see cref="sort"/> comes first.</summary>
    public virtual int CompareTo(ClothData? other) => other == null ? -1 : other.sort.CompareTo(sort);

    static string Unescaped(JsonNode? row, string key) => App.StringUtils.ReplaceJsonStr(row.Text(key));
}
