/*
 * Paints a DashboardLook into one square bitmap that the object owns and hands out again on each
 * call. The constructor renders the unchanging background once into a plate; Draw copies that
 * plate over the bitmap and adds winds, the lit field, the numbers or the dice cover on top.
 * Coordinates are in a 400-unit square, which a canvas scale maps to the real pixel size. The last
 * look drawn is remembered, so an equal one costs only a comparison.
 */
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>Draws the middle of the table: four winds, the lit field of the seat to move, countdown and wall.</summary>
public sealed class DashboardPicture(TablePictures pictures, int size = DashboardPicture.FullSize) : IDisposable
{
    public const int FullSize = 768;
    const float Middle = 200; // the pictures are 400 wide

    /// <summary>The countdown is red from this second on.</summary>
    const int LastSeconds = 3;

    readonly SKBitmap plate = Pixels(pictures, "dashboard", size),
        bitmap = Empty(size);
    readonly SKPicture lit = pictures.Texture("dashboard-turn");
    DashboardLook? drawn;

    /// <summary>
    /// Returns the same bitmap each time, redrawn only on a change. That happens every second, so the background is copied, not redrawn.
    /// </summary>
    public SKBitmap Draw(in DashboardLook look)
    {
        // Before the first call drawn is null, which equals no look, so the first call paints even
        // a default look.
        if (look == drawn)
            return bitmap;
        drawn = look;
        // The copy overwrites every pixel, so the last picture needs no clearing. It relies on
        // both bitmaps coming from Empty with the same size and format.
        plate.GetPixelSpan().CopyTo(bitmap.GetPixelSpan());
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(bitmap.Width / (2 * Middle));
        for (int seat = 0; seat < 4; seat++)
        {
            canvas.Save();
            // Negative degrees turn counterclockwise: seat 1 moves the wind from (200, 361) below
            // the middle to (361, 200) on its right.
            canvas.RotateDegrees(-90 * seat, Middle, Middle);
            bool on = seat == look.Turn;
            if (on)
                canvas.DrawPicture(lit);
            // A string shorter than four leaves the remaining seats without a wind. The lit colour
            // wins over the dimmed one, so EmptySeats = 4 dims seat 2 only while it is not its
            // turn.
            if (seat < look.Winds.Length)
                Write(
                    canvas,
                    look.Winds.Substring(seat, 1),
                    baseline: 361,
                    size: 58,
                    on ? "#4A2206"
                        : (look.EmptySeats >> seat & 1) != 0 ? "#3F6B5F"
                        : "#8DBFAF",
                    TableFonts.Serif
                );
            canvas.Restore();
        }
        // A wall count alone is enough to keep the cover away, since its text takes the same
        // place.
        if (look.Countdown == null && look.Wall == null)
            DrawCover(canvas);
        // Only seat 0 gets the warm colours: at its turn 4 is yellow and 3 is red, while other
        // turns stay green.
        if (look.Countdown is { } seconds)
            Write(
                canvas,
                $"{seconds:00}",
                baseline: 226,
                size: 98,
                look.Turn != 0 ? "#A9D6C8"
                    : seconds <= LastSeconds ? "#FF7A5C"
                    : "#FFD071",
                TableFonts.Sans
            );
        if (look.Wall is { } wall)
            Write(canvas, $"余 {wall}", baseline: 270, size: 31, "#BFE3D6", TableFonts.Sans);
        return bitmap;
    }

    static SKBitmap Empty(int size) => new(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));

    static SKBitmap Pixels(TablePictures pictures, string name, int size)
    {
        SKBitmap pixels = Empty(size);
        using SKPicture picture = pictures.Texture(name);
        using var canvas = new SKCanvas(pixels);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(size / (2 * Middle));
        canvas.DrawPicture(picture);
        return pixels;
    }

    static void Write(SKCanvas canvas, string text, float baseline, float size, string colour, SKTypeface face)
    {
        using var font = new SKFont(face, size) { Subpixel = true };
        using var paint = new SKPaint { IsAntialias = true, Color = SKColor.Parse(colour) };
        canvas.DrawText(text, Middle, baseline, SKTextAlign.Center, font, paint);
    }

    /// <summary>Draws the dice cover, four petals that form a begonia, which shows while there is no countdown.</summary>
    static void DrawCover(SKCanvas canvas)
    {
        using var ground = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateLinearGradient(
                new(0, 113),
                new(0, 287),
                [SKColor.Parse("#071D1A"), SKColor.Parse("#0D2E29")],
                SKShaderTileMode.Clamp
            ),
        };
        canvas.DrawRoundRect(new SKRect(115, 115, 285, 285), 18, 18, ground);
        using var line = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 3.2f,
            Color = SKColor.Parse("#C08A3A"),
        };
        using var gold = new SKPaint { IsAntialias = true, Color = SKColor.Parse("#E4B458") };
        using SKPath flower = Begonia(50),
            heart = Begonia(13);
        canvas.DrawPath(flower, line);
        canvas.DrawPath(heart, gold);
        line.StrokeWidth = 1.6f;
        line.Color = SKColor.Parse("#7A5A2A");
        // Each line runs diagonally from near the square's corner, such as (118, 118), to (163,
        // 163), just inside the flower's outline.
        foreach (var (x, y) in new[] { (-1, -1), (1, -1), (-1, 1), (1, 1) })
            canvas.DrawLine(Middle + x * 82, Middle + y * 82, Middle + x * 37, Middle + y * 37, line);
    }

    static SKPath Begonia(float radius)
    {
        using var builder = new SKPathBuilder();
        for (int petal = 0; petal < 4; petal++)
        {
            float angle = (petal * 90 + 45) * MathF.PI / 180;
            builder.AddCircle(Middle + radius * .56f * MathF.Cos(angle), Middle + radius * .56f * MathF.Sin(angle), radius * .60f);
        }
        using SKPath circles = builder.Detach();
        // For radius 50 the circles have radius 30 and centres 28 from the middle, so they
        // overlap. Merging them leaves one outline; otherwise the stroke would also show the arcs
        // inside.
        return circles.Simplify();
    }

    public void Dispose()
    {
        // Draw's result is this same bitmap, so callers must be done with it by now.
        plate.Dispose();
        lit.Dispose();
        bitmap.Dispose();
    }
}
