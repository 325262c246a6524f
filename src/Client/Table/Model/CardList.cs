namespace Lumora.Client.Table;

/// <summary>A player's best hand, as the statistics hold it in JSON.</summary>
public sealed class CardList
{
    /// <summary>Tiles by kind.</summary>
    public int[]? handCardList;

    /// <summary>Melds as pairs of <see cref="FuuroType"/> (0 to skip) and first tile.</summary>
    public int[]? fuuroList;
}
