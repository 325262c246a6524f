using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Occasional chat phrases that robots send in reaction to play.</summary>
sealed class RobotChat(Room room)
{
    const int Phrase = 1,
        Emotion = 2,
        Thrown = 3;
    const int Quiet = 9000;

    // The ids of the client's built-in phrases and emotions.
    static readonly (int, int)[] Greetings = [(Phrase, 1), (Emotion, 201)];
    static readonly (int, int)[] Impatience = [(Phrase, 2), (Emotion, 210), (Emotion, 209)];
    static readonly (int, int)[] Praise = [(Phrase, 3), (Phrase, 4), (Emotion, 191), (Thrown, 312)];
    static readonly (int, int)[] Triumph = [(Phrase, 8), (Emotion, 205), (Emotion, 192), (Emotion, 202)];
    static readonly (int, int)[] Regret = [(Phrase, 9), (Emotion, 203), (Emotion, 207), (Thrown, 303)];

    long silentUntil;

    public void Greet() => Maybe(4, room.Players, Greetings);

    public void Wait(Player slow) => Maybe(5, room.Players.Where(player => player != slow), Impatience);

    public void Cheer(IReadOnlyList<Player> winners, IReadOnlyList<Player> losers)
    {
        if (room.Chance.Next(2) == 0)
            Maybe(5, winners, Triumph);
        else
            Maybe(4, losers, room.Chance.Next(2) == 0 ? Praise : Regret, winners[0]);
    }

    void Maybe(int oneIn, IEnumerable<Player> speakers, (int, int)[] words, Player? target = null)
    {
        if (room.Loop.Uptime < silentUntil || room.Chance.Next(oneIn) != 0)
            return;
        Player[] robots = [.. speakers.Where(player => player.IsRobot)];
        if (robots.Length == 0)
            return;
        var speaker = robots[room.Chance.Next(robots.Length)];
        var (type, id) = words[room.Chance.Next(words.Length)];
        if (type == Thrown && (target is null || !room.AllowsThrownEmotions))
            return;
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
