namespace Lumora.Client.Framework;

public enum LocationStatus
{
    Stopped,
    Initialising,
    Running,
    Failed,
}

/// <summary>The machine's own location service. A desktop has none: the host answers where the player is.</summary>
public sealed class DeviceLocation : Singleton<DeviceLocation>
{
    public bool EnabledByUser { get; set; }
    public LocationStatus Status { get; private set; }

    public void Start(float accuracy, float distance) => Status = EnabledByUser ? LocationStatus.Running : LocationStatus.Failed;

    public void Stop() => Status = LocationStatus.Stopped;
}
