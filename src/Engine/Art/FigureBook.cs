using System.Text.Json;
using Lumora.Engine.Effects;

namespace Lumora.Engine.Art;

/// <summary>
/// The definitions of all figures, which are sprite animations (assets/art/clips). "motions" holds the keyframes; "figures" maps each
/// clip to a motion and its arguments: "tanchu-chi": "call-in|jade|吃".
/// </summary>
sealed class FigureBook
{
    readonly Dictionary<string, Curve> eases = [];
    readonly Dictionary<string, FigureMotion> motions = [];
    readonly Dictionary<string, FigureDefinition> figures = [];
    readonly Dictionary<string, string> skins = []; // skins shared by all figures

    /// <summary>Definitions in bundled files override the folder's entries of the same name.</summary>
    public FigureBook(string folder, params IEnumerable<CarriedFile> carried)
    {
        // The curves come first, since the motions name them.
        var own = Directory.EnumerateFiles(folder, "*.json").OrderBy(f => !f.EndsWith("eases.json"));
        foreach (var (file, text) in own.Select(f => (f, File.ReadAllText(f))).Concat(carried.Select(f => (f.Name, f.Text))))
        {
            var at = "the file itself";
            try
            {
                using var json = JsonDocument.Parse(text, ArtLibrary.Commented);
                if (json.RootElement.TryGetProperty("eases", out var eases))
                    foreach (var e in eases.EnumerateObject())
                    {
                        at = e.Name;
                        this.eases[at] = Curve.Read(e.Value);
                    }
                if (json.RootElement.TryGetProperty("motions", out var motions))
                    foreach (var m in motions.EnumerateObject())
                    {
                        at = m.Name;
                        this.motions[at] = new(m.Value, this.eases);
                    }
                if (json.RootElement.TryGetProperty("skins", out var skins))
                    foreach (var s in skins.EnumerateObject())
                        this.skins[s.Name] = s.Value.GetString()!;
                if (json.RootElement.TryGetProperty("figures", out var figures))
                    foreach (var f in figures.EnumerateObject())
                    {
                        at = f.Name;
                        this.figures[at] = new(f.Value);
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

    public FigureDefinition? Find(string name) => figures.GetValueOrDefault(name);

    /// <summary>A skin's value; "default" and unknown names give the figure's first skin.</summary>
    public string Skin(FigureDefinition figure, string name) =>
        figure.Skins.GetValueOrDefault(name)
        ?? skins.GetValueOrDefault(name)
        ?? (figure.Skins.Count > 0 ? figure.Skins : skins).Values.First();

    public FigureMotion Motion(string name) =>
        motions.TryGetValue(name, out var motion) ? motion : throw new InvalidDataException($"No motion is called \"{name}\".");
}
