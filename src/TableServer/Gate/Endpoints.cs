namespace Lumora.TableServer.Gate;

/// <summary>One of the game servers that the client may connect to; all lead to the same tables.</summary>
public sealed class GameEndpoint(int serverId, int lowestRoom, int highestRoom)
{
    public int ServerId { get; } = serverId;

    /// <summary>The lowest room number that this endpoint hosts; the range ends at <see cref="HighestRoom"/>.</summary>
    public int LowestRoom { get; } = lowestRoom;
    public int HighestRoom { get; } = highestRoom;

    /// <summary>The endpoint's URL, exactly as the server list gives it.</summary>
    public string Address { get; internal set; } = $"ws://memory/{serverId}";

    /// <summary>How many players are connected through it.</summary>
    public int Players { get; internal set; }
}

/// <summary>A notice in the server list: an announcement shown once, or a maintenance stop.</summary>
public sealed record Notice(string Text, bool Maintenance);

/// <summary>The socket endpoints: two normal game servers and one for the level mode.</summary>
public sealed class Endpoints
{
    public const int PlayerLimit = 1000;

    public IReadOnlyList<GameEndpoint> Normal { get; } = [new(1, 100_000, 549_999), new(2, 550_000, 999_999)];
    public GameEndpoint Level { get; } = new(3, 0, 0);
    public IEnumerable<GameEndpoint> All => [.. Normal, Level];

    internal Notice? Notice { get; set; }
}
