using System.Numerics;
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Robots;

/// <summary>
/// Evaluates a hand: each plan's distance from a win, the unseen tiles that improve it, and the expected value over the remaining draws.
/// The strategy changes the tile counts to try a move, then restores them.
/// </summary>
sealed class Outlook
{
    // The typical number of useful tiles, indexed by the hand's distance from a win.
    static readonly double[] ForSets = [0, 6, 17, 32, 46, 58, 66, 72, 76, 80, 80, 80, 80, 80, 80, 80];
    static readonly double[] ForPongs = [0, 3.5, 7, 10, 13, 16, 20, 26, 32, 38, 44, 50, 50, 50, 50, 50];
    static readonly double[] ForPairs = [0, 3, 9, 15, 21, 27, 33, 39, 45, 45, 45, 45, 45, 45, 45, 45];

    /// <summary>
    /// How strongly speed is preferred to value. Tuned by self-play: higher gives small wins, lower gives wins too late. Against a single
    /// opponent, who draws every other tile, the faster hand wins.
    /// </summary>
    const double Hurry = 0.3,
        HurryOfTwo = 1;

    /// <summary>
    /// What a ready hand is worth when the wall runs out, in plain wins: whoever is not ready then pays those who are.
    /// </summary>
    const double ReadyAtTheEnd = 8;

    /// <summary>The chance that a hand that is not ready becomes so with one more draw.</summary>
    const double GetsReady = 0.3;

    /// <summary>The place value of each rank in a suit's counts, which are one number in base five; see <see cref="GroupTable.Missing"/>.</summary>
    static readonly int[] Powers = [1, 5, 25, 125, 625, 3125, 15625, 78125, 390625];

    readonly RoundJudge judge;
    readonly double hurry;
    readonly Dictionary<int, IReadOnlyList<Plan>> plans = [];
    readonly int[] counts = new int[Tile.Kinds];
    readonly int[] unseen = new int[Tile.Kinds];
    readonly int[] hands = new int[4];

    int wild,
        sets,
        unseenTiles;
    ulong melded,
        held;
    bool anyChow,
        anyPong;
    double draws,
        readyPays;
    IReadOnlyList<Plan> possible = [];

    public Outlook(RoundJudge judge) => (this.judge, hurry) = (judge, judge.Rules.Seats == 2 ? HurryOfTwo : Hurry);

    public void Load(SeatView view, int missingSuit)
    {
        Array.Clear(counts);
        (wild, held, unseenTiles) = (0, 0, 0);
        foreach (var cid in view.Hand.Concealed)
            Add(cid);
        for (var cid = 0; cid < Tile.Kinds; cid++)
            unseenTiles += unseen[cid] = view.Unseen[cid];
        unseenTiles = Math.Max(1, unseenTiles); // with an empty wall and open hands, everything can be seen
        draws = Math.Max(1, (double)view.WallLeft / view.Players);
        LoadMelds(view.Hand.Melds);

        if (!plans.TryGetValue(missingSuit, out possible!))
        {
            var allowed = judge.Rules.Kinds & ~judge.Rules.SetAside & ~Tile.Flowers & ~Tile.Suits[missingSuit];
            if (judge.Rules.ExtraReds > 0)
                allowed &= ~Tile.Honours;
            plans.Add(missingSuit, possible = Plan.For(judge.Rules, allowed));
        }
        readyPays =
            judge.Rules.Family == Family.Guangdong
                ? 0
                : ReadyAtTheEnd * possible[0].Value * Math.Pow(1 - GetsReady, (double)view.WallLeft / view.Players);
    }

    public void LoadMelds(IReadOnlyList<Meld> melds)
    {
        sets = 4 - melds.Count;
        (melded, anyChow, anyPong) = (0, false, false);
        foreach (var meld in melds)
        {
            foreach (var cid in meld.Cids)
                melded |= Tile.Bit(cid);
            anyChow |= meld.Kind == MeldKind.Chow;
            anyPong |= meld.Kind != MeldKind.Chow;
        }
    }

    public void Add(int cid)
    {
        if (judge.IsWild(cid))
        {
            wild++;
            return;
        }
        counts[cid]++;
        held |= Tile.Bit(cid);
    }

    public void Remove(int cid)
    {
        if (judge.IsWild(cid))
        {
            wild--;
            return;
        }
        if (--counts[cid] == 0)
            held &= ~Tile.Bit(cid);
    }

