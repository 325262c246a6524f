using System.Text.Json;
using Lumora.Engine.Art;
using Lumora.Engine.World;

namespace Lumora.Engine.Effects;

/// <summary>The table's animation clips from clips.json, and the winning-pattern effects from wins.json.</summary>
public sealed class ClipSet
{
    static readonly Lazy<ClipSet> Shared = new(() =>
        new ClipSet(WorldFiles.Path("table", "clips.json"), WorldFiles.Path("table", "wins.json"))
    );

    /// <summary>The clips of the game itself, read at first use.</summary>
    public static ClipSet Table => Shared.Value;

    readonly Dictionary<string, Clip> clips = [];
    readonly Dictionary<string, Grip> grips = [];
    readonly Dictionary<string, Curve> eases = [];
    readonly Dictionary<string, JsonElement> known = [];

    /// <param name="files">A file may build on those before it.</param>
    public ClipSet(params ReadOnlySpan<string> files)
    {
        foreach (string file in files)
            Read(file, File.ReadAllText(file));
    }

    ClipSet(ClipSet other)
    {
        clips = new(other.clips);
        grips = new(other.grips);
        eases = new(other.eases);
        known = new(other.known);
    }

    /// <summary>A copy in which the file's clips take the place of those of the same name.</summary>
    public ClipSet With(CarriedFile file)
    {
        var copy = new ClipSet(this);
        copy.Read(file.Name, file.Text);
        return copy;
    }

    void Read(string file, string text)
    {
        string at = "the file itself";
        try
        {
            using JsonDocument json = JsonDocument.Parse(
                text,
                new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true }
            );
            if (json.RootElement.TryGetProperty("eases", out JsonElement curves))
                foreach (JsonProperty ease in curves.EnumerateObject())
                {
                    at = ease.Name;
                    eases[at] = Curve.Read(ease.Value);
                }
            if (json.RootElement.TryGetProperty("hands", out JsonElement grips))
                foreach (JsonProperty grip in grips.EnumerateObject())
                {
                    at = grip.Name;
                    this.grips[at] = new Grip(grip.Value);
                }
            at = "clips";
            foreach (JsonProperty clip in json.RootElement.GetProperty(at).EnumerateObject())
            {
                at = clip.Name;
                JsonElement whole = clip.Value.TryGetProperty("from", out JsonElement from)
                    ? Merge(known[from.GetString()!], clip.Value)
                    : clip.Value.Clone();
                known[at] = whole;
                clips[at] = new Clip(at, whole, eases);
            }
        }
        catch (Exception e)
            when (e
                    is JsonException
                        or KeyNotFoundException
                        or InvalidOperationException
                        or InvalidDataException
                        or IndexOutOfRangeException
            )
        {
            throw new InvalidDataException($"{file}, \"{at}\": {e.Message} Compare it with its neighbours.", e);
        }
    }

    /// <summary>Merges a definition over the earlier one that it is based on; its own fields win.</summary>
    static JsonElement Merge(JsonElement old, JsonElement own)
    {
        if (old.ValueKind != JsonValueKind.Object || own.ValueKind != JsonValueKind.Object)
            return own;
        var merged = old.EnumerateObject().ToDictionary(field => field.Name, field => field.Value);
        foreach (JsonProperty field in own.EnumerateObject())
            merged[field.Name] = merged.TryGetValue(field.Name, out JsonElement before) ? Merge(before, field.Value) : field.Value;
        return JsonSerializer.SerializeToElement(merged);
    }

    public IEnumerable<string> Names => clips.Keys;

    /// <summary>The clip of that name, or null.</summary>
    public Clip? Find(string name) => clips.GetValueOrDefault(name);

    public Clip this[string name] =>
        clips.TryGetValue(name, out Clip? clip) ? clip : throw new KeyNotFoundException($"clips.json has no clip \"{name}\".");

    public Grip Grip(string name) =>
        grips.TryGetValue(name, out Grip? grip) ? grip : throw new KeyNotFoundException($"clips.json has no hand \"{name}\".");
}
