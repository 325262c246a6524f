using System.Runtime.InteropServices;
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>
/// The canvas where no graphics card helps: OpenGL would only pretend, at a multiple of the price of letting Skia draw
/// with the processor. The solid picture is fetched when it has changed, so that light adds to it as it does on a card.
/// </summary>
sealed unsafe class ProcessorScreen : IFlatScreen
{
    static readonly uint Order = SKImageInfo.PlatformColorType == SKColorType.Bgra8888 ? Gl.Bgra : Gl.Rgba;

    byte* _pixels,
        _solid;
    SKSurface? _surface;
    SKCanvas? _canvas; // asking the surface for it each time would allocate
    Target? _target;
    bool _fetched;
    int _rehearsed; // rows

    public SKCanvas Begin(int width, int height, SampledPicture? below, SKRectI changed)
    {
        if (_surface == null || _target!.Picture.Width != width || _target.Picture.Height != height)
            Make(width, height);
        if (below == null)
            _canvas!.Clear(SKColors.Black);
        else
            Copy(below, changed);
        return _canvas!;
    }

    public void Rehearse(SampledPicture below)
    {
        if (_rehearsed >= below.Height || _target?.Picture.Width != below.Width || _target.Picture.Height != below.Height)
            return;
        int from = _rehearsed;
        _rehearsed = Math.Min(from + below.Height / 4 + 1, below.Height);
        Fetch(below, new(0, from, below.Width, _rehearsed));
    }

    public void End()
    {
        _target!.Picture.Write(_pixels);
        _target.CopyToWindow(upsideDown: true);
    }

    void Make(int width, int height)
    {
        Free();
        var info = new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        _pixels = (byte*)NativeMemory.AlignedAlloc((nuint)info.BytesSize, 64);
        _surface = SKSurface.Create(info, (nint)_pixels, info.RowBytes);
        _canvas = _surface.Canvas;
        _target = new Target(width, height, Order);
    }

    void Fetch(SampledPicture below, SKRectI part)
    {
        if (_solid == null)
            _solid = (byte*)NativeMemory.AlignedAlloc((nuint)(below.Width * below.Height * 4), 64);
        below.CopyTo(_target!, part);
        Picture.Read(_target!.Frame, below.Width, below.Height, part, Order, _solid);
    }

    void Copy(SampledPicture below, SKRectI changed)
    {
        int height = below.Height,
            row = below.Width * 4;
        if (!_fetched)
            changed = new(0, 0, below.Width, height);
        if (!changed.IsEmpty)
            Fetch(below, changed);
        _fetched = true;
        for (int y = 0; y < height; y++)
            Buffer.MemoryCopy(_solid + (height - 1 - y) * row, _pixels + y * row, row, row); // OpenGL counts rows from below
    }

    void Free()
    {
        _surface?.Dispose();
        _target?.Dispose();
        NativeMemory.AlignedFree(_pixels);
        NativeMemory.AlignedFree(_solid);
        (_surface, _target, _fetched, _rehearsed) = (null, null, false, 0);
        _pixels = _solid = null;
    }

    public void Dispose() => Free();
}
