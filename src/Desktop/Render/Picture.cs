using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Reads back what was drawn.</summary>
static unsafe class Picture
{
    public static SKBitmap OfWindow(int width, int height) => Of(0, width, height, opaque: true);

    public static SKBitmap Of(uint frame, int width, int height, bool opaque)
    {
        SKBitmap bitmap = TableArt.NewBitmap(width, height);
        var pixels = (uint*)bitmap.GetPixels();
        Read(frame, width, height, new(0, 0, width, height), Gl.Rgba, pixels);
        uint solid = opaque ? 0xFF000000 : 0;
        // OpenGL counts rows from the bottom. They are swapped in place: a second buffer would be megabytes of garbage each frame.
        for (uint* top = pixels, bottom = pixels + (height - 1) * width; top <= bottom; top += width, bottom -= width)
        for (int x = 0; x < width; x++)
            (top[x], bottom[x]) = (bottom[x] | solid, top[x] | solid);
        return bitmap;
    }

    /// <summary>Reads a rectangle's pixels into their place in the full picture, bottom row first.</summary>
    public static void Read(uint frame, int width, int height, SKRectI part, uint order, void* pixels)
    {
        int low = height - part.Bottom;
        Gl.BindFramebuffer(Gl.Framebuffer, frame);
        Gl.PixelStorei(Gl.PackAlignment, 4);
        Gl.PixelStorei(Gl.PackRowLength, width);
        Gl.ReadPixels(part.Left, low, part.Width, part.Height, order, Gl.UnsignedByte, (uint*)pixels + low * width + part.Left);
        Gl.PixelStorei(Gl.PackRowLength, 0);
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
    }
}
