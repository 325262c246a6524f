using System.Numerics;

namespace Lumora.TableServer.Rules;

/// <summary>Answers whether concealed tiles can be read as sets and a pair under a condition. Wild tiles fill the gaps.</summary>
static class Shape
{
    /// <summary>
    /// True when the tiles make <paramref name="sets"/> sets and, if asked, a pair, all of <paramref name="kinds"/>.
    /// The caller sees to it that the number of tiles is right. <paramref name="counts"/> comes back unchanged.
    /// </summary>
    public static bool Fits(byte[] counts, ulong present, int wild, int sets, bool pair, ulong kinds, SetsOf of = SetsOf.Any)
    {
        if (present == 0)
            return kinds != 0;
        if ((present & ~kinds) != 0)
            return false;

        // The lowest natural tile belongs to the pair, to a pong, or to one of three chows. Natural tiles are always
        // used before wild ones: swapping the two leads to the same reading.
        var low = BitOperations.TrailingZeroCount(present);
        int have = counts[low];

        if (of != SetsOf.Chows && sets > 0 && have + wild >= 3 && FitsWithout(Math.Min(have, 3), 3, sets - 1, pair))
            return true;
        if (pair && have + wild >= 2 && FitsWithout(Math.Min(have, 2), 2, sets, false))
            return true;
        if (of == SetsOf.Pongs || sets == 0 || !Tile.IsSuited(low))
            return false;

        var rank = Tile.RankOf(low);
        for (var first = Math.Max(low - 2, low - rank + 1); first <= low && Tile.RankOf(first) <= 7; first++)
        {
            var chow = Tile.Chow(first);
            if ((chow & ~kinds) != 0)
                continue;
            var taken = chow & present;
            var gaps = 3 - BitOperations.PopCount(taken);
            if (gaps > wild)
                continue;
            var rest = present;
            for (var cid = first; cid < first + 3; cid++)
                if (Tile.IsIn(cid, taken))
                    Take(counts, ref rest, cid, 1);
            var fits = Fits(counts, rest, wild - gaps, sets - 1, pair, kinds, of);
            for (var cid = first; cid < first + 3; cid++)
                if (Tile.IsIn(cid, taken))
                    Put(counts, ref rest, cid, 1);
            if (fits)
                return true;
        }
        return false;

        bool FitsWithout(int natural, int size, int setsLeft, bool pairLeft)
        {
            var rest = present;
            Take(counts, ref rest, low, natural);
            var fits = Fits(counts, rest, wild - (size - natural), setsLeft, pairLeft, kinds, of);
            Put(counts, ref rest, low, natural);
            return fits;
        }
    }

    /// <summary>
    /// The same with some sets given: pongs of each kind in <paramref name="pongs"/> and, unless 0, the pair.
    /// Melds are counted too.
    /// </summary>
    public static bool Reads(Hand hand, ulong kinds, SetsOf of, ulong pongs = 0, int pairOf = 0)
    {
        if ((hand.Melded & ~kinds) != 0 || ((pongs | (pairOf > 0 ? Tile.Bit(pairOf) : 0)) & ~kinds) != 0)
            return false;
        if (of == SetsOf.Pongs && hand.Chows > 0 || of == SetsOf.Chows && hand.Chows < hand.Melds.Count)
            return false;

        // Only honours are required as pongs, and they never form chows, so any melded one is already a pong.
        pongs &= ~hand.Melded;
        var sets = hand.Sets - BitOperations.PopCount(pongs);
        if (sets < 0)
            return false;
        if (pongs == 0 && pairOf == 0)
            return Fits(hand.Counts, hand.Concealed, hand.Wild, sets, true, kinds, of);

        Span<byte> kept = stackalloc byte[Tile.Kinds];
        hand.Counts.CopyTo(kept);
        var (present, wild) = (hand.Concealed, hand.Wild);
        for (var left = pongs; left != 0; left &= left - 1)
            Give(BitOperations.TrailingZeroCount(left), 3);
        if (pairOf > 0)
            Give(pairOf, 2);
        var reads = wild >= 0 && Fits(hand.Counts, present, wild, sets, pairOf == 0, kinds, of);
        kept.CopyTo(hand.Counts);
        return reads;

        void Give(int cid, int size)
        {
            var natural = Math.Min((int)hand.Counts[cid], size);
            if (natural > 0)
                Take(hand.Counts, ref present, cid, natural);
            wild -= size - natural;
        }
    }

    static void Take(byte[] counts, ref ulong present, int cid, int number)
    {
        counts[cid] -= (byte)number;
        if (counts[cid] == 0)
            present &= ~Tile.Bit(cid);
    }

    static void Put(byte[] counts, ref ulong present, int cid, int number)
    {
        counts[cid] += (byte)number;
        present |= Tile.Bit(cid);
    }
}
