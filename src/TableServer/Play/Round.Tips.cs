using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Sends tips that explain why a player could not win on a tile. The client holds the texts.</summary>
sealed partial class Round
{
    enum Tip
    {
        DrawnWinsOnly = 1,

        /// <summary>A win without any pattern must be drawn, or in some games does not count at all.</summary>
        ChickenDrawnOnly = 2,
        PassedAWin = 4,
        NoRobbing = 5,
        WinCapped = 6,
        RobbedKongHasNoHorses = 7,
        LoneWildWaitsForWild = 9,
        WildIsAKong = 10,
        WildIsNobodys = 11,
        ValueTooLow = 12,
    }

    readonly HashSet<(Seat, Tip)> told = [];

    /// <summary>Sends each tip at most once a round.</summary>
    void Explain(Seat seat, Tip tip)
    {
        if (!seat.Player.IsRobot && told.Add((seat, tip)))
            room.Tell(seat.Player, new() { PushHomeTips = new() { TipId = (int)tip } });
    }

    /// <summary>Explains why no win was offered for another player's tile that completes the hand.</summary>
    void ExplainMissedWin(Seat seat, Claimable tile)
    {
        if (seat.Player.IsRobot)
            return;
        if (seat.WinsBlocked && JudgeClaim(seat, tile) is not null)
            Explain(seat, Tip.PassedAWin);
        else
            ExplainForbiddenWin(seat, tile.Piece, ClaimLuck(seat, tile));
    }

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

    List<(Tip Reason, RoundJudge Judge)>? lenientJudges;

    /// <summary>Judges that ignore the rules which forbid complete hands to win: each one rule more than the one before.</summary>
    List<(Tip, RoundJudge)> LenientJudges()
    {
        var judges = new List<(Tip, RoundJudge)>();
        var lenient = rules;
        void Lift(Tip reason, GameRules without)
        {
            if (without != lenient)
                judges.Add((reason, new RoundJudge(lenient = without, board.Wild)));
        }
        Lift(Tip.NoRobbing, lenient with { WaitingOnAllCannotRob = false });
        Lift(Tip.ValueTooLow, lenient with { LowestDiscardWin = 0 });
        Lift(
            rules.DiscardWins == DiscardWins.No ? Tip.DrawnWinsOnly : Tip.ChickenDrawnOnly,
            lenient with
            {
                DiscardWins = DiscardWins.All,
            }
        );
        Lift(Tip.ChickenDrawnOnly, lenient with { ChickenWins = true });
        return judges;
    }

    void ExplainWild(Seat seat, Piece drawn)
    {
        if (rules.Family != Family.Crazy || !board.IsWild(drawn))
            return;
        Explain(seat, seat.Hand.Count == 2 ? Tip.LoneWildWaitsForWild : Tip.WildIsAKong);
    }
}
