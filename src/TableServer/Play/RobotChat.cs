using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Occasional chat phrases that robots send in reaction to play, and to what a person says or throws.</summary>
sealed class RobotChat(Room room)
{
    /// <summary>After a robot has spoken, the table is quiet for so many milliseconds.</summary>
    const int Quiet = 25_000;

    /// <summary>One of the client's built-in phrases and emotions.</summary>
    readonly record struct Word(ChatType Type, int Id);

    static readonly Word Hello = new(ChatType.Phrase, 1),
        HurryUp = new(ChatType.Phrase, 2),
        Wave = new(ChatType.Emotion, 201);

    /// <summary>What can be thrown at a player. The tea is a kindness.</summary>
    static readonly Word Brick = new(ChatType.Thrown, 303),
        Tea = new(ChatType.Thrown, 312);

    static readonly Word[] Greetings = [Hello, Wave];
    static readonly Word[] Impatience = [HurryUp, new(ChatType.Emotion, 210), new(ChatType.Emotion, 209)];
    static readonly Word[] Praise = [new(ChatType.Phrase, 3), new(ChatType.Phrase, 4), new(ChatType.Emotion, 191), Tea];
    static readonly Word[] Triumph =
    [
        new(ChatType.Phrase, 8),
        new(ChatType.Emotion, 205),
        new(ChatType.Emotion, 192),
        new(ChatType.Emotion, 202),
    ];
    static readonly Word[] Calm = [new(ChatType.Phrase, 7), new(ChatType.Phrase, 10), new(ChatType.Emotion, 210)];
    static readonly Word[] Thanks = [new(ChatType.Phrase, 8), Wave, Tea];
    static readonly Word[] Anger = [new(ChatType.Emotion, 204), new(ChatType.Emotion, 207), Brick];
    static readonly Word[] Regret = [new(ChatType.Phrase, 9), new(ChatType.Emotion, 203), new(ChatType.Emotion, 207), Brick];

    long silentUntil;
    Word lastWord;

    /// <summary>What a person has said last, and to whom.</summary>
    (long Speaker, Word Word, long Target) lastHeard;

    public void Greet() => Maybe(4, room.Players, Greetings);

    /// <summary>Hurries a player only where another person waits for him too; among robots he may think as long as he likes.</summary>
    public void Wait(Player slow)
    {
        if (room.Players.Any(player => player != slow && !player.IsRobot))
            Maybe(5, room.Players.Where(player => player != slow), Impatience);
    }

    /// <summary>Comments on a win.</summary>
    /// <param name="payers">Those whom the win has cost something: nobody else is sorry for it.</param>
    public void Cheer(IReadOnlyList<Player> winners, IReadOnlyList<Player> others, IReadOnlyList<Player> payers)
    {
        if (room.Chance.Next(2) == 0)
            Maybe(5, winners, Triumph);
        else if (room.Chance.Next(2) == 0)
            Maybe(4, others, Praise, winners[0]);
        else
            Maybe(4, payers, Regret, winners[0]);
    }

    /// <summary>Answers what a person has said to the table or thrown at a robot; who repeats himself is answered now and then.</summary>
    public void Reply(Player person, Req_Home_ShortcutText said)
    {
        var word = new Word((ChatType)said.Type, said.Id);
        var heard = (person.Uid, word, said.TargetUid);
        var oneIn = heard == lastHeard ? 3 : 1;
        lastHeard = heard;
        var target = room.Players.Where(player => player.Uid == said.TargetUid);
        // A person gets his answer even when a robot has only just spoken.
        silentUntil = 0;
        if (Greetings.Contains(word))
            Maybe(oneIn, room.Players, Greetings);
        else if (word == HurryUp)
            Maybe(oneIn, room.Players, Calm);
        else if (word == Tea)
            Maybe(oneIn, target, Thanks, person);
        else if (word.Type == ChatType.Thrown)
            Maybe(oneIn, target, Anger, person);
    }

    /// <summary>Lets one of the robots among these speakers say one of the words, once in so many times.</summary>
    /// <param name="target">At whom something may be thrown; null for nobody.</param>
    void Maybe(int oneIn, IEnumerable<Player> speakers, Word[] words, Player? target = null)
    {
        // At a level's table the player has no button to answer with.
        if (room.Kind == RoomKind.Level || room.Loop.Uptime < silentUntil || room.Chance.Next(oneIn) != 0)
            return;
        Player[] robots = [.. speakers.Where(player => player.IsRobot)];
        if (robots.Length == 0)
            return;
        var speaker = robots[room.Chance.Next(robots.Length)];
        var throws = target is not null && room.AllowsThrownEmotions;
        Word[] fitting = [.. words.Where(word => word != lastWord && (throws || word.Type != ChatType.Thrown))];
        var (type, id) = lastWord = fitting[room.Chance.Next(fitting.Length)];
        silentUntil = room.Loop.Uptime + Quiet;
        room.LetRobot(
            speaker,
            after: (800, 2500),
            () =>
                room.TellOthers(
                    speaker,
                    new PbMessage
                    {
                        ResHomeShortcutText = new()
                        {
                            Uid = speaker.Uid,
                            Type = (int)type,
                            Id = id,
                            TargetUid = type == ChatType.Thrown && target is not null ? target.Uid : -1,
                            SendNum = type == ChatType.Thrown ? 1 : -1,
                        },
                    }
                )
        );
    }
}
