namespace Lumora.Client.Table;

/// <summary>Whether a player has run out of coins in a Sichuan round.</summary>
public enum BrokenStatus
{
    NORMAL = 1,

    /// <summary>He still has time to recharge.</summary>
    BROKEN_TIME = 2,

    /// <summary>He is out of the round.</summary>
    BROKEN = 3,
}
