/*
 * Plays friend matches from end to end, from opening a room through rounds, votes and absences to
 * playing again. Open creates a room, StartWithFriend seats a second guest in it, and FillAndStart
 * waits for four ready players and starts the match. A request is answered within Ask, but robots
 * joining, reactions and countdowns wait for the manual clock of the shared House. xUnit makes a
 * new instance for each test case, so no room or balance passes from one to the next. Guests do
 * not answer votes, extensions or invitations by themselves, so the tests send those answers.
 */
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

public sealed class FriendMatchTests
{
    /// <summary>
    /// The tables draw from a source seeded with 5 and the guests from sources seeded with their
    /// uids, so a failing case can be run again.
    /// </summary>
    readonly House house = new(5);

    /// <summary>
    /// Seats the owner in a new room and returns him. He gets the default uid of Welcome, which can
    /// be added to a house only once, so a test can call this only once.
    /// </summary>
    Guest Open(int category = 2, int rounds = 4, Action<Bean_Stage_HomeCreate_Basic_Rule>? rule = null)
    {
        var owner = house.Welcome();
        var basic = new Bean_Stage_HomeCreate_Basic_Rule
        {
            RoundNum = rounds,
            PlayerNum = 4,
            OpenGhostType = category is 1 or 2 or 6 or 14 ? 3 : 0,
            HorseNum = 2,
            SystemCountdownTime = 15,
            ConfirmDealer = 2,
        };
        // The caller's change comes after the defaults and before the request, so it overrides
        // them: a SystemCountdownTime of 0 replaces the 15.
        rule?.Invoke(basic);
        owner.Ask(
            "stage.home.create",
            request =>
                request.ReqStageHomeCreate = new()
                {
                    HomeType = 2,
                    Category = category,
                    BasicRule = basic,
                    FanMap = { [23] = category is 2 or 9 ? 4 : 20 },
                }
        );
        return owner;
    }

    /// <summary>
    /// The friend has to be ready before FillAndStart, which waits for four ready players and fails
    /// after 60 seconds if one is missing.
    /// </summary>
    Guest StartWithFriend(Guest owner)
    {
        var number = owner.Last(message => message.ResStageHomeCreate).HomeInfo.HomeId;
        var friend = house.Welcome(178_370);
        friend.Ask("stage.home.join", request => request.ReqStageHomeJoin = new() { HomeId = number });
        friend.Ask("stage.home.ready", request => request.ReqStageHomeReady = new() { HomeId = number });
        FillAndStart(owner);
        return friend;
    }

    void FillAndStart(Guest owner)
    {
        // Looks through the ready messages that the owner has received, not at the room itself.
        // Four members are not enough: while one of them is not yet at status 3, the wait goes on.
        house.Until(
            () =>
                owner.Heard.Exists(message =>
                    message.ResStageHomeReady is { HomeInfo: var room }
                    && room.JoinPlayerMap.Count == 4
                    && room.JoinPlayerMap.Values.All(player => player.Status == 3)
                ),
            60
        );
        // The number comes from the reply to the creation, because owner.Home is still 0 before
        // PushStageHomeGo.
        owner.Ask(
            "stage.home.play",
            request =>
                request.ReqStageHomePlay = new()
                {
                    HomeId = owner.Last(message => message.ResStageHomeCreate).HomeInfo.HomeId,
                    FewerStart = true,
                }
        );
    }

    /// <summary>
    /// Checks the accounts of a whole match. For each player the points of the four rounds must add
    /// up to his final points, and the final points of the table to zero. A player with 6, -2, 0
    /// and 3 has to end with 7.
    /// </summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(6), InlineData(9), InlineData(14), InlineData(18), InlineData(19)]
    public void Every_form_makes_a_match_whose_rounds_add_up(int category)
    {
        var owner = Open(category);
        Assert.Equal(1, owner.Last(message => message.ResStageHomeCreate).HomeInfo.Status);
        FillAndStart(owner);
        // The owner plays by himself as the clock moves. Open asks for four rounds, so the fourth
        // round end has to be the final one.
        house.Until(() => owner.Count(message => message.PushDeskRoundEndInfo) == 4);

        var last = owner.Last(message => message.PushDeskRoundEndInfo);
        Assert.True(last.IsFinal);
        Assert.Equal([1, 2, 3, 4], last.RoundItemPointInfoList.Select(line => line.RoundNum));
        foreach (var item in last.FinalInfo.ItemList)
            Assert.Equal(item.Point, last.RoundItemPointInfoList.Sum(line => line.UserPointMap[item.Uid]));
        Assert.Equal(0, last.FinalInfo.ItemList.Sum(item => item.Point));
        // The end of the match also frees the seat, without a request to leave.
        Assert.Null(house.Tables.SeatOf(owner.Uid));
    }

