namespace Lumora.Client.Platform;

/// <summary>The answers common to all hosts.</summary>
public static class HostReplies
{
    public static string? Of(string command) =>
        command switch
        {
            AndroidType.getPackageName => Stage.Current.Single<ClientSettings>().PackageId,
            AndroidType.GetVersionName => GlobalConst.VerClient,
            AndroidType.GetVersionCode => GlobalConst.VerClient.Replace(".", ""),
            AndroidType.GetDeviceLevel => DeviceLevel.High.ToString("D"),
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
