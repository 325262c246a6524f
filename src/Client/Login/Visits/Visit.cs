namespace Lumora.Client.Login;

/// <summary>A stay as a guest in a friend's game.</summary>
/// <param name="Server">The friend's server.</param>
/// <param name="Room">The room that the guest is invited to.</param>
/// <param name="Host">Who has invited him; may be empty.</param>
public sealed record Visit(Uri Server, int Room, string Host)
{
    /// <summary>Where else the friend's game may answer, the likeliest first; <see cref="Server"/> is one of them.</summary>
    public IReadOnlyList<Uri> Servers { get; init; } = [Server];

    /// <inheritdoc cref="Invitation.Game"/>
    public string Game { get; init; } = "";

    /// <summary>What the guest is on his own server: his name, that of his portrait, and his gender.</summary>
    public string Nickname { get; init; } = "";
    public string Portrait { get; init; } = "";
    public int Gender { get; init; }

    /// <summary>The same visit, to the game with this key that answers at this address now.</summary>
    public Visit At(Uri server, string game) => this with { Server = server, Servers = [server, .. Servers.Except([server])], Game = game };
}