    /// <summary>
    /// Robots hold the other three chairs here, so the match ends without an answer from a second
    /// guest.
    /// </summary>
    [Fact]
    public void Everybody_must_agree_to_end_a_match()
    {
        var owner = Open();
        FillAndStart(owner);
        house.Until(() => owner.Count(message => message.ResHomeHomePlay) == 1);
        owner.Ask("stage.home.disband", request => request.ReqHomeDisband = new());
        // The clock has not moved since the request, so the only vote listed is the one that came
        // with it.
        Assert.Single(owner.Last(message => message.PushHomeDisbandApply).DisbandApplyInfo.Feedback);
        house.Until(() => owner.Count(message => message.PushHomeDisbanded) == 1, 30);
        var end = owner.Last(message => message.PushHomeDisbanded);
        // Type 3 is what a vote gives; a match that ends through an absent player gives 2 in the
        // tests below. The final account lists all four players although the match stops early.
        Assert.Equal((3, 4), (end.Type, end.FinalInfo.ItemList.Count));
    }

    /// <summary>The vote covers the table, so nobody can use his time meanwhile.</summary>
    [Fact]
    public void A_vote_stops_the_clocks()
    {
        var owner = Open();
        var friend = StartWithFriend(owner);
        // From here on the owner leaves his prompts unanswered, so only the clock can end his
        // turn.
        owner.Plays = false;
        // Steps of 50 ms stop the clock soon after the prompt, while it is still the last message
        // that the owner has heard.
        house.Until(() => owner.Heard[^1].PushDeskPutdownReady?.Uid == owner.Uid, 120, 50);
        house.Loop.Advance(9000);
        // The value comes from a reload, which leaves Heard untouched, and is in milliseconds like
        // the steps of the clock.
        int Left() => owner.Snapshot().LicenceInfo.LicenceOwner.CountdownTime;
        var left = Left();

        friend.Ask("stage.home.disband", request => request.ReqHomeDisband = new());
        // The vote stays open all this time, as the owner has not answered it, and his time must
        // not go down.
        house.Loop.Advance(30_000);
        Assert.Equal(left, Left());
        // The refusal ends the vote, and the time runs on from where it stood. After left - 1000
        // ms exactly 1000 remain, and 2000 more go past the end, where the table discards for him.
        owner.Ask("stage.home.vote_disband", request => request.ReqHomeDisbandVote = new() { Agree = false });
        house.Loop.Advance(left - 1000);
        Assert.Equal(1000, Left());
        Assert.False(IsPlayedFor());
        house.Loop.Advance(2000);
        Assert.True(IsPlayedFor());

        // IsSystem tells a discard made for the player from one that he made himself.
        bool IsPlayedFor() =>
            owner.Heard.Exists(message =>
                message.PushDeskNewPutdownCardInfo is { IsSystem: true } discard && discard.BeanCardRiverCardInfo.Uid == owner.Uid
            );
    }

    /// <summary>
    /// Each second passes between a call and its refusal. If every vote stopped the clock, none of
    /// the thirty seconds would count and the silent friend would never lose his turn.
    /// </summary>
    [Fact]
    public void Nobody_holds_up_a_round_by_calling_one_vote_after_the_other()
    {
        var owner = Open();
        var friend = StartWithFriend(owner);
        friend.Plays = false;
        house.Until(() => owner.Heard[^1].PushDeskPutdownReady?.Uid == friend.Uid, 120, 50);
        for (var second = 0; second < 30; second++)
        {
            friend.Ask("stage.home.disband", request => request.ReqHomeDisband = new());
            house.Loop.Advance(1000);
            owner.Ask("stage.home.vote_disband", request => request.ReqHomeDisbandVote = new() { Agree = false });
        }
        // With Plays off the friend answers no new prompt, so a discard in his name shows that his
        // time has run out.
        Assert.True(owner.Heard.Exists(message => message.PushDeskNewPutdownCardInfo?.BeanCardRiverCardInfo?.Uid == friend.Uid));
    }

