/*
 * Decides whether a hand wins and what it is worth in games scored by patterns or by a flat value.
 * TryScore first stores the hand and what it derives from it in fields, which all the pattern
 * tests read, so an instance can score only one hand at a time. One of ScoreFlat, ScoreSum and
 * ScoreBest then sets the base value, and IsAllowed checks it against the room's limits. Only
 * after that come the factors, the added points and the cap, in this order. When the result is
 * false, the score may already hold a value and patterns.
 */
using System.Numerics;
using Protocol;
using static Protocol.GameType;
using static Protocol.YakuType;
using Detail = Protocol.Bean_Desk_BaseMultiInfo;

namespace Lumora.TableServer.Rules;

/// <summary>Guangdong wins: the best single pattern counts (or, by a room option, all of them), times the room's factors.</summary>
sealed class GuangdongScorer : IScorer
{
    readonly GameRules rules;
    /// <summary>
    /// The kinds a wild tile may stand for: those in the room's wall, without flowers. Reads cuts
    /// each request down to them, so a wild tile cannot become a suit that the room has removed.
    /// </summary>
    readonly ulong standIns;
    readonly Fan[] patterns;

    // The properties of the current hand that the patterns test.
    Hand hand = null!;
    Luck luck;
    int setAside;

    /// <summary>See <see cref="Hand.FoursInSevenPairs"/>: -1 when the hand is not seven pairs.</summary>
    int fours;
    /// <summary>
    /// True for seven pairs or for sets and a pair; special wins such as thirteen orphans are
    /// accepted without it.
    /// </summary>
    bool complete;
    /// <summary>
    /// Masks of the hand's only suit, with honours (mixed) and without (pure); 0 makes each test on
    /// them fail.
    /// </summary>
    ulong mixed,
        pure;

    public GuangdongScorer(GameRules rules)
    {
        this.rules = rules;
        standIns = rules.Kinds & ~Tile.Flowers;
        // Highest value first and, among equals, highest id first, so the first match is the best
        // one. Patterns worth 0 are switched off and left out.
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
        // The fields have to be filled before any test runs: Reads and Pairs work on them and not
        // on parameters.
        this.hand = hand;
        this.luck = luck;
        setAside = holding.SetAside;
        fours = hand.FoursInSevenPairs();
        FindSuit();

        complete = fours >= 0 || Reads(standIns);
        if (!complete && !WinsUnfinished())
            return false;

        // A flat value takes precedence over adding patterns up.
        if (rules.FlatValue > 0)
            ScoreFlat(score);
        else if (rules.FansAddUp)
            ScoreSum(score);
        else
            ScoreBest(score);
        // A finished hand can still be worth nothing, for example when no other pattern matches
        // and the room does not value JiHu.
        if (score.Total == 0)
            return false;

        // Taken before the factors, so the lowest-win limits and the ten-point exception look at
        // the patterns alone.
        var patternValue = (int)score.Total;
        if (!IsAllowed(score, patternValue, winning))
            return false;

        // ScoreFlat has already noted its base, before the seven-pairs factor.
        if (rules.FlatValue == 0)
            score.Note(nameof(Detail.BaseMulti), patternValue);
        if (rules.HasWild && hand.Wild == 0)
            score.Times(nameof(Detail.NoGhost), rules.NoWild);
        if (luck.HasFlag(Luck.AfterKong))
            score.Times(nameof(Detail.ExtraTileWin), rules.AfterKong);
        if (luck.HasFlag(Luck.LastTile))
            score.Times(nameof(Detail.LastTileWin), rules.LastTile);
        if (luck.HasFlag(Luck.RobbedKong))
            score.Times(nameof(Detail.RobKongWin), rules.RobbedKong);
        if (luck.HasFlag(Luck.SelfDrawn))
            score.Times(nameof(Detail.Tumo), rules.SelfDrawn);
        // With a limit of 3, two passed wins give 1 << 2 = 4 and five give 1 << 3 = 8. A limit of
        // 0 turns the factor off.
        var passed = Math.Min(holding.PassedWins, rules.PassedWinLimit);
        if (passed > 0)
            score.Times(nameof(Detail.GuoHuPoint), 1 << passed);
        // Added after the factors, so these points are not multiplied, and before the cap, so they
        // count towards it.
        AddPoints(holding, score);
        score.Cap(rules.MaxWin);
        return true;
    }

