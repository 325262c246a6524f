/*
 * Settles the end of a Sichuan round and builds its result message. If the wall ran out,
 * ReckonAtEmptyWall first lets EmptyWall work out who owes whom and books those payments in the
 * ledger. Result then walks the ledger once for each seat and turns each payment that concerns the
 * seat into a line. The reckoning therefore has to come before the results, or its payments would
 * be missing from them.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The end of a Sichuan round. Wins are paid already; when the wall runs out, players who are not ready pay the others.</summary>
sealed class SichuanEnd(Room room, Board board, Ledger ledger, Wins wins)
{
    // The protocol's marks for a payment that was not made in full.
    const int Broke = 1,
        Capped = 2;

    readonly GameRules rules = board.Rules;
    readonly List<Seat> seats = board.Seats;
    readonly ResultWriter results = new(room, board, ledger);

    public Push_Desk_RoundEndInfo Settle(bool wallEmpty)
    {
        if (wallEmpty)
            ReckonAtEmptyWall();
        var item = results.Round<Bean_Desk_SCMJ_RoundItemInfo>(wallEmpty ? EndType.WallEmpty : wins.EndType);
        item.ResultList.AddRange(seats.Select(Result));
        return new() { BeanDeskSCMJRoundItemInfo = item };
    }

    /// <summary>
    /// Judges each player still in the round, has EmptyWall price the outcome, and books one
    /// payment per settlement line and payer. All go to the ledger in a single call.
    /// </summary>
    void ReckonAtEmptyWall()
    {
        var stands = seats
            .FindAll(seat => !seat.IsOut)
            .ConvertAll(seat =>
            {
                // A player caught with a tile too many is judged without the one just drawn: with
                // 14 tiles in hand, waits are looked for on 13.
                var holding = board.HandOf(seat, seat.MustDiscard ? seat.Drawn : null);
                // The best total among the possible winning tiles; DefaultIfEmpty makes it 0 for a
                // hand that waits for nothing.
                var best = board.Judge.Waits(holding).Select(wait => wait.Total).DefaultIfEmpty().Max();
                return new LastStand(
                    seat.Index,
                    seat.Won.Count > 0,
                    best,
                    EmptyWall.IsPig(rules, holding.Concealed, holding.Melds, board.Wild)
                );
            });
        // Kongs that have already been returned are left out, so they are not refunded twice.
        var kongs = ledger.Payments.Where(payment => payment is { IsKong: true, Returned: false }).ToList();
        // One line for each player who pays, in the order the client plays them.
        var lines = EmptyWall
            .Settle(rules, stands, kongs.SelectMany(kong => kong.Transfers))
            .GroupBy(line => (line.Line, line.Payment.From), line => line.Payment)
            .Select(line =>
                line.Key.Line == SettlementLine.Refund
                    ? RefundOf(kongs.FindAll(kong => kong.Subject.Index == line.Key.From), line)
                    : new Payment(Payment.Unlisted, seats[line.Key.From], [.. line]) { Line = line.Key.Line }
            );
        // A refund can end up without transfers, when nobody had paid anything for the kongs; such
        // lines are not booked.
        ledger.Pay([.. lines.Where(line => line.Transfers.Count > 0)]);
    }

    /// <summary>Returns what each player really paid for the kongs, which is less than their price if he ran out of coins.</summary>
    static Payment RefundOf(List<Payment> kongs, IEnumerable<Transfer> prices)
    {
        // The prices run from the kong's owner back to those charged, so a price's To is matched
        // with a payment's From. If B paid for the kong and C had nothing left to pay, only the
        // transfer to B remains.
        var paid = kongs.SelectMany(kong => kong.Paid).Where(paid => paid.Amount > 0).ToList();
        Transfer[] returned = [.. prices.Where(price => paid.Exists(paid => paid.From == price.To))];
        // Owed carries the amounts to give back, taken from what was paid instead of from the
        // prices.
        return new(Payment.Unlisted, kongs[0].Subject, returned)
        {
            Line = SettlementLine.Refund,
            Owed = [.. paid.Where(paid => returned.Any(price => price.To == paid.From)).Select(paid => paid.Refund)],
        };
    }

    Bean_Desk_SCMJ_ResultItemInfo Result(Seat seat)
    {
        var item = results.Player<Bean_Desk_SCMJ_ResultItemInfo>(seat);
        // Whoever has won was ready. The client does not read it.
        item.IsTing = seat.Won.Count > 0;
        // Each won tile names the player it came from.
        item.WinCardInfo.AddRange(seat.Won.Select(won => ToProtocol.Tile(won.Piece, board.Wall.LeftAs(won.Piece), won.From.Uid)));
        foreach (var payment in ledger.Payments)
        {
            if (!payment.Concerns(seat))
                continue;
            var line = ResultLine(payment, seat);
            item.ResultPointInfo.Add(line);
            // A plain sum over the lines at first; after the loop it is replaced by what
            // results.Multiple makes of it and the seat's income.
            item.FanNum += line.FanNum;
        }
        item.FanNum = results.Multiple(item.FanNum, ledger.Income(seat));
        return item;
    }

    /// <summary>
    /// One payment from one seat's view: points, amount and mark are the seat's own, while the
    /// win's details are the same for whoever looks.
    /// </summary>
    Bean_Desk_Result_Point_Info_XL ResultLine(Payment payment, Seat seat)
    {
        var amount = payment.Change[seat.Index];
        var line = new Bean_Desk_Result_Point_Info_XL
        {
            FanNum = payment.Points(seat),
            Score = ToProtocol.Narrow(amount),
            Score64 = amount,
            PayType = ToProtocol.Currency(rules),
            WinType = (int)payment.Line,
            FanType = payment.Win?.MainFan ?? 0,
            MutiInfo = payment.Win is { } worth ? ToProtocol.Worth(worth) : null,
            MaxWin = payment.Win?.Capped ?? false,
            OverOrBreak = Mark(payment, seat.Index),
        };
        // Payments other than wins may have a tile too, but only a win shows it.
        if (payment.Win is not null && payment.Tile is { } tile)
            line.WinCardInfo = ToProtocol.Tile(tile, board.Wall.LeftAs(tile), seat.Uid);
        foreach (var other in payment.Others(seat))
        {
            // The two lists run in parallel: the mark at a position belongs to the player at the
            // same position.
            line.Others.Add(seats[other].Uid);
            line.OtherSOverOrBreak.Add(Mark(payment, other));
        }
        line.BreakUids.AddRange(board.Marked(payment.Broke));
        line.WinOverUsers.AddRange(board.Marked(payment.Capped));
        return line;
    }

    /// <summary>
    /// Broke is tested first, so a seat with both flags is marked 1, and one paid in full gets 0.
    /// </summary>
    static int Mark(Payment payment, int seat) =>
        payment.Broke[seat] ? Broke
        : payment.Capped[seat] ? Capped
        : 0;
}
