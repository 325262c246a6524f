namespace Lumora.Client.Net;

/// <summary>The list of game servers, and the choice of one by room, id or kind of play.</summary>
public sealed partial class ConnectManager
{
    /// <summary>The values of a server's status that matter here.</summary>
    const int Open = 1,
        Closed = 3;

    List<BeanGetSeverInfo>? serverList;

    public void SetServerList(List<BeanGetSeverInfo> servers)
    {
        serverList = servers;
        App.MessageCenter.Dispatch(EventConst.SetServerAddressSuccess);
    }

    IReadOnlyList<BeanGetSeverInfo> Servers => serverList ?? [];

    // ---- look-ups ----

    public string GetServerByRoom(int id) =>
        Servers
            .FirstOrDefault(server =>
                server is { serverType: not ServerType.Level, serverStatus: not Closed }
                && server.homeIdRange is [var lowest, var highest]
                && lowest <= id
                && id <= highest
            )
            ?.addr
        ?? "";

    public string GetServerByServerId(int id) =>
        Servers.FirstOrDefault(server => server.serverStatus != Closed && server.serverId == id)?.addr ?? "";

    /// <summary>The least loaded server for that kind of play; <paramref name="byLimit"/> skips full ones.</summary>
    public string GetDefaultServer(HomeType type, bool byLimit) =>
        Servers
            .Where(server => CheckServerType(server, type) && (!byLimit || server.currentPlayerNum < server.playerLimit))
            .MinBy(server => server.currentPlayerNum)
            ?.addr
        ?? "";

    public static bool CheckServerType(BeanGetSeverInfo server, HomeType type) =>
        server.serverStatus == Open
        && server.serverType == ServerType.Level == (type == HomeType.Level)
        && type switch
        {
            HomeType.GoldGame => server.goldRoomOpen,
            HomeType.FriendGame => server.friendRoomOpen,
            _ => true,
        };

    public List<string> GetAllServer() => [.. Servers.Select(server => server.addr)];

    public BeanGetSeverInfo? GetServerInfoByAdrr(string address)
    {
        // No LINQ: this runs on every heartbeat and must not allocate.
        for (var i = 0; i < Servers.Count; i++)
            if (Servers[i].addr == address)
                return Servers[i];
        return null;
    }

    BeanGetSeverInfo? Current => App.Socket.GetCurServer() is { Length: > 0 } address ? GetServerInfoByAdrr(address) : null;

    public ServerType GetCurServerType() => Current?.serverType ?? ServerType.None;

    public bool GetIsCurServerReady() => Current?.serverStatus == Open;

    // ---- changing server ----

    /// <summary>Moves to the server with that room; true when a server change has started.</summary>
    public bool ChangeSeverForJoin(int id)
    {
        var server = GetServerByRoom(id);
        if (server.Length > 0)
        {
            if (server == App.Socket.GetCurServer())
                return false;
            if (App.Socket.ChangeServer(server))
                return true;
            // The login has named no servers, so there is none to go to: the room is asked for here.
            if (App.Socket.GetAvailableServersCount() == 0)
                return false;
        }
        GameUtils.TellRoomIsElsewhere();
        return false;
    }

    public ChangeServerRes ChangeServerForEnter(HomeType type)
    {
        if (Current is not { } current || CheckServerType(current, type))
            return ChangeServerRes.Unchanged;
        var server = GetDefaultServer(type, false);
        // A refused server change brings no new connection, so anything waiting for one would wait forever.
        return server.Length > 0 && App.Socket.ChangeServer(server) ? ChangeServerRes.Change : ChangeServerRes.Error;
    }
}
