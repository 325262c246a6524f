using System.Numerics;

namespace Lumora.TableServer.Rules;

/// <summary>Guangdong wins: the best single pattern counts (or, by a room option, all of them), times the room's factors.</summary>
sealed class GuangdongScorer : IScorer
{
    readonly GameRules rules;
    readonly ulong standIns;
    readonly Fan[] patterns;

    // The properties of the current hand that the patterns test.
    Hand hand = null!;
    Luck luck;
    int setAside,
        fours;
    ulong mixed,
        pure;

    public GuangdongScorer(GameRules rules)
    {
        this.rules = rules;
        standIns = rules.Kinds & ~Tile.Flowers;
        patterns =
        [
            .. rules
                .FanValues.Where(fan => fan.Value > 0)
                .Select(fan => new Fan(fan.Key, fan.Value))
                .OrderByDescending(fan => fan.Point)
                .ThenByDescending(fan => fan.Id),
        ];
    }

    public bool TryScore(Hand hand, Holding holding, int winning, Luck luck, Score score)
    {
        (this.hand, this.luck, setAside) = (hand, luck, holding.SetAside);
        fours = hand.FoursInSevenPairs();
        FindSuit();

        var complete = fours >= 0 || Reads(standIns);
        if (!complete && !WinsUnfinished())
            return false;

        if (rules.FlatValue > 0)
            ScoreFlat(score);
        else if (rules.FansAddUp && complete)
            ScoreSum(score);
        else
            ScoreBest(score, complete);
        if (score.Total == 0)
            return false;

        var pattern = (int)score.Total;
        if (!IsAllowed(score, pattern, winning))
            return false;

        if (rules.FlatValue == 0)
            score.Note("BaseMulti", pattern);
        if (rules.HasWild && hand.Wild == 0)
            score.Times("NoGhost", rules.NoWild);
        if (luck.HasFlag(Luck.AfterKong))
            score.Times("ExtraTileWin", rules.AfterKong);
        if (luck.HasFlag(Luck.LastTile))
            score.Times("LastTileWin", rules.LastTile);
        if (luck.HasFlag(Luck.RobbedKong))
            score.Times("RobKongWin", rules.RobbedKong);
        if (luck.HasFlag(Luck.SelfDrawn))
            score.Times("Tumo", rules.SelfDrawn);
        var passed = Math.Min(holding.PassedWins, rules.PassedWinLimit);
        if (passed > 0)
            score.Times("GuoHuPoint", 1 << passed);
        AddPoints(holding, score);
        score.Cap(rules.MaxWin);
        return true;
    }

    /// <summary>Hands that win without being four sets and a pair or seven pairs.</summary>
    bool WinsUnfinished() =>
        Has(23) && hand.IsThirteenOrphans() || luck.HasFlag(Luck.SelfDrawn) && (Has(3) && hand.Wild >= 4 || Has(48) && setAside >= 8);

    bool Has(int id) => rules.FanValue(id) > 0;

    bool IsAllowed(Score score, int pattern, int winning)
    {
        var chicken = rules.FlatValue == 0 && score.Fans is [{ Id: 1 }];
        if (chicken && !rules.ChickenWins || pattern < rules.LowestWin)
            return false;
        if (!rules.LoneWildWinsOnAll && hand.Sets == 0 && hand.Wild == 1 && !hand.IsWild(winning))
            return false;
        if (luck.HasFlag(Luck.RobbedConcealedKong) && !hand.IsThirteenOrphans())
            return false;
        if ((luck & (Luck.SelfDrawn | Luck.RobbedKong)) != 0)
            return true;
        if (pattern < rules.LowestDiscardWin)
            return false;
        return rules.DiscardWins switch
        {
            DiscardWins.All => true,
            DiscardWins.NotChicken when !chicken => true,
            _ => rules.TenWinsOnDiscards && pattern >= 10,
        };
    }

    void AddPoints(Holding holding, Score score)
    {
        if (rules.Category == 3 && holding.SetAside > 0)
        {
            score.Note("ExtRedDragon", holding.SetAside * rules.SetAsidePoint);
            score.Plus(holding.SetAside * rules.SetAsidePoint);
        }
        if (rules.Category == 19 && holding.SetAside > 0)
        {
            score.Note("FlowerScore", holding.SetAside);
            score.Plus(holding.SetAside * rules.SetAsidePoint);
        }
        var kept = holding.KeptDeals - (rules.KeptDealIgnoresFirst ? 1 : 0);
        if (rules.KeptDealPoints && kept > 0)
        {
            score.Note("JieJieGaoPoint", 2 * kept);
            score.Plus(2 * kept);
        }
    }

