/*
 * Checks in which networks an opened game can be reached, when it closes by itself, and that its
 * key outlives the server. The network tests hand over a lambda that reads a local variable, so
 * assigning a new list to it moves the computer elsewhere; the test then calls Refresh, or waits
 * with Until for a running server to notice. The tests about rooms and the key use a Desk, whose
 * loop is advanced by hand, so ten minutes pass without any waiting.
 */
using System.Net;
using Google.Protobuf;
using Lumora.Rounds;
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>Where and how long a game is open that its owner has opened for a room.</summary>
public sealed class OpenGameTests
{
    /// <summary>
    /// Home can be recognised by its gateway and its router, while the tunnel has neither.
    /// </summary>
    static readonly LocalNetwork home = Network("10.1.0.2", "10.1.0.1", "aa:01"),
        tunnel = Network("10.8.0.2", null, "");

    /// <summary>The owner has opened the game at home, and the computer is elsewhere by now.</summary>
    [Theory]
    [InlineData("10.1.0.2", "10.1.0.1", "aa:01", true)]
    [InlineData("10.1.0.99", "10.1.0.1", "aa:01", true)]
    [InlineData("10.1.0.99", "10.1.0.1", "", true)]
    [InlineData("10.1.0.99", null, "", true)]
    [InlineData("10.1.0.2", "10.1.0.1", "bb:02", false)]
    [InlineData("10.1.0.2", "10.1.0.3", "aa:01", false)]
    [InlineData("10.2.0.2", "10.2.0.1", "aa:01", false)]
    public void It_is_open_in_the_same_network_only(string address, string? gateway, string router, bool isOpen)
    {
        // The lambda captures the variable and not the list, so Refresh sees whatever is assigned
        // later.
        IReadOnlyList<LocalNetwork> networks = [home];
        var open = new OpenNetworks(IPAddress.Any, () => networks, everywhere: false);
        open.Add();
        // The tunnel appears after Add, so it stays shut even in the rows where home is
        // recognised. A router that is not known does not count against a network, but a different
        // one does: "" keeps it open, "bb:02" closes it.
        networks = [Network(address, gateway, router), tunnel];
        open.Refresh();
        Assert.Equal(isOpen, open.Open.Any());
        var neighbour = IPAddress.Parse(address[..^1] + "7");
        Assert.Equal(isOpen, open.Admits(neighbour, IPAddress.Parse(address)));
        Assert.Equal(isOpen, open.Admits(IPAddress.Parse("203.0.113.9"), IPAddress.Parse(address))); // through the router
        Assert.False(open.Admits(IPAddress.Parse("10.8.0.7"), IPAddress.Parse("10.8.0.2")));
        // He cannot come through another network's address.
        Assert.False(open.Admits(IPAddress.Parse("10.8.0.7"), IPAddress.Parse(address)));

        // A second Add must not forget the first: home is admitted again on the return.
        open.Add();
        networks = [home];
        open.Refresh();
        Assert.True(open.Admits(IPAddress.Parse("10.1.0.7"), home.Address));
    }

    /// <summary>The second computer has no address but the loopback's, so the networks are parts of that.</summary>
    [Fact]
    public async Task Friends_play_on_while_the_address_changes_and_nobody_comes_from_another_network()
    {
        IReadOnlyList<LocalNetwork> networks = [Network("127.1.0.1", "127.1.0.254", ""), Network("127.8.0.1", null, "")];
        await using var server = await GameServer.Start(new() { Networks = () => networks });
        var port = OpeningTests.FreePorts();
        await server.Open(new(IPAddress.Any, port));
        Assert.Equal([At("127.1.0.1"), At("127.8.0.1")], server.OpenAddresses);
        using var friend = new Caller(At("127.1.0.1"), "127.1.0.5");
        using var line = await friend.Connect(await friend.SignIn("a-friend-from-the-network"));
        await line.Read(message => message.ResGateLogin);

        // The first network keeps its gateway, so it is the old one with a new address. 127.2 is
        // new and stays shut until OpenHere.
        networks = [Network("127.1.0.9", "127.1.0.254", ""), Network("127.2.0.1", "127.2.0.254", "")];
        await Until(() => server.OpenAddress == At("127.1.0.9"));
        Assert.True(server.IsInNewNetwork);
        await line.Send(new() { ReqCmd = "gate.gate.tick" });
        await line.Read(message => message.ResGateTick);
        using var other = new Caller(At("127.1.0.9"), "127.1.0.6");
        await other.SignIn("another-friend-from-there");
        using var stranger = new Caller(At("127.2.0.1"), "127.2.0.5");
        await Assert.ThrowsAsync<HttpRequestException>(() => stranger.SignIn("somebody-in-the-cafe"));

        Assert.True(server.OpenHere());
        Assert.Equal((2, false), (server.OpenAddresses.Count, server.IsInNewNetwork));
        await stranger.SignIn("a-friend-in-the-cafe");

        networks = [];
        await Until(() => !server.IsOpen);

        Uri At(string address) => new($"http://{address}:{port}/server1/");
    }

