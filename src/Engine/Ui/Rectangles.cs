using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>Rectangle helpers for UI transforms.</summary>
public static class Rectangles
{
    /// <summary>Whether a point of the object's own space lies in its rectangle.</summary>
    public static bool Covers(this Transform t, Vector2 point)
    {
        var corner = point - t.Corner;
        return corner.X >= 0 && corner.Y >= 0 && corner.X < t.Size.X && corner.Y < t.Size.Y;
    }

    /// <summary>Converts a point from UI coordinates to local space, allowing for rotation and scale.</summary>
    public static Vector2 ToFlat(this Transform t, Vector2 world)
    {
        var m = t.World;
        var det = m.M11 * m.M22 - m.M12 * m.M21;
        if (det == 0)
            return new(float.NaN);
        var d = world - new Vector2(m.M41, m.M42);
        return new((d.X * m.M22 - d.Y * m.M21) / det, (d.Y * m.M11 - d.X * m.M12) / det);
    }

    /// <summary>The centre of the object's rectangle in UI coordinates.</summary>
    public static Vector2 Middle(this Transform t) => t.ToWorld(new(t.Corner + t.Size / 2, 0)).AsVector2();

    /// <summary>The object's rectangle for drawing: y grows downwards from the pivot.</summary>
    internal static SKRect Box(this Transform t)
    {
        var (corner, size) = (t.Corner, t.Size);
        return new(corner.X, -corner.Y - size.Y, corner.X + size.X, -corner.Y);
    }
}
