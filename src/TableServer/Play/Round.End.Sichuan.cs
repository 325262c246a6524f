/*
 * Closes a Sichuan round and lists every payment in the result. If the wall ran out,
 * ReckonAtEmptyWall first compares the players still in the round and pays or refunds what
 * follows. EndSichuan then builds one result per seat from the shared list of payments, so the
 * reckoning must come before it. SichuanResult adds up a seat's lines, and ResultLine turns one
 * payment into the line that this seat sees.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The end of a Sichuan round. Wins are paid already; when the wall runs out, players who are not ready pay the others.</summary>
sealed partial class Round
{
    void EndSichuan(bool wallEmpty = false)
    {
        if (wallEmpty)
            ReckonAtEmptyWall();
        var item = new Bean_Desk_SCMJ_RoundItemInfo
        {
            EndType = (int)(wallEmpty ? EndType.WallEmpty : HowItEnded),
            RoundNum = Place.Number,
            BenNum = Place.KeptDeals,
            DealerUid = Dealer.Uid,
            Duration = Duration,
        };
        foreach (var seat in seats)
        {
            item.HandCardInfoList[seat.Uid] = Records.Hand(seat, wall, open: true);
            item.FuuroList[seat.Uid] = Records.Melds(seat, wall);
            item.ResultList.Add(SichuanResult(seat));
        }
        End(new() { BeanDeskSCMJRoundItemInfo = item });
    }

    /// <summary>
    /// Players who are out take no part.
    /// </summary>
    void ReckonAtEmptyWall()
    {
        var stands = seats
            .FindAll(seat => !seat.IsOut)
            .ConvertAll(seat =>
            {
                var holding = seat.Holding(seat.MustDiscard ? seat.Drawn : null);
                // The value of a hand is its best wait, or 0 if it waits for nothing.
                var best = board.Judge.Waits(holding).Select(wait => wait.Total).DefaultIfEmpty().Max();
                return new LastStand(
                    seat.Index,
                    seat.Won.Count > 0,
                    best,
                    EmptyWall.IsPig(rules, holding.Concealed, holding.Melds, board.Wild)
                );
            });
        // FindAll makes a separate list, so the payments added in the loop below do not change
        // which kongs are considered.
        var kongs = payments.FindAll(payment => payment is { IsKong: true, Returned: false });
        // One line for each player who pays, in the order the client plays them.
        foreach (
            var line in EmptyWall
                .Settle(rules, stands, kongs.SelectMany(kong => kong.Transfers))
                .GroupBy(line => (line.Line, line.Payment.From), line => line.Payment)
        )
        {
            var payer = seats[line.Key.From];
            if (line.Key.Line == EmptyWallLine.Refund)
                RefundKongs(payer, line, kongs.FindAll(kong => kong.Subject == payer));
            else
                Pay(new Payment(Act.Pass, payer, [.. line]) { Line = (SettlementLine)line.Key.Line });
        }
    }

    /// <summary>Returns what each player really paid for the kongs, which is less than their price if he ran out of coins.</summary>
    void RefundKongs(Seat maker, IEnumerable<Transfer> prices, List<Payment> kongs)
    {
        // A loss is negative in Change, hence the sign. If a kong cost a player 20 but he had 12,
        // his change is -12 and he gets 12 back.
        long PaidBy(int seat) => -kongs.Sum(kong => kong.Change[seat]);
        // Players who lost nothing to these kongs are dropped, and if nobody is left no refund
        // line appears.
        var transfers = prices.Where(price => PaidBy(price.To) > 0).ToArray();
        if (transfers.Length == 0)
            return;
        // The transfers keep the prices for display in points, while Owed holds the coins. A
        // player charged for two kongs has two prices but one Owed entry with his total, so
        // Distinct is needed to avoid paying it twice.
        Pay(
            new Payment(Act.Pass, maker, transfers)
            {
                Line = SettlementLine.Refund,
                Owed = [.. transfers.Select(price => price.To).Distinct().Select(to => new CoinTransfer(maker.Index, to, PaidBy(to)))],
            }
        );
    }

    Bean_Desk_SCMJ_ResultItemInfo SichuanResult(Seat seat)
    {
        var earned = Income(seat);
        var item = new Bean_Desk_SCMJ_ResultItemInfo
        {
            Uid = seat.Uid,
            ActualCoinIncome = Records.Narrow(earned),
            ActualCoinIncome64 = earned,
            IsTing = seat.Won.Count > 0,
        };
        item.WinCardInfo.AddRange(seat.Won.Select(won => Records.Tile(won.Piece, wall.LeftAs(won.Piece), won.From.Uid)));
        // Payments that do not concern the seat are skipped, and FanNum is the sum over the lines
        // shown.
        foreach (var payment in payments)
        {
            if (!payment.Concerns(seat))
                continue;
            var line = ResultLine(payment, seat);
            item.ResultPointInfo.Add(line);
            item.FanNum += line.FanNum;
            item.LoseOverHoldCoin |= payment.Broke[seat.Index];
            item.WinOverHoldCoin |= payment.Capped[seat.Index];
        }
        return item;
    }

    /// <summary>
    /// The same payment gives a different line to each seat: points and coins carry that seat's
    /// sign, and the others are listed from its side.
    /// </summary>
    Bean_Desk_Result_Point_Info_XL ResultLine(Payment payment, Seat seat)
    {
        var amount = payment.Change[seat.Index];
        var line = new Bean_Desk_Result_Point_Info_XL
        {
            FanNum = payment.Points(seat),
            Score = Records.Narrow(amount),
            Score64 = amount,
            PayType = rules.PaysInBeans ? 1 : 0,
            WinType = (int)payment.Line,
            FanType = payment.Win?.MainFan ?? 0,
            MutiInfo = payment.Win is { } worth ? Records.Worth(worth) : null,
            MaxWin = payment.Win?.Capped ?? false,
            OverOrBreak = Mark(payment, seat.Index),
        };
        // The tile is shown for wins alone; a kong's payment may have a tile but no win.
        if (payment.Win is not null && payment.Tile is { } tile)
            line.WinCardInfo = Records.Tile(tile, wall.LeftAs(tile), seat.Uid);
        // Both lists grow together, so an index means the same player in each.
        foreach (var other in payment.Others(seat))
        {
            line.Others.Add(seats[other].Uid);
            line.OtherSOverOrBreak.Add(Mark(payment, other));
        }
        line.BreakUids.AddRange(Marked(payment.Broke));
        line.WinOverUsers.AddRange(Marked(payment.Capped));
        return line;
    }

    /// <summary>
    /// Being broke takes precedence, so a seat with both flags gets 1 and not 2.
    /// </summary>
    static int Mark(Payment payment, int seat) =>
        payment.Broke[seat] ? 1
        : payment.Capped[seat] ? 2
        : 0;
}
