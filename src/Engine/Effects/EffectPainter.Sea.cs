/*
 * Paints a round picture of a moon behind waves, in a space where the window has radius 150
 * whatever its size on the canvas. DrawSea opens a layer for the opacity, clips to the circle for
 * sky, moon, waves and reflection, and lifts the clip to draw the frame. PaintMoon and PaintWaves
 * share its paint and rely on the state that the step before left in it.
 */
using SkiaSharp;
using static Lumora.Engine.Effects.EffectPalette;

namespace Lumora.Engine.Effects;

/// <summary>Draws the moon that rises from the waves, in a round frame.</summary>
public sealed partial class EffectPainter
{
    static readonly string[] WaveColours = ["#2E7F80", "#24706F", "#1B5F60", "#144F52", "#0E3F44"];

    static void DrawSea(SKCanvas canvas, in Moment m)
    {
        const float window = 150;
        // The moon's centre goes from y = 118 at rise 0 to -32 at rise 1.
        float radius = m["radius", window],
            rise = m["rise", 1],
            bob = m["bob"],
            moon = 118 - 150 * rise; // from below the waves to above them
        MoveTo(canvas, m);
        // The picture fades as a whole, because the layer takes the opacity; applied to each
        // shape, it would let the moon show through the waves. The bounds exceed the radius by
        // half to hold the blurred shadow.
        using (var layer = new SKPaint { Color = SKColors.White.WithAlpha((byte)(255 * Math.Clamp(m.Opacity, 0, 1))) })
            canvas.SaveLayer(new SKRect(-radius * 1.5f, -radius * 1.5f, radius * 1.5f, radius * 1.5f), layer);
        canvas.Scale(radius / window);

        using var paint = new SKPaint { IsAntialias = true, Color = Colour("shade", .6f) };
        using var builder = new SKPathBuilder();
        builder.AddCircle(0, 0, window);
        using SKPath round = builder.Detach();
        DrawBlurred(canvas, round, paint, 14, 10);
        // A second save, so that the clip can be lifted before the frame is drawn over its edge.
        canvas.Save();
        canvas.ClipPath(round, SKClipOperation.Intersect, true);
        Blend(paint, -window, 90, "#0A2430", "#15505C", "#3C8A86");
        canvas.DrawRect(-window, -window, window * 2, window * 2, paint);
        PaintMoon(canvas, paint, moon);
        PaintWaves(canvas, paint, bob);
        // No shader is in the way, since PaintMoon ends on a flat colour and PaintWaves sets only
        // colours.
        paint.Color = Colour("#FFF3CF", .38f * rise); // the moon's reflection on the water
        // Five bars, each 17 lower and 12 narrower than the last, from 88 down to 40.
        for (int i = 0; i < 5; i++)
        {
            float sway = 5 * MathF.Sin(bob * 3 + i);
            canvas.DrawRoundRect(new SKRect(-44 + i * 6 + sway, 64 + i * 17, 44 - i * 6 + sway, 68 + i * 17), 2, 2, paint);
        }
        canvas.Restore();

        Line(paint, 7);
        Blend(paint, -window, window, "gold-200", "#B8791F");
        canvas.DrawPath(round, paint);
        Line(paint, 1.5f);
        Flat(paint, Colour("ivory-50", .4f));
        canvas.DrawCircle(0, 0, 143, paint);
        // The first restore lays the layer on the canvas, the second undoes MoveTo.
        canvas.Restore();
        canvas.Restore();
    }

    static void PaintMoon(SKCanvas canvas, SKPaint paint, float y)
    {
        paint.Shader = SKShader.CreateRadialGradient(
            new(0, y),
            150,
            [Colour("#FFF3CF", .75f), Colour("gold-200", .22f), Colour("gold-200", 0)],
            [.2f, .5f, 1],
            SKShaderTileMode.Clamp
        );
        canvas.DrawCircle(0, y, 150, paint);
        Blend(paint, y - 56, y + 56, "#FFFDF6", "#FCE9B8");
        canvas.DrawCircle(0, y, 56, paint);
        Flat(paint, Colour("#E9CF94", .35f));
        canvas.DrawCircle(-18, y - 14, 12, paint);
        canvas.DrawCircle(16, y + 10, 17, paint);
        canvas.DrawCircle(12, y - 26, 6, paint);
    }

    /// <summary>Rows of arched waves, each a little nearer.</summary>
    static void PaintWaves(SKCanvas canvas, SKPaint paint, float bob)
    {
        // Lower rows come later and cover the ones above. Odd rows are shifted by 24, half the
        // distance between arches.
        for (int row = 0; row < WaveColours.Length; row++)
        {
            float y = 82 + row * 21 + 4 * MathF.Sin(bob * 2.2f + row * 1.3f),
                x = 10 * MathF.Sin(bob * 1.4f + row * 1.9f) + row % 2 * 24;
            for (int i = -5; i <= 5; i++)
            for (int arch = 0; arch < 4; arch++)
            {
                // Nested discs of radius 26, 24, 13.6 and 11.6, light and dark in turn, leave
                // light rims 2 wide.
                bool crest = arch % 2 == 0;
                paint.Color = Colour(crest ? "#E8F3E6" : WaveColours[row]);
                canvas.DrawCircle(i * 48 + x, y, 26 - arch * 6.2f + (crest ? 0 : 4.2f), paint);
            }
        }
    }
}
