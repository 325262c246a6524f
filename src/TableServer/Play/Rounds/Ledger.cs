using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Moves the money that the rules ask for, as far as the players can pay, and remembers each payment of the round.</summary>
sealed class Ledger(Room room, Board board, Shields shields, Tips tips)
{
    /// <summary>More than anybody can owe, and small enough that the sums of a whole table fit in a number.</summary>
    const long Unlimited = long.MaxValue / 8;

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

    /// <summary>Settles simultaneous payments in one transaction, so that players can pay with what they receive.</summary>
    public void Pay(params Payment[] together)
    {
        if (together.Length == 0)
            return;
        CoinTransfer[][] debts = [.. together.Select(payment => payment.Debts(room.BasePoint))];
        var limited = room.Kind == RoomKind.Coin && !room.HousePaysForLosers;
        var settlement = Purse.Settle(
            [.. debts.SelectMany(owed => owed)],
            [.. seats.Select(seat => limited ? room.Held(seat.Player) : Unlimited)],
            limited ? [.. seats.Select(seat => seat.Player.Stake)] : null
        );
        var booked = 0;
        for (var i = 0; i < together.Length; i++)
        {
            together[i].Book(debts[i], settlement, booked, room.HousePaysForLosers);
            booked += debts[i].Length;
        }
        shields.Use(together);
        payments.AddRange(together);
        foreach (var seat in seats)
            if (settlement.WinCapped[seat.Index])
                tips.Explain(seat, Tip.WinCapped);
        Move([.. seats.Select(seat => together.Sum(payment => payment.Change[seat.Index]))], together[0].Kind.ToString());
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
        return fees;
    }
}
