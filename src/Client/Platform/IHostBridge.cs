namespace Lumora.Client.Platform;

/// <summary>The program around the game. What it cannot answer at once comes later, through <see cref="MainController.ReceiveJava"/>.</summary>
public interface IHostBridge
{
    /// <param name="json">{"type": the command, "param": a text or an object}</param>
    string Command(string json);

    /// <summary>A file that lies with the program, or none.</summary>
    byte[]? LoadFile(string path);
}

/// <summary>Which program that is. Whoever starts the game says so; without one, as in a bare test, the game answers itself.</summary>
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

/// <summary>What every host answers alike.</summary>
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

    /// <summary>The file behind "android/" and a name, if it is there; nothing outside that folder is.</summary>
    public static string? FileOf(string path)
    {
        var assets = Stage.Current.Host.AssetsFolder;
        var folder = Path.GetFullPath(Path.Combine(assets, "android")) + Path.DirectorySeparatorChar;
        var file = Path.GetFullPath(Path.Combine(assets, path));
        return !Path.IsPathRooted(path) && file.StartsWith(folder, StringComparison.Ordinal) && File.Exists(file) ? file : null;
    }
}
