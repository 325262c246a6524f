namespace Lumora.Client.Table;

/// <summary>
/// Names the pictures of a flat tile. A look is the perspective of one place on the table, and a line in
/// assets/art/sprites/flat-table.json.
/// </summary>
static class TileLook
{
    /// <summary>The look without perspective, for windows.</summary>
    public const string Straight = "TileFace";

    /// <summary>The tint of tiles of the kind that the player has raised.</summary>
    public static readonly Colour Highlight = Palette.Get("#62BEFF");

    public static string Face(string look, int cid) => $"{look}_{cid}";

    public static string Body(string look) => look == Straight ? "tile-side" : look + "_body";

    public static string Back(string look) => look == Straight ? "tile-back" : look + "_back";

    /// <summary>The golden rim beneath a won tile.</summary>
    public static string Edge(string look) => look + "_edge";
}
