/*
 * Scores a mahjong hand against the goals of a level, so that a simulated person can pick a
 * discard or weigh a claim. The goals are turned once into plans, each a hand form with a bit mask
 * of allowed tile kinds. BestDiscard takes out each held kind in turn and has Worth score the
 * rest; Worth takes the best plan that the melds allow, measured by Distance, then adjusts for
 * missing claims. Tile counts are changed in place during a trial and restored afterwards.
 */
using System.Numerics;
using Lumora.TableServer.Robots;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.Rounds;

/// <summary>How a person sees his hand in a level: the hands that would reach its goals, and how far away they are.</summary>
/// <param name="unseen">How many tiles of each kind he has not seen.</param>
sealed class LevelAims(Skill skill, Bean_Desk_LevelCondition goals, Random chance, Func<IReadOnlyList<int>> unseen)
{
    /// <summary>
    /// Place values in base 5, one digit for each rank, since a count runs from 0 to 4. Two tiles
    /// of rank 1 and one of rank 3 give 2 * 1 + 1 * 25 = 27.
    /// </summary>
    static readonly int[] Powers = [1, 5, 25, 125, 625, 3125, 15625, 78125, 390625];

    enum Form
    {
        Sets,
        Pongs,
        Chows,
        Pairs,
    }

    readonly (Form Form, ulong Kinds)[] plans = [.. PlansFor(goals)];

    /// <summary>
    /// Looks at the first plan alone, so the order in which PlansFor lists the forms matters here.
    /// </summary>
    public bool WantsPairs => plans[0].Form == Form.Pairs;

    /// <summary>How many claims the goals still ask for.</summary>
    public int Missing(List<Meld> melds) =>
        Math.Max(0, goals.Chi - melds.Count(meld => meld.Kind == MeldKind.Chow))
        + Math.Max(0, goals.Peng - melds.Count(meld => meld.Kind is MeldKind.Pong or MeldKind.AddedKong))
        + Math.Max(0, goals.Gang - melds.Count(meld => meld.IsKong));

    static IEnumerable<(Form, ulong)> PlansFor(Bean_Desk_LevelCondition goals)
    {
        ulong[] kinds = [Tile.Suited | Tile.Honours];
        if (goals.Que > 0)
            kinds = [.. Tile.Suits[1..].Select(suit => (Tile.Suited | Tile.Honours) & ~suit)];
        if (goals.Wuzi > 0)
            kinds = [.. kinds.Select(all => all & Tile.Suited)];
        ulong[] mixed = [.. Tile.Suits[1..].Select(suit => suit | Tile.Honours)],
            pure = [.. Tile.Suits[1..]];
        // Crosses the suit masks with the base masks. When a suit is to be dropped, a pure suit
        // meets two masks that contain it and gives the same plan twice, hence Distinct.
        IEnumerable<(Form, ulong)> All(Form form, IEnumerable<ulong> suits) =>
            suits.SelectMany(_ => kinds, (suit, all) => (form, suit & all)).Distinct();
        ulong[] any = [ulong.MaxValue];
        var pairs = goals.Chi + goals.Peng + goals.Gang == 0;
        switch ((YakuType)goals.Fan)
        {
            case YakuType.PingHu:
                return All(Form.Chows, any);
            case YakuType.PengHu:
                return All(Form.Pongs, any);
            case YakuType.HunYiShe:
                return All(Form.Sets, mixed).Concat(All(Form.Pairs, mixed));
            case YakuType.QiXiaoDui:
                return All(Form.Pairs, any);
            case YakuType.QingYiShe:
                return All(Form.Sets, pure).Concat(All(Form.Pairs, pure));
        }
        if (goals.HuPoint > 8)
            return All(Form.Pongs, pure).Concat(All(Form.Pairs, pure));
        if (goals.HuPoint > 4)
            return All(Form.Sets, pure).Concat(All(Form.Pongs, mixed));
        if (goals.HuPoint > 2)
            return All(Form.Pongs, any).Concat(All(Form.Sets, mixed)).Concat(All(Form.Pairs, any));
        if (goals.HuPoint > 1)
            return All(Form.Chows, any).Concat(All(Form.Pongs, any)).Concat(All(Form.Sets, mixed)).Concat(All(Form.Pairs, any));
        return pairs ? All(Form.Sets, any).Concat(All(Form.Pairs, any)) : All(Form.Sets, any);
    }

