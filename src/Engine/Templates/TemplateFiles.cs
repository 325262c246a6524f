using System.Xml;
using System.Xml.Linq;

namespace Lumora.Engine;

/// <summary>
/// The template files of a folder. A file is found by its name in any subfolder ("SettingWindow") or by its path ("parts/title-bar"),
/// ignoring case.
/// </summary>
sealed class TemplateFiles
{
    public const string StylesKey = "styles";

    readonly string folder;
    readonly string shownFolder;
    readonly Dictionary<string, string> byKey = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, List<string>> clashes = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, XElement> shared = [];

    public TemplateFiles(string assetsFolder)
    {
        folder = Path.Combine(assetsFolder, "ui");
        shownFolder = Path.Combine(Path.GetFileName(Path.TrimEndingDirectorySeparator(assetsFolder)), "ui");
        Enlist();
    }

    public string Folder => folder;

    /// <summary>Roots that are used instead of the files of that name.</summary>
    public IReadOnlyDictionary<string, XElement> Replaced { get; set; } = new Dictionary<string, XElement>();

    /// <summary>Every file by its path below the folder, without its extension.</summary>
    public IEnumerable<string> Paths =>
        byKey.Where(pair => PathOf(pair.Value) == pair.Key).Select(pair => pair.Key).Order(StringComparer.Ordinal);

    public IEnumerable<string> Keys => byKey.Keys;

    public bool Has(string key) => byKey.ContainsKey(key);

    /// <summary>The file's path for error messages.</summary>
    public string Shown(string key) => byKey.TryGetValue(key, out var file) ? Shorten(file) : Path.Combine(shownFolder, key + ".xml");

    public string? ClashOf(string key) => clashes.TryGetValue(key, out var files) ? string.Join(" and ", files.Select(Shorten)) : null;

    /// <summary>Loads the root element; invalid XML is reported as a problem with its line.</summary>
    public XElement? Load(string key, TemplateProblems problems)
    {
        if (!byKey.TryGetValue(key, out var file))
            return null;
        if (Replaced.TryGetValue(Path.GetFileNameWithoutExtension(file), out var known) || shared.TryGetValue(file, out known))
            return known;
        using var text = File.OpenText(file);
        return Parse(text, Shorten(file), problems);
    }

    /// <summary>Loads a part or the styles and keeps the XML, since many templates use it. Other files are read once and compiled.</summary>
    public XElement? LoadShared(string key, TemplateProblems problems)
    {
        var root = Load(key, problems);
        if (root != null)
            shared[byKey[key]] = root;
        return root;
    }

    public static XElement? Parse(TextReader text, string shown, TemplateProblems problems)
    {
        try
        {
            using var reader = XmlReader.Create(text, new() { IgnoreComments = true, IgnoreProcessingInstructions = true });
            return XDocument.Load(reader, LoadOptions.SetLineInfo | LoadOptions.PreserveWhitespace).Root!;
        }
        catch (XmlException e)
        {
            problems.Add(new(shown, e.LineNumber), e.Message, "mend the XML; & is written &amp; and < is written &lt;");
            return null;
        }
    }

    /// <summary>Clears the cache and scans the folder again.</summary>
    public void Refresh()
    {
        shared.Clear();
        byKey.Clear();
        clashes.Clear();
        Enlist();
    }

    void Enlist()
    {
        if (!Directory.Exists(folder))
            return;
        var files = Directory.GetFiles(folder, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal).ToArray();
        foreach (var file in files)
            byKey[PathOf(file)] = file;
        foreach (var sameName in files.GroupBy(file => Path.GetFileNameWithoutExtension(file), StringComparer.OrdinalIgnoreCase))
        {
            if (sameName.Count() == 1)
                byKey[sameName.Key] = sameName.First();
            else if (!byKey.ContainsKey(sameName.Key))
                clashes[sameName.Key] = [.. sameName];
        }
    }

    string PathOf(string file) => Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/');

    string Shorten(string file) => Path.Combine(shownFolder, Path.GetRelativePath(folder, file));
}
