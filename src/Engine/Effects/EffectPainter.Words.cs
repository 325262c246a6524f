/*
 * Draws the text parts of a clip. DrawWord picks the text, style and gap, measures the word and
 * passes the cache a key made of them, with PaintWord as the method that paints it. PaintWord is
 * static and sees only that key, so a setting that changes the look must travel in the key.
 */
using Lumora.Engine.World;
using SkiaSharp;
using static Lumora.Engine.Effects.EffectPalette;

namespace Lumora.Engine.Effects;

/// <summary>Draws text.</summary>
public sealed partial class EffectPainter
{
    void DrawWord(SKCanvas canvas, in Moment m)
    {
        // A word in Place.Words under the part's name wins over the part's own text, even an empty
        // one, which then draws nothing.
        string text = m.Place.Words?.GetValueOrDefault(m.Part.Name) ?? m.Part.Word("text"),
            style = m.Part.Word("style", "ivory");
        if (text.Length == 0)
            return;
        // Signs are 100 wide with no gap after the last: three signs and a gap of 20 give 340.
        float gap = m["gap"],
            width = (100 + gap) * text.Length - gap;
        MoveTo(canvas, m);
        Cache.Draw(
            canvas,
            new("word", text, style, gap),
            new(width / 2 + 30, 84),
            m.AtRest("size", 100) / 100,
            m["size", 100] / 100,
            m.Opacity,
            PaintWord
        );
        canvas.Restore();
    }

    static void PaintWord(SKCanvas canvas, EffectKey key)
    {
        var (_, text, style, gap) = key;
        using var font = new SKFont(TableFonts.Serif, 100) { Subpixel = true, Hinting = SKFontHinting.None };
        using var builder = new SKPathBuilder();
        float step = 100 + gap,
            left = -(step * text.Length - gap) / 2;
        for (int i = 0; i < text.Length; i++)
        {
            using SKPath sign = font.GetTextPath(text[i].ToString(), new SKPoint(left + i * step, 38));
            // One path for the whole word, so no sign's outline is painted over its neighbour's
            // fill.
            builder.AddPath(sign);
        }
        using SKPath word = builder.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = Colour("shade", .75f) };
        bool plain = style == "ivory";
        DrawBlurred(canvas, word, paint, plain ? 3.5f : 7, plain ? 3 : 6);
        if (!plain)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeJoin = SKStrokeJoin.Round;
            // Half the stroke lies outside the signs, so 5.5 units stay visible after the final
            // fill.
            paint.StrokeWidth = 11;
            paint.Color = Colour(style == "moon" ? "#123C4A" : "cinnabar-700");
            canvas.DrawPath(word, paint);
            paint.Style = SKPaintStyle.Fill;
        }
        if (style == "moon")
            Blend(paint, -46, 46, "#FFFFFF", "#BFE0E6");
        else if (plain)
            Blend(paint, -46, 46, "#FFFFFF", "#F7EBD3");
        else
            Blend(paint, -46, 46, "ivory-50", "gold-400");
        canvas.DrawPath(word, paint);
    }
}
