/*
 * Checks that a guest who repeats himself, guesses, goes offline or is sent away cannot stall a
 * round or a room, and who is noted for reading a result later. Each test moves the House's clock
 * itself, through Loop.Advance, Until or Pester, and then looks at what the guests heard. OpenRoom
 * seats an owner and a friend in a friend room, and the tests go on from there. The last message
 * heard is read right after Ask as its answer, without moving the clock.
 */
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

/// <summary>One player must not hold up the others, whatever he does.</summary>
public sealed class NuisanceTests
{
    /// <summary>
    /// xUnit makes a new instance for each test and each row of a theory, so no house is shared
    /// between them.
    /// </summary>
    readonly House house = new(5);

    [Fact]
    public void A_round_begins_although_somebody_agrees_again_and_again()
    {
        var guest = house.Welcome();
        guest.Match(2);
        house.Until(() => guest.Count(message => message.PushDeskRoundEndInfo) == 1);
        // Agrees 34 times in about 30 seconds. The count of 2 below stands for the finished round
        // and exactly one new one: the repeated answers neither hold it back nor start more.
        Pester(900, () => guest.Ask("stage.home.round_ok", request => request.ReqDeskRoundCloseSettle = new() { HomeId = guest.Home }));
        Assert.Equal(2, guest.Count(message => message.ResHomeHomePlay));
    }

    [Fact]
    public void A_turn_ends_although_its_player_switches_auto_play_on_and_off()
    {
        var guest = house.Welcome();
        guest.Plays = false;
        guest.Match(2);
        house.Until(() => guest.Heard.Exists(message => message.PushDeskPutdownReady?.Uid == guest.Uid));
        var on = false;
        // The initialiser flips on and sends the new value, so the requests alternate, beginning
        // with true. At 300 ms apart there are 100 of them, well within what would restart a timer
        // that each switch set anew.
        Pester(300, () => guest.Ask("home.desk.trusteeShip", request => request.ReqDeskTrusteeShip = new() { IsTrust = on = !on }));
        Assert.True(guest.Heard.Exists(message => message.PushDeskNewPutdownCardInfo?.BeanCardRiverCardInfo?.Uid == guest.Uid));
    }

    [Fact]
    public void Who_talks_without_end_is_not_heard_without_end()
    {
        var (owner, friend) = OpenRoom();
        // The clock stands still during each burst, so 10 is what may be said at once, and 4 is
        // what four seconds give back.
        Assert.Equal(10, Heard(500));
        house.Loop.Advance(4000);
        Assert.Equal(4, Heard(500));

        int Heard(int said)
        {
            // Counts everything the owner hears, so any other push to him during the burst would
            // upset the numbers.
            var before = owner.Heard.Count;
            for (var i = 0; i < said; i++)
                friend.Ask("home.home.input_chat", request => request.ReqHomeInputChat = new() { InputText = "快点" });
            return owner.Heard.Count - before;
        }
    }

    [Fact]
    public void A_long_message_is_cut_after_a_whole_character()
    {
        var (owner, friend) = OpenRoom();
        // Each emoji takes two UTF-16 units, so the text has 1 + 160 = 161. The expected result
        // has 1 + 118 = 119 units, which is 59 whole emojis; one unit more would be half of the
        // next.
        var cheer = string.Concat(Enumerable.Repeat("🎉", 80));
        friend.Ask("home.home.input_chat", request => request.ReqHomeInputChat = new() { InputText = "好" + cheer });
        Assert.Equal("好" + cheer[..118], owner.Last(message => message.ResHomeInputChat).InputText);
    }

    [Fact]
    public void Who_was_sent_away_stays_away_from_that_room()
    {
        var (owner, friend) = OpenRoom();
        var number = owner.Last(message => message.ResStageHomeCreate).HomeInfo.HomeId;
        owner.Ask("stage.home.kick", request => request.ReqStageKickPlayer = new() { Uid = friend.Uid });
        // The refusal belongs to the room, not to its owner: after he disbands it and creates
        // another, the same friend gets in. The default value of Refusal means that nothing was
        // refused.
        Assert.Equal(Refusal.SentAway, Join(friend, number));
        owner.Ask("stage.home.disband");
        owner.Ask("stage.home.create", request => request.ReqStageHomeCreate = new() { HomeType = 2, Category = 2 });
        Assert.Equal(default, Join(friend, owner.Last(message => message.ResStageHomeCreate).HomeInfo.HomeId));
    }

