using System.Text.RegularExpressions;

namespace Lumora.Tool;

/// <summary>
/// Finds the picture and sound names written literally in code and templates. Names built at run time are not found; a missing one of
/// those shows as a placeholder and is logged.
/// </summary>
static partial class AskedNames
{
    static readonly string Root = Path.GetDirectoryName(Game.Assets)!;

    public static IEnumerable<string> Sprites => In("src/Client", "*.cs", CodeSprite()).Concat(In("assets/ui", "*.xml", TemplateSprite()));

    public static IEnumerable<string> Sounds => In("src/Client", "*.cs", CodeSound());

    /// <summary>Prints the names without an asset, one per line.</summary>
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
