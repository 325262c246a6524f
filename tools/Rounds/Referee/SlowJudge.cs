using Lumora.TableServer.Rules;
using Protocol;
using static Protocol.YakuType;

namespace Lumora.Rounds;

/// <summary>
/// A simple reference implementation of the Guangdong patterns: it tries every kind for every wild tile and every way to split the
/// hand. Far too slow for play, but easy to verify.
/// </summary>
sealed class SlowJudge(GameRules rules, int[] wildKinds)
{
    readonly int[] standIns = [.. Tile.Each(rules.Kinds).Where(cid => cid < Tile.FirstFlower)];

    /// <summary>The value of the best pattern, and which it is; 0 when the hand does not win.</summary>
    public (int Value, YakuType Pattern) Best(Holding hand, int winning)
    {
        int[] tiles = [.. hand.Concealed, winning];
        int[] natural = [.. tiles.Where(cid => !wildKinds.Contains(cid))];
        var wild = tiles.Length - natural.Length;
        var best = (Value: 0, Pattern: None);
        void Try(YakuType pattern)
        {
            if ((rules.FanValue(pattern), pattern).CompareTo(best) > 0)
                best = (rules.FanValue(pattern), pattern);
        }

        if (wild >= 4)
            Try(SiGuiHu);
        if (tiles.Length == 14 && IsOrphans(natural))
            Try(ShiSanYao);
        foreach (var substitutes in Choices(wild, 0))
        foreach (var split in Split.All(hand, [.. natural, .. substitutes]))
        foreach (YakuType pattern in rules.FanValues.Keys)
            if (Matches(pattern, split, hand))
                Try(pattern);
        return best;
    }

    /// <summary>The value of all patterns of the best reading, where they add up.</summary>
    public int Sum(Holding hand, int winning)
    {
        int[] tiles = [.. hand.Concealed, winning];
        int[] natural = [.. tiles.Where(cid => !wildKinds.Contains(cid))];
        var best = tiles.Length == 14 && IsOrphans(natural) ? rules.FanValue(ShiSanYao) : 0;
        foreach (var substitutes in Choices(tiles.Length - natural.Length, 0))
        foreach (var split in Split.All(hand, [.. natural, .. substitutes]))
        {
            var found = rules.FanValues.Keys.Select(id => (YakuType)id).Where(pattern => Matches(pattern, split, hand)).ToHashSet();
            if (split.IsSevenPairs && split.Tiles.All(tile => tile > 30 || tile % 10 is 1 or 9) && !found.Contains(ZiYiSe))
                found.Add(HunYaoJiu);
            foreach (var (pattern, contained) in includes)
                if (found.Contains(pattern))
                    found.ExceptWith(contained);
            if (found.Count > 1)
                found.Remove(JiHu);
            if (found.Count > 1)
                found.Remove(PingHu);
            best = Math.Max(best, found.Sum(rules.FanValue));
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

    IEnumerable<int[]> Choices(int number, int from)
    {
        if (number == 0)
        {
            yield return [];
            yield break;
        }
        for (var i = from; i < standIns.Length; i++)
            foreach (var rest in Choices(number - 1, i))
                yield return [standIns[i], .. rest];
    }

    static bool IsOrphans(int[] natural) =>
        natural.All(cid => cid > 30 || cid % 10 is 1 or 9) && natural.Length - natural.Distinct().Count() <= 1;

    static bool Matches(YakuType pattern, Split split, Holding hand)
    {
        var suits = split.Tiles.Where(tile => tile < 30).Select(tile => tile / 10).Distinct().Count();
        var honours = split.Tiles.Any(tile => tile > 30);
        var oneSuit = suits == 1 && !honours;
        var oneSuitAndHonours = suits <= 1;
        var ends = split.Tiles.All(tile => tile > 30 || tile % 10 is 1 or 9);
        var pairs = split.IsSevenPairs;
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
