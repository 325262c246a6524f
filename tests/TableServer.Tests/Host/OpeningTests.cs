/*
 * Runs a real server with its owner signed in, opens it on loopback addresses, and checks what
 * friends and strangers can and cannot do there. The test framework makes a new instance for each
 * test case and awaits InitializeAsync first, so no server, account or room is shared between
 * cases. Callers use different 127.0.0.x addresses, because several limits go by the address from
 * which somebody comes. Most tests open the server at the first of the ports from FreePorts, let
 * OpenRoom create a room over the owner's line where they need one, and try to enter it with
 * Joins.
 */
using System.Diagnostics;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Lumora.Rounds;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>A private server that is opened to friends, and closed again, while its owner plays.</summary>
public sealed class OpeningTests : IAsyncLifetime
{
    /// <summary>
    /// These three are null until InitializeAsync has run, which comes before the body of a test.
    /// </summary>
    GameServer server = null!;
    Caller home = null!;
    Line owner = null!;

    public async Task InitializeAsync()
    {
        server = await GameServer.Start(new());
        home = new(server.BaseAddress, "127.0.0.1");
        owner = await home.Connect(await home.SignIn("the-owner-of-this-server"));
        // Waiting for the login's answer makes sure that the server knows the owner before a test
        // begins.
        await owner.Read(message => message.ResGateLogin);
    }

    /// <summary>
    /// The owner's line and caller go before the server, so that they do not see it vanish.
    /// </summary>
    public async Task DisposeAsync()
    {
        owner.Dispose();
        home.Dispose();
        await server.DisposeAsync();
    }

    /// <summary>
    /// Both rounds use the same place, so the second Open also shows that Close has given the ports
    /// back. The owner's line is made before the first round and has to outlast both.
    /// </summary>
    [Fact]
    public async Task Friends_come_and_go_while_the_owner_stays()
    {
        // The owner's address is noted here, because opening must add an address and leave this
        // one as it was.
        var (ownAddress, ownData) = (server.BaseAddress, (await home.SignIn("the-owner-of-this-server")).Data);
        Assert.Null(server.OpenAddress);
        var place = new IPEndPoint(IPAddress.Parse("127.0.0.2"), FreePorts());
        for (var time = 1; time <= 2; time++)
        {
            await server.Open(place);
            Assert.Equal((ownAddress, new Uri($"http://{place}/server1/")), (server.BaseAddress, server.OpenAddress));
            using var friend = new Caller(server.OpenAddress!, "127.0.0.3");
            var guest = await friend.SignIn("a-friend-from-the-network");
            // The friend signs in with the same code in both rounds and must get the same account,
            // one above the owner's, instead of a new one after each opening.
            Assert.Equal((long)ownData["userInfo"]!["uid"]! + 1, guest.Uid);
            Assert.Equal((string?)ownData["userInfo"]!["nickname"], (string?)guest.Data["host"]);
            using var line = await friend.Connect(guest);
            await line.Read(message => message.ResGateLogin);

            await server.Close();
            Assert.False(server.IsOpen);
            // How a line breaks is left open, so any exception will do. For the web request it has
            // to be exactly an HttpRequestException.
            await Assert.ThrowsAnyAsync<Exception>(() => line.Read(message => message.ResHomeReload));
            await Assert.ThrowsAsync<HttpRequestException>(() => friend.Get("server/ios-info"));
            await owner.Send(new() { ReqCmd = "gate.gate.tick" });
            await owner.Read(message => message.ResGateTick);
        }
    }

