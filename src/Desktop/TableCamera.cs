using Lumora.Desktop.Machine;
using Lumora.Desktop.Render;
using Lumora.Engine;
using Lumora.Engine.World;
using Raylib_cs;
using SkiaSharp;

namespace Lumora.Desktop;

/// <summary>Takes screenshots that include the 3D world, in a hidden window. Needs a display; a virtual one will do.</summary>
public sealed class TableCamera : IDisposable
{
    readonly Painter painter;
    readonly int width,
        height;

    public TableCamera(int width = Options.DesignWidth, int height = Options.DesignHeight)
    {
        (this.width, this.height) = (width, height);
        NativeWindow.Open("picture", width, height, ConfigFlags.HiddenWindow);
        painter = new Painter();
    }

    /// <summary>Whether a display is available.</summary>
    public static bool Available => NativeWindow.CanOpen;

    /// <summary>Draw calls of the 3D world in the last picture.</summary>
    public int DrawCalls => painter.DrawCalls;

    /// <summary>The whole picture of a stage, as its player sees it.</summary>
    public SKBitmap Take(Stage stage) => Take(() => painter.Draw(stage, width, height));

    public SKBitmap Take(WorldFrame frame, Action<SKCanvas>? flat = null) => Take(() => painter.Draw(frame, width, height, flat));

    /// <summary>The duration of one frame in milliseconds, including all GPU work.</summary>
    public unsafe double Measure(WorldFrame frame, Action<SKCanvas>? flat = null)
    {
        double start = Raylib.GetTime();
        painter.Draw(frame, width, height, flat);
        Gl.Finish();
        double time = Raylib.GetTime() - start;
        Raylib.EndDrawing();
        return time * 1000;
    }

    SKBitmap Take(Action draw)
    {
        do draw();
        while (painter.Behind);
        SKBitmap picture = Picture.OfWindow(width, height);
        Raylib.EndDrawing();
        return picture;
    }

    public void Dispose()
    {
        painter.Dispose();
        Raylib.CloseWindow();
    }
}
