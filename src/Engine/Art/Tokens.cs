using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>The colours, text styles, radii and times that the whole interface shares (tokens.json).</summary>
public sealed class Tokens
{
    readonly JsonNode json;
    readonly ConcurrentDictionary<string, SKColor> colours = []; // a worker may load pictures meanwhile
    readonly Dictionary<string, TextStyle> styles = [];
    readonly Dictionary<string, (string Line, string Accent)> pairs = [];

    internal Tokens(JsonNode json)
    {
        this.json = json;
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
    public IconColours Pair(string name)
    {
        if (!pairs.TryGetValue(name, out var pair))
        {
            var comma = name.IndexOf(',');
            pair = comma < 0 ? (name, name) : (name[..comma], name[(comma + 1)..]);
        }
        return new(Colour(pair.Line), Colour(pair.Accent));
    }

    /// <summary>The colours of a surface style: "gold", "jade", "ivory", "cinnabar" or "wood".</summary>
    public (SKColor Top, SKColor Bottom, SKColor Lip) Surface(string name)
    {
        var s = json["surface"]![name]!;
        return (
            SKColor.Parse((string)s["top"]!),
            SKColor.Parse((string)s["bottom"]!),
            SKColor.Parse((string?)s["lip"] ?? (string)s["bottom"]!)
        );
    }

    /// <summary>Corner radius "s", "m" or "l".</summary>
    public float Radius(string name) => (float)json["radius"]![name]!;

    /// <summary>Distance "xs", "s", "m", "l" or "xl".</summary>
    public float Space(string name) => (float)json["space"]![name]!;

    /// <summary>Width of a line: "hair", "line" or "icon".</summary>
    public float Stroke(string name) => (float)json["stroke"]![name]!;

    /// <summary>How long a change takes, in seconds: "press", "fade", "slide" or "celebrate".</summary>
    public float Seconds(string name) => (float)json["motion"]![name]! / 1000;
}

/// <summary>A typeface, a size in design units and a line height as a multiple of the size.</summary>
public readonly record struct TextStyle(FontKind Font, float Size, float Line);

/// <summary>The two colours of an icon: its lines, and the one accent.</summary>
public readonly record struct IconColours(SKColor Line, SKColor Accent);
