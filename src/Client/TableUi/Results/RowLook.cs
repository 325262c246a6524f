namespace Lumora.Client.TableUi;

/// <summary>How a result window draws one player's row. Each window chooses it by the player's outcome.</summary>
/// <param name="Background">The row's sprite.</param>
/// <param name="Font">The sprite digits of the amount.</param>
/// <param name="Amount">The coins won or lost, with their sign.</param>
/// <param name="Multiple">Such as 赢12倍; empty for none.</param>
public sealed record RowLook(string Background, string Font, string Amount, string Multiple)
{
    public required Colour NameColour { get; init; }
    public required Colour SeatColour { get; init; }

    /// <summary>The colour of the multiple, the won tiles' caption and the bonus.</summary>
    public required Colour AccentColour { get; init; }
    public required string Arrow { get; init; }

    /// <summary>The player's horses; Won is null for one that is shown as a miss.</summary>
    public required IReadOnlyList<(int Cid, bool? Won)> Horses { get; init; }
}
