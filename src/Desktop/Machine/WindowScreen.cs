using Lumora.Desktop.Render;
using Lumora.Engine.Platform;
using Raylib_cs;
using SkiaSharp;

namespace Lumora.Desktop.Machine;

/// <summary>The window's drawing surface, and how often it is drawn.</summary>
public sealed class WindowScreen : IScreen
{
    /// <summary>The refresh rate of a display that does not tell it.</summary>
    const int UnknownRate = 60;

    /// <summary>Frames per second at most, while the game asks for no rate of its own.</summary>
    const int HighestRate = 120;

    /// <summary>Without a graphics card an even pace is worth more than a high one.</summary>
    const int SoftwareRate = 30;

    /// <summary>Seconds between two resets of the idle timer; systems blank the screen after a minute at the earliest.</summary>
    const double WakeInterval = 20;

    /// <summary>
    /// Seconds without a movement of the mouse after which the player is no longer believed to watch. Then the system blanks the screen
    /// at its own time.
    /// </summary>
    const double LongestWatch = 600;

    int target,
        limit = -1;
    (int Width, int Height) size = (1, 1);
    double nextWake,
        movedAt;

    public int Width => Measure().Width;
    public int Height => Measure().Height;

    /// <summary>Remembers the size: on Windows a minimised window has none, and what is laid out meanwhile keeps the last one.</summary>
    (int Width, int Height) Measure()
    {
        if (!Raylib.IsWindowMinimized())
            size = (Math.Max(1, Raylib.GetRenderWidth()), Math.Max(1, Raylib.GetRenderHeight()));
        return size;
    }

    public int RefreshRate => Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()) is > 0 and var rate ? rate : UnknownRate;

    public float Dpi
    {
        get
        {
            int monitor = Raylib.GetCurrentMonitor(),
                millimetres = Raylib.GetMonitorPhysicalWidth(monitor);
            return millimetres > 0 ? Raylib.GetMonitorWidth(monitor) * 25.4f / millimetres : 0;
        }
    }

    public GraphicsDevice Graphics => field ??= GlDevice.Read();
    public FrameTiming LastFrame { get; internal set; }

    public bool KeepAwake { get; set; }

    public int TargetFrameRate
    {
        get => target;
        set => target = Math.Max(0, value);
    }

    /// <summary>
    /// The frame rate: the display's refresh rate or an integer fraction of it, since anything else would judder.
    /// </summary>
    public int FrameRate
    {
        get
        {
            int rate = RefreshRate,
                wanted = target > 0 ? target : HighestRate;
            if (Gl.IsSoftware)
                wanted = Math.Min(wanted, SoftwareRate);
            return rate / Math.Max(1, rate / wanted);
        }
    }

    /// <summary>Set by the window that draws.</summary>
    internal Func<SKImage>? Camera { get; set; }

    public void SetResolution(int width, int height)
    {
        Raylib.SetWindowSize(width, height);
        if (!Raylib.IsWindowFullscreen())
            Raylib.ToggleFullscreen();
    }

    public SKImage? Photograph() => Camera?.Invoke();

    internal void StayAwake()
    {
        double now = Raylib.GetTime();
        if (Raylib.GetMouseDelta() != default)
            movedAt = now;
        if (!KeepAwake || now < nextWake || now - movedAt > LongestWatch || !Raylib.IsWindowFocused())
            return;
        nextWake = now + WakeInterval;
        ScreenSaver.Postpone();
    }

    /// <summary>Limits the frame rate to slightly more than wanted, so that it does not fight vsync but still applies without it.</summary>
    internal void Limit()
    {
        int wanted = FrameRate + FrameRate / 30 + 1;
        if (wanted != limit)
            Raylib.SetTargetFPS(limit = wanted);
    }
}
