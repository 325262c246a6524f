using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>
/// One round, from the dice to the last payment, driven by players' answers and timers. Each pending decision stays in
/// <see cref="questions"/> until the player answers it or the server does so on timeout.
/// </summary>
sealed partial class Round
{
    readonly Room room;
    readonly Board board;
    readonly TableInfo info;
    readonly Moves moves;
    readonly WinJudge judge;
    readonly Tips tips;
    readonly GameRules rules;
    readonly List<Seat> seats;
    readonly Pile wall;
    readonly List<Question> questions = [];
    readonly StepTimer timer;
    readonly Wins wins = new();
    readonly Ledger ledger;
    readonly ScoreJournal journal;
    readonly FollowedDealer followedDealer;
    readonly GuangdongEnd guangdongEnd;
    readonly SichuanEnd sichuanEnd;
    readonly RoundArchive archive;

    /// <param name="players">In turn order, the dealer first.</param>
    /// <param name="tiles">The shuffled wall.</param>
    public Round(Room room, GameRules rules, IReadOnlyList<Player> players, Piece[] tiles, RoundPlace place)
    {
        this.room = room;
        this.rules = rules;
        board = new Board(rules, players, tiles, place, (room.Chance.Next(1, 7), room.Chance.Next(1, 7)), room.Loop.Now);
        info = new TableInfo(room, board);
        Replay = new Replay(room, board);
        moves = new Moves(board);
        judge = new WinJudge(board);
        tips = new Tips(room, board, judge);
        ReadyHands = new ReadyHands(room, board, Replay);
        OpenHands = new OpenHands(room, board);
        (seats, wall) = (board.Seats, board.Wall);
        timer = new StepTimer(room);
        Shields = new Shields(room, board);
        ledger = new Ledger(room, board, Shields, tips);
        journal = new ScoreJournal(room, board, ledger, Replay);
        followedDealer = new FollowedDealer(board);
        Recharges = new Recharges(room, board, info);
        guangdongEnd = new GuangdongEnd(room, board, ledger, wins, tips);
        sichuanEnd = new SichuanEnd(room, board, ledger, wins);
        archive = new RoundArchive(room, board, info, ledger, journal, Replay);
    }

    public Replay Replay { get; }
    public ReadyHands ReadyHands { get; }
    public OpenHands OpenHands { get; }
    public Recharges Recharges { get; }
    public Shields Shields { get; }
    public RoundPlace Place => board.Place;
    public Seat Dealer => board.Dealer;
    public IReadOnlyList<Seat> Seats => seats;
    public bool IsOver => board.IsOver;
    public bool IsDealt => board.IsDealt;
    public Seat Turn => board.Turn;
    public int WallSize => wall.Size;
    public Piece[] WallTiles => wall.Rest.ToArray();
    public IEnumerable<Piece> Gathered => board.Gathered;

    /// <summary>Who has won in this round, in the order of their first wins.</summary>
    public IReadOnlyList<Seat> WinningSeats => wins.Winners;
    public bool EndedSelfDrawn => wins.Last is { SelfDrawn: true };
    public int BestWin => seats.Max(seat => seat.BestWin?.Worth.Total) ?? 0;

    /// <summary>Whether the player is out of the round and can leave without affecting it.</summary>
    public bool IsDoneWith(Player player) => board.SeatOf(player) is not { IsOut: false };

    /// <summary>The counts that the client's tile counter must show; it ignores other players' open hands.</summary>
    public int[] Unseen(long uid) => board.Unseen(seats.First(seat => seat.Uid == uid), seesOpenHands: false);

    // Questions.

    Question Put(Question question)
    {
        questions.Add(question);
        RestartTimers(question);
        return question;
    }

    long Deadline(int milliseconds) => milliseconds == 0 ? 0 : room.Loop.Now + milliseconds;

