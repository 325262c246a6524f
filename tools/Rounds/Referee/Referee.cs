/*
 * Follows one round from outside and throws BrokenRule as soon as the server's result differs from
 * what the slow judges work out. Watch compares the board, the open questions and the ledger with
 * what it saw last, and sends each new draw, discard, robbed kong and payment to its check. The
 * checks share a few remembered facts, such as the last tiles seen, the blocked seats and the win
 * expected of a locked seat, so Watch has to run after each step. Hands with wild tiles are only
 * sampled, because judging them takes so long.
 */
using Lumora.TableServer.Play;
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.Rounds;

/// <summary>
/// Watches a round of robots and works out again, by the slow judges, which wins are offered, what the ready-hand panel promises, and
/// who pays whom.
/// </summary>
sealed class Referee(TrialTable table)
{
    /// <summary>From here on no robot gives up a ready hand: whoever is not ready when the wall runs out pays.</summary>
    const int LastTiles = 3;

    /// <summary>
    /// Room, round and board are taken once, so the round must exist before the referee does, and
    /// each round needs a referee of its own.
    /// </summary>
    readonly Room room = table.Room;
    readonly Round round = table.Room.Round!;
    readonly Board board = table.Room.Round!.Board;

    /// <summary>For coins the patterns are worth what the rule pages say, whatever the table makes of its room's rows.</summary>
    readonly GameRules rules =
        table.Room.Kind == RoomKind.Coin ? table.Room.Rules with { FanValues = Pattern.ValuesIn(table.Room.Category) } : table.Room.Rules;
    /// <summary>
    /// The fixed seed makes the same round sample the same hands again, so that a fault can be
    /// repeated.
    /// </summary>
    readonly Random chance = new(1);
    ISlowJudge judge = null!;
    SlowPayments payments = null!;
    WinJudge luck = null!;

    /// <summary>
    /// What has been checked already. Watch sees the same discard, kong or draw over several steps
    /// and must judge it once.
    /// </summary>
    Discarded? lastDiscard;
    TableMeld? lastKong;
    (Seat Seat, Piece Tile, int Draws)? lastDraw;
    (Seat Seat, Piece Tile, bool Wins)? automatic;
    HashSet<Seat> blocked = [];
    bool couldStayReady;
    /// <summary>
    /// The number of ledger payments that have been checked; the ledger is read on from there.
    /// </summary>
    int paid;

    /// <summary>Call after each step of the table.</summary>
    public void Watch()
    {
        if (!round.IsDealt)
            return;
        // The judges can only be made now, because they need the wild kinds, which are read from
        // the board once the round is dealt.
        if (judge is null)
        {
            judge = ISlowJudge.For(rules, board.Wild);
            payments = new(board, judge);
            luck = new(board);
        }
        // Comes before CheckDraw, which would overwrite the expectation that is still open from
        // the previous draw.
        CheckAutomaticWin();
        // The discard is checked before the draw because one step can contain both. CheckDiscard
        // uses couldStayReady for the player who discards and clears it, and then CheckDraw sets
        // it for the next one.
        if (board.LastDiscard is { } discard && discard.Tile != lastDiscard)
        {
            lastDiscard = discard.Tile;
            CheckDiscard(discard.Seat, discard.Tile.Piece);
        }
        if (round.Questions.All.FirstOrDefault() is { Tile: { RobbedFrom: { } kong } robbed } && kong != lastKong)
        {
            lastKong = kong;
            CheckClaims(robbed);
        }
        // The count of draws is part of the key, so the same seat and tile are judged again when
        // they meet in a later draw.
        if (board.Stage == Stage.Turns && board.Turn is { Drawn: { } drawn } seat && (seat, drawn, seat.Draws) != lastDraw)
            CheckDraw(seat, drawn);
        for (; paid < round.Ledger.Payments.Count; paid++)
            CheckPayment(round.Ledger.Payments[paid]);
        // Stored last, so that CheckClaims in the next call sees who was blocked before that step
        // and not after it.
        blocked = [.. board.Seats.Where(one => one.WinsBlocked)];
    }

    /// <summary>
    /// Whether the slow judge can judge the hand in a reasonable time. It takes 30 times longer with every wild tile, so hands with
    /// several are only sampled.
    /// </summary>
    bool IsQuick(Holding hand, int tries = 1) =>
        hand.Concealed.Count(board.Wild.Contains) switch
        {
            0 => true,
            1 => tries == 1 || chance.Next(4) == 0,
            2 => chance.Next(tries == 1 ? 4 : 200) == 0,
            3 or 4 => tries == 1 && chance.Next(200) == 0,
            _ => false,
        };

