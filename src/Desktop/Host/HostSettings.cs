using Lumora.Client.Framework;

namespace Lumora.Desktop.Host;

/// <summary>The desktop host's entries of settings.json. Pages that are left empty are told to the player as missing.</summary>
public sealed record HostSettings
{
    [WebAddress]
    public string DownloadPage { get; init; } = "";

    [WebAddress]
    public string MiniGamePage { get; init; } = "";
}
