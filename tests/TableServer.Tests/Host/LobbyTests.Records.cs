/*
 * Finished rounds are mostly written straight into the server's history and then read back through
 * socket messages and HTTP paths, as a client would ask for them. The tests cover who may see a
 * match, how its rounds add up, how battle numbers grow and what a stranger learns from a profile.
 * Times are stored in milliseconds, while the HTTP queries take seconds.
 */
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>Match records, their details and replays.</summary>
public sealed partial class LobbyTests
{
    /// <summary>
    /// A stranger sees the match if its player shows his records, and does not if he hides them.
    /// Someone who took part sees it even when it is hidden.
    /// </summary>
    [Theory]
    [InlineData(false, 1, true), InlineData(false, 0, false), InlineData(true, 0, true)]
    public void A_hidden_match_is_served_to_its_players_alone(bool tookPart, int shown, bool served)
    {
        // Another code signs in a second account. Raw does not replace the desk's own login, so
        // the requests below still come from the first player.
        var other = (long)desk.Raw("login/game-login?&_t=22&code=fedcba9876543210")["data"]!["userInfo"]!["uid"]!;
        desk.Server.Accounts.InTransaction(() => desk.Server.Accounts.SetNote(other, "seeMyRecord", shown));
        var (battle, now) = (desk.Server.History.NewBattle(), desk.Loop.Now);
        // When the desk's player did not take part, an invented uid fills his seat, so the match
        // has two players in either case.
        PlayedSeat[] seats = [new(other, 6, false), new(tookPart ? desk.Uid : 100_001, -6, false)];
        // Both byte arrays have content, so an empty answer below means that the match was
        // withheld and not that there was nothing to send.
        desk.Server.History.Write(new PlayedRound(battle, 1, 123456, 2, 2, 21002, other, now, now, "{}", "[]", seats, [8, 1], [8, 2]));

        var rounds = desk.Say(
            new()
            {
                ReqCmd = "stage.player.friend_room_record_splite",
                ReqStageFriendRoomRecordSplit = new() { BattleId = (int)battle },
            }
        );
        var replay = desk.Say(
            new()
            {
                ReqCmd = "stage.player.replay",
                ReqStageFriendRoomReplay = new() { BattleId = battle, PlayCode = 1 },
            }
        );
        // A target of 0 asks for the player's own record; as a stranger he has to name the other
        // player.
        var coins = desk.Say(
            new()
            {
                ReqCmd = "stage.player.Coin_record",
                ReqStageGoldRoomRecord = new()
                {
                    BattleId = (int)battle,
                    TimeStamp = now,
                    TargetUid = tookPart ? 0 : other,
                },
            }
        );
        Assert.Equal(served, rounds.ResStageFriendRoomRecordSplit.FriendRoomRecordSplit.UserPointList.Count > 0);
        Assert.Equal(served, replay.ResStageFriendRoomReplay.ReplayData.Length > 0);
        Assert.Equal(served, coins.ResStageGoldRoomRecord.RecordData.Length > 0);
        // A refused replay shows itself by the missing url.
        Assert.Equal(served, desk.Ask("record/replay", $"&startTime={now / 1000}&homeId=123456")["url"] != null);
    }

    [Fact]
    public void Who_has_left_a_friend_match_learns_whether_it_waits_for_him_and_his_points()
    {
        var (battle, now) = (desk.Server.History.NewBattle(), desk.Loop.Now);
        foreach (var (round, points) in ((int, int)[])[(1, 6), (2, -2)])
        {
            PlayedSeat[] seats = [new(desk.Uid, points, false), new(100_001, -points, false)];
            desk.Server.History.Write(new(battle, round, 123456, 2, 2, 21002, desk.Uid, now, now, "{}", "[]", seats, [], []));
        }
        // Room 123456 exists in the history alone, so nothing waits for him there, and his points
        // are 6 - 2 = 4.
        Assert.Equal("""{"waits":false,"points":4}""", Left(123456));
        var created = new Req_Stage_HomeCreate
        {
            HomeType = 2,
            Category = 2,
            BasicRule = new() { RoundNum = 4, PlayerNum = 2 },
        };
        var room = desk.Say(new() { ReqCmd = "stage.home.create", ReqStageHomeCreate = created }).ResStageHomeCreate.HomeInfo.HomeId;
        // The room was just created and no round has been played in it, so it waits for him and
        // his points are null, not 0.
        Assert.Equal("""{"waits":true,"points":null}""", Left(room));

        string Left(int home) => desk.Ask("vmr/friend/left-match", $"&room={home}")["data"]!.ToJsonString();
    }

    [Fact]
    public void The_numbers_of_matches_fit_the_protocol_whatever_the_clock_shows()
    {
        var today = desk.Loop.Now;
        var before = desk.Server.History.NewBattle();
        // A number made while the clock is far ahead must not stop later ones from rising once the
        // clock is set back.
        desk.Loop.SetClock(new DateTimeOffset(2040, 1, 1, 0, 0, 0, default).ToUnixTimeMilliseconds());
        var ahead = desk.Server.History.NewBattle();
        desk.Loop.SetClock(today);
        var after = desk.Server.History.NewBattle();
        // The upper limit matters because several requests carry the battle number as an int.
        Assert.True(before < ahead && ahead < after && after < int.MaxValue, $"{before} {ahead} {after}");
    }

