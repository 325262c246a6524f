namespace Lumora.Client.Lobby;

/// <summary>The map service's three levels of areas. An index that lies outside them gives no areas instead of an error.</summary>
public sealed class AreaList(JsonNode? result)
{
    readonly List<IReadOnlyList<JsonNode>> levels = [.. result.Items().Select(level => level.Items())];

    public IReadOnlyList<JsonNode> Level(int level) => levels.ElementAtOrDefault(level) ?? [];

    /// <summary>The entries of a level that the parent's "cidx" names.</summary>
    public IReadOnlyList<JsonNode> Children(JsonNode? parent, int level) =>
        parent.Items("cidx") is [var first, var last]
            ? [.. Level(level).Where((_, index) => index >= first.AsInt(int.MaxValue) && index <= last.AsInt(-1))]
            : [];

    public JsonNode? Find(int level, string fullname) => Level(level).FirstOrDefault(area => area.Text("fullname") == fullname);
}