    /// <summary>Restarts a question's timers, depending on whether its player is present, on auto-play or a robot.</summary>
    void RestartTimers(Question question)
    {
        question.Close();
        if (question.IsSettled)
            return;
        if (question.Seat.Player.IsRobot)
            question.Thought = room.Loop.After(ThinkingTime(question), () => AnswerAsRobot(question));
        else if (question.Seat.Player.Trustee && question.Kind is not (Ask.ThreeTiles or Ask.MissingSuit))
            question.Thought = room.Loop.After(room.Pause(TrusteePause), () => AnswerForAbsent(question));
        else
        {
            question.Thought = room.Loop.After(Patience, () => room.RobotChat.Wait(question.Seat.Player));
            if (question.Until != 0)
                question.Clock = room.Loop.After(question.Left(room.Loop.Now) + ClockGrace, () => TimeIsUp(question));
        }
    }

    void TimeIsUp(Question question)
    {
        if (question.Kind is not (Ask.ThreeTiles or Ask.MissingSuit))
            SetTrustee(question.Seat.Player, true, rearrange: false);
        AnswerForAbsent(question);
    }

    Question? QuestionTo(Seat seat) => questions.Find(question => question.Seat == seat && !question.IsSettled);

    void CloseQuestions()
    {
        foreach (var question in questions)
            question.Close();
        questions.Clear();
    }

    /// <summary>Switches auto-play on or off for a player.</summary>
    public void SetTrustee(Player player, bool trustee, bool rearrange = true)
    {
        if (player.Trustee == trustee)
            return;
        player.Trustee = trustee;
        Replay.Note(player, Happening.Trustee, trustee ? 1 : 0);
        room.TellAll(Trusteeship(player));
        if (rearrange && board.SeatOf(player) is { } seat && QuestionTo(seat) is { } question)
            RestartTimers(question);
    }

    public static PbMessage Trusteeship(Player player) =>
        new()
        {
            PushDeskPlayerInfo = new()
            {
                IsTrust = player.Trustee,
                PartnerInfo = new() { Uid = player.Uid, IsTrust = player.Trustee },
            },
        };

    /// <summary>After a reconnect the client assumes that auto-play is off, so it must be told again.</summary>
    public void RemindOfTrustee(Player player)
    {
        if (player.Trustee && !IsOver)
            room.Tell(player, Trusteeship(player));
    }

    /// <summary>Switches auto-play off, because the player has acted.</summary>
    void EndAutoPlay(Player player)
    {
        if (player.Trustee)
            SetTrustee(player, false);
    }

    // Server-side delays, in milliseconds.

    /// <summary>Allows for the network delay of an answer given in the last second.</summary>
    const int ClockGrace = 600;
    const int TrusteePause = 700;
    const int Patience = 8000;
    const int LockedHandPause = 1000;

    // The client handles no messages while it animates a win or a kong, so the next countdown starts after these pauses.
    const int WinShown = 2200;
    const int KongShown = 600;

    // The end.

    void EndDrawn() => End(rules.Family == Family.Guangdong ? guangdongEnd.Drawn() : sichuanEnd.Settle(wallEmpty: true));

    void End(Push_Desk_RoundEndInfo record)
    {
        Abandon();
        record.BasePoint = Records.Narrow(room.BasePoint);
        result = record;

        var nextDealer = Rules.Dealer.Next(
            rules,
            board.Dealer.Index,
            [.. wins.Winners.Select(seat => seat.Index)],
            wins.Last is { SelfDrawn: false } last ? last.From.Index : -1
        );
        wins.CountForSummary();
        room.RoundEnded(
            new RoundOutcome(
                record,
                board.Seats[nextDealer].Uid,
                board.Seats.ToDictionary(seat => seat.Uid, seat => Records.Narrow(ledger.Income(seat))),
                journal.Balances
            )
        );
        if (Replay.IsKept)
            room.Keep(archive.Record(record));
    }

    /// <summary>Stops the round where it is.</summary>
    public void Abandon()
    {
        board.Stage = Stage.Over;
        timer.Cancel();
        CloseQuestions();
        Recharges.Cancel();
    }
}

/// <summary>What a room needs to know of a round that is over.</summary>
/// <param name="Result">The push for the players; the room adds what concerns the match.</param>
/// <param name="Balances">Reads everybody's new balance, which the client expects right behind the result.</param>
sealed record RoundOutcome(
    Push_Desk_RoundEndInfo Result,
    long NextDealer,
    IReadOnlyDictionary<long, int> Points,
    Func<Push_Desk_CoinUpdate> Balances
);
