using System.Text.Json.Nodes;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>
/// Draws the large decorated captions of the table and the results, for any text, as layered letter outlines. All numbers in words.json
/// are fractions of the font size.
/// </summary>
public sealed class Words
{
    const float Apart = 0.08f; // letter spacing, so that the outlines do not touch

    /// <summary>A line of Chinese looks centred with its baseline this far below the middle, as a fraction of the font size.</summary>
    internal const float Baseline = 0.38f;

    /// <summary>The widest sharp layer in words.json; only the blurred shadow is wider.</summary>
    const float WidestOutline = 0.24f;

    /// <summary>The part of a crest that stands above the plaque.</summary>
    const float CrestAbovePlaque = 0.78f;

    readonly ArtLibrary art;
    readonly JsonNode recipe;

    internal Words(ArtLibrary art, JsonNode recipe)
    {
        this.art = art;
        this.recipe = recipe;
    }

    /// <summary>
    /// Draws text centred on a point. Colour sets: "cinnabar", "gold", "jade", "sky", "quiet", "mist"; null uses the text's default.
    /// Outlines and blur are too slow for every frame, so the sprite "word/…" caches the result.
    /// </summary>
    public void Draw(
        SKCanvas canvas,
        string word,
        SKPoint middle,
        float size,
        string? set = null,
        bool flare = false,
        float rim = 1,
        FontKind font = FontKind.Title
    )
    {
        var colours =
            recipe["sets"]![set ?? (string?)recipe["words"]![word] ?? "cinnabar"]
            ?? throw new ArgumentException($"There is no set \"{set}\" in words.json.");
        using var letters = Outline(art.Fonts, font, word, size, size * Apart, out _);
        canvas.Save();
        canvas.Translate(middle.X, middle.Y);
        if (flare)
            Flare(canvas, art.Tokens.Colour((string)colours["edge"]![0]!), size);
        foreach (var layer in recipe["layers"]!.AsArray())
        {
            float grow = Number("grow") * size * rim,
                down = Number("y") * size,
                blur = Number("blur") * size;
            var colour = (string)layer!["colour"]!;
            using var paint = new SKPaint
            {
                IsAntialias = true,
                StrokeWidth = grow,
                StrokeJoin = SKStrokeJoin.Round,
                Style = grow > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
            };
            Fill(paint, colours[colour] ?? colour, size);
            if (blur > 0)
                paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
            canvas.Translate(0, down);
            canvas.DrawPath(letters, paint);
            canvas.Translate(0, -down);

            float Number(string key) => (float?)layer![key] ?? 0;
        }
        canvas.Restore();
    }

    /// <summary>The text as a sprite drawing: the body includes the outlines, the pad the shadow.</summary>
    internal Drawing Make(string word, float size, string? set, bool flare, float rim, FontKind font)
    {
        var width = Measure(art.Fonts, font, word, size, size * Apart);
        var grow = WidestOutline * size * rim;
        var body = new SKSize(MathF.Ceiling(width + grow), MathF.Ceiling(size * 0.98f + grow));
        var shadow = MathF.Ceiling(size * (0.02f * rim + 0.16f)); // how far it reaches beyond the outlines
        var light = flare ? (float)recipe["flare"]!["radius"]! * size : 0;
        float side = MathF.Max(shadow, MathF.Ceiling(light - body.Width / 2)),
            upright = MathF.Max(shadow, MathF.Ceiling(light - body.Height / 2));
        var pad = new Margins(side, upright, side, MathF.Max(upright, shadow + MathF.Ceiling(size * 0.08f)));
        var whole = new SKSize(body.Width + pad.Left + pad.Right, body.Height + pad.Top + pad.Bottom);
        return Drawing.Record(
            whole,
            c => Draw(c, word, new(pad.Left + body.Width / 2, pad.Top + body.Height / 2), size, set, flare, rim, font),
            pad
        );
    }

