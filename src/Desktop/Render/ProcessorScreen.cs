using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>
/// The 2D canvas without a GPU: Skia's CPU drawing is several times faster than software OpenGL. The 3D picture is read back into it,
/// so that additive blending works as on a GPU.
/// </summary>
sealed unsafe class ProcessorScreen : IFlatScreen
{
    byte* pixels;
    SKSurface? surface;
    SKCanvas? canvas; // asking the surface for it each time would allocate
    Target? target;

    public SKCanvas Begin(int width, int height, Target? below)
    {
        if (target?.Size != new SKSizeI(width, height))
            Make(width, height);
        if (below == null)
            canvas!.Clear(SKColors.Black);
        else
            Picture.Read(below, pixels);
        return canvas!;
    }

    public void End()
    {
        target!.Picture.Write(pixels);
        target.CopyToWindow();
    }

    public SKImage? Copy() => surface?.Snapshot();

    public void Stretch(int width, int height, Target? below, Action<SKCanvas> draw) => target?.CopyToWindow(width, height);

    void Make(int width, int height)
    {
        Dispose();
        SKImageInfo info = Picture.Format(new(width, height));
        pixels = (byte*)NativeMemory.AlignedAlloc((nuint)info.BytesSize, 64);
        surface = SKSurface.Create(info, (nint)pixels, info.RowBytes);
        canvas = surface.Canvas;
        target = new Target(width, height, Picture.Order);
    }

    public void Dispose()
    {
        surface?.Dispose();
        target?.Dispose();
        NativeMemory.AlignedFree(pixels);
        surface = null;
        target = null;
        pixels = null;
    }
}
