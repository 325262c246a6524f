namespace Lumora.Desktop.Host;

/// <summary>Pages that only some deployments have; empty ones are told to the player as missing.</summary>
public sealed record HostSettings
{
    public string DownloadPage { get; init; } = "";
    public string MiniGamePage { get; init; } = "";
}
