/*
 * Loads JSON files into lookups of easing curves, grips and clips, and hands them out by name.
 * Read takes one file at a time, curves before clips, because a clip is built with the curves
 * known by then. ReadClip lets a definition extend an earlier one through "from", so the order of
 * files and of clips within them matters. With adds a further file to a copy, which leaves the
 * shared Table unchanged.
 */
using System.Text.Json;
using Lumora.Engine.Art;
using Lumora.Engine.World;

namespace Lumora.Engine.Effects;

/// <summary>The table's animation clips from clips.json, and the winning-pattern effects from wins.json.</summary>
public sealed class ClipSet
{
    /// <summary>
    /// The order counts: a clip in wins.json can use curves and base clips from clips.json, but not
    /// the reverse. Lazy keeps an exception from a failed load and throws it again at each later
    /// access.
    /// </summary>
    static readonly Lazy<ClipSet> Shared = new(() =>
        new ClipSet(WorldFiles.Path("table", "clips.json"), WorldFiles.Path("table", "wins.json"))
    );

    /// <summary>The clips of the game itself, read at first use.</summary>
    public static ClipSet Table => Shared.Value;

    static readonly JsonDocumentOptions Lenient = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    readonly Dictionary<string, Clip> clips = [];
    readonly Dictionary<string, Grip> grips = [];
    readonly Dictionary<string, Curve> eases = [];
    /// <summary>
    /// The JSON of each clip after merging, kept as bases for "from". Since bases are stored
    /// already merged, chains of any depth resolve in one step.
    /// </summary>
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
        JsonElement root = At("the file itself", () => JsonElement.Parse(text, Lenient));
        foreach (JsonProperty ease in Entries("eases"))
            eases[ease.Name] = At(ease.Name, () => Curve.Read(ease.Value));
        foreach (JsonProperty grip in Entries("hands"))
            grips[grip.Name] = At(grip.Name, () => new Grip(grip.Value));
        // Unlike "eases" and "hands", "clips" is required; without it, GetProperty throws and At
        // reports the file as invalid.
        foreach (JsonProperty clip in At("clips", () => root.GetProperty("clips").EnumerateObject()))
            clips[clip.Name] = At(clip.Name, () => ReadClip(clip));

        IEnumerable<JsonProperty> Entries(string part) =>
            At<IEnumerable<JsonProperty>>(part, () => root.TryGetProperty(part, out JsonElement entries) ? entries.EnumerateObject() : []);

        // Runs one reading step and rethrows format errors with the file and entry that caused
        // them. Other exceptions, such as those from opening a file, pass through unchanged.
        T At<T>(string place, Func<T> read)
        {
            try
            {
                return read();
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
                throw new InvalidDataException($"{file}, \"{place}\": {e.Message} Compare it with its neighbours.", e);
            }
        }
    }

    Clip ReadClip(JsonProperty clip)
    {
        // The base is looked up before this clip is stored, so a clip may extend an earlier one of
        // its own name. An unknown base throws KeyNotFoundException, which At turns into
        // InvalidDataException.
        JsonElement whole = clip.Value.TryGetProperty("from", out JsonElement from)
            ? Merge(known[from.GetString()!], clip.Value)
            : clip.Value;
        known[clip.Name] = whole;
        return new Clip(clip.Name, whole, eases);
    }

    /// <summary>Merges a definition over the earlier one that it is based on; its own fields win.</summary>
    static JsonElement Merge(JsonElement old, JsonElement own)
    {
        // Only objects merge field by field; arrays and plain values are replaced whole. For
        // example, {"a":{"x":0,"y":2}} overlaid with {"a":{"x":5}} gives {"a":{"x":5,"y":2}}.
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
