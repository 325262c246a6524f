using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Reads back what was drawn into the window.</summary>
internal static unsafe class Picture
{
    public static SKBitmap OfWindow(int width, int height)
    {
        SKBitmap bitmap = TableArt.NewBitmap(width, height);
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
        Gl.PixelStorei(Gl.PackAlignment, 4);
        Gl.PixelStorei(Gl.PackRowLength, 0);
        var rows = new uint[width * height];
        fixed (uint* pixels = rows) Gl.ReadPixels(0, 0, width, height, Gl.Rgba, Gl.UnsignedByte, pixels);
        var to = (uint*)bitmap.GetPixels();
        for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
            to[y * width + x] = rows[(height - 1 - y) * width + x] | 0xFF000000; // OpenGL counts rows from below; the window is opaque
        return bitmap;
    }
}