    /// <summary>Every win is worth the same; only seven pairs and the patterns that the room chose multiply it.</summary>
    void ScoreFlat(Score score)
    {
        var pattern =
            Has(7) && Matches(7) ? 7
            : Has(23) && hand.IsThirteenOrphans() ? 23
            : 0;
        var value = rules.FlatValue * (pattern == 0 ? 1 : rules.FanValue(pattern));
        score.Start(value);
        if (pattern != 0)
            score.Fans.Add(new(pattern, rules.FanValue(pattern)));
        score.Note("BaseMulti", value);
        if (fours < 0 || rules.SevenPairs == 0)
            return;
        score.Times("SevenPair", rules.SevenPairs << fours);
        if (fours > 0)
            score.Note("QiduiKongCount", fours);
    }

    void ScoreBest(Score score, bool complete)
    {
        foreach (var pattern in patterns)
        {
            if (!complete && pattern.Id is not (3 or 23 or 48) || !Matches(pattern.Id))
                continue;
            score.Start(pattern.Point);
            score.Fans.Add(pattern);
            return;
        }
        score.Start(0);
    }

    /// <summary>Finds the hand's single suit, with and without honours; both masks are 0 when it has several suits.</summary>
    void FindSuit()
    {
        (mixed, pure) = (0, 0);
        var natural = hand.Natural;
        foreach (var suit in Tile.Suits)
        {
            if (suit == 0 || (natural & Tile.Suited & ~suit) != 0 || (suit & standIns) == 0)
                continue;
            mixed = suit | Tile.Honours;
            if ((natural & ~suit) == 0)
                pure = suit;
            return;
        }
    }

    bool Reads(ulong kinds, SetsOf of = SetsOf.Any, ulong pongs = 0, int pair = 0) =>
        kinds != 0 && Shape.Reads(hand, kinds & standIns, of, pongs, pair);

    bool Pairs(ulong kinds, int atLeastFours = 0) => fours >= atLeastFours && (kinds & standIns) != 0 && (hand.Concealed & ~kinds) == 0;

    /// <summary>The rule of each pattern, by its number in patterns.txt.</summary>
    bool Matches(int id) =>
        id switch
        {
            1 => true,
            2 => Reads(standIns, SetsOf.Chows),
            3 => hand.Wild >= 4 && luck.HasFlag(Luck.SelfDrawn),
            4 => Reads(standIns, SetsOf.Pongs),
            5 => Reads(mixed) || Pairs(mixed),
            6 => Pairs(standIns),
            7 => Reads(pure) || Pairs(pure),
            8 => Reads(mixed, SetsOf.Pongs),
            9 => Pairs(standIns, 1),
            10 => AllButOneAsPongs(Tile.Dragons, standIns, SetsOf.Any),
            11 => AllButOneAsPongs(Tile.Winds, standIns, SetsOf.Any),
            12 => Reads(pure, SetsOf.Pongs),
            13 => Reads(Tile.Orphans, SetsOf.Pongs),
            14 => Reads(standIns, SetsOf.Any, Tile.Dragons),
            15 => Reads(standIns, SetsOf.Any, Tile.Winds),
            16 => Reads(Tile.Honours, SetsOf.Pongs) || Pairs(Tile.Honours),
            17 => Reads(Tile.Ends, SetsOf.Pongs),
            18 => Pairs(standIns, 2),
            19 => Pairs(standIns, 3),
            20 => hand.Kongs == 4,
            21 => luck.HasFlag(Luck.Heaven),
            22 => luck.HasFlag(Luck.Earth),
            23 => hand.IsThirteenOrphans(),
            26 => Pairs(pure),
            48 => setAside >= 8 && luck.HasFlag(Luck.SelfDrawn),
            51 => Pairs(mixed),
            52 or 60 => Pairs(Tile.Orphans),
            53 => Pairs(Tile.Ends),
            56 => Pairs(mixed, 1),
            57 => Pairs(Tile.Honours),
            58 => Pairs(pure, 1),
            61 => Pairs(mixed, 2),
            62 => Pairs(pure, 2),
            _ => false,
        };

