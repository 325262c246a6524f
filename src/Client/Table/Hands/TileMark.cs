using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>
/// A small 2D overlay attached to a 3D tile. One point of its pictures is a thousandth of a unit in the tile's local space.
/// </summary>
public abstract class TileMark : Component
{
    protected override void OnCreate() => Object.AddComponent<Canvas>().InWorld = true;

    /// <summary>Positions the mark on the tile it was just attached to.</summary>
    public abstract void Place();

    /// <summary>A tile's face points along z, so the mark is turned around to be readable.</summary>
    protected void Place(Vector3 at, Vector3 turn, float scale) =>
        (Transform.LocalPosition, Transform.LocalRotation, Transform.LocalScale) = (at, turn, new(scale));
}
