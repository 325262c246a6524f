using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>
/// The golden drop over the last discard: eight flat sides, its point down. It never rests, so it is drawn flat over a
/// table that does; only among moving arms, which may pass before it, it is a solid thing like others.
/// </summary>
public static class MarkerShape
{
    public readonly record struct Side(Vector3 A, Vector3 B, Vector3 C, Vector3 Normal);

    public static readonly Side[] Sides = Make();

    static readonly Vector3 Light = Vector3.Normalize(new(-.5f, .6f, -.6f));

    static Side[] Make()
    {
        (float Radius, float Y)[] rings = [(0, 0), (.0215f, .040f), (0, .056f)];
        Vector3 At(int ring, float angle) => new(MathF.Cos(angle) * rings[ring].Radius, rings[ring].Y, MathF.Sin(angle) * rings[ring].Radius);
        var sides = new List<Side>();
        for (int quarter = 0; quarter < 4; quarter++)
        foreach (int end in new[] { 0, 2 })
        {
            float from = quarter * MathF.PI / 2 + .785f, to = from + MathF.PI / 2;
            Vector3 a = At(end, from), b = At(1, from), c = At(1, to), normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
            sides.Add(new Side(a, b, c, Vector3.Dot(normal, (a + b + c) / 3 - new Vector3(0, .032f, 0)) < 0 ? -normal : normal));
        }
        return [.. sides];
    }

    /// <summary>The same gold as the solid one's shader gives.</summary>
    static SKColor Colour(Vector3 normal)
    {
        float d = MathF.Max(Vector3.Dot(normal, Light), 0), shine = MathF.Pow(d, 12) * .4f;
        static byte Part(float dark, float bright, float d, float shine) => (byte)(MathF.Sqrt(Math.Clamp(float.Lerp(dark, bright, d) + shine, 0, 1)) * 255);
        return new(Part(.62f, 1.15f, d, shine), Part(.27f, .80f, d, shine), Part(.03f, .26f, d, shine));
    }

    public static void Draw(SKCanvas canvas, in Lens lens, in Matrix4x4 place)
    {
        Matrix4x4.Invert(lens.View, out Matrix4x4 camera);
        using var paint = new SKPaint { IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeWidth = .4f, StrokeJoin = SKStrokeJoin.Round }; // the stroke closes the seams
        foreach (Side side in Sides)
        {
            Vector3 a = Vector3.Transform(side.A, place), normal = Vector3.TransformNormal(side.Normal, place);
            if (Vector3.Dot(normal, camera.Translation - a) <= 0) continue;
            Vector2 first = lens.ToPicture(a), second = lens.ToPicture(Vector3.Transform(side.B, place)), third = lens.ToPicture(Vector3.Transform(side.C, place));
            using var builder = new SKPathBuilder();
            builder.AddPoly([new(first.X, first.Y), new(second.X, second.Y), new(third.X, third.Y)]);
            using SKPath path = builder.Detach();
            paint.Color = Colour(normal);
            canvas.DrawPath(path, paint);
        }
    }
}
