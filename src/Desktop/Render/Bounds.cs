using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render;

/// <summary>Radii of the spheres that enclose the things on the table, at a scale of 1.</summary>
static class Bounds
{
    public const float Tile = .065f,
        Marker = .12f,
        Dashboard = .33f;

    /// <summary>In hand lengths.</summary>
    public const float Hand = .7f,
        Sleeve = .3f;

    /// <summary>Half way from the wrist to the finger tips.</summary>
    public static Vector3 HandCentre(in ArmInstance arm) => Vector3.Transform(new(0, 0, -.5f), arm.Hand);

    /// <summary>Along the axis that is stretched most.</summary>
    public static float ScaleOf(in Matrix4x4 place) => MathF.Max(place.X.Length(), MathF.Max(place.Y.Length(), place.Z.Length()));
}
