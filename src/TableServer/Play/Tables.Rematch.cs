using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Playing a friend match again: the first member who asks opens the room, and the others are invited to it.</summary>
public sealed partial class Tables
{
    /// <summary>Each member's last friend match, kept for a rematch.</summary>
    readonly Dictionary<long, PastMatch> lastMatches = [];

    /// <summary>The match that each player was last asked to play again.</summary>
    readonly Dictionary<long, PastMatch> invitations = [];

    /// <summary>Who has accepted an invitation while he could not leave his round.</summary>
    readonly HashSet<long> postponed = [];

    void PlayAgain(IPlayerLink link, Req_Stage_FriendPlayAgain request)
    {
        if (!lastMatches.TryGetValue(link.Uid, out var old) || old.HomeId != request.HomeId || !TryLeave(link.Uid))
        {
            Refuse(link, Refusal.InvitationExpired);
            return;
        }
        // The first player to ask for a rematch creates the room; later ones join it.
        if (old.Successor is { State: RoomState.Waiting } open && open.HasChairFor(link.Uid))
        {
            open.Join(bank.Persona(link.Uid));
            return;
        }
        CreateFor(link, old.Request);
        var room = (FriendRoom)RoomWhereSeated(link.Uid)!;
        old.Successor = room;
        foreach (var uid in old.Members)
        {
            if (uid == link.Uid)
                continue;
            if (bank.Persona(uid).IsRobot)
            {
                room.Invite(uid);
                continue;
            }
            // Whoever opens another room after all brings it to those who have not answered yet.
            if (!old.Invited.Add(uid))
                continue;
            invitations[uid] = old;
            AskToPlayAgain(uid, room, request.PositionOn);
        }
    }

    void AskToPlayAgain(long uid, FriendRoom room, bool checksLocation) =>
        Send(
            uid,
            new()
            {
                PushStageInvitePlayAgain = new() { Sender = room.Find(room.Owner)!.Info(room.Id), PositionOn = checksLocation },
            }
        );

    /// <summary>Asks a player once more who has accepted while he could not leave his round.</summary>
    internal void RepeatInvitation(long uid)
    {
        if (
            !IsPlaying(uid)
            && postponed.Remove(uid)
            && invitations.TryGetValue(uid, out var match)
            && match.Successor is { State: RoomState.Waiting } room
            && room.Find(uid) is null
            && room.HasChairFor(uid)
        )
            AskToPlayAgain(uid, room, room.AsksForLocation);
    }

    void AnswerInvitation(IPlayerLink link, bool accepts)
    {
        if (
            !invitations.Remove(link.Uid, out var match)
            || match.Successor is not { State: RoomState.Waiting } room
            || room.Find(link.Uid) is not null
            || accepts && !room.HasChairFor(link.Uid)
        )
        {
            Refuse(link, Refusal.InvitationExpired);
            return;
        }
        if (accepts && !TryLeave(link.Uid))
        {
            invitations[link.Uid] = match;
            postponed.Add(link.Uid);
            Refuse(link, Refusal.InAnotherRoom);
            return;
        }
        var guest = new Player(bank.Persona(link.Uid), 0);
        Send(
            room.Owner,
            new()
            {
                PushStageInviteProcess = new() { Sender = guest.Info(0), Accept = accepts },
            }
        );
        if (accepts)
            room.Join(guest.Persona);
    }

    /// <summary>Whether the two sit at one table, or did so in the first one's last friend match.</summary>
    internal bool HasPlayedWith(long uid, long other) =>
        RoomWhereSeated(uid)?.Find(other) is not null || lastMatches.GetValueOrDefault(uid)?.Members.Contains(other) == true;

    internal void Remember(PastMatch match)
    {
        foreach (var uid in match.Members)
            lastMatches[uid] = match;
    }
}
