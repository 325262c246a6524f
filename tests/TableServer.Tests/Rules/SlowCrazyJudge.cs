/*
 * Prices a finished hand by brute force: Best goes through every split of the tiles, has Worth
 * price each, keeps the highest and applies the doublings that hold for the whole hand. For one
 * split, Found lists the ids of the patterns that fit, without asking whether the rules use them
 * or one covers another. Worth then drops the unused and the covered ones, multiplies the rest and
 * doubles for each root. The pattern table depends on the rules alone, so calls to Best do not
 * affect each other.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Tests.Rules;

/// <summary>A simple reference implementation of the crazy patterns, for hands without wild tiles.</summary>
sealed class SlowCrazyJudge(GameRules rules)
{
    /// <summary>
    /// Holds only patterns valued above 0, so no factor can turn a product in Worth into 0, and a
    /// lookup here also tells whether the rules use a pattern.
    /// </summary>
    readonly Dictionary<int, Pattern> fans = Pattern
        .All.Where(pattern => rules.FanValue(pattern.Id) > 0)
        .ToDictionary(pattern => pattern.Id);

    /// <summary>
    /// Gives 0 when nothing fits. The fixed factor 2 for having no wild tile limits it to such
    /// hands. If the best split is worth 6, a discard after a claimed pong pays 6 * 2 = 12, and a
    /// self-drawn hand with nothing claimed 6 * 2 * 2 * 2 = 48.
    /// </summary>
    public long Best(Holding hand, int winning, bool selfDrawn)
    {
        int[] tiles = [.. hand.Concealed, winning];
        var best = Split.All(hand, tiles).Select(split => Worth(split, hand, winning, selfDrawn)).DefaultIfEmpty().Max();
        // Orphans do not split into sets, so the tiles are matched directly: 14 tiles of 13 kinds
        // leave exactly one pair. A self-draw doubles here and again below: 64 * 2 * 8 = 1024,
        // against 64 * 4 = 256 on a discard.
        if (fans.ContainsKey(23) && tiles.Length == 14 && tiles.Distinct().Count() == 13 && tiles.All(IsEnd))
            best = Math.Max(best, 64 * (selfDrawn ? 2 : 1));
        if (best == 0)
            return 0;
        var concealed = hand.Melds.All(meld => meld.Kind == MeldKind.ConcealedKong);
        return best * 2 * (selfDrawn ? 2 : 1) * (concealed ? 2 : 1); // no wild tile, self-drawn, nothing claimed
    }

    long Worth(Split split, Holding hand, int winning, bool selfDrawn)
    {
        // Unused patterns go first, so that they cannot silence one that the rules do value.
        var found = Found(split, hand, winning, selfDrawn).Where(fan => fans.ContainsKey(fan.Id)).ToList();
        var silent = found.SelectMany(fan => fans[fan.Id].Replaces).ToHashSet();
        // Starting at 1 keeps a split without patterns (1) apart from a hand without splits (0).
        var worth = 1L;
        foreach (var (id, count) in found)
            for (var i = 0; i < count && !silent.Contains(id); i++)
                worth *= rules.FanValue(id);
        return worth << Roots(split, hand);
    }

    /// <summary>
    /// Each root doubles the worth: two turn 6 into 24. Four of a kind outside a kong is a root,
    /// such as 5 5 5 beside 4 5 6; kongs add to the number only in categories 35 and 36. Fours in
    /// seven pairs choose the pattern id in Found instead.
    /// </summary>
    int Roots(Split split, Holding hand)
    {
        var konged = hand.Melds.Where(meld => meld.IsKong).Select(meld => meld.Cid).ToArray();
        if (split.IsSevenPairs || konged.Length == 4)
            return 0;
        return split.Tiles.CountBy(tile => tile).Count(group => group.Value == 4 && !konged.Contains(group.Key))
            + (rules.Category is 35 or 36 ? konged.Length : 0);
    }

    static bool IsEnd(int tile) => tile > 30 || tile % 10 is 1 or 9;

    static int Suit(int tile) => tile / 10;

    IEnumerable<(int Id, int Count)> Found(Split split, Holding hand, int winning, bool selfDrawn)
    {
        var found = new List<(int, int)>();
        void If(bool holds, int id, int count = 1)
        {
            if (holds)
                found.Add((id, count));
        }

        int[] tiles = split.Tiles,
            suited = [.. tiles.Where(tile => tile < 30)];
        int[][] pongs = [.. split.Pongs],
            chows = [.. split.Chows];
        var kongs = hand.Melds.Count(meld => meld.IsKong);
        var hidden = hand.Melds.Count(meld => meld.Kind == MeldKind.ConcealedKong);
        bool Only(params int[] ranks) => tiles.All(tile => tile < 30 && ranks.Contains(tile % 10));
        bool Among(params int[] kinds) => tiles.All(kinds.Contains);

        If(split.AllPongs, 34);
        If(split.AllPongs && split.Melds == 4, 37);
        If(kongs == 2 && hidden < 2, 112);
        If(kongs == 2 && hidden == 2, 114);
        If(kongs == 3, 104);
        If(kongs == 4, 46);

        // A discard finishes a pong, unless the tile is needed elsewhere in the hand as well.
        var own = split.Sets.Skip(split.Melds).ToArray();
        // Claimed melds must come first in Sets for the Skip above to leave the concealed ones. If
        // a discarded 5 completes 5 5 5 and 5 6 7, it can belong to the chow, so the pong still
        // counts as concealed.
        var elsewhere = split.Pair == winning || own.Count(set => set.Contains(winning)) > 1;
        var concealed = hidden + own.Count(set => set[0] == set[1] && (selfDrawn || set[0] != winning || elsewhere));
        If(concealed == 2, 111);
        If(concealed == 3, 91);
        If(concealed == 4, 107);

        if (split.IsSevenPairs)
        {
            found.Add(
                (
                    split.Fours switch
                    {
                        0 => 36,
                        1 => 38,
                        2 => 67,
                        _ => 68,
                    },
                    1
                )
            );
            var kinds = tiles.Distinct().Order().ToArray();
            If(Only(2, 5, 8), 71);
            If(kinds.Length == 7 && kinds[6] < 30 && kinds[6] - kinds[0] == 6 && Suit(kinds[0]) == Suit(kinds[6]), 110);
            If(kinds.Length == 7 && kinds[0] > 30, 151);
        }
        // Ticks the tiles off against 1112345678999 in the first tile's suit. Remove fails for a
        // tile with no match left, so 14 tiles against 13 places leave exactly one over when every
        // place is filled.
        var nine = new[] { 1, 1, 1, 2, 3, 4, 5, 6, 7, 8, 9, 9, 9 }.Select(rank => tiles[0] / 10 * 10 + rank).ToList();
        If(
            hand.Melds.Count == 0
                && tiles.Length == 14
                && tiles.Select(Suit).Distinct().Count() == 1
                && tiles[0] < 30
                && tiles.Count(tile => !nine.Remove(tile)) == 1,
            55
        );

        var ranks = pongs.Where(set => set[0] < 30).GroupBy(set => set[0] % 10, set => Suit(set[0])).ToArray();
        If(ranks.Any(suits => suits.Distinct().Count() == 2), 83);
        If(ranks.Any(suits => suits.Distinct().Count() == 3), fans.ContainsKey(92) ? 92 : 83);
        var rows = new HashSet<int>();
        // Tries each choice of pongs, since one of four may not belong to the row: 2, 13, 24 and
        // 27 hold the ranks 2 3 4 in three suits, which is id 87.
        foreach (var row in Subsets([.. pongs.Where(set => set[0] < 30).Select(set => set[0])]))
        {
            var order = row.Select(tile => tile % 10).Order().ToArray();
            if (order.Length < 3 || order.Where((rank, i) => rank != order[0] + i).Any())
                continue;
            rows.Add(
                (order.Length, row.Select(Suit).Distinct().Count()) switch
                {
                    (4, 1) => 106,
                    (4, 2) => 130,
                    (4, _) => 145,
                    (_, 1) => 101,
                    (_, 2) => 129,
                    _ => 87,
                }
            );
        }
        // A row of four contains rows of three, so only the first id in this order that the rules
        // use is added.
        If(true, new[] { 106, 130, 145, 101, 129, 87 }.FirstOrDefault(id => rows.Contains(id) && fans.ContainsKey(id)));

        If(split.AllPongs && Only(2, 4, 6, 8), 99);
        If(split.AllPongs && Only(2, 5, 8), 40);
        var dragons = split.PongsAmong(35, 36, 37);
        If(dragons == 1, 115);
        If(dragons == 2, 113);
        If(dragons == 2 && split.Pair >= 35, 10);
        If(dragons == 3, 14);
        If(split.PongsAmong(32, 34) == 2, 148);
        If(split.PongsAmong(31, 33) == 2, 149);
        If(split.PongsAmong(33, 34) == 2, 150);
        If(split.PongsAmong(31, 32) == 2, 153);
        var winds = split.PongsAmong(31, 32, 33, 34);
        If(winds == 3, 102);
        If(winds == 3 && split.Pair is >= 31 and <= 34, 11);
        If(winds == 4, 15);
        If(winds == 1 && split.PongsAmong(15, 37, 11) == 3, 135);

        var starts = chows.Select(set => set[0]).ToArray();
        If(true, 124, starts.CountBy(start => start).Sum(group => group.Value / 2));
        // Matches equal chows between each two suits: starts 2, 2, 12 give min(2, 1) = 1, and
        // starts 2, 12, 22 give 3, one for each pair of suits.
        If(
            true,
            81,
            (
                from rank in Enumerable.Range(1, 7)
                from pair in new[] { (0, 10), (0, 20), (10, 20) }
                select Math.Min(starts.Count(start => start == rank + pair.Item1), starts.Count(start => start == rank + pair.Item2))
            ).Sum()
        );
        // Answers yes or no, so two such rows still count once. Rows(2, 4) finds starts 11, 13,
        // 15, that is 123 345 567 in one suit.
        bool Rows(params int[] steps) =>
            starts.Any(start => steps.All(step => starts.Contains(start + step) && Suit(start) == Suit(start + step)));
        bool Dragon(int suit, params int[] firsts) => firsts.All(rank => starts.Contains(10 * suit + rank));
        If(Rows(3), 80);
        If(Enumerable.Range(0, 3).Any(suit => Dragon(suit, 1, 7)), 79);
        If(Rows(1, 2) || Rows(2, 4), 94);
        If(Enumerable.Range(0, 3).Any(suit => Dragon(suit, 1, 4, 7)), 100);
        If(Rows(1, 2, 3) || Rows(2, 4, 6), 105);
        // Sets are turned into text because arrays compare by reference. The test below then fits
        // 2 3 4 and 7 7 7 held in both of two suits.
        var bySuit = split
            .Sets.Where(set => set[0] < 30)
            .GroupBy(set => Suit(set[0]), set => string.Join(' ', set.Select(tile => tile % 10)))
            .ToArray();
        If(bySuit.Length == 2 && bySuit.All(group => group.Count() == 2) && bySuit[0].Order().SequenceEqual(bySuit[1].Order()), 131);
        // The length test has to come first, as Min throws on an empty array. Starts 11, 11, 17,
        // 17 with a pair of 15 fit.
        If(
            starts.Length == 4
                && starts.Min() is var one
                && one % 10 == 1
                && starts.Order().SequenceEqual([one, one, one + 6, one + 6])
                && split.Pair == one + 4,
            108
        );

        var suits = suited.Select(Suit).Distinct().Count();
        var honours = suited.Length < tiles.Length;
        If(suits == 2, 77);
        If(!honours, 78);
        If(suits == 1 && honours, 5);
        If(suits == 1 && !honours, 35);
        If(suits == 0, 16);
        If(suits == 3 && tiles.Any(tile => tile is > 30 and < 35) && tiles.Any(tile => tile >= 35), 86);
        If(!tiles.Any(IsEnd), 82);
        // All is true of an empty list, so seven pairs are ruled out explicitly rather than left
        // to the test on sets.
        If(!split.IsSevenPairs && split.Sets.All(set => set.Any(IsEnd)) && IsEnd(split.Pair), 85);
        If(tiles.All(IsEnd) && honours && suits > 0, 13);
        If(tiles.All(IsEnd) && !honours, 42);
        If(
            !split.IsSevenPairs
                && split.Sets.All(set => set.Any(tile => tile < 30 && tile % 10 == 5))
                && split.Pair < 30
                && split.Pair % 10 == 5,
            93
        );
        If(Only(1, 2, 3, 4), 89);
        If(Only(6, 7, 8, 9), 90);
        If(Only(1, 2, 3), 96);
        If(Only(4, 5, 6), 97);
        If(Only(7, 8, 9), 98);
        If(Only(2, 4, 6, 8), 121);
        If(Only(1, 3, 5, 7, 9), 122);
        If(honours && suits > 0 && suited.All(tile => tile % 2 == 0), 128);
        If(honours && suits > 0 && suited.All(tile => tile % 10 % 2 == 1), 127);
        If(Among(11, 12, 13, 14, 15, 18, 19, 22, 24, 25, 26, 28, 29, 37), 119);
        If(Among(22, 23, 24, 26, 28, 36), 109);

        If(selfDrawn && hidden == hand.Melds.Count, 120);
        // A middle wait is 4 6 finished by 5; an edge wait is 1 2 finished by 3, or 8 9 by 7.
        // Where both readings fit, the middle one is taken.
        var middle = own.Any(set => set[0] != set[1] && set[1] == winning);
        var edge = own.Any(set => set[0] != set[1] && (set[2] == winning && winning % 10 == 3 || set[0] == winning && winning % 10 == 7));
        If((middle || edge) && IsOnlyWait(hand, winning), middle ? 125 : 126);
        return found;
    }

    /// <summary>
    /// Puts each other kind in the winning tile's place and fails once one completes the hand,
    /// seven pairs aside. Holding 1 2 3 4 5 with the rest complete, 3 fills an edge (123 345), but
    /// 6 wins too (123 456), so 3 is not the only wait.
    /// </summary>
    bool IsOnlyWait(Holding hand, int winning) =>
        Tile.Each(rules.Kinds)
            .Where(cid => cid < 41 && (rules.Category < 35 || cid < 30))
            .All(cid => cid == winning || !Split.All(hand, [.. hand.Concealed, cid]).Any(split => !split.IsSevenPairs));

    /// <summary>
    /// Bit i of the mask decides whether item i is taken: mask 5, binary 101, picks the first and
    /// third. Mask 0 gives an empty set, which the caller skips as too short.
    /// </summary>
    static IEnumerable<int[]> Subsets(int[] items) =>
        Enumerable.Range(0, 1 << items.Length).Select(mask => items.Where((_, i) => (mask >> i & 1) != 0).ToArray());
}
