/*
 * Draws words, the flower emblem, the kapok bloom and branch, the moon over the sea, and clouds.
 * Each Draw method reads the animated values of a Moment, calls MoveTo and restores the canvas
 * before it returns. Words, emblems, clouds and fully open blooms go through Cache.Draw, which is
 * given a Paint method; the rest is drawn directly. The helpers at the top change the paint they
 * are handed, so within a Paint method each layer depends on the calls before it.
 */
using System.Numerics;
using Lumora.Engine.World;
using SkiaSharp;
using static Lumora.Engine.Effects.EffectPalette;

namespace Lumora.Engine.Effects;

/// <summary>Draws text, flowers, the branch, the sea and clouds.</summary>
public sealed partial class EffectPainter
{
    // A paint's own alpha also dims its shader, so a paint with a shader is white.
    static void Blend(SKPaint paint, float top, float bottom, params ReadOnlySpan<string> colours)
    {
        var blended = new SKColor[colours.Length];
        for (int i = 0; i < blended.Length; i++)
            blended[i] = Colour(colours[i]);
        paint.Color = SKColors.White;
        paint.Shader = SKShader.CreateLinearGradient(new(0, top), new(0, bottom), blended, SKShaderTileMode.Clamp);
    }

    /// <summary>
    /// The shader has to go, because it would take the place of the colour.
    /// </summary>
    static void Flat(SKPaint paint, SKColor colour) => (paint.Shader, paint.Color) = (null, colour);

    /// <summary>
    /// Leaves the paint on stroke; a later fill on the same paint must set the style back.
    /// </summary>
    static void Line(SKPaint paint, float width) => (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, width);

    static void DrawLower(SKCanvas canvas, SKPath path, SKPaint paint, float lower)
    {
        canvas.Save();
        canvas.Translate(0, lower);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }

    /// <summary>
    /// The filter is taken off again before it is disposed of, so the paint can go on to sharp
    /// layers.
    /// </summary>
    static void DrawBlurred(SKCanvas canvas, SKPath path, SKPaint paint, float blur, float lower)
    {
        using var filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        paint.MaskFilter = filter;
        DrawLower(canvas, path, paint, lower);
        paint.MaskFilter = null;
    }

    /// <summary>
    /// Saves the canvas before moving it, so each call needs one Restore from the caller, after its
    /// last drawing.
    /// </summary>
    static void MoveTo(SKCanvas canvas, in Moment m)
    {
        var (at, _) = m.Project(m.At);
        canvas.Save();
        canvas.Translate(at.X, at.Y);
    }

    // ---- text ----

    void DrawWord(SKCanvas canvas, in Moment m)
    {
        // Words given by the place under the part's name win over the part's own text.
        string text = m.Place.Words?.GetValueOrDefault(m.Part.Name) ?? m.Part.Word("text"),
            style = m.Part.Word("style", "ivory");
        // Leaves before MoveTo, so there is nothing to restore.
        if (text.Length == 0)
            return;
        // Each sign takes 100 units, with gaps only between signs: three signs with gap 10 are 320
        // wide.
        float gap = m["gap"],
            width = (100 + gap) * text.Length - gap;
        MoveTo(canvas, m);
        // Text, style and gap are all in the key, because PaintWord sees nothing else. Opacity and
        // size are passed beside it and do not belong to the picture.
        Cache.Draw(
            canvas,
            new("word", text, style, gap),
            new(width / 2 + 30, 84),
            m.AtRest("size", 100) / 100,
            m["size", 100] / 100,
            m.Light,
            PaintWord
        );
        canvas.Restore();
    }

