using System.Numerics;
using System.Text.Json;

namespace Lumora.Engine.Effects;

/// <summary>A keyframe animation of named parts. It is stateless: any time can be sampled, in any order.</summary>
public sealed class Clip
{
    public string Name { get; }

    /// <summary>Seconds until the game may go on. Keys may run past it.</summary>
    public float Length { get; }

    /// <summary>Seconds before anything shows.</summary>
    public float Wait { get; }

    public bool Loops { get; }

    /// <summary>The effect follows its object's height and scale; other effects are placed on the table surface.</summary>
    public bool Hangs { get; }

    /// <summary>An arm holds its tile upright, as tiles stand in a hand. Otherwise it holds it face down.</summary>
    public bool HoldsUpright { get; }

    public IReadOnlyList<ClipPart> Parts { get; }

    /// <summary>Some of its light lies behind the tiles.</summary>
    public bool ShinesBehind => Parts.Any(part => part.Is(Behind));

    /// <summary>The setting of a part that tiles hide.</summary>
    internal const string Behind = "behind";

    /// <summary>Whether the clip draws an effect; other clips animate an arm or the dice.</summary>
    public bool IsEffect => Parts.Any(part => EffectPainter.Draws(part.Kind));

    /// <summary>Named moments, in seconds.</summary>
    public IReadOnlyDictionary<string, float> Events { get; }

    /// <summary>Pose substitutions for each seat: "right" → "hold" → "across" plays "across" instead of "hold" at the right seat.</summary>
    public IReadOnlyDictionary<string, IReadOnlyDictionary<string, string>> Seats { get; }

    readonly Dictionary<string, ClipPart> byName;

    internal Clip(string name, JsonElement json, IReadOnlyDictionary<string, Curve> eases)
    {
        Name = name;
        Length = json.GetProperty("length").GetSingle();
        Wait = json.TryGetProperty("wait", out JsonElement wait) ? wait.GetSingle() : 0;
        Loops = json.TryGetProperty("loop", out JsonElement loop) && loop.GetBoolean();
        Hangs = json.TryGetProperty("hangs", out JsonElement hangs) && hangs.GetBoolean();
        HoldsUpright = json.TryGetProperty("upright", out JsonElement upright) && upright.GetBoolean();
        Parts = [.. json.GetProperty("parts").EnumerateObject().Select(part => new ClipPart(part.Name, part.Value, eases))];
        Events = json.TryGetProperty("events", out JsonElement events)
            ? events.EnumerateArray().ToDictionary(e => e[1].GetString()!, e => e[0].GetSingle())
            : [];
        Seats = json.TryGetProperty("seats", out JsonElement seats)
            ? seats
                .EnumerateObject()
                .ToDictionary(
                    seat => seat.Name,
                    seat =>
                        (IReadOnlyDictionary<string, string>)
                            seat.Value.EnumerateObject().ToDictionary(p => p.Name, p => p.Value.GetString()!)
                )
            : new Dictionary<string, IReadOnlyDictionary<string, string>>();
        byName = Parts.ToDictionary(part => part.Name);
    }

    public Track? Track(string part, string track) => byName.TryGetValue(part, out ClipPart? found) ? found.Track(track) : null;

    public float Value(string part, string track, float time, float other = 0) => Track(part, track)?.At(time) ?? other;

    public Vector3 Vector(string part, string track, float time, Vector3 other = default) => Track(part, track)?.Vector(time) ?? other;
}

/// <summary>One element of a clip, with tracks for animated values and strings for fixed settings.</summary>
public sealed class ClipPart
{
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
                tracks[value.Name] = new Track(value.Value, eases);
            else
                lists[value.Name] = (words[value.Name] = value.Value.ToString()).Split(' ');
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
