using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Sends tips that explain why a player could not win on a tile, each at most once a round.</summary>
sealed class Tips(Room room, Board board, WinJudge judge)
{
    readonly HashSet<(Seat, Tip)> told = [];
    List<(Tip Reason, RoundJudge Judge)>? lenientJudges;

    public void Explain(Seat seat, Tip tip)
    {
        if (!seat.Player.IsRobot && told.Add((seat, tip)))
            Tell(seat, tip);
    }

    /// <summary>Answers a press, so it comes each time.</summary>
    public void WarnOfMissingGoals(Seat seat) => Tell(seat, Tip.GoalsMissing);

    void Tell(Seat seat, Tip tip) => room.Tell(seat.Player, new() { PushHomeTips = new() { TipId = (int)tip } });

    /// <summary>Explains why no win was offered for another player's tile that completes the hand.</summary>
    public void ExplainMissedWin(Seat seat, Claimable tile)
    {
        if (seat.Player.IsRobot)
            return;
        if (seat.WinsBlocked && judge.OnClaim(seat, tile) is not null)
            Explain(seat, Tip.PassedAWin);
        else
            ExplainForbiddenWin(seat, tile.Piece, judge.ClaimLuck(tile));
    }

    /// <summary>Explains why no win was offered for the tile that the player has drawn.</summary>
    public void ExplainMissedWin(Seat seat, Piece drawn) => ExplainForbiddenWin(seat, drawn, judge.DrawLuck(seat));

    /// <summary>Lifts the rules that forbid wins one after another. The one without which the hand wins is the reason.</summary>
    void ExplainForbiddenWin(Seat seat, Piece tile, Luck luck)
    {
        if (seat.Player.IsRobot)
            return;
        var holding = seat.Holding(luck.HasFlag(Luck.SelfDrawn) ? tile : null);
        foreach (var (reason, lenient) in lenientJudges ??= LenientJudges())
        {
            if (lenient.Judge(holding, tile.Cid, luck) is null)
                continue;
            Explain(seat, reason);
            return;
        }
    }

    /// <summary>Judges that ignore the rules which forbid complete hands to win: each one rule more than the one before.</summary>
    List<(Tip, RoundJudge)> LenientJudges()
    {
        var rules = board.Rules;
        var robbing = rules with { WaitingOnAllCannotRob = false };
        var anyValue = robbing with { LowestDiscardWin = 0 };
        var onDiscards = anyValue with { DiscardWins = DiscardWins.All };
        var chickens = onDiscards with { ChickenWins = true };
        (Tip Reason, GameRules Without)[] steps =
        [
            (Tip.NoRobbing, robbing),
            (Tip.ValueTooLow, anyValue),
            (WhyNotOnDiscards(rules), onDiscards),
            (Tip.ChickenDrawnOnly, chickens),
        ];
        var judges = new List<(Tip, RoundJudge)>();
        foreach (var (reason, without) in steps)
        {
            // A room that does not have the rule needs no judge without it.
            if (without != rules)
                judges.Add((reason, new RoundJudge(without, board.Wild)));
            rules = without;
        }
        return judges;
    }

    /// <summary>The client has no words about plain hands in Chaoshan rooms, but it can say that the hand is worth too little.</summary>
    static Tip WhyNotOnDiscards(GameRules rules) =>
        rules.Type == GameType.TypeChaoShan && (rules.DiscardWins != DiscardWins.No || rules.TenWinsOnDiscards) ? Tip.ValueTooLow
        : rules.DiscardWins == DiscardWins.No ? Tip.DrawnWinsOnly
        : Tip.ChickenDrawnOnly;

    /// <summary>Explains what a drawn wild tile is for, in the games where it can be laid down as a kong.</summary>
    public void ExplainWild(Seat seat, Piece drawn)
    {
        if (board.Rules.Family != Family.Crazy || !board.IsWild(drawn))
            return;
        Explain(seat, seat.Hand.Count == 2 ? Tip.LoneWildWaitsForWild : Tip.WildIsAKong);
    }

    /// <summary>Explains to those who wait for a discarded wild tile that it wins for nobody.</summary>
    public void ExplainDiscardedWild(Seat from, Piece wild)
    {
        foreach (var other in board.OthersAfter(from))
            if (board.Judge.Waits(other.Holding()).Any(wait => wait.Cid == wild.Cid))
                Explain(other, Tip.WildIsNobodys);
    }
}
