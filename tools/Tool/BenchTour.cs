using System.Diagnostics;
using Lumora.Client.Framework;
using Lumora.Engine;
using Lumora.Engine.Ui;
using Lumora.Tool.Scripts;

namespace Lumora.Tool;

/// <summary>The memory of the program in its window, after tours of the whole game by one player.</summary>
static class BenchTour
{
    const double Megabyte = 1 << 20;

    /// <summary>In MB: the tour's matches join the player's history, and new opponents the caches.</summary>
    const double HistoryOfATour = .5;

    public static void Run()
    {
        using var game = BoxedGame.Open(inWindow: true, (1280, 720));
        game.DrawEvery = 1; // at the pace of life the tours would take an hour
        // The player's program writes its log to a file; a script keeps every line, which would count as the game's memory.
        game.Passed += _ => game.Log.Lines.RemoveAll(line => line.Level == LogLevel.Info);
        var run = new ScriptRun(game);
        run.Include(run.Main, "login");
        _ = App.FileUtils; // else it joins the stage with the first slow listener, in whichever tour the machine is busy
        // The first tour fills the caches, so its peak is a few MB lower.
        Tour("first");
        var second = Tour("second");
        var third = Tour("third");
        // Each tour meets other tiles, and one of them may need more at once than those before it. What is never freed adds up in each.
        var growth = Math.Min(third.Peak - second.Peak, Tour("fourth").Peak - third.Peak);
        Target.AtMost("another tour adds to the peak memory", 100 * growth / (double)second.Peak, 1, "%");
        Target.AtMost("another tour adds to the managed heap", third.Heap - second.Heap, HistoryOfATour, "MB");
        Target.AtMost("another tour adds to the stage", third.Objects.Count - second.Objects.Count, 0, "objects");
        second.Objects.ForEach(path => third.Objects.Remove(path));
        BenchCommand.Tell("new on the stage", string.Join("; ", third.Objects.Take(10)));
        // This part of the tour restarts the game, which would hide what the first round has left behind.
        run.Include(run.Main, "tour/other-icons");
        BenchCommand.Tell(BenchTargets.PeakMemory, $"{Peak()} MB");

        (long Peak, double Heap, List<string> Objects) Tour(string which)
        {
            run.Include(run.Main, "tour/body");
            // The dress-up shop needs most, and more after a table than before the first one, when the tour has seen it.
            run.Main.Driver.Run("click NewSkinBtn\nwait NewSkinWindow 20\nadvance 3\nclick NewSkinWindow/backBtn\nadvance 15");
            game.Log.Lines.Clear(); // the list is the script's, not the game's
            var (peak, objects) = (Peak(), game.Stage.Roots.SelectMany(root => Paths(root.Transform)).ToList());
            var (now, heap) = (Environment.WorkingSet >> 20, GC.GetTotalMemory(true) / Megabyte);
            BenchCommand.Tell(
                $"after the {which} tour",
                $"peak {peak} MB, now {now} MB; {heap:0.0} MB of objects, "
                    + $"{game.Stage.Single<FlatWorld>().Art.HeldBytes / Megabyte:0} MB of pictures, {objects.Count} on the stage"
            );
            return (peak, heap, objects);
        }
    }

    static IEnumerable<string> Paths(Transform from) =>
        Enumerable.Range(0, from.ChildCount).SelectMany(i => Paths(from.Child(i))).Prepend(from.Path);

    static long Peak()
    {
        using var self = Process.GetCurrentProcess();
        return self.PeakWorkingSet64 >> 20;
    }
}
