/*
 * Works out what a winning hand is worth in the crazy games, where wild tiles can stand for others
 * and the patterns of one reading multiply. Total collects the patterns that hold for any reading
 * with Given, adds those that Found sees in each split, and keeps the best product from Worth,
 * doubled for each of the Roots. Luck, a hand without wild tiles and the like double that result,
 * and the limit comes last. Given and Found may list patterns that overlap or that the room does
 * not know, since Worth and Product sort them out.
 */
using Lumora.TableServer.Rules;
using Protocol;
using static Protocol.YakuType;

namespace Lumora.Rounds;

/// <summary>Judges wins of the crazy games, where all patterns of a hand multiply.</summary>
sealed class SlowCrazyJudge(GameRules rules, IReadOnlyList<int> wildKinds) : ISlowJudge
{
    /// <summary>
    /// Only patterns that are worth something in this room; Worth drops all others.
    /// </summary>
    readonly Dictionary<YakuType, Pattern> fans = Pattern
        .All.Where(pattern => rules.FanValue(pattern.Id) > 0)
        .ToDictionary(pattern => (YakuType)pattern.Id);

    // A red dragon is only ever wild where it is.
    readonly int[] standIns = [.. Tile.Each(rules.Kinds).Where(cid => cid < (wildKinds.Contains(Tile.Red) ? 30 : Tile.FirstFlower))];

    public long Total(Holding hand, int winning, Luck luck)
    {
        int[] tiles = [.. hand.Concealed, winning];
        // Leaves out the missing suit, so that a wild tile cannot stand for it and a natural tile
        // of it spoils the hand below.
        int[] natural = [.. tiles.Where(cid => !wildKinds.Contains(cid))],
            kinds = [.. standIns.Where(cid => cid / 10 + 1 != hand.MissingSuit)];
        var wild = tiles.Length - natural.Length;
        // With four melds only one tile is held. If that is the wild one, it would pair with
        // anything, so only a second wild tile may finish the hand.
        if (natural.Any(cid => !kinds.Contains(cid)) || hand.Melds.Count == 4 && wild == 1 && !wildKinds.Contains(winning))
            return 0;

        var given = Given(hand, winning, luck, wild);
        // Patterns and roots are weighed together for each split, because the reading with the
        // best patterns need not have the most roots. No split gives 0.
        var best = Split
            .All(hand, natural, wild, kinds)
            .Select(split => Worth([.. Found(split, hand, winning, luck.HasFlag(Luck.SelfDrawn), wild), .. given]) << Roots(split, hand))
            .DefaultIfEmpty()
            .Max();
        // This hand has no sets and so is judged apart from the splits. The natural tiles may hold
        // one pair at most, and wild tiles fill the gaps: with 12 different ends and two wild
        // tiles, one is the missing kind and the other makes the pair.
        if (tiles.Length == 14 && natural.All(IsEnd) && natural.Length - natural.Distinct().Count() <= 1 && fans.ContainsKey(ShiSanYao))
            best = Math.Max(best, Worth([(ShiSanYao, 1), .. given]));

        var concealed = hand.Melds.All(meld => meld.Kind == MeldKind.ConcealedKong);
        foreach (
            var doubles in new[]
            {
                luck.HasFlag(Luck.SelfDrawn),
                luck.HasFlag(Luck.AfterKong),
                luck.HasFlag(Luck.LastTile),
                luck.HasFlag(Luck.LastDiscard),
                luck.HasFlag(Luck.RobbedKong),
                luck.HasFlag(Luck.DiscardAfterKong),
                wild == 0,
                concealed,
            }
        )
            if (doubles)
                best *= 2;
        // The multiplication binds before the shift: 8 with an OpenHand of 2 and one wild kong
        // gives 16 << 1 = 32.
        best = best * hand.OpenHand << hand.WildKongs;
        return rules.MaxWin > 0 ? Math.Min(best, rules.MaxWin) : best;
    }

