namespace Lumora.Client.Table;

/// <summary>The status of a room.</summary>
public enum HomeStatus
{
    Uninit = 1,
    PlayerReady = 2,
    DataLoaded = 3,
    Doing = 4,
    Done = 5,
}