    [Fact]
    public void Played_matches_can_be_listed_looked_into_and_played_back()
    {
        // The match goes on over midnight, and belongs to the day on which it ends.
        desk.Loop.SetClock(LocalDay.EndOf(desk.Loop.Now) * 1000 - 25_000);
        var battle = desk.Server.History.NewBattle();
        for (var round = 1; round <= 2; round++)
        {
            // The clock started 25 seconds before the end of the day. Round 1 therefore ends 5
            // seconds before midnight and round 2 ends 15 seconds after it.
            desk.Loop.Advance(20_000);
            desk.Server.History.Write(
                new PlayedRound(
                    battle,
                    round,
                    123456,
                    2,
                    2,
                    21002,
                    desk.Uid,
                    desk.Loop.Now - 15_000,
                    desk.Loop.Now,
                    """{"roundNum":4}""",
                    "[]",
                    [new PlayedSeat(desk.Uid, 6, true, 8, 7, [35], 14, "{}"), new PlayedSeat(100_001, -6, false)],
                    [8, 1],
                    []
                )
            );
        }
        var page = desk.Say(
            new PbMessage
            {
                ReqCmd = "stage.player.friend_room_record_new",
                ReqStageFriendRoomRecord = new() { Count = 12, Days = 1 },
            }
        ).ResStageFriendRoomRecord;
        var match = Assert.Single(page.FriendRoomRecord);
        // The points are 6 + 6 = 12, two rounds were played, and the 4 comes from roundNum in the
        // stored rules.
        Assert.Equal((12, 2, 4), (page.TotalPoint, match.Round, match.TotalRound));
        // Days = 1 found the match under today, so 2 looks at yesterday and finds nothing,
        // although round 1 ended then. The extreme values must not overflow: the largest finds
        // nothing, and the smallest finds the same match as 1.
        foreach (var (days, count) in new[] { (2, 0), (int.MaxValue, 0), (int.MinValue, 1) })
            Assert.Equal(
                count,
                desk.Say(
                    new PbMessage
                    {
                        ReqCmd = "stage.player.friend_room_record_new",
                        ReqStageFriendRoomRecord = new() { Count = 12, Days = days },
                    }
                ).ResStageFriendRoomRecord.FriendRoomRecord.Count
            );
        var rounds = desk.Say(
            new PbMessage
            {
                ReqCmd = "stage.player.friend_room_record_splite",
                ReqStageFriendRoomRecordSplit = new() { BattleId = match.BattleId, ReqType = 1 },
            }
        ).ResStageFriendRoomRecordSplit;
        Assert.Equal((1, 2), (rounds.ReqType, rounds.FriendRoomRecordSplit.UserPointList.Count));
        // PlayCode is the round's number within the match, and the bytes must come back just as
        // they were written.
        Assert.Equal(
            [8, 1],
            desk.Say(
                    new PbMessage
                    {
                        ReqCmd = "stage.player.replay",
                        ReqStageFriendRoomReplay = new() { BattleId = match.BattleId, PlayCode = 2 },
                    }
                )
                .ResStageFriendRoomReplay.ReplayData.ToByteArray()
        );

        // The start time found by the search is passed on to the replay request, which identifies
        // the match by that time and the room.
        var old = desk.Ask("record/search", $"&timeStart=0&timeEnd={desk.Loop.Now / 1000}")["records"]![0]!;
        var url = (string)desk.Ask("record/replay", $"&startTime={old["StartTime"]}&homeId=123456")["url"]!;
        ReadOnlyMemory<byte> file = default;
        // Ask expects a path, so whatever precedes "records" in the url is cut off. The content
        // arrives when the loop advances.
        desk.Server.Ask(url[url.IndexOf("records", StringComparison.Ordinal)..], answer => file = answer.Content);
        desk.Loop.Advance();
        // The downloaded file joins the whole match, one entry for each of the two rounds, unlike
        // the socket replay, which returns a single round.
        Assert.Equal(2, BattleReplay.Parser.ParseFrom(file.ToArray()).RoundReplay.Count);

        var figures = desk.Ask("vmr/score/score-info", $"&scoreUid={desk.Uid}&deskType=2")["data"]!;
        // Both rounds were won with the same hand, so the largest fan is the 8 given to the seat,
        // and the text begins with that seat's 8 and 7.
        Assert.Equal(
            (2, 2, 8, "8,7,清一色"),
            (
                (int)figures["scoreInfo"]![0]!["roundCount"]!,
                (int)figures["scoreInfo"]![0]!["winCount"]!,
                (int)figures["scoreInfo"]![0]!["maxFan"]!,
                (string?)figures["bigWinInfo"]
            )
        );
    }

    [Fact]
    public void Another_players_profile_names_him_and_not_his_money()
    {
        var other = (long)desk.Raw("login/game-login?&_t=22&code=fedcba9876543210")["data"]!["userInfo"]!["uid"]!;
        var shown = desk.Ask("vmr/score/score-info", $"&scoreUid={other}")["data"]!["userInfo"]!.AsObject();
        // The list is compared whole and in order, so any field added to a stranger's profile,
        // such as a balance, fails here.
        Assert.Equal(["uid", "nickname", "avtarUrl", "sex", "gender"], shown.Select(entry => entry.Key));
        Assert.Equal(other, (long)shown["uid"]!);
    }
}
