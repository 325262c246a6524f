using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>The colours and text styles that the whole interface shares (tokens.json).</summary>
public sealed class Tokens
{
    readonly ConcurrentDictionary<string, SKColor> colours = []; // a worker may load pictures meanwhile
    readonly Dictionary<string, TextStyle> styles = [];
    readonly Dictionary<string, (string Line, string Accent)> pairs = [];

    internal Tokens(JsonNode json)
    {
        foreach (var (name, hex) in json["colour"]!.AsObject())
            colours[name] = SKColor.Parse((string)hex!);
        foreach (var (name, s) in json["type"]!.AsObject())
            styles[name] = new(Enum.Parse<FontKind>((string)s!["font"]!, ignoreCase: true), (float)s["size"]!, (float)s["line"]!);
        foreach (var (name, p) in json["pair"]!.AsObject())
            pairs[name] = ((string)p![0]!, (string)p[1]!);
    }

    /// <summary>"gold-400", "shade/60" (60 % opaque), "#RRGGBB" or "#RRGGBB/60".</summary>
    public SKColor Colour(string name) =>
        TryColour(name, out var colour) ? colour : throw new ArgumentException($"There is no colour \"{name}\" in tokens.json.");

    public bool TryColour(string name, out SKColor colour)
    {
        if (colours.TryGetValue(name, out colour))
            return true;
        var slash = name.IndexOf('/');
        var root = slash < 0 ? name : name[..slash];
        if (!colours.TryGetValue(root, out colour) && !(root.StartsWith('#') && SKColor.TryParse(root, out colour)))
            return false;
        if (slash >= 0)
        {
            if (!float.TryParse(name.AsSpan(slash + 1), out var percent))
                return false;
            colour = colour.WithAlpha((byte)Math.Clamp(percent * 2.55f, 0, 255));
        }
        colours[name] = colour;
        return true;
    }

    /// <summary>"hero", "display", "title", "heading", "button", "body", "label" or "caption".</summary>
    public TextStyle Style(string name) =>
        styles.TryGetValue(name, out var style) ? style : throw new ArgumentException($"There is no text style \"{name}\" in tokens.json.");

    /// <summary>The two colours of an icon: a named pair ("dark" on ivory, "light" on jade and wood) or "line,accent".</summary>
    public bool TryPair(string name, out IconColours colours)
    {
        if (!pairs.TryGetValue(name, out var pair))
        {
            var comma = name.IndexOf(',');
            pair = comma < 0 ? (name, name) : (name[..comma], name[(comma + 1)..]);
        }
        var isKnown = TryColour(pair.Line, out var line) & TryColour(pair.Accent, out var accent);
        colours = new(line, accent);
        return isKnown;
    }
}
