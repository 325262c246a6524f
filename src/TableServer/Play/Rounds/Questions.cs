namespace Lumora.TableServer.Play;

/// <summary>
/// The decisions that players still have to make. Each is answered by the player, or for him when his time is up or auto-play is on.
/// </summary>
/// <param name="answer">Carries out what was decided for a robot or an absent player.</param>
sealed class Questions(Room room, Board board, Replay replay, AutomaticPlayers automatic, Action<Question, Decision> answer)
{
    // Server-side delays, in milliseconds.

    /// <summary>Allows for the network delay of an answer given in the last second.</summary>
    const int ClockGrace = 600;
    const int AutoPlayPause = 700;

    /// <summary>Who thinks for so long may be hurried by a robot.</summary>
    const int Patience = 8000;

    /// <summary>Who has no time limit and does not decide for so long counts as absent.</summary>
    const int LongestSilence = 300_000;

    readonly List<Question> open = [];

    /// <summary>What the clocks showed when a vote stopped them, and for how long votes have stopped them before.</summary>
    long? stoppedAt = room.IsVoting ? room.Loop.Uptime : null;
    long stopped;

    /// <summary>The time on the players' clocks.</summary>
    long Now => stoppedAt ?? room.Loop.Uptime - stopped;

    /// <summary>What was asked together, including the questions that are settled while others are not.</summary>
    public IReadOnlyList<Question> All => open;
    public bool AreSettled => open.TrueForAll(question => question.IsSettled);

    public Question? To(Seat seat) => open.Find(question => question.Seat == seat && !question.IsSettled);

    /// <summary>Whether the others have waited for a player longer than they have to.</summary>
    public bool IsOverdue(Seat seat) => To(seat) is { Until: 0 } question && Now >= question.AskedAt + LongestSilence;

    /// <param name="milliseconds">0 for no time limit.</param>
    public long Deadline(int milliseconds) => milliseconds == 0 ? 0 : Now + milliseconds;

    /// <summary>Milliseconds that the player still has; 0 for no time limit.</summary>
    public int Left(Question question) => question.Until == 0 ? 0 : (int)Math.Max(0, question.Until - Now);

    /// <summary>Stops all clocks: a vote covers the table. What is asked meanwhile waits too.</summary>
    public void StopClocks()
    {
        stoppedAt ??= Now;
        foreach (var question in open)
            question.StopTimers();
    }

    /// <summary>Lets the clocks run on with what they had left.</summary>
    public void ResumeClocks()
    {
        if (stoppedAt is not { } time)
            return;
        (stopped, stoppedAt) = (room.Loop.Uptime - time, null);
        foreach (var question in open)
            RestartTimers(question);
    }

    public void Add(Question question)
    {
        (question.AskedAt, question.AskedAtServerTime) = (Now, room.Loop.Now);
        open.Add(question);
        RestartTimers(question);
    }

    public static void Settle(Question question)
    {
        question.IsSettled = true;
        question.StopTimers();
    }

    /// <summary>Withdraws all questions.</summary>
    public void Close()
    {
        foreach (var question in open)
            question.StopTimers();
        open.Clear();
    }

    /// <summary>Restarts a question's timers, depending on whether its player is present, on auto-play or a robot.</summary>
    public void RestartTimers(Question question)
    {
        question.StopTimers();
        if (question.IsSettled || stoppedAt != null)
            return;
        var player = question.Seat.Player;
        if (player.IsRobot)
        {
            var decision = automatic.AsRobot(question);
            question.Thought = room.Loop.After(automatic.ThinkingTime(question, decision), () => answer(question, decision));
        }
        else if (player.IsOnAutoPlay)
            AnswerSoon(question);
        else
        {
            question.Thought = room.Loop.After(Patience, () => room.RobotChat.Wait(player));
            question.Clock =
                question.Until != 0
                    ? room.Loop.After((int)Math.Max(0, question.Until + ClockGrace - Now), () => TimeIsUp(question))
                    : room.Loop.After(
                        (int)Math.Max(0, question.AskedAt + LongestSilence - Now),
                        () => room.PresenceChanged(player, online: false)
                    );
        }
    }

    /// <summary>Plays one turn for a player who was only slow. Auto-play begins when he lets his time run out again.</summary>
    void TimeIsUp(Question question)
    {
        var seat = question.Seat;
        if (!question.IsOfOpening && ++seat.TimeOuts > 1)
            SwitchAutoPlay(seat.Player, true);
        AnswerForAbsent(question);
        // An offer that he let pass was part of his turn, and the others have waited once.
        if (question.Kind == Ask.OwnTurn && To(seat) is { Kind: Ask.Discard } rest)
            AnswerSoon(rest);
    }

    void AnswerSoon(Question question)
    {
        question.StopTimers();
        question.Thought = room.Loop.After(room.Pause(AutoPlayPause), () => AnswerForAbsent(question));
    }

    void AnswerForAbsent(Question question) => answer(question, automatic.ForAbsent(question));

    // Auto-play.

    /// <summary>Called with each move of the player too, which ends auto-play.</summary>
    public void SetAutoPlay(Player player, bool on)
    {
        if (board.SeatOf(player) is not { } seat)
            return;
        seat.TimeOuts = 0;
        if (SwitchAutoPlay(player, on) && To(seat) is { } question)
            RestartTimers(question);
    }

    /// <summary>False when nothing changes.</summary>
    bool SwitchAutoPlay(Player player, bool on)
    {
        if (player.IsOnAutoPlay == on)
            return false;
        player.IsOnAutoPlay = on;
        replay.Note(player, Happening.AutoPlay, on ? 1 : 0);
        room.TellAll(ToProtocol.AutoPlay(player));
        return true;
    }
}
