using System.Numerics;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Engine.Effects;

/// <summary>Where an effect plays.</summary>
/// <param name="Lens">The camera that looks at the table, in the units of the canvas.</param>
public readonly record struct EffectPlace(Lens Lens)
{
    /// <summary>The place on the table. Heights count from the cloth.</summary>
    public Vector3 At { get; init; }

    /// <summary>The seat's rotation in degrees: Front 180, Right 90, Top 0, Left 270.</summary>
    public float Yaw { get; init; } = 180;

    /// <summary>Scales the clip's 3D parts; 2D parts keep their size.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Its opacity: 1 is the clip's own.</summary>
    public float Opacity { get; init; } = 1;

    /// <summary>The origin of 2D parts on the canvas.</summary>
    public Vector2 Spot { get; init; } = Lens.Size / 2;

    /// <summary>The canvas positions from which coins fly to <see cref="Spot"/>.</summary>
    public IReadOnlyList<Vector2> Sources { get; init; } = [];

    /// <summary>The outlines of the tiles around, which hide parts that are "behind" them.</summary>
    public SKPath? Tiles { get; init; }

    /// <summary>Replacements for the clip's texts, by part name.</summary>
    public IReadOnlyDictionary<string, string>? Words { get; init; }

    /// <summary>
    /// Projects a clip point (x to the player's right, z towards the table's centre) to the canvas, with the size of one table unit
    /// there.
    /// </summary>
    internal (Vector2 At, float Unit) Project(Vector3 local, bool flat)
    {
        if (flat)
            return (Spot + new Vector2(local.X, local.Y), 1);
        Vector3 world = At + Vector3.TransformNormal(new(-local.X, local.Y, -local.Z), Space.Turn(0, Yaw, 0)) * Scale;
        Vector2 at = Lens.ToPicture(world, out float unit);
        return (at, unit * Scale);
    }
}
