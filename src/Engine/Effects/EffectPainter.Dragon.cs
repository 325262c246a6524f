using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.Effects;

/// <summary>
/// Draws a dragon that flies along a path. Its body is a row of overlapping segments at the head's earlier positions, so it follows the
/// curves.
/// </summary>
public sealed partial class EffectPainter
{
    /// <summary>Of a dragon of size 1: from one segment to the next, how thick the body is, and how far it sways to each side.</summary>
    const float SegmentLength = 8,
        Thickness = 58,
        Sway = 8;

    /// <summary>The flight paths that have been drawn, by their SVG path data.</summary>
    readonly Dictionary<string, SKPathMeasure> flightPaths = [];

    /// <summary>
    /// "path" is the flight path, "way" the head's progress along it (0 to 1), "long" the body's length, "colour" gold or jade.
    /// </summary>
    void DrawDragon(SKCanvas canvas, in Moment m)
    {
        string path = m.Part.Word("path"),
            kind = m.Part.Word("colour", "gold");
        if (!flightPaths.TryGetValue(path, out SKPathMeasure? measure))
            flightPaths[path] = measure = new SKPathMeasure(SKPath.ParseSvgPathData(path));
        float size = m["size", 1],
            head = m["way", 1] * measure.Length,
            length = m["long", 1200],
            time = m.Time;
        bool mirrored = m.Part.Is("mirror");
        var (middle, _) = m.Project(m.At);

        (Vector2 At, float Turn) PlaceAt(float way)
        {
            measure.GetPositionAndTangent(way, out SKPoint at, out SKPoint along);
            // Waves run from the head to the tail. The head keeps to the path; the full sway begins 260 units behind it.
            float behind = head - way,
                aside = MathF.Sin(behind / 62 - time * 5) * Sway * size * MathF.Min(1, behind / 260);
            var place = new Vector2(at.X - along.Y * aside, at.Y + along.X * aside);
            float turn = MathF.Atan2(along.Y, along.X) * (180 / MathF.PI);
            return mirrored ? (middle + place with { X = -place.X }, 180 - turn) : (middle + place, turn);
        }

        SKColor white = EffectPalette.Colour("#FFFFFF", m.Opacity);
        int segments = (int)(length / (SegmentLength * size)),
            evenSegment = pictures.Find($"scale-{kind}0"),
            oddSegment = pictures.Find($"scale-{kind}1"),
            fin = pictures.Find("fin"),
            claw = pictures.Find($"claw-{kind}");
        // From the tail, so that each segment covers the one behind it.
        for (int i = segments; i > 0; i--)
        {
            float way = head - i * SegmentLength * size,
                share = i / (float)segments;
            if (way <= 0)
                continue;
            var (at, turn) = PlaceAt(way);
            float thick = Thickness * size * Girth(share);
            if (thick < 3)
                continue;
            bool hasLeg = i == segments / 4 || i == segments * 5 / 9;
            if (hasLeg)
                sprites.Add(new Sprite(claw, at + Offset(turn, -thick * .1f, thick * .95f), thick * 1.5f, turn, white));
            if (i % 4 == 0)
                sprites.Add(new Sprite(fin, at + Offset(turn, -thick * .18f, -thick * .62f), thick * .8f, turn, white));
            sprites.Add(new Sprite(i % 2 == 0 ? evenSegment : oddSegment, at, thick, turn, white));
        }
        DrawSprites(canvas, SKBlendMode.SrcOver);
        DrawHead(canvas, m, PlaceAt(head), kind, size);

        // An offset in the body's own frame, so that back and belly turn with the direction of flight.
        static Vector2 Offset(float turn, float ahead, float down)
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            return new(cos * ahead - sin * down, sin * ahead + cos * down);
        }
    }

    /// <summary>How thick the body is, from 0 to 1, at that share of its length: it swells behind the neck and tapers to the tail.</summary>
    static float Girth(float share)
    {
        const float neck = .74f,
            thickest = .25f;
        return share < thickest ? float.Lerp(neck, 1, share / thickest) : MathF.Pow(1 - (share - thickest) / (1 - thickest), .6f);
    }

    void DrawHead(SKCanvas canvas, in Moment m, (Vector2 At, float Turn) place, string kind, float size)
    {
        if (Art?.Get($"dragon-{kind}") is not { } head)
            return;
        canvas.Save();
        canvas.Translate(place.At.X, place.At.Y);
        canvas.RotateDegrees(place.Turn);
        canvas.Scale(size * .86f, MathF.Cos(place.Turn * MathF.PI / 180) < 0 ? -size * .86f : size * .86f); // never upside down
        head.Draw(canvas, SKRect.Create(-78, -96, head.Size.Width, head.Size.Height), Paint(EffectPalette.Colour("#FFFFFF", m.Opacity)));
        canvas.Restore();
    }
}
