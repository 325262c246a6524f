using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>
/// Brings a tile from where the player last saw it to where it now belongs. The table's state is set at once, and only the picture
/// takes its time, so a tile whose travel is cut short stands at its end.
/// </summary>
public sealed class TileTravel
{
    /// <summary>How far before the other tiles one leaves the local hand, and the part of its way on which it passes them.</summary>
    const float PassesBefore = 0.6f,
        Passing = 0.66f;

    readonly BaseCard3D tile;
    readonly Func<Matrix4x4> start;
    readonly float seconds,
        delay;
    readonly Vector3 bend;
    readonly (Vector3 Place, Vector3 Angles, Vector3 Scale) end;
    Matrix4x4? first;

    /// <summary>Set for a tile that leaves the local hand. It is seen with that until it has passed the other tiles.</summary>
    DeskCameraController? cameras;

    TileTravel(BaseCard3D tile, Func<Matrix4x4> start, float seconds, float delay, Vector3 bend)
    {
        (this.tile, this.start, this.seconds, this.delay, this.bend) = (tile, start, seconds, delay, bend);
        end = (tile.Transform.LocalPosition, tile.Transform.LocalRotation, tile.Transform.LocalScale);
    }

    /// <summary>Sets off from a place in the world at once. The tile's parent may move meanwhile.</summary>
    /// <param name="tile">Stands at its end already.</param>
    /// <param name="start">Where it was seen.</param>
    /// <param name="seconds">On the way.</param>
    /// <param name="bend">How far the way bends.</param>
    public static Tween From(BaseCard3D tile, Matrix4x4 start, float seconds, Vector3 bend = default) =>
        new TileTravel(tile, () => start, seconds, 0, bend).SetOff();

    /// <summary>Sets off from the row of the local hand to the table, before the tiles that it passes.</summary>
    internal static Tween FromOwnHand(BaseCard3D tile, Matrix4x4 start, float seconds, DeskCameraController cameras) =>
        new TileTravel(tile, () => start, seconds, 0, cameras.TowardsPlayer(PassesBefore)) { cameras = cameras }.SetOff();

    /// <summary>Sets off after a delay, until which the tile is hidden.</summary>
    public static Tween Later(BaseCard3D tile, Func<Matrix4x4> start, float seconds, float delay, Vector3 bend = default)
    {
        tile.Object.SetActive(false);
        return new TileTravel(tile, start, seconds, delay, bend).ToTween();
    }

    Tween SetOff()
    {
        Go(0);
        return ToTween();
    }

    Tween ToTween() => new Tween(tile, delay + seconds, () => part => Go(part * (delay + seconds))).With(Eases.Linear);

    void Go(float time)
    {
        if (time < delay)
            return;
        tile.Object.SetActive(true);
        var on = (time - delay) / seconds;
        var arrived = on > 0.9999f;
        var t = tile.Transform;
        (t.LocalPosition, t.LocalRotation, t.LocalScale) = end;
        tile.Held = !arrived;
        var inHand = cameras != null && on < Passing;
        if (cameras != null)
            tile.SetLayer(inHand ? LayerTag.Hand : LayerTag.Card);
        if (!arrived)
            Show(t, Eases.InOutSine(on), inHand);
        // Only in the row of the local hand is a tile as large as its parent.
        tile.Away = inHand ? on : Math.Clamp(1 - t.LocalScale.X, 0, 1);
    }

    /// <summary>Moves the tile from its end to that part of its way.</summary>
    void Show(Transform t, float way, bool inHand)
    {
        Matrix4x4.Decompose(first ??= start(), out var fromScale, out var fromTurn, out var from);
        var goal = t.World;
        Matrix4x4.Decompose(cameras?.TableToHand(goal) ?? goal, out var toScale, out var toTurn, out var to);
        var seen =
            Matrix4x4.CreateScale(Vector3.Lerp(fromScale, toScale, way))
            * Matrix4x4.CreateFromQuaternion(Quaternion.Slerp(fromTurn, toTurn, way));
        // The bend is greatest half-way, and none at both ends.
        seen.Translation = Vector3.Lerp(from, to, way) + bend * (4 * way * (1 - way));
        Stand(t, cameras == null || inHand ? seen : cameras.HandToTable(seen, new Vector3(goal.M11, goal.M12, goal.M13).Length()));
    }

    /// <summary>Puts an object to a place in the world.</summary>
    static void Stand(Transform t, in Matrix4x4 place)
    {
        Matrix4x4.Invert(t.Parent!.World, out var back);
        Matrix4x4.Decompose(place * back, out var scale, out var turn, out var at);
        (t.LocalPosition, t.LocalRotation, t.LocalScale) = (at, Space.Angles(Matrix4x4.CreateFromQuaternion(turn)), scale);
    }

    /// <summary>Makes a copy of a tile that travels in its place. Whoever asks for it recycles it.</summary>
    /// <param name="face">Of the tile.</param>
    /// <param name="parent">It gets the layer of this object.</param>
    /// <param name="place">Where it stands, in the world.</param>
    public static BaseCard3D Copy(int face, Transform parent, in Matrix4x4 place)
    {
        var tile = CardManager.Instance.BuildCard3d(false);
        tile.Transform.SetParent(parent);
        Stand(tile.Transform, place);
        tile.SetLayer(parent.Object.Layer);
        tile.Face = face;
        return tile;
    }
}
