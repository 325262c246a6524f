/*
 * Paints an arc as 13 side-by-side strands, each a band with a coloured centre line and
 * transparent edges. DrawBrush varies each strand's ends through Chance, then fills the ring
 * buffer with three points per step and draws it before the next strand overwrites it.
 */
using System.Numerics;
using SkiaSharp;
using static Lumora.Engine.Effects.EffectPalette;

namespace Lumora.Engine.Effects;

/// <summary>Draws a brush stroke.</summary>
public sealed partial class EffectPainter
{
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
            // Runs from -1 at the first strand through 0 at the seventh to 1 at the last.
            float side = (strand / (strands - 1f) - .5f) * 2,
                dry = Chance(7, strand, 0),
                end = sweep * (.90f + .10f * Chance(7, strand, 1)),
                start = begun * (1 + .3f * dry) + 14 * dry;
            // Once "lift" has moved the start past the end, nothing of the strand is left.
            if (end <= start)
                continue;
            SKColor colour = Colour(tints[strand % tints.Length], m.Opacity * (.55f + .45f * (1 - side * side))),
                clear = colour.WithAlpha(0);
            for (int i = 0; i <= RingSteps; i++)
            {
                float u = i / (float)RingSteps,
                    angle = (from + float.Lerp(start, end, u)) * MathF.PI / 180;
                // The brush is pressed down in the first third and thins out towards its end.
                float press = MathF.Sin(MathF.PI * MathF.Pow(u * .94f + .03f, .6f));
                var (sin, cos) = MathF.SinCos(angle);
                // Light pressure draws the strands together: at width 40 the outermost lies 20
                // from the middle line at full pressure, but under 8 at the tip.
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
