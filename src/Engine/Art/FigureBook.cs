using System.Text.Json;
using Lumora.Engine.Effects;
using SkiaSharp;

namespace Lumora.Engine.Art;

/// <summary>
/// The definitions of all figures, which are sprite animations (assets/art/clips). "motions" holds the keyframes; "figures" maps each
/// clip to a motion and its arguments: "tanchu-chi": "call-in|jade|吃".
/// </summary>
sealed class FigureBook
{
    readonly Dictionary<string, Curve> eases = [];
    readonly Dictionary<string, Motion> motions = [];
    readonly Dictionary<string, Cast> figures = [];
    readonly Dictionary<string, string> skins = []; // skins shared by all figures

    /// <summary>Definitions in bundled files override the folder's entries of the same name.</summary>
    public FigureBook(string folder, params IEnumerable<CarriedFile> carried)
    {
        var own = Directory.EnumerateFiles(folder, "*.json").OrderBy(f => !f.EndsWith("eases.json"));
        foreach (var (file, text) in own.Select(f => (f, File.ReadAllText(f))).Concat(carried.Select(f => (f.Name, f.Text))))
        {
            var at = "the file itself";
            try
            {
                using var json = JsonDocument.Parse(text, ArtLibrary.Commented);
                if (json.RootElement.TryGetProperty("eases", out var eases))
                    foreach (var e in eases.EnumerateObject())
                        this.eases[at = e.Name] = Curve.Read(e.Value);
                if (json.RootElement.TryGetProperty("motions", out var motions))
                    foreach (var m in motions.EnumerateObject())
                        this.motions[at = m.Name] = new(m.Value, this.eases);
                if (json.RootElement.TryGetProperty("skins", out var skins))
                    foreach (var s in skins.EnumerateObject())
                        this.skins[s.Name] = s.Value.GetString()!;
                if (json.RootElement.TryGetProperty("figures", out var figures))
                    foreach (var f in figures.EnumerateObject())
                        this.figures[at = f.Name] = new(f.Value);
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
                throw new InvalidDataException($"{Path.GetFileName(file)}, \"{at}\": {e.Message}", e);
            }
        }
    }

    public IEnumerable<string> Names => figures.Keys;

    /// <summary>Throws when a figure has no clip, or names a motion that does not exist.</summary>
    public void Check()
    {
        foreach (var (name, figure) in figures)
        {
            if (figure.Clips.Count == 0)
                throw new InvalidDataException($"The figure \"{name}\" has no clip.");
            foreach (var clip in figure.Clips.Values)
                Motion(clip.Split('|')[0]);
        }
    }

    public Cast? Find(string name) => figures.GetValueOrDefault(name);

    /// <summary>A skin's value; "default" and unknown names give the figure's first skin.</summary>
    public string Skin(Cast figure, string name) =>
        figure.Skins.GetValueOrDefault(name)
        ?? skins.GetValueOrDefault(name)
        ?? (figure.Skins.Count > 0 ? figure.Skins : skins).Values.First();

    public Motion Motion(string name) =>
        motions.TryGetValue(name, out var motion) ? motion : throw new InvalidDataException($"No motion is called \"{name}\".");
}

/// <summary>The clips and skins of one figure. {0} in a motion is replaced by the skin's value.</summary>
sealed class Cast
{
    public readonly Dictionary<string, string> Clips = [],
        Skins = [];

    public Cast(JsonElement json)
    {
        foreach (var c in json.GetProperty("clips").EnumerateObject())
            Clips[c.Name] = c.Value.GetString()!;
        if (json.TryGetProperty("skins", out var skins))
            foreach (var s in skins.EnumerateObject())
                Skins[s.Name] = s.Value.GetString()!;
    }
}

/// <summary>A set of animated parts, played once or looped.</summary>
sealed class Motion
{
    public readonly float Length;
    public readonly bool Loops;
    public readonly Part[] Parts;
    public readonly int Count;

    public Motion(JsonElement json, IReadOnlyDictionary<string, Curve> eases)
    {
        Length = json.GetProperty("length").GetSingle();
        Loops = json.TryGetProperty("loop", out var loop) && loop.GetBoolean();
        Parts = Part.Read(json.GetProperty("parts"), eases, ref Count);
    }
}

/// <summary>
/// One animated sprite and its children. "show" names the sprite, "frames" a frame sequence. x, y, scale, wide, high, turn and alpha are
/// tracks. "spin" rotates endlessly (degrees per second); "pulse" oscillates the scale [amount, seconds]; "from" and "to" limit its time;
/// "clip" masks its content [width, height, radius]; "slot" lets the game swap the sprite; "light" lights up what lies below, where dark
/// letters stay dark.
/// </summary>
sealed class Part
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
    public readonly Part[] Parts;

    Part(JsonElement json, IReadOnlyDictionary<string, Curve> eases, ref int count)
    {
        Index = count++;
        (Show, Frames, Slot) = (Text("show"), Text("frames"), Text("slot"));
        (Rate, From, To, Spin) = (Number("rate", 12), Number("from", 0), Number("to", float.MaxValue), Number("spin", 0));
        if (json.TryGetProperty("pulse", out var p))
            Pulse = (p[0].GetSingle(), p[1].GetSingle());
        if (json.TryGetProperty("size", out var s))
            Size = new(s[0].GetSingle(), s[1].GetSingle());
        if (json.TryGetProperty("clip", out var c))
            (ClipSize, ClipRadius) = (new(c[0].GetSingle(), c[1].GetSingle()), c[2].GetSingle());
        IsLight = json.TryGetProperty("light", out var light) && light.GetBoolean();
        (X, Y, Scale, Wide, High, Turn, Alpha) = (
            Track("x"),
            Track("y"),
            Track("scale"),
            Track("wide"),
            Track("high"),
            Track("turn"),
            Track("alpha")
        );
        Parts = json.TryGetProperty("parts", out var parts) ? Read(parts, eases, ref count) : [];

        string? Text(string key) => json.TryGetProperty(key, out var v) ? v.GetString() : null;
        float Number(string key, float otherwise) => json.TryGetProperty(key, out var v) ? v.GetSingle() : otherwise;
        Track? Track(string key) => json.TryGetProperty(key, out var v) ? new(v, eases) : null;
    }

    public static Part[] Read(JsonElement json, IReadOnlyDictionary<string, Curve> eases, ref int count)
    {
        var parts = new Part[json.GetArrayLength()];
        for (var i = 0; i < parts.Length; i++)
            parts[i] = new(json[i], eases, ref count);
        return parts;
    }
}
