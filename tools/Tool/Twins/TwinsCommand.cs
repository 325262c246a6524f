using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.RegularExpressions;
using Lumora.Tool.Scripts;

namespace Lumora.Tool.Twins;

/// <summary>
/// Plays each road of tools/scripts/twins again and again, disturbs the game at another moment each time, and compares it with the game
/// that nothing has disturbed.
/// </summary>
static class TwinsCommand
{
    const int Jobs = 4,
        Moments = 40,
        ThingsShown = 8;
    const float ShortestStep = .25f;
    const string DifferenceFile = ".diff";

    static string Roads => Path.Combine(ScriptRun.Folder, "twins");
    static string Folder => Path.GetFullPath(Path.Combine(Game.Assets, "..", "out", "twins"));

    public static int Run(Options options)
    {
        var (word, kind, table) = (options.TakeWord(), options.Text("kind"), options.Flag("table"));
        var (jobs, moments) = ((int)options.Number("jobs", Jobs), (int)options.Number("moments", Moments));
        options.End();
        if (kind != null)
            Disturbance.Named(kind);
        if (word == null || kind == null && !File.Exists(word))
            return PlayAll(word, kind, jobs, moments);
        var road = File.Exists(word) ? Path.GetFullPath(word) : ScriptRun.Locate(word, Roads);
        var plain = new TwinRun(road);
        return plain.Moment is { } moment
            ? PlayAgain(road, plain.Kinds[0], moment, table)
            : PlayOne(road, plain, Disturbance.Named(kind!), moments);
    }

