using Lumora.TableServer.Rules;

namespace Lumora.Rounds;

/// <summary>A complete hand taken apart: the sets (melds first), the pair's kind, and every tile. Seven pairs have no sets.</summary>
sealed record Split(List<int[]> Sets, int Pair, int[] Tiles, int Melds)
{
    public bool IsSevenPairs => Sets.Count == 0;
    public IEnumerable<int[]> Pongs => Sets.Where(set => set[0] == set[1]);
    public IEnumerable<int[]> Chows => Sets.Where(set => set[0] != set[1]);
    public bool AllPongs => Pongs.Count() == 4;
    public bool AllChows => Chows.Count() == 4;

    public int PongsAmong(params int[] kinds) => kinds.Count(kind => Pongs.Any(set => set[0] == kind));

    public int Fours => Tiles.CountBy(tile => tile).Sum(group => group.Value / 4);

    /// <summary>Every way to read the concealed tiles, none of them wild, together with the hand's melds.</summary>
    public static IEnumerable<Split> All(Holding hand, int[] concealed)
    {
        Array.Sort(concealed);
        var melds = hand.Melds.Select(meld => meld.Cids.Take(3).ToArray()).ToList();
        int[] all = [.. concealed, .. melds.SelectMany(set => set)];
        if (concealed.Length == 14 && concealed.CountBy(tile => tile).All(group => group.Value % 2 == 0))
            yield return new([], 0, all, 0);
        foreach (var pair in concealed.Distinct())
        {
            if (concealed.Count(tile => tile == pair) < 2)
                continue;
            var rest = concealed.ToList();
            rest.Remove(pair);
            rest.Remove(pair);
            foreach (var sets in SetsOf(rest))
                yield return new([.. melds, .. sets], pair, all, melds.Count);
        }
    }

    /// <summary>The same with every choice of kinds for a number of wild tiles.</summary>
    public static IEnumerable<Split> All(Holding hand, int[] natural, int wild, int[] kinds)
    {
        var pairs = hand.Melds.Count == 0 && natural.CountBy(tile => tile).Count(group => group.Value % 2 == 1) <= wild;
        // Most hands are not complete, and need no search.
        return pairs || Completes(natural, wild, true, kinds)
            ? StandIns(kinds, wild).SelectMany(substitutes => All(hand, [.. natural, .. substitutes]))
            : [];
    }

    static IEnumerable<int[]> StandIns(int[] kinds, int wild, int from = 0)
    {
        if (wild == 0)
        {
            yield return [];
            yield break;
        }
        for (var i = from; i < kinds.Length; i++)
            foreach (var rest in StandIns(kinds, wild - 1, i))
                yield return [kinds[i], .. rest];
    }

    /// <summary>Whether natural tiles make sets and, if asked, a pair, with this many wild ones in the gaps.</summary>
    public static bool Completes(int[] natural, int wild, bool pair, int[] kinds)
    {
        if (wild < 0 || natural.Length == 0)
            return wild >= 0;
        var low = natural.Min();
        bool With(params int[] group)
        {
            var rest = natural.ToList();
            var gaps = group.Count(cid => !rest.Remove(cid));
            return Completes([.. rest], wild - gaps, pair && group.Length == 3, kinds);
        }
        return pair && With(low, low)
            || With(low, low, low)
            || low < 30
                && Enumerable
                    .Range(low - 2, 3)
                    .Any(first => Enumerable.Range(first, 3).All(kinds.Contains) && With(first, first + 1, first + 2));
    }

    static IEnumerable<List<int[]>> SetsOf(List<int> tiles)
    {
        if (tiles.Count == 0)
        {
            yield return [];
            yield break;
        }
        var low = tiles[0];
        foreach (
            var set in (int[][])
                [
                    [low, low, low],
                    [low, low + 1, low + 2],
                ]
        )
        {
            if (set[1] != low && low > 30)
                continue;
            var rest = tiles.ToList();
            if (!set.All(rest.Remove))
                continue;
            foreach (var others in SetsOf(rest))
                yield return [set, .. others];
        }
    }
}
