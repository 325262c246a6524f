using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>Where the tiles of a new meld were seen before.</summary>
/// <param name="Discard">The place of the claimed one, if another player discarded it.</param>
/// <param name="Hand">The places of the others.</param>
readonly record struct MeldOrigin(Matrix4x4? Discard, IReadOnlyList<PlaceInHand> Hand);
