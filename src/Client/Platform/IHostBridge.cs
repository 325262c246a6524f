namespace Lumora.Client.Platform;

/// <summary>The host program that runs the game. Asynchronous answers arrive through <see cref="MainController.ReceiveJava"/>.</summary>
public interface IHostBridge
{
    /// <param name="json">{"type": the command, "param": a text or an object}</param>
    string Command(string json);

    /// <summary>Reads a file shipped with the program; null if it is missing.</summary>
    byte[]? LoadFile(string path);
}

/// <summary>Holds the current host, set by whoever starts the game. Without one, as in a bare test, a built-in default answers.</summary>
public sealed class HostConnection
{
    public IHostBridge Bridge { get; set; } = new NoHost();

    sealed class NoHost : IHostBridge
    {
        public string Command(string json)
        {
            var command = Json.Parse(json);
            var type = command.Text("type");
            return type == AndroidType.check_file_exists
                ? HostReplies.FileOf(command.Text("param")) == null
                    ? "false"
                    : "true"
                : HostReplies.Of(type) ?? "";
        }

        public byte[]? LoadFile(string path) => HostReplies.FileOf(path) is { } file ? File.ReadAllBytes(file) : null;
    }
}

/// <summary>The answers common to all hosts.</summary>
public static class HostReplies
{
    public static string? Of(string command) =>
        command switch
        {
            AndroidType.getPackageName => Stage.Current.Single<ClientSettings>().PackageId,
            AndroidType.GetVersionName => GlobalConst.VerClient,
            AndroidType.GetVersionCode => GlobalConst.VerClient.Replace(".", ""),
            AndroidType.GetDeviceLevel => "2",
            AndroidType.IS_DEBUG => "0",
            _ => null,
        };

    /// <summary>The file for "android/" plus a name, if it exists; paths outside that folder are refused.</summary>
    public static string? FileOf(string path)
    {
        var assets = Stage.Current.Host.AssetsFolder;
        var folder = Path.GetFullPath(Path.Combine(assets, "android")) + Path.DirectorySeparatorChar;
        var file = Path.GetFullPath(Path.Combine(assets, path));
        return !Path.IsPathRooted(path) && file.StartsWith(folder, StringComparison.Ordinal) && File.Exists(file) ? file : null;
    }
}
