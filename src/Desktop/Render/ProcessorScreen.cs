using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>
/// The 2D canvas without a GPU: Skia's CPU drawing is several times faster than software OpenGL. The 3D picture is read back when it
/// changes, so that additive blending works as on a GPU.
/// </summary>
sealed unsafe class ProcessorScreen : IFlatScreen
{
    static readonly uint Order = SKImageInfo.PlatformColorType == SKColorType.Bgra8888 ? Gl.Bgra : Gl.Rgba;

    byte* pixels,
        solid;
    SKSurface? surface;
    SKCanvas? canvas; // asking the surface for it each time would allocate
    Target? target;
    bool fetched;

    public SKCanvas Begin(int width, int height, SampledPicture? below, SKRectI changed)
    {
        if (surface == null || target!.Picture.Width != width || target.Picture.Height != height)
            Make(width, height);
        if (below == null)
        {
            ForgetSolid();
            canvas!.Clear(SKColors.Black);
        }
        else
            Copy(below, changed);
        return canvas!;
    }

    public void Rehearse(SampledPicture below)
    {
        if (target != null)
            below.CopyTo(target);
    }

    public void End()
    {
        target!.Picture.Write(pixels);
        target.CopyToWindow(upsideDown: true);
    }

    void Make(int width, int height)
    {
        Free();
        var info = new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        pixels = (byte*)NativeMemory.AlignedAlloc((nuint)info.BytesSize, 64);
        surface = SKSurface.Create(info, (nint)pixels, info.RowBytes);
        canvas = surface.Canvas;
        target = new Target(width, height, Order);
    }

    void Fetch(SampledPicture below, SKRectI part)
    {
        if (solid == null)
            solid = (byte*)NativeMemory.AlignedAlloc((nuint)(below.Width * below.Height * 4), 64);
        below.CopyTo(target!, part);
        Picture.Read(target!.Frame, below.Width, below.Height, part, Order, solid);
    }

    void Copy(SampledPicture below, SKRectI changed)
    {
        int height = below.Height,
            row = below.Width * 4;
        if (!fetched)
            changed = new(0, 0, below.Width, height);
        if (!changed.IsEmpty)
            Fetch(below, changed);
        fetched = true;
        for (int y = 0; y < height; y++)
            Buffer.MemoryCopy(solid + (height - 1 - y) * row, pixels + y * row, row, row); // OpenGL counts rows from below
    }

    void ForgetSolid()
    {
        NativeMemory.AlignedFree(solid);
        solid = null;
        fetched = false;
    }

    void Free()
    {
        surface?.Dispose();
        target?.Dispose();
        NativeMemory.AlignedFree(pixels);
        ForgetSolid();
        (surface, target) = (null, null);
        pixels = null;
    }

    public void Dispose() => Free();
}
