using System.Text.RegularExpressions;

namespace Lumora.Tool;

/// <summary>
/// The pictures and sounds that the game's code and templates ask for by a name written out whole.
/// Names put together while the game runs are not seen here; a missing one of those shows as a mark, with a line in the log.
/// </summary>
static partial class AskedNames
{
    static readonly string Root = Path.GetDirectoryName(Game.Assets)!;

    public static IEnumerable<string> Sprites => In("src/Client", "*.cs", CodeSprite()).Concat(In("assets/ui", "*.xml", TemplateSprite()));

    public static IEnumerable<string> Sounds => In("src/Client", "*.cs", CodeSound());

    /// <summary>Tells the unanswered ones, a line each.</summary>
    public static int Tell(string kind, IReadOnlyCollection<string> asked, IReadOnlyList<string> missing)
    {
        foreach (var name in missing)
            Console.WriteLine($"missing: {name}");
        Console.WriteLine($"{asked.Count} {kind} are asked for by name, {missing.Count} of them missing.");
        return missing.Count == 0 ? 0 : 1;
    }

    static IEnumerable<string> In(string folder, string files, Regex name) =>
        Directory
            .EnumerateFiles(Path.Combine(Root, folder), files, SearchOption.AllDirectories)
            .Where(file => !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}"))
            .SelectMany(file => name.Matches(File.ReadAllText(file)).Select(match => match.Groups[1].Value));

    [GeneratedRegex("""\b(?:Sprite = |SetSprite\()"([^"{]+)"(?! \+)""")]
    private static partial Regex CodeSprite();

    [GeneratedRegex("""\bsprite="([^"{]+)"(?!.*\bsource=)""")]
    private static partial Regex TemplateSprite();

    [GeneratedRegex("\"(Audio/[^\"{]*[^\"{/])\"")]
    private static partial Regex CodeSound();
}