    /// <summary>The pairs of own tiles that make a chow with this one.</summary>
    public static List<int[]> Rows(int[] counts, int cid)
    {
        var rows = new List<int[]>();
        // Slots 10, 20 and 30 hold no tile, so no row crosses into another suit. Honours are not
        // ruled out here, so the caller must ask about a suited tile.
        foreach (var (first, second) in (ReadOnlySpan<(int, int)>)[(-2, -1), (-1, 1), (1, 2)])
            if (cid + first > 0 && counts[cid + first] > 0 && counts[cid + second] > 0)
                rows.Add([cid + first, cid + second]);
        return rows;
    }

    public (int Cid, double Worth) BestDiscard(int[] counts, List<Meld> melds)
    {
        var best = (Cid: 0, Worth: double.MinValue);
        var lapse = chance.NextDouble() < skill.Lapse;
        for (var cid = 1; cid < Tile.Kinds; cid++)
        {
            if (counts[cid] == 0)
                continue;
            counts[cid]--;
            // Not looking closely: the tile with the least company goes.
            var worth = lapse ? -Company(counts, cid) : Worth(counts, melds);
            counts[cid]++;
            if (worth > best.Worth)
                best = (cid, worth);
        }
        // After a lapse the lowest possible worth is returned, so a claim scored this way loses
        // against passing.
        return lapse ? (best.Cid, double.MinValue) : best;
    }

    static double Company(int[] counts, int cid)
    {
        double company = 4 * counts[cid];
        if (!Tile.IsSuited(cid))
            return company;
        foreach (var (step, worth) in (ReadOnlySpan<(int, int)>)[(-2, 1), (-1, 3), (1, 3), (2, 1)])
            if (cid + step > 0 && Tile.IsSuited(cid + step) && Tile.SuitOf(cid + step) == Tile.SuitOf(cid) && counts[cid + step] > 0)
                company += worth;
        return company;
    }

    /// <summary>Ten points for each tile that is nearer to the plan; what else there is decides between equals.</summary>
    public double Worth(int[] counts, List<Meld> melds)
    {
        // Stays at -300 when no plan fits the melds, which is below the -150 that the largest
        // distance, 15, can give.
        var best = -300.0;
        foreach (var (form, kinds) in plans)
        {
            if (!Allows(form, kinds, melds))
                continue;
            var distance = Distance(form, kinds, counts, 4 - melds.Count);
            var worth = -10.0 * distance;
            // What is added below is at most 9.9, so this plan can no longer beat the best.
            // Staying under 10 also keeps one tile nearer worth more than any such bonus.
            if (worth + 9.9 <= best)
                continue;
            // Everybody but a weak player looks for the wait with the most tiles once his hand is ready.
            if (skill.Counts || distance <= 1 && skill != Skill.Weak)
            {
                var (useful, left) = (0, unseen());
                // Each turn clears the lowest set bit. A kind counts with its unseen copies if
                // drawing one shortens the distance.
                for (var more = kinds & (Tile.Suited | Tile.Honours); more != 0; more &= more - 1)
                {
                    var cid = BitOperations.TrailingZeroCount(more);
                    if (left[cid] == 0 || counts[cid] == 4)
                        continue;
                    counts[cid]++;
                    if (Distance(form, kinds, counts, 4 - melds.Count) < distance)
                        useful += left[cid];
                    counts[cid]--;
                }
                // Grows with the useful tiles but stays below 9.9: 20 of them give 4.95. A
                // complete hand gets the full 9.9.
                worth += distance == 0 ? 9.9 : 9.9 * useful / (useful + 20.0);
            }
            else
            {
                var company = 0.0;
                for (var cid = 1; cid < Tile.Kinds; cid++)
                    if (counts[cid] > 0 && Tile.IsIn(cid, kinds))
                    {
                        counts[cid]--;
                        company += Company(counts, cid);
                        counts[cid]++;
                    }
                worth += 9.9 * company / (company + 60);
            }
            best = Math.Max(best, worth);
        }
        // Claims that are still missing come first: they need pairs for pongs and neighbours for chows.
        var pongs = Math.Max(0, goals.Peng - melds.Count(meld => meld.Kind is MeldKind.Pong or MeldKind.AddedKong));
        var chows = Math.Max(0, goals.Chi - melds.Count(meld => meld.Kind == MeldKind.Chow));
        if (pongs + chows + Math.Max(0, goals.Gang - melds.Count(meld => meld.IsKong)) == 0)
            return best;
        // A missing pong or chow costs as much as four tiles of distance, and material for it wins
        // part of that back: one missing pong with two pairs in hand gives -40 + 16 = -24.
        best -= 40 * (pongs + chows);
        if (pongs > 0)
            best += 8 * Math.Min(pongs + 2, counts.Count(count => count is 2 or 3));
        if (chows > 0)
        {
            var open = 0;
            // Counts a kind once if the next kind or the one after it is held too. The rank limit
            // lets 7 and 9 count but keeps a 9 from joining the 1 of the next suit.
            for (var cid = 1; cid < 29; cid++)
                if (counts[cid] > 0 && (counts[cid + 1] > 0 || cid < 28 && counts[cid + 2] > 0 && Tile.RankOf(cid) < 8))
                    open++;
            best += 4 * Math.Min(chows + 2, open);
        }
        if (goals.Gang > melds.Count(meld => meld.IsKong))
            best += 6 * counts.Count(count => count >= 3) + 2 * counts.Count(count => count == 2);
        return best;
    }

