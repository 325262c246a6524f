namespace Lumora.Client.Economy;

/// <summary>Where the current period stands, seen from its draw.</summary>
public enum CarnivalEntranceShowState
{
    /// <summary>Not known yet.</summary>
    None,
    WaitForOpen,

    /// <summary>The draw is being held, and prize codes can be entered.</summary>
    Opening,
    End,
}
