/*
 * Settles a win and decides whether the round ends or goes on. A self-drawn win and a win on
 * another's tile each build a WinningTile and meet in Take, which records it and then either ends
 * the round or pays at once and plays on. Playing on goes through WhenSolvent, which may wait for
 * recharges before it starts the timer for the next turn. Whoever pays a kong uses the same Pay
 * and WhenSolvent, and board.KongThisTurn links that kong to a win that follows it.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>A win: it ends a Guangdong round; in the Sichuan types the tile is laid before the winner and play goes on.</summary>
sealed partial class Round
{
    void WinSelfDrawn(Seat seat, Verdict worth)
    {
        Replay.NoteWin(seat, Act.SelfDrawnWin);
        var drawn = seat.Drawn!.Value;
        // BeginTurn keeps KongThisTurn only for a far-end draw, so a feeder is named only when
        // this win comes on the replacement tile after an exposed kong.
        Take(
            new WinningTile(drawn, seat, judge.DrawLuck(seat), [(seat, worth)])
            {
                KongFeeder = board.KongThisTurn?.Kong is { Kind: MeldKind.ExposedKong } fed ? fed.From : null,
            }
        );
    }

    void WinOnOthersTile(Question[] claims, Claimable tile)
    {
        foreach (var claim in claims)
            Replay.NoteWin(claim.Seat, Act.WinOnDiscard);
        // The kong was laid down before the claims opened, but FinishKong has not run, so there is
        // a meld to undo and no kong payment.
        if (tile.RobbedFrom is { } kong)
            tile.From.UndoKong(kong, tile.Piece);
        Take(new WinningTile(tile.Piece, tile.From, judge.ClaimLuck(tile), [.. claims.Select(claim => (claim.Seat, claim.Win!))]));
    }

    void Take(WinningTile win)
    {
        wins.Add(win);
        foreach (var (seat, worth) in win.Winners)
            seat.KeepBestWin(worth, win.Piece);
        // Discard put the tile last in the river; a robbed kong's tile never went there, so
        // marking it would hit an older discard.
        if (!win.SelfDrawn && !win.RobbedKong)
            win.From.River[^1].TakenBy = win.Winners[0].Seat;
        Player[] others = [.. board.Seats.Where(seat => win.Winners.All(winner => winner.Seat != seat)).Select(seat => seat.Player)];
        room.RobotChat.Cheer(
            [.. win.Winners.Select(winner => winner.Seat.Player)],
            others,
            win.SelfDrawn || rules.AfterWin == AfterWin.RoundEnds ? others : [win.From.Player]
        );
        if (rules.AfterWin == AfterWin.RoundEnds)
            End(guangdongEnd.WithWin());
        else
            PlayOnAfter(win);
    }

    void PlayOnAfter(WinningTile win)
    {
        // Draw had added the tile to the winner's hand, and here From is the winner; a claimed
        // tile was never added.
        if (win.SelfDrawn)
            win.From.Hand.Remove(win.Piece);
        foreach (var (seat, _) in win.Winners)
        {
            seat.Won.Add(win.Tile);
            seat.WinIndex = wins.PlaceOf(seat);
            seat.Ending = win.SelfDrawn ? Ending.SelfDrawn : Ending.OnDiscard;
            seat.Drawn = null;
        }
        announcer.Win(win);

        Payment[] paid = [.. win.Winners.Select(winner => Payment.ForWin(board, win, winner.Seat, winner.Worth))];
        ledger.Pay(paid);
        journal.Tell(win.SelfDrawn ? BalanceChange.SelfDrawnWin : BalanceChange.WinOnDiscard, paid);
        if (rules.KongsFollowTheirDiscard && !win.SelfDrawn && !win.RobbedKong)
            HandOnKong(win);

        foreach (var (seat, _) in win.Winners)
        {
            if (rules.AfterWin == AfterWin.Leaves)
            {
                seat.IsOut = true;
                ReadyHands.TellWaits(seat);
            }
            else
                seat.IsLocked = true;
        }
        ReadyHands.TellOthers(win.From);
        // Play continues with the seat after the winner, or after the last winner when there are several.
        var last = win.SelfDrawn ? win.From : win.Winners.MaxBy(winner => board.Distance(win.From, winner.Seat)).Seat;
        WhenSolvent(WinShown, () => BeginTurn(board.After(last), From.Wall));
    }

    /// <summary>A player who discards the winning tile right after a kong forfeits the kong's income to the winners.</summary>
    void HandOnKong(WinningTile win)
    {
        // KongThisTurn outlasts the discard, since only the next BeginTurn clears it; the Subject
        // check leaves out a kong that another seat made.
        if (board.KongThisTurn is not { Returned: false } kong || kong.Subject != win.From)
            return;
        kong.Returned = true;
        var transfers = PaymentRules.KongGoesToWinners(
            kong.Transfers,
            win.From.Index,
            [.. win.Winners.Select(winner => winner.Seat.Index)]
        );
        if (transfers.Count > 0)
            Pay(
                BalanceChange.Kong,
                new Payment(Payment.Unlisted, win.From, transfers)
                {
                    Line = SettlementLine.KongTransfer,
                    Owed = PaymentRules.Split(transfers, kong.Change[win.From.Index]),
                }
            );
    }

    /// <summary>
    /// Returns the payment so that callers can keep it as board.KongThisTurn.
    /// </summary>
    Payment Pay(BalanceChange reason, Payment payment)
    {
        ledger.Pay(payment);
        journal.Tell(reason, payment);
        return payment;
    }

    /// <summary>Continues after a payment. In Sichuan and crazy coin rooms the round first waits for bankrupt players to recharge.</summary>
    /// <param name="pause">Until the clients have shown what was paid for, in milliseconds.</param>
    void WhenSolvent(int pause, Action step)
    {
        // With an empty wall there is no waiting: the next BeginTurn finds no tile and ends the
        // round as drawn.
        if (rules.Family == Family.Guangdong || room.Kind != RoomKind.Coin || board.Wall.IsEmpty || board.InPlay.Length <= 1)
            GoOn();
        else
            Recharges.Await(GoOn);

        void GoOn()
        {
            // Counted again because players may have dropped out during the wait; with one left,
            // the step is discarded and the round is settled.
            if (board.InPlay.Length > 1)
                timer.Then(pause, step);
            else
                End(sichuanEnd.Settle(wallEmpty: false));
        }
    }
}
