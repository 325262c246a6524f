using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>Skia's canvas on the window itself: the graphics card draws.</summary>
sealed class SkiaScreen : IFlatScreen
{
    readonly GRContext _context;
    GRBackendRenderTarget? _target;
    SKSurface? _surface;
    SKCanvas? _canvas; // asking the surface for it each time would allocate

    public SkiaScreen()
    {
        // Create() without a loader function: the overload that takes one crashes.
        GRGlInterface gl =
            GRGlInterface.Create() ?? throw new PlatformNotSupportedException("Skia cannot use the graphics driver. Please update it.");
        _context = GRContext.CreateGl(gl);
    }

    public SKCanvas Begin(int width, int height, SampledPicture? below, SKRectI changed)
    {
        below?.CopyToWindow();
        _context.ResetContext(); // the 3D drawing has changed the shared state
        if (_surface == null || _target!.Width != width || _target.Height != height)
        {
            _surface?.Dispose();
            _target?.Dispose();
            _target = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Gl.Rgba8));
            _surface =
                SKSurface.Create(_context, _target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
                ?? throw new PlatformNotSupportedException($"Skia cannot draw into a window of {width} x {height}.");
            _canvas = _surface.Canvas;
        }
        if (below == null)
            _canvas!.Clear(SKColors.Black);
        return _canvas!;
    }

    public void End() => _context.Flush();

    public void Rehearse(SampledPicture below) { } // copying to the window needs nothing that is not there

    public void Dispose()
    {
        _surface?.Dispose();
        _target?.Dispose();
        _context.Dispose();
    }
}
