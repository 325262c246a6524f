using System.Numerics;

namespace Lumora.TableServer.Rules;

/// <summary>
/// Enumerates the readings of a complete hand: every way to split it into four sets (melds first) and a pair, with wild tiles standing
/// for whatever fits.
/// </summary>
abstract class ReadingScorer
{
    protected readonly int[] Sets = new int[4];
    protected int Pair { get; private set; }
    protected Hand Hand { get; private set; } = null!;

    readonly HashSet<ulong> reported = [];
    ulong standIns;
    bool enough;

    /// <summary>Called for each reading; returns true to stop the search because no better one is possible.</summary>
    protected abstract bool Consider();

    protected void ReadAll(Hand hand, ulong wildStandsFor)
    {
        Hand = hand;
        standIns = wildStandsFor;
        enough = false;
        reported.Clear();
        for (var i = 0; i < hand.Melds.Count; i++)
            Sets[i] = Set.Of(hand.Melds[i]);
        Pair = 0;
        Read(hand.Melds.Count, hand.Concealed, hand.Wild, 0);
    }

    void Read(int index, ulong present, int wild, int lastWildSet)
    {
        if (enough)
            return;
        if (present == 0)
        {
            if (index < 4)
                ReadWildSets(index, wild, lastWildSet);
            else if (Pair == 0)
                ReadWildPair();
            else
                Report();
            return;
        }

        // As in Shape.Fits: the lowest natural tile first, natural tiles before wild ones.
        var counts = Hand.Counts;
        var low = BitOperations.TrailingZeroCount(present);
        int have = counts[low];
        if (index < 4 && have + wild >= 3)
        {
            Sets[index] = low;
            var natural = Math.Min(have, 3);
            Read(index + 1, Take(low, natural, present), wild - (3 - natural), 0);
            counts[low] += (byte)natural;
        }
        if (Pair == 0 && have + wild >= 2)
        {
            Pair = low;
            var natural = Math.Min(have, 2);
            Read(index, Take(low, natural, present), wild - (2 - natural), 0);
            counts[low] += (byte)natural;
            Pair = 0;
        }
        if (index == 4 || !Tile.IsSuited(low))
            return;
        for (var first = Math.Max(low - 2, low - Tile.RankOf(low) + 1); first <= low && Tile.RankOf(first) <= 7; first++)
        {
            var chow = Tile.Chow(first);
            var taken = chow & present;
            var gaps = 3 - BitOperations.PopCount(taken);
            if (gaps > wild || (chow & ~standIns) != 0)
                continue;
            var rest = present;
            for (var left = taken; left != 0; left &= left - 1)
                rest = Take(BitOperations.TrailingZeroCount(left), 1, rest);
            Sets[index] = Set.Chow | first;
            Read(index + 1, rest, wild - gaps, 0);
            for (var left = taken; left != 0; left &= left - 1)
                counts[BitOperations.TrailingZeroCount(left)]++;
        }
    }

    ulong Take(int cid, int number, ulong present)
    {
        Hand.Counts[cid] -= (byte)number;
        return Hand.Counts[cid] == 0 ? present & ~Tile.Bit(cid) : present;
    }

    /// <summary>Only wild tiles are left: they form any set, in rising order so that none comes twice.</summary>
    void ReadWildSets(int index, int wild, int from)
    {
        for (var left = standIns; left != 0; left &= left - 1)
        {
            var low = BitOperations.TrailingZeroCount(left);
            if (low >= from)
            {
                Sets[index] = low;
                Read(index + 1, 0, wild - 3, low);
            }
            if (Tile.IsSuited(low) && Tile.RankOf(low) <= 7 && (Tile.Chow(low) & ~standIns) == 0 && (Set.Chow | low) >= from)
            {
                Sets[index] = Set.Chow | low;
                Read(index + 1, 0, wild - 3, Set.Chow | low);
            }
        }
    }

    void ReadWildPair()
    {
        for (var left = standIns; left != 0 && !enough; left &= left - 1)
        {
            Pair = BitOperations.TrailingZeroCount(left);
            Report();
        }
        Pair = 0;
    }

    void Report()
    {
        // With wild tiles the same reading can be reached in several ways.
        if (Hand.Wild > 0 && !reported.Add(Key()))
            return;
        enough = Consider();
    }

    ulong Key()
    {
        var own = Hand.Melds.Count;
        Span<int> sorted = stackalloc int[4];
        Sets.CopyTo(sorted);
        sorted[own..].Sort();
        return (ulong)((long)sorted[0] | (long)sorted[1] << 8 | (long)sorted[2] << 16 | (long)sorted[3] << 24 | (long)Pair << 32);
    }
}
