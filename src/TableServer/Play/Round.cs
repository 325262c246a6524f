using Lumora.TableServer.Rules;
using Protocol;

namespace Lumora.TableServer.Play;

enum Stage
{
    Gathering,
    Dice,
    ThreeTiles,
    MissingSuit,
    Turns,
    Claims,
    Over,
}

/// <summary>
/// One round, from the dice to the last payment, driven by players' answers and timers. Each pending decision stays in
/// <see cref="questions"/> until the player answers it or the server does so on timeout.
/// </summary>
sealed partial class Round
{
    readonly Room room;
    readonly GameRules rules;
    readonly List<Seat> seats = [];
    readonly List<Question> questions = [];
    readonly Pile wall;
    readonly long startedAt;

    RoundJudge judge;
    IReadOnlyList<int> wild = [];
    Piece? indicator;
    Seat turn;
    Stage stage = Stage.Gathering;
    IDisposable? next;

    /// <param name="players">In turn order, the dealer first.</param>
    /// <param name="tiles">The shuffled wall.</param>
    public Round(Room room, GameRules rules, IReadOnlyList<Player> players, Piece[] tiles, RoundPlace place)
    {
        this.room = room;
        this.rules = rules;
        Place = place;
        wall = new Pile(tiles);
        foreach (var player in players)
            seats.Add(new Seat(player, seats.Count));
        turn = Dealer;
        startedAt = room.Loop.Now;
        dice = (room.Chance.Next(1, 7), room.Chance.Next(1, 7));
        judge = new RoundJudge(rules, wild);
    }

    public RoundPlace Place { get; }
    public Seat Dealer => seats[0];
    public IReadOnlyList<Seat> Seats => seats;
    public bool IsOver => stage == Stage.Over;
    public bool IsDealt => stage > Stage.Dice;
    public Seat Turn => turn;
    public int WallSize => wall.Size;
    public Piece[] WallTiles => wall.Rest.ToArray();

    /// <summary>Who has won in this round, in the order of their first wins.</summary>
    public IReadOnlyList<Seat> WinningSeats => winners;
    public bool EndedSelfDrawn => lastWin is { SelfDrawn: true };
    public int BestWin => seats.Max(seat => seat.BestWin?.Worth.Total) ?? 0;

    /// <summary>The tiles seat by seat, for a next round that is dealt without a shuffle.</summary>
    public IEnumerable<Piece> Gathered =>
        seats
            .SelectMany(seat =>
                seat.Melds.SelectMany(meld => meld.Tiles.Select(tile => tile.Piece))
                    .Concat(seat.Hand)
                    .Concat(seat.River.Where(tile => tile.TakenBy is null).Select(tile => tile.Piece))
                    .Concat(seat.Won.Select(won => won.Piece))
            )
            .Concat(indicator is { } shown ? [shown] : [])
            .Concat(wall.Rest.ToArray())
            .Distinct();

    public void Abandon()
    {
        stage = Stage.Over;
        next?.Dispose();
        CloseQuestions();
    }

    Seat? SeatOf(Player player) => seats.Find(seat => seat.Player == player);

    /// <summary>The next seat in turn order that still plays.</summary>
    Seat After(Seat seat)
    {
        var index = seat.Index;
        do index = (index + 1) % seats.Count;
        while (seats[index].IsOut && index != seat.Index);
        return seats[index];
    }

    /// <summary>The other seats that are still in the round, in turn order after this one.</summary>
    IEnumerable<Seat> OthersAfter(Seat seat)
    {
        for (var i = 1; i < seats.Count; i++)
        {
            var other = seats[(seat.Index + i) % seats.Count];
            if (!other.IsOut)
                yield return other;
        }
    }

    /// <summary>Schedules the next step after a pause, cancelling any step that is still pending.</summary>
    void Then(int milliseconds, Action step)
    {
        next?.Dispose();
        next = room.Loop.After(milliseconds, step);
    }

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
        Note(player, Happening.Trustee, trustee ? 1 : 0);
        room.TellAll(Trusteeship(player));
        if (rearrange && SeatOf(player) is { } seat && QuestionTo(seat) is { } question)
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
}

/// <summary>A round's position in its match.</summary>
/// <param name="Number">From 1.</param>
/// <param name="KeptDeals">How often this dealer has kept the deal.</param>
sealed record RoundPlace(int Battle, int Id, int Number, int KeptDeals, long LastDealer);
