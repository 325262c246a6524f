using Lumora.Client.Framework;

namespace Lumora.Desktop.Host;

/// <summary>The desktop host's entries of settings.json. A page left empty is reported to the player as unavailable.</summary>
public sealed record HostSettings
{
    [WebAddress]
    public string DownloadPage { get; init; } = "";

    /// <summary>
    /// 0: low quality and about 30 frames a second, 1: at least 45, 2: at least 60. Unset: 2, or 1 without a graphics card, with which it
    /// is about 30 at every level.
    /// </summary>
    [System.ComponentModel.DataAnnotations.Range(0, 2, ErrorMessage = "must be 0, 1 or 2")]
    public int? DeviceLevel { get; init; }

    /// <summary>"latitude,longitude" in WGS-84 degrees, offered in the location panel. The player still has to agree there.</summary>
    [Position]
    public string Location { get; init; } = "";

    /// <summary>The only place where friends reach this computer once the player lets them in. Empty: by all its networks.</summary>
    [NetworkPlace]
    public string NetworkAddress { get; init; } = "";
}
