using System.Numerics;
using static Protocol.YakuType;

namespace Lumora.TableServer.Rules;

/// <summary>Scores a hand as seven pairs.</summary>
sealed partial class CrazyScorer
{
    /// <summary>Reads the hand as seven pairs. Wild tiles complete singles; a wild pair can be any kind that is not held four times.</summary>
    void ReadPairs(Hand hand, ulong usable)
    {
        ulong pairs = 0,
            fours = 0;
        var spare = hand.Wild;
        for (var left = hand.Concealed; left != 0; left &= left - 1)
        {
            var cid = BitOperations.TrailingZeroCount(left);
            spare -= hand.Counts[cid] & 1;
            if (hand.Counts[cid] >= 3)
                fours |= Tile.Bit(cid);
            else
                pairs |= Tile.Bit(cid);
        }
        AddPairs(pairs, fours, spare / 2, usable);
    }

    bool AddPairs(ulong pairs, ulong fours, int spare, ulong usable)
    {
        if (spare == 0)
            return ConsiderPairs(pairs | fours, BitOperations.PopCount(fours));
        // Ascending order, each kind at most twice, so that no combination is tried twice.
        for (var left = usable & ~fours; left != 0; left &= left - 1)
        {
            var cid = BitOperations.TrailingZeroCount(left);
            var here = Tile.Bit(cid);
            var enough =
                (pairs & here) != 0
                    ? AddPairs(pairs & ~here, fours | here, spare - 1, usable & ~(here - 1))
                    : AddPairs(pairs | here, fours, spare - 1, usable & ~(here - 1));
            if (enough)
                return true;
        }
        return false;
    }

    bool ConsiderPairs(ulong tiles, int fours)
    {
        patterns = given;
        equalChows = 0;
        equalInTwoSuits = 0;
        Add(
            fours switch
            {
                0 => XueLiuSevenPairs,
                1 => XueLiuDragonSeven,
                2 => XL_DoubleDragon,
                _ => XL_ThreeDragon,
            }
        );
        if ((tiles & ~Generals) == 0)
            Add(JiangQiDui);
        if (tiles == Tile.Honours)
            Add(CZ_QiXingLanYue);
        var lowest = BitOperations.TrailingZeroCount(tiles);
        if (tiles == 127UL << lowest && Tile.IsSuited(lowest))
            Add(CZ_lianqidui);
        FindTiles(tiles);
        return Keep(patterns, 0);
    }
}
