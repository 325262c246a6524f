namespace Lumora.TableServer.Rules;

/// <summary>A line of the reckoning at an empty wall; the numbers are those of the score flow.</summary>
public enum EmptyWallLine
{
    NotReady = 5,
    Pig = 6,
    Refund = 7,
}

/// <summary>Where a player of a blood or crazy round stands when the wall is empty.</summary>
/// <param name="BestWait">The most the hand could have won, without luck; 0 when it waits on nothing.</param>
/// <param name="IsPig">Still holds all three suits.</param>
public readonly record struct LastStand(int Seat, bool HasWon, int BestWait, bool IsPig)
{
    /// <summary>Who has won is ready, whatever the hand says.</summary>
    public bool IsReady => HasWon || BestWait > 0 && !IsPig;
}

/// <summary>The reckoning of the blood and crazy types at an empty wall.</summary>
public static class EmptyWall
{
    /// <summary>In the order it is played: refunds, then who is not ready, then who holds three suits.</summary>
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
            if (!payer.IsReady && !payer.IsPig)
                foreach (var ready in players)
                    if (ready.IsReady && !ready.HasWon)
                        lines.Add((EmptyWallLine.NotReady, new(payer.Seat, ready.Seat, ready.BestWait)));

        foreach (var pig in players)
            if (pig.IsPig)
                foreach (var other in players)
                    if (other.Seat != pig.Seat)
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
