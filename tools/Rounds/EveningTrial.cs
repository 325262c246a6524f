using Lumora.TableServer;

namespace Lumora.Rounds;

/// <summary>
/// Sends plain players who have just risen into a room to spend an evening there: how many never win, what a round brings them, and how
/// many can't afford the room any more.
/// </summary>
sealed class EveningTrial
{
    const int Rounds = 10;

    readonly CoinRoom room;
    readonly int players;
    int winless,
        poor,
        rounds,
        wins;
    long gained;

    public EveningTrial(CoinRoom room, int players)
    {
        (this.room, this.players) = (room, players);
        var start = CoinStay.Arrival(room);
        for (var seed = 1; seed <= players; seed++)
        {
            var evening = CoinStay.Play(room, start, Rounds, seed);
            rounds += evening.Count;
            wins += evening.Count(round => round.Won);
            winless += evening.Exists(round => round.Won) ? 0 : 1;
            poor += evening[^1].Coins < room.MinCoins ? 1 : 0;
            gained += evening[^1].Coins - start;
        }
    }

    public override string ToString() =>
        $"{room.Category, 4} {room.Level, 5} {rounds, 7} {Percent(wins, rounds)} {Percent(winless, players)} "
        + $"{gained / rounds, 12:#,0} {Percent(poor, players)}";

    static string Percent(int some, int all) => $"{100.0 * some / all, 7:0.0} %";

    public const string Heading = "type level  rounds       won   winless      a round  too poor";
}
