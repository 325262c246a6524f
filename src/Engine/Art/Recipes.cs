using System.Globalization;
using System.Text.Json.Nodes;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>
/// Generates sprites that differ only in text and colours. In a sprite table, "recipes" defines the layouts and "sprites" maps a name to
/// a recipe and its values: "wen_zm": "word|自摸". A * in a name is a wildcard whose match replaces * in the values. "digits" does the same
/// for each character of a bitmap font.
/// </summary>
sealed class Recipes
{
    readonly ArtLibrary art;
    readonly IReadOnlyDictionary<string, JsonObject> recipes;
    readonly Dictionary<string, string> sprites = [];
    readonly List<(string Head, string Tail, string Line)> patterns = [];

    public Recipes(ArtLibrary art, SpriteTables tables)
    {
        this.art = art;
        recipes = tables.Recipes;
        foreach (var (name, line) in tables.Lines)
        {
            var star = name.IndexOf('*');
            if (star < 0)
                sprites[name] = line;
            else
                patterns.Add((name[..star], name[(star + 1)..], line));
        }
        // The most specific pattern wins, whichever table it is in.
        patterns.Sort((a, b) => (b.Head.Length, b.Tail.Length).CompareTo((a.Head.Length, a.Tail.Length)));
    }

    public IEnumerable<string> Names => sprites.Keys;

    /// <summary>A factory for the named sprite's drawing; null when no entry matches.</summary>
    public Func<Drawing>? Find(string name)
    {
        if (sprites.TryGetValue(name, out var line))
            return Maker(name, line);
        foreach (var (head, tail, pattern) in patterns)
            if (
                name.Length > head.Length + tail.Length
                && name.StartsWith(head, StringComparison.Ordinal)
                && name.EndsWith(tail, StringComparison.Ordinal)
            )
                return Maker(name, pattern.Replace("*", name[head.Length..^tail.Length]));
        return null;
    }

    /// <summary>A line is "recipe|value|value…", or "=name" for another name of the same picture.</summary>
    Func<Drawing>? Maker(string name, string line)
    {
        if (line.StartsWith('='))
            return art.Has(line[1..]) ? () => art.Get(line[1..]).Drawing : null;
        var values = line.Split('|');
        if (!recipes.TryGetValue(values[0], out var recipe))
            throw new InvalidDataException($"The sprite \"{name}\" asks for the recipe \"{values[0]}\", which does not exist.");
        return () => new Sheet(art, values).Make(recipe);
    }

    /// <summary>Draws one recipe with its values; {1} is the first of them. A property whose value is missing is left out.</summary>
    sealed class Sheet(ArtLibrary art, string[] values)
    {
        public Drawing Make(JsonObject n)
        {
            if (Text(n, "word") is { } word)
                return art.Words.Make(
                    word,
                    Number(n, "size", 96),
                    Text(n, "set"),
                    Text(n, "flare") != null,
                    Number(n, "rim", 1),
                    Font(n, FontKind.Title)
                );
            if (Text(n, "pattern") is { } pattern)
                return art.Words.MakeTitle(pattern, (int)Number(n, "rank", 1));
            if (Text(n, "flash") is { } flash)
                return Flashes.Make(art, flash, Text(n, "of")!, Number(n, "age")).AsEffectFrame();
            if (Text(n, "block") is { } part)
                return TileBlock.Make(art, part, Number(n, "lean"), Number(n, "turn"), Text(n, "stands") != null);
            var size = SizeOf(n);
            var pad = Text(n, "sprite") is { } sprite ? Overhang(art.Get(sprite).Drawing, size) : Margins.Read(n["pad"]);
            var whole = new SKSize(size.Width + pad.Left + pad.Right, size.Height + pad.Top + pad.Bottom);
            return Drawing.Record(
                whole,
                c => Draw(c, n, SKRect.Create(pad.Left, pad.Top, size.Width, size.Height)),
                pad,
                Margins.Read(n["slice"]),
                Margins.Read(n["inside"])
            );
        }

