namespace Lumora.Client.Economy;

/// <summary>One noble level: the experience it needs, its privileges and its one-time gift.</summary>
public sealed class PrivilegeLevelData(JsonNode row) : IComparable
{
    public readonly int level = row.Int("level"),
        exp = row.Int("exp"),
        platform = row.Int("platform");
    public readonly string name = row.Text("name");

    /// <summary>Multiplier or count by privilege id.</summary>
    public readonly Dictionary<int, int> privilegeDict = Entries(row.Items("privilege"), value => value.AsInt());

    /// <summary>Count by item id.</summary>
    public readonly Dictionary<int, long> giftDict = Entries(row.Items("gift"), value => value.AsLong());

    /// <summary>Orders by level; any other type compares as equal.</summary>
    public int CompareTo(object? obj) => obj is PrivilegeLevelData other ? level.CompareTo(other.level) : 0;

    static Dictionary<int, T> Entries<T>(IEnumerable<JsonNode> objects, Func<JsonNode?, T> read)
    {
        var entries = new Dictionary<int, T>();
        foreach (var (key, value) in objects.OfType<JsonObject>().SelectMany(members => members))
            entries[int.TryParse(key, out var id) ? id : 0] = read(value);
        return entries;
    }
}
