using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Paints the tablecloth with its words, whole or in part. Callable from any thread.</summary>
sealed class ClothPainter(TableArt art)
{
    const int Width = 2048,
        Height = 1726;

    /// <summary>Font sizes, line spacing and the greatest width of the words, at full size.</summary>
    const float Large = 46,
        Small = 30,
        Spacing = 1.3f,
        Widest = 280;

    /// <summary>Parts are cut along pixels of the smallest mipmap, so that their mipmaps fit into those of the whole.</summary>
    const int LevelCount = 6,
        Grid = 1 << (LevelCount - 1);

    public SKRectI Whole { get; } = ToGrid(new(0, 0, art.Pixels(Width), art.Pixels(Height)));

    /// <summary>The part that must be painted to turn one cloth into another.</summary>
    public SKRectI Difference(in ClothLook from, in ClothLook to)
    {
        if (from.Name != to.Name)
            return Whole;
        SKRectI words = SKRectI.Intersect(Whole, ToGrid(SKRect.Union(WordsBounds(from), WordsBounds(to))));
        return words.IsEmpty ? Whole : words;
    }

    public Mipmaps Paint(in ClothLook look, SKRectI part)
    {
        SKBitmap bitmap = TableArt.NewBitmap(part.Width, part.Height);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Translate(-part.Left, -part.Top);
            TableArt.Fill(canvas, art.Pictures, $"cloth-{look.Name}", Whole.Size);
            canvas.Concat(WordsPlace(look));
            if (look.Words.Length > 0)
                DrawWords(canvas, look.Words.Split('\n'), look.WordsColour);
        }
        return Mipmaps.Of(bitmap, LevelCount);
    }

    /// <summary>From the words' own space, with its origin at their centre, to the texture's pixels.</summary>
    SKMatrix WordsPlace(in ClothLook look)
    {
        const float unit = Width / 2f / TableMeshes.ClothX;
        return SKMatrix
            .CreateTranslation(Width / 2f + look.WordsAt.X * unit, Height / 2f - look.WordsAt.Y * unit)
            .PostConcat(SKMatrix.CreateScale((float)Whole.Width / Width, (float)Whole.Height / Height));
    }

    SKRect WordsBounds(in ClothLook look)
    {
        // The margin is for glyphs that reach beyond their line.
        float x = Widest / 2 + Small,
            y = WordsHeight(look.Words.AsSpan().Count('\n') + 1) / 2 + Small;
        return WordsPlace(look).MapRect(new(-x, -y, x, y));
    }

    static float WordsHeight(int lines) => (Large + Small * (lines - 1)) * Spacing;

    /// <summary>Draws text lines around the canvas's origin. The second line is large; a long one is drawn smaller.</summary>
    static void DrawWords(SKCanvas canvas, string[] lines, SKColor dye)
    {
        // The dye itself is as dark as the cloth.
        dye.ToHsl(out float hue, out float saturation, out _);
        using var thread = new SKPaint { IsAntialias = true, Color = SKColor.FromHsl(hue, MathF.Min(saturation, 50), 82, 110) };
        float y = -WordsHeight(lines.Length) / 2;
        for (int i = 0; i < lines.Length; i++)
        {
            float size = i == 1 ? Large : Small;
            using var font = new SKFont(i == 1 ? TableFonts.Serif : TableFonts.Sans, size) { Subpixel = true };
            font.Size = size * MathF.Min(1, Widest / MathF.Max(1, font.MeasureText(lines[i])));
            y += size * Spacing;
            canvas.DrawText(lines[i], 0, y - size * .35f, SKTextAlign.Center, font, thread);
        }
    }

    static SKRectI ToGrid(SKRect area)
    {
        static int Down(float value) => (int)MathF.Floor(value / Grid) * Grid;
        return new(Down(area.Left), Down(area.Top), -Down(-area.Right), -Down(-area.Bottom));
    }
}
