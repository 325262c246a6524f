namespace Lumora.Client.Helpers;

/// <summary>How a table is played at.</summary>
public enum HomeType
{
    None = 0,
    GoldGame = 1,
    FriendGame = 2,
    REPLAY = 4,

    /// <summary>Looking on at a match.</summary>
    OB = 5,
    Level = 6,
}
