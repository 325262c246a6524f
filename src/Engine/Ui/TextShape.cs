using System.Globalization;
using System.Numerics;
using System.Text;
using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>
/// A text's measured glyphs, which can be broken into lines for any width. It can be reused for another text without allocating.
/// </summary>
sealed class TextShape(FontCache fonts)
{
    /// <summary>The initial capacity in characters, so that a number can gain digits without allocating.</summary>
    const int LeastRoom = 8;

    /// <summary>Stands for a character that neither the game nor the system can draw.</summary>
    const int Unknown = '□';

    /// <summary>From a character of ASCII to its full-width form.</summary>
    const int FullWidth = 0xFEE0;

    /// <summary>A tag with this font size or a larger one is no markup, and stays in the text.</summary>
    const float SizeLimit = 500;

    readonly record struct Mark(float Size, FontKind Font, SKColor? Colour);

    /// <param name="Face">Null for a newline, which has no glyph.</param>
    /// <param name="At">Where the character stands in the text with its markup.</param>
    readonly record struct Sign(SKTypeface? Face, ushort Glyph, int Code, float Width, int Mark, int At);

    readonly record struct Line(int From, int To, float Width, float Height, float Size, bool Cut);

    readonly List<Mark> marks = [];
    readonly List<Sign> signs = [];
    readonly List<Line> lines = new(1);
    readonly Stack<int> open = [];
    TextLook look;

    /// <summary>Replaces the text.</summary>
    public TextShape Load(string text, TextLook look)
    {
        this.look = look;
        Natural = 0;
        marks.Clear();
        signs.Clear();
        open.Clear();
        signs.EnsureCapacity(Math.Max(text.Length, LeastRoom));
        marks.Add(new(look.Size, look.Font, null));
        Read(text);
        var width = 0f;
        foreach (var sign in signs)
        {
            width = sign.Code == '\n' ? 0 : width + sign.Width + look.Spacing;
            Natural = MathF.Max(Natural, width - look.Spacing);
        }
        return this;
    }

    /// <summary>The width of the longest line without wrapping.</summary>
    public float Natural { get; private set; }

    /// <summary>The displayed text without markup.</summary>
    public string Plain()
    {
        var text = new StringBuilder();
        foreach (var sign in signs)
            text.Append(new Rune(sign.Code));
        return text.ToString();
    }

    public Vector2 Measure(float widest)
    {
        var size = Vector2.Zero;
        foreach (var line in Lines(widest, float.MaxValue, false))
        {
            size.X = MathF.Max(size.X, line.Width);
            size.Y += line.Height;
        }
        return size;
    }

    /// <summary>Lays the text out into the block. With <paramref name="ellipsis"/>, text that does not fit ends in "…".</summary>
    public void Set(TextBlock block, float widest, float highest, bool ellipsis)
    {
        block.Clear();
        var y = 0f;
        foreach (var line in Lines(widest, highest, ellipsis))
        {
            var baseline = y + line.Height / 2 + line.Size * Words.Baseline;
            block.Lines.Add(line.Width);
            var x = 0f;
            for (var from = line.From; from < line.To; )
            {
                var to = from + 1;
                while (to < line.To && signs[to].Face == signs[from].Face && signs[to].Mark == signs[from].Mark)
                    to++;
                Add(block, from, to, ref x, baseline);
                from = to;
            }
            if (line.Cut)
            {
                var mark = line.To > line.From ? signs[line.To - 1].Mark : 0; // the dots look like the character before them
                var dots = MakeSign('…', mark, 0);
                fonts.Builder.AddHorizontalRun([dots.Glyph], fonts.Get(dots.Face!, marks[mark].Size), [x], 0);
                block.Add(fonts.Builder, 0, baseline, marks[mark].Colour);
            }
            y += line.Height;
        }
        block.Height = y;
    }

    /// <summary>Lists the caret positions before each character and after the last.</summary>
    public void Stops(float widest, int length, List<CaretStop> stops)
    {
        stops.Clear();
        var number = 0;
        var last = new CaretStop(0, 0, 0);
        foreach (var line in Lines(widest, float.MaxValue, false))
        {
            var x = 0f;
            for (var i = line.From; i < line.To; i++)
            {
                stops.Add(new(signs[i].At, x, number));
                x += signs[i].Width + look.Spacing;
            }
            last = new(length, x, number);
            // A line that ends in a newline has its own caret position after its last character.
            if (line.To < signs.Count && signs[line.To].Code == '\n')
                stops.Add(new(signs[line.To].At, x, number));
            number++;
        }
        stops.Add(last);
    }

    void Add(TextBlock block, int from, int to, ref float x, float baseline)
    {
        var start = x;
        Span<ushort> glyphs = to - from <= 128 ? stackalloc ushort[to - from] : new ushort[to - from];
        Span<float> places = to - from <= 128 ? stackalloc float[to - from] : new float[to - from];
        for (var i = from; i < to; i++)
        {
            glyphs[i - from] = signs[i].Glyph;
            places[i - from] = x - start;
            x += signs[i].Width + look.Spacing;
        }
        if (signs[from].Face is not { } face)
            return;
        var mark = marks[signs[from].Mark];
        fonts.Builder.AddHorizontalRun(glyphs, fonts.Get(face, mark.Size), places, 0);
        block.Add(fonts.Builder, start, baseline, mark.Colour);
    }

    // ---- lines ----

