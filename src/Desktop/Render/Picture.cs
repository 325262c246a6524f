using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Reads back what was drawn.</summary>
static unsafe class Picture
{
    /// <summary>Order of the colours in a picture that Skia draws on the CPU, so that it is copied without being converted.</summary>
    public static uint Order => Gl.IsSoftware && SKImageInfo.PlatformColorType == SKColorType.Bgra8888 ? Gl.Bgra : Gl.Rgba;

    public static SKImageInfo Format(SKSizeI size) =>
        new(size.Width, size.Height, Order == Gl.Bgra ? SKColorType.Bgra8888 : SKColorType.Rgba8888, SKAlphaType.Premul);

    public static SKBitmap OfWindow(int width, int height)
    {
        const uint opaque = 0xFF000000;
        SKBitmap bitmap = TableArt.NewBitmap(width, height);
        var pixels = (uint*)bitmap.GetPixels();
        Read(0, new(width, height), Gl.Rgba, pixels);
        // The window counts its rows from the bottom.
        for (uint* top = pixels, bottom = pixels + (height - 1) * width; top <= bottom; top += width, bottom -= width)
        for (int x = 0; x < width; x++)
            (top[x], bottom[x]) = (bottom[x] | opaque, top[x] | opaque);
        return bitmap;
    }

    /// <summary>Copies a finished picture into pixels of its <see cref="Format"/>.</summary>
    public static void Read(Target picture, void* pixels) => Read(picture.Frame, picture.Size, Order, pixels);

    static void Read(uint frame, SKSizeI size, uint order, void* pixels)
    {
        Gl.BindFramebuffer(Gl.Framebuffer, frame);
        Gl.PixelStorei(Gl.PackAlignment, 4);
        Gl.PixelStorei(Gl.PackRowLength, 0);
        Gl.ReadPixels(0, 0, size.Width, size.Height, order, Gl.UnsignedByte, pixels);
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
    }
}
