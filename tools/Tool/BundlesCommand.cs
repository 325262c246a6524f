using Lumora.Client.Framework;
using Lumora.Engine;

namespace Lumora.Tool;

/// <summary>Packs changed files into a bundle for the local server, and writes the list of all bundles.</summary>
static class BundlesCommand
{
    public static int Run(Options options)
    {
        var name = options.TakeWord();
        var files = new List<string>();
        while (options.TakeWord() is { } file)
            files.Add(file);
        options.End();
        if (name != null)
            Pack(name, files);
        File.WriteAllText(BundleCatalogue.FileIn(Game.Assets), BundleCatalogue.Make(Game.Assets));
        Console.WriteLine($"Wrote {BundleCatalogue.FileIn(Game.Assets)}, which each player needs too: see docs/updates.md.");
        return 0;
    }

    static void Pack(string name, List<string> files)
    {
        var shipped = Path.Combine(Game.Assets, "android", name);
        if (name.Contains("..", StringComparison.Ordinal) || Path.IsPathRooted(name) || !File.Exists(shipped))
            throw new ArgumentException($"There is no bundle \"{name}\" in assets/android.");
        var changed = Path.Combine(BundleCatalogue.ChangedIn(Game.Assets), name);
        Directory.CreateDirectory(Path.GetDirectoryName(changed)!);
        if (files.Count == 0)
        {
            File.Delete(changed);
            return;
        }
        var links = Json.Parse(File.ReadLines(shipped).ElementAt(1)).Items("links").Select(link => link.ToString());
        File.WriteAllBytes(changed, Bundle.Pack(files.Select(file => (Path.GetFileName(file), File.ReadAllBytes(file))), [.. links]));
    }
}
