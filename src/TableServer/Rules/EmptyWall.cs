using Protocol;

namespace Lumora.TableServer.Rules;

/// <summary>The settlement of the blood and crazy games when the wall runs out (chajiao).</summary>
public static class EmptyWall
{
    /// <summary>
    /// Lists the payments in display order: kong refunds, players who are not ready, players who hold three suits. The latter are not ready
    /// either, and pay for both.
    /// </summary>
    public static List<(SettlementLine Line, Transfer Payment)> Settle(
        GameRules rules,
        IReadOnlyList<LastStand> players,
        IEnumerable<Transfer> kongPayments
    )
    {
        var lines = new List<(SettlementLine, Transfer)>();
        foreach (var payment in kongPayments)
            if (players.Any(player => player.Seat == payment.To && !player.IsReady) && players.Any(player => player.Seat == payment.From))
                lines.Add((SettlementLine.Refund, new(payment.To, payment.From, payment.Points)));

        foreach (var payer in players)
            if (!payer.IsReady)
                foreach (var ready in players)
                    if (ready.IsReady && !ready.HasWon)
                        lines.Add((SettlementLine.NotReady, new(payer.Seat, ready.Seat, ready.BestWait)));

        foreach (var pig in players)
            if (pig.IsPig)
                foreach (var other in players)
                    if (!other.IsPig)
                        lines.Add((SettlementLine.ThreeSuits, new(pig.Seat, other.Seat, rules.PigPoint)));
        return lines;
    }

    public static bool IsPig(GameRules rules, IReadOnlyList<int> concealed, IReadOnlyList<Meld> melds, IReadOnlyList<int> wild)
    {
        if (!rules.MissingSuit)
            return false;
        var suits = 0UL;
        foreach (var cid in concealed.Concat(melds.Select(meld => meld.Cid)))
            if (Tile.IsSuited(cid) && !wild.Contains(cid))
                suits |= Tile.Suits[Tile.SuitOf(cid)];
        return suits == Tile.Suited;
    }
}
