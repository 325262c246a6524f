namespace Lumora.Client.Platform;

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
