/*
 * Runs the two votes of a friend match, each held in its own Ballot field that is null while no
 * such vote is open. Disband and ProposeExtension open a ballot with a timer and let the robots
 * agree after a short delay; VoteOnDisbanding and VoteOnExtension record answers and settle the
 * vote once it is refused or unanimous. Silence counts differently: a disbanding vote that times
 * out ends the match, while an extension vote that times out fails.
 */
using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Votes on ending a friend match early or extending it; both must be unanimous.</summary>
sealed partial class FriendRoom
{
    const int TimeToVote = 60_000;
    const int MostExtensions = 3;

    /// <summary>
    /// How often a player may ask in one round to end the match: a vote stops the clocks, and must not do so for ever. The client's text
    /// for the refusal names the number.
    /// </summary>
    const int MostVotes = 3;
    static readonly int[] ExtensionsOnOffer = [4, 8];

    /// <summary>The replay value for calling a vote; 1 is yes and 0 is no.</summary>
    const int VoteCalled = 2;

    Ballot? disbanding,
        extension;
    /// <summary>
    /// Counts granted extensions, not proposals. The rounds field belongs to the latest proposal
    /// and matters only while its ballot is open.
    /// </summary>
    int extensions,
        extensionRounds;

    /// <summary>An extended match picks a new dealer at random.</summary>
    bool drawsDealerAnew;

    public override bool IsVoting => disbanding is not null;

    public Refusal? Disband(Player player)
    {
        // Before the match starts there is nobody to ask: the owner closes the room at once, and
        // Exit relies on this when the owner leaves.
        if (State == RoomState.Waiting)
        {
            if (player.Uid != Owner)
                return Refusal.NotTheOwner;
            End(DisbandReason.ByOwner, player.Uid);
            return null;
        }
        if (disbanding is not null)
            return Refusal.ActionNotOffered;
        if (player.VotesCalled == MostVotes)
            return Refusal.VotesUsedUp;
        // Counted only after the checks above, so a refused request does not use up a vote.
        player.VotesCalled++;
        disbanding = new Ballot(player.Uid, members, Loop.Uptime + TimeToVote)
        {
            // A player who does not answer in time counts as agreeing.
            Clock = Loop.After(TimeToVote, () => End(DisbandReason.ByVote, 0)),
        };
        // VoteEnds is the counterpart, called when somebody refuses; an agreed vote goes to End
        // instead.
        Round?.VoteBegins();
        Round?.Replay.Note(player, Happening.Vote, VoteCalled);
        TellVote();
        foreach (var robot in Players.Where(other => other.IsRobot))
            LetRobot(robot, after: (1000, 4000), () => VoteOnDisbanding(robot, true));
        return null;
    }

    public Refusal? VoteOnDisbanding(Player player, bool agrees)
    {
        if (disbanding is not { } ballot || !ballot.Answer(player.Uid, agrees))
            return Refusal.ActionNotOffered;
        Round?.Replay.Note(player, Happening.Vote, agrees ? 1 : 0);
        // Must come before the ballot is cleared, because TellVote reads it, and it lets the
        // clients see the deciding answer.
        TellVote();
        if (ballot.IsRefused)
        {
            // Without this the timer would still fire and end the match although somebody refused.
            ballot.Clock?.Dispose();
            disbanding = null;
            Round?.VoteEnds();
        }
        else if (ballot.IsUnanimous)
            End(DisbandReason.ByVote, 0);
        return null;
    }

    void TellVote() => TellAll(new() { PushHomeDisbandApply = new() { DisbandApplyInfo = disbanding!.DisbandInfo(Loop.Uptime) } });

    void End(DisbandReason reason, long trigger)
    {
        // A room still waiting has no results, so it sends no summary and does not raise
        // FriendMatchCutOff.
        var played = State != RoomState.Waiting;
        TellAll(
            new()
            {
                PushHomeDisbanded = new()
                {
                    HomeId = Id,
                    Type = (int)reason,
                    TriggerUid = trigger,
                    FinalInfo = played ? Summary() : null,
                },
            }
        );
        if (reason == DisbandReason.AfterAbsence)
            Tables.TellLater(Players, "有人离线太久，上次好友房的牌局已经结束");
        if (played)
            Tables.FriendMatchCutOff?.Invoke(this, reason);
        EndMatch();
    }

    public Refusal? ProposeExtension(Player player, int rounds)
    {
        // The target moves with each granted extension: if 4 rounds become 8, the next proposal
        // has to wait for round 8.
        var inLastRound = Round is { IsOver: false } && Round.Place.Number == roundsToPlay;
        if (!inLastRound || extension is not null || extensions >= MostExtensions || !ExtensionsOnOffer.Contains(rounds))
            return Refusal.ActionNotOffered;
        if (player.AskedForMore)
            return Refusal.AskedBefore;
        // Set when the vote opens, so a proposal that is voted down also uses up the player's
        // request.
        player.AskedForMore = true;
        extensionRounds = rounds;
        extension = new Ballot(player.Uid, members, Loop.Uptime + TimeToVote)
        {
            Clock = Loop.After(TimeToVote, () => EndExtension(agreed: false)),
        };
        TellAll(
            new()
            {
                PushHomeApplyExtendMatch = new()
                {
                    ExtendMatchTimes = extensions,
                    ExtendMatchApplyInfo = extension.ExtensionInfo(Loop.Uptime, rounds),
                },
            }
        );
        foreach (var robot in Players.Where(other => other.IsRobot))
            LetRobot(robot, after: (1500, 5000), () => VoteOnExtension(robot, true));
        return null;
    }

    public Refusal? VoteOnExtension(Player player, bool agrees)
    {
        if (extension is not { } ballot || !ballot.Answer(player.Uid, agrees))
            return Refusal.ActionNotOffered;
        // Raised before TellExtension, so that the message about the deciding yes already carries
        // the new count.
        if (ballot.IsUnanimous)
            extensions++;
        TellExtension(player.Uid, agrees);
        if (ballot.IsRefused || ballot.IsUnanimous)
            EndExtension(ballot.IsUnanimous);
        return null;
    }

    void TellExtension(long voter, bool agrees) =>
        TellAll(
            new()
            {
                PushHomeApplyExtendMatchProcess = new()
                {
                    Sender = voter,
                    Accept = agrees,
                    ExtendMatchTimes = extensions,
                    ExtendMatchApplyInfo = extension!.ExtensionInfo(Loop.Uptime, extensionRounds),
                },
            }
        );

    void EndExtension(bool agreed)
    {
        // Does nothing when no ballot is open.
        if (extension is not { } ballot)
            return;
        ballot.Clock?.Dispose();
        if (agreed)
        {
            // RoundsToPlay and the room options read this field, so 4 rounds with 8 more are shown
            // and played as 12.
            roundsToPlay += extensionRounds;
            drawsDealerAnew = true;
        }
        else if (!ballot.IsRefused)
        {
            // Reached when the vote closes without any refusal, as on a timeout; a refusal has
            // already been announced by VoteOnExtension.
            ballot.Expire();
            // Nobody has said no, so the clients must not name a player who refused.
            TellExtension(ballot.Sender, agrees: true);
        }
        // Cleared last, since TellExtension above still needs the ballot.
        extension = null;
    }
}