    /// <summary>Whoever is in the network can come in, with a program of his own.</summary>
    [Fact]
    public async Task A_guest_gets_a_friend_room_and_nothing_else_of_the_owners()
    {
        await server.Open(new(IPAddress.Parse("127.0.0.2"), FreePorts()));
        // The owner signs in once more for his uid, at which several of the requests below are
        // aimed.
        var host = await home.SignIn("the-owner-of-this-server");
        using var caller = new Caller(server.OpenAddress!, "127.0.0.3");
        var stranger = await caller.SignIn("a-stranger-in-the-network");
        using var line = await caller.Connect(stranger);
        await line.Read(message => message.ResGateLogin);

        foreach (
            var request in new PbMessage[]
            {
                new()
                {
                    // Each request goes out alone and its refusal is awaited before the next, so
                    // that a refusal cannot be credited to the wrong one. The same path is asked
                    // with and without a leading slash, since both spellings have to be refused.
                    ReqCmd = "stage.home.match",
                    ReqHomeMatch = new() { ServerId = 10101 },
                },
                new()
                {
                    ReqCmd = "stage.home.round_ok",
                    ReqDeskRoundCloseSettle = new() { ServerId = 10101 },
                },
                new()
                {
                    ReqCmd = "stage.home.start_level",
                    ReqStartLevel = new() { Level = 1 },
                },
                new()
                {
                    ReqCmd = "stage.home.create",
                    ReqStageHomeCreate = new() { HomeType = 2, Category = 2 },
                },
                new()
                {
                    ReqCmd = "stage.player.Coin_record",
                    ReqStageGoldRoomRecord = new() { TargetUid = host.Uid },
                },
                new()
                {
                    ReqCmd = "stage.player.exchange_more_item",
                    ReqExchangeMoreItem = new() { Id = 1 },
                },
                // He downloads them.
                new()
                {
                    ReqCmd = "stage.player.http_request",
                    ReqHttpRequest = new() { Cmd = "vmr/config/get", Param = "name=home_config" },
                },
                new()
                {
                    ReqCmd = "stage.player.http_request",
                    ReqHttpRequest = new() { Cmd = "/vmr/config/get", Param = "name=home_config" },
                },
                new()
                {
                    ReqCmd = "home.home.record_info",
                    ReqHomeUserRecordInfo = new() { TargetUid = host.Uid },
                },
            }
        )
        {
            await line.Send(request);
            Assert.NotEqual(0, await Refusal());
        }
        // A refusal code alone would not show that nothing happened, so the stranger must not be
        // seated anywhere either.
        Assert.Null(server.Tables.RoomWhereSeated(stranger.Uid));

        // Each path contains a question mark, even the one without parameters: the query is
        // appended with "&", and Split below needs a second part, which is empty for
        // "vmr/relief/free-coin?".
        string[] closed =
        [
            "vmr/shop/coin-exchange?id=1",
            "vmr/relief/free-coin?",
            "vmr/user/user-info-list?uids=" + host.Uid,
            "vmr/score/score-info?scoreUid=" + host.Uid,
        ];
        foreach (var path in closed)
        {
            Assert.NotEqual(0, (int)(await caller.Get($"{path}&{stranger.Query}"))["code"]!);
            // The same path goes through the game's line as well, cut at the question mark into
            // Cmd and Param, so that this way round the web entrance is shut too.
            await line.Send(
                new()
                {
                    ReqCmd = "stage.player.http_request",
                    ReqHttpRequest = new() { Cmd = path.Split('?')[0], Param = path.Split('?')[1] },
                }
            );
            // The answer is JSON inside a message and is searched as text: a success would contain
            // "code":0.
            Assert.DoesNotContain("\"code\":0", (await line.Read(message => message.ResHttpRequest)).JsonData, StringComparison.Ordinal);
        }

        // At the owner's table he is a friend, who sees with whom he plays.
        var create = new PbMessage
        {
            ReqCmd = "stage.home.create",
            ReqStageHomeCreate = new() { HomeType = 2, Category = 2 },
        };
        // This is the very request that was refused to the stranger above; from the owner it makes
        // a room.
        await owner.Send(create);
        var number = (await owner.Read(message => message.ResStageHomeCreate)).HomeInfo.HomeId;
        await line.Send(
            new()
            {
                ReqCmd = "stage.home.join",
                ReqStageHomeJoin = new() { HomeId = number },
            }
        );
        await line.Read(message => message.ResStageHomeJoin);
        // The last path, the score of the owner, was refused a moment ago. It is answered with
        // code 0 now that both sit in the same room.
        Assert.Equal(0, (int)(await caller.Get($"{closed[^1]}&{stranger.Query}"))["code"]!);

        // Reads past messages whose code is 0 and returns the first other code. A request that is
        // accepted therefore never makes it return.
        async Task<int> Refusal()
        {
            while (true)
                if ((await line.Read()).ResCode is not 0 and var code)
                    return code;
        }
    }

