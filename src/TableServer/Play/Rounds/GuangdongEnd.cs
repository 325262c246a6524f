/*
 * Closes a round through one of two entry points, WithWin after a win and Drawn for a drawn round,
 * and returns the message with the results. Both first work out what is owed, then book it through
 * the ledger, and only then build the result record, because that record is read back from the
 * ledger's payments and incomes. HorseTiles opens the horses before the payment and reports them
 * after it. Result entries are added in seat order and later looked up by seat index, so that
 * order must be kept.
 */
using Google.Protobuf.Collections;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>
/// The end of a Guangdong round: settles the win, the liability for other losers and the horses in one payment, and makes the result.
/// </summary>
sealed class GuangdongEnd(Room room, Board board, Ledger ledger, Wins wins, Tips tips)
{
    readonly GameRules rules = board.Rules;
    readonly List<Seat> seats = board.Seats;
    readonly HorseTiles horses = new(room, board);
    readonly ResultWriter results = new(room, board, ledger);

    public Push_Desk_RoundEndInfo WithWin()
    {
        // A win must have been recorded before this call. The facts below keep the order of the
        // winners, so won[0] and win.Winners[0] are the same player.
        var win = wins.Last!;
        WinFacts[] won =
        [
            .. win.Winners.Select(winner =>
                PaymentRules.WithContract(
                    rules,
                    win.ForRules(winner.Seat, winner.Worth),
                    winner.Seat.Holding().Melds,
                    winner.Worth.PatternValue
                )
            ),
        ];
        var spared = Spared(win);
        Share[] shares = [.. won.SelectMany(each => PaymentRules.Win(rules, each, board.InPlay, spared))];

        var rows = Rules.Horses.Open(rules, won) ? horses.Open(won) : [];
        if (win.RobbedKong && rows.Count == 0 && rules.Horses.Owners != HorseOwners.None)
            foreach (var seat in seats)
                tips.Explain(seat, Tip.RobbedKongHasNoHorses);
        Transfer[] kongs = [.. ledger.Payments.Where(payment => payment.IsKong).SelectMany(payment => payment.Transfers)];
        var hits = Rules.Horses.Hits(rules, rows, won, shares, board.Dealer.Index, kongs);
        // The win and the horses form one payment, so a player can cover a horse debt with what he
        // receives here. Its subject is the first winner even when several win; the transfers say
        // who pays whom.
        ledger.Pay(
            new Payment(
                Payment.Unlisted,
                win.Winners[0].Seat,
                [.. PaymentRules.AsTransfers(shares), .. hits.SelectMany(hit => hit.Payments)]
            )
        );

        // Must follow the payment: the record sums the ledger's points and incomes, and the win
        // would be missing from them.
        var item = Result();
        item.ContractType = (int)won[0].Contract;
        // A negative contractor means that nobody is liable, and the field stays unset.
        if (won[0].Contractor >= 0)
            item.Contractor = seats[won[0].Contractor].Uid;
        foreach (var (seat, worth) in win.Winners)
            DescribeWin(item.ResultList[seat.Index], win, worth);
        // Horse payments are not part of these shares; horses.Show lists them separately.
        foreach (var share in shares)
            AddIncome(item, share, win);
        horses.Show(item, rows, hits);
        return new() { BeanDeskRoundItemInfo = item };
    }

    /// <summary>The seats that pay nothing because they were waiting on a high-value hand, where the room has that option.</summary>
    HashSet<int> Spared(WinningTile win)
    {
        var spared = new HashSet<int>();
        if (!rules.TenReadyPaysNothing && !rules.OrphansReadyPaysNothing)
            return spared;
        foreach (var seat in seats)
        {
            if (win.Winners.Any(winner => winner.Seat == seat))
                continue;
            var holding = seat.Holding();
            foreach (var wait in board.Judge.Waits(holding))
            {
                // Each wait is judged as if the player drew the tile himself; one that gives no
                // verdict is passed over.
                if (board.Judge.Judge(holding, wait.Cid, Luck.SelfDrawn) is not { } worth)
                    continue;
                // One qualifying wait is enough to spare the seat, whatever the others are worth.
                // With the first option, a wait worth 10 qualifies and one worth 9 does not.
                if (
                    rules.TenReadyPaysNothing && worth.PatternValue >= 10
                    || rules.OrphansReadyPaysNothing && worth.MainFan == (int)YakuType.ShiSanYao
                )
                    spared.Add(seat.Index);
            }
        }
        return spared;
    }

