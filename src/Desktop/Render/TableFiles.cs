/*
 * Turns names below assets/table into a full path, from a folder found once by climbing from the
 * program's own directory.
 */
namespace Lumora.Desktop.Render;

/// <summary>Finds the files of the 3D table: assets/table beside the program or, in the source tree, above it.</summary>
internal static class TableFiles
{
    /// <summary>
    /// Lazy lets one thread search while others wait, and it keeps a thrown exception too, so a
    /// failed search is not repeated on the next call.
    /// </summary>
    private static readonly Lazy<string> Root = new(FindRoot);

    public static string Path(params string[] names)
    {
        string path = System.IO.Path.Combine([Root.Value, .. names]);
        if (!File.Exists(path)) throw new FileNotFoundException($"The table needs {path}. Fetch it again from the repository, or install the game anew.", path);
        return path;
    }

    private static string FindRoot()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string path = System.IO.Path.Combine(folder.FullName, "assets", "table");
            if (Directory.Exists(path)) return path;
        }
        throw new DirectoryNotFoundException($"There is no folder assets/table beside {AppContext.BaseDirectory} or above it.");
    }
}
