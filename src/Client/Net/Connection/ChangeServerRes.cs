namespace Lumora.Client.Net;

/// <summary>Whether the player had to move to another game server for what he wants to play.</summary>
public enum ChangeServerRes
{
    Change,
    Unchanged,

    /// <summary>No server offers it now.</summary>
    Error,
}