    /// <summary>Hands that win without being four sets and a pair or seven pairs.</summary>
    bool WinsUnfinished() =>
        Has(ShiSanYao) && hand.IsThirteenOrphans()
        || luck.HasFlag(Luck.SelfDrawn) && (Has(SiGuiHu) && hand.Wild >= 4 || Has(BaHuaHu) && setAside >= 8);

    bool Has(YakuType pattern) => rules.FanValue(pattern) > 0;

    bool IsAllowed(Score score, int patternValue, int winning)
    {
        // A chicken is a hand whose only pattern is JiHu. A first-turn pattern counted beside it
        // makes two entries, and the hand is no longer one.
        var chicken = rules.FlatValue == 0 && score.Fans is [{ Id: (int)JiHu }];
        if (chicken && !rules.ChickenWins || patternValue < rules.LowestWin)
            return false;
        if (!rules.LoneWildWinsOnAll && hand.Sets == 0 && hand.Wild == 1 && !hand.IsWild(winning))
            return false;
        if (luck.HasFlag(Luck.RobbedConcealedKong) && !hand.IsThirteenOrphans())
            return false;
        // The limits below concern discards; a self-drawn win or a robbed kong has passed by now.
        if ((luck & (Luck.SelfDrawn | Luck.RobbedKong)) != 0)
            return true;
        if (patternValue < rules.LowestDiscardWin)
            return false;
        // The last arm takes both DiscardWins.No and a chicken under NotChicken, whose guard lets
        // it fall through.
        return rules.DiscardWins switch
        {
            DiscardWins.All => true,
            DiscardWins.NotChicken when !chicken => true,
            _ => rules.TenWinsOnDiscards && patternValue >= 10,
        };
    }

    void AddPoints(Holding holding, Score score)
    {
        if (rules.Type == TypeHongZhong && holding.SetAside > 0)
        {
            score.Note(nameof(Detail.ExtRedDragon), holding.SetAside * rules.SetAsidePoint);
            score.Plus(holding.SetAside * rules.SetAsidePoint);
        }
        if (rules.Type == TypeHuiZhouZhuangBuHua && holding.SetAside > 0)
        {
            score.Note(nameof(Detail.FlowerScore), holding.SetAside);
            score.Plus(holding.SetAside * rules.SetAsidePoint);
        }
        // Three kept deals with the first ignored leave 2, which add 4 points. With none kept the
        // count can be -1, hence the test for more than 0.
        var kept = holding.KeptDeals - (rules.KeptDealIgnoresFirst ? 1 : 0);
        if (rules.KeptDealPoints && kept > 0)
        {
            score.Note(nameof(Detail.JieJieGaoPoint), 2 * kept);
            score.Plus(2 * kept);
        }
    }

    /// <summary>Every win is worth the same; only seven pairs and the best of the patterns that the room chose multiply it.</summary>
    void ScoreFlat(Score score)
    {
        // Without a match this is a default Fan with 0 points, which Math.Max turns into a factor
        // of 1: a flat 2 stays 2, while a pattern worth 4 makes it 8.
        var best = patterns.FirstOrDefault(pattern => Matches((YakuType)pattern.Id));
        var value = rules.FlatValue * Math.Max(1, best.Point);
        score.Start(value);
        if (best.Point > 0)
            score.Fans.Add(best);
        score.Note(nameof(Detail.BaseMulti), value);
        // Also keeps the -1 of other hands out of the shift below.
        if (fours < 0 || rules.SevenPairs == 0)
            return;
        // Doubles for each four of a kind: a factor of 2 stays 2 without any, and becomes 4 with
        // one and 8 with two.
        score.Times(nameof(Detail.SevenPair), rules.SevenPairs << fours);
        if (fours > 0)
            score.Note(nameof(Detail.QiduiKongCount), fours);
    }

