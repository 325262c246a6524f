/*
 * Draws the 2D layer through Skia straight into framebuffer 0, over a 3D picture that plain OpenGL
 * calls copy there first. Begin hands out a canvas, and End flushes what was queued on it. Both
 * sides share one OpenGL context, so Skia's cached state is reset after foreign calls.
 */
using SkiaSharp;

namespace Lumora.Desktop.Render;

/// <summary>A GPU-backed Skia canvas on the window.</summary>
sealed class SkiaScreen : IFlatScreen
{
    readonly GRContext context;
    GRBackendRenderTarget? target;
    SKSurface? surface;
    SKCanvas? canvas; // asking the surface for it each time would allocate

    public SkiaScreen()
    {
        // Create() without a loader function: the overload that takes one crashes.
        GRGlInterface gl =
            GRGlInterface.Create() ?? throw new PlatformNotSupportedException("Skia cannot use the graphics driver. Please update it.");
        context = GRContext.CreateGl(gl);
    }

    public SKCanvas Begin(int width, int height, Target? below)
    {
        below?.CopyToWindow();
        context.ResetContext(); // the 3D drawing has changed the shared state
        if (surface == null || target!.Width != width || target.Height != height)
        {
            surface?.Dispose();
            target?.Dispose();
            target = new GRBackendRenderTarget(width, height, sampleCount: 0, stencilBits: 8, new GRGlFramebufferInfo(0, Gl.Rgba8));
            surface =
                SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888)
                ?? throw new PlatformNotSupportedException($"Skia cannot draw into a window of {width} x {height}.");
            canvas = surface.Canvas;
        }
        // With a picture below, clearing would erase what was just copied into the window.
        if (below == null)
            canvas!.Clear(SKColors.Black);
        return canvas!;
    }

    public void End() => context.Flush();

    public SKImage? Copy() => surface?.Snapshot();

    public void Stretch(int width, int height, Target? below, Action<SKCanvas> draw)
    {
        if (target == null)
            return;
        context.ResetContext();
        // The stage is still laid out for the old size, so it is redrawn offscreen at that size
        // and then scaled: from 800 to 1200 pixels wide, by 1.5. Begin replaces the target, so its
        // size is read before.
        using var last = SKSurface.Create(context, false, new SKImageInfo(target.Width, target.Height, SKColorType.Rgba8888));
        draw(last.Canvas);
        using SKImage picture = last.Snapshot();
        SKCanvas window = Begin(width, height, null);
        if (below != null)
        {
            // Begin's black clear may still be queued; flushed after the copy, it would wipe out
            // the 3D picture.
            context.Flush();
            below.CopyToWindow(width, height);
            context.ResetContext();
        }
        window.DrawImage(picture, new SKRect(0, 0, width, height), new SKSamplingOptions(SKFilterMode.Linear));
        End();
    }

    public void Dispose()
    {
        surface?.Dispose();
        target?.Dispose();
        context.Dispose();
    }
}
