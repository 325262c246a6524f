namespace Lumora.Client.Net;

/// <summary>What is played on a game server; the numbers are those of the server list.</summary>
public enum ServerType
{
    None,
    Level,
    Normal,
}
