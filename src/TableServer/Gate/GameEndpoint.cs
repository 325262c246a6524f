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
