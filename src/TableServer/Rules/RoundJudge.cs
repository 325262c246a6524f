using System.Numerics;
using Protocol;

namespace Lumora.TableServer.Rules;

/// <summary>
/// Says whether a hand wins and what it is worth, under the room's rules and with this round's wild tiles. Not thread-safe.
/// </summary>
public sealed class RoundJudge
{
    static readonly IReadOnlyList<Wait> NoWaits = [];
    static readonly IReadOnlyDictionary<int, IReadOnlyList<Wait>> NoDiscards = new Dictionary<int, IReadOnlyList<Wait>>();

    readonly Hand hand;
    readonly IScorer scorer;
    readonly Score score;
    readonly List<Wait> found = new(48);
    readonly ulong wild,
        drawable;

    public RoundJudge(GameRules rules, IReadOnlyList<int> wildKinds)
    {
        Rules = rules;
        WildKinds = wildKinds;
        foreach (var cid in wildKinds)
            wild |= Tile.Bit(cid);
        drawable = rules.Kinds & ~rules.SetAside;
        hand = new(wild);
        score = new() { ListsFans = rules.Family == Family.Crazy };
        scorer = rules.Family switch
        {
            Family.Guangdong => new GuangdongScorer(rules),
            Family.Blood => new BloodScorer(rules),
            _ => new CrazyScorer(rules),
        };
    }

    public GameRules Rules { get; }
    public IReadOnlyList<int> WildKinds { get; }

    public bool IsWild(int cid) => Tile.IsIn(cid, wild);

    /// <summary>The number of kinds that can be drawn; a hand with this many waits wins on any tile.</summary>
    public int DrawableKinds => BitOperations.PopCount(drawable);

    /// <summary>
    /// The best reading of the hand with <paramref name="winning"/>, or null when it does not win or the room does not allow this way of
    /// winning (say, on a discard).
    /// </summary>
    public Verdict? Judge(Holding holding, int winning, Luck luck)
    {
        if (Rules.WaitingOnAllCannotRob && luck.HasFlag(Luck.RobbedKong) && Waits(holding).Count >= DrawableKinds)
            return null;
        hand.Load(holding);
        hand.Add(winning);
        score.StopsAtCap = false;
        return hand.Size == 3 * hand.Sets + 2 && !HoldsMissingSuit(holding) && scorer.TryScore(hand, holding, winning, luck, score)
            ? score.ToVerdict()
            : null;
    }

    /// <summary>All tiles that complete a hand of 3n + 1 tiles, each with its value before situational bonuses.</summary>
    public IReadOnlyList<Wait> Waits(Holding holding)
    {
        hand.Load(holding);
        return hand.Size == 3 * hand.Sets + 1 && !HoldsMissingSuit(holding) && FindWaits(holding) ? [.. found] : NoWaits;
    }

    /// <summary>For a hand of 3n + 2 tiles: each discard that leaves it ready, with its waits. Quick enough for every draw.</summary>
    public IReadOnlyDictionary<int, IReadOnlyList<Wait>> ReadyDiscards(Holding holding)
    {
        hand.Load(holding);
        if (hand.Size != 3 * hand.Sets + 2)
            return NoDiscards;

        Dictionary<int, IReadOnlyList<Wait>>? ready = null;
        var tried = 0UL;
        foreach (var cid in holding.Concealed)
        {
            // Wild tiles leave the hand only where they may be discarded as kongs, and then they are replaced.
            if (Tile.IsIn(cid, tried | wild))
                continue;
            tried |= Tile.Bit(cid);
            hand.Remove(cid);
            if (!HoldsMissingSuit(holding) && FindWaits(holding))
                (ready ??= []).Add(cid, [.. found]);
            hand.Add(cid);
        }
        return ready ?? NoDiscards;
    }

    /// <summary>Whether the hand of 3n + 1 tiles waits on anything; cheaper than listing it.</summary>
    public bool IsReady(Holding holding)
    {
        hand.Load(holding);
        return hand.Size == 3 * hand.Sets + 1 && !HoldsMissingSuit(holding) && FindWaits(holding);
    }

    bool HoldsMissingSuit(Holding holding) => (hand.Concealed & Tile.Suits[holding.MissingSuit]) != 0;

    bool FindWaits(Holding holding)
    {
        found.Clear();
        score.StopsAtCap = true;
        // With four wild tiles the next draw wins, whatever it is.
        var drawWins = hand.Wild >= 4 && Rules.FanValue(YakuType.SiGuiHu) > 0;
        for (var left = Candidates(); left != 0; left &= left - 1)
        {
            var cid = BitOperations.TrailingZeroCount(left);
            if (holding.MissingSuit > 0 && Tile.IsIn(cid, Tile.Suits[holding.MissingSuit]))
                continue;
            hand.Add(cid);
            // A wild tile can never be claimed, so it is scored as self-drawn.
            if (
                !drawWins && !IsWild(cid) && scorer.TryScore(hand, holding, cid, Luck.None, score)
                || scorer.TryScore(hand, holding, cid, Luck.SelfDrawn, score)
            )
                found.Add(score.ToWait(cid));
            hand.Remove(cid);
        }
        return found.Count > 0;
    }

    /// <summary>The kinds that might complete the hand; without wild tiles, only neighbours of the tiles it holds.</summary>
    ulong Candidates()
    {
        if (hand.Wild > 0)
            return drawable;
        var own = hand.Concealed;
        var near = own | (own & Tile.Suited) << 1 | (own & Tile.Suited) << 2 | (own & Tile.Suited) >> 1 | (own & Tile.Suited) >> 2;
        // One short of thirteen orphans may wait on a kind it does not hold at all.
        if ((own & ~Tile.Orphans) == 0)
            near |= Tile.Orphans;
        return drawable & (near | wild);
    }
}