    /// <summary>Without auto-play, nobody else can end his turn.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_does_not_decide_for_five_minutes_counts_as_absent(bool reconnects)
    {
        var owner = Open(rule: rule => rule.SystemCountdownTime = 0);
        var friend = StartWithFriend(owner);
        friend.Plays = false;
        house.Until(() => owner.Heard[^1].PushDeskPutdownReady?.Uid == friend.Uid, 120, 50);
        // The checks after 299 and 301 seconds enclose the limit of 300. The friend stays
        // connected all the while, so it is his silence alone that counts.
        house.Loop.Advance(299_000);
        Assert.Equal(0, owner.Count(message => message.PushHomePlayerOffline));
        house.Loop.Advance(2000);
        Assert.Equal((int)PlayerState.Offline, owner.Last(message => message.PushHomePlayerOffline).PlayerInfo.Status);

        // He is back as soon as he plays, but not by a new connection.
        friend.Ask("home.desk.putdown", request => request.ReqDeskPutdown = new() { Sid = friend.Hand.Keys.First() });
        // His discard has withdrawn the countdown that his absence had started.
        Assert.Null(owner.Last(message => message.PushHomeOfflineDisbandInfo).DisbandCountdownInfo);
        // He leaves his next prompts unanswered again. Fifteen minutes cover another five of
        // silence and the countdown after them. Where he reconnects, he drops out and returns
        // every minute, which must not gain him time.
        for (var minute = 0; minute < 15; minute++)
        {
            house.Loop.Advance(60_000);
            if (reconnects)
                foreach (var online in (bool[])[false, true])
                {
                    friend.Online = online;
                    house.Tables.PresenceChanged(friend.Uid);
                }
        }
        // Type 2 with the friend's uid says that the match ended because of him and not by a vote.
        Assert.Equal(
            (2, friend.Uid),
            (owner.Last(message => message.PushHomeDisbanded).Type, owner.Last(message => message.PushHomeDisbanded).TriggerUid)
        );
        Assert.Null(house.Tables.SeatOf(owner.Uid));
    }

    /// <summary>
    /// All five requests name the same finished match. The friend must get a single invitation, and
    /// accepting it must lead him to the room where the owner sits now, not to one that he has
    /// left.
    /// </summary>
    [Fact]
    public void Each_member_is_asked_once_to_play_again_and_finds_the_newest_room()
    {
        var owner = Open();
        var friend = StartWithFriend(owner);
        owner.Ask("stage.home.disband", request => request.ReqHomeDisband = new());
        friend.Ask("stage.home.vote_disband", request => request.ReqHomeDisbandVote = new() { Agree = true });
        house.Until(() => owner.Count(message => message.PushHomeDisbanded) == 1, 30);
        var old = owner.Home;
        for (var i = 0; i < 5; i++)
        {
            owner.Ask("stage.home.play_again", request => request.ReqStageFriendPlayAgain = new() { HomeId = old });
            // He leaves the first four rooms and stays in the fifth, where the friend is to find
            // him.
            if (i < 4)
                owner.Ask("stage.home.exit");
        }
        Assert.Equal(1, friend.Count(message => message.PushStageInvitePlayAgain));
        friend.Ask("stage.home.invite_process", request => request.ReqStageInviteProcess = new() { Op = 1 });
        // Compares the seats as they are now. A friend without a seat gives null and fails the
        // test.
        Assert.Equal(house.Tables.SeatOf(owner.Uid)!.Value.Room.HomeId, house.Tables.SeatOf(friend.Uid)?.Room.HomeId);
    }

    [Fact]
    public void A_refused_extension_is_not_asked_for_again()
    {
        var owner = Open();
        var friend = StartWithFriend(owner);
        // The fourth deal opens the last of four rounds. An earlier request would be refused for
        // its time and prove nothing about a repeated one.
        house.Until(() => owner.Count(message => message.ResHomeHomePlay) == 4);
        for (var i = 0; i < 3; i++)
        {
            owner.Ask("home.home.apply_extend_match", request => request.ReqHomeApplyExtendMatch = new() { MatchNum = 4 });
            friend.Ask(
                "home.home.apply_extend_match_process",
                request => request.ReqHomeApplyExtendMatchProcess = new() { Accept = false }
            );
        }
        // Three requests lead to one question: the later ones are turned away with AskedBefore and
        // do not reach the friend.
        Assert.Equal(1, friend.Count(message => message.PushHomeApplyExtendMatch));
        Assert.Contains(owner.Heard, message => message.ResCode == (int)Refusal.AskedBefore);
    }

