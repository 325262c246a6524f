/*
 * Plays coin matches in a House whose time the test drives: Until runs it up to a condition and
 * Advance by a fixed span. Guests send requests with Match and Ask, and what the server tells them
 * gathers in Heard, where Count and Last look for a kind of message. Counts run over the whole
 * test, so a second search or deal shows as a count of 2. House.Settle changes balances from
 * outside the play, to make a player rich, broke or solvent again.
 */
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

public sealed class CoinMatchTests
{
    [Theory]
    [InlineData(2)]
    [InlineData(16)]
    public void A_person_plays_three_rounds_with_robots(int category)
    {
        var house = new House();
        var guest = house.Welcome();
        guest.Match(category);
        house.Until(() => guest.Count(message => message.PushDeskRoundEndInfo) == 3);
        // Only a claim that another player beat may be refused.
        Assert.DoesNotContain(guest.Heard, message => message.ResCode is not (0 or 2002));
        // Before each discard, also after a claim, the player is told the resulting waits.
        var known = false;
        // known follows the latest message about waits: one with IsLastTing set makes it false,
        // any other makes it true. It must be true when the guest's own turn to discard is
        // announced; the turns of others are passed over.
        foreach (var message in guest.Heard)
        {
            if (message.PushDeskHandCardTingInfo is { } ting)
                known = !ting.BeanDeskHandCardTingInfo.IsLastTing;
            if (message.PushDeskPutdownReady is { } ready && ready.Uid == guest.Uid)
                Assert.True(known);
        }
    }

    [Fact]
    public void Who_comes_back_hears_that_the_search_goes_on_and_that_the_server_plays_for_him()
    {
        var house = new House();
        var guest = house.Welcome();
        guest.Match(2);
        guest.Ask("stage.home.reload");
        // The first answer came from Match, the second from the reload during the search.
        Assert.Equal(2, guest.Count(message => message.ResHomeMatch));
        // The reload is tried again once play has begun, as it then answers with the state of the
        // table.
        house.Until(() => guest.Count(message => message.PushDeskPutdownReady) > 0);
        guest.Ask("home.desk.trusteeShip", request => request.ReqDeskTrusteeShip = new() { IsTrust = true });
        guest.Ask("stage.home.reload");
        Assert.True(guest.Heard[^1].PushDeskPlayerInfo.PartnerInfo.IsTrust);
    }

    [Fact]
    public void No_two_players_at_a_table_look_alike()
    {
        // The looks depend on the seed, so one table would prove little.
        for (var seed = 0; seed < 12; seed++)
        {
            var house = new House(seed);
            var guest = house.Welcome();
            guest.Match(2);
            house.Until(() => guest.Count(message => message.PushStageHomeGo) > 0);
            Assert.Equal(
                4,
                guest
                    .Last(message => message.PushStageHomeGo)
                    .HomeInfo.JoinPlayerMap.Values.Select(player => player.AvtarUrl)
                    .Distinct()
                    .Count()
            );
        }
    }

    [Fact]
    public void Who_takes_the_chair_of_another_does_not_look_like_him()
    {
        for (var seed = 0; seed < 4; seed++)
        {
            var house = new House(seed);
            var guest = house.Welcome();
            guest.Match(2);
            house.Until(() => guest.Count(message => message.PushDeskPutdownReady) > 0);
            // Taken now, because Faces reads the latest table message and will show the new
            // company later.
            var first = Faces();
            // Too rich for the room, the robots leave after the round.
            foreach (var uid in first.Keys.Where(uid => uid != guest.Uid))
                house.Settle(Currency.Coin, new Dictionary<long, long> { [uid] = 1_000_000_000 }, "luck");
            // The second PushStageHomeGo announces the table with its new robots. The guest must
            // be the one uid that both tables share, and his the one face.
            house.Until(() => guest.Count(message => message.PushStageHomeGo) == 2);
            Assert.Equal([guest.Uid], first.Keys.Intersect(Faces().Keys));
            Assert.Single(first.Values.Intersect(Faces().Values));

            Dictionary<long, string> Faces() =>
                guest
                    .Last(message => message.PushStageHomeGo)
                    .HomeInfo.JoinPlayerMap.ToDictionary(seat => seat.Key, seat => seat.Value.AvtarUrl);
        }
    }