    /// <summary>
    /// Melds can't be taken back, so one with a kind or shape outside the plan rules the plan out;
    /// pairs allow no meld.
    /// </summary>
    static bool Allows(Form form, ulong kinds, List<Meld> melds) =>
        melds.TrueForAll(meld => meld.Cids.All(cid => Tile.IsIn(cid, kinds)))
        && form switch
        {
            Form.Pongs => !melds.Exists(meld => meld.Kind == MeldKind.Chow),
            Form.Chows => melds.TrueForAll(meld => meld.Kind == MeldKind.Chow),
            Form.Pairs => melds.Count == 0,
            _ => true,
        };

    static int Distance(Form form, ulong kinds, int[] counts, int sets)
    {
        if (form == Form.Pairs)
        {
            int pairs = 0,
                single = 0;
            for (var cid = 1; cid < Tile.Kinds; cid++)
                if (Tile.IsIn(cid, kinds))
                    (pairs, single) = (pairs + counts[cid] / 2, single + counts[cid] % 2);
            pairs = Math.Min(pairs, 7);
            // Five pairs and three single kinds lack 2 tiles. With only one single kind it is 3,
            // as the seventh pair must start from nothing.
            return 7 - pairs + Math.Max(0, 7 - pairs - single);
        }
        // The fewest missing tiles for each number of sets, without and with the pair, over the
        // groups handled so far; 15 stands for not reachable.
        Span<int> without = [0, 15, 15, 15, 15],
            with = [15, 15, 15, 15, 15];
        for (var group = 0; group < 4; group++)
        {
            if ((kinds >> 10 * group & 0x3FE) == 0)
                continue;
            var hand = 0;
            for (var rank = 1; rank <= (group == 3 ? 7 : 9); rank++)
                hand += Math.Min(4, counts[10 * group + rank]) * Powers[rank - 1];
            var of =
                form == Form.Pongs ? SetsOf.Pongs
                : form == Form.Chows ? SetsOf.Chows
                : SetsOf.Any;
            var missing = (group == 3 ? GroupTable.Honours : GroupTable.Suit).Missing(hand, of);
            // Counts down because the arrays are updated in place: the lower entries must still be
            // those from before this group, or its tiles would be used twice.
            for (var all = sets; all >= 0; all--)
            {
                int plain = 15,
                    paired = 15;
                for (var own = 0; own <= all; own++)
                {
                    var alone = GroupTable.At(missing, own, false);
                    plain = Math.Min(plain, without[all - own] + alone);
                    paired = Math.Min(paired, Math.Min(with[all - own] + alone, without[all - own] + GroupTable.At(missing, own, true)));
                }
                without[all] = plain;
                with[all] = paired;
            }
        }
        return with[sets];
    }
}
