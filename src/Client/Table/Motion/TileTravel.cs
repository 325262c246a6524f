using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>
/// Brings a tile from where the player last saw it to where it now belongs. The table's state is set at once, and only the picture
/// takes its time, so a tile whose travel is cut short stands at its end.
/// </summary>
public sealed class TileTravel
{
    readonly BaseCard3D tile;
    readonly Func<Matrix4x4> start;
    readonly float seconds,
        delay;
    readonly Vector3 bend;
    readonly (Vector3 Place, Vector3 Angles, Vector3 Scale) end;
    (Vector3 Place, Quaternion Turn, Vector3 Scale)? first;

    TileTravel(BaseCard3D tile, Func<Matrix4x4> start, float seconds, float delay, Vector3 bend)
    {
        (this.tile, this.start, this.seconds, this.delay, this.bend) = (tile, start, seconds, delay, bend);
        end = (tile.Transform.LocalPosition, tile.Transform.LocalRotation, tile.Transform.LocalScale);
    }

    /// <summary>Sets off from a place in the world at once.</summary>
    /// <param name="tile">Stands at its end already.</param>
    /// <param name="start">Where it was seen.</param>
    /// <param name="seconds">On the way.</param>
    /// <param name="bend">How far the way bends, in the space of the tile's parent.</param>
    public static Tween From(BaseCard3D tile, Matrix4x4 start, float seconds, Vector3 bend = default)
    {
        var travel = new TileTravel(tile, () => start, seconds, 0, bend);
        travel.Go(0);
        return travel.ToTween();
    }

    /// <summary>Sets off after a delay, until which the tile is hidden.</summary>
    public static Tween Later(BaseCard3D tile, Func<Matrix4x4> start, float seconds, float delay, Vector3 bend = default)
    {
        tile.Object.SetActive(false);
        return new TileTravel(tile, start, seconds, delay, bend).ToTween();
    }

    Tween ToTween() => new Tween(tile, delay + seconds, () => part => Go(part * (delay + seconds))).With(Eases.Linear);

    void Go(float time)
    {
        if (time < delay || tile.Parked)
            return;
        var from = first ??= Start();
        tile.Object.SetActive(true);
        var on = (time - delay) / seconds;
        var arrived = on > 0.9999f;
        var way = arrived ? 1 : Eases.InOutSine(on);
        var turn = Quaternion.Slerp(from.Turn, Quaternion.CreateFromRotationMatrix(Space.Turn(end.Angles)), way);
        var t = tile.Transform;
        t.LocalPosition = Vector3.Lerp(from.Place, end.Place, way) + bend * (4 * way * (1 - way));
        t.LocalRotation = arrived ? end.Angles : Space.Angles(Matrix4x4.CreateFromQuaternion(turn));
        t.LocalScale = Vector3.Lerp(from.Scale, end.Scale, way);
        tile.Held = !arrived;
        tile.Away = Math.Clamp(1 - t.LocalScale.X, 0, 1); // only in the row of the local hand is a tile as large as its parent
    }

    (Vector3, Quaternion, Vector3) Start() => Within(tile.Transform.Parent!, start());

    static (Vector3 Place, Quaternion Turn, Vector3 Scale) Within(Transform parent, in Matrix4x4 world)
    {
        Matrix4x4.Invert(parent.World, out var back);
        Matrix4x4.Decompose(world * back, out var scale, out var turn, out var place);
        return (place, turn, scale);
    }

    /// <summary>Makes a tile that only shows a way. Whoever asks for it recycles it.</summary>
    /// <param name="face">Of the tile whose way it is.</param>
    /// <param name="parent">It gets the layer of this object.</param>
    /// <param name="place">Where it stands, in the world.</param>
    public static BaseCard3D Likeness(int face, Transform parent, in Matrix4x4 place)
    {
        var tile = CardManager.Instance.BuildCard3d(false);
        var t = tile.Transform;
        t.SetParent(parent);
        (t.LocalPosition, var turn, t.LocalScale) = Within(parent, place);
        t.LocalRotation = Space.Angles(Matrix4x4.CreateFromQuaternion(turn));
        tile.SetLayer(parent.Object.Layer);
        tile.Face = face;
        return tile;
    }
}
