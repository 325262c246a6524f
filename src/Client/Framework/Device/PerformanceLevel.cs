namespace Lumora.Client.Framework;

/// <summary>How much the game may ask of the device.</summary>
public enum PerformanceLevel
{
    Unknown = -1,
    Low,
    Middle,
    High,
}
