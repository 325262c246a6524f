using Protocol;

namespace Lumora.TableServer;

/// <summary>A friend's room in the local network.</summary>
/// <param name="Server">The address of his server.</param>
/// <param name="Host">What the room's owner calls himself. Anybody in the network may have written it.</param>
public sealed record FoundRoom(Uri Server, string Host, GameType Game);
