namespace Lumora.Client.Login;

/// <summary>A move to another server, where the game begins anew, and what it takes along.</summary>
public sealed record Move
{
    /// <summary>Null leads home, to the player's own server.</summary>
    public Visit? Visit { get; init; }

    /// <summary>Why the player is at home again, when he did not want to go; null otherwise.</summary>
    public Setback? Setback { get; init; }

    /// <summary>The result code with which the friend's server has refused the guest; the lobby tells him.</summary>
    public int Refusal { get; init; }

    /// <summary>Where the player is, as long as he lets the game know. He has agreed to that for this run of the program.</summary>
    public LocationFix? Location { get; init; }

    /// <summary>By this the friend's server knows the guest who has gone home; empty on the way there.</summary>
    public long Uid { get; init; }
    public string Session { get; init; } = "";

    /// <summary>A toast that is still to be read.</summary>
    public string Toast { get; init; } = "";
}
