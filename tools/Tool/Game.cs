using System.Reflection;
using Lumora.Engine.Testing;

namespace Lumora.Tool;

/// <summary>Where the game's files and classes are.</summary>
static class Game
{
    public static readonly string Assets = FindAssets();

    public static Assembly Client => Assembly.Load("Lumora.Client");

    public static IReadOnlyList<Sample> Samples => Sample.All(Client);

    /// <summary>The source folder's own assets, so that a change shows without building.</summary>
    static string FindAssets()
    {
        for (var at = AppContext.BaseDirectory; at != null; at = Path.GetDirectoryName(at))
            if (Directory.Exists(Path.Combine(at, "assets", "ui")))
                return Path.Combine(at, "assets");
        throw new DirectoryNotFoundException("The folder assets is missing.");
    }
}
