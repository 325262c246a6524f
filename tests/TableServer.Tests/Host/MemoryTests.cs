/*
 * Tests logins, sockets and the test controls on a server without ports. Ask and SignIn go through
 * the HTTP side; Connect opens a socket for a login and collects what it receives. Messages are
 * handled only when desk.Loop advances, so Say does that after each one and a reply can be checked
 * straight away. The desk has a player of its own, while the identities passed to SignIn create
 * others beside him.
 */
using System.Text.Json.Nodes;
using Google.Protobuf;
using Lumora.TableServer.Gate;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>The server without ports, on a loop that a test advances: the same answers, always in the same order.</summary>
public sealed class MemoryTests : IAsyncLifetime
{
    readonly Desk desk = new();

    GameServer Server => desk.Server;

    public Task InitializeAsync() => Task.CompletedTask;

    public async Task DisposeAsync() => await desk.DisposeAsync();

    JsonNode Ask(string pathAndQuery) => desk.Raw(pathAndQuery);

    JsonNode SignIn(string identity) => Ask($"login/game-login?&_t=22&code={identity}")["data"]!;

    (Connection Connection, List<PbMessage> Received) Connect(JsonNode login, string? secret = null, int endpoint = 0)
    {
        var address = (string)Ask("server/ios-info")["data"]!["gameServers"]![endpoint]!["addr"]!;
        var received = new List<PbMessage>();
        var connection = Server.Connect(
            address,
            frame => received.Add(PbMessage.Parser.ParseFrom(frame)),
            (_, _) => received.Add(new PbMessage { ReqCmd = "closed" })
        )!;
        var uid = (long)login["userInfo"]!["uid"]!;
        Say(
            connection,
            new PbMessage
            {
                ReqCmd = "gate.gate.login",
                ApiGateLogin = new()
                {
                    ValidInfo = secret ?? (string)login["socketSecret"]!,
                    Uid = uid,
                    UserType = 1,
                },
            }
        );
        return (connection, received);
    }

    void Say(Connection connection, PbMessage message)
    {
        connection.Receive(message.ToByteArray());
        desk.Loop.Advance();
    }

    [Fact]
    public void A_request_counts_for_the_player_of_its_socket()
    {
        var (connection, received) = Connect(SignIn("first-identity"));
        var other = (long)SignIn("second-identity")["userInfo"]!["uid"]!;
        // The message names another player's uid. The server has to go by the uid of the login on
        // this socket, or one player could read and act for another.
        Say(connection, new PbMessage { ReqCmd = "stage.player.info", ReqUid = other });
        Assert.NotEqual(other, received[^1].PushStageGlobalInfo.PlayerInfo.Uid);
    }

    [Theory]
    [InlineData("")]
    [InlineData("guessed")]
    [InlineData("the session")]
    [InlineData("another player's")]
    public void A_wrong_socket_secret_is_refused(string secret)
    {
        var login = SignIn("first-identity");
        // The last two rows are placeholders, because real secrets exist only after a sign-in.
        // They show that the HTTP session does not open the socket and that a valid secret works
        // only for its own uid.
        var wrong = secret switch
        {
            "the session" => (string)login["session"]!,
            "another player's" => (string)SignIn("second-identity")["socketSecret"]!,
            _ => secret,
        };
        var (connection, received) = Connect(login, wrong);
        Assert.Equal(13, received.Single().ResCode);
        // After the refusal a further request must get no reply, so the list still holds the one
        // message with code 13.
        Say(connection, new PbMessage { ReqCmd = "stage.player.info" });
        Assert.Single(received);
    }

    [Fact]
    public void A_later_login_takes_the_place_of_the_older_one()
    {
        var login = SignIn("first-identity");
        var (_, older) = Connect(login);
        // The second endpoint is used to show that the older connection is found across endpoints.
        // The kick names server 2, which is the endpoint at index 1.
        var (_, newer) = Connect(login, endpoint: 1);
        Assert.Equal(2, older[^1].PushGateKickUser.NewServerId);
        Assert.Equal([0, 1], Server.Endpoints.Normal.Select(endpoint => endpoint.Players));
        // The older socket gets the kick first and is closed within the next second, so the client
        // can read the reason. The newer one has received only the reply to its login.
        desk.Loop.Advance(1000);
        Assert.Equal("closed", older[^1].ReqCmd);
        Assert.Single(newer);
    }

