using System.Net;

namespace Lumora.TableServer.Web;

/// <summary>
/// The game while it is open to others. One that the owner has opened for guests closes by itself, soon after the last friend room has
/// ended.
/// </summary>
sealed class OpenGame : IAsyncDisposable
{
    const int LookEvery = 1000;

    /// <summary>Long enough to open a room after the game, or another one after a match, in milliseconds.</summary>
    const int LongestIdle = 600_000;

    readonly GameServer server;
    readonly OpenNetworks networks;
    readonly Entrance entrance;
    KestrelHost? ports;
    int port;
    long neededAt;
    bool hasEnded;

    OpenGame(GameServer server, OpenNetworks networks, Entrance entrance) =>
        (this.server, this.networks, this.entrance) = (server, networks, entrance);

    /// <summary>Where players reach the game now, the best address first.</summary>
    public IReadOnlyList<Uri> Addresses =>
        [.. networks.Open.Select(network => PublicAddress.BaseOf($"{new IPEndPoint(network.Address, port)}"))];

    public bool IsReachable => networks.Open.Count > 0;

    /// <summary>Whether the computer is in a network for which the owner has not opened the game.</summary>
    public bool HasNewNetwork => networks.Open.Count < networks.Heard.Count;

    /// <param name="own">The owner's ports; null opens none, for a server in a test or a tool.</param>
    /// <param name="entrance">Open to the public, it stays so in any network.</param>
    /// <exception cref="IOException">The ports cannot be opened.</exception>
    public static async Task<OpenGame> Begin(
        GameServer server,
        IPEndPoint at,
        Entrance entrance,
        KestrelHost? own,
        Func<IReadOnlyList<LocalNetwork>> present
    )
    {
        var game = new OpenGame(server, new(at.Address, present, everywhere: entrance == Entrance.Public), entrance);
        game.OpenHere();
        if (own != null)
            game.ports = await KestrelHost.StartOpen(server, at, entrance, own, game.networks);
        game.port = game.ports?.FirstPort ?? at.Port;
        server.Loop.Post(game.Look);
        return game;
    }

    /// <summary>Opens the game for all networks that the computer is in now.</summary>
    public void OpenHere()
    {
        networks.Add();
        neededAt = server.Loop.Uptime;
    }

    public async ValueTask DisposeAsync()
    {
        hasEnded = true;
        if (ports != null)
            await ports.DisposeAsync();
    }

    void Look()
    {
        if (hasEnded)
            return;
        server.Loop.Aside(networks.Refresh);
        if (server.Tables.HasFriendRoom)
            neededAt = server.Loop.Uptime;
        if (entrance == Entrance.Guests && server.Loop.Uptime - neededAt > LongestIdle)
            _ = server.Close();
        else
            server.Loop.After(LookEvery, Look);
    }
}
