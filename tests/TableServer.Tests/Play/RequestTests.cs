/*
 * Sends legal and illegal requests for one guest and checks the codes he gets, and what the server
 * does in his place when he is silent. The constructor turns off his own play, so he acts only
 * when a test asks. Answer and Putdown return the code of a request, while Round and Own read the
 * server's state directly. Tests therefore first bring the table to the wanted moment with Match
 * and Until, and then look or ask.
 */
using Lumora.TableServer.Play;
using Protocol;

namespace Lumora.TableServer.Tests.Play;

/// <summary>Illegal requests, and what the server does for an idle player.</summary>
public sealed class RequestTests
{
    readonly House house = new(9);
    readonly Guest guest;

    public RequestTests()
    {
        guest = house.Welcome();
        guest.Plays = false;
    }

    /// <summary>
    /// Looked up anew at each use. Without a room it throws, and before a round begins it gives
    /// null despite the exclamation mark, so tests wait for a dealt round before they use Own.
    /// </summary>
    Round Round => house.Tables.RoomWhereSeated(guest.Uid)!.Round!;
    Seat Own => Round.Seats.Single(seat => seat.Uid == guest.Uid);

    /// <summary>
    /// Looks only at messages heard during this request and returns the first code that is not 0.
    /// The result 0 therefore means that no refusal was heard.
    /// </summary>
    int Answer(string route, Action<PbMessage> fill)
    {
        var before = guest.Heard.Count;
        guest.Ask(route, fill);
        return guest.Heard.Skip(before).Select(message => message.ResCode).FirstOrDefault(code => code != 0);
    }

    int Putdown(int sid) => Answer("home.desk.putdown", request => request.ReqDeskPutdown = new() { Sid = sid });

    [Fact]
    public void A_tile_goes_only_in_turn_and_only_from_the_hand()
    {
        guest.Match(2);
        // Needs a moment when somebody else is in turn, to show that even a tile from his own hand
        // is refused then.
        house.Until(() => Round is { IsDealt: true } && Round.Turn.Uid != guest.Uid, 60, 50);
        Assert.Equal(2001, Putdown(Own.Hand[0].Sid));
        house.Until(() => guest.Heard[^1].PushDeskPutdownReady?.Uid == guest.Uid, 600, 50);
        // A tile that still lies in the wall and a number that is no tile get the same refusal.
        Assert.Equal(1502, Putdown(Round.WallTiles[0].Sid));
        Assert.Equal(1502, Putdown(0));
        // Wild tiles are passed over, because putting one down may be refused for another reason,
        // as the next test shows.
        var tile = Own.Hand.First(piece => !guest.Last(message => message.ResHomeHomePlay).WallInfo.GhostList.Contains(piece.Cid));
        Assert.Equal(0, Putdown(tile.Sid));
        // The turn ended with his discard, so a second tile is out of turn again.
        Assert.Equal(2001, Putdown(Own.Hand[0].Sid));
        Assert.Equal(
            2002,
            Answer("home.desk.licence_putdown_action_do", request => request.ReqDeskLicencePutdownActionDo = new() { LicenceType = 4 })
        );
    }

    [Fact]
    public void Wild_tiles_stay_in_the_hand()
    {
        guest.Match(31);
        // Waits until he is in turn and holds a wild tile. The round may end before that happens,
        // and then there is nothing to ask.
        house.Until(
            () =>
                guest.Heard[^1].PushDeskPutdownReady?.Uid == guest.Uid && Own.Hand.Exists(piece => piece.Cid == 35)
                || guest.Count(message => message.PushDeskRoundEndInfo) > 0,
            600,
            50
        );
        if (guest.Count(message => message.PushDeskRoundEndInfo) > 0)
            return;
        Assert.Equal(1505, Putdown(Own.Hand.Find(piece => piece.Cid == 35).Sid));
    }

