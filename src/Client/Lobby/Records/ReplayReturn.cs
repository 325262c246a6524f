namespace Lumora.Client.Lobby;

/// <summary>
/// The way back from a replay. It begins when the player presses a replay; afterwards the lobby takes it and hands it to the records
/// that it opens again.
/// </summary>
public sealed class ReplayReturn
{
    /// <summary>The round being watched. Without one the lobby opens no records.</summary>
    public ReplayInfo? Round;

    /// <summary>The window that lists the records.</summary>
    public RecordBackType From;

    /// <summary>The replay was started in the match's round details, which open again.</summary>
    public bool ToDetails;

    /// <summary>How many friend matches the list had loaded, and where it stood.</summary>
    public (int Matches, float Scrolled)? ListPlace;

    /// <summary>Why the replay ended early.</summary>
    public string? Notice;
}
