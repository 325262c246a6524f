using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>The outlines of tiles in the picture, which hide what 2D effects show behind them.</summary>
static class TileOutline
{
    /// <summary>Of all tiles within a distance of a place.</summary>
    public static SKPath Around(Vector3 place, float distance, List<TileInstance> tiles, in Lens lens)
    {
        using var outlines = new SKPathBuilder();
        Span<Vector2> corners = stackalloc Vector2[8];
        foreach (ref readonly TileInstance tile in CollectionsMarshal.AsSpan(tiles))
        {
            if (Vector3.DistanceSquared(tile.Place.Translation, place) > distance * distance)
                continue;
            for (int i = 0; i < corners.Length; i++)
            {
                var corner = new Vector3((i & 1) * 2 - 1, (i & 2) - 1, (i >> 1 & 2) - 1) * TileShape.Half;
                corners[i] = lens.ToPicture(Vector3.Transform(corner, tile.Place));
            }
            AddHull(outlines, corners);
        }
        return outlines.Detach();
    }

    /// <summary>Adds the convex hull of the points, walking round them like a string that is pulled tight.</summary>
    static void AddHull(SKPathBuilder path, ReadOnlySpan<Vector2> points)
    {
        int first = 0;
        for (int i = 1; i < points.Length; i++)
            if (points[i].X < points[first].X)
                first = i;
        path.MoveTo(points[first].X, points[first].Y);
        for (int at = first, steps = 0; steps < points.Length; steps++)
        {
            int next = at == 0 ? 1 : 0;
            for (int i = 0; i < points.Length; i++)
                if (i != at && Turns(points[next] - points[at], points[i] - points[at]))
                    next = i;
            at = next;
            if (at == first)
                break;
            path.LineTo(points[at].X, points[at].Y);
        }
        path.Close();
    }

    static bool Turns(Vector2 along, Vector2 other) => along.X * other.Y - along.Y * other.X < 0;
}
