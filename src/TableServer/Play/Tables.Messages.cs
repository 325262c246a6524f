using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Messages to a player. After a reconnection none leaves until he has asked for a snapshot of his table.</summary>
public sealed partial class Tables
{
    /// <summary>A player who has not requested a snapshot within this many milliseconds is sent one anyway.</summary>
    const int LongestSilence = 6000;

    readonly Dictionary<long, Silence> silences = [];

    /// <summary>For those whose room has closed before they asked for the snapshot: what they are told in its place.</summary>
    readonly Dictionary<long, PbMessage> insteadOfSnapshot = [];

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

    /// <summary>Call it where a round ends, and before the room closes.</summary>
    /// <param name="text">What the player reads later, unless his client reports that it has shown him the result.</param>
    internal void KeepResult(long uid, Room room, string text)
    {
        // A program on another computer shows it even if this one ends now, and may be too old to report it.
        if (RoomWhereSeated(uid) == room && linkOf(uid) is not { Online: true, Entrance: not Entrance.Private })
            ResultKept?.Invoke(uid, room.Id, text);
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
