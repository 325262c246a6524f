using Protocol;
using static Protocol.GameType;
using static Protocol.YakuType;
using Detail = Protocol.Bean_Desk_BaseMultiInfo;

namespace Lumora.TableServer.Rules;

/// <summary>Scores the crazy games, where all patterns multiply. Finds the reading of the hand with the highest product.</summary>
sealed partial class CrazyScorer : ReadingScorer, IScorer
{
    /// <summary>The search stops after this many readings (six or more wild tiles) and keeps the best so far.</summary>
    const int EnoughReadings = 50_000;

    /// <summary>A hand read in one way: the patterns that count, and how often those count that can do so several times.</summary>
    readonly record struct Reading(UInt128 Patterns, int Roots, int EqualChows, int EqualInTwoSuits, long Worth);

    // The patterns of the type as bits, with their factors and what they replace.
    readonly UInt128[] bits = new UInt128[Pattern.All.Where(pattern => pattern.Values.Count > 0).Max(pattern => pattern.Id) + 1];
    readonly Fan[] fans;
    readonly UInt128[] replaced;

    /// <summary>The patterns that could be worth less than all they replace.</summary>
    readonly UInt128 doubtful;

    readonly GameRules rules;
    readonly ulong kinds;

    /// <summary>In these types red dragons are wild, and each kong counts as a root.</summary>
    readonly bool isRedDragonGame;

    // State shared by all readings of the current hand.
    int winning,
        missingSuit;
    bool selfDrawn,
        lone;
    UInt128 given;
    ulong konged,
        wholePresent;

    /// <summary>The concealed tiles by kind. The search changes the hand's own counts.</summary>
    readonly byte[] whole = new byte[Tile.Kinds];

    // The current reading, and the best one so far.
    UInt128 patterns;
    int equalChows,
        equalInTwoSuits;
    Reading best;

    /// <summary>What a reading must be worth to reach the room's cap with the factors that all readings share.</summary>
    long wholeCap;
    int readings;
    bool? onlyWait;

    public CrazyScorer(GameRules rules)
    {
        this.rules = rules;
        kinds = rules.Kinds & ~Tile.Flowers;
        isRedDragonGame = rules.Type is TYPE_HONGZHONGXUELIU or TYPE_HONGZHONGXUELIU_BXP;
        if (isRedDragonGame)
            kinds &= ~Tile.Honours; // a red dragon is only ever wild here

        var all = Pattern.All.Where(pattern => rules.FanValue(pattern.Id) > 0).ToArray();
        fans = [.. all.Select(pattern => new Fan(pattern.Id, rules.FanValue(pattern.Id)))];
        for (var i = 0; i < all.Length; i++)
            bits[all[i].Id] = UInt128.One << i;
        replaced = [.. all.Select(pattern => pattern.Contained.Aggregate(UInt128.Zero, (sum, id) => sum | bits[id]))];
        foreach (var pattern in all)
            if (pattern.Contained.Aggregate(1L, (product, id) => product * Math.Max(1, rules.FanValue(id))) > rules.FanValue(pattern.Id))
                doubtful |= bits[pattern.Id];
    }

    public bool TryScore(Hand hand, Holding holding, int winning, Luck luck, Score score)
    {
        selfDrawn = luck.HasFlag(Luck.SelfDrawn);
        lone = hand.Sets == 0;
        this.winning = winning;
        missingSuit = holding.MissingSuit;
        wholePresent = hand.Concealed;
        hand.Counts.CopyTo(whole, 0);
        // A lone wild tile waits on another wild one only.
        if (lone && hand.Wild == 1 && !hand.IsWild(winning) && !rules.LoneWildWinsOnAll)
            return false;

        best = default;
        readings = 0;
        onlyWait = null;
        FindGiven(hand, holding, luck);
        var marks = Marks(hand, holding, luck, null);
        wholeCap = score.StopsAtCap && rules.MaxWin > 0 ? (rules.MaxWin + marks - 1) / marks : long.MaxValue;

        var usable = kinds & ~Tile.Suits[missingSuit];
        if (hand.FoursInSevenPairs() >= 0)
            ReadPairs(hand, usable);
        if (best.Worth < wholeCap)
            ReadAll(hand, usable);
        if (Bit(ShiSanYao) != 0 && hand.IsThirteenOrphans())
            Keep(Bit(ShiSanYao) | given, 0);
        if (best.Worth == 0)
            return false;

        score.Start(1);
        foreach (var (fan, count) in BestFans())
        {
            score.Fans.Add(fan with { Count = count });
            for (var i = 0; i < count; i++)
                score.Multiply(fan.Point);
        }
        score.Note(nameof(Detail.BaseMulti), (int)Math.Min(score.Total, int.MaxValue));
        if (best.Roots > 0)
        {
            score.Note(nameof(Detail.RootNum), best.Roots);
            score.Multiply(1L << best.Roots);
        }
        Marks(hand, holding, luck, score);
        score.Cap(rules.MaxWin);
        return true;
    }

