/*
 * Draws a four-petalled emblem, a five-petalled bloom and a branch at the place of a Moment. Each
 * Draw method lets MoveTo save and shift the canvas, and restores it at the end. The emblem and
 * the fully open bloom go through Cache.Draw with a paint callback, while an opening bloom and the
 * branch are drawn straight to the canvas. The Paint methods work around the origin and layer from
 * back to front with one paint, so the order of their steps decides what covers what.
 */
using SkiaSharp;
using static Lumora.Engine.Effects.EffectPalette;

namespace Lumora.Engine.Effects;

/// <summary>Draws the flower emblem, and the kapok: a branch that grows, and flowers that open on it.</summary>
public sealed partial class EffectPainter
{
    /// <summary>
    /// PaintFlower gets only the key, so whatever changes the picture must be in it; here that is
    /// the colour.
    /// </summary>
    void DrawFlower(SKCanvas canvas, in Moment m)
    {
        MoveTo(canvas, m);
        canvas.RotateDegrees(m["turn"]);
        Cache.Draw(
            canvas,
            new("flower", Style: m.Part.Word("colour", "sky-400")),
            new(70, 74),
            m.AtRest("size", 1),
            m["size", 1],
            m.Opacity,
            PaintFlower
        );
        canvas.Restore();
    }

    /// <summary>
    /// Four circles that all pass through the origin, with centres on the diagonals. Radius 25 puts
    /// the centres 17.7 off each axis, so the outline reaches 42.7 each way. The caller disposes of
    /// the path.
    /// </summary>
    static SKPath Begonia(float radius)
    {
        using var builder = new SKPathBuilder();
        for (int petal = 0; petal < 4; petal++)
        {
            var (sin, cos) = MathF.SinCos((petal * 90 + 45) * MathF.PI / 180);
            builder.AddCircle(radius * cos, radius * sin, radius);
        }
        using SKPath circles = builder.Detach();
        // Merges the overlapping circles into one outline; without it a stroke would also draw the
        // arcs inside the flower.
        return circles.Simplify();
    }

    static void PaintFlower(SKCanvas canvas, EffectKey key)
    {
        // "sky-400", the default of DrawFlower, has no case of its own and takes the last one, as
        // an unknown name does.
        var (top, bottom, lip) = key.Style switch
        {
            "gold-400" => ("#FAD27A", "#E0952A", "#8A5413"),
            "cinnabar-500" => ("#DE5A43", "#B53523", "#7E1F14"),
            "jade-500" => ("#2B8E7B", "#14584E", "#0B3B36"),
            _ => ("#3F8FCB", "#22608F", "#173F61"),
        };
        using SKPath flower = Begonia(25),
            inner = Begonia(22);
        using var paint = new SKPaint { IsAntialias = true, Color = Colour("shade", .55f) };
        DrawBlurred(canvas, flower, paint, 5, 9);
        Flat(paint, Colour(lip));
        // The lip shows only as an edge below, since the face drawn next covers the rest.
        DrawLower(canvas, flower, paint, 4.5f);
        Blend(paint, -45, 45, top, bottom);
        canvas.DrawPath(flower, paint);
        Line(paint, 2.2f);
        Blend(paint, -45, 45, "gold-200", "#B8791F");
        canvas.DrawPath(flower, paint);
        Line(paint, 1.3f);
        Flat(paint, Colour("ivory-50", .3f));
        canvas.DrawPath(inner, paint);
    }

    static readonly SKPath KapokPetal = SKPath.ParseSvgPathData(
        "M0 6C-20-4-40-34-34-62C-30-84-12-92 0-84C12-92 30-84 34-62C40-34 20-4 0 6Z"
    );
    static readonly SKPath KapokVein = SKPath.ParseSvgPathData("M0-6C-1-30-1-50 0-70M-5-10C-14-32-18-46-17-62M5-10C14-32 18-46 17-62");

