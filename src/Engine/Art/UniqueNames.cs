namespace Lumora.Engine.Art;

/// <summary>Remembers which file defines each name, so that a second definition is reported with both files.</summary>
sealed class UniqueNames(string kind)
{
    readonly Dictionary<string, string> files = new(StringComparer.Ordinal);

    public void Add(string name, string file)
    {
        if (!files.TryAdd(name, file))
            throw new InvalidDataException(
                $"The {kind} \"{name}\" is defined twice, in {Shown(files[name])} and in {Shown(file)}: rename or remove one."
            );
    }

    static string Shown(string file) => $"{Path.GetFileName(Path.GetDirectoryName(file))}/{Path.GetFileName(file)}";
}
