using Lumora.Client;
using Lumora.Client.Framework;
using Lumora.Desktop.Machine;
using Lumora.Desktop.Render;
using Lumora.Engine;
using Lumora.Engine.Art;
using Lumora.Engine.Ui;
using Lumora.Engine.World;
using Raylib_cs;
using SkiaSharp;

namespace Lumora.Desktop;

/// <summary>The window of the game and its loop: read the input, move the stage, draw it when it has changed.</summary>
public sealed class GameWindow : IDisposable
{
    /// <summary>The window system may have lost the picture without a word, so even a still one is drawn again now and then.</summary>
    const double StillPicture = .25;

    /// <summary>After a pause (a dragged window, a laptop that slept) the game goes on where it was.</summary>
    const float LongestFrame = .25f;

    /// <summary>The first table is made ready in steps, some frames apart, so that the lobby stays smooth.</summary>
    const int PrepareEvery = 3;
    const double Quiet = 1;

    readonly Painter painter;
    Stage? shown;
    bool curtainMade;
    int frames;
    (int Version, int Width, int Height) drawn = (-1, 0, 0);
    double drawnAt,
        drawSeconds,
        busyAt = Raylib.GetTime(),
        lastFrame = Raylib.GetTime();

    /// <param name="size">Null chooses the greatest common size that leaves the desktop visible.</param>
    public GameWindow(string title, (int Width, int Height)? size = null)
    {
        var (width, height) = size ?? (Options.DesignWidth, Options.DesignHeight);
        NativeWindow.Open(title, width, height, ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint);
        Raylib.SetExitKey(KeyboardKey.Null); // Escape belongs to the game
        Raylib.SetWindowMinSize(Options.DesignWidth / 2, Options.DesignHeight / 2);
        if (size == null)
            FitToMonitor();
        painter = new Painter();
    }

    static void FitToMonitor()
    {
        int monitor = Raylib.GetCurrentMonitor(),
            width = Raylib.GetMonitorWidth(monitor),
            height = Raylib.GetMonitorHeight(monitor);
        foreach (int wide in new[] { 2560, 1920, 1600 })
        {
            int high = wide * Options.DesignHeight / Options.DesignWidth;
            if (wide > width * .8f || high > height * .8f)
                continue;
            Raylib.SetWindowSize(wide, high);
            Raylib.SetWindowPosition((width - wide) / 2, (height - high) / 2);
            return;
        }
    }

    /// <summary>How many pictures were drawn so far; a resting game draws four a second.</summary>
    public int Pictures { get; private set; }

    /// <summary>Draw calls of the 3D world in the last frame.</summary>
    public int DrawCalls => painter.DrawCalls;

    /// <summary>The player has closed the window.</summary>
    public static bool Closing => Raylib.WindowShouldClose();

    /// <summary>As if the player had dragged the window's corner.</summary>
    public static void Resize(int width, int height)
    {
        Raylib.SetWindowSize(width, height);
        for (double start = Raylib.GetTime(); Raylib.GetScreenWidth() != width && Raylib.GetTime() - start < 1; Raylib.WaitTime(.01))
            Raylib.PollInputEvents();
    }

    /// <summary>Raised when <see cref="Run"/> begins, for a test that watches the real program from inside.</summary>
    public static event Action<Stage>? Running;

    /// <summary>Runs until the player closes the window or the game ends itself.</summary>
    /// <param name="stage">The game.</param>
    /// <param name="mayClose">Asked when the player closes the window; false keeps it open.</param>
    public void Run(Stage stage, Func<bool>? mayClose = null)
    {
        Running?.Invoke(stage);
        while (!(Closing && mayClose?.Invoke() != false) && stage.Host.System is not DesktopSystem { Quitting: true })
            Step(stage);
    }

    /// <summary>The window is gone for the player; what the game still has to say to its server gets half a second.</summary>
    public static void Leave(Stage stage)
    {
        Raylib.SetWindowState(ConfigFlags.HiddenWindow);
        GameStart.End();
        for (double start = Raylib.GetTime(); stage.Single<Web>().Pending > 0 && Raylib.GetTime() - start < .5; Raylib.WaitTime(.005))
        {
            stage.Frame(.005f);
            stage.EndFrame();
        }
    }

