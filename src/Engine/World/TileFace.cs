namespace Lumora.Engine.World;

/// <summary>
/// Which picture of the tile atlas a card number shows. Numbers: 1-9 characters, 11-19 dots, 21-29 bamboo,
/// 31-37 winds and dragons, 41-48 flowers and seasons. Anything else is a tile without a picture.
/// </summary>
public static class TileFace
{
    public const int Columns = 8,
        Rows = 6;
    public const int Blank = 42;

    /// <summary>The size in which all faces are drawn.</summary>
    public const float PictureWidth = 90,
        PictureHeight = 120;

    /// <summary>The backs of all skins fill the rest of the atlas.</summary>
    public static int Back(TileSkin skin) => Blank + 1 + (int)skin;

    /// <summary>The numbers that have a picture, in the order of the atlas.</summary>
    public static readonly int[] Cards =
    [
        .. Enumerable.Range(1, 9),
        .. Enumerable.Range(11, 9),
        .. Enumerable.Range(21, 9),
        .. Enumerable.Range(31, 7),
        .. Enumerable.Range(41, 8),
    ];

    public static int Cell(int card)
    {
        int cell = Array.BinarySearch(Cards, card);
        return cell < 0 ? Blank : cell;
    }
}
