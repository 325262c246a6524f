namespace Lumora.Client.Economy;

/// <summary>The description of one noble privilege; {0} in it stands for a level's value.</summary>
public sealed class PrivilegeDescData(JsonNode row) : IComparable
{
    public readonly int id = row.Int("id"),
        sort = row.Int("sort");
    public readonly string name = row.Text("name"),
        desc = row.Text("descApp");

    /// <summary>Orders by display order; any other type compares as equal.</summary>
    public int CompareTo(object? obj) => obj is PrivilegeDescData other ? sort.CompareTo(other.sort) : 0;
}