    [Fact]
    public void Robots_answer_a_greeting_a_complaint_and_what_is_thrown_at_them()
    {
        const int Phrase = 1,
            Thrown = 3;
        for (var seed = 0; seed < 6; seed++)
        {
            var house = new House(seed);
            var guest = house.Welcome();
            guest.Match(2);
            house.Until(() => guest.Count(message => message.PushDeskPutdownReady) > 0);
            var robot = house.Tables.RoomWhereSeated(guest.Uid)!.Players.First(player => player.IsRobot).Uid;
            // The phrases go to nobody in particular, with -1 as target, while the thrown things
            // are aimed at one robot.
            foreach (var (type, id, target) in new[] { (Phrase, 1, -1), (Phrase, 2, -1), (Thrown, 312, robot), (Thrown, 303, robot) })
            {
                var heard = guest.Count(message => message.ResHomeShortcutText);
                guest.Ask(
                    "home.home.shortcut",
                    request =>
                        request.ReqHomeShortcutText = new()
                        {
                            Type = type,
                            Id = id,
                            TargetUid = target,
                        }
                );
                house.Loop.Advance(2500);
                // Each must bring one or two more messages within 2.5 seconds: silence fails, and
                // so does an answer from all the robots at once.
                Assert.InRange(guest.Count(message => message.ResHomeShortcutText), heard + 1, heard + 2);
            }
        }
    }

    [Fact]
    public void Who_has_won_need_not_wait_for_the_others()
    {
        var house = new House(4);
        var guest = house.Welcome();
        guest.Match(16);
        // Most messages lack PushDeskHuInfo; comparing with true turns the resulting null into
        // false.
        house.Until(() => guest.Heard.Exists(message => message.PushDeskHuInfo?.Winners.Contains(guest.Uid) == true));
        // The round can cost him nothing more, so his coins are free at once.
        Assert.False(house.Tables.IsAtStake(guest.Uid, Currency.Coin));
        // Kept because the guest's Home changes with the next table, which is how the wait below
        // recognises it.
        var old = guest.Home;
        guest.Ask("stage.home.quit", request => request.ReqStageHomeQuit = new() { HomeId = old, ChangeDesk = true });
        Assert.False(house.Tables.IsAtStake(guest.Uid, Currency.Coin));
        Assert.True(guest.Last(message => message.ResStageHomeQuit).ChangeDesk);
        Assert.Null(house.Tables.SeatOf(guest.Uid));
        // Names the room by ServerId instead of a HomeId, since he no longer has a seat and needs
        // a new table.
        guest.Ask("stage.home.round_ok", request => request.ReqDeskRoundCloseSettle = new() { ServerId = House.Room(16).ServerId });
        house.Until(() => guest.Home != old, 30);
        house.Until(() => guest.Count(message => message.PushDeskRoundEndInfo) == 1);
    }

