using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.RegularExpressions;
using Lumora.Tool.Twins;

namespace Lumora.Tool.Scripts;

/// <summary>
/// Plays all scripts of tools/scripts in parallel, each in a process of its own, and counts those that fail. Those of "twins" are played by
/// ./tool twins, at the moments that they name.
/// </summary>
static class ScriptsCommand
{
    const int LinesShown = 25;

    public static int Run(Options options)
    {
        var word = options.TakeWord() ?? "";
        var jobs = (int)options.Number("jobs", Environment.ProcessorCount);
        options.End();
        // The longest first, so that none of them runs alone at the end.
        var files = Directory
            .GetFiles(ScriptRun.Folder, "*.txt")
            .Concat(Directory.GetFiles(TwinsCommand.Scripts, "*.txt").Where(NamesMoments))
            .Where(file => NameOf(file).Contains(word, StringComparison.OrdinalIgnoreCase))
            .OrderByDescending(file => new FileInfo(file).Length)
            .ToList();
        var (count, failed) = (files.Count, 0);
        Parallel.ForEach(
            Partitioner.Create(files, EnumerablePartitionerOptions.NoBuffering),
            new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, jobs) },
            file =>
            {
                if (!Play(file))
                    Interlocked.Increment(ref failed);
            }
        );
        Console.WriteLine($"Scripts: {count - failed} passed, {failed} failed");
        return failed == 0 && count > 0 ? 0 : 1;
    }

    static bool NamesMoments(string file) => Regex.IsMatch(File.ReadAllText(file), @"^disturb .*\d", RegexOptions.Multiline);

    static string NameOf(string file) => Path.ChangeExtension(Path.GetRelativePath(ScriptRun.Folder, file), null);

    static bool Play(string file)
    {
        var (name, isTwin) = (NameOf(file), Path.GetDirectoryName(file) == TwinsCommand.Scripts);
        var folder = Path.Combine(ScriptRun.OutFolder, name);
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);

        var watch = Stopwatch.StartNew();
        var (passed, steps, reason) = ToolProcess.Run(isTwin ? "twins" : "drive", file);
        File.WriteAllText(Path.Combine(folder, "log.txt"), steps + reason);

        var details = passed
            ? []
            : reason
                .TrimEnd()
                .Split('\n')
                .Take(LinesShown)
                .Append(
                    $"Again: ./tool {(isTwin ? $"twins tools/scripts/{name}.txt --pictures" : $"drive {name}")}; the whole log: out/scripts/{name}/log.txt"
                );
        Console.WriteLine(
            $"{(passed ? "ok    " : "FAILED")} {name} ({watch.Elapsed.TotalSeconds:0} s){string.Concat(details.Select(line => "\n    " + line))}"
        );
        return passed;
    }
}
