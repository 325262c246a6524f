using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Moves the money that the rules ask for, as far as the players can pay, and remembers each payment of the round.</summary>
sealed class Ledger(Room room, Board board, Shields shields, Tips tips)
{
    readonly List<Payment> payments = [];
    readonly List<Seat> seats = board.Seats;

    public IReadOnlyList<Payment> Payments => payments;

    /// <summary>A player's net result in this round so far.</summary>
    public long Income(Seat seat)
    {
        long sum = 0;
        foreach (var payment in payments)
            sum += payment.Change[seat.Index];
        return sum;
    }

    /// <summary>Settles simultaneous payments in one transaction. Each must have a different winner.</summary>
    public void Pay(params Payment[] together)
    {
        var settlement = Settle(
            together.SelectMany(payment => payment.Owed ?? Rules.Payments.InCoins(payment.Transfers, room.BasePoint)),
            capsIncome: together[0].Line != SettlementLine.Refund
        );
        foreach (var payment in together)
        {
            payment.Broke = settlement.Broke;
            payment.Capped = settlement.WinCapped;
            payment.Change = together.Length == 1 ? settlement.Change : ShareOf(payment.Subject, settlement);
        }
        shields.Use(settlement, together);
        payments.AddRange(together);
        foreach (var seat in seats)
            if (settlement.WinCapped[seat.Index])
                tips.Explain(seat, Tip.WinCapped);
        Move(settlement.Change, together[0].Kind.ToString());
    }

    Settlement Settle(IEnumerable<CoinTransfer> debts, bool capsIncome)
    {
        var limited = room.Kind == RoomKind.Coin && !room.HousePaysForLosers;
        var settlement = Purse.Settle(
            debts,
            [.. seats.Select(seat => limited ? room.Held(seat.Player) : long.MaxValue / 8)],
            limited && capsIncome ? [.. seats.Select(seat => seat.Player.Stake)] : null
        );
        if (room.HousePaysForLosers)
            for (var i = 0; i < seats.Count; i++)
                settlement.Change[i] = Math.Max(0, settlement.Change[i]);
        return settlement;
    }

    long[] ShareOf(Seat winner, Settlement settlement)
    {
        var change = new long[seats.Count];
        foreach (var transfer in settlement.Transfers)
        {
            if (transfer.To != winner.Index)
                continue;
            change[transfer.To] += transfer.Amount;
            if (!room.HousePaysForLosers)
                change[transfer.From] -= transfer.Amount;
        }
        return change;
    }

    void Move(long[] change, string reason)
    {
        var changes = new Dictionary<long, long>();
        for (var i = 0; i < seats.Count; i++)
            if (change[i] != 0)
                changes[seats[i].Uid] = change[i];
        if (changes.Count > 0)
            room.Pay(changes, reason);
    }

    /// <summary>Takes the house's fee for the round, or what a player has left of it. The result is what changes for each seat.</summary>
    public long[] TakeFee()
    {
        long[] fees = [.. seats.Select(seat => -Math.Min(room.Fee, room.Held(seat.Player)))];
        Move(fees, "table fee");
        foreach (var seat in seats)
            room.FeePaid(seat.Player, -fees[seat.Index]);
        return fees;
    }

    /// <summary>
    /// Refunds the chosen payments of a drawn round: exactly the amounts that were paid, so that no player keeps another's coins.
    /// </summary>
    public long[] Refund(Func<Payment, bool> chosen)
    {
        var change = new long[seats.Count];
        foreach (var payment in payments.Where(payment => !payment.Returned && chosen(payment)))
        {
            payment.Returned = true;
            for (var i = 0; i < seats.Count; i++)
                change[i] -= payment.Change[i];
        }
        if (change.All(amount => amount == 0))
            return change;
        payments.Add(
            new Payment(Act.Pass, board.Dealer, [])
            {
                Change = change,
                Broke = new bool[seats.Count],
                Capped = new bool[seats.Count],
            }
        );
        Move(change, "drawn round");
        return change;
    }
}
