/*
 * Settles wins and decides how the round goes on after them. WinSelfDrawn and WinOnOthersTile both
 * build a Winning and pass it to Take, which records it and either ends the round or marks the
 * seats, pays, and continues with the next turn. Before that turn IfSolvent may hold the round in
 * whenSolvent while seats without money recharge. Recharged, Concede and the recharge clocks
 * change a seat's credit, and GoOnWhenSolvent runs the held step once nobody is recharging.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>A win: it ends a Guangdong round; in the Sichuan types the tile is laid before the winner and play goes on.</summary>
sealed partial class Round
{
    /// <summary>One winning tile: who supplied it, and everybody who wins on it.</summary>
    sealed record Winning(Piece Piece, Seat From, Luck Luck, IReadOnlyList<(Seat Seat, Verdict Worth)> Winners)
    {
        public bool RobbedKong => Luck.HasFlag(Luck.RobbedKong);
        /// <summary>
        /// Relies on there being at least one winner. The supplier can be a winner only on a tile
        /// of their own.
        /// </summary>
        public bool SelfDrawn => Winners[0].Seat == From;
    }

    /// <summary>
    /// Holds each seat once, in the order of first wins, and gives the WinIndex. The list below
    /// grows with each winning tile.
    /// </summary>
    readonly List<Seat> winners = [];
    readonly List<Winning> allWins = [];
    Winning? lastWin;

    /// <summary>
    /// Must run while the drawn tile is still recorded, since Take clears Drawn when play goes on.
    /// </summary>
    void WinSelfDrawn(Seat seat, Verdict worth)
    {
        Replay.NoteWin(seat, Act.SelfDrawnWin);
        Take(new Winning(seat.Drawn!.Value, seat, judge.DrawLuck(seat, seat.Drawn.Value), [(seat, worth)]));
    }

    /// <summary>
    /// All claims are for the same tile and must carry a win. The luck is judged once, for the
    /// first claimant, and stored for all of them.
    /// </summary>
    void WinOnOthersTile(Question[] claims, Claimable tile)
    {
        foreach (var claim in claims)
            Replay.NoteWin(claim.Seat, Act.WinOnDiscard);
        // The kong is taken back before the win is recorded, so that the settlement finds the
        // supplier's melds without it.
        if (tile.RobbedFrom is { } kong)
            UndoRobbedKong(tile.From, kong, tile.Piece);
        Take(
            new Winning(tile.Piece, tile.From, judge.ClaimLuck(claims[0].Seat, tile), [.. claims.Select(claim => (claim.Seat, claim.Win!))])
        );
    }

    void Take(Winning win)
    {
        allWins.Add(lastWin = win);
        foreach (var (seat, worth) in win.Winners)
        {
            if (!winners.Contains(seat))
                winners.Add(seat);
            // Only a higher total replaces the best win, so of two wins worth 8 the earlier one
            // stays.
            if (seat.BestWin is not { } best || worth.Total > best.Worth.Total)
                (seat.BestWin, seat.BestHand) = ((worth, win.Piece), ProfileHand(seat, win.Piece));
        }
        // The winning discard is the last tile in its player's river. A robbed tile came from a
        // kong, so there is no river entry to mark. With several winners the first is noted.
        if (!win.SelfDrawn && !win.RobbedKong)
            win.From.River[^1].TakenBy = win.Winners[0].Seat;
        room.RobotChat.Cheer(
            [.. win.Winners.Select(winner => winner.Seat.Player)],
            [.. seats.Where(seat => win.Winners.All(winner => winner.Seat != seat)).Select(seat => seat.Player)]
        );
        if (rules.AfterWin == AfterWin.RoundEnds)
        {
            EndWithWin(win);
            return;
        }

        // The tile moves from the hand to the won tiles below, so it must not count in both. A
        // tile from another player was never in the winner's hand.
        if (win.SelfDrawn)
            win.From.Hand.Remove(win.Piece);
        foreach (var (seat, _) in win.Winners)
        {
            seat.Won.Add(new WonTile(win.Piece, win.From, win.RobbedKong));
            // A seat that wins again keeps its first number: the second seat to win has 2 for each
            // later win too.
            seat.WinIndex = winners.IndexOf(seat) + 1;
            seat.Ending = win.SelfDrawn ? Ending.SelfDrawn : Ending.OnDiscard;
            seat.Drawn = null;
        }
        // Follows the loop above because the message reads the WinIndex set there.
        TellWin(win);

        // One payment per winner, worked out before the loop below marks anybody as out, so that
        // winners on the same tile are all still in play.
        Payment[] paid =
        [
            .. win.Winners.Select(winner => new Payment(
                win.SelfDrawn ? Act.SelfDrawnWin : Act.WinOnDiscard,
                winner.Seat,
                [.. Payments.AsTransfers(Payments.Win(rules, ForRules(win, winner.Seat, winner.Worth), board.InPlay))]
            )
            {
                Win = winner.Worth,
                Tile = win.Piece,
                Line = win.SelfDrawn ? SettlementLine.SelfDrawnWin : SettlementLine.WinOnDiscard,
            }),
        ];
        Pay(paid);
        TellPayment(win.SelfDrawn ? WonSelfDrawn : WonOnDiscard, paid);
        if (rules.KongsFollowTheirDiscard && !win.SelfDrawn && !win.RobbedKong)
            HandOnKong(win);

        // Depending on the rules, a winner leaves the round or plays on with a locked hand, which
        // OfferOwnActions and AskForDiscard then play automatically.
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
        // Play continues with the seat after the winner, or after the last winner when there are several.
        var last = win.SelfDrawn ? win.From : win.Winners.MaxBy(winner => Distance(win.From, winner.Seat)).Seat;
        IfSolvent(WinShown, () => BeginTurn(board.After(last), From.Wall));
    }

    /// <summary>
    /// Counts the steps in turn order. With four seats and a discard from seat 3, seat 0 is 1 step
    /// away and seat 2 is 3, so seat 2 is the last winner and play goes on after it.
    /// </summary>
    int Distance(Seat from, Seat to) => (to.Index - from.Index + seats.Count) % seats.Count;

    void TellWin(Winning win)
    {
        var push = new Push_Desk_HuInfo
        {
            Card = Records.Tile(win.Piece, wall.LeftAs(win.Piece), win.From.Uid),
            WinType = win.SelfDrawn ? 2 : 1,
        };
        foreach (var (seat, worth) in win.Winners)
        {
            push.Winners.Add(seat.Uid);
            push.WinIndexs[seat.Uid] = seat.WinIndex;
            push.WinInfos[seat.Uid] = Records.Summary(worth);
        }
        room.TellAll(new() { PushDeskHuInfo = push });
    }

    /// <summary>
    /// An index of -1 stands for nobody: no discarder on a self-drawn win, and no feeder unless the
    /// win was drawn after an exposed kong, in which case it is the seat that supplied the kong's
    /// tile.
    /// </summary>
    Win ForRules(Winning win, Seat seat, Verdict worth) =>
        new(
            seat.Index,
            worth.Total,
            win.Luck,
            win.SelfDrawn ? -1 : win.From.Index,
            win.SelfDrawn && board.KongThisTurn?.Kong is { Kind: MeldKind.ExposedKong } fed ? fed.From.Index : -1
        );

    /// <summary>A player who discards the winning tile right after a kong forfeits the kong's income to the winners.</summary>
    void HandOnKong(Winning win)
    {
        // Applies only if this turn's kong payment belongs to the discarder and has not been
        // handed on yet.
        if (board.KongThisTurn is not { Returned: false } kong || kong.Subject != win.From)
            return;
        // Set before the transfers are worked out, so the kong counts as handled even when there
        // is nothing to move.
        kong.Returned = true;
        var transfers = Payments.KongGoesToWinners(kong.Transfers, win.From.Index, [.. win.Winners.Select(winner => winner.Seat.Index)]);
        if (transfers.Count == 0)
            return;
        var payment = new Payment(Act.Pass, win.From, transfers)
        {
            Line = SettlementLine.KongTransfer,
            Owed = Payments.Split(transfers, kong.Change[win.From.Index]),
        };
        Pay(payment);
        TellPayment(KongPaid, payment);
    }

    // Bankrupt players.

    // The client handles no messages while it animates a win or a kong, so the next countdown starts after these pauses.
    const int WinShown = 2200;
    const int KongShown = 600;

    const int TimeToRecharge = 15_000;
    const int LongerToRecharge = 30_000;

    /// <summary>
    /// Extra time, because the client starts its countdown after the win animation, asks once more at its end and then concedes itself.
    /// </summary>
    const int RechargeGrace = 7000;

    /// <summary>
    /// The step held back while somebody recharges, or null when the round is not waiting.
    /// </summary>
    Action? whenSolvent;

    /// <summary>Continues the round. In Sichuan and crazy coin rooms it first waits for bankrupt players to recharge.</summary>
    void IfSolvent(int pause, Action step)
    {
        // With one player left nobody can win from anybody, so the round is settled at once.
        if (seats.Count(seat => !seat.IsOut) <= 1)
        {
            EndSichuan();
            return;
        }
        // These cases only pause. With an empty wall the next draw would end the round anyway, so
        // nobody is given time to recharge.
        if (rules.Family == Family.Guangdong || room.Kind != RoomKind.Coin || wall.IsEmpty)
        {
            Then(room.Pause(pause), step);
            return;
        }
        whenSolvent = () => Then(room.Pause(pause), step);
        foreach (var seat in seats)
        {
            // Asks only seats still in play that hold nothing and are not already recharging.
            if (seat.IsOut || seat.Credit != Credit.Fine || room.Held(seat.Player) > 0)
                continue;
            seat.Credit = Credit.Recharging;
            seat.MayGetShields = true;
            // A robot concedes after 2 to 5 seconds. Others are shown 15 seconds, while the server
            // waits 22.
            GiveTime(seat, seat.Player.IsRobot ? room.Chance.Next(2000, 5000) : TimeToRecharge + RechargeGrace, TimeToRecharge);
            TellCredit(seat, TimeToRecharge / 1000);
        }
        // If nobody had to be asked, this runs the step immediately.
        GoOnWhenSolvent();
    }

    readonly Dictionary<Seat, IDisposable> rechargeClocks = [];

    /// <summary>
    /// Replaces the seat's running clock, so that the old one cannot concede too early. The time
    /// shown and the time really allowed are kept apart.
    /// </summary>
    void GiveTime(Seat seat, int milliseconds, int shown)
    {
        if (rechargeClocks.Remove(seat, out var old))
            old.Dispose();
        seat.RechargeUntil = room.Loop.Now + shown;
        rechargeClocks[seat] = room.Loop.After(milliseconds, () => Concede(seat));
    }

    void TellCredit(Seat seat, int seconds = 0) =>
        room.TellAll(
            new()
            {
                PushDeskBrokenStatus = new()
                {
                    Uid = seat.Uid,
                    Status = (int)seat.Credit,
                    LeftTime = seconds,
                },
            }
        );

    /// <summary>
    /// Called after each change of credit. The step is cleared before it runs, so it runs once and
    /// can itself set a new one. The seats are counted again because concessions may have left a
    /// single player.
    /// </summary>
    void GoOnWhenSolvent()
    {
        if (whenSolvent is not { } step || seats.Exists(seat => seat.Credit == Credit.Recharging))
            return;
        whenSolvent = null;
        if (seats.Count(seat => !seat.IsOut) <= 1)
            EndSichuan();
        else
            step();
    }

    /// <summary>
    /// Reached from the clock and from GiveUp; the check on credit makes a second call do nothing.
    /// </summary>
    void Concede(Seat seat)
    {
        if (seat.Credit != Credit.Recharging)
            return;
        if (rechargeClocks.Remove(seat, out var clock))
            clock.Dispose();
        seat.Credit = Credit.Out;
        seat.IsOut = true;
        TellCredit(seat);
        GoOnWhenSolvent();
    }

    public Refusal? GiveUp(Player player)
    {
        if (board.SeatOf(player) is not { Credit: Credit.Recharging } seat)
            return Refusal.NothingOffered;
        Concede(seat);
        return null;
    }

    /// <summary>The player has started a payment, which extends the time to recharge once.</summary>
    public Refusal? WillPay(Player player)
    {
        if (board.SeatOf(player) is not { Credit: Credit.Recharging } seat)
            return Refusal.NothingOffered;
        // A repeated announcement is accepted without a refusal but brings no more time.
        if (!prolonged.Add(seat))
            return null;
        // Counts from now and not from the old deadline: 30 seconds are shown and 37 allowed.
        GiveTime(seat, LongerToRecharge + RechargeGrace, LongerToRecharge);
        room.TellAll(new() { PushDeskPlayerInfo = new() { PartnerInfo = info.Partner(seat) } });
        return null;
    }

    readonly HashSet<Seat> prolonged = [];

    /// <summary>
    /// Without money in hand the call changes nothing and the clock runs on. Otherwise the credit
    /// is fine again, so a later bankruptcy can be handled afresh.
    /// </summary>
    public void Recharged(Player player)
    {
        if (board.SeatOf(player) is not { Credit: Credit.Recharging } seat || room.Held(player) <= 0)
            return;
        if (rechargeClocks.Remove(seat, out var clock))
            clock.Dispose();
        seat.Credit = Credit.Fine;
        TellCredit(seat);
        GoOnWhenSolvent();
    }

    /// <summary>Whether the player is out of the round and can leave without affecting it.</summary>
    public bool IsDoneWith(Player player) => board.SeatOf(player) is not { IsOut: false };
}
