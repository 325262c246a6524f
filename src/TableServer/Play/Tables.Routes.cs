/*
 * Connects the client's route names to the methods that answer them. Register binds requests about
 * finding or leaving a seat directly, and the others mostly through OnFriends, OnRound and OnTalk.
 * These wrappers look up the sender's seat when the request arrives, so a handler gets a player
 * together with the room or round he is in now. Handlers for friend rooms and rounds return null
 * for success or a refusal, which the wrapper sends; chat handlers return nothing.
 */
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>The requests that the tables answer.</summary>
public sealed partial class Tables
{
    /// <summary>No person speaks so fast for long. What is said nevertheless is dropped.</summary>
    readonly Pace<long> talk = new(atOnce: 10, pause: 1000);

    /// <summary>
    /// A request may lack the part that its route expects. The fallbacks then pass 0, false, an
    /// empty list or an empty message, so the methods called here must cope with these values.
    /// </summary>
    public void Register(Routes routes)
    {
        // Finding a seat.
        routes.OnTable("stage.home.match", (link, request) => Match(link, request.ReqHomeMatch?.ServerId ?? 0));
        routes.OnTable("stage.home.create", (link, request) => Create(link, request.ReqStageHomeCreate ?? new()));
        routes.OnTable("stage.home.join", (link, request) => Join(link, request.ReqStageHomeJoin ?? new()), forGuests: true);
        // Ends the silence after a reconnection. Without this request the player's messages are
        // held back until LongestSilence has passed.
        routes.OnTable("stage.home.reload", (link, request) => Reload(link), forGuests: true);
        // Only Op 1 accepts. Any other number, or a missing part, declines, which uses up the
        // invitation and tells the room's owner.
        routes.OnTable(
            "stage.home.invite_process",
            (link, request) => AnswerInvitation(link, request.ReqStageInviteProcess?.Op == 1),
            forGuests: true
        );
        // A missing part gives room 0, which must match the player's last friend match like any
        // other number, or he is told that the invitation has expired.
        routes.OnTable(
            "stage.home.play_again",
            (link, request) => PlayAgain(link, request.ReqStageFriendPlayAgain ?? new()),
            forGuests: true
        );

        routes.OnTable("stage.home.start_level", (link, request) => StartLevel(link, request.ReqStartLevel?.Level ?? 0));

        // Leaving a seat.
        routes.OnTable("stage.home.exit_level", (link, _) => ExitLevel(link));
        routes.OnTable("stage.home.exit", (link, _) => Exit(link), forGuests: true);
        routes.OnTable("stage.home.exit_match", (link, _) => Exit(link));
        // ChangeDesk is only echoed in the answer; it does not seat the player at another table.
        routes.OnTable("stage.home.quit", (link, request) => Quit(link, request.ReqStageHomeQuit?.ChangeDesk ?? false), forGuests: true);
        routes.OnTable("stage.home.change_desk", (link, _) => ChangeTable(link));
        // Gets the whole message because the room and the level in it decide what happens: room 0
        // looks for a new table, any other confirms the round or moves the player on.
        routes.OnTable("stage.home.round_ok", ConfirmRound, forGuests: true);

        // Friend rooms.
        OnFriends(routes, "stage.home.ready", (room, player, _) => room.Ready(player));
        OnFriends(routes, "stage.home.play", (room, player, _) => room.StartBy(player));
        OnFriends(routes, "stage.home.kick", (room, player, request) => room.Kick(player, request.ReqStageKickPlayer?.Uid ?? 0));
        OnFriends(
            routes,
            "stage.home.roomOwnerChange",
            (room, player, request) => room.MakeOwner(player, request.ReqStageHomeOwnerChange?.Uid ?? 0)
        );
        OnFriends(routes, "stage.home.disband", (room, player, _) => room.Disband(player));
        // A request without its part counts as a vote against, as does the one on extending the
        // match below.
        OnFriends(
            routes,
            "stage.home.vote_disband",
            (room, player, request) => room.VoteOnDisbanding(player, request.ReqHomeDisbandVote?.Agree ?? false)
        );
        OnFriends(
            routes,
            "home.home.apply_extend_match",
            (room, player, request) => room.ProposeExtension(player, request.ReqHomeApplyExtendMatch?.MatchNum ?? 0)
        );
        OnFriends(
            routes,
            "home.home.apply_extend_match_process",
            (room, player, request) => room.VoteOnExtension(player, request.ReqHomeApplyExtendMatchProcess?.Accept ?? false)
        );

        // Play.
        OnRound(routes, "home.desk.putdown", (round, player, request) => round.Putdown(player, request.ReqDeskPutdown?.Sid ?? 0));
        OnRound(
            routes,
            "home.desk.licence_pickup_action_do",
            (round, player, request) => round.AnswerOwnTurn(player, (Act)(request.ReqDeskLicencePickupActionDo?.LicenceType ?? 0))
        );
        OnRound(
            routes,
            "home.desk.licence_putdown_action_do",
            (round, player, request) => round.AnswerClaim(player, (Act)(request.ReqDeskLicencePutdownActionDo?.LicenceType ?? 0))
        );
        OnRound(
            routes,
            "home.desk.licence_select",
            (round, player, request) => round.ChooseTiles(player, request.ReqDeskLicenceSelect?.SidList ?? [])
        );
        OnRound(
            routes,
            "home.desk.change_card",
            (round, player, request) => round.TileExchange.Give(player, request.ReqDeskChangeCard?.Sids ?? [])
        );
        OnRound(
            routes,
            "home.desk.short_card",
            (round, player, request) => round.MissingSuits.Name(player, request.ReqDeskShortCard?.ShortCardType ?? 0)
        );
        OnRound(routes, "home.desk.giveup", (round, player, _) => round.Recharges.GiveUp(player));
        OnRound(routes, "home.player.ready_pay", (round, player, _) => round.Recharges.WillPay(player));
        OnRound(routes, "home.desk.ming_pai", (round, player, _) => round.OpenHands.Ask(player));
        OnRound(routes, "home.desk.cancel_mingpai", (round, player, _) => round.OpenHands.Cancel(player));
        // Bound without OnRound, since the button must also be answered when no round is running,
        // where OnRound would refuse.
        routes.OnTable(
            "home.desk.trusteeShip",
            (link, request) => SetAutoPlay(link, request.ReqDeskTrusteeShip?.IsTrust ?? false),
            forGuests: true
        );

        // Chat.
        OnTalk(routes, "home.home.shortcut", (room, player, request) => room.Relay(player, request.ReqHomeShortcutText));
        OnTalk(routes, "home.home.input_chat", (room, player, request) => room.Relay(player, request.ReqHomeInputChat));
        OnTalk(routes, "stage.home.voice_chat", (room, player, request) => room.Relay(player, request.ReqStageVoiceChat));
        // Position updates draw on the same allowance per player as chat, so a burst of talk can
        // cause a move to be dropped.
        OnTalk(
            routes,
            "stage.player.update_position",
            (room, player, request) => room.Move(player, request.ReqStagePlayerPositionUpdate?.Position ?? "")
        );
    }

