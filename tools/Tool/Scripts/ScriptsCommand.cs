using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.RegularExpressions;
using Lumora.Tool.Twins;

namespace Lumora.Tool.Scripts;

/// <summary>
/// Plays all scripts of tools/scripts in parallel, each in a process of its own, and counts those that fail. Those of "twins" are played by
/// ./tool twins, at the moments that they name. Those with "# also on a slow line" are played again so.
/// </summary>
static class ScriptsCommand
{
    const int LinesShown = 25;

    /// <summary>The delay and jitter of a mobile hotspot, in milliseconds.</summary>
    const string SlowLine = "150,50";

    public static int Run(Options options)
    {
        var word = options.TakeWord() ?? "";
        var jobs = (int)options.Number("jobs", Environment.ProcessorCount);
        var line = options.Text("line");
        options.End();
        // The longest first, so that none of them runs alone at the end.
        var files = Directory
            .GetFiles(ScriptRun.Folder, "*.txt")
            .Concat(Directory.GetFiles(TwinsCommand.Scripts, "*.txt").Where(NamesMoments))
            .Where(file => NameOf(file).Contains(word, StringComparison.OrdinalIgnoreCase))
            .OrderByDescending(file => new FileInfo(file).Length)
            .SelectMany(file => LinesFor(file, line).Select(each => (File: file, Line: each)))
            .ToList();
        var (count, failed) = (files.Count, 0);
        Parallel.ForEach(
            Partitioner.Create(files, EnumerablePartitionerOptions.NoBuffering),
            new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, jobs) },
            script =>
            {
                if (!Play(script.File, script.Line))
                    Interlocked.Increment(ref failed);
            }
        );
        Console.WriteLine($"Scripts: {count - failed} passed, {failed} failed");
        return failed == 0 && count > 0 ? 0 : 1;
    }

    static bool NamesMoments(string file) => Regex.IsMatch(File.ReadAllText(file), @"^disturb .*\d", RegexOptions.Multiline);

    static string?[] LinesFor(string file, string? wanted) =>
        wanted == null && File.ReadAllText(file).Contains("\n# also on a slow line\n", StringComparison.Ordinal)
            ? [null, SlowLine]
            : [wanted];

    static string NameOf(string file) => Path.ChangeExtension(Path.GetRelativePath(ScriptRun.Folder, file), null);

    static bool Play(string file, string? line)
    {
        var (name, isTwin) = (NameOf(file), Path.GetDirectoryName(file) == TwinsCommand.Scripts);
        string[] slow = line == null ? [] : ["--line", line];
        var place = line == null ? name : $"{name}-slow";
        var folder = Path.Combine(ScriptRun.OutFolder, place);
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);

        var watch = Stopwatch.StartNew();
        var (passed, steps, reason) = ToolProcess.Run(isTwin ? ["twins", file, .. slow] : ["drive", file, "--out", folder, .. slow]);
        File.WriteAllText(Path.Combine(folder, "log.txt"), steps + reason);

        var again = string.Join(' ', [isTwin ? $"twins tools/scripts/{name}.txt --pictures" : $"drive {name}", .. slow]);
        var details = passed
            ? []
            : reason.TrimEnd().Split('\n').Take(LinesShown).Append($"Again: ./tool {again}; the whole log: out/scripts/{place}/log.txt");
        Console.WriteLine(
            $"{(passed ? "ok    " : "FAILED")} {place} ({watch.Elapsed.TotalSeconds:0} s){string.Concat(details.Select(detail => "\n    " + detail))}"
        );
        return passed;
    }
}