    /// <summary>
    /// An unknown path gives 1, and a login that is missing, invalid or made up gives 13. The last
    /// row imitates the form of a session with a real-looking uid and a far-off number, which must
    /// not be enough.
    /// </summary>
    [Theory]
    [InlineData("vmr/nobody/knows?&uid=1", 1)]
    [InlineData("vmr/user/profile?", 13)]
    [InlineData("vmr/user/profile?&uid=178360&session=1x2x3", 13)]
    [InlineData("login/game-login?&_t=22&code=short", 13)]
    [InlineData("login/game-login?&_t=99&code=0123456789", 13)]
    [InlineData("login/game-session-login?&code=178360|x|9999999999|1", 13)]
    public void Requests_that_cannot_be_served_are_refused_at_once(string request, int code) =>
        Assert.Equal(code, (int)Ask(request)["code"]!);

    [Fact]
    public void A_session_opens_only_its_own_players_record()
    {
        var (first, second) = (SignIn("first-identity"), SignIn("second-identity"));
        Assert.Equal(0, (int)Ask($"vmr/user/profile?&uid={first["userInfo"]!["uid"]}&session={first["session"]}")["code"]!);
        // The session is valid, but it belongs to the first player, so naming the second one's uid
        // with it is refused.
        Assert.Equal(13, (int)Ask($"vmr/user/profile?&uid={second["userInfo"]!["uid"]}&session={first["session"]}")["code"]!);
    }

    [Fact]
    public void Levers_bring_trouble_on_demand()
    {
        var login = SignIn("first-identity");
        var uid = (long)login["userInfo"]!["uid"]!;
        var (_, received) = Connect(login);

        // The three controls act in the order of the calls. received[0] is the reply to the login,
        // so their messages are expected at 1, 2 and 3.
        Server.TestControls!.SetBalance(uid, Currency.Coin, 77);
        Server.TestControls.Push(uid, """{ "ResCode": 2502 }""");
        Server.TestControls.Configure("tips_config", [new JsonObject { ["id"] = 1 }]);
        desk.Loop.Advance();
        Assert.Equal((77, 30_000_000), (received[1].PushStagePlayerInfoChange.Coin, received[1].PushStagePlayerInfoChange.Bean));
        Assert.Equal(2502, received[2].ResCode);
        Assert.Equal("""[{"id":1}]""", received[3].PushStageConfigChange.ConfigList.Single().Data);

        // The fault is spent on the first request, while the delay holds for both. Nothing may
        // arrive after 2999 ms; one more millisecond brings both answers, 9 and then 0.
        Server.TestControls.Fail("server/ios-info", PathFault.Refused, times: 1, code: 9);
        Server.TestControls.Delay("server/ios-info", 3000);
        var answers = new List<int>();
        for (var i = 0; i < 2; i++)
            Server.Ask("server/ios-info", answer => answers.Add((int)JsonNode.Parse(answer.Text)!["code"]!));
        desk.Loop.Advance(2999);
        Assert.Empty(answers);
        desk.Loop.Advance(1);
        Assert.Equal([9, 0], answers);

        Server.TestControls.Close(uid);
        desk.Loop.Advance();
        Assert.Equal("closed", received[^1].ReqCmd);
    }

    [Fact]
    public void A_test_sees_what_was_asked_and_which_events_were_logged()
    {
        desk.Raw("statistic/event", """[{"event":"30594"}]""");
        desk.Ask("vmr/user/profile");
        Assert.Equal("""[{"event":"30594"}]""", Server.TestControls!.Events.Single());
        // HTTP paths and socket commands share one list in the order of their arrival, and queries
        // are left out. The first two entries stem from the login of the desk's own player.
        Assert.Equal(["login/game-login", "gate.gate.login", "statistic/event", "vmr/user/profile"], Server.TestControls.Transcript);
    }

    [Fact]
    public void An_incomplete_recording_cannot_be_read()
    {
        for (var i = 0; i < Recording.Limit; i++)
            desk.Raw("statistic/event", "[]");
        // A recording that is exactly full can still be read. One entry more makes the getter
        // throw, so that a test cannot draw conclusions from a list with something missing.
        Assert.Equal(Recording.Limit, Server.TestControls!.Events.Count);
        desk.Raw("statistic/event", "[]");
        Assert.Throws<InvalidOperationException>(() => Server.TestControls.Events);
    }

