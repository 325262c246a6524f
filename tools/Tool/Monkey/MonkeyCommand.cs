/*
 * Plays one seed in this process, plays many seeds in child processes until the time is up, or
 * shrinks a saved script. For many seeds, PlayMany starts this tool again with a single seed, so
 * that PlayOne does the work there. It then reads the child's last output line, its fault lines
 * and its button file, so a change to what PlayOne or FaultReport writes must be matched in
 * PlayMany.
 */
using System.Diagnostics;
using System.Globalization;
using Lumora.Tool.Scripts;

namespace Lumora.Tool.Monkey;

/// <summary>Plays the real game at random and looks for dead ends, errors, wrong balances, frozen tables and growth.</summary>
static class MonkeyCommand
{
    const int Jobs = 3;

    static string Folder => Path.GetFullPath(Path.Combine(Game.Assets, "..", "out", "monkey"));

    public static int Run(Options options)
    {
        var first = options.Word("which seed: ./tool monkey 7");
        if (first == "shrink")
            return Shrink(options);
        var seed = Number(first);
        var (minutes, cycles, jobs) = (
            options.TakeWord(),
            (int)options.Number("cycles", MonkeyRun.Cycles),
            (int)options.Number("jobs", Jobs)
        );
        options.End();
        // A second number chooses between the two: "monkey 7" plays seed 7 here, while "monkey 7
        // 30" plays seeds 7, 8, 9 and so on for 30 minutes.
        return minutes == null ? PlayOne(seed, cycles) : PlayMany(seed, TimeSpan.FromMinutes(Number(minutes)), cycles, jobs);
    }

    static int Number(string word) =>
        int.TryParse(word, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new ArgumentException($"\"{word}\" should be a number.");

    static string FolderOf(int seed) => Path.Combine(Folder, seed.ToString(CultureInfo.InvariantCulture));

    static int PlayOne(int seed, int cycles)
    {
        var folder = FolderOf(seed);
        // The numbered fault folders of an earlier run with this seed would otherwise mix with the
        // new ones. A script worth keeping must be copied elsewhere first.
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);
        using var run = new MonkeyRun(seed, folder);
        run.Play(cycles);
        // This is the script of the whole run; those that lead to a single fault are in the
        // numbered folders below.
        run.Save(Path.Combine(folder, FaultReport.ScriptFile));
        run.Buttons.Save(ButtonFile(folder));
        Console.WriteLine($"Seed {seed}: {run.Summary}, {run.Faults} faults");
        return run.Faults == 0 ? 0 : 1;
    }

    static string ButtonFile(string folder) => Path.Combine(folder, "buttons.tsv");

    /// <summary>Plays one seed after the other, each in a process of its own, and prints each fault once.</summary>
    static int PlayMany(int seed, TimeSpan time, int cycles, int jobs)
    {
        var (watch, known, runs, buttons) = (Stopwatch.StartNew(), new HashSet<string>(), 0, new ButtonEffects());
        Parallel.For(
            0,
            jobs,
            _ =>
            {
                // The time is checked only between runs, so a run under way is finished and the
                // total can exceed the limit.
                while (watch.Elapsed < time)
                {
                    // Increment returns the new value, so subtracting one hands each job a
                    // different seed: from 7 the first gets 7 and the next 8.
                    var mine = Interlocked.Increment(ref seed) - 1;
                    var (_, output, faults) = ToolProcess.Run("monkey", $"{mine}", "--cycles", $"{cycles}");
                    // The child runs outside the lock, so that the jobs really overlap. The lock
                    // guards the set, the run count, the button counts and the order of the
                    // printed lines.
                    lock (known)
                    {
                        runs++;
                        // The summary is the last line; without TrimEnd the final line break would
                        // leave an empty one in its place.
                        Console.WriteLine(output.TrimEnd().Split('\n')[^1]);
                        // A fault line is the key, a tab and the folder. Only the key is
                        // remembered, so the same fault from another seed is not printed again.
                        foreach (var fault in faults.Split('\n', StringSplitOptions.RemoveEmptyEntries))
                            if (known.Add(fault.Split('\t')[0]))
                                Console.WriteLine($"    {fault.Replace("\t", "\n        ")}");
                        // A child that broke off before saving leaves no button file.
                        if (File.Exists(ButtonFile(FolderOf(mine))))
                            buttons.Add(ButtonFile(FolderOf(mine)));
                    }
                }
            }
        );
        Console.WriteLine($"Buttons that never did anything: {string.Join(", ", buttons.Dead)}");
        Console.WriteLine($"{runs} runs, {known.Count} faults");
        return known.Count == 0 ? 0 : 1;
    }

    /// <summary>
    /// Run has already taken the word shrink, so the script's path comes next, then the minutes,
    /// which are 5 if left out.
    /// </summary>
    static int Shrink(Options options)
    {
        var file = Path.GetFullPath(options.Word("which script: ./tool monkey shrink out/monkey/7/1/script.txt"));
        var minutes = options.TakeWord() is { } word ? Number(word) : 5;
        options.End();
        return Shrinker.Run(file, TimeSpan.FromMinutes(minutes));
    }
}