    [Fact]
    public void Who_does_nothing_is_played_for_until_he_acts_again()
    {
        guest.Match(16);
        house.Until(() => guest.Count(message => message.PushDeskPlayerInfo) == 1, 600);
        Assert.True(guest.Last(message => message.PushDeskPlayerInfo).PartnerInfo.IsTrust);
        var exchange = guest.Last(message => message.PushDeskChangeCardResult);
        // He chose no tiles himself, yet the recommended ones are gone from his hand: the server
        // gave them for him.
        Assert.Empty(exchange.Info.ActualSids);
        Assert.DoesNotContain(exchange.Info.RecommendSids, exchange.Hancard.HandCardMap.ContainsKey);
        house.Loop.Advance(30_000);
        guest.Ask("home.desk.trusteeShip", request => request.ReqDeskTrusteeShip = new() { IsTrust = false });
        Assert.False(guest.Last(message => message.PushDeskPlayerInfo).PartnerInfo.IsTrust);
    }

    [Fact]
    public void A_missed_turn_is_played_for_its_player_and_the_second_in_a_row_begins_auto_play()
    {
        const string others = "147m 258p 369s 1234z";
        // Must be set before Match. Four tiles of one kind in his hand let the server offer him a
        // kong in each turn.
        house.Tables.PresetWalls[guest.Uid] = new(["1111p 258m 369s 1234z", others, others, others], "6z 888m 5z 888s 6z 444p 5z 777s");
        guest.Match(2);
        // The kong that he is offered in each turn is part of it: he misses one turn, not two.
        Miss();
        // The first value counts his discards. One miss gives (1, false); his own discard is the
        // second and breaks the row, so the next miss gives (3, false), and only the one right
        // after it gives (4, true).
        Assert.Equal((1, false), Played());
        AwaitTurn();
        Assert.Equal(0, Putdown(Own.Drawn!.Value.Sid));
        Miss();
        Assert.Equal((3, false), Played());
        Miss();
        Assert.Equal((4, true), Played());

        void Miss()
        {
            // Long enough for the server to answer for him, and short enough that only one turn is
            // missed.
            AwaitTurn();
            house.Loop.Advance(17_000);
        }

        void AwaitTurn() =>
            house.Until(() => house.Tables.RoomWhereSeated(guest.Uid)!.Round is { IsDealt: true } && Round.Questions.To(Own) != null, 60);

        (int, bool) Played() => (Own.Discards, Own.Player.IsOnAutoPlay);
    }

    /// <summary>On a line that has stalled an answer comes after the server has answered for the player.</summary>
    [Fact]
    public void A_late_answer_does_not_decide_what_the_player_has_not_seen()
    {
        const string others = "147m 258p 369s 1234z";
        house.Tables.PresetWalls[guest.Uid] = new(["1111p 258m 369s 1234z", others, others, others], "6z 888m 5z 888s 6z 444p 5z 777s");
        guest.Match(2);
        // Keeps the server time of the first offer, lets it run out, and waits for the next. An
        // answer with the old time is refused and leaves the new question open; the same answer
        // with the new time is taken, and he is then asked for a discard.
        var seen = AwaitOffer();
        house.Loop.Advance(17_000);
        var next = AwaitOffer();
        Assert.Equal((int)Refusal.NothingOffered, Pass(seen));
        Assert.Equal(Ask.OwnTurn, Round.Questions.To(Own)!.Kind);
        Assert.Equal(0, Pass(next));
        Assert.Equal(Ask.Discard, Round.Questions.To(Own)!.Kind);

        long AwaitOffer()
        {
            house.Until(
                () =>
                    house.Tables.RoomWhereSeated(guest.Uid)!.Round is { IsDealt: true } && Round.Questions.To(Own) is { Kind: Ask.OwnTurn },
                60
            );
            // The time of the last message he heard stands for what he has seen. Pass sends it
            // back in ResServerTime.
            return guest.Last(message => message.PushDeskActionPickupInfo) != null ? guest.Heard[^1].ResServerTime : 0;
        }

        int Pass(long seenUntil) =>
            Answer(
                "home.desk.licence_pickup_action_do",
                request =>
                {
                    request.ReqDeskLicencePickupActionDo = new() { LicenceType = (int)Act.Pass };
                    request.ResServerTime = seenUntil;
                }
            );
    }

