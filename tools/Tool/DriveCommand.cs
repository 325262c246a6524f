/*
 * Plays a script on a game that runs with its server in this process, and collects what goes wrong
 * instead of stopping at it. Options come from the command line and from a header line in the
 * script. The current directory then moves to the output folder, so paths given by the caller must
 * be made absolute before that. Faults come from the script, from the run and from an optional
 * comparison of pictures; any of them leads to screenshots and exit code 1.
 */
using System.Diagnostics;
using System.Text.RegularExpressions;
using Lumora.Engine;
using Lumora.Engine.Testing;
using Lumora.Tool.Scripts;

namespace Lumora.Tool;

/// <summary>Plays a script on the real game.</summary>
static class DriveCommand
{
    public static int Run(Options options)
    {
        var name = options.Word("which script: ./tool drive lobby");
        // For a script from standard input the path "input" need not exist; its name serves for
        // the output folder.
        var file = name == "-" ? Path.GetFullPath("input") : ScriptRun.Locate(name, Environment.CurrentDirectory);
        var script = name == "-" ? Console.In.ReadToEnd() : File.ReadAllText(file);
        // Must come before the options below are read. Only the first header line counts; without
        // one the match is empty and adds nothing.
        options.AddDefaults(Header(script));
        var (inWindow, showsTable, listens) = (options.Flag("window"), options.Flag("table"), options.Flag("listen"));
        var (size, flat, compared) = (options.Size(), options.Flag("flat"), options.Text("compare"));
        var line = options.Text("line");
        // Overrides --flat and --compare, which the script's header may have set, so that the same
        // script can also be played in 3D.
        if (options.Flag("3d"))
            (flat, compared) = (false, null);
        if (compared != null && (!flat || name == "-"))
            throw new ArgumentException("--compare needs --flat and a script file.");
        // Resolved while the current directory is still the caller's. Without --out a script
        // lobby.txt would write to the folder "lobby" in OutFolder.
        var folder = Path.GetFullPath(options.Text("out") ?? Path.Combine(ScriptRun.OutFolder, Path.GetFileNameWithoutExtension(file)));
        var drawEvery = options.Number("draw-every", 0);
        options.End();

        // Every step that writes a file then writes it there, also the steps that features add.
        Environment.CurrentDirectory = Directory.CreateDirectory(folder).FullName;
        var watch = Stopwatch.StartNew();
        using var game = BoxedGame.Open(inWindow, size, flat, line: Options.LineOf(line));
        game.ShowsTable = showsTable;
        game.DrawEvery = drawEvery;
        if (listens && !inWindow)
            game.Listener = new(game, Console.WriteLine);
        // A window already got its size in Open.
        if (!inWindow)
            game.Resize(size.Width, size.Height);
        var run = new ScriptRun(game) { Tell = Console.WriteLine };
        var faults = new List<string>();
        try
        {
            // A DriveException ends the script but becomes a fault, so the report and the
            // screenshots still follow. Other exceptions pass through.
            run.Play(run.Main, script, file);
        }
        catch (DriveException e)
        {
            faults.Add(e.Message);
        }
        faults.AddRange(run.Faults());
        // Compares only after a run without faults, since a script that broke off may lack
        // pictures.
        if (compared != null && faults.Count == 0 && TableComparison.Fault(file, folder, compared, line) is { } difference)
            faults.Add(difference);
        foreach (var (_, text) in run.Log().Where(line => line.Level == LogLevel.Warning))
            Console.WriteLine($"Warning: {text}");
        if (game.Window is { } window)
            Console.WriteLine($"The window drew {window.Pictures} pictures.");
        faults.ForEach(Console.Error.WriteLine);
        // Has to happen while the game is still open, as the clients take the pictures themselves.
        if (faults.Count > 0)
            SaveScreens(run);
        Console.WriteLine($"{game.Played:0.0} s of the game in {watch.Elapsed.TotalSeconds:0.0} s; files are in {folder}");
        return faults.Count == 0 ? 0 : 1;
    }

    /// <summary>Saves what each client shows at the end of a failed script.</summary>
    static void SaveScreens(ScriptRun run)
    {
        foreach (var client in run.Clients)
        {
            var file = $"failed-{client.Name}.png";
            // The relative name lands in the output folder, which is the current directory by now.
            client.Do($"picture {file}");
            Console.Error.WriteLine($"The screen then: {Path.GetFullPath(file)}");
        }
    }

    /// <summary>The options of a line such as "# options: --table --size 1600x900".</summary>
    static Options Header(string script) =>
        new(
            Regex
                .Match(script, "^# options:(.*)", RegexOptions.Multiline)
                .Groups[1]
                .Value.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
        );
}
