using System.Numerics;

namespace Lumora.TableServer.Rules;

/// <summary>
/// Scores the two Sichuan "blood" games: one pattern, doubled for each root (four equal tiles) and by how it was won. No wild tiles.
/// </summary>
sealed class BloodScorer(GameRules rules) : ReadingScorer, IScorer
{
    static readonly ulong Generals = Tile.Ranks(2, 5, 8);

    // The best reading so far.
    int pattern,
        value,
        roots;
    bool endsEverywhere,
        concealed;
    long weight;
    ulong natural;

    public bool TryScore(Hand hand, Holding holding, int winning, Luck luck, Score score)
    {
        natural = hand.Natural;
        concealed = rules.ConcealedHand && hand.NothingClaimed;
        (pattern, value, roots, endsEverywhere, weight) = (0, 0, 0, false, 0);
        var fours = hand.FoursInSevenPairs();
        if (fours >= 0)
            SeePairs(fours);
        ReadAll(hand, rules.Kinds);
        if (pattern == 0)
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
        if (HasNoEnds)
            score.Times("DuanYaojiu", 2);
        if (concealed && pattern is not (36 or 38 or 41 or 45 or (>= 64 and <= 71)))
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
    bool HasNoEnds => rules.NoEnds && (natural & Tile.Ends) == 0 && pattern is not (40 or 43 or (>= 64 and <= 66) or 71);

    static uint SuitsOf(ulong kinds) =>
        ((kinds & Tile.Characters) != 0 ? 1u : 0) | ((kinds & Tile.Dots) != 0 ? 2u : 0) | ((kinds & Tile.Bamboo) != 0 ? 4u : 0);

    void SeePairs(int fours)
    {
        // The pattern ids for plain, pure and generals' hands, by the number of four-of-a-kinds.
        var (plain, pure, generals) = fours switch
        {
            0 => (36, 41, 71),
            1 => (38, 45, 64),
            2 => (67, 69, 65),
            _ => (68, 70, 66),
        };
        pattern =
            IsGenerals ? generals
            : IsPure ? pure
            : plain;
        value = rules.FanValue(pattern);
        weight = value;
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
        var found = 0;
        var worth = 0;
        Try(33);
        if (pongs == 4)
            Try(34);
        if (lone)
            Try(37);
        if (IsPure)
        {
            Try(35);
            if (pongs == 4)
                Try(39);
            if (lone)
                Try(44);
            if (ends)
                Try(42);
        }
        if (IsGenerals && pongs == 4)
            Try(lone ? 43 : 40);
        if (Hand.Kongs == 4)
            Try(IsPure ? 47 : 46);

        var doubled = found is 46 or 47 ? 0 : Roots();
        var withEnds = rules.EndsEverywhere && ends && found != 42;
        // Readings are compared by the factors that depend on the reading; the other factors are the same for all.
        var whole = ((long)worth << doubled) * (withEnds ? 4 : 1) * (concealed ? 2 : 1);
        if (whole > weight)
            (pattern, value, roots, endsEverywhere, weight) = (found, worth, doubled, withEnds, whole);
        return false;

        void Try(int id)
        {
            var points = rules.FanValue(id);
            if (points >= worth)
                (found, worth) = (id, points);
        }
    }

    /// <summary>Counts the roots: four equal tiles, in a kong or spread over other sets.</summary>
    int Roots()
    {
        var found = Hand.Kongs;
        for (var left = natural; left != 0; left &= left - 1)
        {
            var cid = BitOperations.TrailingZeroCount(left);
            var held = 0;
            foreach (var set in Sets)
                if (set == cid)
                    held += 3;
                else if (Set.IsChow(set) && Tile.IsIn(cid, Set.Kinds(set)))
                    held++;
            if (Pair == cid)
                held += 2;
            if (held == 4)
                found++;
        }
        return found;
    }
}
