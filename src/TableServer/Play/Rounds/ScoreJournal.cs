/*
 * Turns booked payments into the pushes that show players their coins moving. Tell broadcasts one
 * balance update covering payments settled together, then sends each human player a journal
 * rebuilt from the whole ledger and seen from that player's seat. TellFee and Balances use the
 * same builders, Changes and Change, but give an entry to every seat. Nothing is stored here:
 * balances come from the room and payments from the ledger at the moment of the call, so both must
 * be up to date first.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Tells the players of each payment, and sends the score journal: who paid whom for what, from each player's view.</summary>
sealed class ScoreJournal(Room room, Board board, Ledger ledger, Replay replay)
{
    /// <summary>Tells of payments that were settled together, then sends the whole journal again.</summary>
    public void Tell(BalanceChange reason, params Payment[] together)
    {
        // Without an amount function, Changes sets only the type; the entries are added below for
        // the seats concerned.
        var push = Changes(reason);
        // The first payment speaks for the group here and for the shields below, so the group must
        // not be empty.
        push.Detail = (int)(together[0].Kong?.Kind == MeldKind.AddedKong ? CoinUpdateDetail.KaKong : CoinUpdateDetail.Unknown);
        foreach (var seat in board.Seats)
        {
            // Seats that neither pay nor receive are left out of the push altogether.
            if (!together.Any(payment => payment.Concerns(seat)))
                continue;
            // One net figure per seat: someone who loses 4 in one payment and 6 in another is
            // shown -10 once.
            var change = Change(seat, together.Sum(payment => payment.Change[seat.Index]));
            // Going broke in one of the payments outranks having been capped in another.
            change.State = (int)(
                together.Any(payment => payment.Broke[seat.Index]) ? CoinUpdateState.Break
                : together.Any(payment => payment.Capped[seat.Index]) ? CoinUpdateState.WinOver
                : CoinUpdateState.Normal
            );
            // Looking at the first payment is enough, because Shields.Use marks a spared seat on
            // each payment of the group.
            change.UpdateType = (int)(together[0].Shielded.Contains(seat) ? CoinUpdateType.JinZhongZhao : CoinUpdateType.Normal);
            push.UpdateInfo[seat.Uid] = change;
            replay.Note(seat.Player, Happening.Points, 0, change.UpdateNum);
        }
        room.TellAll(new() { PushDeskCoinUpdate = push });

        foreach (var seat in board.Seats)
            if (!seat.Player.IsRobot)
                room.Tell(
                    seat.Player,
                    new()
                    {
                        PushDeskJournalAccountInfo = new() { HomeType = (int)room.Kind, JournalAccountInfoList = { Entries(seat) } },
                    }
                );
    }

    /// <summary>
    /// The array is indexed by seat, and its amounts are sent with the sign they come with.
    /// </summary>
    public void TellFee(long[] fees) => room.TellAll(new() { PushDeskCoinUpdate = Changes(BalanceChange.Fee, seat => fees[seat.Index]) });

    /// <summary>Everybody's balance after the round has been settled, and what the round has changed.</summary>
    public Push_Desk_CoinUpdate Balances() => Changes(BalanceChange.RoundEnd, ledger.Income);

    Push_Desk_CoinUpdate Changes(BalanceChange reason, Func<Seat, long>? amount = null)
    {
        var push = new Push_Desk_CoinUpdate { Type = room.Kind == RoomKind.Coin ? reason.InCoinRoom : reason.InFriendRoom };
        if (amount is not null)
            foreach (var seat in board.Seats)
                push.UpdateInfo[seat.Uid] = Change(seat, amount(seat));
        return push;
    }

    /// <summary>
    /// Current is read now while the amount is passed in, so the two agree only if the money has
    /// already moved.
    /// </summary>
    Bean_Desk_CoinUpdateInfo Change(Seat seat, long amount) =>
        new()
        {
            Uid = seat.Uid,
            Current = room.Held(seat.Player),
            UpdateNum = ToProtocol.Narrow(amount),
            UpdateNum64 = amount,
        };

    /// <summary>The journal entries for kongs, wins and followed dealers. The others appear in the result instead.</summary>
    public IEnumerable<Bean_Desk_JournalAccountInfo> Entries(Seat viewer) =>
        ledger
            .Payments.Where(payment => payment.Kind != Payment.Unlisted && payment.Concerns(viewer))
            .Select(payment => Entry(payment, viewer));

    /// <summary>
    /// The viewer decides only the multiple and the score; the other fields are the same for each
    /// player. The multiple loses its sign, so only the score tells a gain from a loss. A payment
    /// with a win must carry its tile.
    /// </summary>
    Bean_Desk_JournalAccountInfo Entry(Payment payment, Seat viewer)
    {
        var amount = payment.Change[viewer.Index];
        var entry = new Bean_Desk_JournalAccountInfo
        {
            AccountCountType = (int)payment.Kind,
            Multi = Math.Abs(payment.Points(viewer)),
            Score = ToProtocol.Narrow(amount),
            Score64 = amount,
            PayType = ToProtocol.Currency(board.Rules),
            SourceUid = payment.Subject.Uid,
            HuCard = payment.Win is null ? 0 : payment.Tile!.Value.Cid,
            MultiInfo = payment.Win is { } win ? ToProtocol.Worth(win) : null,
        };
        // Sichuan tables name only who paid, except after a self-drawn win.
        if (board.Rules.Family == Family.Guangdong || payment.Kind == Act.SelfDrawnWin)
            entry.LoserUids.Add(payment.Subject.Uid);
        entry.LoserUids.AddRange(payment.Others(payment.Subject).Select(index => board.Seats[index].Uid));
        entry.BreakUsers.AddRange(board.Marked(payment.Broke));
        entry.WinOverUsers.AddRange(board.Marked(payment.Capped));
        if (payment.Win?.Capped == true)
            entry.WinMaxUsers.Add(payment.Subject.Uid);
        return entry;
    }
}
