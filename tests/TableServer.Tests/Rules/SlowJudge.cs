/*
 * Finds the single most valuable pattern of a hand that may hold wild tiles. Best sets the wild
 * tiles apart, lets Choices supply every group of kinds to stand for them, splits each resulting
 * hand in every way and asks Matches about each pattern the rules value. Four wild tiles and
 * orphans are tested beforehand, because neither needs a split.
 */
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Tests.Rules;

/// <summary>
/// A simple reference implementation of the Guangdong patterns: it tries every kind for every wild tile and every way to split the
/// hand. Far too slow for play, but easy to verify.
/// </summary>
sealed class SlowJudge(GameRules rules, int[] wildKinds)
{
    readonly int[] standIns = [.. Tile.Each(rules.Kinds).Where(cid => cid < Tile.FirstFlower)];

    /// <summary>The value of the best pattern and its number; 0 when the hand does not win.</summary>
    public (int Value, int Id) Best(Holding hand, int winning)
    {
        int[] tiles = [.. hand.Concealed, winning];
        int[] natural = [.. tiles.Where(cid => !wildKinds.Contains(cid))];
        var wild = tiles.Length - natural.Length;
        var best = (Value: 0, Id: 0);
        // Tuples compare by value first and then by id, so of two patterns with equal value the
        // higher id is kept, whatever order they are tried in.
        void Try(int id)
        {
            if ((rules.FanValue(id), id).CompareTo(best) > 0)
                best = (rules.FanValue(id), id);
        }

        if (wild >= 4)
            Try(3);
        if (tiles.Length == 14 && IsOrphans(natural))
            Try(23);
        foreach (var substitutes in Choices(wild, 0))
        foreach (var split in Split.All(hand, [.. natural, .. substitutes]))
        foreach (var id in rules.FanValues.Keys)
            if (Matches(id, split, hand))
                Try(id);
        return best;
    }

    /// <summary>
    /// Yields each group once, whatever its order: passing on i rather than i + 1 allows repeats
    /// but never steps back. Two wild tiles over kinds a, b, c give aa, ab, ac, bb, bc, cc. For no
    /// wild tiles it yields one empty group, so the loops in Best still run once.
    /// </summary>
    IEnumerable<int[]> Choices(int number, int from)
    {
        if (number == 0)
        {
            yield return [];
            yield break;
        }
        for (var i = from; i < standIns.Length; i++)
            foreach (var rest in Choices(number - 1, i))
                yield return [standIns[i], .. rest];
    }

    /// <summary>
    /// One duplicate may serve as the pair; a second would leave too few tiles for the 13 kinds.
    /// With 13 natural tiles of 12 kinds, the one wild tile fills the missing kind.
    /// </summary>
    static bool IsOrphans(int[] natural) =>
        natural.All(cid => cid > 30 || cid % 10 is 1 or 9) && natural.Length - natural.Distinct().Count() <= 1;

    /// <summary>
    /// Tests may overlap, as one suit alone also passes for one suit with honours, because Best
    /// keeps the most valuable match. Ids 10 and 11 check that the pair is not also a pong: Choices
    /// sets no limit of four per kind, so wild tiles can make five alike.
    /// </summary>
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
