/*
 * Draws glowing shapes whose edges fade to transparent. Rings and whirlwinds fill the points and
 * colours of a Band, a mesh whose triangle indices are fixed when it is made, and then draw it;
 * rays are wedges in one path under a radial gradient. The two bands are fields that each draw
 * overwrites in full, so one painter must not draw two rings or two whirlwinds at the same time.
 * Mesh vertices are projected one by one, which gives rings and whirlwinds their perspective.
 */
using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.Effects;

/// <summary>Draws rings, rays and whirlwinds.</summary>
public sealed partial class EffectPainter
{
    // A triangle strip with three rows of vertices (transparent, opaque, transparent), since Skia does not antialias meshes.
    sealed class Band(int steps)
    {
        /// <summary>
        /// Steps need points at both ends, hence one row more than there are steps: 56 steps take
        /// 57 * 3 = 171 points. Point "line" of row i is at i * 3 + line, and those who fill the
        /// arrays must keep to that.
        /// </summary>
        public readonly SKPoint[] Points = new SKPoint[(steps + 1) * 3];
        public readonly SKColor[] Colours = new SKColor[(steps + 1) * 3];
        readonly ushort[] corners = Corners(steps);

        /// <summary>
        /// Two quads for each step, one on either side of the opaque line, and two triangles for
        /// each quad. For i = 0 and side = 1, q is 1 and the triangles are 1-2-4 and 2-5-4.
        /// </summary>
        static ushort[] Corners(int steps)
        {
            var corners = new List<ushort>();
            for (int i = 0; i < steps; i++)
            for (int side = 0; side < 2; side++)
            {
                int q = i * 3 + side;
                // The indices are ushort, so a band can have at most 21844 steps before they
                // overflow.
                foreach (int corner in new[] { q, q + 1, q + 3, q + 1, q + 4, q + 3 })
                    corners.Add((ushort)corner);
            }
            return [.. corners];
        }

        /// <summary>
        /// Dst keeps the vertex colours and drops the paint's, which is why callers can pass black.
        /// The paint's own blend mode still decides how the strip is laid on the canvas.
        /// </summary>
        public void Draw(SKCanvas canvas, SKPaint paint) =>
            canvas.DrawVertices(SKVertexMode.Triangles, Points, null, Colours, SKBlendMode.Dst, corners, paint);
    }

    const int RingSteps = 56,
        RibbonSteps = 36;
    readonly Band ring = new(RingSteps),
        ribbon = new(RibbonSteps);

    void DrawRing(SKCanvas canvas, in Moment m)
    {
        float radius = m["radius", .1f],
            width = m["width", .02f];
        bool flower = m.Part.Word("shape") == "flower",
            flat = m.Flat;
        Vector3 at = m.At;
        SKColor colour = m.Colour,
            clear = colour.WithAlpha(0);
        // The last row falls on the first, at a full turn, and so closes the ring.
        for (int i = 0; i <= RingSteps; i++)
        {
            float angle = i * MathF.Tau / RingSteps;
            var (sin, cos) = MathF.SinCos(angle);
            // A flower has its four petals on the diagonals.
            float shape = flower ? MathF.Max(MathF.Abs(MathF.Cos(angle - .785f)), MathF.Abs(MathF.Sin(angle - .785f))) * 1.15f : 1;
            for (int line = 0; line < 3; line++)
            {
                // The opaque line runs at the radius and the clear ones a width inside and outside
                // it. Without the floor at 0, radius .01 and width .02 would put the inner line at
                // -.01, across the centre. A flower's radius varies from .81 to 1.15 times the
                // plain one.
                float r = MathF.Max(radius * shape + (line - 1) * width, 0);
                // A flat ring stands in the x-y plane; otherwise it lies level, in x-z.
                var (point, _) = m.Project(at + (flat ? new Vector3(cos * r, sin * r, 0) : new Vector3(cos * r, 0, sin * r)));
                ring.Points[i * 3 + line] = new(point.X, point.Y);
                ring.Colours[i * 3 + line] = line == 1 ? colour : clear;
            }
        }
        ring.Draw(canvas, Paint(SKColors.Black, m.Mix));
    }

