namespace Lumora.Client.Framework;

/// <summary>Whether <see cref="DeviceLocation"/> knows where the player is.</summary>
public enum LocationStatus
{
    Stopped,
    Initialising,
    Running,
    Failed,
}
