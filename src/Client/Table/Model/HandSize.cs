namespace Lumora.Client.Table;

/// <summary>What the number of tiles in a hand tells.</summary>
static class HandSize
{
    /// <summary>
    /// The player has drawn or claimed a tile and has to discard. A hand that waits holds 13 tiles, less three for each meld, and so one more
    /// than full sets.
    /// </summary>
    public static bool HasExtraTile(int count) => count % 3 == 2;
}
