using System.Text.Json;
using Lumora.Engine.Effects;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>
/// One animated sprite and its children. "show" names the sprite, "frames" a frame sequence. x, y, scale, wide, high, turn and alpha are
/// tracks. "spin" rotates endlessly (degrees per second); "pulse" oscillates the scale [amount, seconds]; "from" and "to" limit its time;
/// "clip" masks its content [width, height, radius]; "slot" lets the game swap the sprite; "light" lights up what lies below, where dark
/// letters stay dark.
/// </summary>
sealed class FigurePart
{
    public readonly int Index;
    public readonly string? Show,
        Frames,
        Slot;
    public readonly float Rate,
        From,
        To,
        Spin;
    public readonly (float Amount, float Seconds) Pulse;
    public readonly SKSize Size,
        ClipSize;
    public readonly float ClipRadius;
    public readonly bool IsLight;
    public readonly Track? X,
        Y,
        Scale,
        Wide,
        High,
        Turn,
        Alpha;
    public readonly FigurePart[] Parts;

    FigurePart(JsonElement json, IReadOnlyDictionary<string, Curve> eases, ref int count)
    {
        Index = count++;
        Show = Text("show");
        Frames = Text("frames");
        Slot = Text("slot");
        Rate = Number("rate", 12);
        From = Number("from", 0);
        To = Number("to", float.MaxValue);
        Spin = Number("spin", 0);
        if (json.TryGetProperty("pulse", out var p))
            Pulse = (p[0].GetSingle(), p[1].GetSingle());
        if (json.TryGetProperty("size", out var s))
            Size = new(s[0].GetSingle(), s[1].GetSingle());
        if (json.TryGetProperty("clip", out var c))
        {
            ClipSize = new(c[0].GetSingle(), c[1].GetSingle());
            ClipRadius = c[2].GetSingle();
        }
        IsLight = json.TryGetProperty("light", out var light) && light.GetBoolean();
        X = Track("x");
        Y = Track("y");
        Scale = Track("scale");
        Wide = Track("wide");
        High = Track("high");
        Turn = Track("turn");
        Alpha = Track("alpha");
        Parts = json.TryGetProperty("parts", out var parts) ? Read(parts, eases, ref count) : [];

        string? Text(string key) => json.TryGetProperty(key, out var v) ? v.GetString() : null;
        float Number(string key, float otherwise) => json.TryGetProperty(key, out var v) ? v.GetSingle() : otherwise;
        Track? Track(string key) => json.TryGetProperty(key, out var v) ? new(v, eases) : null;
    }

    public static FigurePart[] Read(JsonElement json, IReadOnlyDictionary<string, Curve> eases, ref int count)
    {
        var parts = new FigurePart[json.GetArrayLength()];
        for (var i = 0; i < parts.Length; i++)
            parts[i] = new(json[i], eases, ref count);
        return parts;
    }
}
