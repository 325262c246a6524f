using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>
/// Clears the tiles of a finished round from the cloth: they close up towards the middle and dip into the table. The round's own tiles
/// are free for the next one meanwhile; these are copies.
/// </summary>
public sealed class TableSweep : BaseBehaviour
{
    const float Time = 0.7f;

    /// <summary>How far from the table's middle the rows lie that do not move, and which part of the way there the others go.</summary>
    const float Middle = 0.26f,
        ClosesUp = 0.3f;

    /// <summary>How deep the tiles sink, and how far they tilt on the way, in radians.</summary>
    const float Depth = 0.16f,
        Dip = 0.6f;

    readonly List<BaseCard3D> sinking = [];

    /// <summary>What lies on the table now.</summary>
    public static List<(Matrix4x4 Place, int Face)> TilesOn(Transform table) =>
        [
            .. table
                .Object.GetComponentsInChildren<BaseCard3D>()
                .Where(tile => tile.Object.Layer == LayerTag.Card)
                .Select(tile => (tile.Transform.World, tile.Face)),
        ];

    protected override void OnCreate() => Object.Layer = LayerTag.Card;

    public void Begin(List<(Matrix4x4 Place, int Face)> tiles)
    {
        if (tiles.Count == 0)
            return;
        ClearSequences();
        var sweep = Stage.Tweens.Sequence();
        foreach (var (place, face) in tiles)
        {
            var tile = TileTravel.Copy(face, Transform, End(place));
            // Only an upper tile is dimmed.
            tile.Dim = place.Translation.Y > CardManager.GetCardSize(true).Z;
            sinking.Add(tile);
            sweep.Join(TileTravel.From(tile, place, Time, new Vector3(0, Depth / 4, 0)));
        }
        AddSequence(sweep.Set(Recycle));
    }

    /// <summary>Rows keep their order: each moves straight towards the middle, the outer ones farther, and its inner edge sinks first.</summary>
    static Matrix4x4 End(in Matrix4x4 place)
    {
        var from = place.Translation;
        var across = MathF.Abs(from.X) > MathF.Abs(from.Z);
        var inward = across ? new Vector3(-MathF.Sign(from.X), 0, 0) : new(0, 0, -MathF.Sign(from.Z));
        var outside = MathF.Max(0, -Vector3.Dot(from, inward) - Middle);
        var tile = place with { Translation = Vector3.Zero };
        tile *= Matrix4x4.CreateFromAxisAngle(Vector3.Cross(Vector3.UnitY, inward), Dip);
        tile.Translation = (from + inward * (outside * ClosesUp)) with { Y = -Depth };
        return tile;
    }

    void Recycle()
    {
        foreach (var tile in sinking)
            CardManager.Instance.RecycleCard3D(tile);
        sinking.Clear();
    }
}
