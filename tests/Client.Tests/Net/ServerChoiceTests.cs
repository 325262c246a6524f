/*
 * Checks how the connection manager picks a server from a fixed list, by kind of game or by room
 * number, and what it reports when a move is needed. The servers differ in load, limit, status,
 * room range and open gold rooms, so that each expectation turns on one of these.
 */
namespace Lumora.Client.Tests.Net;

public sealed class ServerChoiceTests : IDisposable
{
    readonly Game game = new();

    public ServerChoiceTests() =>
        App.ConnManager.SetServerList([
            new()
            {
                serverStatus = 1,
                serverType = ServerType.Level,
                addr = "level",
            },
            Server("A", 5, 10, 1, [100, 199]),
            Server("B", 3, 3, 1, [200, 299]),
            Server("C", 4, 10, 3, [300, 399]),
            Server("D", 9, 10, 1, [400]),
        ]);

    public void Dispose() => game.Dispose();

    static BeanGetSeverInfo Server(string addr, int players, int limit, int status, List<int> rooms) =>
        new()
        {
            serverId = addr[0],
            addr = addr,
            currentPlayerNum = players,
            playerLimit = limit,
            serverStatus = status,
            homeIdRange = rooms,
            goldRoomOpen = addr != "A",
        };

    [Fact]
    public void The_emptiest_server_that_fits_is_chosen()
    {
        var servers = App.ConnManager;
        // B is full with 3 of 3 and C has status 3, so A with 5 players wins over D with 9. With
        // false, a full server counts too and B wins with 3. Gold rooms are closed on A, which
        // leaves D. No server has friend rooms open, hence the empty address.
        Assert.Equal("A", servers.GetDefaultServer(HomeType.None, true));
        Assert.Equal("B", servers.GetDefaultServer(HomeType.None, false));
        Assert.Equal("D", servers.GetDefaultServer(HomeType.GoldGame, true));
        Assert.Equal("level", servers.GetDefaultServer(HomeType.Level, false));
        Assert.Equal("", servers.GetDefaultServer(HomeType.FriendGame, false));
    }

    /// <summary>
    /// The upper end of a range belongs to it. Room 350 lies in C's range, but C has status 3; D's
    /// range has a single number and matches nothing.
    /// </summary>
    [Theory]
    [InlineData(150, "A")]
    [InlineData(299, "B")]
    [InlineData(350, "")]
    [InlineData(400, "")]
    public void A_room_is_on_one_server(int room, string server) => Assert.Equal(server, App.ConnManager.GetServerByRoom(room));

    [Fact]
    public void A_move_that_is_refused_is_an_error()
    {
        App.Socket.InitServer("A");
        Assert.Equal(ChangeServerRes.Unchanged, App.ConnManager.ChangeServerForEnter(HomeType.None));
        Assert.Equal(ChangeServerRes.Error, App.ConnManager.ChangeServerForEnter(HomeType.GoldGame));
        Assert.False(App.ConnManager.ChangeSeverForJoin(150));
        Assert.Null(game.Find("SmallPopWindow"));
        // Both joins return false, so the result alone does not tell them apart. Room 150 is on
        // the current server and needs no move; room 350 has no server, and only then does the
        // window open.
        Assert.False(App.ConnManager.ChangeSeverForJoin(350));
        Assert.Equal("该房间和您不在一个服务器，是否退出游戏重试？", game.Text("SmallPopWindow/tipsText"));
    }
}
