namespace Lumora.Client.Table;

/// <summary>A player's status in the room's record; Exit means the player left while the match continues.</summary>
public enum PlayerStatus
{
    PlayerStatusFree = 1,
    PlayerStatusJoin = 2,
    PlayerStatusReady = 3,
    PlayerStatusLoaded = 4,
    PlayerStatusPlaying = 5,
    PlayerStatusOffLine = 6,
    PlayerStatusExit = 7,
    PlayerStatusMatching = 8,
}