    /// <summary>
    /// Four rounds and four more must give eight round ends with a single final one, so the fourth
    /// must not close the match once the extension is accepted.
    /// </summary>
    [Fact]
    public void A_match_can_grow_in_its_last_round_and_be_played_again()
    {
        var owner = Open(rounds: 4);
        FillAndStart(owner);
        // This request comes before the last round, so its answer must carry a code other than 0.
        owner.Ask("home.home.apply_extend_match", request => request.ReqHomeApplyExtendMatch = new() { MatchNum = 4 });
        Assert.NotEqual(0, owner.Heard[^1].ResCode);
        house.Until(() => owner.Count(message => message.ResHomeHomePlay) == 4);
        owner.Ask("home.home.apply_extend_match", request => request.ReqHomeApplyExtendMatch = new() { MatchNum = 4 });
        // Only robots sit with the owner, and their consent takes time on the clock.
        house.Until(() => owner.Heard.Exists(message => message.PushHomeApplyExtendMatchProcess is { ExtendMatchApplyInfo.Status: 1 }), 30);
        house.Until(() => owner.Count(message => message.PushDeskRoundEndInfo) == 8);
        Assert.Single(owner.Heard, message => message.PushDeskRoundEndInfo is { IsFinal: true });

        // Home keeps the number of the finished match until the next PushStageHomeGo, so it still
        // names the old room.
        var old = owner.Home;
        owner.Ask("stage.home.play_again", request => request.ReqStageFriendPlayAgain = new() { HomeId = old });
        var room = owner.Last(message => message.ResStageHomeCreate).HomeInfo;
        Assert.NotEqual(old, room.HomeId);
        house.Until(() => house.Tables.SeatOf(owner.Uid)!.Value.Room.JoinPlayerMap.Count == 4, 60);
    }

    [Fact]
    public void An_invitation_to_the_room_where_its_guest_sits_already_changes_nothing()
    {
        var owner = Open();
        var friend = StartWithFriend(owner);
        owner.Ask("stage.home.disband", request => request.ReqHomeDisband = new());
        friend.Ask("stage.home.vote_disband", request => request.ReqHomeDisbandVote = new() { Agree = true });
        house.Until(() => owner.Count(message => message.PushHomeDisbanded) == 1, 30);
        // Both name the finished match. The owner's request opens the new room and the friend's
        // brings him into it, so he already has his chair when he answers the invitation below.
        foreach (var player in (Guest[])[owner, friend])
            player.Ask("stage.home.play_again", request => request.ReqStageFriendPlayAgain = new() { HomeId = owner.Home });
        var room = house.Tables.SeatOf(owner.Uid)!.Value.Room;
        Assert.Contains(friend.Uid, room.JoinPlayerMap.Keys);

        // The friend owns the room when he accepts. If accepting took him out of his chair first,
        // the others would feel it too, so both seats are checked.
        owner.Ask("stage.home.roomOwnerChange", request => request.ReqStageHomeOwnerChange = new() { Uid = friend.Uid });
        friend.Ask("stage.home.invite_process", request => request.ReqStageInviteProcess = new() { Op = 1 });
        Assert.Equal(room.HomeId, house.Tables.SeatOf(owner.Uid)?.Room.HomeId);
        Assert.Equal(room.HomeId, house.Tables.SeatOf(friend.Uid)?.Room.HomeId);
    }

    [Fact]
    public void Friends_take_the_robots_chairs_and_the_owner_decides_who_stays()
    {
        var owner = Open();
        var number = owner.Last(message => message.ResStageHomeCreate).HomeInfo.HomeId;
        // Robots fill the room first, so that the friend comes to one without a free chair.
        house.Until(() => house.Tables.SeatOf(owner.Uid)!.Value.Room.JoinPlayerMap.Count == 4, 60);

        var friend = house.Welcome(178_370);
        friend.Ask("stage.home.join", request => request.ReqStageHomeJoin = new() { HomeId = number });
        Assert.Contains(friend.Uid, friend.Last(message => message.ResStageHomeJoin).HomeInfo.JoinPlayerMap.Keys);
        // There are still four members, so the friend has taken the place of a robot.
        Assert.Equal(4, owner.Last(message => message.ResStageHomeJoin).HomeInfo.JoinPlayerMap.Count);

        // Only the owner may remove somebody. The same request is refused here and succeeds once
        // the room has been handed over.
        friend.Ask("stage.home.kick", request => request.ReqStageKickPlayer = new() { Uid = owner.Uid });
        Assert.NotEqual(0, friend.Heard[^1].ResCode);
        owner.Ask("stage.home.roomOwnerChange", request => request.ReqStageHomeOwnerChange = new() { Uid = friend.Uid });
        Assert.Equal(friend.Uid, owner.Last(message => message.PushStageHomeOwnerChange).UidNew);
        friend.Ask("stage.home.kick", request => request.ReqStageKickPlayer = new() { Uid = owner.Uid });
        Assert.True(owner.Last(message => message.ResStageHomeExit).IsKick);
        Assert.Null(house.Tables.SeatOf(owner.Uid));

        // Before a match the owner's request closes the room at once, without a vote.
        friend.Ask("stage.home.disband", request => request.ReqHomeDisband = new());
        Assert.Equal(friend.Uid, friend.Last(message => message.PushHomeDisbanded).TriggerUid);
        // The number of a closed room admits nobody any more, and joining it is answered with
        // 1101.
        owner.Ask("stage.home.join", request => request.ReqStageHomeJoin = new() { HomeId = number });
        Assert.Equal(1101, owner.Heard[^1].ResCode);
    }

