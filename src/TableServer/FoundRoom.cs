using Protocol;

namespace Lumora.TableServer;

/// <summary>A friend's room in the local network.</summary>
/// <param name="Server">The address of his server.</param>
/// <param name="GameId">By this his game is known, see <see cref="GameServer.GameId"/>; empty when an older version has answered.</param>
/// <param name="Host">What the room's owner calls himself. Anybody in the network may have written it.</param>
public sealed record FoundRoom(Uri Server, string GameId, string Host, GameType Game);
