namespace Lumora.Client.Lobby;

/// <summary>What the older lobby shows: the coin games, or the map of levels.</summary>
public enum HallShowState
{
    Gold,
    Level,
}
