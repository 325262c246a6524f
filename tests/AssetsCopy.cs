namespace Lumora;

/// <summary>Copies of the game's assets, which a test may change. Not links, since those need special rights on Windows.</summary>
static class AssetsCopy
{
    /// <param name="from">The folder with the assets.</param>
    /// <param name="to">A folder for the copies.</param>
    /// <param name="folders">The folders of it to copy; "." copies all.</param>
    public static void Make(string from, string to, params ReadOnlySpan<string> folders)
    {
        foreach (var folder in folders)
        foreach (var file in Directory.EnumerateFiles(Path.Combine(from, folder), "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }
}