    /// <summary>Nobody waits for a player who has asked the server to play for him.</summary>
    [Fact]
    public void Auto_play_gives_three_tiles_and_names_a_suit_at_once()
    {
        guest.Match(16);
        house.Until(() => guest.Count(message => message.PushDeskChangeCard) == 1, 60);
        guest.Ask("home.desk.trusteeShip", request => request.ReqDeskTrusteeShip = new() { IsTrust = true });
        // One second is enough here, while an idle player is waited for much longer.
        house.Loop.Advance(1000);
        Assert.Contains(guest.Heard, message => message.PushDeskChangeCardOperate?.Uid == guest.Uid);
        Assert.Equal(3, guest.Snapshot().DeskInfo.ChangeCardInfo.ActualSids.Count);
        house.Until(() => guest.Count(message => message.PushDeskShortCard) == 1, 30);
        // The suit is named within a second too, and only once.
        house.Loop.Advance(1000);
        Assert.Equal(1, guest.Count(message => message.ResDeskShortCard));
    }

    [Fact]
    public void A_player_who_leaves_can_come_back_to_his_round()
    {
        guest.Match(2);
        house.Until(() => house.Tables.RoomWhereSeated(guest.Uid)!.Round is { IsDealt: true }, 60);
        guest.Ask("stage.home.exit", request => request.ReqStageHomeExit = new());
        Assert.Equal(7, guest.Last(message => message.ResStageHomeExit).PlayerInfo.Status);
        // He has left, but his seat is kept with status 7 while the round goes on, and he hears
        // nothing more of it.
        Assert.Equal(7, house.Tables.SeatOf(guest.Uid)!.Value.Status);
        var heard = guest.Heard.Count;
        house.Loop.Advance(5000);
        Assert.Equal(heard, guest.Heard.Count);

        var table = guest.Snapshot();
        // Asking for the snapshot brings him back: it shows the hand that the server has played on
        // with, and his status is 5 again.
        Assert.Equal(Own.Hand.Count, table.HandCardInfo[guest.Uid].HandCardMap.Count);
        Assert.Equal(5, house.Tables.SeatOf(guest.Uid)!.Value.Status);

        guest.Ask("stage.home.exit", request => request.ReqStageHomeExit = new());
        // After leaving a second time he stays away, and the seat is freed at last.
        house.Until(() => house.Tables.SeatOf(guest.Uid) is null, 1200);
    }

    [Fact]
    public void Rooms_take_only_players_whose_purse_fits()
    {
        int Match(int serverId) => Answer("stage.home.match", request => request.ReqHomeMatch = new() { ServerId = serverId });
        // The order matters, since the windfall changes the purse. Server 7 is unknown; level 6
        // asks for more than he has; after the windfall level 1 finds him too rich, and level 6
        // takes him.
        Assert.Equal(1101, Match(7));
        Assert.Equal(2402, Match(House.Room(2, level: 6).ServerId));
        house.Settle(Currency.Coin, new Dictionary<long, long> { [guest.Uid] = 1_000_000_000 }, "windfall");
        Assert.Equal(2401, Match(House.Room(2, level: 1).ServerId));
        Assert.Equal(0, Match(House.Room(2, level: 6).ServerId));
        // He leaves while he still waits for a table, so the answer names no room and he keeps no
        // seat.
        guest.Ask("stage.home.exit_match", request => request.ReqStageHomeExit = new());
        Assert.Equal(0, guest.Last(message => message.ResStageHomeExit).HomeId);
        Assert.Null(house.Tables.SeatOf(guest.Uid));
    }

    [Fact]
    public void People_who_come_together_sit_together()
    {
        guest.Match(2);
        // Both ask without any time passing between them, so they wait together and must be sent
        // to the same room.
        var other = house.Welcome(178_370);
        other.Match(2);
        house.Until(() => guest.Count(message => message.PushStageHomeGo) == 1, 30);
        Assert.Contains(other.Uid, guest.Last(message => message.PushStageHomeGo).HomeInfo.JoinPlayerMap.Keys);
    }
}
