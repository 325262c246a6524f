using Lumora.Client;
using Lumora.Client.Framework;
using Lumora.Desktop.Machine;
using Lumora.Desktop.Render;
using Lumora.Engine;
using Lumora.Engine.Art;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;
using Raylib_cs;
using SkiaSharp;

namespace Lumora.Desktop;

/// <summary>The game's window and main loop: read input, advance the stage, and draw it if it changed.</summary>
public sealed class GameWindow : IDisposable
{
    /// <summary>Seconds between redraws of an unchanged frame, since the window system may discard the picture without notice.</summary>
    const double StillPicture = .25;

    /// <summary>Frames between two steps of preparing the first table, so that the lobby stays smooth.</summary>
    const int PrepareEvery = 3;

    /// <summary>Frames between two looks whether the screen has changed, each of which asks the window system.</summary>
    const int FollowEvery = 30;

    /// <summary>Seconds without an input or a request after which a longer frame goes unnoticed.</summary>
    const double Quiet = 1;

    /// <summary>Frames per second of a minimised game, which plays on without a picture.</summary>
    const int MinimisedRate = 20;

    /// <summary>Frames per second while a new scene is built behind the last picture: each is only a step of that work.</summary>
    const int BuildingRate = 500;

    readonly Painter painter;
    readonly LoadingScreen loadingScreen;
    readonly WindowMemory? memory;
    Stage? shown;
    string scene = "";
    bool hasWarmedSceneChange,
        keepsPicture,
        isSceneShown;
    int frames;
    (int Version, int Width, int Height) drawn = (-1, 0, 0);
    double drawnAt,
        drawSeconds,
        busyAt = Raylib.GetTime(),
        lastFrame = Raylib.GetTime();

    /// <param name="size">Null chooses one that suits the main screen.</param>
    /// <param name="memory">Where a window without a given size is opened as the player has left it.</param>
    public GameWindow(string title, (int Width, int Height)? size = null, WindowMemory? memory = null)
    {
        var (width, height) = size ?? (Options.DesignWidth, Options.DesignHeight);
        // Hidden until there is a picture to show. Without "always run" the library would stop the game while it is minimised.
        NativeWindow.Open(
            title,
            width,
            height,
            ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.HiddenWindow | ConfigFlags.AlwaysRunWindow
        );
        Raylib.SetExitKey(KeyboardKey.Null); // Escape belongs to the game
        Raylib.SetWindowMinSize(Options.DesignWidth / 2, Options.DesignHeight / 2);
        if (size == null)
        {
            this.memory = memory;
            if (memory != null)
                memory.Restore();
            else
                WindowPlace.Take();
        }
        painter = new Painter();
        loadingScreen = new(painter);
    }

    /// <summary>Number of frames drawn so far; an idle game draws four a second.</summary>
    public int Pictures { get; private set; }

    /// <summary>Raised once, for start-up work that must not delay the first picture.</summary>
    public event Action? FirstPictureShown;

    /// <summary>Draw calls of the 3D world in the last frame.</summary>
    public int DrawCalls => painter.DrawCalls;

    /// <summary>The player has closed the window.</summary>
    public static bool Closing => Raylib.WindowShouldClose();

    /// <summary>Resizes the window as if the player had dragged its corner.</summary>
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
        while (!(Closing && MayClose()) && stage.Host.System is not DesktopSystem { Quitting: true })
            Step(stage);
        memory?.Save();