    static void Same(long expected, long found, string what)
    {
        if (expected != found)
            throw new BrokenRule($"{what} is {found}, not {expected}");
    }

    string Show(Seat seat, Holding hand) =>
        $"of seat {seat.Index} with {string.Join(' ', hand.Concealed)}{string.Concat(hand.Melds.Select(meld => $" ({meld.Kind} {meld.Cid})"))}, wild {string.Join(' ', board.Wild)},";

    // Offers.

    void CheckDraw(Seat seat, Piece drawn)
    {
        // A seat that is not locked is asked what to do after its draw. Until the question is
        // there, lastDraw stays as it is, and the next call of Watch tries again.
        var question = round.Questions.To(seat);
        if (question is null && !seat.IsLocked)
            return; // the turn has not begun yet
        lastDraw = (seat, drawn, seat.Draws);
        couldStayReady =
            rules.Family != Family.Guangdong && board.Wall.Remaining <= LastTiles && board.Judge.ReadyDiscards(seat.Holding()).Count > 0;
        var hand = board.HandOf(seat, drawn);
        // Needs no judge, so it stands before IsQuick, which passes over nearly all hands with
        // four wild tiles and all with more.
        if (rules.FanValue(YakuType.SiGuiHu) > 0 && hand.Concealed.Count(board.Wild.Contains) >= 4 && question?.Win is null)
            throw new BrokenRule($"there is no win {Show(seat, hand)} whose four wild tiles win with any others");
        if (!IsQuick(hand))
            return;
        var how = luck.DrawLuck(seat);
        var total = judge.Total(hand, drawn.Cid, how);
        // A locked seat is not asked, so there is no offer to compare. The expected result is kept
        // until CheckAutomaticWin can see what became of the tile.
        if (seat.IsLocked)
            automatic = (seat, drawn, total > 0);
        else
            Same(total, question!.Win?.Total ?? 0, $"the win {Show(seat, hand)} who has drawn {drawn.Cid} ({how}),");
    }

    /// <summary>A player who has won takes every further win by himself.</summary>
    void CheckAutomaticWin()
    {
        // While the drawn tile is still in the hand, nothing has been decided, and the expectation
        // stays open.
        if (automatic is not { } draw || draw.Seat.Hand.Contains(draw.Tile))
            return;
        automatic = null;
        if (draw.Seat.Won.Exists(won => won.Piece == draw.Tile) != draw.Wins)
            throw new BrokenRule($"seat {draw.Seat.Index} has won and draws {draw.Tile.Cid}: it should {(draw.Wins ? "" : "not ")}win");
    }

    void CheckDiscard(Seat seat, Piece tile)
    {
        if (board.IsWild(tile))
            return;
        if (couldStayReady && seat.Player.IsRobot && !seat.IsLocked && !board.Judge.IsReady(seat.Holding()))
            throw new BrokenRule(
                $"the discard of {tile.Cid} {Show(seat, seat.Holding())} gives up a ready hand with {board.Wall.Remaining} tiles to go"
            );
        couldStayReady = false;
        CheckWaits(seat);
        CheckClaims(new(seat, tile, null));
    }

    void CheckClaims(Claimable tile)
    {
        var claims = round.Questions.All.Where(question => question.Kind == Ask.Claim).ToList();
        foreach (var seat in board.OthersAfter(tile.From))
        {
            // When nobody claims it, the next player has drawn already.
            var hand = board.HandOf(seat, claims.Count == 0 && seat == board.Turn ? seat.Drawn : null, tile.Piece);
            if (!IsQuick(hand))
                continue;
            // A win of 0 is expected of a seat that was blocked before this step, and of one that
            // may not rob the kong. A seat without a claim counts as offered 0, so a missing offer
            // is found as well as a wrong one.
            var how = luck.ClaimLuck(tile);
            var total =
                blocked.Contains(seat) || tile.RobbedFrom is not null && MayNotRob(hand) ? 0 : judge.Total(hand, tile.Piece.Cid, how);
            var offered = claims.Find(claim => claim.Seat == seat)?.Win?.Total ?? 0;
            Same(total, offered, $"the win {Show(seat, hand)} on {tile.Piece.Cid} ({how})");
        }
    }

