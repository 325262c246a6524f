/*
 * Measures start time, draw calls and peak memory through a real window, in three separate runs: a
 * filled lobby floor followed by a full table, the real client from launch to the hall, and a bare
 * Raylib and Skia window for comparison. Start time counts from the launch of the process and peak
 * memory covers its whole life, so each run needs a fresh process to give a meaningful figure.
 * Results go out as lines of text whose opening words and number format BenchTargets searches with
 * a regular expression, so wording and parser must change together.
 */
using System.Diagnostics;
using System.Numerics;
using Lumora.Client;
using Lumora.Client.Framework;
using Lumora.Client.Login;
using Lumora.Desktop;
using Lumora.Desktop.Host;
using Lumora.Desktop.Machine;
using Lumora.Engine;
using Lumora.Engine.Testing;
using Lumora.Engine.World;
using Lumora.TableServer;
using Raylib_cs;
using SkiaSharp;

namespace Lumora.Tool;

/// <summary>The parts of the bench that need a window: how soon the first picture stands, and what a full table takes.</summary>
static class BenchWindow
{
    public static void Engine()
    {
        using var window = new GameWindow("Lumora · bench", (1280, 720));
        using var stage = new Stage(new DesktopMachine("bench"));
        BenchCommand.Fill(Showcase.Floor("lobby"));
        window.Step(stage);
        TellStart();
        // The lobby's canvas goes before the table is set, so that its drawing doesn't count among
        // the table's draw calls.
        stage.FindComponents<Engine.Ui.Canvas>()[0].Object.DestroyNow();
        SetTable(stage);
        var most = 0; // a picture in which the solid world stands still takes none
        for (var i = 0; i < 60; i++)
        {
            window.Step(stage);
            most = Math.Max(most, window.DrawCalls);
        }
        BenchCommand.Tell("draw calls of a full table", $"{most}");
        TellMemory();
    }

    /// <summary>The whole way of a player who has been here before.</summary>
    public static void Lobby()
    {
        // Begun before the window opens, so that its work can overlap the window's creation; the
        // wait for the server comes only once window, stage and host exist.
        var starting = HeadStart.Begin(new());
        using var window = new GameWindow("Lumora · bench", (1280, 720));
        using var stage = new Stage(new DesktopMachine("bench"));
        _ = new DesktopHost();
        var server = starting.GetAwaiter().GetResult();
        stage.Single<Web>().Server = new ServerInBox(server);
        HeadStart.WarmAfterFirstPicture(window);
        GameStart.Begin(server.BaseAddress.ToString());
        // Agreement and remembered login must be set before the first step: the loops below only
        // step frames and click nothing, so the login has to go on by itself.
        LegalTexts.IsAgreed = true;
        App.LocalStorage.SetString(LocalStorageKey.DozLogin, "True");
        window.Step(stage);
        TellStart();
        while (window.Pictures == 0)
            window.Step(stage);
        TellStart("login screen after");
        while (App.SceneController.GetCurSceneKey() != SceneConst.Hall)
            window.Step(stage);
        TellStart(BenchTargets.InLobby);
    }

    /// <summary>What anyone needs for a window with Skia in it, and a few hundred strokes.</summary>
    public static void Bare()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.InitWindow(1280, 720, "bare");
        // Needs the OpenGL context that InitWindow has made current.
        using var context = GRContext.CreateGl(GRGlInterface.Create());
        using var target = new GRBackendRenderTarget(1280, 720, 0, 8, new GRGlFramebufferInfo(0, 0x8058));
        // Framebuffer 0 is the window's own, and OpenGL counts its rows from the bottom, hence the
        // origin.
        using var surface = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        using var face = SKTypeface.FromFile(Path.Combine(Game.Assets, "fonts", "bold.otf"));
        using var font = new SKFont(face, 22);
        using var paint = new SKPaint { IsAntialias = true };
        Raylib.BeginDrawing();
        surface.Canvas.Clear(SKColors.Teal);
        for (var i = 0; i < 100; i++)
        {
            var (x, y) = (10 + i % 10 * 128, 10 + i / 10 * 72);
            paint.Color = SKColors.Gold;
            surface.Canvas.DrawRoundRect(x, y, 120, 56, 12, 12, paint);
            paint.Color = SKColors.Black;
            surface.Canvas.DrawText($"第{i}号", x + 60, y + 36, SKTextAlign.Center, font, paint);
        }
        // Skia queues its strokes; they must reach OpenGL before EndDrawing swaps the buffers.
        context.Flush();
        Raylib.EndDrawing();
        TellStart();
        TellMemory();
    }

    /// <summary>
    /// Gives two figures: wall time since the process started, runtime loading included, and the
    /// main thread's own time. The second is found by the words "computed for".
    /// </summary>
    static void TellStart(string what = BenchTargets.FirstFrame) =>
        BenchCommand.Tell(
            what,
            $"{(TimeProvider.System.GetUtcNow() - Process.GetCurrentProcess().StartTime.ToUniversalTime()).TotalSeconds:0.000} s; the main thread computed for {FrameMeter.OwnTime():0.000} s"
        );

    /// <summary>
    /// The peak never falls, so this belongs after the work it should cover; the shift turns bytes
    /// into MB.
    /// </summary>
    static void TellMemory() => BenchCommand.Tell(BenchTargets.PeakMemory, $"{Process.GetCurrentProcess().PeakWorkingSet64 >> 20} MB");

    /// <summary>All 144 tiles of a game in their walls, with table and dashboard, from the player's seat.</summary>
    static void SetTable(Stage stage)
    {
        // Places the object before the component joins it, so the component never sees the default
        // position.
        T Add<T>(Vector3 at, Vector3 turn)
            where T : Component, new()
        {
            var o = new SceneObject(typeof(T).Name);
            (o.Transform.LocalPosition, o.Transform.LocalRotation) = (at, turn);
            return o.AddComponent<T>();
        }
        Add<Camera>(new(0, 2.22f, -2.29f), new(47.09f, 0, 0));
        Add<TableModel>(default, default);
        Add<DashboardModel>(default, default);
        for (var i = 0; i < 144; i++)
        {
            // Each side has 36 tiles in 18 stacks of two, even numbers below and odd ones on top.
            // Tile 37 gives side 1, stack 0, along -8.5 * 0.076 = -0.646 and the upper height, so
            // it lies at (0.756, 0.0708, 0.646), turned by 270.
            var (side, along, y) = (i / 36, (i / 2 % 18 - 8.5f) * 0.076f, i % 2 == 0 ? 0.0236f : 0.0708f);
            // The signs make each wall the same row turned by a quarter about the centre; the
            // angles below must keep step with them.
            var at = side switch
            {
                0 => new Vector3(-along, y, -0.756f),
                1 => new(0.756f, y, -along),
                2 => new(along, y, 0.756f),
                _ => new(-0.756f, y, along),
            };
            Add<TileModel>(
                at,
                new(
                    90,
                    side switch
                    {
                        0 => 0,
                        1 => 270,
                        2 => 180,
                        _ => 90,
                    },
                    0
                )
            );
        }
    }
}
