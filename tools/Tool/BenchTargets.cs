using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Lumora.Tool;

/// <summary>Runs every part of the bench in a published program of its own, whose start and memory are the player's, and lists the targets.</summary>
sealed class BenchTargets
{
    public const string FirstFrame = "first frame after",
        InLobby = "in the lobby after",
        PeakMemory = "most memory";

    /// <summary>Continues a moment's name to the figure of the main thread alone, which other programs hardly change.</summary>
    const string Computed = ".* computed for";

    const int Starts = 5;

    readonly List<string> targets = [];

    /// <summary>Returns 1 when a target is missed.</summary>
    public int Run()
    {
        PublishedProgram.Build();
        // The tour takes longest, and measures only memory. Those beside it count bytes, or compare times of one thread.
        var tour = Task.Run(() => Child("tour"));
        foreach (var part in (string[])["rest", "records", "windows"])
            Child(part);
        tour.Wait();
        Child("widgets");
        // By turns, so that a busy moment of the machine hits both.
        List<string> bare = [],
            game = [];
        for (var i = 0; i < Starts; i++)
        {
            game.AddRange(Child("lobby"));
            if (Median(game, FirstFrame) == null)
                break; // no display: the game says so, the bare program would crash
            bare.AddRange(Child("bare"));
        }
        Compare("first frame", Median(game, FirstFrame), Median(bare, FirstFrame), 1.5);
        Compare("work of the main thread up to the lobby", Median(game, InLobby + Computed), Median(bare, FirstFrame + Computed), 4);
        Child("table");
        Compare("peak memory after the tour", Median(tour.Result, PeakMemory), Median(bare, PeakMemory), 3.2);

        // What is missed stands last, where it is read.
        Console.WriteLine("\nTargets");
        var all = targets.Distinct().OrderBy(Target.IsMissed).ToList();
        all.ForEach(Console.WriteLine);
        var missed = all.Count(Target.IsMissed);
        Console.WriteLine($"{all.Count - missed} met, {missed} missed");
        return missed > 0 ? 1 : 0;
    }

    void Compare(string name, double? own, double? bare, double limit) =>
        targets.Add(own / bare is { } ratio ? Target.Line(name, ratio, limit, "times bare") : Target.NotMeasured(name));

    /// <summary>Of the numbers that follow the name, a regular expression, in the lines that begin with it; null when there is none.</summary>
    static double? Median(List<string> lines, string name)
    {
        var figures = lines
            .Select(line => Regex.Match(line, $"^{name}:? ([0-9.]+)"))
            .Where(match => match.Success)
            .Select(match => double.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture))
            .Order()
            .ToArray();
        return figures.Length == 0 ? null : figures[figures.Length / 2];
    }

    List<string> Child(string part)
    {
        var start = PublishedProgram.Start("bench", part);
        start.RedirectStandardOutput = true;
        using var child = Process.Start(start)!;
        var lines = new List<string>();
        while (child.StandardOutput.ReadLine() is { } line)
        {
            Console.WriteLine($"{part}, {line}");
            lines.Add(line);
        }
        child.WaitForExit();
        if (child.ExitCode != 0)
            lines.Add(Target.NotMeasured($"the part \"{part}\""));
        lock (targets)
            targets.AddRange(lines.Where(Target.IsLine));
        return lines;
    }
}
