using System.Text.Json;
using Lumora.Engine.Effects;

namespace Lumora.Engine.Art;

/// <summary>A set of animated parts, played once or looped.</summary>
sealed class FigureMotion
{
    public readonly float Length;
    public readonly bool Loops;
    public readonly FigurePart[] Parts;

    /// <summary>How many parts there are, children included.</summary>
    public readonly int Count;

    public FigureMotion(JsonElement json, IReadOnlyDictionary<string, Curve> eases)
    {
        Length = json.GetProperty("length").GetSingle();
        Loops = json.TryGetProperty("loop", out var loop) && loop.GetBoolean();
        Parts = FigurePart.Read(json.GetProperty("parts"), eases, ref Count);
    }
}
