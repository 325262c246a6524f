using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>The game's three typefaces, with fallbacks for missing glyphs: emoji of its own, and the system's typefaces.</summary>
public sealed class Fonts(string folder, Action<string> logError)
{
    readonly Lazy<SKTypeface> regular = new(() => Load(folder, "regular.otf", logError));
    readonly Lazy<SKTypeface> bold = new(() => Load(folder, "bold.otf", logError));
    readonly Lazy<SKTypeface> title = new(() => Load(folder, "title.otf", logError));
    readonly Lazy<SKTypeface> emoji = new(() => Load(folder, "emoji.ttf", logError));
    readonly Dictionary<(FontKind, int), SKTypeface?> found = [];
    IReadOnlyDictionary<FontKind, SKTypeface> replaced = new Dictionary<FontKind, SKTypeface>();

    public SKTypeface Regular => replaced.GetValueOrDefault(FontKind.Regular) ?? regular.Value;
    public SKTypeface Bold => replaced.GetValueOrDefault(FontKind.Bold) ?? bold.Value;

    /// <summary>A heavy serif for titles and large captions. It has the common characters; rare ones fall back to <see cref="Bold"/>.</summary>
    public SKTypeface Title => replaced.GetValueOrDefault(FontKind.Title) ?? title.Value;

    public SKTypeface this[FontKind kind] =>
        kind switch
        {
            FontKind.Title => Title,
            FontKind.Bold => Bold,
            _ => Regular,
        };

    /// <summary>A typeface that has this character: the requested one, else another of the game's, else a system font; null for none.</summary>
    public SKTypeface? For(FontKind kind, int codepoint)
    {
        var wanted = this[kind];
        if (codepoint is >= 32 and < 127)
            return wanted;
        lock (found)
        {
            if (found.TryGetValue((kind, codepoint), out var face))
                return face;
            face =
                Holds(wanted, codepoint) ? wanted
                : Holds(Bold, codepoint) ? Bold
                : Holds(Regular, codepoint) ? Regular
                : Holds(emoji.Value, codepoint) ? emoji.Value
                : SystemFonts.Match(codepoint) is { } system && Holds(system, codepoint) ? system
                : null;
            return found[(kind, codepoint)] = face;
        }
    }

    internal void Replace(IReadOnlyDictionary<FontKind, SKTypeface> faces)
    {
        lock (found)
        {
            replaced = faces;
            found.Clear();
        }
    }

    static bool Holds(SKTypeface face, int codepoint)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(codepoint);
    }

    static SKTypeface Load(string folder, string file, Action<string> logError)
    {
        if (FontFile.Open(Path.Combine(folder, file)) is { } face)
            return face;
        logError($"Font {file} is missing or damaged; the machine's own typeface steps in.");
        return SystemFonts.Match('麻') ?? SKTypeface.Default;
    }
}
