/*
 * Draws two vector pictures, the second over the first, into a square bitmap and hands its pixels
 * to the window library as the icon.
 */
using Lumora.Engine.Art;
using Lumora.Engine.World;
using Raylib_cs;
using SkiaSharp;

namespace Lumora.Desktop.Machine;

/// <summary>The red dragon as the window's picture in the task bar.</summary>
static unsafe class WindowIcon
{
    const int Size = 128;

    public static void Set()
    {
        if (OperatingSystem.IsMacOS())
            return; // there the program's bundle brings it
        // Channel order and unpremultiplied alpha must match the pixel format given with the image
        // below.
        using var tile = new SKBitmap(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using var canvas = new SKCanvas(tile);
        canvas.Clear(SKColors.Transparent);
        // Comes before the scale, so it shifts by 128 / 8 = 16 bitmap pixels, not picture units.
        canvas.Translate(Size / 8f, 0);
        canvas.Scale(Size / TileFace.PictureHeight);
        foreach (string name in new[] { "blank.svg", "35.svg" })
        {
            using SKPicture picture = VectorPicture.Read(WorldFiles.Path("table", "faces", name));
            canvas.DrawPicture(picture);
        }
        // The image only points into the bitmap's memory, so the bitmap must still be undisposed
        // here.
        Raylib.SetWindowIcon(
            new Image
            {
                Data = (void*)tile.GetPixels(),
                Width = Size,
                Height = Size,
                Mipmaps = 1,
                Format = PixelFormat.UncompressedR8G8B8A8,
            }
        );
    }
}
