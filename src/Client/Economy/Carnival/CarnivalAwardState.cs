namespace Lumora.Client.Economy;

/// <summary>How far the winner has come with a prize.</summary>
public enum CarnivalAwardState
{
    AWARD_STATUS_NONE,

    /// <summary>Drawn, but its winner has not entered his prize code yet.</summary>
    AWARD_STATUS_OPEN,

    // Either of these can be claimed.
    AWARD_STATUS_CHECK,
    AWARD_STATUS_READY,

    /// <summary>Claimed.</summary>
    AWARD_STATUS_GOT,
    AWARD_STATUS_EXPIRE,
}
