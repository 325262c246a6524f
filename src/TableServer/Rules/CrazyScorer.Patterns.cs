/*
 * Collects the patterns of one reading of a hand as four sets and a pair, then passes them on to
 * be weighed. Consider clears the per-reading fields, sums up Sets and Pair as tile masks and runs
 * the finders that can apply, which add bits to patterns; Keep compares the result with the best
 * reading so far. Finders may add overlapping patterns, since Try drops those that another found
 * pattern replaces. TryScore must first have set the state of the whole hand, such as given, lone,
 * winning, konged and whole, while onlyWait is carried from one reading to the next.
 */
using System.Numerics;
using Protocol;
using static Protocol.YakuType;

namespace Lumora.TableServer.Rules;

/// <summary>Finds the patterns of a hand that is read as four sets and a pair.</summary>
sealed partial class CrazyScorer
{
    /// <summary>
    /// These masks cover the suited tiles only, so a test such as (tiles &amp; ~Even) == 0 also
    /// fails for a hand with honours.
    /// </summary>
    static readonly ulong Generals = Tile.Ranks(2, 5, 8),
        Even = Tile.Ranks(2, 4, 6, 8),
        Odd = Tile.Ranks(1, 3, 5, 7, 9);
    /// <summary>
    /// Low lies within Below5, as High does within Above5, so FindTiles tests the wider mask first
    /// and then picks the narrower pattern if that fits too.
    /// </summary>
    static readonly ulong Low = Tile.Ranks(1, 2, 3),
        Below5 = Tile.Ranks(1, 2, 3, 4),
        Mid = Tile.Ranks(4, 5, 6);
    static readonly ulong High = Tile.Ranks(7, 8, 9),
        Above5 = Tile.Ranks(6, 7, 8, 9),
        Fives = Tile.Ranks(5);

    /// <summary>The tiles that look the same upside down.</summary>
    static readonly ulong Symmetric =
        Tile.Dots & Tile.Ranks(1, 2, 3, 4, 5, 8, 9) | Tile.Bamboo & Tile.Ranks(2, 4, 5, 6, 8, 9) | Tile.Bit(Tile.White);

    static readonly ulong Green = Tile.Bamboo & Tile.Ranks(2, 3, 4, 6, 8) | Tile.Bit(Tile.Green);

    /// <summary>The moon (1 dot), flowers (5 dots) and snow (white), to which a wind belongs.</summary>
    static readonly ulong FlowerMoonAndSnow = Tile.Dots & Tile.Ranks(1, 5) | Tile.Bit(Tile.White);

    /// <summary>
    /// Constants, because FindHonours joins them into the patterns of a switch.
    /// </summary>
    const ulong East = 1UL << Tile.East,
        South = 1UL << Tile.South,
        West = 1UL << Tile.West,
        North = 1UL << Tile.North;

    /// <summary>
    /// Bit gives zero for a pattern without a factor in this game type, so adding one changes
    /// nothing and most finders need not ask first.
    /// </summary>
    void Add(YakuType pattern) => patterns |= Bit(pattern);