    [Fact]
    public async Task It_closes_soon_after_the_last_room()
    {
        await using var desk = new Desk();
        await desk.Server.Open(new(IPAddress.Loopback, 9100));
        desk.Say(
            new()
            {
                ReqCmd = "stage.home.create",
                ReqStageHomeCreate = new()
                {
                    HomeType = 2,
                    Category = 2,
                    BasicRule = new() { RoundNum = 4, PlayerNum = 4 },
                },
            }
        );
        desk.Loop.Advance(600_000);
        Assert.True(desk.Server.IsOpen);
        desk.Say(new() { ReqCmd = "stage.home.exit" });
        // The 600 seconds with a room do not count. After the exit the game is open at 590 seconds
        // and closed at 610.
        desk.Loop.Advance(590_000);
        Assert.True(desk.Server.IsOpen);
        desk.Loop.Advance(20_000);
        Assert.False(desk.Server.IsOpen);
    }

    [Fact]
    public async Task Nobody_keeps_it_open_who_sits_at_no_table()
    {
        await using var desk = new Desk();
        await desk.Server.Open(new(IPAddress.Loopback, 9100));
        var login = desk.Raw("login/game-login?_t=22&code=a-stranger-who-stays")["data"]!;
        var stranger = desk.Server.Connect(desk.Server.Endpoints.Level, Entrance.Guests, _ => { }, (_, _) => { });
        Say(
            new()
            {
                ReqCmd = "gate.gate.login",
                ApiGateLogin = new() { ValidInfo = (string)login["socketSecret"]!, Uid = (long)login["userInfo"]!["uid"]! },
            }
        );
        // These are 62 steps of 10 seconds, 620 in all. The tick in each shows that a lively
        // connection does not stand in for a seat.
        for (var time = 0; time <= 610; time += 10)
        {
            Say(new() { ReqCmd = "gate.gate.tick" });
            desk.Loop.Advance(10_000);
        }
        Assert.False(desk.Server.IsOpen);

        void Say(PbMessage message) => stranger.Receive(message.ToByteArray());
    }

    [Fact]
    public async Task Its_key_is_made_when_it_is_first_opened_and_stays()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        string? made;
        await using (var desk = new Desk(dataFolder: folder))
        {
            Assert.Null(desk.Server.GameId);
            await desk.Server.Open(new(IPAddress.Loopback, 9100));
            made = desk.Server.GameId;
            Assert.NotNull(made);
            desk.Loop.Advance();
        }
        // The second desk reads the same folder, so it has the key before it is opened.
        await using (var again = new Desk(dataFolder: folder))
        {
            Assert.Equal(made, again.Server.GameId);
            await again.Server.Open(new(IPAddress.Loopback, 9100));
            Assert.Equal(made, again.Server.GameId);
        }
        Directory.Delete(folder, recursive: true);
    }

    static LocalNetwork Network(string address, string? gateway, string router) =>
        new(IPAddress.Parse(address), IPAddress.Parse("255.255.0.0"), gateway == null ? null : IPAddress.Parse(gateway), router);

    /// <summary>
    /// The condition is tested first, so one that already holds costs no wait. Otherwise it is
    /// tried again every 50 ms, and the test fails after 20 seconds.
    /// </summary>
    static async Task Until(Func<bool> condition)
    {
        for (var end = DateTime.UtcNow.AddSeconds(20); !condition(); await Task.Delay(50))
            Assert.True(DateTime.UtcNow < end);
    }
}
