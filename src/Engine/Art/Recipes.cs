using System.Text.Json.Nodes;

namespace Lumora.Engine.Art;

/// <summary>
/// Generates sprites that differ only in text and colours. In a sprite table, "recipes" defines the layouts and "sprites" maps a name to
/// a recipe and its values: "wen_zm": "word|自摸". A * in a name is a wildcard whose match replaces * in the values. "digits" does the same
/// for each character of a bitmap font.
/// </summary>
sealed class Recipes
{
    readonly ArtLibrary art;
    readonly IReadOnlyDictionary<string, JsonObject> recipes;
    readonly Dictionary<string, string> sprites = [];
    readonly List<(string Head, string Tail, string Line)> patterns = [];

    public Recipes(ArtLibrary art, SpriteTables tables)
    {
        this.art = art;
        recipes = tables.Recipes;
        foreach (var (name, line) in tables.Lines)
        {
            var star = name.IndexOf('*');
            if (star < 0)
                sprites[name] = line;
            else
                patterns.Add((name[..star], name[(star + 1)..], line));
        }
        // The most specific pattern wins, whichever table it is in.
        patterns.Sort((a, b) => (b.Head.Length, b.Tail.Length).CompareTo((a.Head.Length, a.Tail.Length)));
    }

    public IEnumerable<string> Names => sprites.Keys;

    /// <summary>A factory for the named sprite's drawing; null when no entry matches.</summary>
    public Func<Drawing>? Find(string name)
    {
        if (sprites.TryGetValue(name, out var line))
            return Maker(name, line);
        foreach (var (head, tail, pattern) in patterns)
            if (
                name.Length > head.Length + tail.Length
                && name.StartsWith(head, StringComparison.Ordinal)
                && name.EndsWith(tail, StringComparison.Ordinal)
            )
                return Maker(name, pattern.Replace("*", name[head.Length..^tail.Length]));
        return null;
    }

    /// <summary>A line is "recipe|value|value…", or "=name" for another name of the same picture.</summary>
    Func<Drawing>? Maker(string name, string line)
    {
        if (line.StartsWith('='))
            return art.Has(line[1..]) ? () => art.Get(line[1..]).Drawing : null;
        var values = line.Split('|');
        if (!recipes.TryGetValue(values[0], out var recipe))
            throw new InvalidDataException($"The sprite \"{name}\" asks for the recipe \"{values[0]}\", which does not exist.");
        return () => new RecipePainter(art, values).Make(recipe);
    }
}
