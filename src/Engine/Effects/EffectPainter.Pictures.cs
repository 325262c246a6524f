using System.Numerics;
using Lumora.Engine.Art;
using SkiaSharp;
using static Lumora.Engine.Effects.EffectPalette;

namespace Lumora.Engine.Effects;

/// <summary>Draws sprites such as tiles, fish and lamps: one that moves, or several that appear in turn in a row or a circle.</summary>
public sealed partial class EffectPainter
{
    /// <summary>The source of the clips' sprites; without it they are not drawn.</summary>
    public ArtLibrary? Art { get; set; }

    /// <summary>
    /// "show" lists the sprites, used in rotation; "shown" is how many have appeared; "group" is the group size, and "by" how many appear
    /// at once (default: a group). With a "radius" they form a circle; otherwise a row, "step" apart with an extra "gap" between groups.
    /// </summary>
    void DrawPictures(SKCanvas canvas, in Moment m)
    {
        if (Art == null)
            return;
        string[] names = m.Part.Words("show", []);
        int count = (int)m["count", names.Length],
            group = (int)m["group", 1],
            groups = (count + group - 1) / group,
            by = (int)m["by", group];
        float shown = m["shown", count],
            size = m["size", 1],
            step = m["step"],
            gap = m["gap"],
            turn = m["turn"],
            tilt = m["tilt"],
            first = m["first"],
            arc = m["arc", 360];
        bool upright = m.Part.Is("upright"),
            round = m.Part.Track("radius") != null;
        Vector3 radius = m.Vector("radius");
        var (middle, _) = m.Project(m.At);
        for (int i = 0; i < count; i++)
        {
            float come = Math.Clamp(shown - i / by, 0, 1);
            if (come <= 0)
                continue;
            float angle = turn,
                x,
                y;
            if (round)
            {
                angle = first + turn + arc * i / (arc < 360 ? count - 1 : count);
                var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
                (x, y) = (sin * radius.X, -cos * radius.Y);
            }
            else
                (x, y) = ((i - (count - 1) / 2f) * step + (i / group - (groups - 1) / 2f) * gap, 0);
            var picture = Art.Get(names[i % names.Length]);
            float now = size * Arrive(come),
                width = picture.Size.Width / 2,
                height = picture.Size.Height / 2;
            SKPaint paint = Paint(SKColors.White.WithAlpha((byte)(255 * Math.Clamp(m.Light * come * 3, 0, 1))));
            canvas.Save();
            canvas.Translate(middle.X + x, middle.Y + y);
            canvas.RotateDegrees(
                (
                    round && !upright ? angle
                    : round ? 0
                    : turn
                ) + tilt
            );
            canvas.Scale(m.Part.Is("mirror") ? -now : now, now);
            picture.Draw(canvas, new SKRect(-width, -height, width, height), paint);
            canvas.Restore();
        }
    }

    /// <summary>The scale of an appearing sprite: it shrinks into place with a small bounce.</summary>
    static float Arrive(float share) =>
        share >= 1 ? 1
        : share < .6f ? float.Lerp(1.9f, .92f, share / .6f)
        : float.Lerp(.92f, 1, (share - .6f) / .4f);

    // ---- brush stroke ----

    /// <summary>Draws a circular brush stroke as strands of colour; "sweep" is its angle, and "lift" erases it from the start.</summary>
    void DrawBrush(SKCanvas canvas, in Moment m)
    {
        const int strands = 13;
        float sweep = m["sweep", 360],
            from = m["turn"],
            width = m["width", 40],
            begun = m["lift"];
        Vector3 radius = m.Vector("radius", new(200, 120, 0));
        string[] tints = m.Colours;
        var (middle, _) = m.Project(m.At);
        for (int strand = 0; strand < strands; strand++)
        {
            float side = (strand / (strands - 1f) - .5f) * 2,
                dry = Chance(7, strand, 0),
                end = sweep * (.90f + .10f * Chance(7, strand, 1)),
                start = begun * (1 + .3f * dry) + 14 * dry;
            if (end <= start)
                continue;
            SKColor colour = Colour(tints[strand % tints.Length], m.Light * (.55f + .45f * (1 - side * side))),
                clear = colour.WithAlpha(0);
            for (int i = 0; i <= RingSteps; i++)
            {
                float u = i / (float)RingSteps,
                    angle = (from + float.Lerp(start, end, u)) * MathF.PI / 180;
                // The brush is pressed down in the first third and thins out towards its end.
                float press = MathF.Sin(MathF.PI * MathF.Pow(u * .94f + .03f, .6f));
                var (sin, cos) = MathF.SinCos(angle);
                float off = side * width * .5f * (.35f + .65f * press),
                    thick = width / strands * (.5f + .9f * press);
                for (int line = 0; line < 3; line++)
                {
                    float r = off + (line - 1) * thick;
                    ring.Points[i * 3 + line] = new(middle.X + sin * (radius.X + r), middle.Y - cos * (radius.Y + r * .8f));
                    ring.Colours[i * 3 + line] = line == 1 ? colour.WithAlpha((byte)(colour.Alpha * MathF.Min(1, press * 1.6f))) : clear;
                }
            }
            ring.Draw(canvas, Paint(SKColors.Black, m.Mix));
        }
    }
}
