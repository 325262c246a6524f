using System.Numerics;
using System.Runtime.InteropServices;
using Lumora.Desktop.Render.Arms;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>
/// Computes the dirty rectangle between two frames, so that a software renderer need not redraw the whole table while an arm moves.
/// It is conservative: each object counts as its bounding sphere plus that sphere's shadow.
/// </summary>
struct ChangedPart
{
    /// <summary>
    /// Software drivers draw in blocks of this size. Inside a block their samples do not keep exactly to the rectangle's edge.
    /// </summary>
    public const int Block = 64;

    /// <summary>How far shadows are blurred, and how far they move on what stands a little above the cloth.</summary>
    const float Blur = .2f;

    /// <summary>Bounds count as larger by this, since perspective and slanting light stretch a sphere's outline.</summary>
    const float Outline = 1.2f;

    /// <summary>How far beyond the cloth a shadow is seen, on the table's rim.</summary>
    const float Rim = .13f;

    /// <summary>How far the longest shadow moves on the ground for each unit that its object stands above it.</summary>
    static readonly Vector2 ShadowsWay = ShadowOf(KeyLight.Direction(KeyLight.DefaultTilt));

    static Vector2 ShadowOf(Vector3 toLight) => new(-toLight.X / toLight.Y, -toLight.Z / toLight.Y);

    Lens lens;
    float left,
        top,
        right,
        bottom;
    bool isEverything;

    /// <summary>Counted from the upper left corner.</summary>
    public static SKRectI Between(WorldFrame a, WorldFrame b, int width, int height)
    {
        var all = new SKRectI(0, 0, width, height);
        if (
            a.Camera != b.Camera
            || a.FieldOfView != b.FieldOfView
            || a.OwnFieldOfView != b.OwnFieldOfView
            || a.Shake != b.Shake
            || a.Shake != default
            || a.LightTilt != b.LightTilt
            || a.Table != b.Table
            || a.Skin != b.Skin
            || a.Desk != b.Desk
            || a.Room != b.Room
            || a.Decorations != b.Decorations
            || a.FloorShade != b.FloorShade
            || a.Dice != b.Dice
            || a.Tiles.Count != b.Tiles.Count
            || a.OwnTiles.Count != b.OwnTiles.Count
            || a.OwnArms.Count + b.OwnArms.Count > 0
        )
            return all;

        var part = new ChangedPart
        {
            lens = a.Lens(new(width, height)),
            left = width,
            top = height,
        };
        if (a.Dashboard != b.Dashboard)
            part.Add(default, Bounds.Dashboard);
        for (int i = 0; i < a.Tiles.Count; i++)
            if (!Same(a.Tiles[i], b.Tiles[i]))
            {
                part.AddTile(a.Tiles[i]);
                part.AddTile(b.Tiles[i]);
            }
        part.AddArms(a);
        part.AddArms(b);
        if (part.OwnTilesDiffer(a, b))
        {
            part.lens = Lens.From(Matrix4x4.Identity, new(width, height), a.OwnFieldOfView);
            foreach (List<TileInstance> tiles in (ReadOnlySpan<List<TileInstance>>)[a.OwnTiles, b.OwnTiles])
            foreach (ref readonly TileInstance tile in CollectionsMarshal.AsSpan(tiles))
                part.Add(tile.Place.Translation, 2 * Bounds.Tile * Bounds.ScaleOf(tile.Place)); // and the ground below them
        }
        if (part.isEverything)
            return all;
        if (part.left > part.right)
            return default;
        // Two pixels more, for the soft edges.
        int Down(float at) => (int)MathF.Floor((at - 2) / Block) * Block;
        int Up(float at) => (int)MathF.Ceiling((at + 2) / Block) * Block;
        return SKRectI.Intersect(new(Down(part.left), Down(part.top), Up(part.right), Up(part.bottom)), all);
    }

    readonly bool OwnTilesDiffer(WorldFrame a, WorldFrame b)
    {
        for (int i = 0; i < a.OwnTiles.Count; i++)
            if (!Same(a.OwnTiles[i], b.OwnTiles[i]))
                return true;
        return false;
    }

    /// <summary>Adds a tile. A resting tile's shadow is baked; when one appears or disappears, all shadows are redrawn.</summary>
    void AddTile(in TileInstance tile)
    {
        float radius = Bounds.Tile * Bounds.ScaleOf(tile.Place);
        if (tile.Moving > 0)
            AddWithShadow(tile.Place.Translation, radius);
        else
            Add(tile.Place.Translation, radius);
    }

    void AddArms(WorldFrame frame)
    {
        foreach (ref readonly ArmInstance arm in CollectionsMarshal.AsSpan(frame.Arms))
        {
            float size = Bounds.ScaleOf(arm.Hand);
            Vector3 hand = Bounds.HandCentre(arm);
            var forearm = Forearm.Of(arm);
            Add(hand, Bounds.Hand * size);
            Add(forearm.Wrist, Bounds.Sleeve * size);
            Add(forearm.Elbow, Bounds.Sleeve * size);
            Add(arm.Shoulder, Bounds.Sleeve * size);
            AddShadow([hand, forearm.Wrist, forearm.Elbow, arm.Shoulder], Bounds.Hand * size);
        }
        if (!frame.MarkersAreSolid)
            return;
        foreach (Matrix4x4 marker in frame.Markers)
            AddWithShadow(marker.Translation, Bounds.Marker);
    }

    void AddWithShadow(Vector3 middle, float radius)
    {
        Add(middle, radius);
        AddShadow([middle], radius);
    }

    /// <summary>Adds a shadow; only the table receives shadows.</summary>
    void AddShadow(ReadOnlySpan<Vector3> from, float radius)
    {
        Vector2 least = new(float.MaxValue),
            most = new(float.MinValue),
            edge = new(TableMeshes.HalfX + Rim, TableMeshes.HalfZ + Rim);
        foreach (Vector3 thing in from)
        {
            Vector2 at = new Vector2(thing.X, thing.Z) + ShadowsWay * thing.Y;
            (least, most) = (Vector2.Min(least, at), Vector2.Max(most, at));
        }
        (least, most) = (
            Vector2.Max(least - new Vector2(radius * Outline + Blur), -edge),
            Vector2.Min(most + new Vector2(radius * Outline + Blur), edge)
        );
        if (least.X > most.X || least.Y > most.Y)
            return;
        for (int corner = 0; corner < 8; corner++)
            Add(new((corner & 1) == 0 ? least.X : most.X, (corner & 4) == 0 ? 0 : .1f, (corner & 2) == 0 ? least.Y : most.Y), 0);
    }

    void Add(Vector3 middle, float radius)
    {
        float far = Vector3.Transform(middle, lens.View).Z;
        // A sphere close to the camera could cover any part of the screen.
        if (far <= radius * 2 || far <= .1f)
        {
            isEverything = true;
            return;
        }
        Vector2 at = lens.ToPicture(middle, out float scale);
        float wide = radius * scale * far / (far - radius) * Outline;
        (left, top) = (MathF.Min(left, at.X - wide), MathF.Min(top, at.Y - wide));
        (right, bottom) = (MathF.Max(right, at.X + wide), MathF.Max(bottom, at.Y + wide));
    }

    static bool Same(in TileInstance a, in TileInstance b) =>
        MemoryMarshal
            .AsBytes(new ReadOnlySpan<TileInstance>(in a))
            .SequenceEqual(MemoryMarshal.AsBytes(new ReadOnlySpan<TileInstance>(in b)));
}
