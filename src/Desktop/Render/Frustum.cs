using System.Numerics;
using Lumora.Desktop.Render.Arms;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>The part of the world that one rectangle of a picture shows, to skip what lies outside it.</summary>
readonly struct Frustum
{
    readonly Plane left,
        right,
        top,
        bottom;

    /// <param name="view">From the world to clip space, with y down.</param>
    public Frustum(in Matrix4x4 view, SKRectI part, SKSizeI picture)
    {
        Vector4 x = new(view.M11, view.M21, view.M31, view.M41),
            y = new(view.M12, view.M22, view.M32, view.M42),
            w = new(view.M14, view.M24, view.M34, view.M44);
        left = Plane.Normalize(new(x - w * ToClip(part.Left, picture.Width)));
        right = Plane.Normalize(new(w * ToClip(part.Right, picture.Width) - x));
        top = Plane.Normalize(new(y - w * ToClip(part.Top, picture.Height)));
        bottom = Plane.Normalize(new(w * ToClip(part.Bottom, picture.Height) - y));

        static float ToClip(int pixel, int size) => 2f * pixel / size - 1;
    }

    public bool Shows(in TileInstance tile) => Shows([tile.Place.Translation], Bounds.Tile * Bounds.ScaleOf(tile.Place));

    public bool Shows(in ArmInstance arm)
    {
        var forearm = Forearm.Of(arm);
        float scale = Bounds.ScaleOf(arm.Hand);
        return Shows([Bounds.HandCentre(arm)], Bounds.Hand * scale)
            || Shows([forearm.Wrist, forearm.Elbow, arm.Shoulder], Bounds.Sleeve * scale);
    }

    /// <summary>False when the spheres, and so all that lies between them, are beyond one of the sides.</summary>
    bool Shows(ReadOnlySpan<Vector3> centres, float radius) =>
        Reaches(left, centres, radius)
        && Reaches(right, centres, radius)
        && Reaches(top, centres, radius)
        && Reaches(bottom, centres, radius);

    static bool Reaches(Plane side, ReadOnlySpan<Vector3> centres, float radius)
    {
        foreach (Vector3 centre in centres)
            if (Plane.DotCoordinate(side, centre) > -radius)
                return true;
        return false;
    }
}
