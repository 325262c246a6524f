using Lumora.Client.Framework;
using Lumora.Client.Lobby;
using Lumora.Engine;
using Lumora.Engine.Art;
using Lumora.Engine.Platform;
using Lumora.Engine.Testing;
using Lumora.Engine.Ui;
using Lumora.Tool.Scripts;

namespace Lumora.Tool;

/// <summary>How long each sample of the gallery takes to open the second time, without drawing, in processor time of the main thread.</summary>
static class BenchOpening
{
    const string EmptyScene = "Empty";
    const int Frames = 30,
        Visits = 5;

    /// <summary>Milliseconds, at 60 frames a second.</summary>
    const double LongestFrame = 16;

    public static void Run()
    {
        using var art = new ArtLibrary(Game.Assets, Console.Error.WriteLine);
        var all = Game
            .Samples.Select(sample => (sample.Title, Time: SecondOpening(sample, art) * 1e3))
            .OrderByDescending(s => s.Time)
            .ToArray();
        BenchCommand.Tell("slowest windows", string.Join("; ", all.Take(8).Select(s => $"{s.Title} {s.Time:0.0} ms")));
        BenchCommand.Tell("the median window", $"{all[all.Length / 2].Time:0.0} ms");
        Target.Below($"slowest of {all.Length} windows, opened the second time", all[0].Time, LongestFrame, "ms");
        Target.Below("slowest step of the lobby's set-up", SlowestStep(), LongestFrame, "ms");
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
