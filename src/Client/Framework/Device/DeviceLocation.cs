namespace Lumora.Client.Framework;

/// <summary>The machine's own location service. A desktop has none: the host answers where the player is.</summary>
public sealed class DeviceLocation : Singleton<DeviceLocation>
{
    bool started;

    public bool EnabledByUser { get; set; }
    public LocationStatus Status =>
        !started ? LocationStatus.Stopped
        : !EnabledByUser ? LocationStatus.Failed
        : LastFix == null ? LocationStatus.Initialising
        : LocationStatus.Running;

    /// <summary>Where the host says the player is; null until it has said so.</summary>
    public LocationFix? LastFix { get; set; }

    /// <summary>The accuracy and the distance between two reports, in metres, are for a phone's service.</summary>
    public void Start(float accuracy, float distance) => started = true;

    public void Stop() => started = false;
}
