/*
 * Works out what a winning hand is worth in the blood games by trying each way to split it and
 * keeping the best. Total turns away hands with tiles of the missing suit, asks Worth for the
 * value of each split, and then applies luck and the room's limit. Worth values a split under each
 * pattern that fits and takes the highest, so the patterns compete here and do not multiply.
 */
using Lumora.TableServer.Rules;

namespace Lumora.Rounds;

/// <summary>Judges wins of the blood games.</summary>
sealed class SlowBloodJudge(GameRules rules) : ISlowJudge
{
    public long Total(Holding hand, int winning, Luck luck)
    {
        int[] tiles = [.. hand.Concealed, winning];
        // Suits are counted from 1 in MissingSuit but from 0 in the tiles: 15 / 10 + 1 is 2, so 15
        // belongs to suit 2.
        if (tiles.Any(tile => tile / 10 + 1 == hand.MissingSuit))
            return 0;
        // No split means no win: DefaultIfEmpty supplies the 0, which the doublings below leave at
        // 0.
        long total = Split.All(hand, tiles).Select(split => Worth(split, hand)).DefaultIfEmpty().Max();
        foreach (
            var doubles in new[] { Luck.SelfDrawn, Luck.AfterKong, Luck.LastTile, Luck.RobbedKong, Luck.DiscardAfterKong, Luck.LastDiscard }
        )
            if (luck.HasFlag(doubles))
                total *= 2;
        // A minimum, applied after the doublings but before the limit: a total of 8 becomes 32,
        // while 64 stays 64.
        if (total > 0 && (luck.HasFlag(Luck.Heaven) || luck.HasFlag(Luck.Earth)))
            total = Math.Max(32, total);
        return rules.MaxWin > 0 ? Math.Min(total, rules.MaxWin) : total;
    }

    static int Worth(Split split, Holding hand)
    {
        bool IsEnd(int tile) => tile % 10 is 1 or 9;
        var tiles = split.Tiles;
        var pure = tiles.Select(tile => tile / 10).Distinct().Count() == 1;
        var generals = tiles.All(tile => tile % 10 is 2 or 5 or 8);
        var kongs = hand.Melds.Count(meld => meld.IsKong);
        // One suit and generals together still give 16 only. One suit with one four and no ends
        // gives 16 * 2 * 2 = 64. Returning here also keeps the doubling for concealed hands below
        // away from seven pairs.
        if (split.IsSevenPairs)
            // Four for seven pairs, four times that in one suit or of generals, and each four doubles.
            return (pure || generals ? 16 : 4) * (1 << split.Fours) * (tiles.Any(IsEnd) || generals ? 1 : 2);

        var ends = split.Sets.All(set => set.Any(IsEnd)) && IsEnd(split.Pair);
        // All four sets are melded, so only the pair is left in the hand.
        var lone = split.AllPongs && split.Melds == 4;
        // The flags name the extras that a value already includes, so that they are not multiplied
        // in again below. The plain win of 1 is there for every split.
        var patterns = new List<(int Value, bool Generals, bool Ends, bool Kongs)> { (1, false, false, false) };
        if (split.AllPongs)
            patterns.Add((2, false, false, false));
        if (lone)
            patterns.Add((4, false, false, false));
        if (pure)
            patterns.Add(
                (
                    lone ? 16
                    : split.AllPongs ? 8
                    : 4,
                    false,
                    false,
                    false
                )
            );
        if (pure && ends)
            patterns.Add((16, false, true, false));
        if (generals && split.AllPongs)
            patterns.Add((lone ? 16 : 8, true, false, false));
        if (kongs == 4)
            patterns.Add((pure ? 256 : 64, false, false, true));

        // Each pattern gets its own extras before they are compared, because a lower value with
        // more extras can beat a higher one.
        return patterns.Max(pattern =>
        {
            var worth = pattern.Value;
            if (!pattern.Kongs)
                worth <<= tiles
                    .Concat(hand.Melds.Where(meld => meld.IsKong).Select(meld => meld.Cid))
                    .CountBy(tile => tile)
                    .Count(group => group.Value >= 4);
            if (ends && !pattern.Ends)
                worth *= 4;
            if (!tiles.Any(IsEnd) && !pattern.Generals)
                worth *= 2;
            // Also holds for a hand without any melds.
            if (hand.Melds.All(meld => meld.Kind == MeldKind.ConcealedKong))
                worth *= 2;
            return worth;
        });
    }
}