    /// <summary>
    /// The club for everybody is open from the start through Serve, with a port that the system
    /// picks, while the friend's game has to be opened first. Both have the same patch in their
    /// folder, so the difference in what they offer comes from the way they are opened.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Updates_come_from_a_server_for_everybody_and_not_from_a_friends_game(bool isForEverybody)
    {
        var data = Directory.CreateTempSubdirectory("lumora-updates");
        // The file's name is the version that is offered, here "7".
        File.WriteAllText(Path.Combine(data.CreateSubdirectory("patches").FullName, "7"), "a patch");
        await using (
            var club = await GameServer.Start(
                new() { DataFolder = data.FullName, Serve = isForEverybody ? new(IPAddress.Loopback, 0) : null }
            )
        )
        {
            if (!isForEverybody)
                await club.Open(new(IPAddress.Parse("127.0.0.2"), FreePorts()));
            using var player = new Caller(club.OpenAddress!, "127.0.0.3");
            using var web = new HttpClient();
            var offer = (await player.Get("server/ios-info"))["data"]!["fvinfo"];
            Assert.Equal(isForEverybody ? "7" : null, (string?)offer?["fVersion"]);
            if (offer != null)
                Assert.Equal("a patch", await web.GetStringAsync((string)offer["abUrl"]!));
            // GetStringAsync throws on a failure status, so the bundle's address has to answer in
            // both cases; what differs is the content.
            var bundle = await web.GetStringAsync(new Uri(club.OpenAddress!, "bundles/hall_res"));
            Assert.Equal(isForEverybody, bundle.StartsWith("LUMORA BUNDLE", StringComparison.Ordinal));
        }
        data.Delete(recursive: true);
    }

    /// <summary>
    /// The strangers connect and send nothing, 100 more of them than MostConnections. A friend who
    /// is already in, one who comes later and the owner must all still be served.
    /// </summary>
    [Fact]
    public async Task Strangers_who_take_all_places_keep_nobody_out()
    {
        var place = new IPEndPoint(IPAddress.Parse("127.0.0.2"), FreePorts());
        await server.Open(place);
        using var first = new Caller(server.OpenAddress!, "127.0.0.3");
        using var seat = await first.Connect(await first.SignIn("a-friend-who-is-there"));
        await seat.Read(message => message.ResGateLogin);

        var strangers = new List<Socket>();
        for (var i = 0; i < KestrelHost.MostConnections + 100; i++)
        {
            var stranger = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
            strangers.Add(stranger);
            stranger.Bind(new IPEndPoint(IPAddress.Parse($"127.0.0.{10 + i % 4}"), 0));
            await stranger.ConnectAsync(place);
        }
        using var second = new Caller(server.OpenAddress!, "127.0.0.4");
        foreach (var (caller, code) in new[] { (second, "a-friend-who-comes-later"), (home, "the-owner-of-this-server") })
        {
            using var line = await caller.Connect(await caller.SignIn(code));
            await line.Read(message => message.ResGateLogin);
        }
        await seat.Send(new() { ReqCmd = "gate.gate.tick" });
        await seat.Read(message => message.ResGateTick);
        strangers.ForEach(stranger => stranger.Dispose());
    }

