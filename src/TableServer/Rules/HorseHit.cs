namespace Lumora.TableServer.Rules;

/// <summary>A horse tile that hit somebody, and the payments it causes.</summary>
/// <param name="Owner">Whose row the tile lies in.</param>
/// <param name="Index">Its place in that row.</param>
/// <param name="Seat">The seat it falls on.</param>
/// <param name="OnWinner">It falls on a winner, not on a loser.</param>
public sealed record HorseHit(int Owner, int Index, int Cid, int Seat, bool OnWinner, IReadOnlyList<Transfer> Payments);