    /// <summary>
    /// Returns what Keep returns: true once the best reading reaches the cap or enough readings
    /// were tried.
    /// </summary>
    protected override bool Consider()
    {
        patterns = given;
        // FindChows only adds to these two counters and is skipped for three or more pongs, so
        // counts from the last reading would otherwise leak into this one.
        equalChows = 0;
        equalInTwoSuits = 0;
        var tiles = Tile.Bit(Pair);
        ulong pongs = 0;
        var pongCount = 0;
        // Both flags start with the pair and survive only if every set also holds such a tile. A
        // chow needs just one: 1-2-3 keeps ends, 3-4-5 keeps fives.
        bool ends = (tiles & Tile.Orphans) != 0,
            fives = (tiles & Fives) != 0;
        foreach (var set in Sets)
        {
            var own = Set.Kinds(set);
            tiles |= own;
            ends &= (own & Tile.Orphans) != 0;
            fives &= (own & Fives) != 0;
            if (Set.IsChow(set))
                continue;
            pongs |= own;
            pongCount++;
        }

        if (pongCount == 4)
            FindAllPongs(tiles);
        FindConcealedPongs();
        if (pongCount > 1)
            FindPongs(pongs, pongCount);
        // With three pongs only one chow is left, and each chow pattern needs at least two.
        if (pongCount < 3)
            FindChows();
        if ((pongs & Tile.Honours) != 0)
            FindHonours(pongs);
        if (SameInTwoSuits())
            Add(CZ_YinYangLiangYi);
        if (Hand.Melds.Count == 0 && IsNineGates(tiles))
            Add(JiuBaoLianDeng);
        if (ends)
            Add(CZ_quandaiyao);
        if (fives)
            Add(CZ_quandaiwu);
        FindTiles(tiles);
        FindWait();
        return Keep(patterns, Roots(tiles));
    }

    void FindAllPongs(ulong tiles)
    {
        Add(XueLiuAllPong);
        if ((tiles & ~Generals) == 0)
            Add(XueLiuJiangDui);
        if ((tiles & ~Even) == 0)
            Add(CZ_quanshuangke);
        // Lone means that no concealed set was left to form, so the hand waited for its pair with
        // a single tile.
        if (!lone)
            return;
        // Waiting with a wild tile and drawing a second one.
        if (Hand.Wild == 2)
            Add(isRedDragonGame ? CZ_hongzhongjingoudiao : CZ_huajingoudiao);
        else
            Add(XueLiuBigFish);
    }

    void FindConcealedPongs()
    {
        // Concealed kongs are among the melds, which the loop skips as they come first in Sets, so
        // none is counted twice. A pong is stored as its tile id, hence the comparison with
        // winning. A pong completed by a discard counts only if that tile can be placed elsewhere:
        // with 5-5-5 and 4-5-6, a discarded 5 can finish the chow.
        var concealed = Hand.ConcealedKongs;
        for (var i = Hand.Melds.Count; i < 4; i++)
            if (!Set.IsChow(Sets[i]) && (selfDrawn || Sets[i] != winning || CompletesAnother(i)))
                concealed++;
        if (concealed == 4)
            Add(CZ_sianke);
        else if (concealed == 3)
            Add(CZ_sananke);
        else if (concealed == 2)
            Add(CZ_shuanganke);
    }

    /// <summary>Whether another set or the pair also holds the winning tile, so that the discard can count as completing that one.</summary>
    bool CompletesAnother(int index)
    {
        for (var i = Hand.Melds.Count; i < 4; i++)
            if (i != index && Tile.IsIn(winning, Set.Kinds(Sets[i])))
                return true;
        return Pair == winning;
    }

    void FindPongs(ulong pongs, int count)
    {
        // Shifts each suit down to the same bits 1 to 9, so that equal ranks of different suits
        // line up. Honours are masked out.
        uint a = (uint)(pongs & Tile.Characters),
            b = (uint)((pongs & Tile.Dots) >> 10),
            c = (uint)((pongs & Tile.Bamboo) >> 20);
        // Where the game type has no pattern for three suits, the hand still gets the one for two.
        if ((a & b & c) != 0 && Bit(CZ_santongke) != 0)
            Add(CZ_santongke);
        else if ((a & b | a & c | b & c) != 0)
            Add(CZ_shuangtongke);

        // Four pongs with four ranks in a row use each rank once. Ranks 2 to 5 set bits 2 to 5,
        // and the shifts in Run4 leave bit 2. No honour pong can be among them.
        if (count == 4 && Run4(a | b | c))
        {
            var suits = (a != 0 ? 1 : 0) + (b != 0 ? 1 : 0) + (c != 0 ? 1 : 0);
            var run =
                suits == 1 ? CZ_silianke
                : suits == 2 ? CZ_LiangSeSiLian
                : CZ_SanSeSiJieGao;
            // A run of four ends the search, so its inner runs of three are not added. If the type
            // gives it no factor, those are looked for below.
            if (Bit(run) != 0)
            {
                Add(run);
                return;
            }
        }
        if (count < 3)
            return;
        // Goes from the fewest suits to the most, because a run within one suit also shows up in
        // the joined masks.
        if (Run3(a) || Run3(b) || Run3(c))
            Add(CZ_sanlianke);
        else if (Run3(a | b) || Run3(a | c) || Run3(b | c))
            Add(CZ_LiangSeSanLian);
        else if (Run3(a | b | c))
            Add(CZ_sanjiegao);

        static bool Run3(uint ranks) => (ranks & ranks >> 1 & ranks >> 2) != 0;
        static bool Run4(uint ranks) => (ranks & ranks >> 1 & ranks >> 2 & ranks >> 3) != 0;
    }