    bool AllButOneAsPongs(ulong honours, ulong kinds, SetsOf of, ulong alsoPongs = 0)
    {
        for (var left = honours; left != 0; left &= left - 1)
        {
            var pair = BitOperations.TrailingZeroCount(left);
            if (Reads(kinds, of, honours & ~Tile.Bit(pair) | alsoPongs, pair))
                return true;
        }
        return false;
    }

    // Where patterns add up, one counts from each group: tile kinds, sets, dragons and winds.
    static readonly int[] TileParts = [16, 17, 13, 7, 5, 0],
        DragonParts = [14, 10, 0],
        WindParts = [15, 11, 0];
    readonly List<Fan> sum = new(8);

    void ScoreSum(Score score)
    {
        score.Start(0);
        foreach (var tiles in TileParts)
        {
            if (tiles > 0 && !Has(tiles))
                continue;
            var kinds = tiles switch
            {
                16 => Tile.Honours,
                17 => Tile.Ends,
                13 => Tile.Orphans,
                7 => pure,
                5 => mixed,
                _ => standIns,
            };
            if (kinds == 0 || (hand.Natural & ~kinds) != 0)
                continue;
            if (fours >= 0 && tiles != 17)
                KeepBest(score, [tiles, PairsPart(tiles == 13)]);

            foreach (var pongs in (ReadOnlySpan<bool>)[true, false])
            foreach (var dragons in DragonParts)
            foreach (var winds in WindParts)
            {
                if (!pongs && tiles is 16 or 17 or 13)
                    continue;
                ReadOnlySpan<int> parts =
                [
                    tiles,
                    dragons,
                    winds,
                    hand.Kongs == 4 ? 20
                    : pongs && tiles is not (13 or 16 or 17) ? 4
                    : 0,
                ];
                if (Worth(parts) > score.Total && ReadsWith(kinds, pongs ? SetsOf.Pongs : SetsOf.Any, dragons, winds))
                    KeepBest(score, parts);
            }
        }
        if (score.Total == 0)
        {
            var plain = Has(2) && Matches(2) ? 2 : 1;
            KeepBest(score, [plain]);
        }
        if (Has(23) && hand.IsThirteenOrphans())
            KeepBest(score, [23]);
    }

    /// <summary>
    /// The seven-pairs pattern for the number of four-of-a-kinds. 0 when there is none and another pattern already includes seven pairs.
    /// </summary>
    int PairsPart(bool contained) =>
        fours switch
        {
            >= 3 when Has(19) => 19,
            >= 2 when Has(18) => 18,
            >= 1 when Has(9) => 9,
            _ => contained ? 0 : 6,
        };

    bool ReadsWith(ulong kinds, SetsOf of, int dragons, int winds)
    {
        var pongs = (dragons == 14 ? Tile.Dragons : 0) | (winds == 15 ? Tile.Winds : 0);
        if (dragons == 10)
            return winds == 0 && AllButOneAsPongs(Tile.Dragons, kinds, of);
        if (winds == 11)
            return AllButOneAsPongs(Tile.Winds, kinds, of, pongs);
        return Reads(kinds, of, pongs);
    }

    int Worth(ReadOnlySpan<int> parts)
    {
        var worth =
            luck.HasFlag(Luck.Heaven) ? rules.FanValue(21)
            : luck.HasFlag(Luck.Earth) ? rules.FanValue(22)
            : 0;
        foreach (var part in parts)
            worth += rules.FanValue(part);
        return worth;
    }

    void KeepBest(Score score, ReadOnlySpan<int> parts)
    {
        var worth = Worth(parts);
        if (worth <= score.Total)
            return;
        score.Start(worth);
        foreach (var part in parts)
            if (Has(part))
                score.Fans.Add(new(part, rules.FanValue(part)));
        if (luck.HasFlag(Luck.Heaven) && Has(21))
            score.Fans.Add(new(21, rules.FanValue(21)));
        if (luck.HasFlag(Luck.Earth) && Has(22))
            score.Fans.Add(new(22, rules.FanValue(22)));
    }
}
