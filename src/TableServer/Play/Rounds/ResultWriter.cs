using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Writes what the results of all rules have in common.</summary>
sealed class ResultWriter(Room room, Board board, Ledger ledger)
{
    readonly long began = room.Loop.Uptime;

    public T Round<T>(EndType end)
        where T : IRoundResult, new()
    {
        var result = new T
        {
            EndType = (int)end,
            RoundNum = board.Place.Number,
            BenNum = board.Place.KeptDeals,
            DealerUid = board.Dealer.Uid,
            Duration = (room.Loop.Uptime - began) / 1000,
        };
        foreach (var seat in board.Seats)
        {
            result.HandCardInfoList[seat.Uid] = ToProtocol.Hand(seat, board.Wall, open: true);
            result.FuuroList[seat.Uid] = ToProtocol.Melds(seat, board.Wall);
        }
        return result;
    }

    public T Player<T>(Seat seat)
        where T : IPlayerResult, new()
    {
        var earned = ledger.Income(seat);
        var result = new T
        {
            Uid = seat.Uid,
            ActualCoinIncome = ToProtocol.Narrow(earned),
            ActualCoinIncome64 = earned,
        };
        foreach (var payment in ledger.Payments)
        {
            result.LoseOverHoldCoin |= payment.Broke[seat.Index];
            result.WinOverHoldCoin |= payment.Capped[seat.Index];
        }
        return result;
    }

    /// <summary>
    /// The sum of a player's multiples, by which the client tells a win from a loss. Where players were broke or capped, the coins can have
    /// another sign, and then they decide. So they do where the house pays for the losers: what a player lost there costs him nothing.
    /// </summary>
    public int Multiple(int points, long earned) =>
        !room.HousePaysForLosers && Math.Sign(points) == Math.Sign(earned)
            ? points
            : ToProtocol.Narrow(Math.Sign(earned) * ((Math.Abs(earned) + room.BasePoint - 1) / room.BasePoint));
}
