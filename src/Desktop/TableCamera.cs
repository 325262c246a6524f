using System.Numerics;
using Lumora.Desktop.Render;
using Lumora.Engine.World;
using Raylib_cs;
using SkiaSharp;

namespace Lumora.Desktop;

/// <summary>Takes pictures of the 3D world in a hidden window. Needs a display, a virtual one will do.</summary>
public sealed class TableCamera : IDisposable
{
    private readonly TableRenderer _renderer;
    private readonly SkiaScreen _skia;
    private readonly int _width, _height;

    public TableCamera(int width = 1280, int height = 720)
    {
        (_width, _height) = (width, height);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.HiddenWindow);
        Raylib.InitWindow(width, height, "picture");
        if (!Raylib.IsWindowReady()) throw new PlatformNotSupportedException("Pictures of the table need a display. Without one, start under xvfb-run.");
        Gl.Load();
        _renderer = new TableRenderer(new TableArt());
        _skia = new SkiaScreen();
    }

    public int DrawCalls => _renderer.Draws;

    public SKBitmap Take(WorldFrame frame, Action<SKCanvas>? flat = null)
    {
        do Draw(frame, flat);
        while (_renderer.Behind);
        SKBitmap picture = Picture.OfWindow(_width, _height);
        Raylib.EndDrawing();
        return picture;
    }

    private void Draw(WorldFrame frame, Action<SKCanvas>? flat)
    {
        Raylib.BeginDrawing();
        _renderer.Draw(frame, _width, _height);
        if (flat != null)
        {
            flat(_skia.Begin(_width, _height));
            _skia.End();
        }
    }

    /// <summary>Milliseconds of one frame with everything on the graphics card finished.</summary>
    public unsafe double Measure(WorldFrame frame, Action<SKCanvas>? flat = null)
    {
        double start = Raylib.GetTime();
        Draw(frame, flat);
        Gl.Finish();
        double time = Raylib.GetTime() - start;
        Raylib.EndDrawing();
        return time * 1000;
    }

    public void Dispose()
    {
        _skia.Dispose();
        _renderer.Dispose();
        Raylib.CloseWindow();
    }
}
