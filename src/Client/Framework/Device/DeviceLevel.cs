namespace Lumora.Client.Framework;

/// <summary>How fast the device is, as its host says.</summary>
public enum DeviceLevel
{
    Unknown = -1,
    Low,
    Middle,
    High,
}
