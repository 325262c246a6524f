using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Occasional chat phrases that robots send in reaction to play, and to what a person says or throws.</summary>
sealed class RobotChat(Room room)
{
    const int Phrase = 1,
        Emotion = 2,
        Thrown = 3;

    /// <summary>After a robot has spoken, the table is quiet for so many milliseconds.</summary>
    const int Quiet = 25_000;

    /// <summary>What can be thrown at a player. The tea is a kindness.</summary>
    const int Brick = 303,
        Tea = 312;

    // The ids of the client's built-in phrases and emotions.
    static readonly (int, int)[] Greetings = [(Phrase, 1), (Emotion, 201)];
    static readonly (int, int)[] Impatience = [(Phrase, 2), (Emotion, 210), (Emotion, 209)];
    static readonly (int, int)[] Praise = [(Phrase, 3), (Phrase, 4), (Emotion, 191), (Thrown, Tea)];
    static readonly (int, int)[] Triumph = [(Phrase, 8), (Emotion, 205), (Emotion, 192), (Emotion, 202)];
    static readonly (int, int)[] Calm = [(Phrase, 7), (Phrase, 10), (Emotion, 210)];
    static readonly (int, int)[] Thanks = [(Phrase, 8), (Emotion, 201), (Thrown, Tea)];
    static readonly (int, int)[] Anger = [(Emotion, 204), (Emotion, 207), (Thrown, Brick)];
    static readonly (int, int)[] Regret = [(Phrase, 9), (Emotion, 203), (Emotion, 207), (Thrown, Brick)];

    long silentUntil;
    (int, int) lastWord;

    /// <summary>What a person has said last: who, its type and id, and to whom.</summary>
    (long, int, int, long) lastHeard;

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
        var words = (person.Uid, said.Type, said.Id, said.TargetUid);
        var oneIn = words == lastHeard ? 3 : 1;
        lastHeard = words;
        var target = room.Players.Where(player => player.Uid == said.TargetUid);
        silentUntil = 0;
        switch (said.Type, said.Id)
        {
            case (Phrase, 1) or (Emotion, 201):
                Maybe(oneIn, room.Players, Greetings);
                break;
            case (Phrase, 2):
                Maybe(oneIn, room.Players, Calm);
                break;
            case (Thrown, Tea):
                Maybe(oneIn, target, Thanks, person);
                break;
            case (Thrown, _):
                Maybe(oneIn, target, Anger, person);
                break;
        }
    }

    void Maybe(int oneIn, IEnumerable<Player> speakers, (int, int)[] words, Player? target = null)
    {
        // At a level's table the player has no button to answer with.
        if (room.Kind == RoomKind.Level || room.Loop.Uptime < silentUntil || room.Chance.Next(oneIn) != 0)
            return;
        Player[] robots = [.. speakers.Where(player => player.IsRobot)];
        if (robots.Length == 0)
            return;
        var speaker = robots[room.Chance.Next(robots.Length)];
        var throws = target is not null && room.AllowsThrownEmotions;
        (int Type, int)[] fitting = [.. words.Where(word => word != lastWord && (throws || word.Item1 != Thrown))];
        var (type, id) = lastWord = fitting[room.Chance.Next(fitting.Length)];
        silentUntil = room.Loop.Uptime + Quiet;
        room.After(
            room.Chance.Next(800, 2500),
            speaker,
            () =>
                room.TellOthers(
                    speaker,
                    new PbMessage
                    {
                        ResHomeShortcutText = new()
                        {
                            Uid = speaker.Uid,
                            Type = type,
                            Id = id,
                            TargetUid = type == Thrown ? target!.Uid : -1,
                            SendNum = type == Thrown ? 1 : -1,
                        },
                    }
                )
        );
    }
}
