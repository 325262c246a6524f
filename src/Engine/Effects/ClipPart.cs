using System.Numerics;
using System.Text.Json;

namespace Lumora.Engine.Effects;

/// <summary>One element of a clip, with tracks for animated values and strings for fixed settings.</summary>
public sealed class ClipPart
{
    /// <summary>The track "alpha" in updates that were packed for earlier versions.</summary>
    const string OldAlpha = "light";

    readonly Dictionary<string, Track> tracks = [];
    readonly Dictionary<string, string> words = [];
    readonly Dictionary<string, string[]> lists = [];

    public string Name { get; }

    /// <summary>Selects how the part is drawn; defaults to the part's name.</summary>
    public string Kind { get; }

    /// <summary>The random seed; parts with the same name share it.</summary>
    internal int Seed { get; }

    internal ClipPart(string name, JsonElement json, IReadOnlyDictionary<string, Curve> eases)
    {
        Name = name;
        foreach (JsonProperty value in json.EnumerateObject())
        {
            if (value.Value.ValueKind is JsonValueKind.Number or JsonValueKind.Array)
                tracks[value.Name == OldAlpha ? "alpha" : value.Name] = new Track(value.Value, eases);
            else
            {
                string text = value.Value.ToString();
                words[value.Name] = text;
                lists[value.Name] = text.Split(' ');
            }
        }
        Seed = name.Aggregate(17, (hash, sign) => hash * 31 + sign);
        Kind = Word("is", name);
    }

    public Track? Track(string name) => tracks.GetValueOrDefault(name);

    public float Value(string name, float time, float other) => tracks.TryGetValue(name, out Track? track) ? track.At(time) : other;

    public Vector3 Vector(string name, float time, Vector3 other = default) =>
        tracks.TryGetValue(name, out Track? track) ? track.Vector(time) : other;

    public string Word(string name, string other = "") => words.GetValueOrDefault(name, other);

    /// <summary>A setting as a list of strings.</summary>
    public string[] Words(string name, string[] other) => lists.GetValueOrDefault(name, other);

    public bool Is(string name) => words.ContainsKey(name);
}
