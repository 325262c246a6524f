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