    /// <summary>The patterns that do not depend on how the hand is read.</summary>
    static List<(YakuType Pattern, int Count)> Given(Holding hand, int winning, Luck luck, int wild)
    {
        var found = new List<(YakuType, int)>();
        void If(bool holds, YakuType pattern)
        {
            if (holds)
                found.Add((pattern, 1));
        }
        If(luck.HasFlag(Luck.Heaven), TianHu);
        If(luck.HasFlag(Luck.Earth), DiHu);
        If(hand.ReadySinceDeal, CZ_QishouJiao);
        If(Tile.IsIn(winning, hand.LastCopies), CZ_JueZhang);
        If(luck.HasFlag(Luck.SelfDrawn) && hand.Melds.All(meld => meld.Kind == MeldKind.ConcealedKong), CZ_BuQiuRen);
        // The count includes the winning tile if that is wild.
        If(wild is 3 or 4, CZ_SanHuaJuDing);
        If(wild >= 5, CZ_WuGuoFengDeng);
        var kongs = hand.Melds.Count(meld => meld.IsKong);
        var hidden = hand.Melds.Count(meld => meld.Kind == MeldKind.ConcealedKong);
        // Three kongs with one concealed give this and CZ_shierjinchai; with two concealed the
        // next line takes its place.
        If(kongs >= 2 && hidden < 2, CZ_shuangminggang);
        If(hidden >= 2, CZ_shuangangang);
        If(kongs >= 3, CZ_shierjinchai);
        If(kongs == 4, XueLiuAllKong);
        return found;
    }

    /// <summary>The product of the patterns. One that replaces others may be left out, so that these count.</summary>
    long Worth((YakuType Pattern, int Count)[] all)
    {
        var found = all.Where(fan => fans.ContainsKey(fan.Pattern)).ToArray();
        var replacing = found.Where(fan => fans[fan.Pattern].Replaces.Count > 0).ToArray();
        // Tries all ways to leave replacing patterns out, including leaving out none; two of them
        // make four attempts. Except also merges equal entries, so a pattern listed twice with the
        // same count is used once.
        return Subsets(replacing).Max(without => Product([.. found.Except(without)]));
    }

    long Product((YakuType Pattern, int Count)[] found)
    {
        // Whatever another found pattern contains does not multiply, even if that other one is
        // silent itself.
        var silent = found.SelectMany(fan => fans[fan.Pattern].Contained).Select(id => (YakuType)id).ToHashSet();
        var worth = 1L;
        // The count is an exponent: a value of 2 found twice gives 4, and a count of 0 multiplies
        // nothing.
        foreach (var (pattern, count) in found)
            for (var i = 0; i < count && !silent.Contains(pattern); i++)
                worth *= rules.FanValue(pattern);
        return worth;
    }

    int Roots(Split split, Holding hand)
    {
        // Each kind held four times without a kong is a root, such as 14 in a pong and again in 14
        // 15 16. Kongs count only in categories 35 and 36, and seven pairs have no roots because
        // Found gives their fours patterns of their own.
        var konged = hand.Melds.Where(meld => meld.IsKong).Select(meld => meld.Cid).ToArray();
        if (split.IsSevenPairs)
            return 0;
        return split.Tiles.CountBy(tile => tile).Count(group => group.Value >= 4 && !konged.Contains(group.Key))
            + (rules.Category is 35 or 36 ? konged.Length : 0);
    }

    /// <summary>
    /// Honours count as ends here, besides the ones and nines.
    /// </summary>
    static bool IsEnd(int tile) => tile > 30 || tile % 10 is 1 or 9;

    static int Suit(int tile) => tile / 10;

