using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>A tile that a player has won with and laid in front of him.</summary>
sealed record WonTile(Piece Piece, Seat From, bool RobbedKong);
