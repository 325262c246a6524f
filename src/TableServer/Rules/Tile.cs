using System.Numerics;

namespace Lumora.TableServer.Rules;

/// <summary>
/// Tiles by number. A kind (Cid) is 1-9 characters, 11-19 dots, 21-29 bamboo, 31-34 winds, 35 red, 36 green, 37 white,
/// 41-48 flowers; a physical tile (Sid) is one copy of a kind. Sets of kinds are bit masks with bit Cid.
/// </summary>
public static class Tile
{
    public const int East = 31,
        South = 32,
        West = 33,
        North = 34,
        Red = 35,
        Green = 36,
        White = 37,
        FirstFlower = 41;

    /// <summary>The length of an array indexed by kind.</summary>
    public const int Kinds = 49;

    public const ulong Characters = 0x3FEUL,
        Dots = Characters << 10,
        Bamboo = Characters << 20;
    public const ulong Winds = 0xFUL << 31,
        Dragons = 0x7UL << 35,
        Honours = Winds | Dragons,
        Flowers = 0xFFUL << 41;
    public const ulong Suited = Characters | Dots | Bamboo;
    public const ulong Ends = (1UL << 1 | 1UL << 9) * (1 | 1UL << 10 | 1UL << 20);
    public const ulong Orphans = Ends | Honours;

    /// <summary>The kinds of each suit by its number, see <see cref="SuitOf"/>; 0 stands for no suit.</summary>
    public static readonly ulong[] Suits = [0, Characters, Dots, Bamboo];

    public static ulong Bit(int cid) => 1UL << cid;

    /// <summary>The three kinds of a chow.</summary>
    public static ulong Chow(int lowest) => 7UL << lowest;

    public static bool IsIn(int cid, ulong kinds) => (kinds >> cid & 1) != 0;

    /// <summary>1 characters, 2 dots, 3 bamboo, 4 winds and dragons, 5 flowers.</summary>
    public static int SuitOf(int cid) => cid / 10 + 1;

    public static int RankOf(int cid) => cid % 10;

    public static bool IsSuited(int cid) => cid < 30;

    /// <summary>The kinds of a mask, lowest first.</summary>
    public static IEnumerable<int> Each(ulong kinds)
    {
        for (; kinds != 0; kinds &= kinds - 1)
            yield return BitOperations.TrailingZeroCount(kinds);
    }

    /// <summary>The mask of these ranks (1-9) in all three suits.</summary>
    public static ulong Ranks(params ReadOnlySpan<int> ranks)
    {
        ulong one = 0;
        foreach (var rank in ranks)
            one |= 1UL << rank;
        return one | one << 10 | one << 20;
    }
}