        static Margins Overhang(Drawing drawing, SKSize size)
        {
            var outer = drawing.Outer(SKRect.Create(size));
            return new(-outer.Left, -outer.Top, outer.Right - size.Width, outer.Bottom - size.Height);
        }

        void Draw(SKCanvas canvas, JsonObject n, SKRect box)
        {
            var turned = n["alpha"] != null || n["turn"] != null || n["scale"] != null;
            if (turned)
            {
                using var fade = new SKPaint { Color = SKColors.White.WithAlpha((byte)(Number(n, "alpha", 1) * 255)) };
                canvas.SaveLayer(fade);
                canvas.RotateDegrees(Number(n, "turn"), box.MidX, box.MidY);
                canvas.Scale(Number(n, "scale", 1), Number(n, "scale", 1), box.MidX, box.MidY);
            }
            if (Text(n, "fill") != null)
                Fill(canvas, n, box);
            if (Text(n, "sprite") is { } sprite)
            {
                var drawing = art.Get(sprite).Drawing;
                drawing.Draw(canvas, box);
                box = drawing.Inside.Shrink(box);
            }
            if (Text(n, "cover") is { } picture)
                Cover(canvas, art.Get(picture).Drawing, box, Number(n, "radius"));
            if (Text(n, "text") is { } text)
                Write(canvas, n, text, box);
            if (Text(n, "great") is { } great)
                art.Words.Draw(
                    canvas,
                    great,
                    new(box.MidX, box.MidY),
                    Number(n, "size", 96),
                    Text(n, "set"),
                    rim: Number(n, "rim", 1),
                    font: Font(n, FontKind.Title)
                );
            foreach (var child in n["items"]?.AsArray() ?? [])
                if (Shown(child!.AsObject()))
                    Draw(canvas, child.AsObject(), Place(child.AsObject(), box));
            if (turned)
                canvas.Restore();
        }

        /// <summary>"if": the item shows only when that value was given.</summary>
        bool Shown(JsonObject n) => n["if"] == null || Text(n, "if") != null;

        SKRect Place(JsonObject n, SKRect outer)
        {
            var size = SizeOf(n);
            var (left, right) = Along("x", "r", "cx", "w", size.Width, outer.Left, outer.Right);
            var (top, bottom) = Along("y", "b", "cy", "h", size.Height, outer.Top, outer.Bottom);
            return new(left, top, right, bottom);

            (float, float) Along(string near, string far, string middle, string length, float size, float a, float b)
            {
                if (n[middle] != null)
                {
                    var m = (a + b) / 2 + Number(n, middle);
                    return (m - size / 2, m + size / 2);
                }
                if (n[far] != null)
                    return (n[near] != null ? a + Number(n, near) : b - Number(n, far) - size, b - Number(n, far));
                if (n[near] == null && n[length] == null)
                    return (a, b);
                return (a + Number(n, near), a + Number(n, near) + size);
            }
        }

        /// <summary>
        /// An item's size: as given in the recipe, else its content's natural size. Text may widen it; "room" is the total side padding.
        /// </summary>
        SKSize SizeOf(JsonObject n)
        {
            SKSize size = default;
            if (Text(n, "sprite") is { } sprite)
                size = art.Get(sprite).Size;
            if (Text(n, "text") is { } text && (n["w"] == null || n["room"] != null))
            {
                var (kind, points, line) = Style(n);
                var lines = text.Split('\n');
                var width = lines.Max(l => Words.Measure(art.Fonts, kind, l, points, Number(n, "gap")));
                size.Width = MathF.Max(n["room"] != null ? Number(n, "w") : 0, MathF.Ceiling(width + Number(n, "room")));
                if (size.Height == 0)
                    size.Height = MathF.Ceiling(points * line * lines.Length);
                return new(size.Width, Number(n, "h", size.Height));
            }
            return new(Number(n, "w", size.Width), Number(n, "h", size.Height));
        }