    /// <summary>
    /// Paints the word centred on the origin in units of 100 for each sign, from the shadow through
    /// the border to the face.
    /// </summary>
    static void PaintWord(SKCanvas canvas, EffectKey key)
    {
        var (_, text, style, gap) = key;
        using var font = new SKFont(TableFonts.Serif, 100) { Subpixel = true, Hinting = SKFontHinting.None };
        using var builder = new SKPathBuilder();
        // The same sum as the width in DrawWord, and the two must stay in step. With three signs
        // and gap 10, left is -160 and the signs start at -160, -50 and 60.
        float step = 100 + gap,
            left = -(step * text.Length - gap) / 2;
        // Signs are placed one by one at a fixed step, whatever their own widths. One char counts
        // as one sign, here as in the width.
        for (int i = 0; i < text.Length; i++)
        {
            using SKPath sign = font.GetTextPath(text[i].ToString(), new SKPoint(left + i * step, 38));
            // One path for the whole word, so shadow, border and gradient are each drawn once.
            builder.AddPath(sign);
        }
        using SKPath word = builder.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = Colour("shade", .75f) };
        // Ivory words get a small shadow and no border; other styles get a wider shadow and a
        // border.
        bool plain = style == "ivory";
        DrawBlurred(canvas, word, paint, plain ? 3.5f : 7, plain ? 3 : 6);
        if (!plain)
        {
            (paint.Style, paint.StrokeJoin, paint.StrokeWidth) = (SKPaintStyle.StrokeAndFill, SKStrokeJoin.Round, 11);
            // The stroke is 11 wide, so 5.5 of it stand out round the signs. It must be drawn
            // before the face, which covers the inner half.
            paint.Color = Colour(style == "moon" ? "#123C4A" : "cinnabar-700");
            canvas.DrawPath(word, paint);
            paint.Style = SKPaintStyle.Fill;
        }
        // A style that is neither "moon" nor "ivory" takes the cinnabar border above and the gold
        // face here.
        if (style == "moon")
            Blend(paint, -46, 46, "#FFFFFF", "#BFE0E6");
        else if (plain)
            Blend(paint, -46, 46, "#FFFFFF", "#F7EBD3");
        else
            Blend(paint, -46, 46, "ivory-50", "gold-400");
        canvas.DrawPath(word, paint);
    }

    // ---- flower emblem ----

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
            m.Light,
            PaintFlower
        );
        canvas.Restore();
    }

    /// <summary>
    /// Each circle touches the origin and has its centre on a diagonal; at radius 22 the outline
    /// reaches 37.6 along the axes. The returned path belongs to the caller.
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
        // Leaves only the outer contour, so that the rim is not stroked through the middle of the
        // flower.
        return circles.Simplify();
    }

    static void PaintFlower(SKCanvas canvas, EffectKey key)
    {
        // Gives the face's two gradient colours and the edge below it. Names without a case,
        // "sky-400" among them, get the blue set.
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
        // Lies 4.5 lower than the face that follows, and so remains visible only as a thick lower
        // edge.
        DrawLower(canvas, flower, paint, 4.5f);
        Blend(paint, -45, 45, top, bottom);
        canvas.DrawPath(flower, paint);
        Line(paint, 2.2f);
        Blend(paint, -45, 45, "gold-200", "#B8791F");
        canvas.DrawPath(flower, paint);
        Line(paint, 1.3f);
        // Removes the rim's gradient, so that the inner line gets its own faint colour.
        Flat(paint, Colour("ivory-50", .3f));
        canvas.DrawPath(inner, paint);
    }

    // ---- kapok: a branch that grows, flowers that open ----

    static readonly SKPath KapokPetal = SKPath.ParseSvgPathData(
        "M0 6C-20-4-40-34-34-62C-30-84-12-92 0-84C12-92 30-84 34-62C40-34 20-4 0 6Z"
    );
    static readonly SKPath KapokVein = SKPath.ParseSvgPathData("M0-6C-1-30-1-50 0-70M-5-10C-14-32-18-46-17-62M5-10C14-32 18-46 17-62");

    void DrawBloom(SKCanvas canvas, in Moment m)
    {
        // "size" is in hundredths: the default 60 means a scale of .6.
        float open = m["open", 1],
            size = m["size", 60] / 100;
        if (open <= .01f)
            return;
        MoveTo(canvas, m);
        canvas.RotateDegrees(m["turn"]);
        // A bud starts at 35% of the size. With size .6, open .2 gives .288 and open 1 gives .6.
        float now = size * (.35f + .65f * open);
        // Petals are drawn live while they move; the open flower is a cached image.
        if (open == 1)
            Cache.Draw(canvas, new("bloom"), new(100, 106), size, now, m.Light, (c, _) => PaintBloom(c, 1));
        else
        {
            canvas.Scale(now);
            PaintBloom(canvas, open);
        }
        canvas.Restore();
    }

    /// <summary>
    /// Paints shadow, petals, dark centre and stamens in that order; the centre hides where the
    /// petals meet. "open" changes the shape itself, apart from the scale that DrawBloom applies.
    /// </summary>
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
        for (int i = 0; i < 5; i++)
        {
            // Each petal starts from the same upright position; without the save, turns and scales
            // would add up.
            canvas.Save();
            canvas.RotateDegrees(i * 2 % 5 * 72); // not one after the other, so that each lies over one neighbour and under the other
            // Works on the petal before it is turned, so x is its width and y its length. At open
            // .5 it has 75% of the width and 81% of the length.
            canvas.Scale(.50f + .50f * open, .62f + .38f * open);
            // Needed from the second petal on, because the vein left the paint on stroke.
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
        // Stamens stand every 22.5 degrees, long and short in turn. Each goes back to stroke for
        // its line, as the dot before it was filled.
        for (int i = 0; i < 16; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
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
        // Strokes only the first part of the path, up to the grown share. Values of 1 and more
        // stop at .9999.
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
        // Each stroke is thinner than the one before and leaves its edges visible. The shadow lies
        // 6 lower, and the lighter strokes move up by 1.5 and 4, so the branch looks round and lit
        // from above.
        foreach (
            var (width, colour, light, lower) in new[]
            {
                (15f, "shade", .45f, 6f),
                (13f, "#2A1710", 1f, 0f),
                (8f, "#5B3826", 1f, -1.5f),
                (2.5f, "#9A6B48", .8f, -4f),
            }
        )
        {
            (paint.StrokeWidth, paint.Color) = (width, Colour(colour, light * m.Light));
            // The shift is in the path's own units, so it is scaled with the branch.
            DrawLower(canvas, path, paint, lower);
        }
        canvas.Restore();
    }

    // ---- moon rising from the waves, in a round frame ----

    static readonly string[] WaveColours = ["#2E7F80", "#24706F", "#1B5F60", "#144F52", "#0E3F44"];

    /// <summary>
    /// Everything after the scale is in units of a window with radius 150, so a radius of 300 just
    /// doubles it.
    /// </summary>
    static void DrawSea(SKCanvas canvas, in Moment m)
    {
        const float window = 150;
        float radius = m["radius", window],
            rise = m["rise", 1],
            bob = m["bob"],
            moon = 118 - 150 * rise;
        MoveTo(canvas, m);
        // Opacity is applied once, to the finished layer; shape by shape, hidden parts would shine
        // through. The layer reaches 225 units each way, enough for the shadow outside the frame.
        using (var layer = new SKPaint { Color = SKColors.White.WithAlpha((byte)(255 * Math.Clamp(m.Light, 0, 1))) })
            canvas.SaveLayer(new SKRect(-radius * 1.5f, -radius * 1.5f, radius * 1.5f, radius * 1.5f), layer);
        canvas.Scale(radius / window);

        using var paint = new SKPaint { IsAntialias = true, Color = Colour("shade", .6f) };
        using var builder = new SKPathBuilder();
        builder.AddCircle(0, 0, window);
        using SKPath round = builder.Detach();
        DrawBlurred(canvas, round, paint, 14, 10);
        // Keeps sky, moon and waves in the circle; its restore comes before the frame, whose
        // stroke lies half outside.
        canvas.Save();
        canvas.ClipPath(round, SKClipOperation.Intersect, true);
        Blend(paint, -150, 90, "#0A2430", "#15505C", "#3C8A86");
        canvas.DrawRect(-window, -window, window * 2, window * 2, paint);
        // The moon must come before the waves, which hide it while it is low.
        PaintMoon(canvas, paint, moon);
        PaintWaves(canvas, paint, bob);
        // The reflection fades in with the rise. The paint has no shader here, because the moon
        // ends on a flat colour and the waves do not set one.
        paint.Color = Colour("#FFF3CF", .38f * rise); // the moon's reflection on the water
        for (int i = 0; i < 5; i++)
        {
            float sway = 5 * MathF.Sin(bob * 3 + i);
            canvas.DrawRoundRect(new SKRect(-44 + i * 6 + sway, 64 + i * 17, 44 - i * 6 + sway, 68 + i * 17), 2, 2, paint);
        }
        canvas.Restore();

        Line(paint, 7);
        Blend(paint, -150, 150, "gold-200", "#B8791F");
        canvas.DrawPath(round, paint);
        Line(paint, 1.5f);
        Flat(paint, Colour("ivory-50", .4f));
        canvas.DrawCircle(0, 0, 143, paint);
        // Closes the layer, and the next restore closes MoveTo.
        canvas.Restore();
        canvas.Restore();
    }

    /// <summary>
    /// Glow, disc and spots all hang on y, so they rise together. The paint is left flat, as
    /// PaintWaves needs it.
    /// </summary>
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
        // The rows are 21 apart and drawn from the top down, so each covers the feet of the one
        // above. They bob by 4 and drift by 10, out of step because of the row's part in the sine.
        for (int row = 0; row < WaveColours.Length; row++)
        {
            float y = 82 + row * 21 + 4 * MathF.Sin(bob * 2.2f + row * 1.3f),
                x = 10 * MathF.Sin(bob * 1.4f + row * 1.9f) + row % 2 * 24;
            for (int i = -5; i <= 5; i++)
            for (int arch = 0; arch < 4; arch++)
            {
                // Discs drawn from large to small: light ones of radius 26 and 13.6, each with one
                // in the row's colour 2 smaller on top.
                bool crest = arch % 2 == 0;
                paint.Color = Colour(crest ? "#E8F3E6" : WaveColours[row]);
                canvas.DrawCircle(i * 48 + x, y, 26 - arch * 6.2f + (crest ? 0 : 4.2f), paint);
            }
        }
    }

    // ---- cloud ornament ----

    static readonly SKPath CloudBody = SKPath.ParseSvgPathData(
        "M-50 20C-68 20-70-4-52-8C-54-28-30-36-20-24C-16-46 20-46 22-22C34-30 52-18 46-4C64-4 64 20 46 20Z"
    );
    /// <summary>
    /// Open lines for the curls inside the body; they are only stroked.
    /// </summary>
    static readonly SKPath CloudCurl = SKPath.ParseSvgPathData(
        "M-44 10C-56 8-54-2-45-1C-39 0-40 7-45 6M-14-12C-16-32 16-32 15-12C14 0-3 0-3-10C-3-17 7-16 6-10M36-4C28-14 20-2 30 4C36 7 40 0 35-1M-26 12H26"
    );

    /// <summary>
    /// Unlike words and flowers, a cloud is sized by the projection: "unit" turns its size into
    /// canvas units, and the division by 100 fits the path, which is about 100 wide.
    /// </summary>
    void DrawCloud(SKCanvas canvas, in Moment m)
    {
        var (_, unit) = m.Project(m.At);
        MoveTo(canvas, m);
        // Flips left and right only, so the shadow still falls below.
        if (m.Part.Is("mirror"))
            canvas.Scale(-1, 1);
        float size = m["size", 1] * unit / 100;
        // The current size is passed as the size at rest too. The key has no colour or style, so
        // all clouds share one picture.
        Cache.Draw(canvas, new("cloud"), new(88, 62), size, size, m.Light, (c, _) => PaintCloud(c));
        canvas.Restore();
    }

    /// <summary>
    /// Shadow, shaded body and curls, from back to front. The two paths are static and shared, so
    /// they must not be changed or disposed of here.
    /// </summary>
    static void PaintCloud(SKCanvas canvas)
    {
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
