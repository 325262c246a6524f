namespace Protocol;

/// <summary>What is wild; the numbers are those of the room option "openGhostType".</summary>
public enum WildRule
{
    None = 1,
    White = 2,
    Next = 3,
    NextTwo = 4,
    Flowers = 5,
    Red = 6,
}
