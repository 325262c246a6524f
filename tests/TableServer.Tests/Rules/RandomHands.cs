using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Tests.Rules;

/// <summary>Makes hands that are complete or nearly so; among tiles drawn at random almost nothing ever wins.</summary>
sealed class RandomHands(GameRules rules, int[] wildKinds, Random random)
{
    readonly int[] kinds = [.. Tile.Each(rules.Kinds & ~rules.SetAside).Where(cid => cid < Tile.FirstFlower)];

    int Any(int[] from) => from[random.Next(from.Length)];

    /// <summary>A hand and its winning tile, which may fit or not. At most <paramref name="mostWild"/> tiles are wild.</summary>
    public (Holding Hand, int Winning) Next(int mostWild)
    {
        // Few kinds make the rich patterns likely.
        var suit = random.Next(4);
        var some = random.Next(4) switch
        {
            0 => kinds,
            1 => [.. kinds.Where(cid => cid / 10 == suit || cid > 30)],
            2 => [.. kinds.Where(cid => cid < 30 && cid % 10 is > 1 and < 9)],
            _ => kinds.Where(cid => cid > 30 || cid % 10 is 1 or 9).ToArray(),
        };
        if (some.Length < 7)
            some = kinds;

        var melds = new List<Meld>();
        var tiles = new List<int>();
        if (random.Next(5) == 0)
            for (var i = 0; i < 7; i++)
            {
                var pair = Any(some);
                tiles.AddRange([pair, pair]);
            }
        else
        {
            var claimed = random.Next(4) == 0 ? random.Next(1, 5) : 0;
            // No chows, some, or chows alone: chance would seldom make four of a sort.
            var chows = random.Next(3) / 2f;
            for (var i = 0; i < 4; i++)
            {
                var low = Any(some);
                var chow = random.NextDouble() < chows && low < 30 && low % 10 <= 7 && kinds.Contains(low + 1) && kinds.Contains(low + 2);
                var meld = Meld.Of(
                    chow ? MeldKind.Chow
                        : random.Next(2) == 0 ? MeldKind.Pong
                        : random.Next(3) == 0 ? MeldKind.ConcealedKong
                        : MeldKind.ExposedKong,
                    low
                );
                if (
                    i < claimed
                    && !meld.Cids.Any(wildKinds.Contains)
                    && meld.Cids.All(cid => meld.Cids.Count(tile => tile == cid) + CountOf(tiles, melds, cid) <= 4)
                )
                    melds.Add(meld);
                else
                    tiles.AddRange(chow ? [low, low + 1, low + 2] : [low, low, low]);
            }
            var pair = Any(some);
            tiles.AddRange([pair, pair]);
        }

        // Now and then a wrong tile, and wild ones in place of others.
        if (random.Next(3) == 0)
            tiles[random.Next(tiles.Count)] = Any(kinds);
        for (var i = 0; i < tiles.Count; i++)
            if (wildKinds.Contains(tiles[i]) || CountOf(tiles, melds, tiles[i]) > 4)
                tiles[i] = kinds.First(cid => !wildKinds.Contains(cid) && CountOf(tiles, melds, cid) < 4);
        if (wildKinds.Length > 0)
            for (var wild = Math.Min(tiles.Count, random.Next(mostWild + 1)); wild > 0; wild--)
                tiles[wild - 1 + random.Next(tiles.Count - wild + 1)] = Any(wildKinds);

        var last = tiles[^1];
        tiles.RemoveAt(tiles.Count - 1);
        return (new Holding(tiles, melds), last);
    }

    static int CountOf(List<int> tiles, List<Meld> melds, int cid) =>
        tiles.Count(tile => tile == cid) + melds.Sum(meld => meld.Cids.Count(tile => tile == cid));
}