    [Fact]
    public void Scripts_pull_levers_by_name_and_hear_what_is_wrong()
    {
        // The script names no player, and the change goes to the desk's own, as desk.Coins shows.
        Server.TestControls!.Pull(
            new JsonObject
            {
                ["lever"] = "balance",
                ["currency"] = "coin",
                ["amount"] = 5,
            }
        );
        desk.Loop.Advance();
        Assert.Equal(5, desk.Coins);
        // The message for an unknown fault has to list the permitted ones, such as Silent, and the
        // message for a missing field has to name that field. The author of a script sees nothing
        // else of the error.
        Assert.Contains(
            "Silent",
            Assert
                .Throws<ArgumentException>(() =>
                    Server.TestControls.Pull(
                        new JsonObject
                        {
                            ["lever"] = "fail",
                            ["path"] = "x",
                            ["fault"] = "odd",
                        }
                    )
                )
                .Message
        );
        Assert.Contains(
            "\"path\"",
            Assert.Throws<ArgumentException>(() => Server.TestControls.Pull(new JsonObject { ["lever"] = "delay" })).Message
        );
    }

    [Fact]
    public void A_script_lays_the_wall_of_the_next_round()
    {
        desk.Coins = 20_000;
        // The first hand is a complete one of 14 tiles: 123, 456 and 789 in p, 234 and a pair of 9
        // in s. The second fixes only two tiles.
        Server.TestControls!.Pull(JsonNode.Parse("""{ "lever": "deal", "hands": ["123456789p 99234s", "19m"] }""")!.AsObject());
        desk.Say(
            new PbMessage
            {
                ReqCmd = "stage.home.match",
                ReqHomeMatch = new() { ServerId = 11401 },
            }
        );
        // Gives the match time to fill its seats and deal.
        desk.Loop.Advance(20_000);
        var heard = desk.Take();
        // In the expected ids, p tiles have 1 as the tens digit and s tiles 2, with the rank as
        // the units: 9s is 29. Both sides are sorted, as the order within the hand does not
        // matter.
        Assert.Equal(
            [11, 12, 13, 14, 15, 16, 17, 18, 19, 22, 23, 24, 29, 29],
            heard
                .Single(message => message.ResHomeHomePlay is not null)
                .ResHomeHomePlay.HandCardInfo[desk.Uid]
                .HandCardMap.Values.Select(tile => tile.Cid)
                .Order()
        );
        Assert.Contains(heard, message => message.PushDeskActionPickupInfo?.ActionMap.ContainsKey(8) == true);
    }

    [Fact]
    public void A_script_sits_the_player_down()
    {
        Server.TestControls!.Pull(new JsonObject { ["lever"] = "seat", ["room"] = 11601 });
        // Being seated takes some time on the loop; the message about the room is looked for only
        // after that.
        desk.Loop.Advance(4000);
        Assert.Equal(11601, desk.Take().Single(message => message.PushStageGlobalInfo is not null).PushStageGlobalInfo.HomeInfo.ServerId);
    }

    [Fact]
    public void A_connection_that_says_nothing_is_closed_and_one_that_ticks_stays()
    {
        var (silent, silentReceived) = Connect(SignIn("first-identity"));
        var (ticking, tickingReceived) = Connect(SignIn("second-identity"));
        // Both connections live through the same 30 seconds and differ only in the ticks, so the
        // closing must be due to the silence.
        for (var i = 0; i < 3; i++)
        {
            desk.Loop.Advance(10_000);
            Say(ticking, new PbMessage { ReqCmd = "gate.gate.tick", ReqGateTick = new() });
        }
        Assert.Equal("closed", silentReceived[^1].ReqCmd);
        Assert.NotNull(tickingReceived[^1].ResGateTick);
    }

    [Theory]
    [InlineData(6, false)]
    [InlineData(8, true)]
    public void A_connection_ends_with_its_login_so_that_the_client_renews_it(int days, bool ends)
    {
        var (connection, received) = Connect(SignIn("first-identity"));
        // Jumps past or not quite to the end of the login, which lies between 6 and 8 days.
        desk.Loop.SetClock(desk.Loop.Now + days * 86_400_000L);
        for (var i = 0; i < 4; i++)
        {
            // The ticks go on, so that silence cannot be what closes the connection.
            Say(connection, new PbMessage { ReqCmd = "gate.gate.tick", ReqGateTick = new() });
            desk.Loop.Advance(10_000);
        }
        Assert.Equal(ends, received[^1].ReqCmd == "closed");
    }

    [Fact]
    public void A_broken_frame_ends_only_its_own_connection()
    {
        var (connection, received) = Connect(SignIn("first-identity"));
        // In protobuf a set high bit announces a further byte, so these three bytes end in the
        // middle of a number and cannot be parsed.
        connection.Receive([0xff, 0xff, 0xff]);
        desk.Loop.Advance();
        Assert.Equal("closed", received[^1].ReqCmd);
        // The failure must stay with the connection: the server goes on answering others.
        Assert.Equal(0, (int)Ask("server/ios-info")["code"]!);
    }
}