    /// <summary>
    /// True when the rule is in force and the hand wins with every kind of tile in the room.
    /// </summary>
    bool MayNotRob(Holding hand) =>
        rules.WaitingOnAllCannotRob && Tile.Each(rules.Kinds).All(cid => judge.Total(hand, cid, Luck.SelfDrawn) > 0);

    // The ready-hand panel.

    void CheckWaits(Seat seat)
    {
        var hand = board.HandOf(seat);
        // The hand is judged once for every kind, so even one wild tile lets only a quarter of the
        // hands through, and two let one in 200 through.
        if (!IsQuick(hand, tries: 30))
            return;
        var told = round.ReadyHands.Waits(seat);
        // Both lists of the panel are joined by kind. A kind may stand in them only once, or
        // ToDictionary throws; one that is missing counts as a promise of 0.
        var waits = told
            .TingListMap.Concat(told.TingAllListMap)
            .SelectMany(list => list.Value.BeanCardTingInfo)
            .ToDictionary(wait => wait.Cid);
        foreach (var cid in Tile.Each(rules.Kinds & ~rules.SetAside))
            Same(
                payments.Wait(hand, cid),
                waits.GetValueOrDefault(cid)?.Multi ?? 0,
                $"what the panel promises {Show(seat, hand)} for {cid}"
            );
    }

    // Payments.

    void CheckPayment(Payment payment)
    {
        // Compares sums for each pair of payer and receiver, so neither the order of the transfers
        // nor their division into parts matters. Without an expectation only the checks below
        // apply.
        if (Expected(payment) is { } expected)
            foreach (var from in board.Seats)
            foreach (var to in board.Seats)
                Same(
                    Sum(expected, from, to),
                    Sum(payment.Transfers, from, to),
                    $"what seat {from.Index} owes seat {to.Index} for {payment.Kind} {payment.Line}"
                );
        foreach (var seat in board.Seats)
            if (payment.Broke[seat.Index] && room.Held(seat.Player) > 0)
                throw new BrokenRule($"seat {seat.Index} is broke with {room.Held(seat.Player)} coins left");
        // Nobody pays more than he owes. Paying 500 of 800 is accepted only when the payer is
        // broke or the receiver has reached his cap.
        foreach (var (debt, amount) in payment.Debts(room.BasePoint).Zip(payment.Paid, (debt, part) => (debt, part.Amount)))
            if (amount > debt.Amount || amount < debt.Amount && !payment.Broke[debt.From] && !payment.Capped[debt.To])
                throw new BrokenRule($"seat {debt.From} pays {amount} of {debt.Amount} to seat {debt.To}");
    }

    static int Sum(IEnumerable<Transfer> transfers, Seat from, Seat to) =>
        transfers.Where(transfer => (transfer.From, transfer.To) == (from.Index, to.Index)).Sum(transfer => transfer.Points);

    /// <summary>Null for what is returned or handed on, which depends on what was really paid.</summary>
    IEnumerable<Transfer>? Expected(Payment payment)
    {
        if (payment.IsKong)
            return payments.Kong(payment.Subject, payment.Kong);
        if (payment.Kind == Act.FollowDealer)
            return payments.FollowedDealer();
        // Takes the total from the payment itself, because the offers are where totals are judged;
        // here only who pays how much of it is worked out.
        if (payment.Win is { } worth)
            return payments.Win(round.Wins.Last!, payment.Subject, worth.Total);
        // Every seat's hand must be quick to judge, or nothing is expected. Otherwise the dues of
        // the empty wall are narrowed to this line and this payer.
        if (payment.Line is SettlementLine.NotReady or SettlementLine.ThreeSuits)
            return board.Seats.TrueForAll(seat => IsQuick(board.HandOf(seat), tries: 30))
                ? payments
                    .EmptyWall()
                    .Where(due => due.Line == payment.Line && due.Due.From == payment.Subject.Index)
                    .Select(due => due.Due)
                : null;
        if (payment.Line != SettlementLine.None)
            return null;
        // What is left is the payment at the end of the round, which is worked out from the last
        // win, the result and all kong transfers in the ledger.
        Transfer[] kongs = [.. round.Ledger.Payments.Where(other => other.IsKong).SelectMany(other => other.Transfers)];
        return payments.End(round.Wins.Last!, table.Result!.BeanDeskRoundItemInfo, kongs);
    }
}