    [Fact]
    public void A_robot_that_owns_the_room_starts_with_those_who_are_ready()
    {
        var owner = Open();
        house.Until(() => house.Tables.SeatOf(owner.Uid)!.Value.Room.JoinPlayerMap.Count == 4, 60);
        // The array keeps the uids as they are now; a lazy query would read the map again after
        // the kick.
        var robots = house.Tables.SeatOf(owner.Uid)!.Value.Room.JoinPlayerMap.Keys.Where(uid => uid != owner.Uid).ToArray();
        // This leaves three players. It has to come before the hand-over, because afterwards the
        // guest may not remove anybody.
        owner.Ask("stage.home.kick", request => request.ReqStageKickPlayer = new() { Uid = robots[0] });
        owner.Ask("stage.home.roomOwnerChange", request => request.ReqStageHomeOwnerChange = new() { Uid = robots[1] });
        // Nobody sends stage.home.play here. Once the guest is ready, the robot starts with three
        // players and does not wait for a fourth.
        owner.Ask("stage.home.ready");
        house.Until(() => owner.Count(message => message.PushStageHomeGo) == 1, 30);
        Assert.Equal(3, owner.Last(message => message.PushStageHomeGo).HomeInfo.JoinPlayerMap.Count);
    }

    /// <summary>
    /// These rooms are joined by number without a request to create them. Robots fill the other
    /// chairs after the guest has come, and the match starts when he is ready.
    /// </summary>
    [Theory]
    [InlineData(100_015), InlineData(100_016), InlineData(100_029), InlineData(100_035)]
    public void A_Sichuan_room_waits_under_its_number(int number)
    {
        var guest = house.Welcome();
        guest.Ask("stage.home.join", request => request.ReqStageHomeJoin = new() { HomeId = number });
        house.Until(() => guest.Last(message => message.ResStageHomeJoin).HomeInfo.JoinPlayerMap.Count == 4, 60);
        guest.Ask("stage.home.ready", request => request.ReqStageHomeReady = new() { HomeId = number });
        house.Until(() => guest.Count(message => message.PushDeskRoundEndInfo) == 4);
        Assert.Equal(0, guest.Last(message => message.PushDeskRoundEndInfo).FinalInfo.ItemList.Sum(item => item.Point));
    }

    /// <summary>
    /// A seat outlasts an absence of 10 seconds but not one of 21. With "owner" and 21 the guest
    /// inherits the room under the same number; with "guest" and 21 the other player is the owner,
    /// who simply keeps it.
    /// </summary>
    [Theory]
    [InlineData("guest", 10, true)]
    [InlineData("guest", 21, false)]
    [InlineData("owner", 10, true)]
    [InlineData("owner", 21, false)]
    public void Before_the_match_a_seat_waits_some_seconds_for_a_lost_player(string who, int seconds, bool isKept)
    {
        var (owner, guest) = (Open(), house.Welcome(178_370));
        var number = owner.Last(message => message.ResStageHomeCreate).HomeInfo.HomeId;
        guest.Ask("stage.home.join", request => request.ReqStageHomeJoin = new() { HomeId = number });
        var (lost, other) = who == "owner" ? (owner, guest) : (guest, owner);
        SetOnline(lost, false);
        house.Loop.Advance(seconds * 1000);
        SetOnline(lost, true);
        // The extra half minute shows that a return in time cancels the loss for good, and that a
        // late one does not bring the seat back.
        house.Loop.Advance(30_000);
        Assert.Equal(isKept, house.Tables.SeatOf(lost.Uid) != null);
        var room = house.Tables.SeatOf(other.Uid)!.Value.Room;
        Assert.Equal((number, isKept ? owner.Uid : other.Uid), (room.HomeId, room.OwnerUid));
        // The countdown that threatens a running match must not be announced in a waiting room.
        Assert.Equal(0, other.Count(message => message.PushHomeOfflineDisbandInfo));
    }