    void FindHonours(ulong pongs)
    {
        var pair = Tile.Bit(Pair);
        var dragons = BitOperations.PopCount(pongs & Tile.Dragons);
        // The pair completes the small pattern only if it is a dragon of a kind that is not
        // already a pong; the winds below follow the same rule.
        if (dragons == 3)
            Add(DaSanYuan);
        else if (dragons == 2)
            Add((pair & Tile.Dragons & ~pongs) != 0 ? XiaoSanYuan : CZ_shuangjianke);
        else if (dragons == 1)
            Add(CZ_jianke);

        var winds = BitOperations.PopCount(pongs & Tile.Winds);
        if (winds == 4)
            Add(DaSiXi);
        else if (winds == 3)
            Add((pair & Tile.Winds & ~pongs) != 0 ? XiaoSiXi : CZ_sanfengke);
        else if (winds == 2)
            Add(
                (pongs & Tile.Winds) switch
                {
                    South | North => CZ_ZouNanChuangBei,
                    East | West => CZ_WuWenDongXi,
                    West | North => CZ_XiBeiDaBiaoKe,
                    East | South => CZ_KongQueNanFei,
                    _ => None,
                }
            );
        // The exact comparison demands all three other pongs, so this takes four pongs, with any
        // pair.
        if (winds == 1 && (pongs & ~Tile.Winds) == FlowerMoonAndSnow)
            Add(CZ_FengHuaXueYue);
    }

    void FindChows()
    {
        const uint outer = 1u << 1 | 1u << 7; // 123 and 789
        const uint straight = outer | 1u << 4; // and 456
        // Chow counts: one number for each suit, with 4 bits for each starting rank.
        Span<ulong> suits = stackalloc ulong[3];
        // Characters 1-2-3 twice and 4-5-6 once give the count 0x10020 and the starts 0b10010. The
        // counts show repeats, the starts show steps between chows. Four chows at most cannot
        // overflow a 4-bit field.
        Span<uint> starts = stackalloc uint[3];
        foreach (var set in Sets)
        {
            if (!Set.IsChow(set))
                continue;
            var low = Set.Low(set);
            suits[low / 10] += 1UL << 4 * (low % 10);
            starts[low / 10] |= 1u << low % 10;
        }
        for (var suit = 0; suit < 3; suit++)
        {
            var own = starts[suit];
            if (own == 0)
                continue;
            for (var rank = 1; rank <= 7; rank++)
            {
                var number = Count(suits[suit], rank);
                // Two or three equal chows make one pair, four make two. Across suits the smaller
                // count decides, and looking only at later suits takes each pair of suits once.
                equalChows += number / 2;
                for (var other = suit + 1; other < 3; other++)
                    equalInTwoSuits += Math.Min(number, Count(suits[other], rank));
            }
            if ((own & own >> 3) != 0)
                Add(CZ_lianliu);
            if ((own & outer) == outer)
                Add(CZ_laoshaofu);
            if ((own & straight) == straight)
                Add(CZ_qinglong);
            // The starts may lie one or two ranks apart. Four that are two apart can only be 1, 3,
            // 5 and 7.
            if ((own & own >> 1 & own >> 2 & own >> 3) != 0 || (own & own >> 2 & own >> 4 & own >> 6) != 0)
                Add(CZ_yisesibugao);
            else if ((own & own >> 1 & own >> 2) != 0 || (own & own >> 2 & own >> 4) != 0)
                Add(CZ_yisesanbugao);
            if (Count(suits[suit], 1) == 2 && Count(suits[suit], 7) == 2 && Pair == suit * 10 + 5)
                Add(CZ_yiseshuanglonghui);
        }
        // Added once however many pairs there are, since Try shifts by the count less one. The
        // count must therefore be positive when the bit is set; the same holds for
        // equalInTwoSuits.
        if (equalChows > 0)
            Add(CZ_YiBanGao);
        if (equalInTwoSuits > 0)
            Add(CZ_xixiangfeng);

        static int Count(ulong chows, int rank) => (int)(chows >> 4 * rank & 15);
    }

