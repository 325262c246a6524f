namespace Lumora.Client.Helpers;

/// <summary>A seat as the local player sees it.</summary>
public enum Direction
{
    Unknown,
    Front,
    Right,
    Top,
    Left,
}
