namespace Lumora.Client.Economy;

/// <summary>The server's state of a timed reward. A completed one can be claimed at any time of day.</summary>
public enum TimedOnlineRewardState
{
    NotComplete,
    Completed,
    Claimed,
}
