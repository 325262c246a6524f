/*
 * Counts a few features of the hand, then tests them against fixed thresholds from top to bottom
 * and returns the id of the first that is met. The order of the tests therefore settles which
 * pattern wins when several fit.
 */
using Lumora.TableServer.Rules;

namespace Lumora.TableServer.Play;

/// <summary>Suggests the high-value pattern that a dealt hand is closest to, by its id in "card_helper".</summary>
static class Advice
{
    const int None = 0,
        Pongs = 1,
        OneSuit = 2,
        SevenPairs = 3,
        AllHonours = 4,
        Dragons = 5,
        Winds = 6,
        Ends = 7,
        Orphans = 8,
        Dragon = 9,
        ConcealedPongs = 10;

    public static int For(IReadOnlyList<int> hand)
    {
        int Of(ulong kinds) => hand.Count(cid => Tile.IsIn(cid, kinds));
        // Counts kinds, not tiles, so four equal tiles make one pair here, not two.
        int Pairs(ulong kinds) => hand.Where(cid => Tile.IsIn(cid, kinds)).GroupBy(cid => cid).Count(group => group.Count() >= 2);
        var pongs = hand.GroupBy(cid => cid).Count(group => group.Count() >= 3);
        var row = Tile.Suits[1..].Max(suit => hand.Where(cid => Tile.IsIn(cid, suit)).Distinct().Count());

        if (hand.Where(cid => Tile.IsIn(cid, Tile.Orphans)).Distinct().Count() >= 9)
            return Orphans;
        if (Of(Tile.Honours) >= 8)
            return AllHonours;
        if (Pairs(Tile.Dragons) >= 2)
            return Dragons;
        if (Pairs(Tile.Winds) >= 3)
            return Winds;
        if (row >= 7)
            return Dragon;
        if (Tile.Suits[1..].Max(Of) >= 8)
            return OneSuit;
        if (Of(Tile.Orphans) >= 9)
            return Ends;
        if (pongs >= 2)
            return ConcealedPongs;
        if (Pairs(ulong.MaxValue) >= 5)
            return SevenPairs;
        // Exactly four pairs are left for this case: five or more have returned above, as have
        // hands with two triplets.
        return Pairs(ulong.MaxValue) >= 4 ? Pongs : None;
    }
}
