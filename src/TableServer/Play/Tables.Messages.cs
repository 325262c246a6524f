using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Messages to a player. After a reconnection none leaves until he has asked for a snapshot of his table.</summary>
public sealed partial class Tables
{
    /// <summary>A player who has not requested a snapshot within this many milliseconds is sent one anyway.</summary>
    const int LongestSilence = 6000;

    /// <summary>Milliseconds in which a player reads a result. On a slow computer it also shows later than elsewhere.</summary>
    const int TimeToRead = 3000;

    readonly Dictionary<long, Silence> silences = [];

    /// <summary>For those whose room has closed before they asked for the snapshot: what they are told in its place.</summary>
    readonly Dictionary<long, PbMessage> insteadOfSnapshot = [];

    /// <summary>
    /// What a player reads when he starts the game again, such as how his last friend match has ended, if it was closed before the same stood
    /// on his screen.
    /// </summary>
    readonly Dictionary<long, (long ShownAt, string Text)> textsForNextStart = [];

    /// <summary>The program ends. Rounds are played faster than anybody could watch, so players hear only how they end.</summary>
    internal bool IsEnding { get; private set; }

    /// <summary>Sends what no snapshot will tell a player who misses it, since the room closes now.</summary>
    internal void SendLastMessage(long uid, PbMessage message)
    {
        if (silences.ContainsKey(uid))
            insteadOfSnapshot[uid] = message;
        Send(uid, message);
        LastMessageSent?.Invoke(uid, message);
    }

    /// <summary>Has those who are not connected read it when they are back.</summary>
    internal void TellLater(IEnumerable<Player> players, string text)
    {
        foreach (var player in players)
            if (!player.IsRobot && linkOf(player.Uid) is not { Online: true })
                NoteForLater?.Invoke(player.Uid, text);
    }

    /// <summary>
    /// Has a player whose seat ends read when he is back how his last round has ended, if he cannot have seen it: he was away, or the
    /// program ends. A guest's own program goes on and shows it.
    /// </summary>
    /// <param name="shownAt">When its result stood on the players' screens.</param>
    internal void TellUnseen(long uid, Room room, long shownAt, string text)
    {
        if (
            RoomWhereSeated(uid) == room
            && linkOf(uid) is { } link
            && (!link.Online || IsEnding && link.Entrance != Entrance.Guests)
            && link.LastSign < shownAt + TimeToRead
        )
            NoteForLater?.Invoke(uid, text);
    }

    /// <summary>Call it with a round's result when the room closes now.</summary>
    /// <param name="text">What the player reads in its place when he starts the game again, if it was closed before the result has shown.</param>
    internal void KeepResult(long uid, Room room, Push_Desk_RoundEndInfo result, string text) =>
        KeepText(uid, RoundReveal.Time(result, room.IsQuick) + TimeToRead, text);

    /// <summary>Has the player read a text when he starts the game again, if it is closed within so many milliseconds.</summary>
    internal void KeepText(long uid, int milliseconds, string text) => textsForNextStart[uid] = (Loop.Uptime + milliseconds, text);

    /// <summary>Call it when the player has started the game again, and when the program ends.</summary>
    /// <param name="left">When his client was last heard before that.</param>
    internal void TellKeptText(long uid, long left)
    {
        if (textsForNextStart.Remove(uid, out var last) && left < last.ShownAt)
            NoteForLater?.Invoke(uid, last.Text);
    }

    internal void Send(long uid, PbMessage message)
    {
        if (linkOf(uid) is not { Online: true } link)
            return;
        if (IsEnding && message is { PushDeskRoundEndInfo: null, PushHomeDisbanded: null })
            return;
        if (silences.TryGetValue(uid, out var silence))
        {
            silence.Missed = true;
            return;
        }
        message.ResServerTime = Loop.Now;
        link.Send(message);
    }

    void Answer(IPlayerLink link, PbMessage message)
    {
        message.ResServerTime = Loop.Now;
        link.Send(message);
    }

    void Refuse(IPlayerLink link, Refusal reason) => Answer(link, new() { ResCode = (int)reason });

    sealed class Silence
    {
        public bool Missed;
        public required IDisposable End;
    }

    void Mute(long uid)
    {
        Unmute(uid);
        silences[uid] = new Silence
        {
            End = Loop.After(
                LongestSilence,
                () =>
                {
                    if (Unmute(uid))
                        SendSnapshot(uid);
                }
            ),
        };
    }

    /// <summary>Resumes sending to a player. Returns true if any were dropped meanwhile.</summary>
    bool Unmute(long uid)
    {
        if (!silences.Remove(uid, out var silence))
            return false;
        silence.End.Dispose();
        return silence.Missed;
    }

    void SendSnapshot(long uid)
    {
        if (FindSeat(uid) is (var room, { Away: false } player))
        {
            Send(uid, new() { ResHomeReload = room.Snapshot(player) });
            SnapshotSent?.Invoke(uid);
            room.Round?.Shields.Remind(player);
        }
    }
}