    /// <summary>The button also shows to who has nothing to play, as between rounds. There the answer is "off", which clears its tick.</summary>
    void SetAutoPlay(IPlayerLink link, bool on)
    {
        // The pattern with parentheses does not match null, so this branch is for a player without
        // a seat, and room and player are set in the others.
        if (FindSeat(link.Uid) is not var (room, player))
            Refuse(link, Refusal.NoSuchRoom);
        else if (room.Round is { IsOver: false } round && !round.IsDoneWith(player))
            round.SetAutoPlay(player, on);
        else
        {
            // The requested value is ignored here: a player who asks for "on" between rounds has
            // the flag cleared and is told "off".
            player.IsOnAutoPlay = false;
            room.Tell(player, ToProtocol.AutoPlay(player));
        }
    }

    // A refusal is answered with only an error code; the room itself sends all other messages.

    void OnFriends(Routes routes, string route, Func<FriendRoom, Player, PbMessage, Refusal?> handler) =>
        routes.OnTable(
            route,
            (link, request) =>
            {
                // The type pattern also turns away a player seated at a coin or level table, with
                // the same refusal as one without a seat.
                var refusal = FindSeat(link.Uid) is (FriendRoom room, var player) ? handler(room, player, request) : Refusal.NoSuchRoom;
                if (refusal is { } reason)
                    Refuse(link, reason);
            },
            forGuests: true
        );

    void OnRound(Routes routes, string route, Func<Round, Player, PbMessage, Refusal?> handler) =>
        routes.OnTable(
            route,
            (link, request) =>
            {
                // Needs a seat and a round in its room, so a friend room that still waits for its
                // first round is refused as well.
                if (FindSeat(link.Uid) is not ({ Round: { } round } room, var player))
                {
                    Refuse(link, Refusal.NoSuchRoom);
                    return;
                }
                // The order matters: the handler changes the round, so it runs only after both
                // checks have passed. The time in the request is the field that Send and Answer
                // stamp on outgoing messages, and IsUnseen judges by it whether the player could
                // know what he is answering.
                var refusal =
                    // A move can arrive just after the round has ended.
                    round.IsOver
                        ? Refusal.NotYourTurn
                    : round.IsUnseen(player, request.ResServerTime) ? Refusal.NothingOffered
                    : handler(round, player, request);
                // Only an accepted move marks the player as present; a refused one leaves his
                // presence as it was.
                if (refusal is { } reason)
                    Refuse(link, reason);
                else
                    room.PresenceChanged(player, online: true);
            },
            forGuests: true
        );

    void OnTalk(Routes routes, string route, Action<Room, Player, PbMessage> handler) =>
        routes.OnTable(
            route,
            (link, request) =>
            {
                // The seat is checked first, so a message from a player without one takes nothing
                // from his allowance. Whatever fails either check is dropped without an answer.
                if (FindSeat(link.Uid) is var (room, player) && talk.Take(link.Uid, Loop.Uptime))
                    handler(room, player, request);
            },
            forGuests: true
        );
}
