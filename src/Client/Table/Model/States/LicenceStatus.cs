namespace Lumora.Client.Table;

/// <summary>How far a turn is: whether others are still asked for claims, or its owner acts.</summary>
public enum LicenceStatus
{
    UnInit = 1,
    Polling = 2,
    Doing = 3,
    End = 4,
}