    void ScoreBest(Score score)
    {
        foreach (var pattern in patterns)
        {
            if (!Matches((YakuType)pattern.Id))
                continue;
            score.Start(pattern.Point);
            score.Fans.Add(pattern);
            return;
        }
        // A total of 0 makes TryScore reject the hand.
        score.Start(0);
    }

    /// <summary>Finds the hand's single suit, with and without honours; both masks are 0 when it has several suits.</summary>
    void FindSuit()
    {
        // Cleared first, since the masks of the previous hand would otherwise survive when this
        // one has several suits.
        mixed = 0;
        pure = 0;
        var natural = hand.Natural;
        foreach (var suit in Tile.Suits)
        {
            // Skips a suit if the hand has natural tiles of another one, or if the room plays
            // without it.
            if (suit == 0 || (natural & Tile.Suited & ~suit) != 0 || (suit & standIns) == 0)
                continue;
            // Dots with a red dragon set only mixed. A hand of honours alone takes the first suit
            // in play as mixed, and pure stays 0.
            mixed = suit | Tile.Honours;
            if ((natural & ~suit) == 0)
                pure = suit;
            return;
        }
    }

    /// <summary>
    /// Asks Shape whether the hand can be read with these kinds alone. The kinds in pongs must
    /// appear as pongs, and pair fixes the kind of the pair, with 0 leaving it open.
    /// </summary>
    bool Reads(ulong kinds, SetsOf of = SetsOf.Any, ulong pongs = 0, int pair = 0) =>
        kinds != 0 && Shape.Reads(hand, kinds & standIns, of, pongs, pair);

    /// <summary>
    /// Since fours is -1 for other hands, they fail even at the default of 0. More fours than asked
    /// for also match, so a hand with three satisfies the patterns for one and two; their values
    /// decide which counts.
    /// </summary>
    bool Pairs(ulong kinds, int atLeastFours = 0) => fours >= atLeastFours && (kinds & standIns) != 0 && (hand.Concealed & ~kinds) == 0;

    /// <summary>The rule of each pattern in patterns.txt.</summary>
    bool Matches(YakuType pattern) =>
        pattern switch
        {
            JiHu => complete,
            PingHu => Reads(standIns, SetsOf.Chows),
            SiGuiHu => hand.Wild >= 4 && luck.HasFlag(Luck.SelfDrawn),
            PengHu => Reads(standIns, SetsOf.Pongs),
            HunYiShe => Reads(mixed) || Pairs(mixed),
            QiXiaoDui => Pairs(standIns),
            QingYiShe => Reads(pure) || Pairs(pure),
            HunPeng => Reads(mixed, SetsOf.Pongs),
            HaoHuaQiXiaoDui => Pairs(standIns, 1),
            XiaoSanYuan => AllButOneAsPongs(Tile.Dragons, standIns, SetsOf.Any),
            XiaoSiXi => AllButOneAsPongs(Tile.Winds, standIns, SetsOf.Any),
            QingPeng => Reads(pure, SetsOf.Pongs),
            HunYaoJiu => Reads(Tile.Orphans, SetsOf.Pongs),
            DaSanYuan => Reads(standIns, SetsOf.Any, Tile.Dragons),
            DaSiXi => Reads(standIns, SetsOf.Any, Tile.Winds),
            ZiYiSe => Reads(Tile.Honours, SetsOf.Pongs) || Pairs(Tile.Honours),
            QingYaoJiu => Reads(Tile.Ends, SetsOf.Pongs),
            ShuangHaoHuaQiXiaoDui => Pairs(standIns, 2),
            SanHaoHuaQiXiaoDui => Pairs(standIns, 3),
            ShiBaLuoHan => complete && hand.Kongs == 4,
            TianHu => luck.HasFlag(Luck.Heaven),
            DiHu => luck.HasFlag(Luck.Earth),
            ShiSanYao => hand.IsThirteenOrphans(),
            QingQiDui => Pairs(pure),
            BaHuaHu => setAside >= 8 && luck.HasFlag(Luck.SelfDrawn),
            HunQiDui => Pairs(mixed),
            HunYaoJiuQiXiaoDui or YaoJiuQiXiaoDui => Pairs(Tile.Orphans),
            QingYaoJiuQiXiaoDui => Pairs(Tile.Ends),
            HunYiSeHaoHuaQiXiaoDui => Pairs(mixed, 1),
            ZiYiSeQiXiaoDui => Pairs(Tile.Honours),
            QingYiSeHaoHuaQiXiaoDui => Pairs(pure, 1),
            HunYiSeShuangHhqxd => Pairs(mixed, 2),
            QingYiSeShuangHhqxd => Pairs(pure, 2),
            _ => false,
        };