    IEnumerable<(YakuType Pattern, int Count)> Found(Split split, Holding hand, int winning, bool selfDrawn, int wild)
    {
        var found = new List<(YakuType, int)>();
        void If(bool holds, YakuType pattern, int count = 1)
        {
            if (holds)
                found.Add((pattern, count));
        }

        int[] tiles = split.Tiles,
            suited = [.. tiles.Where(tile => tile < 30)];
        int[][] pongs = [.. split.Pongs],
            chows = [.. split.Chows];
        var hidden = hand.Melds.Count(meld => meld.Kind == MeldKind.ConcealedKong);
        bool Only(params int[] ranks) => tiles.All(tile => tile < 30 && ranks.Contains(tile % 10));
        bool Among(params int[] kinds) => tiles.All(kinds.Contains);

        If(split.AllPongs, XueLiuAllPong);
        // With a lone wild tile, another one has to be drawn.
        If(
            split.AllPongs && split.Melds == 4,
            wild < 2 ? XueLiuBigFish
                : rules.Category is 35 or 36 ? CZ_hongzhongjingoudiao
                : CZ_huajingoudiao
        );

        // A discard finishes a pong, unless the tile is needed elsewhere in the hand as well.
        var own = split.Sets.Skip(split.Melds).ToArray();
        // The winning kind also serves as the pair or in another set. A discarded 15 that makes 15
        // 15 15 spoils that concealed pong, but not if the hand also has 14 15 16, because the
        // discard can then belong to the chow.
        var elsewhere = split.Pair == winning || own.Count(set => set.Contains(winning)) > 1;
        var concealed = hidden + own.Count(set => set[0] == set[1] && (selfDrawn || set[0] != winning || elsewhere));
        If(concealed == 2, CZ_shuanganke);
        If(concealed == 3, CZ_sananke);
        If(concealed == 4, CZ_sianke);

        if (split.IsSevenPairs)
        {
            found.Add(
                (
                    split.Fours switch
                    {
                        0 => XueLiuSevenPairs,
                        1 => XueLiuDragonSeven,
                        2 => XL_DoubleDragon,
                        _ => XL_ThreeDragon,
                    },
                    1
                )
            );
            var kinds = tiles.Distinct().Order().ToArray();
            If(Only(2, 5, 8), JiangQiDui);
            // The kinds are different and in order, so a distance of 6 between the first and the
            // last means seven in a row, such as 12 to 18.
            If(kinds.Length == 7 && kinds[6] < 30 && kinds[6] - kinds[0] == 6 && Suit(kinds[0]) == Suit(kinds[6]), CZ_lianqidui);
            If(kinds.Length == 7 && kinds[0] > 30, CZ_QiXingLanYue);
        }
        // The thirteen tiles of the pattern in the suit of the first tile. Each tile of the hand
        // strikes one off the list, so exactly one of the 14 may find nothing left to strike.
        var nine = new[] { 1, 1, 1, 2, 3, 4, 5, 6, 7, 8, 9, 9, 9 }.Select(rank => tiles[0] / 10 * 10 + rank).ToList();
        If(
            hand.Melds.Count == 0
                && tiles.Length == 14
                && tiles.Select(Suit).Distinct().Count() == 1
                && tiles[0] < 30
                && tiles.Count(tile => !nine.Remove(tile)) == 1,
            JiuBaoLianDeng
        );

        var ranks = pongs.Where(set => set[0] < 30).GroupBy(set => set[0] % 10, set => Suit(set[0])).ToArray();
        If(ranks.Any(suits => suits.Distinct().Count() == 2), CZ_shuangtongke);
        // Where the room has no value for three suits, the pattern for two stands in.
        If(ranks.Any(suits => suits.Distinct().Count() == 3), fans.ContainsKey(CZ_santongke) ? CZ_santongke : CZ_shuangtongke);
        var rows = new HashSet<YakuType>();
        // Looks at each choice of pongs, since a row may leave some out: 13 14 15 23 is no row as
        // a whole, but 13 14 15 and 23 14 15 are.
        foreach (var row in Subsets([.. pongs.Where(set => set[0] < 30).Select(set => set[0])]))
        {
            // Only the ranks have to follow each other; the suits then decide the pattern. Pongs
            // of 13, 14 and 25 have ranks 3 4 5 in two suits and give CZ_LiangSeSanLian.
            var order = row.Select(tile => tile % 10).Order().ToArray();
            if (order.Length < 3 || order.Where((rank, i) => rank != order[0] + i).Any())
                continue;
            rows.Add(
                (order.Length, row.Select(Suit).Distinct().Count()) switch
                {
                    (4, 1) => CZ_silianke,
                    (4, 2) => CZ_LiangSeSiLian,
                    (4, _) => CZ_SanSeSiJieGao,
                    (_, 1) => CZ_sanlianke,
                    (_, 2) => CZ_LiangSeSanLian,
                    _ => CZ_sanjiegao,
                }
            );
        }
        // Lists only the first pattern in this order that the room values. Four in a row also
        // contain rows of three, so a room without a value for the four falls back to one of
        // those.
        If(
            true,
            new[] { CZ_silianke, CZ_LiangSeSiLian, CZ_SanSeSiJieGao, CZ_sanlianke, CZ_LiangSeSanLian, CZ_sanjiegao }.FirstOrDefault(
                pattern => rows.Contains(pattern) && fans.ContainsKey(pattern)
            )
        );

        If(split.AllPongs && Only(2, 4, 6, 8), CZ_quanshuangke);
        If(split.AllPongs && Only(2, 5, 8), XueLiuJiangDui);
        // With wild tiles the pair can be of the same kind as a pong. Then it is no further dragon
        // or wind, and the patterns that need one do not hold.
        var other = split.PongsAmong(split.Pair) == 0;
        var dragons = split.PongsAmong(35, 36, 37);
        If(dragons == 1, CZ_jianke);
        If(dragons == 2, CZ_shuangjianke);
        If(dragons == 2 && split.Pair >= 35 && other, XiaoSanYuan);
        If(dragons == 3, DaSanYuan);
        If(split.PongsAmong(32, 34) == 2, CZ_ZouNanChuangBei);
        If(split.PongsAmong(31, 33) == 2, CZ_WuWenDongXi);
        If(split.PongsAmong(33, 34) == 2, CZ_XiBeiDaBiaoKe);
        If(split.PongsAmong(31, 32) == 2, CZ_KongQueNanFei);
        var winds = split.PongsAmong(31, 32, 33, 34);
        If(winds == 3, CZ_sanfengke);
        If(winds == 3 && split.Pair is >= 31 and <= 34 && other, XiaoSiXi);
        If(winds == 4, DaSiXi);
        If(winds == 1 && split.PongsAmong(15, 37, 11) == 3, CZ_FengHuaXueYue);

        var starts = chows.Select(set => set[0]).ToArray();
        // Counts pairs of equal chows: three equal ones make one pair, four make two.
        If(true, CZ_YiBanGao, starts.CountBy(start => start).Sum(group => group.Value / 2));
        // Pairs chows of the same rank in two suits. Starts of 3, 3, 13 and 13 give two pairs; 3,
        // 13 and 23 give three, one for each two suits.
        If(
            true,
            CZ_xixiangfeng,
            (
                from rank in Enumerable.Range(1, 7)
                from pair in new[] { (0, 10), (0, 20), (10, 20) }
                select Math.Min(starts.Count(start => start == rank + pair.Item1), starts.Count(start => start == rank + pair.Item2))
            ).Sum()
        );
        // The suit has to be compared because a step can cross into the next one: 7 + 4 is 11.
        bool Rows(params int[] steps) =>
            starts.Any(start => steps.All(step => starts.Contains(start + step) && Suit(start) == Suit(start + step)));
        bool Dragon(int suit, params int[] firsts) => firsts.All(rank => starts.Contains(10 * suit + rank));
        If(Rows(3), CZ_lianliu);
        If(Enumerable.Range(0, 3).Any(suit => Dragon(suit, 1, 7)), CZ_laoshaofu);
        If(Rows(1, 2) || Rows(2, 4), CZ_yisesanbugao);
        If(Enumerable.Range(0, 3).Any(suit => Dragon(suit, 1, 4, 7)), CZ_qinglong);
        If(Rows(1, 2, 3) || Rows(2, 4, 6), CZ_yisesibugao);
        // Describes each set by its ranks alone, so that the sets of two suits can be compared as
        // text; melds are included, honours left out.
        var bySuit = split
            .Sets.Where(set => set[0] < 30)
            .GroupBy(set => Suit(set[0]), set => string.Join(' ', set.Select(tile => tile % 10)))
            .ToArray();
        If(
            bySuit.Length == 2 && bySuit.All(group => group.Count() == 2) && bySuit[0].Order().SequenceEqual(bySuit[1].Order()),
            CZ_YinYangLiangYi
        );
        // Two chows from 1, two from 7 and a pair of fives in one suit, such as starts 11 11 17 17
        // with the pair 15. The length is tested first because Min throws on an empty list.
        If(
            starts.Length == 4
                && starts.Min() is var one
                && one % 10 == 1
                && starts.Order().SequenceEqual([one, one, one + 6, one + 6])
                && split.Pair == one + 4,
            CZ_yiseshuanglonghui
        );

        // Counts suits without the honours, so a hand of honours alone has 0.
        var suits = suited.Select(Suit).Distinct().Count();
        var honours = suited.Length < tiles.Length;
        If(suits == 2, CZ_queyimen);
        If(!honours, CZ_wuzi);
        If(suits == 1 && honours, HunYiShe);
        If(suits == 1 && !honours, XueLiuPureOneSuit);
        If(suits == 0, ZiYiSe);
        If(suits == 3 && tiles.Any(tile => tile is > 30 and < 35) && tiles.Any(tile => tile >= 35), CZ_wumenqi);
        If(!tiles.Any(IsEnd), CZ_duanyao);
        If(!split.IsSevenPairs && split.Sets.All(set => set.Any(IsEnd)) && IsEnd(split.Pair), CZ_quandaiyao);
        If(tiles.All(IsEnd) && honours && suits > 0, HunYaoJiu);
        If(tiles.All(IsEnd) && !honours, XueLiuQingYaojiu);
        If(
            !split.IsSevenPairs
                && split.Sets.All(set => set.Any(tile => tile < 30 && tile % 10 == 5))
                && split.Pair < 30
                && split.Pair % 10 == 5,
            CZ_quandaiwu
        );
        If(Only(1, 2, 3, 4), CZ_xiaoyuwu);
        If(Only(6, 7, 8, 9), CZ_dayuwu);
        If(Only(1, 2, 3), CZ_quanxiao);
        If(Only(4, 5, 6), CZ_quanzhong);
        If(Only(7, 8, 9), CZ_quanda);
        If(Only(2, 4, 6, 8), CZ_QuanShuang);
        If(Only(1, 3, 5, 7, 9), CZ_QuanDan);
        If(honours && suits > 0 && suited.All(tile => tile % 2 == 0), CZ_HunShuang);
        If(honours && suits > 0 && suited.All(tile => tile % 10 % 2 == 1), CZ_HunDan);
        If(Among(11, 12, 13, 14, 15, 18, 19, 22, 24, 25, 26, 28, 29, 37), CZ_TuiBuDao);
        If(Among(22, 23, 24, 26, 28, 36), CZ_lvyise);

        // Only chows finished in the hand count, not melds. A 12 between 11 and 13 is a middle
        // wait; a 13 after 11 12 or a 17 before 18 19 is an edge wait.
        var middle = own.Any(set => set[0] != set[1] && set[1] == winning);
        var edge = own.Any(set => set[0] != set[1] && (set[2] == winning && winning % 10 == 3 || set[0] == winning && winning % 10 == 7));
        // IsOnlyWait is slow and runs only when such a chow exists. If the tile fits both ways,
        // the middle is taken.
        If((middle || edge) && IsOnlyWait(hand, winning), middle ? CZ_KanZhang : CZ_BianZhang);
        return found;
    }

    bool IsOnlyWait(Holding hand, int winning)
    {
        // The hand before the winning tile, whose own wild tiles may still stand for any of the
        // kinds. The wait is the only one if no other kind completes it.
        int[] natural = [.. hand.Concealed.Where(cid => !wildKinds.Contains(cid))],
            kinds = [.. standIns.Where(cid => cid / 10 + 1 != hand.MissingSuit)];
        return kinds.All(cid => cid == winning || !Split.Completes([.. natural, cid], hand.Concealed.Count - natural.Length, true, kinds));
    }

    /// <summary>
    /// Each bit of the mask decides on one item, so n items give 2 to the power of n choices, from
    /// none to all, in their original order.
    /// </summary>
    static IEnumerable<T[]> Subsets<T>(T[] items) =>
        Enumerable.Range(0, 1 << items.Length).Select(mask => items.Where((_, i) => (mask >> i & 1) != 0).ToArray());
}
