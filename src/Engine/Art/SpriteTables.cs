using System.Text.Json.Nodes;

namespace Lumora.Engine.Art;

/// <summary>The sprite tables of all features (assets/art/sprites/*.json), merged. A name that is defined twice is an error.</summary>
sealed class SpriteTables
{
    const string SignsKey = "signs";

    static readonly string[] Sections = ["recipes", "sprites", "digits", "frames", SignsKey];

    readonly Dictionary<string, JsonObject> recipes = [];
    readonly Dictionary<string, string> lines = [];

    /// <param name="folder">The folder of the tables.</param>
    /// <param name="names">The sprite names that are taken already, by picture files.</param>
    public SpriteTables(string folder, UniqueNames names)
    {
        var files = Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal);
        var tables = files.Select(file => (File: file, Table: ArtLibrary.ReadJson(file).AsObject())).ToArray();
        var signs = string.Concat(tables.Select(t => (string?)t.Table[SignsKey])).Distinct().ToArray();
        var recipeNames = new UniqueNames("recipe");
        foreach (var (file, table) in tables)
        {
            if (table.Select(section => section.Key).Except(Sections).FirstOrDefault() is { } unknown)
                throw new InvalidDataException($"{Path.GetFileName(file)}: \"{unknown}\" is not one of {string.Join(", ", Sections)}.");
            foreach (var (name, recipe) in Section(table, "recipes"))
            {
                recipeNames.Add(name, file);
                recipes[name] = recipe!.AsObject();
            }
            foreach (var (name, line) in LinesOf(table, signs))
            {
                names.Add(name, file);
                lines[name] = line;
            }
        }
    }

    public IReadOnlyDictionary<string, JsonObject> Recipes => recipes;

    /// <summary>Sprite name or pattern to "recipe|value|…" or "=name"; digit sets and frames are expanded to single sprites.</summary>
    public IReadOnlyDictionary<string, string> Lines => lines;

    static IEnumerable<(string Name, string Line)> LinesOf(JsonObject table, char[] signs)
    {
        foreach (var (name, line) in Section(table, "sprites"))
            yield return (name, (string)line!);
        foreach (var (set, line) in Section(table, "digits"))
        foreach (var sign in signs)
            yield return (set + sign, ((string)line!).Replace('*', DrawnAs(sign)));
        foreach (var (set, frames) in Section(table, "frames"))
        {
            // The recipe's last value is the frame's age, from 0 up to 1.
            var count = (int)frames![0]!;
            for (var i = 0; i < count; i++)
                yield return ($"{set}_{i}", FormattableString.Invariant($"{frames[1]}|{(float)i / count:0.###}"));
        }
    }

    /// <summary>The character on a sign's sprite. A sprite's name has no blanks, so "k" stands for one.</summary>
    static char DrawnAs(char sign) =>
        sign switch
        {
            'k' => ' ',
            '-' => '−',
            _ => sign,
        };

    static JsonObject Section(JsonObject table, string name) => table[name]?.AsObject() ?? [];
}
