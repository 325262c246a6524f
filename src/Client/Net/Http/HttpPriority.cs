namespace Lumora.Client.Net;

/// <summary>Of the requests that wait, the highest goes first.</summary>
public enum HttpPriority
{
    Silence = -1,
    Default = 0,

    /// <summary>The player has asked for it and waits.</summary>
    Click = 1,
    Game = 2,
    System = 999,
}
