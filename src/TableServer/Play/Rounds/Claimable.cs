using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>The tile that is up for claims. A robbed kong takes it from a meld, everything else from a river.</summary>
sealed record Claimable(Seat From, Piece Piece, TableMeld? RobbedFrom);