    /// <summary>Each takes the server much work, and the stranger none.</summary>
    [Fact]
    public async Task Strangers_who_only_begin_to_speak_encrypted_keep_nobody_out()
    {
        var place = new IPEndPoint(IPAddress.Parse("127.0.0.2"), FreePorts());
        await server.Open(place);
        // One greeting is made once and sent on all 1000 connections, so the sending side has next
        // to no work.
        var greeting = await BadGuest.Greeting();
        var strangers = new List<Stream>();
        for (var i = 0; i < 1000; i++)
        {
            strangers.Add(await Caller.Open(place, "127.0.0.3"));
            await strangers[^1].WriteAsync(greeting);
        }
        // The friend speaks encrypted as well and comes from another address, so he needs the very
        // work that the strangers try to use up.
        using var friend = new Caller(server.OpenAddress!, "127.0.0.4", encrypts: true);
        using var line = await friend.Connect(await friend.SignIn("a-friend-from-the-network"));
        await line.Read(message => message.ResGateLogin);
        // ToList starts one read for each stranger; without it the count below would begin new
        // reads. A read completes when the server answers or closes in order, while one still
        // waiting or broken off is not counted.
        var answers = strangers.Select(stranger => stranger.ReadAsync(new byte[1]).AsTask()).ToList();
        await Task.Delay(2000);
        // At least one greeting must be answered, or the test would prove nothing, and at most 100
        // of the 1000.
        Assert.InRange(answers.Count(answer => answer.IsCompletedSuccessfully), 1, 100);
        strangers.ForEach(stranger => stranger.Dispose());
    }

    [Fact]
    public async Task Friends_behind_one_address_all_come_in_at_once()
    {
        await server.Open(new(IPAddress.Parse("127.0.0.2"), FreePorts()));
        await Task.WhenAll(Enumerable.Range(0, 100).Select(ComeIn));

        async Task ComeIn(int program)
        {
            using var friend = new Caller(server.OpenAddress!, "127.0.0.3", encrypts: true);
            using var line = await friend.Connect(await friend.SignIn($"one-of-four-friends-{program % 4}"));
            await line.Read(message => message.ResGateLogin);
        }
    }