    List<Line> Lines(float widest, float highest, bool ellipsis)
    {
        lines.Clear();
        widest += 0.01f; // allows for rounding, so that the text fits its own measured width
        var height = 0f;
        for (var from = 0; from <= signs.Count; )
        {
            var to = from;
            var breakAt = -1;
            var width = 0f;
            while (to < signs.Count && signs[to].Code != '\n')
            {
                if (to > from && MayBreakBefore(to))
                    breakAt = to;
                width += signs[to].Width;
                if (width > widest && to > from && signs[to].Code != ' ')
                    break;
                width += look.Spacing;
                to++;
            }
            var next = to + 1;
            if (to < signs.Count && signs[to].Code != '\n')
                next = to = breakAt > from ? breakAt : to;
            var line = MakeLine(from, to, false);
            // More text follows, but another line would be too low; a unit more is allowed for rounding.
            if (ellipsis && next <= signs.Count && height + line.Height * 2 > highest + 1)
            {
                lines.Add(CutShort(from, to, widest));
                return lines;
            }
            lines.Add(line);
            height += line.Height;
            from = next;
            if (from == signs.Count && signs.Count > 0 && signs[^1].Code != '\n')
                break;
        }
        return lines;
    }

    Line MakeLine(int from, int to, bool cut)
    {
        var end = to;
        while (end > from && signs[end - 1].Code == ' ')
            end--;
        float width = 0,
            size = 0;
        for (var i = from; i < to; i++)
        {
            if (i < end)
                width += signs[i].Width + look.Spacing;
            size = MathF.Max(size, marks[signs[i].Mark].Size);
        }
        if (size == 0)
            size = from > 0 && from <= signs.Count ? marks[signs[from - 1].Mark].Size : look.Size;
        return new(from, to, MathF.Max(0, width - look.Spacing), size * look.LineHeight, size, cut);
    }

    Line CutShort(int from, int to, float widest)
    {
        while (true)
        {
            var line = MakeLine(from, to, true);
            var dots = MakeSign('…', to > from ? signs[to - 1].Mark : 0, 0).Width + look.Spacing;
            if (line.Width + dots <= widest || to == from)
                return line with { Width = line.Width + dots };
            to--;
        }
    }

    bool MayBreakBefore(int i)
    {
        int a = signs[i - 1].Code,
            b = signs[i].Code;
        if (a == ' ')
            return LineBreaks.MayStart(b);
        // Below 0x2000 are the alphabets, whose words break only at spaces.
        if (b == ' ' || a < 0x2000 && b < 0x2000)
            return false;
        return LineBreaks.MayStart(b) && LineBreaks.MayEnd(a) && !LineBreaks.BelongTogether(a, b);
    }

    // ---- characters ----

    void Read(string text)
    {
        var mark = 0;
        for (var at = 0; at < text.Length; )
        {
            if (
                look.Markup
                && text[at] == '<'
                && text.IndexOf('>', at) is var end and > 0
                && ApplyTag(text.AsSpan(at + 1, end - at - 1), ref mark)
            )
            {
                at = end + 1;
                continue;
            }
            if (Rune.DecodeFromUtf16(text.AsSpan(at), out var rune, out var length) != System.Buffers.OperationStatus.Done)
                rune = Rune.ReplacementChar;
            if (!Hidden(rune.Value))
                signs.Add(MakeSign(Drawn(rune.Value), mark, at) with { Code = rune.Value });
            at += length;
        }
    }

    /// <summary>
    /// The character whose glyph is drawn. Some sentences of the game and its servers are typed with narrow punctuation, which looks
    /// misprinted after a Chinese character.
    /// </summary>
    int Drawn(int code) =>
        look.Markup && signs.Count > 0 && signs[^1].Code is >= 0x4E00 and <= 0x9FFF && code is ',' or '!' or '?' or ';'
            ? code + FullWidth
            : code;

    Sign MakeSign(int code, int mark, int at)
    {
        if (code == '\n')
            return new(null, 0, code, 0, mark, at);
        var (size, kind, _) = marks[mark];
        if (fonts.Fonts.For(kind, code) is not { } face)
        {
            face = fonts.Fonts[kind];
            code = Unknown;
        }
        var font = fonts.Get(face, size);
        var glyph = font.GetGlyph(code);
        return new(face, glyph, code, font.MeasureText([glyph]), mark, at);
    }

    /// <summary>Applies an opening or closing markup tag. Returns false for an unknown tag, which stays in the text.</summary>
    bool ApplyTag(ReadOnlySpan<char> tag, ref int mark)
    {
        if (tag.Length > 0 && tag[0] == '/')
        {
            if (tag is not ("/color" or "/size" or "/b" or "/i"))
                return false;
            if (open.Count > 0)
                mark = open.Pop();
            return true;
        }
        var now = marks[mark];
        var value = tag[(tag.IndexOf('=') + 1)..].Trim('"');
        if (tag.StartsWith("color=") && Palette.TryGet(value.ToString(), out var colour))
            now = now with { Colour = colour };
        else if (
            tag.StartsWith("size=")
            && float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var size)
            && size is > 0 and < SizeLimit
        )
            now = now with { Size = size };
        else if (tag is "b")
            now = now with { Font = now.Font == FontKind.Regular ? FontKind.Bold : now.Font };
        else if (tag is not "i") // the game's fonts have no italics, so it only vanishes
            return false;
        open.Push(mark);
        mark = marks.Count;
        marks.Add(now);
        return true;
    }

    /// <summary>Whether a character is not drawn: one that only controls others, and the skin colour of an emoji.</summary>
    bool Hidden(int code) =>
        code < 127 ? code < 32 && code != '\n'
        : code is >= 0x1F3FB and <= 0x1F3FF ? signs.Count > 0 && signs[^1].Code is (>= 0x2600 and < 0x2800) or >= 0x1F000
        : code is >= 0xFE00 and <= 0xFE0F || Rune.GetUnicodeCategory(new(code)) is UnicodeCategory.Control or UnicodeCategory.Format;
}