    /// <summary>Ends a drawn round: kong and followed-dealer payments are refunded, unless the room keeps them.</summary>
    public Push_Desk_RoundEndInfo Drawn()
    {
        // Choosing a payment also marks it as returned, so Result skips it when it adds up points.
        // The refunds themselves carry no transfers and add none either.
        var kongs = Refunds(payment => payment.IsKong && !rules.KongsStayWhenDrawn);
        var followed = Refunds(payment => payment.Kind == Act.FollowDealer && room.Kind == RoomKind.Coin);
        ledger.Pay([.. kongs, .. followed]);
        var item = Result();
        foreach (var seat in seats)
        {
            // Only possible after Pay, because a refund's Change array is empty until the ledger
            // has booked it.
            Show(item.DrawGameKongRestoreInfo, kongs, seat);
            Show(item.DrawGameFollowDealerRestoreInfo, followed, seat);
        }
        // With an empty list the client skips the result window and goes on after the draw notice.
        if (room.Kind == RoomKind.Coin && seats.TrueForAll(seat => ledger.Income(seat) == 0))
            item.ResultList.Clear();
        return new() { BeanDeskRoundItemInfo = item };
    }

    /// <summary>
    /// The array is filled at once, which matters twice: Refund changes each chosen payment, and
    /// Pay later adds to the very list that is read here.
    /// </summary>
    Payment[] Refunds(Func<Payment, bool> chosen) => [.. ledger.Payments.Where(chosen).Select(payment => payment.Refund())];

    static void Show(MapField<long, int> refunded, Payment[] refunds, Seat seat)
    {
        // If a seat really paid 300 and 200 for two kongs and the house covers no losers, it shows
        // 500 here and the receivers show negative amounts. A seat whose refunds cancel out gets
        // no entry.
        var amount = refunds.Sum(refund => refund.Change[seat.Index]);
        if (amount != 0)
            refunded[seat.Uid] = ToProtocol.Narrow(amount);
    }

    // The result record.

    Bean_Desk_RoundItemInfo Result()
    {
        var item = results.Round<Bean_Desk_RoundItemInfo>(wins.EndType);
        item.ResultList.AddRange(seats.Select(Result));
        return item;
    }

    Bean_Desk_ResultItemInfo Result(Seat seat)
    {
        var item = results.Player<Bean_Desk_ResultItemInfo>(seat);
        foreach (var payment in ledger.Payments)
        {
            // Returned payments and those between other seats leave no trace in this player's
            // entry.
            if (payment.Returned || !payment.Concerns(seat))
                continue;
            var points = payment.Points(seat);
            item.FanNum += points;
            if (payment.Kind == Act.FollowDealer)
                item.FollowDealerMulti += points;
            // Payer and receiver both list the kong under its owner. Only an exposed kong names a
            // target, the seat that gave the tile. A wild kong has a tile but no meld, so the
            // second branch reports it as an added kong.
            if (payment.Kong is { } kong)
                item.KongResult.Add(
                    new Bean_Desk_KongWinInfo
                    {
                        SourceUid = payment.Subject.Uid,
                        TargetUid = kong.Kind == MeldKind.ExposedKong ? kong.From.Uid : 0,
                        Cid = kong.Cid,
                        Multi = points,
                        KongType = (int)kong.Kind,
                    }
                );
            else if (payment is { IsKong: true, Tile: { } wildTile })
                item.KongResult.Add(
                    new Bean_Desk_KongWinInfo
                    {
                        SourceUid = payment.Subject.Uid,
                        Cid = wildTile.Cid,
                        Multi = points,
                        KongType = (int)MeldKind.AddedKong,
                    }
                );
        }
        // Until here FanNum is the plain sum of points; the final figure also depends on the
        // income, so the ledger must be settled.
        item.FanNum = results.Multiple(item.FanNum, ledger.Income(seat));
        return item;
    }

    void DescribeWin(Bean_Desk_ResultItemInfo item, WinningTile win, Verdict worth)
    {
        item.WinCardInfo = ToProtocol.Tile(win.Piece, board.Wall.LeftAs(win.Piece), win.From.Uid);
        item.BaseMultiResult = ToProtocol.Worth(worth);
        item.RobKongWin = win.RobbedKong;
        foreach (var fan in worth.Fans)
            item.YakuList[fan.Id] = fan.Point;
    }

    /// <summary>
    /// Books a share twice, as a gain for the winner and a loss for the payer, each under the
    /// winner's uid. If three players pay 6 each, the winner has one entry of 18 and each payer one
    /// of -6.
    /// </summary>
    void AddIncome(Bean_Desk_RoundItemInfo item, Share share, WinningTile win)
    {
        void Add(int seat, int points)
        {
            var list = item.ResultList[seat].BaseIncomeResult;
            // Entries are merged by winner, so someone who pays two winners gets two entries.
            var entry = list.FirstOrDefault(entry => entry.WinnerUid == seats[share.Winner].Uid);
            if (entry is null)
                list.Add(
                    entry = new()
                    {
                        EndType = (int)wins.EndType,
                        WinnerUid = seats[share.Winner].Uid,
                        GunnerUid = win.SelfDrawn ? 0 : win.From.Uid,
                    }
                );
            entry.Multi += points;
        }
        Add(share.Winner, share.Points);
        Add(share.Payer, -share.Points);
    }
}
