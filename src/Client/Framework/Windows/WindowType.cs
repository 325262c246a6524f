namespace Lumora.Client.Framework;

/// <summary>How a window and the others that are open get along.</summary>
public static class WindowType
{
    /// <summary>It closes the others when it opens.</summary>
    public const int ClosesOthers = 1;

    /// <summary>It is not closed by such a window.</summary>
    public const int StaysOpen = 2;
}
