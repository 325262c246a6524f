using Lumora.TableServer;

namespace Lumora.Rounds;

/// <summary>
/// Lets players grow too rich for each room of a game type and sends them where the quick start does, into the highest room that admits
/// them. That must be the next one, and few may be too poor for it again at once.
/// </summary>
sealed class ClimbTrial
{
    /// <summary>Whoever is not too rich after so many rounds stays where he is.</summary>
    const int RoundsBelow = 8;

    const int RoundsAbove = 2;

    /// <summary>The highest share of risen players who may be too poor for the new room after their first rounds there.</summary>
    const double MostBack = 0.1;

    readonly int category;
    int risen,
        leaps,
        back;

    public ClimbTrial(int category, int players)
    {
        this.category = category;
        var rooms = CoinStay.RoomsOf(category);
        foreach (var room in rooms.Where(room => room.MaxCoins > 0))
            for (var seed = 1; seed <= players; seed++)
                Climb(rooms, room, seed);
    }

    public bool IsSmooth => leaps == 0 && back <= MostBack * risen;

    void Climb(List<CoinRoom> rooms, CoinRoom room, int seed)
    {
        var coins = CoinStay.Play(room, room.MaxCoins, RoundsBelow, seed)[^1].Coins;
        if (coins <= room.MaxCoins)
            return;
        risen++;
        var next = rooms.Last(higher => higher.Admits(coins));
        if (next.Level > room.Level + 1)
            leaps++;
        if (CoinStay.Play(next, coins, RoundsAbove, seed)[^1].Coins < next.MinCoins)
            back++;
    }

    public override string ToString() => $"{category, 4} {risen, 8} {leaps, 7} {100.0 * back / Math.Max(1, risen), 12:0} %";

    public const string Heading = "type    risen  leapt  back at once";
}
