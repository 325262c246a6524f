using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Players who are offline: the others wait for one after the other, and the match ends when one stays away too long.</summary>
sealed partial class FriendRoom
{
    const int LongestAbsence = 300_000;

    Player? absentee;
    IDisposable? absence;
    long absentUntil;

    Bean_Home_OfflineDisbandInfo? AbsenceInfo() =>
        absentee is { } player ? new() { Uid = player.Uid, RemainTime = (int)Math.Max(0, absentUntil - Loop.Uptime) } : null;

    public override void PresenceChanged(Player player, bool online)
    {
        // Without a time limit, a silent player could hold the others as long as he likes.
        online &= Round?.IsOverdue(player) != true;
        if (online == (player.State != PlayerState.Offline))
            return;
        player.State =
            !online ? PlayerState.Offline
            : State != RoomState.Waiting ? PlayerState.Playing
            : player.Uid == Owner ? PlayerState.Ready
            : PlayerState.Joined;
        Round?.Replay.Note(player, online ? Happening.Back : Happening.Offline);
        TellAll(
            new()
            {
                PushHomePlayerOffline = new() { HomeId = Id, PlayerInfo = player.Info(Id) },
            }
        );
        if (!online && absentee is null)
            AwaitReturn(player);
        else if (online && absentee == player)
            EndAbsence();
    }

    /// <summary>The absent player is back or has lost his seat.</summary>
    void EndAbsence()
    {
        absence?.Dispose();
        absentee = null;
        TellAll(new() { PushHomeOfflineDisbandInfo = new() });
        if (Players.FirstOrDefault(other => other.State == PlayerState.Offline) is { } next)
            AwaitReturn(next);
    }

    void AwaitReturn(Player player)
    {
        absentee = player;
        absentUntil = Loop.Uptime + LongestAbsence;
        absence = Loop.After(LongestAbsence, () => End(DisbandReason.AfterAbsence, player.Uid));
        TellAll(new() { PushHomeOfflineDisbandInfo = new() { DisbandCountdownInfo = AbsenceInfo() } });
    }
}
