namespace Lumora.TableServer.Rules;

/// <summary>The kinds of payment when the wall runs out; the values are those of the score journal.</summary>
public enum EmptyWallLine
{
    NotReady = 5,
    Pig = 6,
    Refund = 7,
}

/// <summary>A player's state when the wall runs out in a blood or crazy round.</summary>
/// <param name="BestWait">The highest value the hand could win, without situational bonuses; 0 when it is not ready.</param>
/// <param name="IsPig">Still holds all three suits.</param>
public readonly record struct LastStand(int Seat, bool HasWon, int BestWait, bool IsPig)
{
    /// <summary>A player who has won always counts as ready.</summary>
    public bool IsReady => HasWon || BestWait > 0 && !IsPig;
}

/// <summary>The settlement of the blood and crazy games when the wall runs out (chajiao).</summary>
public static class EmptyWall
{
    /// <summary>
    /// Lists the payments in display order: kong refunds, players who are not ready, players who hold three suits. The latter are not ready
    /// either, and pay for both.
    /// </summary>
    public static List<(EmptyWallLine Line, Transfer Payment)> Settle(
        GameRules rules,
        IReadOnlyList<LastStand> players,
        IEnumerable<Transfer> kongPayments
    )
    {
        var lines = new List<(EmptyWallLine, Transfer)>();
        foreach (var payment in kongPayments)
            if (players.Any(player => player.Seat == payment.To && !player.IsReady) && players.Any(player => player.Seat == payment.From))
                lines.Add((EmptyWallLine.Refund, new(payment.To, payment.From, payment.Points)));

        foreach (var payer in players)
            if (!payer.IsReady)
                foreach (var ready in players)
                    if (ready.IsReady && !ready.HasWon)
                        lines.Add((EmptyWallLine.NotReady, new(payer.Seat, ready.Seat, ready.BestWait)));

        foreach (var pig in players)
            if (pig.IsPig)
                foreach (var other in players)
                    if (!other.IsPig)
                        lines.Add((EmptyWallLine.Pig, new(pig.Seat, other.Seat, rules.PigPoint)));
        return lines;
    }

    public static bool IsPig(GameRules rules, IReadOnlyList<int> concealed, IReadOnlyList<Meld> melds, IReadOnlyList<int> wild)
    {
        if (!rules.MissingSuit)
            return false;
        var suits = 0;
        foreach (var cid in concealed.Concat(melds.Select(meld => meld.Cid)))
            if (Tile.IsSuited(cid) && !wild.Contains(cid))
                suits |= 1 << Tile.SuitOf(cid);
        return suits == 0b1110;
    }
}
