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

    /// <summary>The backs of all skins fill the rest of the atlas.</summary>
    public static int Back(TileSkin skin) => Blank + 1 + (int)skin;

    /// <summary>The numbers that have a picture, in the order of the atlas.</summary>
    public static readonly int[] Cards =
    [
        1,
        2,
        3,
        4,
        5,
        6,
        7,
        8,
        9,
        11,
        12,
        13,
        14,
        15,
        16,
        17,
        18,
        19,
        21,
        22,
        23,
        24,
        25,
        26,
        27,
        28,
        29,
        31,
        32,
        33,
        34,
        35,
        36,
        37,
        41,
        42,
        43,
        44,
        45,
        46,
        47,
        48,
    ];

    public static int Cell(int card)
    {
        int cell = Array.BinarySearch(Cards, card);
        return cell < 0 ? Blank : cell;
    }
}
