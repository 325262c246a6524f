namespace Lumora.Client.Login;

/// <summary>The server list answer.</summary>
public sealed class BeanResGetServer
{
    public List<BeanGetSeverInfo>? gameServers;
    public string[]? gateServers,
        gameWebServer;
    public string? LevelGameServer;
    public BeanVersionInfo? VersionInfo;
    public MaintenanceInfo? maintenance;

    /// <summary>The level mode's server, which is always open, and then the game servers.</summary>
    public List<BeanGetSeverInfo> AllServers() =>
        [
            new()
            {
                serverStatus = 1,
                serverType = ServerType.Level,
                addr = LevelGameServer ?? "",
            },
            .. gameServers ?? [],
        ];
}

/// <summary>One game server. Sorting puts the emptiest first.</summary>
public sealed class BeanGetSeverInfo : IComparable<BeanGetSeverInfo>
{
    public int serverId,
        playerLimit,
        currentPlayerNum,
        friendRoomServerNo,
        serverStatus;
    public string addr = "";
    public float weight;
    public List<int>? homeIdRange;
    public bool friendRoomOpen,
        goldRoomOpen;
    public ServerType serverType = ServerType.Normal;

    public int CompareTo(BeanGetSeverInfo? other) => currentPlayerNum.CompareTo(other?.currentPlayerNum ?? 0);
}

/// <summary>What a player reads while he waits for a place on a full server.</summary>
[CalledByPatches]
public sealed class BeanGetSeverQuene
{
    public string? text;
}
