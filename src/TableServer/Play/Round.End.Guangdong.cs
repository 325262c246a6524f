/*
 * Ends a Guangdong round by a win or a draw and builds the record that the client shows as the
 * result. EndWithWin works out the winners' shares, opens the horses, pays everything at once and
 * then fills in the record. EndGuangdongDrawn first takes back the payments that do not survive a
 * draw. Both rely on the shared list of payments, which GuangdongResult reads for each seat, so
 * money must be moved before the record is built. Entries of ResultList are found by seat index,
 * so they must be added in the order of the seats.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The end of a Guangdong round, which settles the win, the liability for other losers and the horses in one payment.</summary>
sealed partial class Round
{
    void EndWithWin(Winning win)
    {
        Win[] wins =
        [
            .. win.Winners.Select(winner =>
                Payments.WithContract(
                    rules,
                    ForRules(win, winner.Seat, winner.Worth),
                    winner.Seat.Holding().Melds,
                    winner.Worth.Factor("BaseMulti")
                )
            ),
        ];
        var spared = Spared(win);
        // The shares of all winners are joined, so a discarder who feeds two wins pays both in the
        // same payment.
        Share[] shares = [.. wins.SelectMany(each => Payments.Win(rules, each, board.InPlay, spared))];

        var rows = Rules.Horses.Open(rules, wins) ? OpenHorses(wins) : [];
        // The tip explains why no horses appear in a room that normally has them.
        if (win.RobbedKong && rows.Count == 0 && rules.Horses.Owners != HorseOwners.None)
            foreach (var seat in seats)
                tips.Explain(seat, Tip.RobbedKongHasNoHorses);
        var hits = rows.Count > 0 ? Rules.Horses.Hits(rules, rows, wins, shares, Dealer.Index) : [];
        // These transfers come from kongs already paid in this round; they are the basis for what
        // a horse earns on top.
        var kongs = payments.Where(payment => payment.IsKong).SelectMany(payment => payment.Transfers).ToArray();
        // Kongs that follow a horse belong to that horse's line of the result.
        hits = hits.ConvertAll(hit =>
            hit with
            {
                Payments = [.. hit.Payments, .. wins.SelectMany(each => Rules.Horses.Kongs(rules, each.Winner, [hit], kongs))],
            }
        );
        // Shares and horse payments go out together under the first winner's seat. This has to
        // precede GuangdongResult, which derives incomes and points from what has been paid.
        Pay(new Payment(Act.Pass, win.Winners[0].Seat, [.. Payments.AsTransfers(shares), .. hits.SelectMany(hit => hit.Payments)]));

        var item = GuangdongResult();
        // The record has room for one contract, so the first win supplies it; a negative
        // contractor means there is none.
        item.ContractType = (int)wins[0].Contract;
        if (wins[0].Contractor >= 0)
            item.Contractor = seats[wins[0].Contractor].Uid;
        foreach (var (seat, worth) in win.Winners)
            Praise(item.ResultList[seat.Index], win, worth);
        foreach (var share in shares)
            AddIncome(item, share, win);
        ShowHorses(item, rows, hits);
        End(new() { BeanDeskRoundItemInfo = item });
    }

    /// <summary>The seats that pay nothing because they were waiting on a high-value hand, where the room has that option.</summary>
    HashSet<int> Spared(Winning win)
    {
        // Each option works alone, and with both off nobody is judged. One wait that is good
        // enough spares the seat: with TenReadyPaysNothing, waits worth 4 and 10 suffice because
        // of the 10. Waits are valued as if the tile were self-drawn. Winners are left out.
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
                if (board.Judge.Judge(holding, wait.Cid, Luck.SelfDrawn) is not { } worth)
                    continue;
                if (rules.TenReadyPaysNothing && worth.Factor("BaseMulti") >= 10 || rules.OrphansReadyPaysNothing && worth.MainFan == 23)
                    spared.Add(seat.Index);
            }
        }
        return spared;
    }

    /// <summary>
    /// Cuts one row per owner from a single run of tiles, either the rest of the wall or a freshly
    /// shuffled full set. If the tiles run out, rows get shorter: with 5 tiles left and two owners
    /// due 4 each, the first gets 4 and the second 1. An owner without tiles gets no entry, and no
    /// entries at all means no horses for the caller.
    /// </summary>
    Dictionary<int, IReadOnlyList<int>> OpenHorses(Win[] wins)
    {
        Piece[] tiles;
        if (rules.Horses.FromWall)
            tiles = wall.Rest.ToArray();
        else
        {
            tiles = [.. Wall.Tiles(rules)];
            room.Chance.Shuffle(tiles);
        }
        var rows = new Dictionary<int, IReadOnlyList<int>>();
        var next = 0;
        foreach (var (owner, count) in Rules.Horses.Rows(rules, wins, Dealer.Index, seats[wins[0].Winner].PassedWins))
        {
            var row = tiles.Skip(next).Take(count).Select(tile => tile.Cid).ToArray();
            next += row.Length;
            if (row.Length > 0)
                rows[owner] = row;
        }
        return rows;
    }

    /// <summary>
    /// Writes the opened rows, then what every hit earned or cost each seat. It also raises the
    /// owner's horse tally for each tile that hit a winner, so it must run once per round.
    /// </summary>
    void ShowHorses(Bean_Desk_RoundItemInfo item, Dictionary<int, IReadOnlyList<int>> rows, List<HorseHit> hits)
    {
        foreach (var (owner, row) in rows)
        {
            var info = new Bean_Desk_HorseInfo();
            for (var i = 0; i < row.Count; i++)
            {
                var onWinner = hits.Exists(hit => hit.Owner == owner && hit.Index == i && hit.OnWinner);
                // Tiles beyond the room's normal count are marked as extra. With a count of 2,
                // that starts at the third tile; with a count of 0, the first tile is still
                // normal.
                info.HorseList.Add(
                    new Bean_Desk_HorseItemInfo
                    {
                        Cid = row[i],
                        Hit = onWinner ? 1 : 0,
                        Reason = i >= Math.Max(1, rules.Horses.Count) ? HorseAddType.HtwoExtra : HorseAddType.Hnormal,
                    }
                );
                if (onWinner)
                    seats[owner].Player.Tally.Horses++;
            }
            item.HorseInfo[seats[owner].Uid] = info;
        }
        foreach (var hit in hits)
        foreach (var seat in seats)
        {
            // Receipts count as plus and payments as minus. If seats 1 and 2 each pay 4 to seat 0
            // for a hit, the results are +8, -4 and -4, and seat 3 gets no line.
            var net = hit.Payments.Sum(payment =>
                payment.To == seat.Index ? payment.Points
                : payment.From == seat.Index ? -payment.Points
                : 0
            );
            if (net == 0)
                continue;
            item.ResultList[seat.Index]
                .OpenHorseResult.Add(
                    new Bean_Desk_HorseWinInfo
                    {
                        SourceUid = seats[hit.Owner].Uid,
                        TargetUid = seats[hit.Seat].Uid,
                        Cid = hit.Cid,
                        Multi = net,
                        Win = hit.OnWinner,
                    }
                );
        }
        // The first hit stands for the whole round here. A suited tile of rank 7 is reported as 7,
        // and a tile without a suit as 1.
        if (!rules.Horses.Numeric || hits.Count == 0)
            return;
        // With a numeric horse, the tile's rank is the number of hits. The client expects it in every entry.
        foreach (var entry in item.ResultList)
            entry.NumbericHorseWinInfo = new()
            {
                Winner = seats[hits[0].Owner].Uid,
                Cid = hits[0].Cid,
                Count = Tile.IsSuited(hits[0].Cid) ? Tile.RankOf(hits[0].Cid) : 1,
            };
    }

    /// <summary>Ends a drawn round: kong and followed-dealer payments are refunded, unless the room keeps them.</summary>
    void EndGuangdongDrawn()
    {
        // Both refunds come before the record is built, because GuangdongResult leaves out the
        // points of returned payments. Followed-dealer payments are refunded in coin rooms only.
        var kongs = Undo(payment => payment.IsKong && !rules.KongsStayWhenDrawn);
        var followed = Undo(payment => payment.Kind == Act.FollowDealer && room.Kind == RoomKind.Coin);
        var item = GuangdongResult();
        foreach (var seat in seats)
        {
            if (kongs[seat.Index] != 0)
                item.DrawGameKongRestoreInfo[seat.Uid] = Records.Narrow(kongs[seat.Index]);
            if (followed[seat.Index] != 0)
                item.DrawGameFollowDealerRestoreInfo[seat.Uid] = Records.Narrow(followed[seat.Index]);
        }
        // With an empty list the client skips the result window and goes on after the draw notice.
        if (room.Kind == RoomKind.Coin && seats.TrueForAll(seat => Income(seat) == 0))
            item.ResultList.Clear();
        End(new() { BeanDeskRoundItemInfo = item });
    }

    /// <summary>Refunds exactly the amounts that were paid, so that no player keeps another's coins.</summary>
    long[] Undo(Func<Payment, bool> chosen)
    {
        // Sums the opposite of every chosen change. A payment of +30, -10, -10, -10 yields -30,
        // +10, +10, +10. Marking it as returned keeps a later call from refunding it again.
        var change = new long[seats.Count];
        foreach (var payment in payments.Where(payment => !payment.Returned && chosen(payment)).ToArray())
        {
            payment.Returned = true;
            for (var i = 0; i < seats.Count; i++)
                change[i] -= payment.Change[i];
        }
        // Callers test each seat's amount for zero, so an all-zero array tells them that nothing
        // was refunded.
        if (change.All(amount => amount == 0))
            return change;
        // The refund is recorded with its finished changes and no transfers, so it moves coins but
        // has no prices to work out again. Broke and Capped still need one entry per seat, since
        // the results index them.
        payments.Add(
            new Payment(Act.Pass, Dealer, [])
            {
                Change = change,
                Broke = new bool[seats.Count],
                Capped = new bool[seats.Count],
            }
        );
        Move(change, "drawn round");
        return change;
    }

    // The result record.

    Bean_Desk_RoundItemInfo GuangdongResult()
    {
        var item = new Bean_Desk_RoundItemInfo
        {
            EndType = (int)HowItEnded,
            RoundNum = Place.Number,
            BenNum = Place.KeptDeals,
            DealerUid = Dealer.Uid,
            Duration = Duration,
        };
        foreach (var seat in seats)
        {
            item.HandCardInfoList[seat.Uid] = Records.Hand(seat, wall, open: true);
            item.FuuroList[seat.Uid] = Records.Melds(seat, wall);
            item.ResultList.Add(GuangdongResult(seat));
        }
        return item;
    }

    Bean_Desk_ResultItemInfo GuangdongResult(Seat seat)
    {
        var earned = Income(seat);
        var item = new Bean_Desk_ResultItemInfo
        {
            Uid = seat.Uid,
            ActualCoinIncome = Records.Narrow(earned),
            ActualCoinIncome64 = earned,
        };
        foreach (var payment in payments)
        {
            // These two flags also count payments that were returned later; the points below do
            // not.
            item.LoseOverHoldCoin |= payment.Broke[seat.Index];
            item.WinOverHoldCoin |= payment.Capped[seat.Index];
            if (payment.Returned || !payment.Concerns(seat))
                continue;
            var points = payment.Points(seat);
            item.FanNum += points;
            if (payment.Kind == Act.FollowDealer)
                item.FollowDealerMulti += points;
            // A kong made from a discard names the player who gave the tile; other kinds report 0.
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
        return item;
    }

    void Praise(Bean_Desk_ResultItemInfo item, Winning win, Verdict worth)
    {
        item.WinCardInfo = Records.Tile(win.Piece, wall.LeftAs(win.Piece), win.From.Uid);
        item.BaseMultiResult = Records.Worth(worth);
        item.RobKongWin = win.RobbedKong;
        foreach (var fan in worth.Fans)
            item.YakuList[fan.Id] = fan.Point;
    }

    /// <summary>
    /// Books a share twice, as a gain for the winner and a loss for the payer. Each seat has one
    /// entry per winner, which grows with every share: three payers of 5 give the winner one entry
    /// of 15 and leave each of them with -5.
    /// </summary>
    void AddIncome(Bean_Desk_RoundItemInfo item, Share share, Winning win)
    {
        void Add(int seat, int points)
        {
            var list = item.ResultList[seat].BaseIncomeResult;
            var entry = list.FirstOrDefault(entry => entry.WinnerUid == seats[share.Winner].Uid);
            if (entry is null)
                list.Add(
                    entry = new()
                    {
                        EndType = (int)HowItEnded,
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