    /// <summary>
    /// Tries each of the honours as the pair with the rest as pongs: for the three dragons that is
    /// three attempts, each with one pair and two pongs.
    /// </summary>
    bool AllButOneAsPongs(ulong honours, ulong kinds, SetsOf of, ulong alsoPongs = 0)
    {
        // Clears the lowest set bit each time, so each kind gets one turn.
        for (var left = honours; left != 0; left &= left - 1)
        {
            var pair = BitOperations.TrailingZeroCount(left);
            if (Reads(kinds, of, honours & ~Tile.Bit(pair) | alsoPongs, pair))
                return true;
        }
        return false;
    }

    // Where patterns add up, one counts from each group: tile kinds, sets, dragons and winds.
    static readonly YakuType[] TileParts = [ZiYiSe, QingYaoJiu, HunYaoJiu, QingYiShe, HunYiShe, None],
        DragonParts = [DaSanYuan, XiaoSanYuan, None],
        WindParts = [DaSiXi, XiaoSiXi, None];

    /// <summary>
    /// Tries each combination of the groups below and keeps the most valuable one that the hand can
    /// be read as. The same tiles may allow several readings, so the first that fits is not enough.
    /// </summary>
    void ScoreSum(Score score)
    {
        score.Start(0);
        foreach (var tiles in TileParts)
        {
            // None stands for no tile pattern and has to be tried in any room.
            if (tiles != None && !Has(tiles))
                continue;
            var kinds = tiles switch
            {
                ZiYiSe => Tile.Honours,
                QingYaoJiu => Tile.Ends,
                HunYaoJiu => Tile.Orphans,
                QingYiShe => pure,
                HunYiShe => mixed,
                _ => standIns,
            };
            // Natural tiles outside the kinds rule the pattern out before any reading is tried; 0
            // means that the hand has no single suit.
            if (kinds == 0 || (hand.Natural & ~kinds) != 0)
                continue;
            // Seven pairs have no sets, so they are valued here, apart from the dragon, wind and
            // pong parts.
            if (fours >= 0 && tiles != QingYaoJiu)
                KeepBest(score, [tiles, PairsPart(tiles == HunYaoJiu)]);

            foreach (var pongs in (ReadOnlySpan<bool>)[true, false])
            foreach (var dragons in DragonParts)
            foreach (var winds in WindParts)
            {
                // These three tile patterns are made of pongs only, as in Matches, so a reading
                // with chows is no use to them.
                if (!pongs && tiles is ZiYiSe or QingYaoJiu or HunYaoJiu)
                    continue;
                // Four kongs replace PengHu and are not added to it. PengHu is also left out where
                // the tile pattern already demands pongs.
                ReadOnlySpan<YakuType> parts =
                [
                    tiles,
                    dragons,
                    winds,
                    hand.Kongs == 4 && Has(ShiBaLuoHan) ? ShiBaLuoHan
                    : pongs && tiles is not (HunYaoJiu or ZiYiSe or QingYaoJiu) ? PengHu
                    : None,
                ];
                // The value is compared first, which spares reading the hand for combinations that
                // could not improve the score.
                if (Worth(parts) > score.Total && ReadsWith(kinds, pongs ? SetsOf.Pongs : SetsOf.Any, dragons, winds))
                    KeepBest(score, parts);
            }
        }
        // These two never add to others, but the room's owner can make them worth more than a small pattern.
        var plain = rules.FanValue(PingHu) > score.Total && Matches(PingHu) ? PingHu : JiHu;
        if (complete && rules.FanValue(plain) > score.Total)
            KeepBest(score, [plain]);
        // Needs its own test, because thirteen orphans are neither sets and a pair nor seven
        // pairs.
        if (Has(ShiSanYao) && hand.IsThirteenOrphans())
            KeepBest(score, [ShiSanYao]);
    }