    static void DrawRays(SKCanvas canvas, in Moment m)
    {
        int count = (int)m["count", 16];
        float radius = m["radius", 300],
            share = m["share", .5f];
        SKColor colour = m.Colour;
        // All wedges go into one path and are filled once, so their common tip is not blended
        // again for each ray.
        using var builder = new SKPathBuilder();
        for (int i = 0; i < count; i++)
        {
            // With 16 rays and share .5, an even ray is 11.25 degrees wide in its slot of 22.5,
            // and an odd one 6.75.
            float angle = i * MathF.Tau / count,
                half = MathF.PI / count * share * (i % 2 == 0 ? 1 : .6f);
            builder.MoveTo(0, 0);
            builder.LineTo(MathF.Cos(angle - half) * radius, MathF.Sin(angle - half) * radius);
            builder.LineTo(MathF.Cos(angle + half) * radius, MathF.Sin(angle + half) * radius);
            builder.Close();
        }
        using SKPath path = builder.Detach();
        using var paint = new SKPaint
        {
            IsAntialias = true,
            BlendMode = m.Mix,
            Shader = SKShader.CreateRadialGradient(
                default,
                radius,
                [colour, colour.WithAlpha((byte)(colour.Alpha * .45f)), colour.WithAlpha(0)],
                [0, .45f, 1],
                SKShaderTileMode.Clamp
            ),
        };
        var (at, _) = m.Project(m.At);
        canvas.Save();
        canvas.Translate(at.X, at.Y);
        canvas.RotateDegrees(m["turn"]);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }

    /// <summary>
    /// Draws a whirlwind: stacked rotating bands that widen towards the top. "tail" and "head" are the lowest and highest visible
    /// heights.
    /// </summary>
    void DrawRibbon(SKCanvas canvas, in Moment m)
    {
        int count = (int)m["count", 1];
        float height = m["height", .6f],
            foot = m["radius", .05f],
            top = m["top", .25f],
            width = m["width", .02f],
            spin = m["turn"],
            head = m["head", 1],
            tail = m["tail"],
            arc = m["arc", 250],
            time = m.Time;
        SKColor colour = m.Colour,
            clear = colour.WithAlpha(0);
        for (int band = 0; band < count; band++)
        {
            // Here h is the middle of the band as a share of the height, and a band fades while
            // "head" or "tail" passes it. With 4 bands, the lowest has h = .125: head 0 hides it,
            // .125 shows it by half and .25 in full.
            float h = (band + .5f) / count,
                stands = Math.Clamp((head - h) * count + .5f, 0, 1) * Math.Clamp((h - tail) * count + .5f, 0, 1);
            if (stands <= 0)
                continue;
            float radius = float.Lerp(foot, top, MathF.Pow(h, 1.25f)),
                start = spin * (1.15f - .3f * h) + band * 137; // lower bands turn faster, and no two begin at the same side
            // The sway is multiplied by h, so it dies out towards the foot.
            Vector3 middle = m.At + new Vector3(MathF.Sin(h * 3.2f + time * 5), 0, MathF.Cos(h * 2.7f + time * 4)) * .035f * h;
            // A point at share u of the arc. Over the arc the band widens by 10% and climbs .55 of
            // a band's height; "ahead" moves only the angle.
            Vector3 Point(float u, float ahead)
            {
                var (sin, cos) = MathF.SinCos((start + (u + ahead) * arc) * MathF.PI / 180);
                float r = radius * (1 + .10f * u);
                return middle + new Vector3(cos * r, height * (h + (.55f * u - .25f) / count), sin * r);
            }
            for (int i = 0; i <= RibbonSteps; i++)
            {
                // Zero at both ends and greatest at u = .37, so the band tapers, more slowly
                // towards its end.
                float u = i / (float)RibbonSteps,
                    swell = MathF.Sin(MathF.PI * MathF.Pow(u, .7f));
                var (at, unit) = m.Project(Point(u, 0));
                // A point 1% of the arc further on gives the band's direction on the canvas.
                Vector2 along = m.Project(Point(u, .01f)).At - at;
                // Where the two points nearly coincide, normalizing would give NaN, so a fixed
                // direction steps in.
                along = along.Length() > 1e-3f ? Vector2.Normalize(along) : Vector2.UnitX;
                Vector2 across = new Vector2(-along.Y, along.X) * width * (.6f + .8f * h) * unit * swell;
                float depth = .5f - .4f * MathF.Sin((start + u * arc) * MathF.PI / 180); // the far side is paler
                // At u = 1 the rounded pi makes swell slightly negative, and a fractional power of
                // that is NaN; hence the Max.
                SKColor lit = colour.WithAlpha(
                    (byte)(colour.Alpha * Math.Clamp(depth, .25f, 1) * MathF.Pow(MathF.Max(swell, 0), .6f) * stands)
                );
                for (int line = 0; line < 3; line++)
                {
                    Vector2 edge = at + across * (line - 1);
                    ribbon.Points[i * 3 + line] = new(edge.X, edge.Y);
                    ribbon.Colours[i * 3 + line] = line == 1 ? lit : clear;
                }
            }
            // Must stay inside the loop, since the next band overwrites the same arrays.
            ribbon.Draw(canvas, Paint(SKColors.Black, m.Mix));
        }
    }
}
