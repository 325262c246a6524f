using System.Text.Json.Nodes;

namespace Lumora.TableServer.Web;

/// <summary>
/// Serves what clients download at login: code patches from "patches" in the data folder, and bundles from assets/server/bundles
/// or, where that holds no newer one, those that ship with the game.
/// </summary>
sealed class Updates(ServerOptions options, GameServer server) : IFeature
{
    const string Patches = "patches",
        Bundles = "bundles",
        Binary = "application/octet-stream";

    string? PatchFolder => options.DataFolder is { } data ? Path.Combine(data, Patches) : null;

    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        paths.OnFiles(Patches, Binary, path => Read(PatchFolder, path));
        paths.OnFiles(
            Bundles,
            Binary,
            path => Read(Path.Combine(options.Assets, Bundles), path) ?? Read(Path.Combine(options.Assets, "..", "android"), path)
        );
    }

    /// <summary>The newest patch, for the server list; its file name is its version. Null when there is none.</summary>
    public JsonObject? PatchOffer() =>
        Directory.Exists(PatchFolder) && new DirectoryInfo(PatchFolder).GetFiles().MaxBy(file => file.LastWriteTimeUtc) is { } newest
            ? new() { ["fVersion"] = newest.Name, ["abUrl"] = $"{server.BaseAddress}{Patches}/{Uri.EscapeDataString(newest.Name)}" }
            : null;

    // The request is compared with the folder's list, so its path never reaches the file system.
    static byte[]? Read(string? folder, string path)
    {
        if (!Directory.Exists(folder))
            return null;
        var name = Uri.UnescapeDataString(path[(path.IndexOf('/') + 1)..]);
        var file = Directory
            .EnumerateFiles(folder, "*", SearchOption.AllDirectories)
            .FirstOrDefault(file => Path.GetRelativePath(folder, file).Replace('\\', '/') == name);
        return file == null ? null : File.ReadAllBytes(file);
    }
}
