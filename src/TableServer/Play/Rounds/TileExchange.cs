/*
 * Runs the exchange from the questions to the new hands. Begin works out a recommendation for each
 * seat and asks everybody at once; each answer passes through Give, and the one that settles the
 * last question triggers Exchange. That draws a direction, moves the tiles, shows each player the
 * new hand and calls done after a pause. The shares remember what each seat was advised, gave and
 * received, and Info reads them together with the stage, so the stage must change before Info is
 * called.
 */
using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The exchange after a Sichuan deal: everybody passes three tiles on to another player.</summary>
/// <param name="done">Goes on when everybody has seen the new tiles.</param>
sealed class TileExchange(Room room, Board board, Moves moves, Questions questions, Replay replay, StepTimer timer, Action done)
{
    const int TimeToChoose = 15_000;
    /// <summary>
    /// Passed through StepTimer, so quick rooms show the result for a shorter time.
    /// </summary>
    const int ResultShown = 3000;

    // The protocol's steps of an exchange.
    const int Choosing = 1,
        Exchanged = 3;

    // The protocol's directions.
    const int ToNext = 1,
        ToPrevious = 2,
        Across = 3;

    /// <summary>
    /// Filled by Begin and kept afterwards; an empty dictionary means that the round has had no
    /// exchange.
    /// </summary>
    readonly Dictionary<Seat, Share> shares = [];

    sealed class Share
    {
        public required Piece[] Recommended { get; init; }
        public Piece[] Given { get; set; } = [];
        public Piece[] Received { get; set; } = [];
        /// <summary>
        /// False when the tiles were given on the player's behalf; Info then leaves them out once
        /// the exchange is over.
        /// </summary>
        public bool ChoseHimself { get; set; }
    }

    /// <summary>Whether this round has an exchange, under way or past.</summary>
    public bool HasBegun => shares.Count > 0;

    public void Begin()
    {
        board.Stage = Stage.ThreeTiles;
        foreach (var seat in board.Seats)
            shares[seat] = new Share { Recommended = moves.ThreeToPassOn(seat) };
        // All questions are added before anybody is told, because Info lists the state of each
        // player's question.
        foreach (var seat in board.Seats)
            questions.Add(new Question(Ask.ThreeTiles, seat, questions.Deadline(TimeToChoose)));
        foreach (var seat in board.Seats)
            room.Tell(seat.Player, new() { PushDeskChangeCard = new() { Info = Info(seat) } });
    }

    /// <summary>Handles a player's choice.</summary>
    public Refusal? Give(Player player, IReadOnlyList<int> sids)
    {
        if (board.SeatOf(player) is not { } seat || questions.To(seat) is not { Kind: Ask.ThreeTiles } question)
            return Refusal.NothingOffered;
        // Tiles that are not in the hand drop out here, so a shorter result than the request means
        // a wrong id.
        Piece[] three = [.. sids.Select(seat.Holds).OfType<Piece>()];
        if (three.Length != sids.Count)
            return Refusal.TileNotInHand;
        if (!moves.MayPassOn(three))
            return Refusal.ActionNotOffered;
        Give(question, three, himself: true);
        return null;
    }

    /// <summary>
    /// Records the tiles without checking them, so the caller must pass three that the seat holds
    /// and may give. The others learn only that the player has chosen, not what.
    /// </summary>
    public void Give(Question question, Piece[] three, bool himself)
    {
        var share = shares[question.Seat];
        share.Given = three;
        share.ChoseHimself = himself;
        Questions.Settle(question);
        room.TellAll(new() { PushDeskChangeCardOperate = new() { Uid = question.Seat.Uid } });
        // The question just answered has to be settled before this test, or the last answer would
        // never start the exchange.
        if (questions.AreSettled)
            Exchange();
    }

    void Exchange()
    {
        questions.Close();
        var seats = board.Seats;
        // Two players always swap; three cannot pass across.
        var direction = seats.Count == 2 ? Across : room.Chance.Next(ToNext, seats.Count == 4 ? Across + 1 : Across);
        // How many seats further on the tiles go. With four players that is 1 for next, 3 for
        // previous and 2 for across, so in the first case seat 3 gives to (3 + 1) % 4 = seat 0.
        var step = direction switch
        {
            ToNext => 1,
            ToPrevious => seats.Count - 1,
            _ => seats.Count / 2,
        };
        // Only the shares change here; the hands follow once everybody's received tiles are known.
        foreach (var seat in seats)
            shares[seats[(seat.Index + step) % seats.Count]].Received = shares[seat].Given;
        foreach (var seat in seats)
        {
            var share = shares[seat];
            seat.Hand.RemoveAll(piece => share.Given.Contains(piece));
            seat.Hand.AddRange(share.Received);
        }
        // The tile the dealer drew may have been passed on, so the drawn tile is chosen again from
        // the new hand: the one with the highest LeftAs number.
        board.Dealer.Drawn = board.Dealer.Hand.MaxBy(board.Wall.LeftAs);
        replay.NoteHands();

        // From here on Info reports the exchange as done, which the result messages below rely on.
        board.Stage = Stage.Dealt;
        foreach (var seat in seats)
        {
            var info = Info(seat);
            info.Method = direction;
            info.AcquireSids.AddRange(shares[seat].Received.Select(piece => piece.Sid));
            room.Tell(
                seat.Player,
                new()
                {
                    PushDeskChangeCardResult = new() { Info = info, Hancard = ToProtocol.Hand(seat, board.Wall, true) },
                }
            );
        }
        timer.Then(ResultShown, done);
    }

    public Bean_Desk_ChangeCardInfo Info(Seat seat)
    {
        var share = shares[seat];
        var info = new Bean_Desk_ChangeCardInfo { Uid = seat.Uid, Status = board.Stage == Stage.ThreeTiles ? Choosing : Exchanged };
        info.RecommendSids.AddRange(share.Recommended.Select(piece => piece.Sid));
        // Until the exchange a returning player must see that his tiles are given, whoever chose them.
        if (share.ChoseHimself || board.Stage == Stage.ThreeTiles)
            info.ActualSids.AddRange(share.Given.Select(piece => piece.Sid));
        // Each question overwrites the remaining time, so the last one's is sent; Begin gave them
        // all the same time to choose.
        foreach (var question in questions.All)
        {
            info.Operate[question.Seat.Uid] = question.IsSettled;
            info.RemainTime = questions.Left(question);
        }
        return info;
    }
}