    /// <summary>Each road with each kind in a process of its own.</summary>
    static int PlayAll(string? word, string? kind, int jobs, int moments)
    {
        var tasks = (
            from road in Directory.GetFiles(Roads, "*.txt")
            where word == null || Path.GetFileNameWithoutExtension(road) == word
            let kinds = Regex.Match(File.ReadAllText(road), "^disturb (.*)", RegexOptions.Multiline).Groups[1].Value.Trim().Split(' ')
            from each in kinds
            where kind == null || each == kind
            select (Road: Path.GetFileNameWithoutExtension(road), Kind: each)
        ).ToList();
        if (tasks.Count == 0)
            throw new ArgumentException("There is no such road, or it does not name this kind of disturbance.");
        var (watch, known) = (Stopwatch.StartNew(), new Dictionary<string, List<string>>());
        Parallel.ForEach(
            Partitioner.Create(tasks, EnumerablePartitionerOptions.NoBuffering),
            new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, jobs) },
            task =>
            {
                var (_, output, faults) = ToolProcess.Run("twins", task.Road, "--kind", task.Kind, "--moments", $"{moments}");
                lock (known)
                {
                    Console.Write(output);
                    foreach (var fault in faults.Split('\n', StringSplitOptions.RemoveEmptyEntries))
                    {
                        var parts = fault.Split('\t');
                        if (!known.TryGetValue(parts[0], out var places))
                            known[parts[0]] = places = [];
                        places.Add(parts[^1]);
                    }
                }
            }
        );
        foreach (var places in known.Values.OrderByDescending(places => places.Count))
            Console.WriteLine($"\n{Describe(places)}");
        Console.WriteLine($"\n{tasks.Count} roads and kinds, {known.Count} differences, {watch.Elapsed.TotalSeconds:0} s");
        return known.Count == 0 ? 0 : 1;
    }

    /// <param name="places">The scripts that show one difference; or a message, when a road could not be played.</param>
    static string Describe(List<string> places)
    {
        if (places.Find(place => !File.Exists(place)) is { } message)
            return message;
        var shortest = places.MinBy(place => (File.ReadAllLines(place).Length, place))!;
        var others = places.Where(place => place != shortest).Select(Path.GetFileNameWithoutExtension).ToList();
        return File.ReadAllText(Path.ChangeExtension(shortest, DifferenceFile)).TrimEnd()
            + (others.Count > 0 ? $"\n  Also {string.Join(", ", others)}" : "");
    }

    /// <summary>Disturbs one road in one way at many moments.</summary>
    static int PlayOne(string road, TwinRun plain, Disturbance kind, int moments)
    {
        var name = $"{Path.GetFileNameWithoutExtension(road)}-{kind.Name}";
        if (plain.Stopped != null || plain.Compared.Count == 0)
            throw new ArgumentException($"{name} cannot be played: {plain.Stopped ?? "it has no \"compare\""}");
        foreach (var old in Directory.CreateDirectory(Folder).GetFiles($"{name}-*"))
            old.Delete();
        var seen = new Dictionary<float, Dictionary<string, string>>();
        var last = plain.Compared[^1].At - kind.Rest;
        var step = Math.Max(ShortestStep, last / moments);
        for (var at = 0f; at <= last; at += step)
            seen[at] = Differences(plain, new TwinRun(road, kind, at), at + kind.Rest);
        var found = Difference.Sort(seen);
        Console.WriteLine($"{name}: {seen.Count} games, {found.Count} differences");
        for (var i = 0; i < found.Count; i++)
            Tell(found[i], road, kind, Path.Combine(Folder, $"{name}-{i + 1}.txt"), seen.Count);
        return found.Count == 0 ? 0 : 1;
    }

    /// <summary>Leaves a script that shows the difference, and beside it what differs.</summary>
    static void Tell(Difference found, string road, Disturbance kind, string file, int games)
    {
        var when = found.Moments;
        var disturb = FormattableString.Invariant($"disturb {kind.Name} {when[when.Count / 2]:0.00}");
        File.WriteAllText(file, Regex.Replace(File.ReadAllText(road), "^disturb .*", disturb, RegexOptions.Multiline));
        File.WriteAllLines(
            Path.ChangeExtension(file, DifferenceFile),
            [
                FormattableString.Invariant(
                    $"{Path.GetFileNameWithoutExtension(file)}: at {when[0]:0.0} to {when[^1]:0.0} s, in {when.Count} of {games} games"
                ),
                .. Lines(found.Things, ThingsShown),
                $"  Again: ./tool twins {Path.GetRelativePath(Environment.CurrentDirectory, file)}",
            ]
        );
        Console.Error.WriteLine($"{found.Key}\t{file}");
    }

    /// <summary>Plays the one moment that a script names, and leaves a picture of both games.</summary>
    static int PlayAgain(string road, Disturbance kind, float moment, bool table)
    {
        var pictures = Path.ChangeExtension(road, null);
        var plain = new TwinRun(road, pictures: $"{pictures}-plain", table: table);
        var disturbed = new TwinRun(road, kind, moment, $"{pictures}-disturbed", table);
        var differences = Differences(plain, disturbed, moment + kind.Rest);
        foreach (var line in Lines(differences, int.MaxValue))
            Console.WriteLine(line);
        Console.WriteLine($"The pictures are {pictures}-*.png");
        return differences.Count == 0 ? 0 : 1;
    }

    static IEnumerable<string> Lines(IReadOnlyDictionary<string, string> things, int most) =>
        things
            .Take(most)
            .Select(thing =>
                $"    {Regex.Replace(thing.Key, "GameScene3D/GameView3D/|[^ ]*/(UICanvas|TableOverlay)/", "")} {thing.Value}".Replace(
                    '\n',
                    ' '
                )
            )
            .Concat(things.Count > most ? [$"    and {things.Count - most} more"] : []);

    /// <param name="from">What is compared earlier may still show the disturbance.</param>
    static Dictionary<string, string> Differences(TwinRun plain, TwinRun disturbed, float from)
    {
        var found = new Dictionary<string, string>();
        for (var i = 0; i < Math.Min(plain.Compared.Count, disturbed.Compared.Count); i++)
            if (plain.Compared[i].At >= from)
                foreach (var (name, what) in plain.Compared[i].Seen.DifferencesTo(disturbed.Compared[i].Seen))
                    found.TryAdd(name, $"{what} (compare {i + 1})");
        if (disturbed.Stopped is { } reason)
            found[$"The script stops: {reason.Split(';', '\n')[0]}"] = "";
        foreach (var fault in disturbed.Faults.Except(plain.Faults))
            found[fault.Split('\n')[0]] = "";
        return found;
    }
}
