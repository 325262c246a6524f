namespace Lumora.Client.Lobby;

/// <summary>Whose picture it is.</summary>
public sealed record IconData(string avatarUrl, long uid);
