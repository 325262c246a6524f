using Lumora.Desktop.Render;
using Lumora.Engine.World;
using Raylib_cs;
using SkiaSharp;

namespace Lumora.Desktop;

/// <summary>The window of the game and its loop: read the input, move the world, draw it.</summary>
public sealed class GameWindow : IDisposable
{
    private readonly SkiaScreen _skia;
    private readonly TableArt _art = new();
    private TableRenderer? _table;

    public GameWindow(string title, int width, int height)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint);
        Raylib.InitWindow(width, height, title);
        if (!Raylib.IsWindowReady()) throw new PlatformNotSupportedException("No window could be opened. The game needs a display and OpenGL 3.3.");
        Raylib.SetExitKey(KeyboardKey.Null); // Escape belongs to the game
        Raylib.SetWindowMinSize(640, 360);
        Gl.Load();
        _skia = new SkiaScreen();
    }

    /// <summary>Runs until the player closes the window.</summary>
    public void Run(Action<float> frame, Func<WorldFrame?> world, Action<SKCanvas> flat)
    {
        while (!Raylib.WindowShouldClose())
        {
            frame(Raylib.GetFrameTime());
            Raylib.BeginDrawing();
            Draw(world(), flat);
            Raylib.EndDrawing();
        }
    }

    private unsafe void Draw(WorldFrame? world, Action<SKCanvas> flat)
    {
        int width = Raylib.GetRenderWidth(), height = Raylib.GetRenderHeight();
        if (width == 0 || height == 0) return; // minimised
        if (world != null) (_table ??= new TableRenderer(_art)).Draw(world, width, height);
        SKCanvas canvas = _skia.Begin(width, height);
        if (world == null) canvas.Clear(SKColors.Black);
        flat(canvas);
        _skia.End();
    }

    public void Dispose()
    {
        _table?.Dispose();
        _skia.Dispose();
        Raylib.CloseWindow();
    }
}
