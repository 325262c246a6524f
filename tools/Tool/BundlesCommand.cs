/*
 * Packs the files named on the command line into a changed copy of a shipped bundle, then rewrites
 * the catalogue of bundles. Pack first checks each file's name against the links that the shipped
 * bundle lists, builds the new bundle in memory and loads it in a stage without a window. Only
 * then does it touch the disk, so a refused pack leaves the changed bundle and the catalogue as
 * they were. Refusals are ArgumentExceptions, which pass through Run.
 */
using Lumora.Client.Framework;
using Lumora.Engine;
using Lumora.Engine.Platform;

namespace Lumora.Tool;

/// <summary>Packs changed files into a bundle for the local server, and writes the list of all bundles.</summary>
static class BundlesCommand
{
    /// <summary>
    /// Without a bundle name only the catalogue is written; a name without files removes the
    /// changed bundle of that name.
    /// </summary>
    public static int Run(Options options)
    {
        var name = options.TakeWord();
        var files = new List<string>();
        while (options.TakeWord() is { } file)
            files.Add(file);
        options.End();
        if (name != null)
            Pack(name, files);
        // Comes after Pack, which may just have written or deleted a changed bundle.
        File.WriteAllText(BundleCatalogue.FileIn(Game.Assets), BundleCatalogue.Make(Game.Assets));
        Console.WriteLine($"Wrote {BundleCatalogue.FileIn(Game.Assets)}, which each player needs too: see docs/updates.md.");
        return 0;
    }

    static void Pack(string name, List<string> files)
    {
        var shipped = Path.Combine(Game.Assets, "android", name);
        // The name becomes part of a path that is written or deleted below. Path.Combine would
        // drop the assets folder in front of a rooted name, and ".." would lead out of it.
        if (name.Contains("..", StringComparison.Ordinal) || Path.IsPathRooted(name) || !File.Exists(shipped))
            throw new ArgumentException($"There is no bundle \"{name}\" in assets/android.");
        foreach (var file in files)
            Check(name, file);
        // Holds just the files given in this call, with the links of the shipped bundle. Files
        // from an earlier call are not carried over, so they must be named again.
        var bundle = Bundle.Pack(files.Select(file => (Path.GetFileName(file), File.ReadAllBytes(file))), LinksOf(shipped));
        CheckContent(name, bundle);
        var changed = Path.Combine(BundleCatalogue.ChangedIn(Game.Assets), name);
        // Needed before deleting too: File.Delete accepts a missing file but throws on a missing
        // folder.
        Directory.CreateDirectory(Path.GetDirectoryName(changed)!);
        if (files.Count == 0)
        {
            File.Delete(changed);
            return;
        }
        File.WriteAllBytes(changed, bundle);
    }

    /// <summary>
    /// The links stand in the JSON on the bundle's second line; a file with fewer lines makes
    /// ElementAt throw.
    /// </summary>
    static string[] LinksOf(string bundle) =>
        [.. Json.Parse(File.ReadLines(bundle).ElementAt(1)).Items("links").Select(link => link.ToString())];

    /// <summary>The game would ignore a file that its bundle does not list, and nobody would notice.</summary>
    static void Check(string bundle, string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        // An extension outside this list, also one in capitals, gives no kinds. Then no link can
        // match, and the last check refuses the file.
        string[] kinds = Path.GetExtension(file) switch
        {
            ".svg" => ["art/", "table/"],
            ".json" => ["figure/", "effect/"],
            ".otf" => ["font/"],
            ".xml" => ["ui/"],
            ".ogg" => ["audio/"],
            _ => [],
        };
        if (kinds.Contains("audio/") && AudioPath.IsBuiltIn(name))
            throw new ArgumentException($"{name}.ogg is built in and cannot be replaced.");
        bool Lists(string path) => LinksOf(path).Any(link => kinds.Any(link.StartsWith) && Bundle.Fits(link, name));
        var folder = Path.Combine(Game.Assets, "android");
        if (Lists(Path.Combine(folder, bundle)))
            return;
        // Reached only when the chosen bundle does not list the file; looks for bundles that do,
        // so that the message can name them.
        var others = Directory
            .EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .Where(Lists)
            .Select(path => Path.GetRelativePath(folder, path).Replace('\\', '/'))
            .Order(StringComparer.Ordinal)
            .ToList();
        if (others.Count > 0)
            throw new ArgumentException($"{bundle} does not list {Path.GetFileName(file)}. Pack it into {string.Join(" or ", others)}.");
        if (!kinds.Contains("art/")) // a picture that no bundle lists adds a sprite
            throw new ArgumentException($"No bundle lists {Path.GetFileName(file)}, so the game would not use it.");
    }

    /// <summary>A player's game would keep its own asset in place of one that it cannot read, and say so only in its log.</summary>
    static void CheckContent(string name, byte[] content)
    {
        _ = Game.Client.GetTypes(); // the templates name them
        var log = new LogList();
        using var stage = new Stage(new HeadlessHost(Game.Assets, Path.GetTempPath(), log));
        var bundle = Bundle.Open(content, name)!;
        BundleContent.Current.Use([bundle]);
        // Cuts each text after its first space: "a b c" becomes "b c". Without a space IndexOf
        // gives -1, so the cut starts at 0 and the whole text stays.
        var faults = log.Lines.Where(line => line.Level >= LogLevel.Warning).Select(line => line.Text[(line.Text.IndexOf(' ') + 1)..]);
        var sounds = bundle.Files.Where(file => Path.GetExtension(file.Name) == ".ogg" && !file.Content.AsSpan().StartsWith("OggS"u8));
        string[] all = [.. faults, .. sounds.Select(file => $"{file.Name} is no Ogg file.")];
        if (all.Length > 0)
            throw new ArgumentException(string.Join('\n', all));
    }
}
