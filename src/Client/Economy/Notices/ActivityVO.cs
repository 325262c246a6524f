namespace Lumora.Client.Economy;

/// <summary>Not built yet.</summary>
public sealed class ActivityVO(JsonNode node) : IComparable<ActivityVO>
{
    public int id = GameUtils.GetIntFromJson(node, "id"),
        type = GameUtils.GetIntFromJson(node, "type"),
        redDot = GameUtils.GetIntFromJson(node, "redDot");

    public int CompareTo(ActivityVO? other) => id.CompareTo(other?.id ?? 0);
}
