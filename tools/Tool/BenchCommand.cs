using System.Diagnostics;
using System.Globalization;
using Lumora.Engine;
using Lumora.Engine.Platform;
using Lumora.Engine.Testing;
using Lumora.Engine.Ui;
using SkiaSharp;

namespace Lumora.Tool;

/// <summary>
/// What the engine costs, as "name: value" lines, each beside the same picture drawn bare. Ratios of one run count; the plain
/// numbers belong to the machine. What needs a window is not measured where there is no display.
/// </summary>
static class BenchCommand
{
    const int Widgets = 300,
        Frames = 400;

    public static int Run(Options options)
    {
        var part = options.TakeWord();
        options.End();
        if (part == null)
            return new BenchTargets().Run();
        if (!PublishedProgram.IsThisProcess)
            return RunPublished(part);
        Action run = part switch
        {
            "widgets" => InOneStage,
            "records" => BenchRecords.Run,
            "rest" => BenchRest.Run,
            "windows" => BenchOpening.Run,
            "matches" => BenchMatches.Run,
            "engine" => BenchWindow.Engine,
            "bare" => BenchWindow.Bare,
            "lobby" => BenchWindow.Lobby,
            "way" => () => BenchGame.Run(whole: false),
            "table" => () => BenchGame.Run(whole: true),
            "tour" => BenchTour.Run,
            _ => throw new ArgumentException($"The bench has no part \"{part}\"; ./tool --help lists them."),
        };
        run();
        return 0;
    }

    /// <summary>Code that is compiled while it runs, as in this process, is slower, above all at the start; no player has it.</summary>
    static int RunPublished(string part)
    {
        PublishedProgram.Build();
        using var program = Process.Start(PublishedProgram.Start("bench", part))!;
        program.WaitForExit();
        return program.ExitCode;
    }

    public static void Tell(string name, string value) =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}: {value}"));

    /// <summary>A screen full of widgets: at rest, with one that moves, and drawn.</summary>
    static void InOneStage()
    {
        using var stage = new Stage(new HeadlessHost(Game.Assets, Path.GetTempPath()));
        var world = stage.Single<FlatWorld>();
        var mover = Fill(Showcase.Floor(""));
        using var surface = SKSurface.Create(new SKImageInfo(1280, 720));
        var first = SecondsOf(Open);
        var (open, openBytes) = Measure(Open, 100);
        Tell(
            "opening the settings window",
            $"{open * 1e3:0.00} ms, {openBytes / 1024:0} KB; the first time, with its file and classes, {first * 1e3:0} ms"
        );
        Frame();
        world.Draw(surface.Canvas);

        var (rest, restBytes) = Measure(Frame);
        Tell("resting frame", $"{rest * 1e6:0.00} µs, {restBytes:0} bytes");
        var x = 0f;
        var (busy, busyBytes) = Measure(() =>
        {
            mover.AnchoredPosition = new(x += 0.25f, 0);
            Frame();
            world.HitTest(default); // makes the list of what shows anew, as drawing does
        });
        Tell("frame in which one widget moves, without drawing", $"{busy * 1e6:0} µs, {busyBytes:0} bytes");

        // The same strokes without the engine: recorded once, played back.
        using var recorder = new SKPictureRecorder();
        world.Draw(recorder.BeginRecording(SKRect.Create(1280, 720)));
        using var bare = recorder.EndRecording();
        var (drawn, drawnBytes) = Measure(
            () =>
            {
                mover.AnchoredPosition = new(x += 0.25f, 0);
                Frame();
                world.Draw(surface.Canvas);
            },
            100
        );
        var (plain, _) = Measure(() => surface.Canvas.DrawPicture(bare), 100);
        Tell("drawn frame", $"{drawn * 1e3:0.00} ms, {drawnBytes:0} bytes; bare {plain * 1e3:0.00} ms; ratio {drawn / plain:0.00}");

        void Open() => Templates.Instantiate("SettingWindow", mover.Parent).DestroyNow();

        void Frame()
        {
            stage.Frame(1 / 60f);
            stage.EndFrame();
        }
    }

    /// <summary>Pictures, words and buttons by turns; the first one is for moving.</summary>
    public static Transform Fill(Transform parent)
    {
        for (var i = 0; i < Widgets / 3; i++)
        {
            var place = new System.Numerics.Vector2(-576 + i % 10 * 128, 324 - i / 10 * 72);
            Add<Image>("row", place).Sprite = "row";
            var button = Add<Button>("button", place);
            (button.Style, button.Caption) = ("primary", $"第{i}号");
            T Add<T>(string name, System.Numerics.Vector2 at)
                where T : Component, new()
            {
                var o = new SceneObject(name, parent);
                (o.Transform.AnchoredPosition, o.Transform.SizeDelta) = (at, new(120, 56));
                return o.AddComponent<T>();
            }
        }
        return parent.Child(0);
    }

    public static (double Seconds, double Bytes) Measure(Action frame, int count = Frames)
    {
        for (var i = 0; i < count / 4; i++)
            frame();
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var seconds = SecondsOf(() =>
        {
            for (var i = 0; i < count; i++)
                frame();
        });
        return (seconds / count, (GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)count);
    }

    public static double SecondsOf(Action work)
    {
        var watch = Stopwatch.StartNew();
        work();
        return watch.Elapsed.TotalSeconds;
    }
}