        bool MayClose()
        {
            if (mayClose?.Invoke() != false)
                return true;
            if (Raylib.IsWindowMinimized())
                Raylib.RestoreWindow(); // or nobody would see the question
            return false;
        }
    }

    /// <summary>Hides the window, then gives the game half a second to send its last requests.</summary>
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

    /// <summary>The stage's last picture stays until the next stage can be shown, and then fades out over it.</summary>
    public void KeepPicture(Stage stage)
    {
        // A stage that was never shown leaves the picture of the one before.
        if (CanShow(stage))
        {
            painter.Fade.Clear(); // it may stay for seconds, so nothing half faded may be on it
            Draw(stage);
            painter.KeepForFade();
        }
        keepsPicture = true;
    }

    /// <summary>Runs one frame, using the duration of the previous one.</summary>
    public void Step(Stage stage)
    {
        double now = Raylib.GetTime();
        var passed = (float)(now - lastFrame);
        lastFrame = now;
        Step(stage, passed);
    }

    /// <summary>Runs one frame, so long after the previous one.</summary>
    public void Step(Stage stage, float seconds)
    {
        var screen = (WindowScreen)stage.Host.Screen;
        screen.Limit();
        screen.StayAwake();
        if (shown != stage)
            SwitchTo(stage, screen);
        if (frames % FollowEvery == 0)
            WindowPlace.FollowScreen();
        FillResized();
        Play(stage, screen, seconds);
        bool isMinimised = Raylib.IsWindowMinimized(),
            canShow = !isMinimised && CanShow(stage);
        if (stage.Host.Audio is SoundThread sounds)
            sounds.IsMusicPaused = isMinimised;
        if (isMinimised)
            Rest(MinimisedRate);
        else if (canShow)
            Show(stage, screen, seconds);
        else
            AwaitScene(stage, seconds);
        if (++frames == 2)
            WindowIcon.Set(); // the first picture comes first
        else if (canShow && frames % PrepareEvery == 0 && IsQuiet) // or it would undo what a table that waits has just prepared
            Prepare(stage);
        stage.Single<BundleWarmer>().Step();
        stage.EndFrame();
    }

    /// <summary>Advances the game, and does what the window itself has to do with its input.</summary>
    void Play(Stage stage, WindowScreen screen, float seconds)
    {
        double began = Raylib.GetTime();
        stage.FrameAfter(seconds);
        if (stage.Host.Input.Keys.Contains(Key.F11))
        {
            memory?.Save();
            WindowPlace.ToggleWholeScreen();
        }
        CandidateWindow.Follow(stage);
        screen.LastFrame = new((Raylib.GetTime() - began) * 1000, drawSeconds * 1000);
        if (scene != stage.Scenes.Current)
            EnterScene(stage.Scenes.Current);
        if (stage.Single<Web>().Pending > 0 || Raylib.GetMouseDelta() != default)
            busyAt = Raylib.GetTime();
    }

    /// <summary>Draws the frame if it changed.</summary>
    void Show(Stage stage, WindowScreen screen, float seconds)
    {
        loadingScreen.End();
        painter.Fade.Advance(seconds);
        if (stage.Host is DesktopMachine { InputWaits: true })
            Raylib.PollInputEvents(); // the next picture shows what comes of it all
        else if (NeedsDrawing(stage))
            Draw(stage);
        else
            Rest(screen.FrameRate);
    }

    /// <summary>The last picture stays, and after a while the loading screen comes over it.</summary>
    void AwaitScene(Stage stage, float seconds)
    {
        // A second click on the old picture must not hit what is about to appear there.
        stage.Single<FlatWorld>().ExpectRepeatClick();
        loadingScreen.Wait(stage, seconds);
        Rest(BuildingRate);
    }

    /// <summary>
    /// All pictures are made anew for another size, which takes a moment. Until then the last one fills the window, which would otherwise
    /// show it shifted or cut.
    /// </summary>
    void FillResized()
    {
        int width = Raylib.GetRenderWidth(),
            height = Raylib.GetRenderHeight();
        if (drawn.Width == 0 || (width, height) == (drawn.Width, drawn.Height) || Raylib.IsWindowMinimized())
            return;
        painter.Stretch(width, height);
        Raylib.SwapScreenBuffer();
        (drawn.Width, drawn.Height) = (width, height);
        drawn.Version = -1;
    }

    /// <summary>The old scene is gone and the new one not yet drawn: the moment to free memory.</summary>
    void EnterScene(string name)
    {
        if (scene != "" && Pictures > 0)
        {
            ShaderProgram.ReleaseCompiler();
            MemoryUse.Release();
        }
        loadingScreen.IsNeedless = scene == SceneName.LoadingScene && isSceneShown;
        isSceneShown = false;
        scene = name;
        painter.Fade.Start();
    }

    /// <summary>Prepares the first table in the background while the player is in the lobby.</summary>
    void Prepare(Stage stage)
    {
        if (!hasWarmedSceneChange)
        {
            hasWarmedSceneChange = true;
            ArtLibrary art = stage.Single<FlatWorld>().Art;
            Task.Run(() => art.Warm(ChangeSceneWindow.Pictures));
        }
        painter.Rehearse(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    /// <summary>Switches the window to another stage.</summary>
    void SwitchTo(Stage stage, WindowScreen screen)
    {
        shown = stage;
        drawn = (-1, 0, 0);
        hasWarmedSceneChange = false;
        loadingScreen.End();
        if (!keepsPicture)
            painter.Fade.Clear();
        keepsPicture = false;
        screen.Camera = () =>
        {
            using SKBitmap picture = Photograph(stage);
            picture.SetImmutable(); // the image then shares the pixels instead of copying them
            return SKImage.FromBitmap(picture);
        };
    }

    /// <summary>A screenshot. The frame is drawn again, because the back buffer is undefined once it has been shown.</summary>
    public SKBitmap Photograph(Stage stage)
    {
        int width = stage.Host.Screen.Width,
            height = stage.Host.Screen.Height;
        do painter.Draw(stage, width, height);
        while (painter.IsRenewing);
        return Picture.OfWindow(width, height);
    }

    /// <summary>Creates a picture that draws into this window without the engine.</summary>
    public PlainPicture NewPlain() => new(painter.Solids);

    /// <summary>No web request is pending and the pointer is still, so a longer frame will go unnoticed.</summary>
    bool IsQuiet => Raylib.GetTime() - busyAt > Quiet;

    /// <summary>False after a scene change until the new scene can be shown as a whole.</summary>
    bool CanShow(Stage stage) => PrepareTable(stage) && stage.Scenes.IsComplete;

    bool PrepareTable(Stage stage) => painter.Prepare(stage, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    /// <summary>Waits until the table can be drawn, for tests whose game runs faster than its pictures are made.</summary>
    public void AwaitTable(Stage stage)
    {
        while (!PrepareTable(stage))
            Raylib.WaitTime(.001);
    }

    bool NeedsDrawing(Stage stage) =>
        drawn != (stage.Version, Raylib.GetRenderWidth(), Raylib.GetRenderHeight())
        || painter.Behind
        || stage.Scenes.IsLoading && !painter.Fade.HasPicture
        || Raylib.GetTime() - drawnAt >= StillPicture;

    void Draw(Stage stage)
    {
        int width = Raylib.GetRenderWidth(),
            height = Raylib.GetRenderHeight();
        drawn = (stage.Version, width, height); // a change while it is drawn needs another picture
        drawnAt = Raylib.GetTime();
        Pictures++;
        isSceneShown = true;
        Raylib.BeginDrawing();
        if (width > 0 && height > 0)
            painter.Draw(stage, width, height);
        if (stage.Scenes.IsLoading)
            painter.KeepForFade();
        drawSeconds = Raylib.GetTime() - drawnAt;
        if (Pictures == 1)
            Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        Raylib.EndDrawing(); // shows the picture, keeps the frame rate, takes new events
        if (Pictures == 1)
            FirstPictureShown?.Invoke();
    }

    /// <summary>Waits for the next frame without drawing one.</summary>
    static void Rest(int frameRate)
    {
        Raylib.WaitTime(1.0 / frameRate);
        Raylib.PollInputEvents();
    }

    public void Dispose()
    {
        loadingScreen.Dispose();
        painter.Dispose();
        // Or the library opens the process's next window on the full screen too.
        if (Raylib.IsWindowFullscreen())
            Raylib.ToggleFullscreen();
        if (Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode))
            Raylib.ToggleBorderlessWindowed();
        Raylib.CloseWindow();
    }
}