    /// <summary>Whether two sets of one suit are repeated in another suit.</summary>
    bool SameInTwoSuits()
    {
        Span<int> sorted = stackalloc int[4];
        for (var i = 0; i < 4; i++)
        {
            if (!Tile.IsSuited(Set.Low(Sets[i])))
                return false;
            // By suit first, then by shape and rank.
            sorted[i] = Set.Low(Sets[i]) / 10 * 1000 + (Set.IsChow(Sets[i]) ? 100 : 0) + Set.Low(Sets[i]) % 10;
        }
        // A pong of 5 and the chow 1-2-3 in both characters and dots sort to 5, 101, 1005, 1101.
        // The thousands must then pair up as two different suits, and the remainders must match
        // crosswise.
        sorted.Sort();
        return sorted[0] / 1000 == sorted[1] / 1000
            && sorted[1] / 1000 < sorted[2] / 1000
            && sorted[2] / 1000 == sorted[3] / 1000
            && sorted[0] % 1000 == sorted[2] % 1000
            && sorted[1] % 1000 == sorted[3] % 1000;
    }

    /// <summary>1112345678999 of one suit and any one more.</summary>
    bool IsNineGates(ulong tiles)
    {
        var suit = Pair / 10;
        if (suit > 2 || tiles != Tile.Suits[suit + 1])
            return false;
        // The minimum counts add up to 13 of the 14 tiles, so exactly one tile of any rank is left
        // over. Held counts wild tiles as what they stand for.
        for (var rank = 1; rank <= 9; rank++)
            if (Held(suit * 10 + rank) < (rank is 1 or 9 ? 3 : 1))
                return false;
        return true;
    }

    /// <summary>
    /// Counts a kind over all sets and the pair of this reading. A kong counts as three here, which
    /// is why Roots leaves out konged kinds.
    /// </summary>
    int Held(int cid)
    {
        var held = Pair == cid ? 2 : 0;
        foreach (var set in Sets)
            held +=
                set == cid ? 3
                : Set.IsChow(set) && Tile.IsIn(cid, Set.Kinds(set)) ? 1
                : 0;
        return held;
    }

