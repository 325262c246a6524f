namespace Lumora.TableServer;

/// <summary>One player's part in a finished round.</summary>
/// <param name="Change">Coins, beans or points won or lost in it.</param>
/// <param name="Multiple">The value of the best win, 0 without one.</param>
/// <param name="Fan">The id of that win's main pattern.</param>
/// <param name="Ghosts">The tile kinds that were wild for that win.</param>
/// <param name="Hand">The winning hand as JSON: {"handCardList":[...],"fuuroList":[...]}.</param>
public sealed record PlayedSeat(
    long Uid,
    long Change,
    bool Won,
    int Multiple = 0,
    int Fan = 0,
    IReadOnlyList<int>? Ghosts = null,
    int WinTile = 0,
    string Hand = ""
)
{
    /// <summary>A <c>Game_Coin_Record</c> with only the score journal as this player saw it; coin rooms only.</summary>
    public byte[] Journal { get; init; } = [];
}
