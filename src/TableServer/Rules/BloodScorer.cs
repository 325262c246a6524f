using System.Numerics;
using Protocol;
using static Protocol.YakuType;

namespace Lumora.TableServer.Rules;

/// <summary>
/// Scores the two Sichuan "blood" games: one pattern, doubled for each root (four equal tiles) and by how it was won. No wild tiles.
/// </summary>
sealed class BloodScorer(GameRules rules) : ReadingScorer, IScorer
{
    static readonly ulong Generals = Tile.Ranks(2, 5, 8);

    // The best reading so far.
    YakuType pattern;
    int value,
        roots;
    bool inPairs,
        endsEverywhere,
        concealed;
    long weight;
    ulong natural;

    public bool TryScore(Hand hand, Holding holding, int winning, Luck luck, Score score)
    {
        natural = hand.Natural;
        concealed = rules.ConcealedHand && hand.NothingClaimed;
        (pattern, value, roots, inPairs, endsEverywhere, weight) = (None, 0, 0, false, false, 0);
        var fours = hand.FoursInSevenPairs();
        if (fours >= 0)
            SeePairs(fours);
        ReadAll(hand, rules.Kinds);
        if (pattern == None)
            return false;

        score.Start(value);
        score.Fans.Add(new(pattern, value));
        score.Note("BaseMulti", value);
        if (roots > 0)
        {
            score.Note("RootNum", roots);
            score.Multiply(1 << roots);
        }
        if (endsEverywhere)
            score.Times("DaiYaojiu", 4);
        if (HasNoEnds(pattern))
            score.Times("DuanYaojiu", 2);
        if (concealed && !inPairs)
            score.Times("MenQing", 2);
        if (luck.HasFlag(Luck.AfterKong))
            score.Times("ExtraTileWin", rules.AfterKong);
        if (luck.HasFlag(Luck.LastTile))
            score.Times("LastTileWin", rules.LastTile);
        if (luck.HasFlag(Luck.RobbedKong))
            score.Times("RobKongWin", Math.Max(1, rules.RobbedKong));
        if (luck.HasFlag(Luck.DiscardAfterKong))
            score.Times("AfterOtherKongWin", 2);
        if (luck.HasFlag(Luck.LastDiscard))
            score.Times("HaidiGun", 2);
        if (luck.HasFlag(Luck.SelfDrawn))
        {
            score.Times("Tumo", rules.SelfDrawn);
            if (rules.SelfDrawnAddsOne)
                score.Plus(1);
        }
        if (rules.FirstTurnWins && (luck & (Luck.Heaven | Luck.Earth)) != 0)
        {
            score.Note(luck.HasFlag(Luck.Heaven) ? "Heavenly" : "Earthly", 32);
            score.AtLeast(32);
        }
        score.Cap(rules.MaxWin);
        return true;
    }

    bool IsPure => BitOperations.PopCount(SuitsOf(natural)) == 1;
    bool IsGenerals => rules.Generals && (natural & ~Generals) == 0;

    bool HasNoEnds(YakuType pattern) =>
        rules.NoEnds
        && (natural & Tile.Ends) == 0
        && pattern is not (XueLiuJiangDui or XueLiuGeneralBigFish or JiangQiDui or JiangLqd or JiangShuangLqd or JiangSanLqd);

    static uint SuitsOf(ulong kinds) =>
        ((kinds & Tile.Characters) != 0 ? 1u : 0) | ((kinds & Tile.Dots) != 0 ? 2u : 0) | ((kinds & Tile.Bamboo) != 0 ? 4u : 0);

    void SeePairs(int fours)
    {
        // The patterns for plain, pure and generals' hands, by the number of four-of-a-kinds.
        var (plain, pure, generals) = fours switch
        {
            0 => (XueLiuSevenPairs, XueLiuYoungSeven, JiangQiDui),
            1 => (XueLiuDragonSeven, XueLiuYoungDragon, JiangLqd),
            2 => (XL_DoubleDragon, XL_YoungDoubleDragon, JiangShuangLqd),
            _ => (XL_ThreeDragon, XL_YoungThreeDragon, JiangSanLqd),
        };
        pattern =
            IsGenerals ? generals
            : IsPure ? pure
            : plain;
        value = rules.FanValue(pattern);
        (weight, inPairs) = (HasNoEnds(pattern) ? 2 * value : value, true);
    }

    protected override bool See()
    {
        var pongs = 0;
        var ends = (Tile.Bit(Pair) & Tile.Ends) != 0;
        foreach (var set in Sets)
        {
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
        void Try(YakuType one)
        {
            var points = rules.FanValue(one);
            var doubled = one is XueLiuAllKong or XueLiuPureAllKong ? 0 : fours;
            var withEnds = rules.EndsEverywhere && ends && one != XueLiuQingYaojiu;
            var whole = ((long)points << doubled) * (withEnds ? 4 : 1) * (HasNoEnds(one) ? 2 : 1) * (concealed ? 2 : 1);
            if ((whole, points).CompareTo((weight, value)) > 0)
                (pattern, value, roots, inPairs, endsEverywhere, weight) = (one, points, doubled, false, withEnds, whole);
        }
    }

    /// <summary>Counts the roots: four equal tiles, in a kong or spread over other sets.</summary>
    int Roots()
    {
        var found = 0;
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