        void Fill(SKCanvas canvas, JsonObject n, SKRect box)
        {
            using var paint = Ink(n, "fill", box.Top, box.Bottom);
            canvas.DrawRoundRect(box, Number(n, "radius"), Number(n, "radius"), paint);
        }

        static void Cover(SKCanvas canvas, Drawing picture, SKRect box, float radius)
        {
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

        void Write(SKCanvas canvas, JsonObject n, string text, SKRect box)
        {
            var (kind, points, line) = Style(n);
            var lines = text.Split('\n');
            for (var i = 0; i < lines.Length; i++)
            {
                using var letters = Words.Outline(art.Fonts, kind, lines[i], points, Number(n, "gap"), out var width);
                var x = Text(n, "align") switch
                {
                    "left" => box.Left + width / 2,
                    "right" => box.Right - width / 2,
                    _ => box.MidX,
                };
                canvas.Save();
                canvas.Translate(x, box.MidY + points * line * (i - (lines.Length - 1) / 2f));
                var fit = width > box.Width && box.Width > 0 ? box.Width / width : 1; // long text shrinks rather than being clipped
                if (fit < 1)
                    canvas.Scale(fit);
                if (Text(n, "shadow") != null)
                {
                    using var paint = Ink(n, "shadow", 0, 0);
                    paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, points * 0.06f);
                    canvas.Translate(0, points * 0.05f);
                    canvas.DrawPath(letters, paint);
                    canvas.Translate(0, -points * 0.05f);
                }
                if (Text(n, "outline") != null)
                {
                    using var paint = Ink(n, "outline", -points / 2, points / 2);
                    (paint.Style, paint.StrokeWidth, paint.StrokeJoin) = (
                        SKPaintStyle.Stroke,
                        points * Number(n, "edge", 0.16f),
                        SKStrokeJoin.Round
                    );
                    canvas.DrawPath(letters, paint);
                }
                using var ink = Ink(n, "colour", -points * 0.42f, points * 0.43f);
                canvas.DrawPath(letters, ink);
                canvas.Restore();
            }
        }

        /// <summary>A paint of one colour, or a vertical gradient of several space-separated colours.</summary>
        SKPaint Ink(JsonObject n, string key, float top, float bottom)
        {
            var colours = (Text(n, key) ?? "ink-900").Split(' ').Select(art.Tokens.Colour).ToArray();
            return colours.Length == 1
                ? new() { IsAntialias = true, Color = colours[0] }
                : new()
                {
                    IsAntialias = true,
                    Shader = SKShader.CreateLinearGradient(new(0, top), new(0, bottom), colours, SKShaderTileMode.Clamp),
                };
        }

        (FontKind Font, float Size, float Line) Style(JsonObject n)
        {
            var style = art.Tokens.Style(Text(n, "style") ?? "body");
            return (Font(n, style.Font), Number(n, "points", style.Size), style.Line);
        }

        FontKind Font(JsonObject n, FontKind otherwise) => Text(n, "font") is { } f ? Enum.Parse<FontKind>(f, ignoreCase: true) : otherwise;

        float Number(JsonObject n, string key, float otherwise = 0) =>
            Text(n, key) is { } s ? float.Parse(s, CultureInfo.InvariantCulture) : otherwise;

        string? Text(JsonObject n, string key)
        {
            var s = n[key]?.ToString();
            for (var at = s?.IndexOf('{') ?? -1; at >= 0; at = s!.IndexOf('{'))
            {
                var end = s!.IndexOf('}', at);
                var number = int.Parse(s.AsSpan(at + 1, end - at - 1), CultureInfo.InvariantCulture);
                if (number >= values.Length || values[number].Length == 0)
                    return null;
                s = string.Concat(s.AsSpan(0, at), values[number], s.AsSpan(end + 1));
            }
            return string.IsNullOrEmpty(s) ? null : s;
        }
    }
}