    [Fact]
    public void A_broke_player_gets_time_to_find_coins()
    {
        var house = new House(11);
        var guest = house.Welcome();
        guest.Match(15);
        // Coins are taken away after the deal, since a player without enough of them would not be
        // dealt in.
        house.Until(() => house.Tables.RoomWhereSeated(guest.Uid)!.Round is { IsDealt: true }, 60);
        // Nearly broke: the next payment takes the rest.
        house.Settle(Currency.Coin, new Dictionary<long, long> { [guest.Uid] = 1 - house.Balance(guest.Uid, Currency.Coin) }, "bad luck");
        // Also stops at the end of the round, so that a round in which he never goes broke fails
        // at the next check instead of running on.
        house.Until(() =>
            guest.Heard.Exists(message => message.PushDeskBrokenStatus is { Status: 2 } broke && broke.Uid == guest.Uid)
            || guest.Count(message => message.PushDeskRoundEndInfo) > 0
        );
        Assert.Equal(0, guest.Count(message => message.PushDeskRoundEndInfo));

        guest.Ask("home.player.ready_pay");
        Assert.Equal(30, guest.Last(message => message.PushDeskPlayerInfo).PartnerInfo.InvestTime);
        // 20 seconds remain within the 30 that he was given.
        house.Loop.Advance(20_000);
        house.Settle(Currency.Coin, new Dictionary<long, long> { [guest.Uid] = 5000 }, "help");
        // Settle changes the balance; this call lets the table know of it, after which his status
        // goes back to 1 and the round can go on to its end.
        house.Tables.BalanceChanged(guest.Uid);
        Assert.Equal(1, guest.Last(message => message.PushDeskBrokenStatus).Status);
        house.Until(() => guest.Count(message => message.PushDeskRoundEndInfo) == 1);
    }

    [Fact]
    public void Who_left_a_running_round_is_told_of_its_end_and_may_play_again()
    {
        var house = new House(3);
        var guest = house.Welcome();
        guest.Match(2);
        house.Until(() => guest.Count(message => message.PushDeskPutdownReady) > 0);
        var held = house.Balance(guest.Uid, Currency.Coin);
        guest.Ask("stage.home.exit");
        // Leaving after the deal gives Left, not Free: the round goes on without him and still
        // decides about his coins.
        Assert.Equal((int)PlayerState.Left, guest.Last(message => message.ResStageHomeExit).PlayerInfo.Status);
        house.Until(() => guest.Count(message => message.PushHomeDisbanded) > 0);
        var end = guest.Heard[^1];
        var change = end.PushDeskCoinUpdate.UpdateInfo[guest.Uid];
        // The last message carries both the end of the table and the coins. The change must cover
        // all that happened since held was read: with 2000 held and a change of -500, Current must
        // be 1500.
        Assert.Equal((guest.Home, held + change.UpdateNum64), (end.PushHomeDisbanded.HomeId, change.Current));
        guest.Match(2);
        Assert.Equal(2, guest.Count(message => message.ResHomeMatch));
    }

    /// <summary>The search shows for some seconds after the table has been formed.</summary>
    [Theory]
    [InlineData(1000)]
    [InlineData(3000)]
    [InlineData(7000)]
    public void A_search_can_be_cancelled_until_the_tiles_are_dealt(int after)
    {
        var house = new House();
        // The second person must not suffer when the first withdraws, which the end of the test
        // checks.
        var (guest, other) = (house.Welcome(), house.Welcome(178_361));
        guest.Match(2);
        other.Match(2);
        var held = house.Balance(guest.Uid, Currency.Coin);
        house.Loop.Advance(after);
        guest.Ask("stage.home.exit_match");
        // Before the deal he is Free at once and has no seat, whether or not the table has already
        // been formed.
        Assert.Equal((int)PlayerState.Free, guest.Last(message => message.ResStageHomeExit).PlayerInfo.Status);
        Assert.Null(house.Tables.SeatOf(guest.Uid));
        house.Until(() => other.Count(message => message.PushDeskRoundEndInfo) > 0);
        // The other person still gets his round, with no hand for the one who cancelled, whose
        // coins stay untouched.
        Assert.DoesNotContain(guest.Uid, other.Last(message => message.ResHomeHomePlay).HandCardInfo.Keys);
        Assert.Equal(held, house.Balance(guest.Uid, Currency.Coin));
    }

