/*
 * Draws the characters of a string as glyphs from the art library, in one row centred vertically
 * in the box. Set, Value, Gap and Align go through Resize, which tells the transform that the
 * content changed when Change returns true. TotalWidth feeds both NaturalSize and the starting x
 * in Paint, so measuring and drawing must skip the same missing glyphs and add the same gaps.
 */
using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.Ui;

/// <summary>Shows a number or other text in a bitmap font. Characters that the font lacks are skipped.</summary>
public class Digits : Graphic, ICaptioned
{
    string set = "",
        value = "";
    float gap;
    Align align = Align.Centre;

    /// <summary>The bitmap font, such as "win_score" or "num_y".</summary>
    public string Set
    {
        get => set;
        set => Resize(ref set, value);
    }

    public string Value
    {
        get => value;
        set => Resize(ref this.value, value);
    }

    string ICaptioned.Caption
    {
        get => Value;
        set => Value = value;
    }

    public float Gap
    {
        get => gap;
        set => Resize(ref gap, value);
    }

    public Align Align
    {
        get => align;
        set => Resize(ref align, value);
    }

    /// <summary>The width of the glyphs, including the gaps between them.</summary>
    public float TotalWidth
    {
        get
        {
            float width = 0,
                count = 0;
            foreach (var sign in value)
                if (Art.Glyph(set, sign) is { } glyph)
                {
                    width += glyph.Size.Width;
                    count++;
                }
            // There is one gap fewer than glyphs: three glyphs 10 wide with a gap of 2 give 34.
            // Without the zero case, no glyphs would give minus one gap.
            return count == 0 ? 0 : width + gap * (count - 1);
        }
    }

    public override Vector2 NaturalSize
    {
        get
        {
            var height = 0f;
            foreach (var sign in value)
                height = MathF.Max(height, Art.Glyph(set, sign)?.Size.Height ?? 0);
            return new(TotalWidth, height);
        }
    }

    protected internal override SKRect Reach(SKRect box)
    {
        // Glyphs keep their own size, so a long text can overhang the box. The box grows by the
        // whole text size on each side, because DisplayList.Draw skips a graphic whose reach is
        // out of view.
        var size = NaturalSize;
        return SKRect.Inflate(box, size.X, size.Y);
    }

    protected internal override void Paint(SKCanvas canvas, SKRect box, SKPaint paint)
    {
        var width = TotalWidth;
        var x = align switch
        {
            Align.Left => box.Left,
            Align.Right => box.Right - width,
            _ => box.MidX - width / 2,
        };
        foreach (var sign in value)
        {
            if (Art.Glyph(set, sign) is not { } glyph)
                continue;
            glyph.Draw(canvas, SKRect.Create(x, box.MidY - glyph.Size.Height / 2, glyph.Size.Width, glyph.Size.Height), paint);
            x += glyph.Size.Width + gap;
        }
    }

    void Resize<T>(ref T field, T value)
    {
        if (Change(ref field, value))
            Transform.ContentChanged();
    }
}
