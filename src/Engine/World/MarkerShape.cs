using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>
/// The shape of the last-discard marker: eight faces, point down. It always moves, so it is normally drawn in 2D over the static table.
/// It is rendered in 3D only while an arm could pass in front of it.
/// </summary>
public static class MarkerShape
{
    public readonly record struct Side(Vector3 A, Vector3 B, Vector3 C, Vector3 Normal);

    public static readonly Side[] Sides = Make();

    static readonly SKPath Triangle = MakeTriangle();

    static readonly Vector3 Light = Vector3.Normalize(new(-.5f, .6f, -.6f));

    static Side[] Make()
    {
        (float Radius, float Y)[] rings = [(0, 0), (.0215f, .040f), (0, .056f)];
        Vector3 At(int ring, float angle) =>
            new(MathF.Cos(angle) * rings[ring].Radius, rings[ring].Y, MathF.Sin(angle) * rings[ring].Radius);
        var sides = new List<Side>();
        for (int quarter = 0; quarter < 4; quarter++)
            foreach (int end in new[] { 0, 2 })
            {
                float from = quarter * MathF.PI / 2 + .785f,
                    to = from + MathF.PI / 2;
                Vector3 a = At(end, from),
                    b = At(1, from),
                    c = At(1, to),
                    normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
                // The corners run either way round, so the normal is turned away from the marker's middle.
                sides.Add(new Side(a, b, c, Vector3.Dot(normal, (a + b + c) / 3 - new Vector3(0, .032f, 0)) < 0 ? -normal : normal));
            }
        return [.. sides];
    }

    /// <summary>The face colour; it matches the 3D marker's shader.</summary>
    static SKColor Colour(Vector3 normal)
    {
        float d = MathF.Max(Vector3.Dot(normal, Light), 0),
            shine = MathF.Pow(d, 12) * .4f;
        static byte Part(float dark, float bright, float d, float shine) =>
            (byte)(MathF.Sqrt(Math.Clamp(float.Lerp(dark, bright, d) + shine, 0, 1)) * 255);
        return new(Part(.62f, 1.15f, d, shine), Part(.27f, .80f, d, shine), Part(.03f, .26f, d, shine));
    }

    /// <summary>Draws the marker without allocating, since it animates while everything else is idle.</summary>
    /// <param name="paint">An antialiased paint; its colour is overwritten.</param>
    public static void Draw(SKCanvas canvas, in Lens lens, in Matrix4x4 place, SKPaint paint)
    {
        Matrix4x4.Invert(lens.View, out Matrix4x4 camera);
        foreach (Side side in Sides)
        {
            Vector3 a = Vector3.Transform(side.A, place),
                normal = Vector3.TransformNormal(side.Normal, place);
            if (Vector3.Dot(normal, camera.Translation - a) <= 0)
                continue;
            Vector2 first = lens.ToPicture(a),
                second = lens.ToPicture(Vector3.Transform(side.B, place)),
                third = lens.ToPicture(Vector3.Transform(side.C, place));
            paint.Color = Colour(normal);
            canvas.Save();
            canvas.Concat(Onto(first, second, third));
            canvas.DrawPath(Triangle, paint);
            canvas.Restore();
        }
    }

    /// <summary>Maps the triangle (0, 0), (1, 0), (0, 1) onto three points, slightly enlarged so that no seams show.</summary>
    static SKMatrix Onto(Vector2 a, Vector2 b, Vector2 c)
    {
        Vector2 middle = (a + b + c) / 3;
        a = Grown(a);
        b = Grown(b);
        c = Grown(c);
        return new(b.X - a.X, c.X - a.X, a.X, b.Y - a.Y, c.Y - a.Y, a.Y, 0, 0, 1);

        Vector2 Grown(Vector2 corner) => corner + (corner - middle) / MathF.Max((corner - middle).Length(), .01f) * .3f;
    }

    static SKPath MakeTriangle()
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly([new(0, 0), new(1, 0), new(0, 1)]);
        return builder.Detach();
    }
}
