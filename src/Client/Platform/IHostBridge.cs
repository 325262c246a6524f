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
        public string Command(string json) => HostReplies.Of((string?)JsonNode.Parse(json)?["type"] ?? "") ?? "";
        public byte[]? LoadFile(string path) => null;
    }
}

/// <summary>What every host answers alike.</summary>
public static class HostReplies
{
    public static string? Of(string command) => command switch
    {
        AndroidType.getPackageName => Stage.Current.Single<ClientSettings>().PackageId,
        AndroidType.GetVersionName => GlobalConst.VerClient,
        AndroidType.GetVersionCode => GlobalConst.VerClient.Replace(".", ""),
        AndroidType.GetDeviceLevel => "2",
        AndroidType.IS_DEBUG => "0",
        _ => null,
    };
}
