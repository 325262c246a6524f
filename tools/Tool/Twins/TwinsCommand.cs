/*
 * Looks for places where disturbing a game changes how it goes on, by playing a script undisturbed
 * as the reference and then again with one disturbance at a chosen moment. Run picks one of three
 * routes: a path to an existing file plays the moments that file names, a script together with a
 * way plays a series of moments in this process, and anything else starts a child process for each
 * script and way. The children take the second route and report differences through Tell as lines
 * of key, tab and file, which PlayAll groups by key. Result files go to one folder, named after
 * script and way, so that parallel children keep apart. Each route returns 0 only if it found no
 * difference.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.RegularExpressions;
using Lumora.Tool.Scripts;

namespace Lumora.Tool.Twins;

/// <summary>
/// Plays each script of tools/scripts/twins again and again, disturbs the game at another moment each time, and compares it with the game
/// that nothing has disturbed.
/// </summary>
static class TwinsCommand
{
    const int Moments = 40,
        ThingsShown = 8;
    /// <summary>
    /// In seconds. It keeps a short script from being played at moments that lie almost on top of
    /// each other.
    /// </summary>
    const float ShortestStep = .25f;
    /// <summary>
    /// Takes the place of the script's extension, so Describe finds the text from the path of the
    /// script alone.
    /// </summary>
    const string DifferenceFile = ".diff";

    public static string Scripts => Path.Combine(ScriptRun.Folder, "twins");
    static string Folder => Path.GetFullPath(Path.Combine(Game.Assets, "..", "out", "twins"));

    public static int Run(Options options)
    {
        var (word, way) = (options.TakeWord(), options.Text("way"));
        if (way != null)
            Disturbance.Named(way);
        // Kept as text as well as parsed, because PlayAll hands the text on to its child processes
        // while the games played here need the pair.
        var speed = options.Text("line");
        var line = Options.LineOf(speed);
        // File.Exists is false for null, so a call without a word falls through to PlayAll.
        if (File.Exists(word))
        {
            // Asking for the table turns the pictures on too.
            var (pictures, table) = (options.Flag("pictures"), options.Flag("table"));
            options.End();
            return PlayNamedMoments(Path.GetFullPath(word), pictures || table, table, line);
        }
        var (jobs, moments) = ((int)options.Number("jobs", Environment.ProcessorCount), (int)options.Number("moments", Moments));
        options.End();
        return word != null && way != null
            ? PlayScript(ScriptRun.Locate(word, Scripts), Disturbance.Named(way), moments, line)
            : PlayAll(word, way, jobs, moments, speed);
    }

    /// <summary>Plays each script with each way in a process of its own.</summary>
    static int PlayAll(string? word, string? way, int jobs, int moments, string? line)
    {
        // The words after "disturb" are ways and moments mixed. Only names found in
        // Disturbance.All become tasks, so "3.50" drops out, and a script without such a line
        // yields one empty word that matches no way.
        var tasks = (
            from script in Directory.GetFiles(Scripts, "*.txt")
            where word == null || Path.GetFileNameWithoutExtension(script) == word
            from each in Regex.Match(File.ReadAllText(script), "^disturb (.*)", RegexOptions.Multiline).Groups[1].Value.Split(' ')
            where Disturbance.All.Any(known => known.Name == each) && (way == null || each == way)
            select (Script: Path.GetFileNameWithoutExtension(script), Way: each)
        ).ToList();
        if (tasks.Count == 0)
            throw new ArgumentException("There is no such script, or it does not name this way to disturb it.");
        var (watch, known) = (Stopwatch.StartNew(), new Dictionary<string, List<string>>());
        // Without buffering a worker takes one task at a time. With chunks, tasks could wait
        // behind a long one while other workers are idle.
        Parallel.ForEach(
            Partitioner.Create(tasks, EnumerablePartitionerOptions.NoBuffering),
            new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, jobs) },
            task =>
            {
                // Script and way are both given, which leads the child to PlayScript; with one of
                // them missing it would come back to PlayAll and start processes of its own.
                var (_, output, found) = ToolProcess.Run([
                    "twins",
                    task.Script,
                    "--way",
                    task.Way,
                    "--moments",
                    $"{moments}",
                    .. line == null ? [] : (string[])["--line", line],
                ]);
                // Guards the dictionary and also the console, so that the output of one child
                // stays in one piece.
                lock (known)
                {
                    Console.Write(output);
                    foreach (var line in found.Split('\n', StringSplitOptions.RemoveEmptyEntries))
                    {
                        // A line from Tell splits into key and file. A line without a tab is both
                        // first and last part, so an error message becomes its own key and reaches
                        // Describe as a place that is no file.
                        var parts = line.Split('\t');
                        if (!known.TryGetValue(parts[0], out var places))
                            known[parts[0]] = places = [];
                        places.Add(parts[^1]);
                    }
                }
            }
        );
        // The difference that the most scripts show comes first.
        foreach (var places in known.Values.OrderByDescending(places => places.Count))
            Console.WriteLine($"\n{Describe(places)}");
        Console.WriteLine($"\n{tasks.Count} scripts and ways, {known.Count} differences, {watch.Elapsed.TotalSeconds:0} s");
        return known.Count == 0 ? 0 : 1;
    }

    /// <param name="places">The scripts that show one difference; or a message, when a script could not be played.</param>
    static string Describe(List<string> places)
    {
        if (places.Find(place => !File.Exists(place)) is { } message)
            return message;
        // The script with the fewest lines stands for the whole group. The path breaks ties, so
        // the choice does not depend on which child finished first.
        var shortest = places.MinBy(place => (File.ReadAllLines(place).Length, place))!;
        var others = places.Where(place => place != shortest).Select(Path.GetFileNameWithoutExtension).ToList();
        return File.ReadAllText(Path.ChangeExtension(shortest, DifferenceFile)).TrimEnd()
            + (others.Count > 0 ? $"\n  Also {string.Join(", ", others)}" : "");
    }

    /// <summary>Disturbs one script in one way at many moments.</summary>
    static int PlayScript(string script, Disturbance way, int moments, (int, int) line)
    {
        var name = $"{Path.GetFileNameWithoutExtension(script)}-{way.Name}";
        var plain = TwinGame.Play(script, line: line);
        // Without a comparison in the undisturbed game there is nothing to hold the others
        // against, so the script is refused instead of passing with no differences.
        if (plain.Stopped != null || plain.Compared.Count == 0)
            throw new ArgumentException($"{name} cannot be played: {plain.Stopped ?? "it has no \"compare\""}");
        // The results are numbered anew in each run; old files with higher numbers would otherwise
        // remain and look like present differences.
        foreach (var old in Directory.CreateDirectory(Folder).GetFiles($"{name}-*"))
            old.Delete();
        // The last disturbance comes early enough to leave the way's Rest before the final
        // comparison.
        var last = plain.Compared[^1].At - way.Rest;
        // If last is 20 s, 40 moments give steps of 0.5 s and 41 games, since both ends are
        // played. If it is 4 s, the step of 0.1 s is raised to 0.25 s, which makes 17 games.
        var step = Math.Max(ShortestStep, last / moments);
        // Holds an entry for each moment played, even when nothing differs, so its count is the
        // number of games.
        var seen = new Dictionary<float, Dictionary<string, string>>();
        for (var at = 0f; at <= last; at += step)
            seen[at] = plain.DifferencesTo(TwinGame.Play(script, way, at, line: line));
        var found = Difference.Sort(seen);
        Console.WriteLine($"{name}: {seen.Count} games, {found.Count} differences");
        for (var i = 0; i < found.Count; i++)
            Tell(found[i], script, way, Path.Combine(Folder, $"{name}-{i + 1}.txt"), seen.Count);
        return found.Count == 0 ? 0 : 1;
    }

    /// <summary>Leaves a script that shows the difference, and beside it what differs.</summary>
    static void Tell(Difference found, string script, Disturbance way, string file, int games)
    {
        var when = found.Moments;
        // The moment in the middle of the list stands for all: index 2 of 4 or of 5. The invariant
        // culture writes a decimal point on any machine.
        var disturb = FormattableString.Invariant($"disturb {way.Name} {when[when.Count / 2]:0.00}");
        // The copy names one way and one moment, so passing its path to this command replays just
        // that game against the undisturbed one.
        File.WriteAllText(file, Regex.Replace(File.ReadAllText(script), "^disturb .*", disturb, RegexOptions.Multiline));
        File.WriteAllLines(
            Path.ChangeExtension(file, DifferenceFile),
            [
                FormattableString.Invariant(
                    $"{Path.GetFileNameWithoutExtension(file)}: at {when[0]:0.0} to {when[^1]:0.0} s, in {when.Count} of {games} games"
                ),
                .. Lines(found.Things, ThingsShown),
                $"  Again: ./tool twins {Path.GetRelativePath(Environment.CurrentDirectory, file)} --pictures",
            ]
        );
        // PlayAll splits this line at the tab, so the key has to come first and the file last.
        Console.Error.WriteLine($"{found.Key}\t{file}");
    }

    /// <summary>Plays only the moments that the script itself names.</summary>
    static int PlayNamedMoments(string script, bool pictures, bool table, (int, int) line)
    {
        var name = Path.GetFileNameWithoutExtension(script);
        var files = pictures ? Path.Combine(Directory.CreateDirectory(Folder).FullName, name) : null;
        var plain = TwinGame.Play(script, pictures: files == null ? null : $"{files}-plain", table: table, line: line);
        if (plain.Stopped != null)
            throw new ArgumentException($"{name} cannot be played: {plain.Stopped}");
        var (games, same) = (0, true);
        // Ways and moments come from the undisturbed game, which therefore has to be played first.
        // Each moment gets a game of its own.
        foreach (var (way, moments) in plain.Ways)
        foreach (var moment in moments)
        {
            games++;
            // ExtraPress is asked first, with the undisturbed game and the moment; the plain way
            // is used where it returns null.
            var disturbed = TwinGame.Play(
                script,
                ExtraPress.Named(way.Name, plain, moment) ?? way,
                moment,
                files == null ? null : $"{files}-disturbed",
                table,
                line
            );
            var differences = plain.DifferencesTo(disturbed);
            if (differences.Count == 0)
                continue;
            same = false;
            Console.Error.WriteLine(FormattableString.Invariant($"{way.Name} at {moment:0.00} s"));
            foreach (var thing in Lines(differences, pictures ? int.MaxValue : ThingsShown))
                Console.Error.WriteLine(thing);
        }
        Console.WriteLine($"{name}: {games} games{(files == null ? "" : $"; the pictures are {files}-*.png")}");
        return same ? 0 : 1;
    }

    /// <summary>
    /// Shortens the keys by their scene path, up to the canvas or overlay, and puts each thing on
    /// one line, since its value may contain line breaks. With 11 things and a limit of 8, the last
    /// line reads "and 3 more".
    /// </summary>
    public static IEnumerable<string> Lines(IReadOnlyDictionary<string, string> things, int most = ThingsShown) =>
        things
            .Take(most)
            .Select(thing => $"    {Regex.Replace(thing.Key, "GameScene3D/GameView3D/|[^ ]*/(UICanvas|TableOverlay)/", "")} {thing.Value}")
            .Select(line => line.Replace('\n', ' '))
            .Concat(things.Count > most ? [$"    and {things.Count - most} more"] : []);
}
