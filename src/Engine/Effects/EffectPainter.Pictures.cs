using System.Numerics;
using Lumora.Engine.Art;
using SkiaSharp;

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
                angle = first + turn + arc * i / (arc < 360 ? count - 1 : count); // an open arc has one at each end
                var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
                (x, y) = (sin * radius.X, -cos * radius.Y);
            }
            else
                (x, y) = ((i - (count - 1) / 2f) * step + (i / group - (groups - 1) / 2f) * gap, 0);
            var picture = Art.Get(names[i % names.Length]);
            float now = size * Arrive(come),
                width = picture.Size.Width / 2,
                height = picture.Size.Height / 2;
            SKPaint paint = Paint(SKColors.White.WithAlpha((byte)(255 * Math.Clamp(m.Opacity * come * 3, 0, 1))));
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
}
