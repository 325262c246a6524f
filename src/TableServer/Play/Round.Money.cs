/*
 * Turns the payments that the rules ask for into balance changes, messages and journal entries.
 * Pay settles the debts, writes each payment's outcome into the Payment itself, adds it to the
 * payments list and moves the money. TellPayment then reads that outcome, so it must follow Pay;
 * PayNow runs the two in this order. Income and the journal are computed from the payments list,
 * which thus has to hold the settled amounts. The table fee takes another path: it moves money
 * directly and leaves no entry in the list.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Moves the money that the rules ask for, tells the table, and keeps the score journal.</summary>
sealed partial class Round
{
    /// <summary>
    /// Settled payments in the order they were made. Pay fills Change before adding a payment,
    /// because Income and JournalEntry index that array by seat.
    /// </summary>
    readonly List<Payment> payments = [];

    /// <summary>The protocol's balance-change types: the first of each pair is for coin rooms, the second for friend matches.</summary>
    static readonly (int Coins, int Points) KongPaid = (1, 6),
        DealerFollowed = (2, 7),
        FeePaid = (3, 3),
        RoundClosed = (4, 8),
        WonOnDiscard = (13, 11),
        WonSelfDrawn = (14, 12);

    /// <summary>A player's net result in this round so far.</summary>
    long Income(Seat seat)
    {
        long sum = 0;
        foreach (var payment in payments)
            sum += payment.Change[seat.Index];
        return sum;
    }

    /// <summary>Settles simultaneous payments in one transaction. Each must have a different winner.</summary>
    void Pay(params Payment[] together)
    {
        // A payment with its own Owed amounts is settled by those; otherwise its transfers are
        // converted at the room's base point. The first payment's line decides for the whole batch
        // whether winnings are capped, so a refund should not be mixed with other lines.
        var settlement = Settle(
            together.SelectMany(payment => payment.Owed ?? Payments.InCoins(payment.Transfers, room.BasePoint)),
            capsIncome: together[0].Line != SettlementLine.Refund
        );
        foreach (var payment in together)
        {
            payment.Broke = settlement.Broke;
            payment.Capped = settlement.WinCapped;
            // A lone payment takes the whole settlement. In a batch, ShareOf picks out the
            // transfers to each subject, so two payments with the same subject would both receive
            // the same share and Income would count it twice.
            payment.Change = together.Length == 1 ? settlement.Change : ShareOf(payment.Subject, settlement);
        }
        UseShields(settlement, together);
        payments.AddRange(together);
        foreach (var seat in seats)
            if (settlement.WinCapped[seat.Index])
                tips.Explain(seat, Tip.WinCapped);
        // The money moves once with the combined change, under the first payment's kind.
        Move(settlement.Change, together[0].Kind.ToString());
    }

    /// <summary>
    /// Limits apply in coin rooms where the house does not pay for losers: a seat can lose at most
    /// what it holds, and its gain is capped by its stake unless capsIncome is false. Elsewhere
    /// long.MaxValue / 8 serves as "no limit"; even four such values add up to half the range of a
    /// long.
    /// </summary>
    Settlement Settle(IEnumerable<CoinTransfer> debts, bool capsIncome)
    {
        var limited = room.Kind == RoomKind.Coin && !room.HousePaysForLosers;
        var settlement = Purse.Settle(
            debts,
            [.. seats.Select(seat => limited ? room.Held(seat.Player) : long.MaxValue / 8)],
            limited && capsIncome ? [.. seats.Select(seat => seat.Player.Stake)] : null
        );
        // With the house paying, losses are erased in place after the settlement, before Pay reads
        // the array: +30, -10, -20 becomes +30, 0, 0.
        if (room.HousePaysForLosers)
            for (var i = 0; i < seats.Count; i++)
                settlement.Change[i] = Math.Max(0, settlement.Change[i]);
        return settlement;
    }

    /// <summary>
    /// Rebuilds one winner's part from the settled transfers. If seat 0 pays 8 to seat 1 and 4 to
    /// seat 2, the share of seat 1 is -8, +8, 0 and that of seat 2 is -4, 0, +4. Losers stay at 0
    /// when the house pays, to match Settle.
    /// </summary>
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

    /// <summary>
    /// Seats without a change are left out, and a settlement that changes nobody's balance makes no
    /// call to the room.
    /// </summary>
    void Move(long[] change, string reason)
    {
        var changes = new Dictionary<long, long>();
        for (var i = 0; i < seats.Count; i++)
            if (change[i] != 0)
                changes[seats[i].Uid] = change[i];
        if (changes.Count > 0)
            room.Pay(changes, reason);
    }

    /// <summary>
    /// Announces a batch that Pay has already settled, as one push. Broke and Capped can be read
    /// from the first payment because Pay gives the whole batch the same arrays.
    /// </summary>
    void TellPayment((int Coins, int Points) kind, params Payment[] together)
    {
        var push = new Push_Desk_CoinUpdate
        {
            Type = room.Kind == RoomKind.Coin ? kind.Coins : kind.Points,
            Detail = together[0].Kong?.Kind == MeldKind.AddedKong ? 1 : 0,
        };
        foreach (var seat in seats)
        {
            if (!together.Any(payment => payment.Concerns(seat)))
                continue;
            // A seat sees one net amount for the batch: a discarder who pays 8 to one winner and 4
            // to another gets -12.
            var change = Change(seat, together.Sum(payment => payment.Change[seat.Index]));
            // Being broke takes precedence over being capped when both marks are set.
            change.State =
                together[0].Broke[seat.Index] ? 2
                : together[0].Capped[seat.Index] ? 1
                : 0;
            change.UpdateType = together[0].Shielded.Contains(seat) ? 1 : 0;
            push.UpdateInfo[seat.Uid] = change;
            Replay.Note(seat.Player, Happening.Points, 0, change.UpdateNum);
        }
        room.TellAll(new() { PushDeskCoinUpdate = push });
        TellJournal();
    }

    /// <summary>
    /// Current is the balance at the moment of the call, so the money has to be moved first. The
    /// amount goes out both narrowed and in full as 64 bits.
    /// </summary>
    Bean_Desk_CoinUpdateInfo Change(Seat seat, long amount) =>
        new()
        {
            Uid = seat.Uid,
            Current = room.Held(seat.Player),
            UpdateNum = Records.Narrow(amount),
            UpdateNum64 = amount,
        };

    /// <summary>Everybody's balance after the round has been settled, and what the round has changed.</summary>
    Push_Desk_CoinUpdate Balances()
    {
        var push = new Push_Desk_CoinUpdate { Type = room.Kind == RoomKind.Coin ? RoundClosed.Coins : RoundClosed.Points };
        foreach (var seat in seats)
            push.UpdateInfo[seat.Uid] = Change(seat, Income(seat));
        return push;
    }

    // The whole score journal is sent after each entry, from each receiver's point of view.

    void TellJournal()
    {
        foreach (var seat in seats)
        {
            if (seat.Player.IsRobot)
                continue;
            var push = new Push_Desk_JournalAccountInfo { HomeType = (int)room.Kind };
            push.JournalAccountInfoList.AddRange(Journal(seat));
            room.Tell(seat.Player, new() { PushDeskJournalAccountInfo = push });
        }
    }

    /// <summary>The journal entries for kongs, wins and followed dealers. End-of-round payments appear in the result instead.</summary>
    IEnumerable<Bean_Desk_JournalAccountInfo> Journal(Seat viewer) =>
        payments.Where(payment => payment.Kind != Act.Pass && payment.Concerns(viewer)).Select(payment => JournalEntry(payment, viewer));

    Bean_Desk_JournalAccountInfo JournalEntry(Payment payment, Seat viewer)
    {
        // The score is signed from the viewer's side, while Multi is sent without a sign. A
        // payment that carries a Win must also carry its Tile, or reading HuCard throws.
        var amount = payment.Change[viewer.Index];
        var entry = new Bean_Desk_JournalAccountInfo
        {
            AccountCountType = (int)payment.Kind,
            Multi = Math.Abs(payment.Points(viewer)),
            Score = Records.Narrow(amount),
            Score64 = amount,
            PayType = rules.PaysInBeans ? 1 : 0,
            SourceUid = payment.Subject.Uid,
            HuCard = payment.Win is null ? 0 : payment.Tile!.Value.Cid,
            MultiInfo = payment.Win is { } win ? Records.Worth(win) : null,
        };
        // Sichuan tables name only who paid, except after a self-drawn win.
        if (rules.Family == Family.Guangdong || payment.Kind == Act.SelfDrawnWin)
            entry.LoserUids.Add(payment.Subject.Uid);
        entry.LoserUids.AddRange(payment.Others(payment.Subject).Select(index => seats[index].Uid));
        entry.BreakUsers.AddRange(Marked(payment.Broke));
        entry.WinOverUsers.AddRange(Marked(payment.Capped));
        // This mark comes from the win's own worth; the WinOverUsers above come from the income
        // limit applied in the settlement.
        if (payment.Win?.Capped == true)
            entry.WinMaxUsers.Add(payment.Subject.Uid);
        return entry;
    }

    IEnumerable<long> Marked(bool[] marks) => seats.Where(seat => marks[seat.Index]).Select(seat => seat.Uid);

    // Payments during play other than wins.

    void PayFee()
    {
        if (room.Fee == 0)
            return;
        // A player who holds less than the fee pays what is left: a fee of 100 against a balance
        // of 60 gives -60. The result is indexed by seat, which needs seats to be in Index order.
        var fees = seats.ConvertAll(seat => -Math.Min(room.Fee, room.Held(seat.Player)));
        Move([.. fees], "table fee");
        foreach (var seat in seats)
            room.FeePaid(seat.Player, -fees[seat.Index]);
        var push = new Push_Desk_CoinUpdate { Type = FeePaid.Coins };
        foreach (var seat in seats)
            push.UpdateInfo[seat.Uid] = Change(seat, fees[seat.Index]);
        room.TellAll(new() { PushDeskCoinUpdate = push });
    }

    Payment PayKong(Seat seat, TableMeld meld)
    {
        var (kind, line) = meld.Kind switch
        {
            MeldKind.ExposedKong => (Act.ExposedKong, SettlementLine.ExposedKong),
            MeldKind.ConcealedKong => (Act.ConcealedKong, SettlementLine.ConcealedKong),
            _ => (Act.AddedKong, SettlementLine.AddedKong),
        };
        return PayNow(
            new Payment(kind, seat, Payments.Kong(rules, meld.Kind, seat.Index, meld.From.Index, board.InPlay))
            {
                Kong = meld,
                Line = line,
            },
            KongPaid
        );
    }

    /// <summary>
    /// Booked as an added kong but with only a tile and no meld, so TellPayment sends it with
    /// Detail 0.
    /// </summary>
    Payment PayWildKong(Seat seat, Piece piece) =>
        PayNow(
            new Payment(Act.AddedKong, seat, Payments.WildKong(seat.Index, board.InPlay)) { Tile = piece, Line = SettlementLine.AddedKong },
            KongPaid
        );

    Payment PayNow(Payment payment, (int, int) kind)
    {
        Pay(payment);
        TellPayment(kind, payment);
        return payment;
    }

    // Following the dealer: every player discards the same tile as the dealer's first discard.

    const int FollowingBroken = -2;
    /// <summary>
    /// Index of the last seat in an unbroken chain of equal first discards: -1 before the first
    /// one, FollowingBroken once the chain is broken or has been paid.
    /// </summary>
    int lastFollower = -1,
        dealersFirst;

    /// <summary>
    /// The chain needs seats 0, 1, 2, 3 in turn, each with its first discard. With four seats,
    /// lastFollower climbs from -1 to 3 and the payment falls due at 3. Any claim, tile laid aside
    /// or different tile ends it for the round. Two-player tables are left out.
    /// </summary>
    void WatchFollowers(Seat seat, Piece piece)
    {
        if (lastFollower == FollowingBroken || seats.Count == 2)
            return;
        if (seat == Dealer && seat.Discards == 1)
            dealersFirst = piece.Cid;
        var follows =
            !board.AnythingClaimed
            && !board.AnythingLaidAside
            && seat.Discards == 1
            && seat.Index == lastFollower + 1
            && piece.Cid == dealersFirst;
        lastFollower = follows ? lastFollower + 1 : FollowingBroken;
        if (lastFollower != seats.Count - 1)
            return;
        // Closing the chain before paying keeps it from being paid again on a later discard.
        lastFollower = FollowingBroken;
        Replay.Note(Dealer.Player, Happening.DealerFollowed);
        PayNow(new Payment(Act.FollowDealer, Dealer, Payments.FollowedDealer(Dealer.Index, board.InPlay)), DealerFollowed);
    }
}
