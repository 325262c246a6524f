namespace Lumora.TableServer.Web;

/// <summary>Serves the PNG files of assets/server/pictures.</summary>
sealed class Pictures(ServerOptions options) : IFeature
{
    // Requests are looked up in this list, so a request's path never reaches the file system.
    readonly Dictionary<string, string> files = Directory
        .GetFiles(Path.Combine(options.Assets, "pictures"), "*.png")
        .ToDictionary(file => "pictures/" + Path.GetFileName(file));

    public void Register(Paths paths, Routes routes, Hooks hooks) =>
        paths.OnFiles(
            "pictures",
            "image/png",
            path => files.TryGetValue(path, out var file) ? File.ReadAllBytes(file) : null,
            forGuests: true
        );
}
