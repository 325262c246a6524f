using Lumora.Engine.Testing;
using Lumora.Engine.Ui;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Tool;

/// <summary>The running game in its window, in the lobby and at a table: what a frame takes, beside the same strokes without the engine.</summary>
static class BenchGame
{
    const int Frames = 120;

    public static void Run()
    {
        var meter = new FrameMeter();
        using var game = BoxedGame.Open(inWindow: true, (1280, 720));
        game.Meter = meter;
        var driver = new Driver(game);

        Play("login");
        BenchCommand.Tell("longest frames on the way into the lobby", meter.Slowest(3));
        driver.Run("advance 4");
        meter.Take();
        Many(game);
        TellFrame("lobby", meter);
        Still(game, true);
        Many(game);
        TellFrame("lobby without its moving scenery", meter);
        Redrawn("lobby", game, meter);
        Still(game, false);
        driver.Run("advance 12");
        BenchCommand.Tell("longest frames while the first table is made ready", meter.Slowest(3));

        meter.Take();
        Play("table");
        BenchCommand.Tell("longest frames on the way to the table", meter.Slowest(5));
        meter.Take();
        Many(game);
        TellFrame("table at rest", meter);
        Redrawn("table", game, meter);
        var most = 0;
        for (var i = 0; i < 600; i++)
        {
            game.Frame(game.FrameTime);
            most = Math.Max(most, game.Window!.DrawCalls);
        }
        TellFrame("table in play", meter);
        BenchCommand.Tell("most draw calls at the table", $"{most}");

        void Play(string script) => driver.Run(File.ReadAllText(Path.Combine(Game.Assets, "..", "tools", "scripts", script + ".txt")), script);
    }

    static void Many(BoxedGame game)
    {
        for (var i = 0; i < Frames; i++) game.Frame(game.FrameTime);
    }

    static void Still(BoxedGame game, bool still)
    {
        foreach (var backdrop in game.Stage.FindComponents<Backdrop>()) backdrop.Moves = !still;
    }

    /// <summary>All that shows drawn anew, by the engine and as recorded strokes, by turns.</summary>
    static void Redrawn(string where, BoxedGame game, FrameMeter meter)
    {
        var stage = game.Stage;
        var (width, height) = (stage.Host.Screen.Width, stage.Host.Screen.Height);
        var solid = WorldList.Of(stage).Gather(stage);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(width, height));
        WorldList.Of(stage).DrawOver(canvas, new(width, height));
        stage.Single<FlatWorld>().Draw(canvas);
        using var strokes = recorder.EndRecording();
        var plain = new FrameMeter();
        meter.Take();
        for (var i = 0; i < Frames; i++)
        {
            plain.Measure(() => game.Window!.DrawPlain(solid, strokes));
            stage.MarkChanged();
            game.Frame(0);
        }
        var (own, bare) = (meter.Take(), plain.Take());
        BenchCommand.Tell($"{where}, drawn anew", $"{own.Processor * 1e3:0.00} ms; bare {bare.Processor * 1e3:0.00} ms; ratio {own.Processor / bare.Processor:0.00}; {own.Bytes} bytes");
    }

    static void TellFrame(string what, FrameMeter meter)
    {
        var (processor, bytes, mean, longest) = meter.Take();
        BenchCommand.Tell($"{what}, a frame", $"{processor * 1e3:0.00} ms of the processor, {bytes} bytes (mean {mean:0}), longest {longest * 1e3:0} ms");
    }
}
