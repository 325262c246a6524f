namespace Lumora.Client.Table;

/// <summary>How many tiles a hand holds, and what that tells.</summary>
static class HandSize
{
    /// <summary>The tiles that each player is dealt; the dealer gets one more.</summary>
    public const int Dealt = 13;

    /// <summary>
    /// The player has drawn or claimed a tile and has to discard. A hand that waits holds 13 tiles, less three for each meld, and so one more
    /// than full sets.
    /// </summary>
    public static bool HasExtraTile(int count) => count % 3 == 2;
}
