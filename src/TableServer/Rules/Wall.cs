using Protocol;

namespace Lumora.TableServer.Rules;

/// <summary>What a room's wall is made of, in which order it is dealt, and which tiles turn wild.</summary>
public static class Wall
{
    /// <summary>Every tile of the room, in order.</summary>
    public static List<Piece> Tiles(GameRules rules)
    {
        var tiles = new List<Piece>(144);
        foreach (var cid in Tile.Each(rules.Kinds))
        {
            var copies =
                cid >= Tile.FirstFlower ? 1
                : cid == Tile.Red ? 4 + rules.ExtraReds
                : 4;
            for (var copy = 1; copy <= copies; copy++)
                tiles.Add(Piece.Of(cid, copy));
        }
        return tiles;
    }

    /// <summary>
    /// The no-shuffle deal: the last round's tiles, gathered seat by seat, keep their neighbours. They are cut into
    /// blocks of four, and only the blocks change places; the deal takes whole blocks.
    /// </summary>
    public static List<Piece> Reused(IReadOnlyList<Piece> gathered, Random chance)
    {
        var blocks = Enumerable.Range(0, (gathered.Count + 3) / 4).ToArray();
        // A short last block stays last, or the blocks after it would no longer line up with the deal.
        chance.Shuffle(blocks.AsSpan(0, gathered.Count / 4));
        var tiles = new List<Piece>(gathered.Count);
        foreach (var block in blocks)
            for (var i = block * 4; i < Math.Min(block * 4 + 4, gathered.Count); i++)
                tiles.Add(gathered[i]);
        return tiles;
    }

    /// <summary>The wild kinds of a round; <paramref name="indicator"/> counts only where the room turns one over.</summary>
    public static IReadOnlyList<int> WildKinds(GameRules rules, int indicator = 0) =>
        rules.Wild switch
        {
            WildRule.White => [Tile.White],
            WildRule.Red => [Tile.Red],
            WildRule.Flowers => [.. Tile.Each(rules.Kinds & Tile.Flowers)],
            WildRule.Next => [After(rules, indicator)],
            WildRule.NextTwo => [After(rules, indicator), After(rules, After(rules, indicator))],
            _ => [],
        };

    /// <summary>
    /// The next kind in the same suit, or among the winds or the dragons, wrapping around and skipping kinds that the wall lacks.
    /// </summary>
    public static int After(GameRules rules, int cid)
    {
        var (first, count) = cid switch
        {
            >= Tile.FirstFlower => (Tile.FirstFlower, 8),
            >= Tile.Red => (Tile.Red, 3),
            >= Tile.East => (Tile.East, 4),
            _ => (cid / 10 * 10 + 1, 9),
        };
        do cid = first + (cid - first + 1) % count;
        while (!Tile.IsIn(cid, rules.Kinds));
        return cid;
    }

    /// <summary>The first 13 tiles of a seat, counted from the dealer: three times four, then one.</summary>
    public static int[] Dealt(IReadOnlyList<Piece> tiles, int seat, int seats) =>
        [.. Enumerable.Range(0, 12).Select(i => tiles[4 * (i / 4 * seats + seat) + i % 4].Cid), tiles[12 * seats + seat].Cid];
}
