/*
 * Draws a cloud with a soft shade and curled lines at a part's projected position. DrawCloud sets
 * position, mirroring, size and opacity, while PaintCloud supplies the fixed picture that the
 * cache stores as a bitmap.
 */
using SkiaSharp;
using static Lumora.Engine.Effects.EffectPalette;

namespace Lumora.Engine.Effects;

/// <summary>Draws the cloud ornament.</summary>
public sealed partial class EffectPainter
{
    static readonly SKPath CloudBody = SKPath.ParseSvgPathData(
        "M-50 20C-68 20-70-4-52-8C-54-28-30-36-20-24C-16-46 20-46 22-22C34-30 52-18 46-4C64-4 64 20 46 20Z"
    );
    static readonly SKPath CloudCurl = SKPath.ParseSvgPathData(
        "M-44 10C-56 8-54-2-45-1C-39 0-40 7-45 6M-14-12C-16-32 16-32 15-12C14 0-3 0-3-10C-3-17 7-16 6-10M36-4C28-14 20-2 30 4C36 7 40 0 35-1M-26 12H26"
    );

    void DrawCloud(SKCanvas canvas, in Moment m)
    {
        var (_, unit) = m.Project(m.At);
        MoveTo(canvas, m);
        if (m.Part.Is("mirror"))
            canvas.Scale(-1, 1);
        float size = m["size", 1] * unit / 100;
        // The key holds nothing but the kind, so PaintCloud must not depend on the moment; opacity
        // is applied to the bitmap instead.
        Cache.Draw(canvas, new("cloud"), new(88, 62), size, size, m.Opacity, (c, _) => PaintCloud(c));
        canvas.Restore();
    }

    static void PaintCloud(SKCanvas canvas)
    {
        // One paint serves all three layers, changed between them, so the order must stay: shade,
        // body, curls.
        using var paint = new SKPaint { IsAntialias = true, Color = Colour("shade", .35f) };
        DrawBlurred(canvas, CloudBody, paint, 5, 8);
        Blend(paint, -40, 22, "#F4FBF6", "#9CCBBD");
        canvas.DrawPath(CloudBody, paint);
        Line(paint, 2.2f);
        paint.StrokeCap = SKStrokeCap.Round;
        Flat(paint, Colour("#2B7F70", .75f));
        canvas.DrawPath(CloudCurl, paint);
    }
}
