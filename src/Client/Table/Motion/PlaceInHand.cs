using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>Where a tile stood in a hand that it has left.</summary>
/// <param name="World">Its place.</param>
/// <param name="Own">Set for the local player's hand, which has a camera of its own.</param>
readonly record struct PlaceInHand(Matrix4x4 World, DeskCameraController? Own)
{
    static readonly Vector3 overTheWall = new(0, 0.1f, 0);

    /// <summary>Lets the tile come from there to where it now belongs.</summary>
    public Tween Bring(BaseCard3D tile, float seconds) =>
        Own is { } cameras ? TileTravel.FromOwnHand(tile, World, seconds, cameras) : TileTravel.From(tile, World, seconds, overTheWall);
}