    /// <summary>Finds the patterns that depend only on which tile kinds the hand holds, whether as sets or as pairs.</summary>
    void FindTiles(ulong tiles)
    {
        var suits = ((tiles & Tile.Characters) != 0 ? 1 : 0) + ((tiles & Tile.Dots) != 0 ? 1 : 0) + ((tiles & Tile.Bamboo) != 0 ? 1 : 0);
        var honours = (tiles & Tile.Honours) != 0;
        if (suits == 0)
            Add(ZiYiSe);
        else if (suits == 1)
            Add(honours ? HunYiShe : XueLiuPureOneSuit);
        else if (suits == 2)
            Add(CZ_queyimen);
        else if ((tiles & Tile.Winds) != 0 && (tiles & Tile.Dragons) != 0)
            Add(CZ_wumenqi);
        // Honours are orphans too. A hand of honours alone is left out of the second case, as it
        // already has its own pattern above.
        if ((tiles & Tile.Orphans) == 0)
            Add(CZ_duanyao);
        else if ((tiles & ~Tile.Orphans) == 0 && suits > 0)
            Add(honours ? HunYaoJiu : XueLiuQingYaojiu);

        if (!honours)
        {
            Add(CZ_wuzi);
            if ((tiles & ~Below5) == 0)
                Add((tiles & ~Low) == 0 ? CZ_quanxiao : CZ_xiaoyuwu);
            else if ((tiles & ~Above5) == 0)
                Add((tiles & ~High) == 0 ? CZ_quanda : CZ_dayuwu);
            else if ((tiles & ~Mid) == 0)
                Add(CZ_quanzhong);
            if ((tiles & ~Even) == 0)
                Add(CZ_QuanShuang);
            else if ((tiles & ~Odd) == 0)
                Add(CZ_QuanDan);
        }
        else if (suits > 0)
        {
            // Only the suited tiles are tested, since the honours would fail both masks.
            if ((tiles & Tile.Suited & ~Even) == 0)
                Add(CZ_HunShuang);
            else if ((tiles & Tile.Suited & ~Odd) == 0)
                Add(CZ_HunDan);
        }
        if ((tiles & ~Symmetric) == 0)
            Add(CZ_TuiBuDao);
        if ((tiles & ~Green) == 0)
            Add(CZ_lvyise);
    }

    /// <summary>Finds the closed and edge waits: the only possible winning tile completes the middle of a chow, or 1-2 or 8-9.</summary>
    void FindWait()
    {
        // onlyWait is null until checked. It depends on the hand and not on the reading, so a
        // false ends this for all later readings.
        if (!Tile.IsSuited(winning) || Hand.IsWild(winning) || onlyWait == false)
            return;
        bool middle = false,
            edge = false;
        for (var i = Hand.Melds.Count; i < 4; i++)
        {
            if (!Set.IsChow(Sets[i]))
                continue;
            var low = Set.Low(Sets[i]);
            middle |= low + 1 == winning;
            // The edge waits are the 3 of 1-2-3 and the 7 of 7-8-9.
            edge |= low % 10 == 1 && low + 2 == winning || low % 10 == 7 && low == winning;
        }
        // The costly check runs only when a chow fits, and at most once for each hand.
        if (!middle && !edge || !(onlyWait ??= IsOnlyWait()))
            return;
        Add(middle ? CZ_KanZhang : CZ_BianZhang);
    }

    /// <summary>
    /// Takes the winning tile out of whole, which must contain it, and tries every other allowed
    /// kind in its place. The first one that completes the hand proves a second wait. All counts
    /// are restored before returning.
    /// </summary>
    bool IsOnlyWait()
    {
        // The running search has changed the hand's counts, so this check uses the copy.
        var present = wholePresent;
        if (--whole[winning] == 0)
            present &= ~Tile.Bit(winning);
        var only = true;
        for (var left = kinds & ~Tile.Suits[missingSuit] & ~Tile.Bit(winning); left != 0 && only; left &= left - 1)
        {
            var cid = BitOperations.TrailingZeroCount(left);
            whole[cid]++;
            only = !Shape.Fits(whole, present | Tile.Bit(cid), Hand.Wild, Hand.Sets, true, kinds);
            whole[cid]--;
        }
        whole[winning]++;
        return only;
    }

    /// <summary>
    /// Counts kinds held four times or more without a kong, such as the 5 in 5-5-5 and 4-5-6. Each
    /// root doubles the worth in Try. Konged kinds are skipped, and kongs count only in the red
    /// dragon games, through the starting value.
    /// </summary>
    int Roots(ulong tiles)
    {
        var roots = isRedDragonGame ? Hand.Kongs : 0;
        for (var left = tiles & ~konged; left != 0; left &= left - 1)
            if (Held(BitOperations.TrailingZeroCount(left)) >= 4)
                roots++;
        return roots;
    }
}
