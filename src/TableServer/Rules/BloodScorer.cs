/*
 * Turns a winning hand into a score by finding its most valuable reading and then replaying that
 * reading's multipliers on the Score. TryScore keeps facts about the hand in fields, rates seven
 * pairs first, and then lets ReadAll offer each split into sets and a pair to Consider. Both paths
 * leave the leader in best, whose Worth serves only to compare readings. Since these fields belong
 * to the hand in progress, an instance can score only one hand at a time.
 */
using System.Numerics;
using Protocol;
using static Protocol.YakuType;
using Detail = Protocol.Bean_Desk_BaseMultiInfo;

namespace Lumora.TableServer.Rules;

/// <summary>
/// Scores the two Sichuan "blood" games: one pattern, doubled for each root (four equal tiles) and by how it was won. No wild tiles.
/// </summary>
sealed class BloodScorer(GameRules rules) : ReadingScorer, IScorer
{
    const int WithEndsEverywhere = 4,
        WithoutEnds = 2,
        WithConcealedHand = 2;

    /// <summary>What a win in the first turn is worth at least.</summary>
    const int FirstTurnWin = 32;

    static readonly ulong Generals = Tile.Ranks(2, 5, 8);

    /// <summary>One way to read the hand.</summary>
    /// <param name="Value">The pattern's own.</param>
    /// <param name="Worth">The value with all that this reading multiplies it by.</param>
    readonly record struct Reading(YakuType Pattern, int Value, int Roots, bool InPairs, bool EndsEverywhere, long Worth);

    Reading best;
    bool concealed;
    ulong natural;

    public bool TryScore(Hand hand, Holding holding, int winning, Luck luck, Score score)
    {
        // ReadPairs and Consider depend on natural and concealed, so both are set before any
        // reading.
        natural = hand.Natural;
        concealed = rules.ConcealedHand && hand.NothingClaimed;
        best = default;
        var fours = hand.FoursInSevenPairs();
        // Seven pairs must come first: ReadPairs overwrites best without comparing, while Try
        // replaces it only with something better.
        if (fours >= 0)
            ReadPairs(fours);
        ReadAll(hand, rules.Kinds);
        if (best.Pattern == None)
            return false;

        // The hand's own multipliers must match those in Worth, or the chosen reading might not be
        // the one that pays most. Luck applies to all readings alike, so Worth leaves it out. A
        // value of 2 with one root, no ends and a concealed hand gives 2 * 2 * 2 * 2 = 16 in both
        // places.
        score.Start(best.Value);
        score.Fans.Add(new(best.Pattern, best.Value));
        score.Note(nameof(Detail.BaseMulti), best.Value);
        if (best.Roots > 0)
        {
            score.Note(nameof(Detail.RootNum), best.Roots);
            score.Multiply(1 << best.Roots);
        }
        if (best.EndsEverywhere)
            score.Times(nameof(Detail.DaiYaojiu), WithEndsEverywhere);
        if (HasNoEnds(best.Pattern))
            score.Times(nameof(Detail.DuanYaojiu), WithoutEnds);
        if (concealed && !best.InPairs)
            score.Times(nameof(Detail.MenQing), WithConcealedHand);
        if (luck.HasFlag(Luck.AfterKong))
            score.Times(nameof(Detail.ExtraTileWin), rules.AfterKong);
        if (luck.HasFlag(Luck.LastTile))
            score.Times(nameof(Detail.LastTileWin), rules.LastTile);
        // A rule value of 0 counts as 1, so that it cannot wipe out the win.
        if (luck.HasFlag(Luck.RobbedKong))
            score.Times(nameof(Detail.RobKongWin), Math.Max(1, rules.RobbedKong));
        if (luck.HasFlag(Luck.DiscardAfterKong))
            score.Times(nameof(Detail.AfterOtherKongWin), 2);
        if (luck.HasFlag(Luck.LastDiscard))
            score.Times(nameof(Detail.HaidiGun), 2);
        if (luck.HasFlag(Luck.SelfDrawn))
        {
            score.Times(nameof(Detail.Tumo), rules.SelfDrawn);
            if (rules.SelfDrawnAddsOne)
                score.Plus(1);
        }
        if (rules.FirstTurnWins && (luck & (Luck.Heaven | Luck.Earth)) != 0)
        {
            score.Note(luck.HasFlag(Luck.Heaven) ? nameof(Detail.Heavenly) : nameof(Detail.Earthly), FirstTurnWin);
            // The floor lifts a win of 8 to 32 and leaves one of 64 alone. The cap follows, so it
            // limits first-turn wins too.
            score.AtLeast(FirstTurnWin);
        }
        score.Cap(rules.MaxWin);
        return true;
    }

    bool IsPure => BitOperations.PopCount(SuitsOf(natural)) == 1;
    bool IsGenerals => rules.Generals && (natural & ~Generals) == 0;

