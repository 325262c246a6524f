using System.Numerics;
using Lumora.Engine.Art;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>
/// A text label. Its measurements are valid as soon as the text is set. Supported markup, each with its closing tag:
/// &lt;color=#RRGGBB&gt;, &lt;size=20&gt; and &lt;b&gt;. Escape players' text with <see cref="Literal"/>, or turn <see cref="Markup"/> off.
/// </summary>
public class Text : Graphic, ICaptioned
{
    internal const float FirstSize = 22;

    /// <summary>What text is written in until it gets another colour; it suits the light window backgrounds.</summary>
    internal static readonly Colour FirstColour = new(0.165f, 0.118f, 0.09f);

    /// <summary>How far letters and their shadow may reach beyond their lines, and how low the shadow lies, in font sizes.</summary>
    const float Overhang = 0.2f,
        ShadowDrop = 0.05f;

    string value = "",
        style = "";
    float size = FirstSize,
        lineSpacing = 1.4f,
        letterSpacing,
        minSize;
    bool wrap = true,
        markup = true,
        shapeIsCurrent,
        blockIsCurrent;
    FontKind font;
    Align align = Align.Centre;
    VerticalAlign verticalAlign = VerticalAlign.Middle;
    Overflow overflow;
    Colour? lower,
        shadow;
    TextShape? shape;
    TextBlock? block;
    Vector2 setFor;
    SKShader? gradient;

    /// <summary>The upper colour of the gradient.</summary>
    Colour upper;

    public Text()
        : base(FirstColour) => TakesPresses = false;

    public string Value
    {
        get => value;
        set => Reshape(ref this.value, value ?? "");
    }

    string ICaptioned.Caption
    {
        get => Value;
        set => Value = value;
    }

    public float FontSize
    {
        get => size;
        set => Reshape(ref size, value);
    }

    /// <summary>"hero", "display", "title", "heading", "button", "body", "label" or "caption": typeface, size and line height at once.</summary>
    public string Style
    {
        get => style;
        set
        {
            style = value;
            if (value == "")
                return;
            var known = Art.Tokens.Style(value);
            font = known.Font;
            FontSize = known.Size;
            LineSpacing = known.Line;
            Changed();
        }
    }

    public FontKind Font
    {
        get => font;
        set => Reshape(ref font, value);
    }

    public bool Bold
    {
        get => font == FontKind.Bold;
        set => Font = value ? FontKind.Bold : FontKind.Regular;
    }

    public Align Align
    {
        get => align;
        set => Change(ref align, value);
    }

    public VerticalAlign VerticalAlign
    {
        get => verticalAlign;
        set => Change(ref verticalAlign, value);
    }

    /// <summary>Breaks lines at the rectangle's width, if it has one.</summary>
    public bool Wrap
    {
        get => wrap;
        set => Reshape(ref wrap, value);
    }

    /// <summary>Line height as a multiple of the font size.</summary>
    public float LineSpacing
    {
        get => lineSpacing;
        set => Reshape(ref lineSpacing, value);
    }

    public float LetterSpacing
    {
        get => letterSpacing;
        set => Reshape(ref letterSpacing, value);
    }

    /// <summary>When above 0, text that does not fit shrinks down to this font size.</summary>
    public float MinSize
    {
        get => minSize;
        set => Reshape(ref minSize, value);
    }

    public Overflow Overflow
    {
        get => overflow;
        set => Reshape(ref overflow, value);
    }

    /// <summary>Whether markup tags are interpreted; otherwise they are shown literally.</summary>
    public bool Markup
    {
        get => markup;
        set => Reshape(ref markup, value);
    }

    /// <summary>Bottom colour of a vertical gradient on the letters; null for none.</summary>
    public Colour? LowerColour
    {
        get => lower;
        set
        {
            lower = value;
            gradient?.Dispose();
            gradient = null;
            Refresh();
        }
    }

    public Colour? Shadow
    {
        get => shadow;
        set
        {
            shadow = value;
            Refresh();
        }
    }

    /// <summary>The displayed text without markup.</summary>
    public string Plain => Drawn == value ? Shape.Plain() : value;

    /// <summary>The colours of its letters, those of its markup included.</summary>
    internal IEnumerable<Colour> Colours => Block.Runs.Select(run => run.Colour is { } own ? (Colour)own : Colour).Distinct();

    /// <summary>Width of the text without wrapping.</summary>
    public float PreferredWidth => MathF.Ceiling(Shape.Natural);

    /// <summary>Height of the text at the current width.</summary>
    public float PreferredHeight => MathF.Ceiling(Shape.Measure(Widest(Transform.Size.X)).Y);

    public override Vector2 NaturalSize => new(PreferredWidth, MathF.Ceiling(Shape.Measure(float.MaxValue).Y));

    /// <summary>Size of the text when it may be that wide: wrapped, or cut if it does not wrap.</summary>
    public Vector2 Measure(float width)
    {
        var measured = Shape.Measure(wrap ? width : float.MaxValue);
        return new(wrap ? MathF.Ceiling(measured.X) : MathF.Min(MathF.Ceiling(measured.X), width), MathF.Ceiling(measured.Y));
    }

    /// <summary>Escapes text so that it is not interpreted as markup: an invisible character follows each "&lt;".</summary>
    public static string Literal(string words) => words.Replace("<", "<\u2060");