    [Fact]
    public void Nobody_finds_a_strangers_room_by_trying_all_numbers()
    {
        var (owner, _) = OpenRoom();
        var number = owner.Last(message => message.ResStageHomeCreate).HomeInfo.HomeId;
        var (stranger, neighbour) = (house.Welcome(178_380), house.Welcome(178_381));
        // The tries run in order, and only the first 10 are told that the room does not exist.
        // After that even the right number is answered with TryLater, so a guess teaches nothing.
        // The neighbour's success shows that tries are counted per player, and the minute below
        // ends the wait.
        Assert.Equal(10, Enumerable.Range(1, 500).Count(wrong => Join(stranger, wrong) == Refusal.NoSuchRoom));
        Assert.Equal(Refusal.TryLater, Join(stranger, number));
        Assert.Equal(default, Join(neighbour, number));
        house.Loop.Advance(60_000);
        Assert.Equal(default, Join(stranger, number));

        // The owner's game asks here first for the rooms of his friends.
        var host = house.Welcome(178_382);
        // Twenty misses are twice what the stranger was allowed, and each still gets the plain
        // answer.
        host.Entrance = Entrance.Private;
        Assert.All(Enumerable.Range(1, 20), wrong => Assert.Equal(Refusal.NoSuchRoom, Join(host, wrong)));
    }

    /// <summary>
    /// Returns the code of the last message the guest heard, so the answer must be the last thing
    /// that the request brings him.
    /// </summary>
    static Refusal Join(Guest guest, int number)
    {
        guest.Ask("stage.home.join", request => request.ReqStageHomeJoin = new() { HomeId = number });
        return (Refusal)guest.Heard[^1].ResCode;
    }

    [Theory]
    [InlineData("kick")]
    [InlineData("return")]
    public void A_room_forgets_an_absence_that_is_over(string end)
    {
        var (owner, friend) = OpenRoom();
        SetOnline(friend, false);
        if (end == "kick")
            owner.Ask("stage.home.kick", request => request.ReqStageKickPlayer = new() { Uid = friend.Uid });
        else
        {
            // A new owner counts as ready, but this one is still away.
            owner.Ask("stage.home.roomOwnerChange", request => request.ReqStageHomeOwnerChange = new() { Uid = friend.Uid });
            SetOnline(friend, true);
        }
        // In Who_misses_the_end_of_his_match_reads_of_it_later the same 310 seconds end a match
        // because its player is still away. Here the absence is over, so nothing may be disbanded.
        house.Loop.Advance(310_000);
        Assert.Equal(0, owner.Count(message => message.PushHomeDisbanded));
    }

    [Fact]
    public void Who_misses_the_end_of_his_match_reads_of_it_later()
    {
        var (owner, friend) = OpenRoom(players: 2);
        friend.Ask("stage.home.ready");
        owner.Ask("stage.home.play");
        var noted = new List<long>();
        // Set before the friend goes offline, so that no note is missed. The owner hears of the
        // end himself and must not appear in the list.
        house.Tables.NoteForLater = (uid, _) => noted.Add(uid);
        SetOnline(friend, false);
        house.Loop.Advance(310_000);
        Assert.Equal((int)DisbandReason.AfterAbsence, owner.Last(message => message.PushHomeDisbanded).Type);
        Assert.Equal([friend.Uid], noted);
    }

    /// <summary>The owner's program may end with his game; that on another computer goes on, and shows the result.</summary>
    [Theory]
    [InlineData(Entrance.Guests)]
    [InlineData(Entrance.Public)]
    public void Who_sees_on_another_computer_how_the_match_ends_does_not_read_it_later(Entrance entrance)
    {
        var (owner, friend) = OpenRoom(players: 2);
        (owner.Entrance, friend.Entrance) = (Entrance.Private, entrance);
        friend.Ask("stage.home.ready");
        owner.Ask("stage.home.play");
        var noted = new List<long>();
        // Both players stay to the end and differ only in their entrance, so the entrance alone
        // decides that the owner is noted and the friend is not.
        house.Tables.ResultKept = (uid, _, _) => noted.Add(uid);
        house.Until(() => house.Played.Count == 1);
        Assert.Equal([owner.Uid], noted);
    }

    (Guest Owner, Guest Friend) OpenRoom(int players = 4)
    {
        // The friend has joined but is not ready. A test that wants a match must still send his
        // ready and then the owner's play, with players set to 2 so that the two fill the table.
        var (owner, friend) = (house.Welcome(), house.Welcome(178_370));
        owner.Ask(
            "stage.home.create",
            request =>
                request.ReqStageHomeCreate = new()
                {
                    HomeType = 2,
                    Category = 2,
                    BasicRule = new() { RoundNum = 4, PlayerNum = players },
                }
        );
        var number = owner.Last(message => message.ResStageHomeCreate).HomeInfo.HomeId;
        friend.Ask("stage.home.join", request => request.ReqStageHomeJoin = new() { HomeId = number });
        return (owner, friend);
    }

    /// <summary>
    /// PresenceChanged is given only the uid, so the guest's new state has to be set before the
    /// call.
    /// </summary>
    void SetOnline(Guest guest, bool online)
    {
        guest.Online = online;
        house.Tables.PresenceChanged(guest.Uid);
    }

    /// <summary>
    /// Asks first and then lets the time pass, so the first request comes at once. The last pause
    /// may run past 30 seconds: with 900 ms it ends at 30.6.
    /// </summary>
    void Pester(int pause, Action ask)
    {
        for (var time = 0; time < 30_000; time += pause)
        {
            ask();
            house.Loop.Advance(pause);
        }
    }
}