    /// <summary>The name of a winning pattern on its plaque, which grows with the word; rank 1 to 4.</summary>
    internal Drawing MakeTitle(string word, int rank)
    {
        var r = recipe["ranks"]![Math.Clamp(rank, 1, 4) - 1]!;
        var size = (float)r["size"]!;
        var plaque = art.Get((string)r["plaque"]!).Drawing;
        var crest = (string?)r["crest"] is { } name ? art.Get(name).Drawing : null;
        var body = new SKSize(
            MathF.Ceiling(size * (word.Length + Apart * (word.Length - 1)) + plaque.Inside.Left + plaque.Inside.Right),
            plaque.Size.Height
        );
        var above = crest == null ? 0 : MathF.Ceiling(crest.Size.Height * CrestAbovePlaque);
        var pad = plaque.Pad with { Top = MathF.Max(plaque.Pad.Top, above) };
        return Drawing.Record(
            new(body.Width + pad.Left + pad.Right, body.Height + pad.Top + pad.Bottom),
            c =>
            {
                c.Translate(pad.Left, pad.Top);
                plaque.Draw(c, new(0, 0, body.Width, body.Height));
                crest?.Draw(
                    c,
                    SKRect.Create(
                        (body.Width - crest.Size.Width) / 2,
                        -crest.Size.Height * CrestAbovePlaque,
                        crest.Size.Width,
                        crest.Size.Height
                    )
                );
                Draw(
                    c,
                    word,
                    new(body.Width / 2, (body.Height + plaque.Inside.Top - plaque.Inside.Bottom) / 2),
                    size,
                    (string)r["set"]!,
                    rim: (float)r["rim"]!
                );
            },
            pad
        );
    }

    internal static float Measure(Fonts fonts, FontKind kind, string text, float size, float gap)
    {
        Outline(fonts, kind, text, size, gap, out var width).Dispose();
        return width;
    }

    /// <summary>The letters as one path, centred on 0 0.</summary>
    internal static SKPath Outline(Fonts fonts, FontKind kind, string text, float size, float gap, out float width)
    {
        using var letters = new SKPathBuilder();
        var x = 0f;
        foreach (var sign in text.EnumerateRunes())
        {
            using var font = new SKFont(fonts.For(kind, sign.Value), size) { Subpixel = true, Hinting = SKFontHinting.None };
            var glyph = font.GetGlyph(sign.Value);
            using var path = font.GetGlyphPath(glyph);
            if (path != null)
                letters.AddPath(path, x, 0);
            x += font.MeasureText([glyph]) + gap;
        }
        width = MathF.Max(0, x - gap);
        var all = letters.Detach();
        all.Transform(SKMatrix.CreateTranslation(-width / 2, size * Baseline));
        return all;
    }

    void Fill(SKPaint paint, JsonNode colour, float size)
    {
        if (colour is JsonArray a)
            paint.Shader = SKShader.CreateLinearGradient(
                new(0, -size * 0.45f),
                new(0, size * 0.45f),
                [.. a.Select(v => art.Tokens.Colour((string)v!))],
                SKShaderTileMode.Clamp
            );
        else
            paint.Color = art.Tokens.Colour((string)colour!);
    }

    /// <summary>Light and rays behind a word that has just been called.</summary>
    void Flare(SKCanvas canvas, SKColor hue, float size)
    {
        var flare = recipe["flare"]!;
        var radius = (float)flare["radius"]! * size;
        var rays = (int)flare["rays"]!;
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateRadialGradient(
                default,
                radius,
                [hue.WithAlpha((byte)((float)flare["alpha"]! * 2.55f)), hue.WithAlpha(0)],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawCircle(0, 0, radius, paint);
        using var beams = new SKPathBuilder();
        for (var i = 0; i < rays; i++)
        {
            float a = MathF.Tau * i / rays,
                half = MathF.Tau / rays / 5;
            beams.AddPoly([
                default,
                new(radius * MathF.Cos(a - half), radius * MathF.Sin(a - half)),
                new(radius * MathF.Cos(a + half), radius * MathF.Sin(a + half)),
            ]);
        }
        using var path = beams.Detach();
        canvas.DrawPath(path, paint);
    }
}