    /// <summary>
    /// The seven-pairs pattern for the number of four-of-a-kinds. None when there is none and another pattern already includes seven pairs.
    /// </summary>
    YakuType PairsPart(bool contained) =>
        fours switch
        {
            >= 3 when Has(SanHaoHuaQiXiaoDui) => SanHaoHuaQiXiaoDui,
            >= 2 when Has(ShuangHaoHuaQiXiaoDui) => ShuangHaoHuaQiXiaoDui,
            >= 1 when Has(HaoHuaQiXiaoDui) => HaoHuaQiXiaoDui,
            _ => contained ? None : QiXiaoDui,
        };

    /// <summary>
    /// Checks that one reading satisfies the set type, the dragons and the winds together; separate
    /// tests could each pass on a different reading.
    /// </summary>
    bool ReadsWith(ulong kinds, SetsOf of, YakuType dragons, YakuType winds)
    {
        var pongs = (dragons == DaSanYuan ? Tile.Dragons : 0) | (winds == DaSiXi ? Tile.Winds : 0);
        // Small dragons take the pair and two pongs. Small winds would need the pair as well, and
        // big winds four more pongs, so neither fits beside them.
        if (dragons == XiaoSanYuan)
            return winds == None && AllButOneAsPongs(Tile.Dragons, kinds, of);
        // The pair is one of the winds here, and pongs carries the dragons along if all of them
        // are asked for.
        if (winds == XiaoSiXi)
            return AllButOneAsPongs(Tile.Winds, kinds, of, pongs);
        return Reads(kinds, of, pongs);
    }

    /// <summary>The pattern of a first turn's win, which adds to all others.</summary>
    YakuType FirstTurn =>
        luck.HasFlag(Luck.Heaven) ? TianHu
        : luck.HasFlag(Luck.Earth) ? DiHu
        : None;

    /// <summary>
    /// A part that the room does not value counts 0, so switched-off patterns do no harm in a
    /// combination. Parts worth 4 and 2 with a first-turn pattern worth 10 make 16.
    /// </summary>
    int Worth(ReadOnlySpan<YakuType> parts)
    {
        var worth = rules.FanValue(FirstTurn);
        foreach (var part in parts)
            worth += rules.FanValue(part);
        return worth;
    }

    /// <summary>
    /// Replaces the score only for a higher value; on a tie the combination tried earlier stays, so
    /// the order of the loops decides what is shown.
    /// </summary>
    void KeepBest(Score score, ReadOnlySpan<YakuType> parts)
    {
        var worth = Worth(parts);
        if (worth <= score.Total)
            return;
        score.Start(worth);
        foreach (var part in parts)
            Add(part);
        Add(FirstTurn);

        void Add(YakuType part)
        {
            // Leaves out None and the patterns that the room has switched off, which Worth counted
            // as 0.
            if (Has(part))
                score.Fans.Add(new(part, rules.FanValue(part)));
        }
    }
}
