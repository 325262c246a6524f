namespace Lumora.Engine.Art;

/// <summary>
/// Finds the file of a sound by the name that the game asks for. The last part of a name is its own in any spelling,
/// so what stands before it ("Audio/", "effect/", a doubled folder) does not matter.
/// </summary>
public sealed class SoundFiles
{
    readonly Dictionary<string, string> files = new(StringComparer.OrdinalIgnoreCase);

    public SoundFiles(string assetsFolder)
    {
        foreach (var file in Directory.EnumerateFiles(Path.Combine(assetsFolder, "audio"), "*.ogg", SearchOption.AllDirectories))
            files[Path.GetFileNameWithoutExtension(file)] = file;
    }

    /// <summary>"Audio/effect/sfx_tips" → the path of its file, or null when there is none.</summary>
    public string? Find(string name) => files.GetValueOrDefault(name[(name.LastIndexOf('/') + 1)..]);

    /// <summary>Those of the names that no file answers.</summary>
    public IReadOnlyList<string> MissingAmong(IEnumerable<string> names) => [.. names.Distinct().Where(n => Find(n) == null)];
}
