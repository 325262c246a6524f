/*
 * Decides whether a hand wins with a given tile, by which patterns and for how much, from the
 * readings that Split yields. Total asks Fans for the patterns, and Fans passes the sorted tiles
 * to Flat, Sum or Best, whichever scheme the rules select. Total then lets MayWin veto the win,
 * turns the patterns into a number with Value, and applies multipliers, additions and the cap in
 * that order. No result is kept between calls.
 */
using Lumora.TableServer.Rules;
using Protocol;
using static Protocol.GameType;
using static Protocol.YakuType;

namespace Lumora.Rounds;

/// <summary>Judges wins of the Guangdong games.</summary>
sealed class SlowJudge(GameRules rules, IReadOnlyList<int> wildKinds) : ISlowJudge
{
    /// <summary>
    /// The kinds that a wild tile may stand for; Split tries them all in the gaps, so flowers are
    /// left out.
    /// </summary>
    readonly int[] standIns = [.. Tile.Each(rules.Kinds).Where(cid => cid < Tile.FirstFlower)];

    /// <summary>
    /// Gives 0 both for an incomplete hand and for a complete one that may not win this way. The
    /// winning tile must not be in the concealed tiles yet, because Sort appends it.
    /// </summary>
    public long Total(Holding hand, int winning, Luck luck)
    {
        var (natural, wild) = Sort(hand, winning);
        var fans = Fans(hand, winning, luck);
        if (fans is null || !MayWin(fans, luck, IsOrphans(hand, natural)))
            return 0;

        var total = Value(fans);
        // In the flat scheme each four of a kind doubles the factor for seven pairs: SevenPairs of
        // 4 with one four gives 4 << 1 = 8. With SevenPairs at 0 the factor is 1 << 0, which
        // changes nothing.
        if (rules.FlatValue > 0 && Splits(hand, natural, wild).Where(split => split.IsSevenPairs).ToList() is { Count: > 0 } pairs)
            total *= Math.Max(1, rules.SevenPairs) << (rules.SevenPairs > 0 ? pairs.Max(split => split.Fours) : 0);
        // The factors multiply one another, so 2 for the last tile and 2 for self-drawn make 4. A
        // factor of 0 turns its rule off and has to be skipped, or it would wipe out the win.
        foreach (
            var (counts, factor) in new[]
            {
                (rules.HasWild && wild == 0, rules.NoWild),
                (luck.HasFlag(Luck.AfterKong), rules.AfterKong),
                (luck.HasFlag(Luck.LastTile), rules.LastTile),
                (luck.HasFlag(Luck.RobbedKong), rules.RobbedKong),
                (luck.HasFlag(Luck.SelfDrawn), rules.SelfDrawn),
            }
        )
            if (counts && factor > 0)
                total *= factor;
        // Each passed win doubles the total up to the limit: 3 passed with a limit of 2 make it
        // four times as much.
        total <<= Math.Min(hand.PassedWins, rules.PassedWinLimit);
        // Added after the multiplying, so these points are not doubled, but they still fall under
        // the cap.
        if (rules.Type is TypeHongZhong or TypeHuiZhouZhuangBuHua)
            total += hand.SetAside * rules.SetAsidePoint;
        if (rules.KeptDealPoints)
            total += 2 * hand.KeptDeals;
        return rules.MaxWin > 0 ? Math.Min(total, rules.MaxWin) : total;
    }

    /// <summary>The patterns that count; null when the hand does not win.</summary>
    public YakuType[]? Fans(Holding hand, int winning, Luck luck)
    {
        // Flat may return an empty array for a win without a named pattern, so callers must test
        // for null and not for length.
        var (natural, wild) = Sort(hand, winning);
        return rules.FlatValue > 0 ? Flat(hand, natural, wild)
            : rules.FansAddUp ? Sum(hand, natural, wild, luck)
            : Best(hand, natural, wild, luck);
    }

    (int[] Natural, int Wild) Sort(Holding hand, int winning)
    {
        // The winning tile is sorted with the rest, so it too can count as wild. With 13 concealed
        // tiles and two wild among the 14, this gives 12 natural and 2 wild.
        int[] natural = [.. hand.Concealed.Append(winning).Where(cid => !wildKinds.Contains(cid))];
        return (natural, hand.Concealed.Count + 1 - natural.Length);
    }

    long Value(IReadOnlyList<YakuType> fans) =>
        rules.FlatValue > 0
            ? rules.FlatValue * fans.Aggregate(1, (product, fan) => product * rules.FanValue(fan))
            : fans.Sum(rules.FanValue);

