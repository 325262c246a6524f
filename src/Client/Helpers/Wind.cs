namespace Lumora.Client.Helpers;

/// <summary>A seat by its wind, which the server deals out.</summary>
public enum Wind
{
    Unknown,
    East,
    South,
    West,
    North,
}
