namespace Lumora.Client.Lobby;

/// <summary>One row of an area list.</summary>
public sealed class AreaBtnRenderData : IComparable<AreaBtnRenderData>
{
    public readonly JsonNode curJson;
    public readonly string id,
        showName;

    /// <summary>The initial of the romanised name; empty on all but the first row with that initial.</summary>
    public string alphabet = "";

    /// <summary>The initial's place in the alphabet, from 0.</summary>
    readonly int firstIndex;

    AreaBtnRenderData(JsonNode area)
    {
        (curJson, id, showName) = (area, area.Text("id"), area.Text("fullname"));
        if (area.FirstItem("pinyin")?.ToString() is [var initial, ..])
            (firstIndex, alphabet) = (initial - 'a', char.ToUpperInvariant(initial).ToString());
    }

    /// <summary>By initial, then by the first digit of the area code.</summary>
    public int CompareTo(AreaBtnRenderData? other) =>
        other == null ? 1 : (firstIndex, id.FirstOrDefault()).CompareTo((other.firstIndex, other.id.FirstOrDefault()));

    /// <summary>Sorts areas by their initials and shows each letter once.</summary>
    public static List<AreaBtnRenderData> Rows(IEnumerable<JsonNode> areas)
    {
        var rows = areas.Select(area => new AreaBtnRenderData(area)).Order().ToList();
        var shown = "";
        foreach (var row in rows)
        {
            if (row.alphabet == shown)
                row.alphabet = "";
            else
                shown = row.alphabet;
        }
        return rows;
    }
}