    /// <summary>A page in the owner's browser can have its own name lead to this computer.</summary>
    [Fact]
    public async Task The_owners_ports_answer_to_no_other_name()
    {
        using var browser = new HttpClient();
        // The request goes to the server's real address in both cases, and only the Host header
        // differs. The server's own name gives 200, the foreign one 421, the status for a
        // misdirected request.
        foreach (var (host, status) in new[] { (server.BaseAddress.Authority, 200), ($"a-page.example:{server.BaseAddress.Port}", 421) })
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(server.BaseAddress, "server/ios-info"));
            request.Headers.Host = host;
            using var answer = await browser.SendAsync(request);
            Assert.Equal(status, (int)answer.StatusCode);
        }
    }

    [Fact]
    public async Task Nobody_finds_a_room_by_trying_numbers_with_ever_new_accounts()
    {
        await server.Open(new(IPAddress.Parse("127.0.0.2"), FreePorts()));
        var room = await OpenRoom();
        for (var account = 0; account <= 10; account++)
            Assert.False(await Joins("127.0.0.3", $"a-stranger-with-many-names-{account}", 999_999));
        Assert.False(await Joins("127.0.0.3", "a-stranger-with-many-names", room));
        Assert.True(await Joins("127.0.0.4", "a-friend-from-the-network", room));
    }

    /// <summary>
    /// The numbers of the hosted rooms are known beforehand, so a stranger could simply name one.
    /// Each of them has to be refused.
    /// </summary>
    [Fact]
    public async Task No_table_with_robots_is_opened_for_a_stranger()
    {
        await server.Open(new(IPAddress.Parse("127.0.0.2"), FreePorts()));
        foreach (var room in Tables.HostedRooms.Keys)
            Assert.False(await Joins("127.0.0.3", "a-stranger-in-the-network", room));
    }

    /// <summary>
    /// The ban has to hold for the address, since a new code gives a new account at no cost.
    /// </summary>
    [Fact]
    public async Task Who_was_sent_away_does_not_come_back_by_another_name()
    {
        await server.Open(new(IPAddress.Parse("127.0.0.2"), FreePorts()));
        var room = await OpenRoom();
        Assert.True(await Joins("127.0.0.3", "somebody-nobody-knows", room));
        // Accounts are numbered upwards and the owner's came first, so the highest uid in the room
        // is the stranger's.
        var stranger = (await owner.Read(message => message.ResStageHomeJoin)).HomeInfo.JoinPlayerMap.Keys.Max();
        await owner.Send(
            new()
            {
                ReqCmd = "stage.home.kick",
                ReqStageKickPlayer = new() { Uid = stranger },
            }
        );
        // The exit has to have reached the owner before the next attempt, or that one might come
        // before the kick.
        await owner.Read(message => message.ResStageHomeExit);
        Assert.False(await Joins("127.0.0.3", "somebody-else", room));
        Assert.True(await Joins("127.0.0.4", "a-friend-from-the-network", room));
    }

    /// <summary>Whether somebody with a program of his own gets into the room.</summary>
    async Task<bool> Joins(string from, string code, int room)
    {
        // Caller and line are disposed on return, so whoever has joined loses his connection but
        // is not signed off from the room by a message.
        using var caller = new Caller(server.OpenAddress!, from);
        using var line = await caller.Connect(await caller.SignIn(code));
        await line.Send(
            new()
            {
                ReqCmd = "stage.home.join",
                ReqStageHomeJoin = new() { HomeId = room },
            }
        );
        // The login's answer may still come first and is skipped. The next message decides: it is
        // the join's answer, or something else, which counts as a refusal.
        while (true)
            if (await line.Read() is { ResGateLogin: null } answer)
                return answer.ResStageHomeJoin != null;
    }

    /// <summary>Each plays over the owner's table for some seconds, and costs a guest nothing.</summary>
    [Fact]
    public async Task A_guest_cannot_cover_the_table_with_blessings()
    {
        await server.Open(new(IPAddress.Parse("127.0.0.2"), FreePorts()));
        var room = await OpenRoom();
        using var caller = new Caller(server.OpenAddress!, "127.0.0.3");
        using var guest = await caller.Connect(await caller.SignIn("a-guest-who-means-well"));
        await guest.Send(
            new()
            {
                ReqCmd = "stage.home.join",
                ReqStageHomeJoin = new() { HomeId = room },
            }
        );
        // These are sent without waiting for answers, as fast as the line takes them.
        for (var i = 0; i < 50; i++)
            await guest.Send(
                new()
                {
                    ReqCmd = "stage.player.shortcut",
                    ReqHomeShortcutText = new()
                    {
                        Type = 5,
                        Id = 607,
                        SendNum = 1,
                    },
                }
            );
        // The guest's tick follows the 50 blessings on the same line, so its answer shows that the
        // server has dealt with them. Only then does the owner's tick go out, to mark the end of
        // what he has to count.
        await guest.Send(new() { ReqCmd = "gate.gate.tick" });
        await guest.Read(message => message.ResGateTick);
        await owner.Send(new() { ReqCmd = "gate.gate.tick" });
        var seen = 0;
        // Reads up to the owner's own tick and counts the blessings on the way. Between 1 and 5 of
        // the 50 may arrive: none at all would mean that the feature is dead.
        while (await owner.Read() is { ResGateTick: null } message)
            seen += message.ResHomeShortcutText == null ? 0 : 1;
        Assert.InRange(seen, 1, 5);
    }

    /// <summary>
    /// Creates a room over the owner's line and returns its number. It needs no open server, but
    /// guests can reach the room only through one.
    /// </summary>
    async Task<int> OpenRoom()
    {
        await owner.Send(
            new()
            {
                ReqCmd = "stage.home.create",
                ReqStageHomeCreate = new() { HomeType = 2, Category = 2 },
            }
        );
        return (await owner.Read(message => message.ResStageHomeCreate)).HomeInfo.HomeId;
    }

    /// <summary>The owner's game runs beside the server.</summary>
    [Fact]
    public async Task Who_is_many_players_asks_no_faster_than_one()
    {
        await server.Open(new(IPAddress.Parse("127.0.0.2"), FreePorts()));
        using var stranger = new Caller(server.OpenAddress!, "127.0.0.3");
        // The watch starts before the first line is made, so the time allowed below covers all the
        // answers counted.
        var (watch, answers) = (Stopwatch.StartNew(), 0);
        var lines = new List<Line>();
        // Five accounts from one address: the limit must hold for them together and not for each.
        for (var i = 0; i < 5; i++)
            lines.Add(await stranger.Connect(await stranger.SignIn($"a-stranger-with-many-names-{i}")));
        // ToList starts the tasks. Nobody awaits them: they loop until their lines are disposed at
        // the end.
        _ = lines.Select(line => Task.Run(() => AskOn(line))).ToList();
        using var caller = new Caller(server.OpenAddress!, "127.0.0.4");
        using var friend = await caller.Connect(await caller.SignIn("a-friend-from-the-network"));
        // A friend at another address gets all his 90 ticks answered in the meantime, so the
        // strangers' limit does not slow him into failure.
        for (var i = 0; i < 90; i++)
        {
            await friend.Send(new() { ReqCmd = "gate.gate.tick" });
            await friend.Read(message => message.ResGateTick);
        }
        await Task.Delay(1000);
        // The strangers together may have 110 answers and 20 more for each second: after 3 seconds
        // at most 170.
        Assert.InRange(answers, 1, 110 + 20 * watch.Elapsed.TotalSeconds);
        lines.ForEach(line => line.Dispose());

        async Task AskOn(Line line)
        {
            while (true)
            {
                await line.Send(new() { ReqCmd = "gate.gate.tick" });
                await line.Read(message => message.ResGateTick);
                // Five tasks raise the same captured variable, so a plain increment could lose
                // some.
                Interlocked.Increment(ref answers);
            }
        }
    }

    /// <summary>Each asks by another name, as through a router or a private network.</summary>
    [Theory]
    [InlineData("127.0.0.2")]
    [InlineData("localhost")]
    public async Task Answers_name_the_address_at_which_they_were_asked(string name)
    {
        await server.Open(new(name == "localhost" ? IPAddress.Loopback : IPAddress.Parse(name), FreePorts()));
        // The port and path stay and only the host changes, so "localhost" leads to the same
        // server by another name.
        var address = new UriBuilder(server.OpenAddress!) { Host = name }.Uri;
        using var friend = new Caller(address, "127.0.0.1");
        var guest = await friend.SignIn("a-friend-from-the-network");
        using var line = await friend.Connect(guest);
        await line.Send(new() { ReqCmd = "stage.player.info" });
        var told = (await line.Read(message => message.PushStageGlobalInfo)).PlayerInfo.AvtarUrl;
        Assert.StartsWith($"{address}pictures/", told, StringComparison.Ordinal);

        // Three answers are joined into one text, so that one search finds a wrong address in any
        // of them.
        var addresses =
            $"{await friend.Get("server/ios-info")}{guest.Data}{await friend.Get($"vmr/config/get?name=cloth_config&{guest.Query}")}";
        Assert.Contains($"{address}pictures/dress-frame-plain.png", addresses, StringComparison.Ordinal);
        Assert.DoesNotContain(server.BaseAddress.Authority, addresses, StringComparison.Ordinal);
        // The owner asks at his private address, which is of no use to friends, so he is told the
        // open one. The friend is told the one at which he asked.
        foreach (var caller in (Caller[])[home, friend])
            Assert.Equal(
                (string?)(await caller.Get("server/share-domain"))["data"]!["domain"],
                caller == home ? server.OpenAddress!.GetLeftPart(UriPartial.Authority) : address.GetLeftPart(UriPartial.Authority)
            );
        // The owner's own way does not depend on the network.
        Assert.DoesNotContain(address.Authority, $"{await home.Get("server/ios-info")}", StringComparison.Ordinal);
    }

    /// <summary>On the way, such a name is written in other letters ("电脑").</summary>
    [Fact]
    public async Task Answers_name_an_address_with_any_letters_as_it_was_written()
    {
        await server.Open(new(IPAddress.Loopback, FreePorts()));
        using var friend = new HttpClient();
        using var request = new HttpRequestMessage(HttpMethod.Get, new Uri(server.OpenAddress!, "server/ios-info"));
        // The connection goes to the loopback address and only the header bears the name. Unlike
        // the owner's port, the opened one accepts a name it does not know, and has to repeat it
        // undecoded.
        request.Headers.Host = $"xn--wnyy6w:{server.OpenAddress!.Port}";
        using var answer = await friend.SendAsync(request);
        Assert.Contains($"http://{request.Headers.Host}/", await answer.Content.ReadAsStringAsync(), StringComparison.Ordinal);
    }

    /// <summary>
    /// An opening that fails must leave nothing behind: the same port is tried twice in vain and
    /// then opened.
    /// </summary>
    [Fact]
    public async Task Ports_in_use_and_test_controls_keep_it_private()
    {
        var port = FreePorts();
        // The last of the four ports is taken and the first three are free, so the server has to
        // refuse the whole opening instead of a part.
        using (var other = new TcpListener(IPAddress.Loopback, port + 3))
        {
            other.Start();
            var refusal = await Assert.ThrowsAsync<IOException>(() => server.Open(new(IPAddress.Loopback, port)));
            Assert.DoesNotContain('\n', refusal.Message);
            Assert.False(server.IsOpen);
        }
        // The system may refuse them for another reason, too.
        await Assert.ThrowsAsync<IOException>(() => server.Open(new(IPAddress.Parse("192.0.2.1"), port)));
        await server.Open(new(IPAddress.Loopback, port));
        // With port 0 no port can be in use, so the refusal here comes from Debug alone.
        await using var debug = await GameServer.Start(new() { Debug = true });
        await Assert.ThrowsAsync<IOException>(() => debug.Open(new(IPAddress.Loopback, 0)));
    }

    [Fact]
    public async Task A_neighbour_finds_a_room_by_its_number_while_the_server_is_open()
    {
        await owner.Send(
            new()
            {
                ReqCmd = "stage.home.create",
                ReqStageHomeCreate = new()
                {
                    HomeType = 2,
                    Category = (int)GameType.TypeTuiDaoHu,
                    BasicRule = new() { RoundNum = 4, PlayerNum = 4 },
                },
            }
        );
        var number = (await owner.Read(message => message.ResStageHomeCreate)).HomeInfo.HomeId;
        // The room exists already, but nobody is told of it before the server is open.
        Assert.Null(await Find(number, "127.0.0.4"));

        var place = new IPEndPoint(IPAddress.Parse("127.0.0.2"), FreePorts());
        await server.Open(place);
        var name = (string)(await home.SignIn("the-owner-of-this-server")).Data["userInfo"]!["nickname"]!;
        // This is built from what the server says of itself and compared by value with what a
        // neighbour finds.
        var found = new FoundRoom(server.OpenAddress!, server.GameId!, name, GameType.TypeTuiDaoHu);
        Assert.Equal(found, await Find(number, "127.0.0.4"));

        // Who tries all numbers is not heard for long, not even with the right one.
        Assert.All(await Task.WhenAll(Enumerable.Range(1, 10).Select(wrong => Find(wrong, "127.0.0.5"))), Assert.Null);
        Assert.Null(await Find(number, "127.0.0.5"));
        Assert.Equal(found, await Find(number, "127.0.0.4"));

        // Whose game is known is not mistaken for a neighbour who has the number too, or says so.
        Assert.Equal(found, await Find(number, "127.0.0.6", server.GameId!));
        Assert.Null(await Find(number, "127.0.0.7", "the key of another game"));

        await server.Close();
        Assert.Null(await Find(number, "127.0.0.4"));
    }

    /// <summary>
    /// Asks from a single loopback address. An empty game accepts whichever game has the number; a
    /// key accepts that game alone.
    /// </summary>
    static Task<FoundRoom?> Find(int number, string from, string game = "") =>
        RoomFinder.Find(number, game, [LocalNetwork.Loopback(IPAddress.Parse(from))]);

    /// <summary>The first of four free ports in a row, below those that the system hands out by itself.</summary>
    internal static int FreePorts()
    {
        // Lists the TCP ports on which something listens at this moment, over all addresses of the
        // computer.
        var used = IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Select(listener => listener.Port).ToHashSet();
        // Draws until four ports in a row are unused: 20_500 stands for 20_500 to 20_503. The
        // upper bound is exclusive, and "is var port" matches any number and merely names it.
        while (true)
            if (Random.Shared.Next(20_000, 30_000) is var port && !Enumerable.Range(port, 4).Any(used.Contains))
                return port;
    }
}