    UInt128 Bit(YakuType pattern) => bits[(int)pattern];

    /// <summary>The product of the factors that do not depend on the reading; also recorded in the score, if one is given.</summary>
    long Marks(Hand hand, Holding holding, Luck luck, Score? score)
    {
        var all = 1L;
        if (selfDrawn)
            Mark(nameof(Detail.Tumo), rules.SelfDrawn);
        if (luck.HasFlag(Luck.AfterKong))
            Mark(nameof(Detail.ExtraTileWin), rules.AfterKong);
        if (luck.HasFlag(Luck.LastTile))
            Mark(nameof(Detail.LastTileWin), rules.LastTile);
        if (luck.HasFlag(Luck.LastDiscard))
            Mark(nameof(Detail.HaidiGun), 2);
        if (luck.HasFlag(Luck.RobbedKong))
            Mark(nameof(Detail.RobKongWin), Math.Max(1, rules.RobbedKong));
        if (luck.HasFlag(Luck.DiscardAfterKong))
            Mark(nameof(Detail.AfterOtherKongWin), 2);
        if (hand.Wild == 0)
            Mark(nameof(Detail.NoGhost), rules.NoWild);
        if (rules.ConcealedHand && hand.NothingClaimed)
            Mark(nameof(Detail.MenQing), 2);
        if (holding.OpenHand > 1)
            Mark(nameof(Detail.MingPaiPoint), holding.OpenHand);
        if (holding.WildKongs > 0)
        {
            score?.Note(nameof(Detail.FlowerScore), holding.WildKongs);
            score?.Multiply(1L << holding.WildKongs);
            all <<= holding.WildKongs;
        }
        return all;

        void Mark(string name, int factor)
        {
            score?.Times(name, factor);
            all *= Math.Max(1, factor);
        }
    }

    /// <summary>Patterns that do not depend on how the hand is read.</summary>
    void FindGiven(Hand hand, Holding holding, Luck luck)
    {
        given = 0;
        if (luck.HasFlag(Luck.Heaven))
            given |= Bit(TianHu);
        if (luck.HasFlag(Luck.Earth))
            given |= Bit(DiHu);
        if (holding.ReadySinceDeal)
            given |= Bit(CZ_QishouJiao);
        if (Tile.IsIn(winning, holding.LastCopies))
            given |= Bit(CZ_JueZhang);
        if (selfDrawn && hand.NothingClaimed)
            given |= Bit(CZ_BuQiuRen);
        if (hand.Wild >= 5)
            given |= Bit(CZ_WuGuoFengDeng);
        else if (hand.Wild >= 3)
            given |= Bit(CZ_SanHuaJuDing);

        konged = 0;
        foreach (var meld in hand.Melds)
            if (meld.IsKong)
                konged |= Tile.Bit(meld.Cid);
        if (hand.Kongs == 4)
            given |= Bit(XueLiuAllKong);
        if (hand.Kongs >= 3)
            given |= Bit(CZ_shierjinchai);
        if (hand.Kongs >= 2)
            given |= Bit(hand.ConcealedKongs >= 2 ? CZ_shuangangang : CZ_shuangminggang);
    }

    /// <summary>Scores a reading's patterns and keeps the best reading. Returns true when the room's cap is reached.</summary>
    bool Keep(UInt128 found, int roots)
    {
        Try(found, roots);
        // Where the patterns that one replaces multiply to more, they count in its place.
        var inDoubt = found & doubtful;
        for (var left = inDoubt; left != 0; left = (left - 1) & inDoubt)
            Try(found & ~left, roots);
        return best.Worth >= wholeCap || ++readings >= EnoughReadings;
    }

    void Try(UInt128 found, int roots)
    {
        var worth = 1L << roots;
        var silent = UInt128.Zero;
        for (var left = found; left != 0; left &= left - 1)
            silent |= replaced[(int)UInt128.TrailingZeroCount(left)];
        found &= ~silent;
        for (var left = found; left != 0; left &= left - 1)
            worth *= fans[(int)UInt128.TrailingZeroCount(left)].Point;
        if ((found & Bit(CZ_YiBanGao)) != 0)
            worth <<= equalChows - 1;
        if ((found & Bit(CZ_xixiangfeng)) != 0)
            worth <<= equalInTwoSuits - 1;
        if (worth > best.Worth)
            best = new(found, roots, equalChows, equalInTwoSuits, worth);
    }

    IEnumerable<(Fan Fan, int Count)> BestFans()
    {
        if (best.Patterns == 0)
            yield return (new(XueLiuCommon, 1), 1);
        for (var left = best.Patterns; left != 0; left &= left - 1)
        {
            var fan = fans[(int)UInt128.TrailingZeroCount(left)];
            yield return (
                fan,
                fan.Id == (int)CZ_YiBanGao ? best.EqualChows
                : fan.Id == (int)CZ_xixiangfeng ? best.EqualInTwoSuits
                : 1
            );
        }
    }
}
