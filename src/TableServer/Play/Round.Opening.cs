/*
 * Runs the steps before the first turn, each as one question per seat that all must answer.
 * AskForThreeTiles opens the exchange; answers from players, robots and auto-play meet in Give,
 * and the last one triggers ExchangeTiles. After a pause the timer starts AskForMissingSuits if
 * the rules want it, or play itself. DeclareMissingSuit collects the suits in the same way and
 * then leads to BeginPlay. The exchanges dictionary keeps what each seat was advised, gave and
 * received.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The opening of the Sichuan games: players exchange three tiles, then each declares a missing suit.</summary>
sealed partial class Round
{
    const int TimeForThreeTiles = 15_000;
    const int TimeForMissingSuit = 12_000;
    /// <summary>
    /// Pause in milliseconds after a result, before the timer starts the next step.
    /// </summary>
    const int ExchangeShown = 3000;
    const int SuitsShown = 1000;

    readonly Dictionary<Seat, Exchange> exchanges = [];

    sealed class Exchange
    {
        /// <summary>
        /// Worked out before the questions go out; auto-play passes on these tiles, and so does a
        /// robot whose own pick is not allowed.
        /// </summary>
        public required Piece[] Recommended { get; init; }
        public Piece[] Given { get; set; } = [];
        public Piece[] Received { get; set; } = [];
        /// <summary>
        /// Also true for a robot's answer; false when auto-play gave the tiles, and then
        /// ExchangeInfo leaves ActualSids empty.
        /// </summary>
        public bool ChoseHimself { get; set; }
    }

    void AskForThreeTiles()
    {
        board.Stage = Stage.ThreeTiles;
        foreach (var seat in seats)
            exchanges[seat] = new Exchange { Recommended = moves.ThreeToPassOn(seat) };
        foreach (var seat in seats)
            Put(new Question(Ask.ThreeTiles, seat, Deadline(TimeForThreeTiles)));
        // Sent after every question has been put, because ExchangeInfo lists the state of all open
        // questions.
        foreach (var seat in seats)
            room.Tell(seat.Player, new() { PushDeskChangeCard = new() { Info = ExchangeInfo(seat) } });
    }

    public Refusal? GiveThree(Player player, IReadOnlyList<int> sids)
    {
        if (board.SeatOf(player) is not { } seat || QuestionTo(seat) is not { Kind: Ask.ThreeTiles } question)
            return Refusal.NothingOffered;
        // Tiles that the player does not hold drop out here, so the count reveals them: three sids
        // with one unknown leave two pieces, and the request is refused.
        Piece[] three = [.. sids.Select(seat.Holds).OfType<Piece>()];
        if (three.Length != sids.Count)
            return Refusal.TileNotInHand;
        if (!moves.MayPassOn(three))
            return Refusal.ActionNotOffered;
        Give(question, three, himself: true);
        return null;
    }

    void Give(Question question, Piece[] three, bool himself)
    {
        var exchange = exchanges[question.Seat];
        exchange.Given = three;
        exchange.ChoseHimself = himself;
        Settle(question);
        // The table learns who has answered but not which tiles were given.
        room.TellAll(new() { PushDeskChangeCardOperate = new() { Uid = question.Seat.Uid } });
        if (questions.TrueForAll(open => open.IsSettled))
            ExchangeTiles();
    }

    void ExchangeTiles()
    {
        CloseQuestions();
        // The direction: 1 to the next player, 2 to the previous one, 3 across. Two players always swap; three cannot pass across.
        var method = seats.Count == 2 ? 3 : room.Chance.Next(1, seats.Count == 4 ? 4 : 3);
        // Seats to move forward, modulo the seat count. With four seats and method 2 the step is
        // 3, so seat 1 gives to seat 0. Two players report method 3 but use step 1.
        var step =
            seats.Count == 2
                ? 1
                : method switch
                {
                    1 => 1,
                    2 => seats.Count - 1,
                    _ => 2,
                };
        // This pass must finish before any hand changes, since a seat may receive from one that
        // comes later in the loop.
        foreach (var seat in seats)
            exchanges[seats[(seat.Index + step) % seats.Count]].Received = exchanges[seat].Given;
        foreach (var seat in seats)
        {
            var exchange = exchanges[seat];
            seat.Hand.RemoveAll(piece => exchange.Given.Contains(piece));
            seat.Hand.AddRange(exchange.Received);
        }
        // The dealer may have given away the tile drawn last, so Drawn is set again to the newest
        // tile of the changed hand.
        Dealer.Drawn = Dealer.Hand.MaxBy(wall.LeftAs);
        Replay.NoteHands();

        foreach (var seat in seats)
        {
            var info = ExchangeInfo(seat);
            // The stage is still ThreeTiles here, so ExchangeInfo has filled in status 1, which
            // must be overwritten.
            info.Status = 3;
            info.Method = method;
            info.AcquireSids.AddRange(exchanges[seat].Received.Select(piece => piece.Sid));
            room.Tell(
                seat.Player,
                new()
                {
                    PushDeskChangeCardResult = new() { Info = info, Hancard = Records.Hand(seat, wall, true) },
                }
            );
        }
        board.Stage = Stage.Turns;
        timer.Then(ExchangeShown, rules.MissingSuit ? AskForMissingSuits : BeginPlay);
    }

    Bean_Desk_ChangeCardInfo ExchangeInfo(Seat seat)
    {
        var exchange = exchanges[seat];
        var info = new Bean_Desk_ChangeCardInfo { Uid = seat.Uid, Status = board.Stage == Stage.ThreeTiles ? 1 : 3 };
        info.RecommendSids.AddRange(exchange.Recommended.Select(piece => piece.Sid));
        if (exchange.ChoseHimself)
            info.ActualSids.AddRange(exchange.Given.Select(piece => piece.Sid));
        // RemainTime ends up as that of the last question; the seats are asked together with the
        // same time limit.
        foreach (var question in questions)
        {
            info.Operate[question.Seat.Uid] = question.IsSettled;
            info.RemainTime = question.Left(room.Loop.Now);
        }
        return info;
    }

    void AskForMissingSuits()
    {
        board.Stage = Stage.MissingSuit;
        foreach (var seat in seats)
            Put(new Question(Ask.MissingSuit, seat, Deadline(TimeForMissingSuit)));
        room.TellAll(new() { PushDeskShortCard = new() { Info = MissingSuitInfo() } });
    }

    public Refusal? NameMissingSuit(Player player, int suit)
    {
        if (board.SeatOf(player) is not { } seat || QuestionTo(seat) is not { Kind: Ask.MissingSuit } question)
            return Refusal.NothingOffered;
        if (suit is < 1 or > 3)
            return Refusal.ActionNotOffered;
        DeclareMissingSuit(question, suit);
        return null;
    }

    /// <summary>
    /// The chosen suit is confirmed to its player alone, and the table hears only that the seat has
    /// answered. The suits are revealed together once the last question is settled.
    /// </summary>
    void DeclareMissingSuit(Question question, int suit)
    {
        var seat = question.Seat;
        seat.MissingSuit = suit;
        Settle(question);
        room.Tell(
            seat.Player,
            new()
            {
                ResDeskShortCard = new() { Uid = seat.Uid, ShortCardType = suit },
            }
        );
        room.TellAll(new() { PushDeskShortCardOperate = new() { Uid = seat.Uid } });
        if (!questions.TrueForAll(open => open.IsSettled))
            return;

        CloseQuestions();
        var result = new Push_Desk_ShortCardResult();
        foreach (var each in seats)
            result.Result[each.Uid] = each.MissingSuit;
        room.TellAll(new() { PushDeskShortCardResult = result });
        board.Stage = Stage.Turns;
        timer.Then(SuitsShown, BeginPlay);
    }

    Bean_Desk_ShortCardInfo MissingSuitInfo()
    {
        var info = new Bean_Desk_ShortCardInfo();
        foreach (var question in questions)
        {
            info.Operate[question.Seat.Uid] = question.IsSettled;
            info.RemainTime = question.Left(room.Loop.Now);
        }
        return info;
    }

    /// <summary>
    /// Marks the question as answered; the checks for "everybody has answered" test this flag, so
    /// it must be set before they run.
    /// </summary>
    static void Settle(Question question)
    {
        question.IsSettled = true;
        question.Close();
    }
}