    bool MayWin(IReadOnlyList<YakuType> fans, Luck luck, bool orphans)
    {
        var chicken = fans is [JiHu];
        if (chicken && !rules.ChickenWins || luck.HasFlag(Luck.RobbedConcealedKong) && !orphans)
            return false;
        if (luck.HasFlag(Luck.SelfDrawn) || luck.HasFlag(Luck.RobbedKong))
            return true;
        // The ten is measured before Total's multipliers: patterns worth 8 do not pass by this
        // clause, even if a factor later makes them 16.
        return rules.DiscardWins == DiscardWins.All
            || rules.DiscardWins == DiscardWins.NotChicken && !chicken
            || rules.TenWinsOnDiscards && Value(fans) >= 10;
    }

    IEnumerable<Split> Splits(Holding hand, int[] natural, int wild) => Split.All(hand, natural, wild, standIns);

    /// <summary>
    /// Wild tiles supply whatever kinds are missing, so only the natural ones are tested. Of 14
    /// tiles against 13 kinds, 12 natural ones with one double show 11 kinds, and two wild tiles
    /// fill the other two.
    /// </summary>
    bool IsOrphans(Holding hand, int[] natural) =>
        hand.Melds.Count == 0
        && rules.FanValue(ShiSanYao) > 0
        && natural.All(cid => cid > 30 || cid % 10 is 1 or 9)
        && natural.Length - natural.Distinct().Count() <= 1;

    /// <summary>Every complete hand is worth the same, times one pattern that the room has chosen.</summary>
    YakuType[]? Flat(Holding hand, int[] natural, int wild)
    {
        var splits = Splits(hand, natural, wild).ToList();
        if (rules.FanValue(QingYiShe) > 0 && splits.Exists(split => Matches(QingYiShe, split, hand)))
            return [QingYiShe];
        if (IsOrphans(hand, natural))
            return [ShiSanYao];
        return splits.Count > 0 ? [] : null;
    }

    /// <summary>The best pattern; null when the hand does not win. Of equal ones the last number names the win.</summary>
    YakuType[]? Best(Holding hand, int[] natural, int wild, Luck luck)
    {
        // Patterns of different splits may be pooled here, because only one of them is kept in the
        // end.
        var found = Splits(hand, natural, wild)
            .SelectMany(split => rules.FanValues.Keys.Where(id => Matches((YakuType)id, split, hand)))
            .Select(id => (YakuType)id)
            .ToHashSet();
        if (IsOrphans(hand, natural))
            found.Add(ShiSanYao);
        // This needs no split, so four wild tiles win on a self-drawn tile even in an incomplete
        // hand. The same goes for eight tiles set aside.
        if (luck.HasFlag(Luck.SelfDrawn) && wild >= 4 && rules.FanValue(SiGuiHu) > 0)
            found.Add(SiGuiHu);
        if (luck.HasFlag(Luck.SelfDrawn) && hand.SetAside >= 8 && rules.FanValue(BaHuaHu) > 0)
            found.Add(BaHuaHu);
        // Comes after the other finds, since the first turn improves a winning hand but cannot
        // make one.
        if (found.Count > 0 && OfFirstTurn(luck) is { } first)
            found.Add(first);
        return found.Where(fan => rules.FanValue(fan) > 0).OrderBy(fan => (rules.FanValue(fan), fan)).TakeLast(1).ToArray() is [var best]
            ? [best]
            : null;
    }

    static YakuType? OfFirstTurn(Luck luck) =>
        luck.HasFlag(Luck.Heaven) ? TianHu
        : luck.HasFlag(Luck.Earth) ? DiHu
        : null;

    /// <summary>All patterns of the best reading, where they add up; null when the hand does not win.</summary>
    YakuType[]? Sum(Holding hand, int[] natural, int wild, Luck luck)
    {
        YakuType[]? best = null;
        // Scores one reading by itself, since patterns of different splits must not be added
        // together.
        void Try(HashSet<YakuType> found)
        {
            if (OfFirstTurn(luck) is { } first)
                found.Add(first);
            // Goes before the table of inclusions, so that a pattern worth nothing cannot strike
            // out one that counts.
            found.RemoveWhere(fan => rules.FanValue(fan) == 0);
            // A pattern that has been struck out strikes out nothing itself, so each row must list
            // all that it covers, not just the next lower pattern.
            foreach (var (pattern, contained) in includes)
                if (found.Contains(pattern))
                    found.ExceptWith(contained);
            // JiHu matches every split and must go before PingHu: of the two together PingHu
            // remains, while the other order would leave JiHu.
            if (found.Count > 1)
                found.Remove(JiHu);
            if (found.Count > 1)
                found.Remove(PingHu);
            if (found.Count == 0)
                return;
            var more = best is null ? 1 : found.Sum(rules.FanValue) - Value(best);
            // Of equal readings the player has the one that may win on more discards.
            if (more > 0 || more == 0 && best is [JiHu])
                best = [.. found];
        }
        if (IsOrphans(hand, natural))
            Try([ShiSanYao]);
        foreach (var split in Splits(hand, natural, wild))
        {
            var found = rules.FanValues.Keys.Select(id => (YakuType)id).Where(pattern => Matches(pattern, split, hand)).ToHashSet();
            // Matches grants HunYaoJiu to four pongs only, so seven pairs of ends and honours get
            // it here. Try drops it again where the room gives it no value.
            if (split.IsSevenPairs && split.Tiles.All(tile => tile > 30 || tile % 10 is 1 or 9) && !found.Contains(ZiYiSe))
                found.Add(HunYaoJiu);
            Try(found);
            // Alone, since the room's owner can make a plain hand worth more than a small pattern.
            Try([split.AllChows && rules.FanValue(PingHu) > 0 ? PingHu : JiHu]);
        }
        return best;
    }

