/*
 * Paints the centre of the table into one bitmap that each Draw clears, refills and returns, so
 * the pixels must be used before the next Draw or Dispose. The two SVG pictures are read once on
 * construction, and Draw layers them with text from Write.
 */
using Lumora.Engine.Art;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Draws the middle of the table: four winds, the lit field of the seat to move, countdown and wall.</summary>
internal sealed class DashboardPicture : IDisposable
{
    public const int Size = 768;
    private readonly SKPicture _plate = VectorPicture.Read(WorldFiles.Path("table", "textures", "dashboard.svg"));
    private readonly SKPicture _lit = VectorPicture.Read(WorldFiles.Path("table", "textures", "dashboard-turn.svg"));
    private readonly SKBitmap _bitmap = TableArt.NewBitmap(Size, Size);

    public SKBitmap Draw(in DashboardLook look)
    {
        using var canvas = new SKCanvas(_bitmap);
        canvas.Clear(SKColors.Transparent);
        // Coordinates below are on a 400-unit square with its centre at 200; one unit is 768 / 400
        // = 1.92 pixels.
        canvas.Scale(Size / 400f);
        canvas.DrawPicture(_plate);
        for (int seat = 0; seat < 4; seat++)
        {
            canvas.Save();
            // Negative angles turn counter-clockwise, so seat 0 stays at the bottom and seat 1
            // lands on the right.
            canvas.RotateDegrees(-90 * seat, 200, 200);
            bool on = seat == look.Turn;
            if (on) canvas.DrawPicture(_lit);
            // Seats beyond the end of Winds get no letter.
            if (seat < look.Winds.Length) Write(canvas, look.Winds.Substring(seat, 1), 361, 58, on ? "#4A2206" : "#8DBFAF", TableFonts.Serif);
            canvas.Restore();
        }
        // Null hides the countdown; 7 shows as "07".
        if (look.Countdown is int seconds) Write(canvas, $"{seconds:00}", 226, 98, seconds <= 3 ? "#FF7A5C" : "#FFD071", TableFonts.Sans);
        if (look.Wall is int wall) Write(canvas, $"余 {wall}", 270, 31, "#BFE3D6", TableFonts.Sans);
        return _bitmap;
    }

    private static void Write(SKCanvas canvas, string text, float baseline, float size, string colour, SKTypeface face)
    {
        using var font = new SKFont(face, size) { Subpixel = true };
        using var paint = new SKPaint { IsAntialias = true, Color = SKColor.Parse(colour) };
        canvas.DrawText(text, 200, baseline, SKTextAlign.Center, font, paint);
    }

    public void Dispose()
    {
        _plate.Dispose();
        _lit.Dispose();
        _bitmap.Dispose();
    }
}
