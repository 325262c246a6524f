namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class ActivityVO(JsonNode node) : IComparable<ActivityVO>
{
    public int id = node.Int("id"),
        type = node.Int("type"),
        redDot = node.Int("redDot");

    public int CompareTo(ActivityVO? other) => id.CompareTo(other?.id ?? 0);
}