    /// <summary>One round of the loop, for as long as the last one took.</summary>
    public void Step(Stage stage)
    {
        double now = Raylib.GetTime();
        var passed = MathF.Min((float)(now - lastFrame), LongestFrame);
        lastFrame = now;
        Step(stage, passed);
    }

    /// <summary>One round of the loop, for as long as the caller says.</summary>
    public void Step(Stage stage, float seconds)
    {
        var screen = (WindowScreen)stage.Host.Screen;
        screen.Limit();
        screen.StayAwake();
        if (shown != stage)
            Turn(stage, screen);
        if (Raylib.IsKeyPressed(KeyboardKey.F11))
            Raylib.ToggleBorderlessWindowed();
        double began = Raylib.GetTime();
        stage.Frame(seconds);
        screen.LastFrame = new((Raylib.GetTime() - began) * 1000, drawSeconds * 1000);
        if (stage.Single<Web>().Pending > 0 || Raylib.GetMouseDelta() != default)
            busyAt = Raylib.GetTime();
        if (NeedsDrawing(stage))
            Draw(stage);
        else
            Rest(screen.FrameRate);
        if (++frames == 2)
            WindowIcon.Set(); // the first picture comes first
        else if (frames % PrepareEvery == 0 && IsQuiet)
            Prepare(stage);
        stage.Single<BundleWarmer>().Step();
        stage.EndFrame();
    }

    /// <summary>Smooths the way to the first table while the player looks round in the lobby.</summary>
    void Prepare(Stage stage)
    {
        if (!curtainMade)
        {
            curtainMade = true;
            ArtLibrary art = stage.Single<FlatWorld>().Art;
            Task.Run(() => art.Warm(ChangeSceneWindow.Pictures));
        }
        painter.Prepare(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    /// <summary>Another stage is played in this window from now on.</summary>
    void Turn(Stage stage, WindowScreen screen)
    {
        (shown, drawn, curtainMade) = (stage, (-1, 0, 0), false);
        screen.Camera = () =>
        {
            using SKBitmap picture = Photograph(stage);
            return SKImage.FromBitmap(picture);
        };
    }

    /// <summary>What the player sees now, drawn once more: after it was shown the window no longer owns its picture.</summary>
    public SKBitmap Photograph(Stage stage)
    {
        int width = Raylib.GetRenderWidth(),
            height = Raylib.GetRenderHeight();
        do painter.Draw(stage, width, height);
        while (painter.Waiting);
        return Picture.OfWindow(width, height);
    }

    /// <summary>For what is to be drawn in this window without the engine.</summary>
    public PlainPicture NewPlain() => new(painter.Solids);

    /// <summary>Nothing is awaited from the web and the pointer rests: nobody will notice a longer frame.</summary>
    bool IsQuiet => Raylib.GetTime() - busyAt > Quiet;

    bool NeedsDrawing(Stage stage)
    {
        var now = (stage.Version, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        if (now == drawn && !painter.Behind && Raylib.GetTime() - drawnAt < StillPicture)
            return false;
        drawn = now;
        drawnAt = Raylib.GetTime();
        return true;
    }

    void Draw(Stage stage)
    {
        Pictures++;
        Raylib.BeginDrawing();
        int width = Raylib.GetRenderWidth(),
            height = Raylib.GetRenderHeight();
        if (width > 0 && height > 0 && !Raylib.IsWindowMinimized())
            painter.Draw(stage, width, height);
        drawSeconds = Raylib.GetTime() - drawnAt;
        Raylib.EndDrawing(); // shows the picture, keeps the frame rate, takes new events
    }

    /// <summary>Nothing has changed: wait for the next frame without drawing one.</summary>
    static void Rest(int frameRate)
    {
        Raylib.WaitTime(1.0 / frameRate);
        Raylib.PollInputEvents();
    }

    public void Dispose()
    {
        painter.Dispose();
        Raylib.CloseWindow();
    }
}
