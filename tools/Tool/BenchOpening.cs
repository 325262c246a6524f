using Lumora.Client.Framework;
using Lumora.Client.Lobby;
using Lumora.Engine;
using Lumora.Engine.Art;
using Lumora.Engine.Platform;
using Lumora.Engine.Testing;
using Lumora.Engine.Ui;
using Lumora.Tool.Scripts;

namespace Lumora.Tool;

/// <summary>How long each sample of the gallery takes to open the second time, without drawing, beside the <see cref="Yardstick"/>.</summary>
static class BenchOpening
{
    const string EmptyScene = "Empty";
    const int Frames = 30,
        Visits = 5;

    /// <summary>Times the yardstick: what takes less fits into one of 60 frames a second wherever that takes up to 4.5 ms.</summary>
    const double LongestFrame = 3.5;

    public static void Run()
    {
        using var art = new ArtLibrary(Game.Assets, Console.Error.WriteLine);
        using var yardstick = new Yardstick();
        var slowest = yardstick.Slowest(Game.Samples, sample => SecondOpening(sample, art));
        yardstick.Tell();
        BenchCommand.Tell("slowest windows", string.Join("; ", slowest.Select(s => $"{s.Item.Title} {s.Ratio:0.0}")));
        Target.AtMost($"slowest of {Game.Samples.Count} windows, opened the second time", slowest[0].Ratio, LongestFrame, Yardstick.Unit);
        Target.AtMost("slowest step of the lobby's set-up", SlowestStep() / 1e3 / yardstick.Best, LongestFrame, Yardstick.Unit);
    }

    /// <summary>In milliseconds. The lobby sets itself up one step a frame; the best of several visits counts, as other programs disturb some.</summary>
    static double SlowestStep()
    {
        using var game = BoxedGame.Open(inWindow: false);
        var run = new ScriptRun(game);
        run.Include(run.Main, "login");
        double[]? best = null;
        for (var visit = 0; visit < Visits; visit++)
        {
            App.SceneController.EnterHall(false);
            run.Main.Driver.Run("advance 3");
            var steps = App.ViewManager.GetView<NewHallView>(ViewConst.Hall)!.StepTimes;
            best = [.. best?.Zip(steps, Math.Min) ?? steps];
        }
        return best!.Max();
    }

    static double SecondOpening(Sample sample, ArtLibrary art)
    {
        var data = Directory.CreateTempSubdirectory("lumora-bench");
        try
        {
            using var stage = new Stage(new HeadlessHost(Game.Assets, data.FullName, new LogList()));
            stage.Single<FlatWorld>().Art = art;
            stage.Scenes.Register(EmptyScene, () => { });
            Open(sample, stage);
            App.WindowManager.RealCloseAll();
            for (var load = stage.Scenes.Load(EmptyScene); !load.Done; )
                Frame(stage);
            return Open(sample, stage);
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    /// <summary>The call with its first frame, or a later frame if that is longer: some windows are built when their bundle arrives.</summary>
    static double Open(Sample sample, Stage stage)
    {
        var floor = Showcase.Floor("");
        sample.Prepare(floor);
        GC.Collect(); // the garbage of the preparation and of other samples is not this window's
        var longest = FrameMeter.OwnTimeOf(() =>
        {
            sample.Show(floor);
            Frame(stage);
        });
        for (var i = 0; i < Frames; i++)
            longest = Math.Max(longest, FrameMeter.OwnTimeOf(() => Frame(stage)));
        return longest;
    }

    static void Frame(Stage stage)
    {
        stage.Frame(1 / 30f);
        stage.EndFrame();
    }
}
