using System.Text.Json;

namespace Lumora.Engine.Art;

/// <summary>The clips and skins of one figure. {0} in a motion is replaced by the skin's value.</summary>
sealed class FigureDefinition
{
    public readonly Dictionary<string, string> Clips = [],
        Skins = [];

    public FigureDefinition(JsonElement json)
    {
        foreach (var c in json.GetProperty("clips").EnumerateObject())
            Clips[c.Name] = c.Value.GetString()!;
        if (json.TryGetProperty("skins", out var skins))
            foreach (var s in skins.EnumerateObject())
                Skins[s.Name] = s.Value.GetString()!;
    }
}