    /// <summary>
    /// The time of one lost player is not charged to the next. The owner has been away for 280
    /// seconds when the guest comes and takes over. The guest then gets 300 seconds of his own, so
    /// the room still stands 579 seconds after the first loss.
    /// </summary>
    [Fact]
    public void A_lost_owner_who_waits_alone_keeps_his_room_until_a_friend_comes()
    {
        var (owner, guest) = (Open(), house.Welcome(178_370));
        var number = owner.Last(message => message.ResStageHomeCreate).HomeInfo.HomeId;
        SetOnline(owner, false);
        house.Loop.Advance(280_000);
        guest.Ask("stage.home.join", request => request.ReqStageHomeJoin = new() { HomeId = number });
        Assert.Equal(guest.Uid, house.Tables.SeatOf(guest.Uid)!.Value.Room.OwnerUid);
        SetOnline(guest, false);
        house.Loop.Advance(299_000);
        Assert.NotNull(house.Tables.SeatOf(guest.Uid));
        house.Loop.Advance(2000);
        Assert.Null(house.Tables.SeatOf(guest.Uid));
    }

    /// <summary>
    /// Opening another room and quitting both leave the old room without naming a new owner. It
    /// must keep its number and pass to the guest who still sits there.
    /// </summary>
    [Theory]
    [InlineData("stage.home.create")]
    [InlineData("stage.home.quit")]
    public void An_owner_who_goes_without_closing_his_room_leaves_it_to_his_friends(string route)
    {
        var (owner, guest) = (Open(), house.Welcome(178_370));
        var number = owner.Last(message => message.ResStageHomeCreate).HomeInfo.HomeId;
        guest.Ask("stage.home.join", request => request.ReqStageHomeJoin = new() { HomeId = number });
        owner.Ask(route, request => request.ReqStageHomeCreate = new() { HomeType = 2, Category = 2 });
        // After quitting the owner has no seat, so null is compared with the number; after
        // creating he sits in a room with another one.
        Assert.NotEqual(number, house.Tables.SeatOf(owner.Uid)?.Room.HomeId);
        var room = house.Tables.SeatOf(guest.Uid)!.Value.Room;
        Assert.Equal((number, guest.Uid), (room.HomeId, room.OwnerUid));
    }

    /// <summary>
    /// PresenceChanged carries only the uid, so the new state has to be set on the guest before the
    /// call.
    /// </summary>
    void SetOnline(Guest player, bool online)
    {
        player.Online = online;
        house.Tables.PresenceChanged(player.Uid);
    }

    [Fact]
    public void A_room_ends_when_somebody_stays_away()
    {
        var owner = Open();
        var friend = StartWithFriend(owner);
        house.Loop.Advance(10_000);

        friend.Online = false;
        house.Tables.PresenceChanged(friend.Uid);
        Assert.Equal(6, owner.Last(message => message.PushHomePlayerOffline).PlayerInfo.Status);
        Assert.Equal(friend.Uid, owner.Last(message => message.PushHomeOfflineDisbandInfo).DisbandCountdownInfo.Uid);
        // A minute is too short to end the match. The return is announced with status 5 and takes
        // the countdown back.
        house.Loop.Advance(60_000);
        friend.Online = true;
        house.Tables.PresenceChanged(friend.Uid);
        Assert.Equal(5, owner.Last(message => message.PushHomePlayerOffline).PlayerInfo.Status);
        Assert.Null(owner.Last(message => message.PushHomeOfflineDisbandInfo).DisbandCountdownInfo);

        friend.Online = false;
        house.Tables.PresenceChanged(friend.Uid);
        // The table may play its last round before the countdown runs out, so either end is
        // accepted. Type 2 is required only if the match was disbanded.
        house.Until(
            () =>
                owner.Count(message => message.PushHomeDisbanded) == 1
                || owner.Heard.Exists(message => message.PushDeskRoundEndInfo is { IsFinal: true }),
            400
        );
        if (owner.Count(message => message.PushHomeDisbanded) == 1)
            Assert.Equal(2, owner.Last(message => message.PushHomeDisbanded).Type);
    }
}