    void DrawBloom(SKCanvas canvas, in Moment m)
    {
        float open = m["open", 1],
            size = m["size", 60] / 100;
        // Returns before MoveTo, so no saved canvas state is left behind.
        if (open <= .01f)
            return;
        MoveTo(canvas, m);
        canvas.RotateDegrees(m["turn"]);
        // Grows from 35% to full size: size .6 and open .5 give .405, and open 1 gives size
        // itself.
        float now = size * (.35f + .65f * open);
        // Petals are drawn live while they move; the open flower is a cached image.
        if (open == 1)
            Cache.Draw(canvas, new("bloom"), new(100, 106), size, now, m.Opacity, (c, _) => PaintBloom(c, 1));
        else
        {
            canvas.Scale(now);
            PaintBloom(canvas, open);
        }
        canvas.Restore();
    }

    static void PaintBloom(SKCanvas canvas, float open)
    {
        using var paint = new SKPaint { IsAntialias = true };
        paint.Shader = SKShader.CreateRadialGradient(
            new(0, 8),
            96,
            [Colour("shade", .55f), Colour("shade", .45f), Colour("shade", 0)],
            [0, .6f, 1],
            SKShaderTileMode.Clamp
        );
        canvas.DrawCircle(0, 8, 96, paint);
        // 2 and 5 share no factor, so the turns 0, 144, 288, 72 and 216 degrees come up once each.
        for (int i = 0; i < 5; i++)
        {
            canvas.Save();
            canvas.RotateDegrees(i * 2 % 5 * 72); // not one after the other, so that each lies over one neighbour and under the other
            // Comes after the rotation, so it acts along the petal's own axes: at open 0 a petal
            // has 50% of its width and 62% of its length.
            canvas.Scale(.50f + .50f * open, .62f + .38f * open);
            // The vein of the petal before left the paint on stroke.
            paint.Style = SKPaintStyle.Fill;
            Blend(paint, 0, -88, "#8E2317", "#D2452F", "#F0814A");
            canvas.DrawPath(KapokPetal, paint);
            Line(paint, 2.4f);
            Flat(paint, Colour("#7E1F14", .55f));
            canvas.DrawPath(KapokPetal, paint);
            Line(paint, 1.6f);
            paint.Color = Colour("#FFD9A0", .30f);
            canvas.DrawPath(KapokVein, paint);
            canvas.Restore();
        }
        paint.Style = SKPaintStyle.Fill;
        paint.Color = Colour("#7E1F14");
        canvas.DrawCircle(0, 0, 15, paint);
        for (int i = 0; i < 16; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
            // Long and short stamens alternate. At open 0 they reach 10.8 and 7.6, still beyond
            // the 6 at which their lines begin.
            float reach = (i % 2 == 0 ? 27 : 19) * (.4f + .6f * open);
            Line(paint, 2);
            paint.Color = Colour("#F6C56A");
            canvas.DrawLine(cos * 6, sin * 6, cos * reach, sin * reach, paint);
            paint.Style = SKPaintStyle.Fill;
            paint.Color = Colour(i % 2 == 0 ? "gold-200" : "gold-600");
            canvas.DrawCircle(cos * reach, sin * reach, 3.6f, paint);
        }
    }

    static void DrawBranch(SKCanvas canvas, in Moment m)
    {
        float grown = m["grow", 1];
        if (grown <= .001f)
            return;
        using SKPath path = SKPath.ParseSvgPathData(m.Part.Word("path"));
        // The branch grows because only this share of the path is stroked; the cap also takes care
        // of values above 1.
        using var trim = SKPathEffect.CreateTrim(0, MathF.Min(grown, .9999f));
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
            PathEffect = trim,
        };
        MoveTo(canvas, m);
        canvas.Scale(m["size", 1]);
        // From the widest stroke to the thinnest, so that each leaves the edges of the one before
        // in sight. On a level stretch the last spans -5.25 to -2.75, inside the 13 wide one at
        // -6.5 to 6.5, and reads as light from above.
        foreach (
            var (width, colour, alpha, lower) in new[]
            {
                (15f, "shade", .45f, 6f),
                (13f, "#2A1710", 1f, 0f),
                (8f, "#5B3826", 1f, -1.5f),
                (2.5f, "#9A6B48", .8f, -4f),
            }
        )
        {
            paint.StrokeWidth = width;
            paint.Color = Colour(colour, alpha * m.Opacity);
            DrawLower(canvas, path, paint, lower);
        }
        canvas.Restore();
    }
}
