/*
 * Turns a recipe's JSON node and one sprite's values into a Drawing. Make passes words, titles,
 * flashes and tile blocks to their own makers; otherwise it measures the node, works out its
 * margins and records Draw, which paints the node's own content and then recurses into its items,
 * positioned by Place. Scalar properties are read through Text, where a missing value makes the
 * property count as absent, so that its default applies or its content is skipped. Sprites come
 * from the same ArtLibrary, so one recipe can build on another's picture.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>Draws one recipe with its values; {1} is the first of them. A property whose value is missing is left out.</summary>
sealed class RecipePainter(ArtLibrary art, string[] values)
{
    /// <summary>
    /// The first key found decides the kind of drawing, so a node with "word" ignores its "sprite"
    /// or "items".
    /// </summary>
    public Drawing Make(JsonObject node)
    {
        if (Text(node, "word") is { } word)
            return art.Words.Make(
                word,
                Number(node, "size", 96),
                Text(node, "set"),
                Text(node, "flare") != null,
                Number(node, "rim", 1),
                Font(node, FontKind.Title)
            );
        if (Text(node, "pattern") is { } pattern)
            return art.Words.MakeTitle(pattern, (int)Number(node, "rank", 1));
        if (Text(node, "flash") is { } flash)
            return Flashes.Make(art, flash, Text(node, "of")!, Number(node, "age")).AsEffectFrame();
        if (Text(node, "block") is { } part)
            return TileBlock.Make(art, part, Number(node, "lean"), Number(node, "turn"), Text(node, "stands") != null);
        var size = SizeOf(node);
        // A node built on a sprite takes that sprite's overhang as padding; "pad" counts only
        // without one.
        var pad = Text(node, "sprite") is { } sprite ? Overhang(art.Get(sprite).Drawing, size) : Margins.Read(node["pad"]);
        // The recorded area includes the padding: a width of 100 with 10 left and 20 right gives
        // 130, with the content from 10 to 110.
        var whole = new SKSize(size.Width + pad.Left + pad.Right, size.Height + pad.Top + pad.Bottom);
        return Drawing.Record(
            whole,
            c => Draw(c, node, SKRect.Create(pad.Left, pad.Top, size.Width, size.Height)),
            pad,
            Margins.Read(node["slice"]),
            Margins.Read(node["inside"])
        );
    }

    static Margins Overhang(Drawing drawing, SKSize size)
    {
        // An outer rectangle from -5 to 108 around a width of 100 gives 5 on the left and 8 on the
        // right.
        var outer = drawing.Outer(SKRect.Create(size));
        return new(-outer.Left, -outer.Top, outer.Right - size.Width, outer.Bottom - size.Height);
    }

    /// <summary>
    /// Paints from back to front: fill, sprite, cover, text, great word, items. Reordering these
    /// steps changes what hides what.
    /// </summary>
    void Draw(SKCanvas canvas, JsonObject node, SKRect box)
    {
        // Asks only whether the keys exist; when a value is missing, the defaults below leave the
        // picture unchanged.
        var transformed = node["alpha"] != null || node["turn"] != null || node["scale"] != null;
        if (transformed)
        {
            // The layer fades the node and its items as one picture, so overlapping pieces don't
            // show through each other. An alpha of 0.5 becomes 127.
            using var fade = new SKPaint { Color = SKColors.White.WithAlpha((byte)(Number(node, "alpha", 1) * 255)) };
            canvas.SaveLayer(fade);
            canvas.RotateDegrees(Number(node, "turn"), box.MidX, box.MidY);
            canvas.Scale(Number(node, "scale", 1), Number(node, "scale", 1), box.MidX, box.MidY);
        }
        if (Text(node, "fill") != null)
            Fill(canvas, node, box);
        if (Text(node, "sprite") is { } sprite)
        {
            var drawing = art.Get(sprite).Drawing;
            drawing.Draw(canvas, box);
            // Everything painted after the sprite, items included, is laid out within its inner
            // area.
            box = drawing.Inside.Shrink(box);
        }
        if (Text(node, "cover") is { } picture)
            Cover(canvas, art.Get(picture).Drawing, box, Number(node, "radius"));
        if (Text(node, "text") is { } text)
            Write(canvas, node, text, box);
        if (Text(node, "great") is { } great)
            art.Words.Draw(
                canvas,
                great,
                new(box.MidX, box.MidY),
                Number(node, "size", 96),
                Text(node, "set"),
                rim: Number(node, "rim", 1),
                font: Font(node, FontKind.Title)
            );
        foreach (var child in node["items"]?.AsArray() ?? [])
            if (Shown(child!.AsObject()))
                Draw(canvas, child.AsObject(), Place(child.AsObject(), box));
        if (transformed)
            canvas.Restore();
    }

    /// <summary>"if": the item shows only when that value was given.</summary>
    bool Shown(JsonObject node) => node["if"] == null || Text(node, "if") != null;

    /// <summary>
    /// Resolves each axis separately, from the raw keys: a key whose value is missing still selects
    /// its case and counts as 0.
    /// </summary>
    SKRect Place(JsonObject node, SKRect outer)
    {
        var size = SizeOf(node);
        var (left, right) = Along("x", "r", "cx", "w", size.Width, outer.Left, outer.Right);
        var (top, bottom) = Along("y", "b", "cy", "h", size.Height, outer.Top, outer.Bottom);
        return new(left, top, right, bottom);

        (float, float) Along(string near, string far, string middle, string length, float size, float a, float b)
        {
            if (node[middle] != null)
            {
                // The middle key is an offset from the centre: between 0 and 200, a "cx" of 10
                // with size 40 gives 90 to 130.
                var m = (a + b) / 2 + Number(node, middle);
                return (m - size / 2, m + size / 2);
            }
            // Near and far together stretch the item and ignore its size: between 0 and 200, "x"
            // 20 and "r" 30 give 20 to 170.
            if (node[far] != null)
                return (node[near] != null ? a + Number(node, near) : b - Number(node, far) - size, b - Number(node, far));
            // With neither position nor length the item fills the axis, even if its sprite or text
            // has a natural size.
            if (node[near] == null && node[length] == null)
                return (a, b);
            return (a + Number(node, near), a + Number(node, near) + size);
        }
    }

    /// <summary>
    /// An item's size: as given in the recipe, else its content's natural size. Text may widen it; "room" is the total side padding.
    /// </summary>
    SKSize SizeOf(JsonObject node)
    {
        SKSize size = default;
        if (Text(node, "sprite") is { } sprite)
            size = art.Get(sprite).Size;
        // Text sets the width unless "w" fixes it; with "room", "w" is only a minimum. For "w"
        // 120, "room" 40 and text 100 wide, the result is 140.
        if (Text(node, "text") is { } text && (node["w"] == null || node["room"] != null))
        {
            var (kind, points, line) = Style(node);
            var lines = text.Split('\n');
            var width = lines.Max(l => Words.Measure(art.Fonts, kind, l, points, Number(node, "gap")));
            size.Width = MathF.Max(node["room"] != null ? Number(node, "w") : 0, MathF.Ceiling(width + Number(node, "room")));
            // A sprite's height takes precedence over the text's, and "h" over both.
            if (size.Height == 0)
                size.Height = MathF.Ceiling(points * line * lines.Length);
            return new(size.Width, Number(node, "h", size.Height));
        }
        return new(Number(node, "w", size.Width), Number(node, "h", size.Height));
    }

    void Fill(SKCanvas canvas, JsonObject node, SKRect box)
    {
        using var paint = Ink(node, "fill", box.Top, box.Bottom);
        canvas.DrawRoundRect(box, Number(node, "radius"), Number(node, "radius"), paint);
    }

    static void Cover(SKCanvas canvas, Drawing picture, SKRect box, float radius)
    {
        // The larger ratio covers the box on both axes, and the clip cuts the excess: a 100 by 50
        // picture in a 100 by 100 box is drawn 200 by 100.
        var s = MathF.Max(box.Width / picture.Size.Width, box.Height / picture.Size.Height);
        canvas.Save();
        canvas.ClipRoundRect(new SKRoundRect(box, radius), antialias: true);
        picture.Draw(
            canvas,
            SKRect.Create(
                box.MidX - picture.Size.Width * s / 2,
                box.MidY - picture.Size.Height * s / 2,
                picture.Size.Width * s,
                picture.Size.Height * s
            )
        );
        canvas.Restore();
    }

    void Write(SKCanvas canvas, JsonObject node, string text, SKRect box)
    {
        var (kind, points, line) = Style(node);
        var lines = text.Split('\n');
        for (var i = 0; i < lines.Length; i++)
        {
            using var letters = Words.Outline(art.Fonts, kind, lines[i], points, Number(node, "gap"), out var width);
            // x is the middle of the line, hence the half widths.
            var x = Text(node, "align") switch
            {
                "left" => box.Left + width / 2,
                "right" => box.Right - width / 2,
                _ => box.MidX,
            };
            canvas.Save();
            // Centres the block of lines vertically: two lines of 20 points at line height 1.5 sit
            // 15 above and 15 below the middle.
            canvas.Translate(x, box.MidY + points * line * (i - (lines.Length - 1) / 2f));
            var fit = width > box.Width && box.Width > 0 ? box.Width / width : 1; // long text shrinks rather than being clipped
            if (fit < 1)
                canvas.Scale(fit);
            if (Text(node, "shadow") != null)
            {
                using var paint = Ink(node, "shadow", 0, 0);
                paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, points * 0.06f);
                canvas.Translate(0, points * 0.05f);
                canvas.DrawPath(letters, paint);
                // Undoes the shadow's shift, so that the outline and letters stay in place.
                canvas.Translate(0, -points * 0.05f);
            }
            if (Text(node, "outline") != null)
            {
                using var paint = Ink(node, "outline", -points / 2, points / 2);
                paint.Style = SKPaintStyle.Stroke;
                // The stroke straddles the letters' edge and the ink then covers its inner half,
                // so only half this width shows.
                paint.StrokeWidth = points * Number(node, "edge", 0.16f);
                paint.StrokeJoin = SKStrokeJoin.Round;
                canvas.DrawPath(letters, paint);
            }
            using var ink = Ink(node, "colour", -points * 0.42f, points * 0.43f);
            canvas.DrawPath(letters, ink);
            canvas.Restore();
        }
    }

    /// <summary>A paint of one colour, or a vertical gradient of several space-separated colours.</summary>
    SKPaint Ink(JsonObject node, string key, float top, float bottom)
    {
        // The caller disposes of the paint. Gradient colours are spaced evenly: three of them lie
        // at the top, the middle and the bottom, and the end colours continue beyond.
        var colours = (Text(node, key) ?? "ink-900").Split(' ').Select(art.Tokens.Colour).ToArray();
        return colours.Length == 1
            ? new() { IsAntialias = true, Color = colours[0] }
            : new()
            {
                IsAntialias = true,
                Shader = SKShader.CreateLinearGradient(new(0, top), new(0, bottom), colours, SKShaderTileMode.Clamp),
            };
    }

    (FontKind Font, float Size, float Line) Style(JsonObject node)
    {
        // "font" and "points" override the named style, but the line height comes from the style
        // alone.
        var style = art.Tokens.Style(Text(node, "style") ?? "body");
        return (Font(node, style.Font), Number(node, "points", style.Size), style.Line);
    }

    /// <summary>
    /// An unknown font name throws rather than falling back.
    /// </summary>
    FontKind Font(JsonObject node, FontKind otherwise) =>
        Text(node, "font") is { } f ? Enum.Parse<FontKind>(f, ignoreCase: true) : otherwise;

    /// <summary>
    /// The invariant culture keeps "0.5" readable on machines that use a decimal comma. Text that
    /// is not a number throws.
    /// </summary>
    float Number(JsonObject node, string key, float otherwise = 0) =>
        Text(node, key) is { } s ? float.Parse(s, CultureInfo.InvariantCulture) : otherwise;

    /// <summary>
    /// Accepts JSON strings and numbers alike. With the values "word|Win", "{1}!" becomes "Win!",
    /// since number 0 is the recipe's own name.
    /// </summary>
    string? Text(JsonObject node, string key)
    {
        var s = node[key]?.ToString();
        // Searches from the start after each replacement, so placeholders inside an inserted value
        // are filled too.
        for (var at = s?.IndexOf('{') ?? -1; at >= 0; at = s!.IndexOf('{'))
        {
            var end = s!.IndexOf('}', at);
            var number = int.Parse(s.AsSpan(at + 1, end - at - 1), CultureInfo.InvariantCulture);
            // One missing or empty value drops the whole property, including its fixed text.
            if (number >= values.Length || values[number].Length == 0)
                return null;
            s = string.Concat(s.AsSpan(0, at), values[number], s.AsSpan(end + 1));
        }
        return string.IsNullOrEmpty(s) ? null : s;
    }
}
