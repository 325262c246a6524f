using Lumora.Engine.Testing;
using Lumora.Engine.Ui;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.Tool;

/// <summary>The running game in its window, in the lobby and at a table: what a frame takes, beside the same strokes without the engine.</summary>
static class BenchGame
{
    const int Frames = 120;

    /// <param name="whole">Also what the frames in the lobby and at the table take; without it only the way there.</param>
    public static void Run(bool whole)
    {
        var meter = new FrameMeter();
        using var game = BoxedGame.Open(inWindow: true, (1280, 720));
        game.Meter = meter;
        var driver = new Driver(game);

        Play("login");
        driver.Run("advance 1"); // the script ends when the lobby's scene is there, a moment before it shows
        TellLongest("on the way into the lobby");
        driver.Run("advance 15");
        TellLongest("while the first table is made ready");
        if (whole) TellLobby();
        meter.Take();

        Play("table");
        TellLongest("on the way to the table");
        if (!whole) return;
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

        void TellLobby()
        {
            Many(game);
            TellFrame("lobby", meter);
            Still(game, true);
            Many(game);
            TellFrame("lobby without its moving scenery", meter);
            Redrawn("lobby", game, meter);
            Still(game, false);
        }

        void TellLongest(string where)
        {
            BenchCommand.Tell($"longest frames {where}", meter.Slowest(4));
            BenchCommand.Tell($"busiest frames {where}", meter.Busiest(4));
            meter.Take();
        }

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
