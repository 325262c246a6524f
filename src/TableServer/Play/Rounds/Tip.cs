namespace Lumora.TableServer.Play;

/// <summary>The numbers by which the client finds a tip's text.</summary>
enum Tip
{
    DrawnWinsOnly = 1,

    /// <summary>A win without any pattern must be drawn, or in some games does not count at all.</summary>
    ChickenDrawnOnly = 2,
    PassedAWin = 4,
    NoRobbing = 5,
    WinCapped = 6,
    RobbedKongHasNoHorses = 7,
    LoneWildWaitsForWild = 9,
    WildIsAKong = 10,
    WildIsNobodys = 11,
    ValueTooLow = 12,

    /// <summary>The level's goals are not reached yet, and a win would end the attempt.</summary>
    GoalsMissing = 13,
}
