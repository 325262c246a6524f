namespace Lumora.Engine.World;

/// <summary>Finds the game's own files: in the folder assets beside the program or, in the source tree, above it.</summary>
public static class WorldFiles
{
    static readonly Lazy<string> Found = new(FindRoot);

    /// <summary>The folder assets.</summary>
    public static string Root => Found.Value;

    public static string Path(params string[] names)
    {
        string path = System.IO.Path.Combine([Root, .. names]);
        if (!File.Exists(path))
            throw new FileNotFoundException($"The game needs {path}. Fetch it again from the repository, or install the game anew.", path);
        return path;
    }

    static string FindRoot()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string path = System.IO.Path.Combine(folder.FullName, "assets");
            if (Directory.Exists(System.IO.Path.Combine(path, "table")))
                return path;
        }
        throw new DirectoryNotFoundException($"There is no folder assets beside {AppContext.BaseDirectory} or above it.");
    }
}
