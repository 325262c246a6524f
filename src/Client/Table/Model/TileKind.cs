namespace Lumora.Client.Table;

/// <summary>Numbers of tile kinds, the Cid of the server's records.</summary>
static class TileKind
{
    public const int NineOfDots = 19,
        RedDragon = 35,
        FirstFlower = 41;

    public static readonly IReadOnlyList<int> Characters = [.. Enumerable.Range(1, 9)],
        Dots = [.. Enumerable.Range(11, 9)],
        Bamboo = [.. Enumerable.Range(21, 9)];

    /// <summary>The winds and the dragons.</summary>
    public static readonly IReadOnlyList<int> Honours = [.. Enumerable.Range(31, 7)];

    public static bool IsFlower(int cid) => cid >= FirstFlower;
}
