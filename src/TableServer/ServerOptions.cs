using System.Net;

namespace Lumora.TableServer;

/// <summary>The server's start-up options.</summary>
public sealed record ServerOptions
{
    /// <summary>Where accounts and records are stored; null keeps them in memory.</summary>
    public string? DataFolder { get; init; }

    /// <summary>The folder with the configurations, assets/server.</summary>
    public string Assets { get; init; } = FindAssets();

    /// <summary>The loop to run on; null starts a dedicated thread.</summary>
    public ServerLoop? Loop { get; init; }

    /// <summary>Whether to open ports. Without them the server is reached through <see cref="GameServer.Ask"/> and <see cref="GameServer.Connect"/> alone.</summary>
    public bool Listen { get; init; } = true;

    /// <summary>
    /// Where other players reach the server: HTTP on this port, the game servers on the ports after it. Null takes free ports on loopback.
    /// </summary>
    public IPEndPoint? Serve { get; init; }

    /// <summary>Tells in which networks this computer is; a test passes its own.</summary>
    public Func<IReadOnlyList<LocalNetwork>> Networks { get; init; } = LocalNetwork.All;

    /// <summary>Opens <see cref="GameServer.TestControls"/> and the login by a typed id. For tests and debug runs only.</summary>
    public bool Debug { get; init; }

    /// <summary>The random source of the tables; a test passes a seeded one.</summary>
    public Random? Chance { get; init; }

    /// <summary>Receives the log lines; they hold no secrets and no request URLs.</summary>
    public Action<string>? Log { get; init; }

    /// <summary>The prefix of error lines in the log.</summary>
    public const string ErrorPrefix = "error: ";

    /// <summary>Features from outside this assembly, for tests.</summary>
    internal IReadOnlyList<Type> ExtraFeatures { get; init; } = [];

    static string FindAssets()
    {
        for (var place = new DirectoryInfo(AppContext.BaseDirectory); place is not null; place = place.Parent)
        {
            var found = Path.Combine(place.FullName, "assets", "server");
            if (Directory.Exists(found))
                return found;
        }
        return Path.Combine(AppContext.BaseDirectory, "assets", "server");
    }
}
