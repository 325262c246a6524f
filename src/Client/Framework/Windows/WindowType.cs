namespace Lumora.Client.Framework;

/// <summary>How a window and the others that are open get along.</summary>
public enum WindowType
{
    Default,

    /// <summary>It closes the others when it opens.</summary>
    ClosesOthers,

    /// <summary>It is not closed by such a window.</summary>
    StaysOpen,

    /// <summary>Like <see cref="Default"/>; only code patches tell it apart.</summary>
    Reward,
}
