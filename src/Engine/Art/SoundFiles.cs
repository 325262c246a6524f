namespace Lumora.Engine.Art;

/// <summary>
/// Finds a sound's file by name. Only the last path segment counts, in any letter case, so prefixes such as "Audio/" or "effect/" do not
/// matter.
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

    /// <summary>Those of the names that have no file.</summary>
    public IReadOnlyList<string> MissingAmong(IEnumerable<string> names) => [.. names.Distinct().Where(n => Find(n) == null)];
}