    /// <summary>Patterns that do not count beside a higher one.</summary>
    static readonly (YakuType, YakuType[])[] includes =
    [
        (SanHaoHuaQiXiaoDui, [ShuangHaoHuaQiXiaoDui, HaoHuaQiXiaoDui, QiXiaoDui]),
        (ShuangHaoHuaQiXiaoDui, [HaoHuaQiXiaoDui, QiXiaoDui]),
        (HaoHuaQiXiaoDui, [QiXiaoDui]),
        (QingYiShe, [HunYiShe]),
        (ZiYiSe, [HunYaoJiu, HunYiShe, PengHu]),
        (QingYaoJiu, [HunYaoJiu, HunYiShe, PengHu]),
        (HunYaoJiu, [HunYiShe, PengHu, QiXiaoDui]),
        (ShiBaLuoHan, [PengHu]),
    ];

    /// <summary>
    /// Judges by shape alone. Patterns that hang on luck, wild tiles or tiles set aside end in the
    /// default, and the callers add them.
    /// </summary>
    static bool Matches(YakuType pattern, Split split, Holding hand)
    {
        // Below 30 the tens give the suit and the ones the number: 23 is number 3 of suit 2.
        var suits = split.Tiles.Where(tile => tile < 30).Select(tile => tile / 10).Distinct().Count();
        var honours = split.Tiles.Any(tile => tile > 30);
        var oneSuit = suits == 1 && !honours;
        var oneSuitAndHonours = suits <= 1;
        var ends = split.Tiles.All(tile => tile > 30 || tile % 10 is 1 or 9);
        var pairs = split.IsSevenPairs;
        // Wild tiles can make a pair of a kind that already has a pong. Pongs of 35 and 36 with a
        // pair of 35 must not pass as XiaoSanYuan, hence the tests on split.Pair.
        return pattern switch
        {
            JiHu => true,
            PingHu => split.AllChows,
            PengHu => split.AllPongs,
            HunYiShe => oneSuitAndHonours,
            QiXiaoDui => pairs,
            QingYiShe => oneSuit,
            HunPeng => split.AllPongs && oneSuitAndHonours,
            HaoHuaQiXiaoDui => pairs && split.Fours >= 1,
            XiaoSanYuan => split.PongsAmong(35, 36, 37) == 2 && split.Pair >= 35 && split.PongsAmong(split.Pair) == 0,
            XiaoSiXi => split.PongsAmong(31, 32, 33, 34) == 3 && split.Pair is >= 31 and <= 34 && split.PongsAmong(split.Pair) == 0,
            QingPeng => split.AllPongs && oneSuit,
            HunYaoJiu => split.AllPongs && ends,
            DaSanYuan => split.PongsAmong(35, 36, 37) == 3,
            DaSiXi => split.PongsAmong(31, 32, 33, 34) == 4,
            ZiYiSe => suits == 0,
            QingYaoJiu => split.AllPongs && ends && !honours,
            ShuangHaoHuaQiXiaoDui => pairs && split.Fours >= 2,
            SanHaoHuaQiXiaoDui => pairs && split.Fours >= 3,
            ShiBaLuoHan => hand.Melds.Count(meld => meld.IsKong) == 4,
            QingQiDui => pairs && oneSuit,
            HunQiDui => pairs && oneSuitAndHonours,
            HunYaoJiuQiXiaoDui or YaoJiuQiXiaoDui => pairs && ends,
            QingYaoJiuQiXiaoDui => pairs && ends && !honours,
            HunYiSeHaoHuaQiXiaoDui => pairs && oneSuitAndHonours && split.Fours >= 1,
            ZiYiSeQiXiaoDui => pairs && suits == 0,
            QingYiSeHaoHuaQiXiaoDui => pairs && oneSuit && split.Fours >= 1,
            HunYiSeShuangHhqxd => pairs && oneSuitAndHonours && split.Fours >= 2,
            QingYiSeShuangHhqxd => pairs && oneSuit && split.Fours >= 2,
            _ => false,
        };
    }
}
