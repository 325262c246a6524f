using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>
/// Players who are offline. Before the match the seat of one who stays away is soon free for another. During it the others wait for one
/// after the other, and the match ends when one stays away too long.
/// </summary>
sealed partial class FriendRoom
{
    const int LongestAbsence = 300_000;

    /// <summary>Enough to connect again, also after a crash.</summary>
    const int TimeToReconnect = 20_000;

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
        if (!online)
            player.AwaySince = Loop.Uptime;
        Round?.Replay.Note(player, online ? Happening.Back : Happening.Offline);
        TellAll(
            new()
            {
                PushHomePlayerOffline = new() { HomeId = Id, PlayerInfo = player.Info(Id) },
            }
        );
        if (State == RoomState.Waiting)
            FreeAbandonedSeats();
        else if (!online && absentee is null)
            AwaitReturn(player);
        else if (online && absentee == player)
            EndAbsence();
    }

    // Before the match.

    /// <summary>Nobody has to wait for a player who has gone. A room in which nobody waits is kept for longer.</summary>
    void FreeAbandonedSeats()
    {
        absence?.Dispose();
        while (
            State == RoomState.Waiting
            && Players.Where(player => player.State == PlayerState.Offline).MinBy(player => player.AwaySince) is { } missing
        )
        {
            var left = missing.AwaySince + (Players.Any(IsPresent) ? TimeToReconnect : LongestAbsence) - Loop.Uptime;
            if (left > 0)
            {
                absence = Loop.After((int)left, FreeAbandonedSeats);
                return;
            }
            GiveUpSeat(missing);
        }
    }

    /// <summary>An owner who goes without closing the room leaves it to his friends.</summary>
    void GiveUpSeat(Player player)
    {
        if (player.Uid == Owner && Players.FirstOrDefault(other => other != player && IsPresent(other)) is { } heir)
            MakeOwner(player, heir.Uid);
        Exit(player);
    }

    static bool IsPresent(Player player) => !player.IsRobot && player.State != PlayerState.Offline;

    // During the match.

    /// <summary>The absent player is back.</summary>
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
