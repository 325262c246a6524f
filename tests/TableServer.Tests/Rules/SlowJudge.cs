using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Tests.Rules;

/// <summary>
/// The rules of Guangdong patterns said as simply as possible: every kind is tried for every wild tile and every way to
/// split the tiles is looked at. Far too slow to play with, and meant to be right at a glance.
/// </summary>
sealed class SlowJudge(GameRules rules, int[] wildKinds)
{
    /// <summary>Sets with their tiles, the pair's kind, and every tile of the hand.</summary>
    sealed record Split(List<int[]> Sets, int Pair, int[] Tiles)
    {
        public bool IsSevenPairs => Sets.Count == 0;
        public bool AllPongs => !IsSevenPairs && Sets.TrueForAll(set => set[0] == set[1]);
        public bool AllChows => !IsSevenPairs && Sets.TrueForAll(set => set[0] != set[1]);
        public int PongsAmong(params int[] kinds) => kinds.Count(kind => Sets.Exists(set => set[0] == kind && set[1] == kind));
        public int Fours => Tiles.CountBy(tile => tile).Sum(group => group.Value / 4);
    }

    readonly int[] standIns = [.. Tile.Each(rules.Kinds).Where(cid => cid < Tile.FirstFlower)];

    /// <summary>The value of the best pattern and its number; 0 when the hand does not win.</summary>
    public (int Value, int Id) Best(Holding hand, int winning)
    {
        int[] tiles = [.. hand.Concealed, winning];
        int[] natural = [.. tiles.Where(cid => !wildKinds.Contains(cid))];
        var wild = tiles.Length - natural.Length;
        var best = (Value: 0, Id: 0);
        void Try(int id) { if ((rules.FanValue(id), id).CompareTo(best) > 0) best = (rules.FanValue(id), id); }

        if (wild >= 4) Try(3);
        if (tiles.Length == 14 && IsOrphans(natural)) Try(23);
        foreach (var substitutes in Choices(wild, 0))
            foreach (var split in Splits(hand, [.. natural, .. substitutes]))
                foreach (var id in rules.FanValues.Keys)
                    if (Matches(id, split, hand)) Try(id);
        return best;
    }

    IEnumerable<int[]> Choices(int number, int from)
    {
        if (number == 0) { yield return []; yield break; }
        for (var i = from; i < standIns.Length; i++)
            foreach (var rest in Choices(number - 1, i)) yield return [standIns[i], .. rest];
    }

    static IEnumerable<Split> Splits(Holding hand, int[] concealed)
    {
        Array.Sort(concealed);
        var melds = hand.Melds.Select(meld => meld.Cids.Take(3).ToArray()).ToList();
        int[] all = [.. concealed, .. melds.SelectMany(set => set)];
        if (concealed.Length == 14 && concealed.CountBy(tile => tile).All(group => group.Value % 2 == 0)) yield return new([], 0, all);
        foreach (var pair in concealed.Distinct())
        {
            if (concealed.Count(tile => tile == pair) < 2) continue;
            var rest = concealed.ToList();
            rest.Remove(pair);
            rest.Remove(pair);
            foreach (var sets in SetsOf(rest)) yield return new([.. melds, .. sets], pair, all);
        }
    }

    static IEnumerable<List<int[]>> SetsOf(List<int> tiles)
    {
        if (tiles.Count == 0) { yield return []; yield break; }
        var low = tiles[0];
        foreach (var set in (int[][])[[low, low, low], [low, low + 1, low + 2]])
        {
            if (set[1] != low && low > 30) continue;
            var rest = tiles.ToList();
            if (!set.All(rest.Remove)) continue;
            foreach (var others in SetsOf(rest)) yield return [set, .. others];
        }
    }

    static bool IsOrphans(int[] natural) =>
        natural.All(cid => cid > 30 || cid % 10 is 1 or 9) && natural.Length - natural.Distinct().Count() <= 1;

    static bool Matches(int id, Split split, Holding hand)
    {
        var suits = split.Tiles.Where(tile => tile < 30).Select(tile => tile / 10).Distinct().Count();
        var honours = split.Tiles.Any(tile => tile > 30);
        var oneSuit = suits == 1 && !honours;
        var oneSuitAndHonours = suits <= 1;
        var ends = split.Tiles.All(tile => tile > 30 || tile % 10 is 1 or 9);
        var pairs = split.IsSevenPairs;
        return id switch
        {
            1 => true,
            2 => split.AllChows,
            4 => split.AllPongs,
            5 => oneSuitAndHonours,
            6 => pairs,
            7 => oneSuit,
            8 => split.AllPongs && oneSuitAndHonours,
            9 => pairs && split.Fours >= 1,
            10 => split.PongsAmong(35, 36, 37) == 2 && split.Pair >= 35 && split.PongsAmong(split.Pair) == 0,
            11 => split.PongsAmong(31, 32, 33, 34) == 3 && split.Pair is >= 31 and <= 34 && split.PongsAmong(split.Pair) == 0,
            12 => split.AllPongs && oneSuit,
            13 => split.AllPongs && ends,
            14 => split.PongsAmong(35, 36, 37) == 3,
            15 => split.PongsAmong(31, 32, 33, 34) == 4,
            16 => suits == 0,
            17 => split.AllPongs && ends && !honours,
            18 => pairs && split.Fours >= 2,
            19 => pairs && split.Fours >= 3,
            20 => hand.Melds.Count(meld => meld.IsKong) == 4,
            26 => pairs && oneSuit,
            51 => pairs && oneSuitAndHonours,
            52 or 60 => pairs && ends,
            53 => pairs && ends && !honours,
            56 => pairs && oneSuitAndHonours && split.Fours >= 1,
            57 => pairs && suits == 0,
            58 => pairs && oneSuit && split.Fours >= 1,
            61 => pairs && oneSuitAndHonours && split.Fours >= 2,
            62 => pairs && oneSuit && split.Fours >= 2,
            _ => false,
        };
    }
}