    [Fact]
    public void Who_agrees_to_the_next_round_has_his_coins_at_stake()
    {
        var house = new House();
        var guest = house.Welcome();
        guest.Match(2);
        house.Until(() => guest.Count(message => message.PushDeskRoundEndInfo) > 0);
        // From here on the test itself confirms the next round, so that the stake can be checked
        // before and after.
        guest.Plays = false;
        Assert.False(house.Tables.IsAtStake(guest.Uid, Currency.Coin));
        guest.Ask("stage.home.round_ok", request => request.ReqDeskRoundCloseSettle = new() { HomeId = guest.Home });
        Assert.True(house.Tables.IsAtStake(guest.Uid, Currency.Coin));

        // If they are gone nevertheless, he is dealt no tiles.
        house.Settle(Currency.Coin, new Dictionary<long, long> { [guest.Uid] = -house.Balance(guest.Uid, Currency.Coin) }, "a trick");
        house.Until(() => guest.Count(message => message.PushHomeDisbanded) > 0, 60);
        // The one deal counted here is that of the first round.
        Assert.Equal(1, guest.Count(message => message.ResHomeHomePlay));
        Assert.Null(house.Tables.SeatOf(guest.Uid));
    }

    /// <summary>
    /// In the first room each person is kept apart from the other; in the second both come to the
    /// same table.
    /// </summary>
    [Theory]
    [InlineData(SureWinRoom.ServerId, 1)]
    [InlineData(10101, 2)]
    public void Nobody_meets_friends_where_the_house_pays(int room, int people)
    {
        var house = new House();
        Guest[] guests = [house.Welcome(coins: 2000), house.Welcome(178_361, coins: 2000)];
        foreach (var guest in guests)
            guest.Ask("stage.home.match", request => request.ReqHomeMatch = new() { ServerId = room });
        house.Until(() => guests.All(guest => guest.Count(message => message.PushStageHomeGo) > 0), 30);
        var seats = guests[0].Last(message => message.PushStageHomeGo).HomeInfo.JoinPlayerMap.Keys;
        // Counts the guests seated at the first guest's table, himself included: 1 means that the
        // other sits elsewhere.
        Assert.Equal(people, guests.Count(guest => seats.Contains(guest.Uid)));
    }

    [Fact]
    public void Nobody_plays_at_two_tables_with_the_same_coins()
    {
        var house = new House();
        var guest = house.Welcome();
        guest.Match(2);
        house.Until(() => guest.Count(message => message.PushDeskPutdownReady) > 0);
        guest.Ask("stage.home.quit", request => request.ReqStageHomeQuit = new() { HomeId = guest.Home });
        guest.Match(2);
        // Having quit does not free him while the round runs, because his coins are still at stake
        // there.
        Assert.Equal((int)Refusal.AlreadySeated, guest.Heard[^1].ResCode);
        house.Until(() => guest.Count(message => message.PushHomeDisbanded) > 0);
        guest.Match(2);
        // The refused request brought no ResHomeMatch, so the count is 2 after three tries.
        Assert.Equal(2, guest.Count(message => message.ResHomeMatch));
    }

    [Fact]
    public void Coins_that_came_after_the_round_are_enough_for_the_next()
    {
        var house = new House();
        var guest = house.Welcome();
        guest.Match(2);
        house.Until(() => guest.Count(message => message.PushDeskRoundEndInfo) > 0);
        guest.Plays = false;
        // Settle takes a change and not a balance, so the difference is worked out first: from
        // 2000 to 0 it is -2000.
        void SetBalance(long coins) =>
            house.Settle(
                Currency.Coin,
                new Dictionary<long, long> { [guest.Uid] = coins - house.Balance(guest.Uid, Currency.Coin) },
                "relief"
            );
        SetBalance(0);
        void Confirm() => guest.Ask("stage.home.round_ok", request => request.ReqDeskRoundCloseSettle = new() { HomeId = guest.Home });
        Confirm();
        Assert.Equal((int)Refusal.TooFewCoins, guest.Heard[^1].ResCode);
        // Exactly the room's minimum is enough, and the earlier refusal has not cost him his
        // place: the same confirmation now leads to a second deal.
        SetBalance(House.Room(2).MinCoins);
        Confirm();
        house.Until(() => guest.Count(message => message.ResHomeHomePlay) == 2, 60);
    }
}