    /// <summary>
    /// Generals' hands hold only 2, 5 and 8 and would qualify every time, so their patterns are
    /// excluded from this doubling.
    /// </summary>
    bool HasNoEnds(YakuType pattern) =>
        rules.NoEnds
        && (natural & Tile.Ends) == 0
        && pattern is not (XueLiuJiangDui or XueLiuGeneralBigFish or JiangQiDui or JiangLqd or JiangShuangLqd or JiangSanLqd);

    /// <summary>
    /// One bit for each suit present: characters with bamboo give 1 | 4 = 5, two bits, so the hand
    /// is not pure.
    /// </summary>
    static uint SuitsOf(ulong kinds) =>
        ((kinds & Tile.Characters) != 0 ? 1u : 0) | ((kinds & Tile.Dots) != 0 ? 2u : 0) | ((kinds & Tile.Bamboo) != 0 ? 4u : 0);

    void ReadPairs(int fours)
    {
        // The patterns for plain, pure and generals' hands, by the number of four-of-a-kinds.
        var (plain, pure, generals) = fours switch
        {
            0 => (XueLiuSevenPairs, XueLiuYoungSeven, JiangQiDui),
            1 => (XueLiuDragonSeven, XueLiuYoungDragon, JiangLqd),
            2 => (XL_DoubleDragon, XL_YoungDoubleDragon, JiangShuangLqd),
            _ => (XL_ThreeDragon, XL_YoungThreeDragon, JiangSanLqd),
        };
        var pattern =
            IsGenerals ? generals
            : IsPure ? pure
            : plain;
        var value = rules.FanValue(pattern);
        // Roots stay 0 because the pattern was already picked by the number of fours. The
        // concealed doubling is left out here just as TryScore skips it for pairs.
        best = new(pattern, value, Roots: 0, InPairs: true, EndsEverywhere: false, HasNoEnds(pattern) ? WithoutEnds * value : value);
    }

    protected override bool Consider()
    {
        var pongs = 0;
        var ends = (Tile.Bit(Pair) & Tile.Ends) != 0;
        foreach (var set in Sets)
        {
            // Whatever is not a chow counts, so kongs are included.
            if (!Set.IsChow(set))
                pongs++;
            ends &= (Set.Kinds(set) & Tile.Ends) != 0;
        }
        var lone = pongs == 4 && Hand.Sets == 0;
        var fours = Roots();
        Try(XueLiuCommon);
        if (pongs == 4)
            Try(XueLiuAllPong);
        if (lone)
            Try(XueLiuBigFish);
        if (IsPure)
        {
            Try(XueLiuPureOneSuit);
            if (pongs == 4)
                Try(XueLiuPurePong);
            if (lone)
                Try(XueLiuPureBigFish);
            if (ends)
                Try(XueLiuQingYaojiu);
        }
        if (IsGenerals && pongs == 4)
            Try(lone ? XueLiuGeneralBigFish : XueLiuJiangDui);
        if (Hand.Kongs == 4)
            Try(IsPure ? XueLiuPureAllKong : XueLiuAllKong);

        return false;

        // The highest product counts, and of equal ones the highest pattern: what it replaces may bring in more roots.
        void Try(YakuType pattern)
        {
            var value = rules.FanValue(pattern);
            // Four kongs would be four roots, a factor of 16; these two patterns go without it and
            // must win on their own value.
            var roots = pattern is XueLiuAllKong or XueLiuPureAllKong ? 0 : fours;
            // The pure pattern that itself requires ends gets no extra factor of 4. It competes
            // with the plain pure pattern, which does.
            var withEnds = rules.EndsEverywhere && ends && pattern != XueLiuQingYaojiu;
            var worth = (long)value << roots;
            if (withEnds)
                worth *= WithEndsEverywhere;
            if (HasNoEnds(pattern))
                worth *= WithoutEnds;
            if (concealed)
                worth *= WithConcealedHand;
            // On a full tie the earlier reading stays.
            if ((worth, value).CompareTo((best.Worth, best.Value)) > 0)
                best = new(pattern, value, roots, InPairs: false, withEnds, worth);
        }
    }

    /// <summary>Counts the roots: four equal tiles, in a kong or spread over other sets.</summary>
    int Roots()
    {
        var found = 0;
        // Each pass clears the lowest set bit, so each kind is examined once. A pong of fives
        // beside a chow 5-6-7 holds 3 + 1 = 4 fives and makes a root. The kong test relies on Sets
        // beginning with the hand's melds, in the same order.
        for (var left = natural; left != 0; left &= left - 1)
        {
            var cid = BitOperations.TrailingZeroCount(left);
            var held = Pair == cid ? 2 : 0;
            for (var i = 0; i < 4; i++)
                if (Sets[i] == cid)
                    held += i < Hand.Melds.Count && Hand.Melds[i].IsKong ? 4 : 3;
                else if (Set.IsChow(Sets[i]) && Tile.IsIn(cid, Set.Kinds(Sets[i])))
                    held++;
            // A hand can also wait on a fifth copy, which never comes.
            if (held >= 4)
                found++;
        }
        return found;
    }
}