    /// <summary>The expected win of a hand of 3n + 1 tiles, as a multiple of the base point.</summary>
    public double Worth()
    {
        var best = 0.0;
        var ready = false;
        foreach (var plan in possible)
        {
            if ((melded & ~plan.Kinds) != 0 || !Allows(plan.Kind))
                continue;
            var distance = Distance(plan);
            ready |= distance == 1;
            // Skip a plan that cannot be the best even with twice the typical number of useful tiles.
            if (plan.Value * Chance(plan, distance, 2 * Usual(plan, distance)) <= best)
                continue;
            best = Math.Max(best, plan.Value * Chance(plan, distance, UsefulTiles(plan, distance)));
        }
        return ready ? best + readyPays : best;
    }

    bool Allows(PlanKind plan) =>
        plan switch
        {
            PlanKind.Pongs => !anyChow,
            PlanKind.Chows => !anyPong,
            PlanKind.Pairs => sets == 4,
            _ => true,
        };

    /// <summary>The chance to complete a plan. At each step a useful tile must come before the round ends.</summary>
    double Chance(Plan plan, int distance, double useful)
    {
        var end = hurry + 1 / draws;
        var chance = 1.0;
        for (var step = distance; step > 0; step--)
        {
            var tiles = step == distance ? useful : Usual(plan, step);
            var pace = tiles / unseenTiles * (step == 1 ? plan.LastPace : plan.Pace);
            chance *= pace / (pace + end);
        }
        return chance;
    }

    static double Usual(Plan plan, int step) =>
        plan.Kind switch
        {
            PlanKind.Pairs => ForPairs[step],
            PlanKind.Pongs => ForPongs[step],
            // A plan that allows few tile kinds has fewer useful tiles.
            _ => ForSets[step] * (1 - (1 - plan.Breadth) * Math.Min(1, (step - 1) / 4.0)),
        };

    double UsefulTiles(Plan plan, int distance)
    {
        double useful = 0;
        var own = held;
        foreach (var cid in judge.WildKinds)
            useful += unseen[cid];
        for (var left = Near(plan); left != 0; left &= left - 1)
        {
            var cid = BitOperations.TrailingZeroCount(left);
            if (unseen[cid] == 0 || judge.IsWild(cid) || counts[cid] == 4)
                continue;
            counts[cid]++;
            held |= Tile.Bit(cid);
            if (Distance(plan) < distance)
                useful += unseen[cid];
            held = own;
            counts[cid]--;
        }
        return useful;
    }

    /// <summary>The kinds that might improve the hand: neighbours of its tiles, or all the plan's kinds with a wild tile or for pairs.</summary>
    ulong Near(Plan plan)
    {
        if (wild > 0 || plan.Kind == PlanKind.Pairs)
            return plan.Kinds;
        var suited = held & Tile.Suited;
        return plan.Kinds & (held | suited << 1 | suited << 2 | suited >> 1 | suited >> 2);
    }

    /// <summary>Tiles that are missing for the plan; 0 for a complete hand.</summary>
    int Distance(Plan plan)
    {
        if (plan.Kind == PlanKind.Pairs)
            return PairsDistance(plan);
        Array.Clear(hands);
        for (var left = held & plan.Kinds; left != 0; left &= left - 1)
        {
            var cid = BitOperations.TrailingZeroCount(left);
            hands[cid / 10] += counts[cid] * Powers[cid % 10 - 1];
        }
        return Math.Max(0, Combine(plan) - wild);
    }

    int Combine(Plan plan)
    {
        Span<int> without = stackalloc int[5],
            with = stackalloc int[5];
        without.Fill(GroupTable.Never);
        with.Fill(GroupTable.Never);
        without[0] = 0;
        for (var group = 0; group < 4; group++)
        {
            if ((plan.Kinds >> 10 * group & 0x3FE) == 0)
                continue;
            // A suit with missing ranks, such as only 1 and 9, cannot form chows.
            var pongsOnly = plan.Kind == PlanKind.Pongs || group < 3 && (plan.Kinds & Tile.Suits[group + 1]) != Tile.Suits[group + 1];
            var of =
                pongsOnly ? SetsOf.Pongs
                : plan.Kind == PlanKind.Chows ? SetsOf.Chows
                : SetsOf.Any;
            var missing = (group == 3 ? GroupTable.Honours : GroupTable.Suit).Missing(hands[group], of);
            for (var all = sets; all >= 0; all--)
            {
                int plain = GroupTable.Never,
                    paired = GroupTable.Never;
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

    int PairsDistance(Plan plan)
    {
        int pairs = 0,
            kinds = 0;
        for (var left = plan.Kinds; left != 0; left &= left - 1)
        {
            var count = counts[BitOperations.TrailingZeroCount(left)];
            if (count == 0)
                continue;
            kinds += count & 1;
            pairs += count / 2;
        }
        // Each missing pair needs one tile if a single is held, otherwise two.
        pairs = Math.Min(pairs, 7);
        var missing = 7 - pairs;
        return Math.Max(0, missing + Math.Max(0, missing - kinds) - wild);
    }
}
