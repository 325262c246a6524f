using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.Effects;

/// <summary>
/// Draws a dragon that flies along a path. Its body is a row of overlapping segments at the head's earlier positions, so it follows the
/// curves.
/// </summary>
public sealed partial class EffectPainter
{
    const float Plate = 8; // the distance between segments at size 1
    const float Thick = 58,
        Neck = .74f,
        Wave = 8;

    readonly Dictionary<string, SKPathMeasure> lines = [];

    /// <summary>
    /// "path" is the flight path, "way" the head's progress along it (0 to 1), "long" the body's length, "colour" gold or jade.
    /// </summary>
    void DrawDragon(SKCanvas canvas, in Moment m)
    {
        string line = m.Part.Word("path"),
            kind = m.Part.Word("colour", "gold");
        if (!lines.TryGetValue(line, out SKPathMeasure? measure))
            lines[line] = measure = new SKPathMeasure(SKPath.ParseSvgPathData(line));
        float size = m["size", 1],
            head = m["way", 1] * measure.Length,
            length = m["long", 1200],
            time = m.Time;
        bool mirrored = m.Part.Is("mirror");
        var (middle, _) = m.Project(m.At);

        (Vector2 At, float Turn) On(float way)
        {
            measure.GetPositionAndTangent(way, out SKPoint at, out SKPoint along);
            // The body undulates, more towards the tail.
            float off = MathF.Sin((head - way) / 62 - time * 5) * Wave * size * MathF.Min(1, (head - way) / 260);
            var place = new Vector2(at.X - along.Y * off, at.Y + along.X * off);
            float turn = MathF.Atan2(along.Y, along.X) * (180 / MathF.PI);
            return mirrored ? (middle + place with { X = -place.X }, 180 - turn) : (middle + place, turn);
        }

        SKColor white = EffectPalette.Colour("#FFFFFF", m.Opacity);
        int plates = (int)(length / (Plate * size)),
            scale = pictures.Find($"scale-{kind}0"),
            other = pictures.Find($"scale-{kind}1"),
            fin = pictures.Find("fin"),
            claw = pictures.Find($"claw-{kind}");
        for (int i = plates; i > 0; i--)
        {
            float way = head - i * Plate * size,
                share = i / (float)plates;
            if (way <= 0)
                continue;
            var (at, turn) = On(way);
            float thick = Thick * size * (share < .25f ? float.Lerp(Neck, 1, share / .25f) : MathF.Pow(1 - (share - .25f) / .75f, .6f));
            if (thick < 3)
                continue;
            bool leg = i == plates / 4 || i == plates * 5 / 9;
            if (leg)
                sprites.Add(new Sprite(claw, at + Off(turn, -thick * .1f, thick * .95f), thick * 1.5f, turn, white));
            if (i % 4 == 0)
                sprites.Add(new Sprite(fin, at + Off(turn, -thick * .18f, -thick * .62f), thick * .8f, turn, white));
            sprites.Add(new Sprite(i % 2 == 0 ? scale : other, at, thick, turn, white));
        }
        DrawSprites(canvas, SKBlendMode.SrcOver);
        DrawHead(canvas, m, On(head), kind, size);

        // An offset in the body's own frame, so that back and belly turn with the direction of flight.
        static Vector2 Off(float turn, float ahead, float down)
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            return new(cos * ahead - sin * down, sin * ahead + cos * down);
        }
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