    protected internal override SKRect Reach(SKRect box)
    {
        var set = Block;
        var width = 0f;
        foreach (var line in set.Lines)
            width = MathF.Max(width, line);
        var (x, y) = (Start(box, width), Top(box, set.Height));
        return SKRect.Inflate(
            new(MathF.Min(box.Left, x), MathF.Min(box.Top, y), MathF.Max(box.Right, x + width), MathF.Max(box.Bottom, y + set.Height)),
            size * Overhang,
            size * Overhang
        );
    }

    protected internal override void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        var set = Block;
        var top = Top(box, set.Height);
        if (shadow is { } dark)
            PaintShadow(canvas, box, paint, dark);
        var plain = paint.Color;
        if (lower is { } below)
            paint.Shader = GradientTo(below);
        foreach (var run in set.Runs)
        {
            paint.Color = run.Colour is { } own ? own.WithAlpha((byte)(own.Alpha * plain.Alpha / 255)) : plain;
            float x = Start(box, set.Lines[run.Line]) + run.X,
                y = top + run.Y;
            if (lower == null)
            {
                run.Draw(canvas, x, y, paint);
                continue;
            }
            canvas.Translate(x, y); // the gradient is relative to each line
            run.Draw(canvas, 0, 0, paint);
            canvas.Translate(-x, -y);
        }
        paint.Shader = null;
    }

    /// <summary>From the top of a line's letters to just below its baseline.</summary>
    SKShader GradientTo(Colour below)
    {
        var above = Colour with { A = 1 };
        if (gradient != null && above == upper)
            return gradient;
        gradient?.Dispose();
        upper = above;
        return gradient = SKShader.CreateLinearGradient(new(0, -size * 0.8f), new(0, size * 0.05f), [above, below], SKShaderTileMode.Clamp);
    }

    void PaintShadow(SKCanvas canvas, SKRect box, SKPaint paint, Colour colour)
    {
        var kept = paint.Color;
        paint.Color = ((SKColor)colour).WithAlpha((byte)(colour.A * kept.Alpha));
        var top = Top(box, Block.Height) + size * ShadowDrop;
        foreach (var run in Block.Runs)
            run.Draw(canvas, Start(box, Block.Lines[run.Line]) + run.X, top + run.Y, paint);
        paint.Color = kept;
    }

    protected internal override bool Tinted => false;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        block?.Dispose();
        gradient?.Dispose();
        block = null;
        gradient = null;
    }

    /// <summary>Captions of two characters come with none, one or two spaces between them; on buttons all are drawn without.</summary>
    string Drawn =>
        style == "button"
        && value.Length is 3 or 4
        && IsHan(value[0])
        && IsHan(value[^1])
        && value.AsSpan(1, value.Length - 2).IsWhiteSpace()
            ? $"{value[0]}{value[^1]}"
            : value;

    static bool IsHan(char sign) => sign is >= '\u4E00' and <= '\u9FFF';

    TextShape Shape
    {
        get
        {
            if (!shapeIsCurrent)
                (shape ??= new(World.FontCache)).Load(Drawn, new(font, size, lineSpacing, letterSpacing, markup));
            shapeIsCurrent = true;
            return shape!;
        }
    }

    TextBlock Block
    {
        get
        {
            var room = Transform.Size;
            if (block != null && blockIsCurrent && setFor == room)
                return block;
            setFor = room;
            blockIsCurrent = true;
            var fitted = minSize > 0 && room.X > 0 ? Shrunk(room) : Shape;
            fitted.Set(block ??= new(), Widest(room.X), room.Y > 0 ? room.Y : float.MaxValue, overflow == Overflow.Ellipsis);
            return block;
        }
    }

    float Widest(float width) => width > 0 && (wrap || overflow == Overflow.Ellipsis) ? width : float.MaxValue;

    /// <summary>The layout at the largest whole font size that fits.</summary>
    TextShape Shrunk(Vector2 room)
    {
        if (Fits(Shape))
            return Shape;
        float fits = minSize,
            tooLarge = size;
        while (tooLarge - fits > 1)
        {
            var middle = MathF.Floor((fits + tooLarge) / 2);
            if (middle <= fits)
                break;
            if (Fits(At(middle)))
                fits = middle;
            else
                tooLarge = middle;
        }
        return At(fits);

        TextShape At(float smaller) => World.FontCache.Trial.Load(Drawn, new(font, smaller, lineSpacing, letterSpacing, markup));
        bool Fits(TextShape s)
        {
            var measured = s.Measure(Widest(room.X));
            return measured.X <= room.X + 0.5f && (room.Y <= 0 || measured.Y <= room.Y + 0.5f);
        }
    }

    float Start(SKRect box, float width) =>
        align switch
        {
            Align.Left => box.Left,
            Align.Right => box.Right - width,
            _ => box.MidX - width / 2,
        };

    float Top(SKRect box, float height) =>
        verticalAlign switch
        {
            VerticalAlign.Top => box.Top,
            VerticalAlign.Bottom => box.Bottom - height,
            _ => box.MidY - height / 2,
        };

    void Reshape<T>(ref T field, T value)
    {
        if (Change(ref field, value))
            Changed();
    }

    void Changed()
    {
        shapeIsCurrent = blockIsCurrent = false;
        gradient?.Dispose();
        gradient = null;
        Transform.ContentChanged();
    }
}
