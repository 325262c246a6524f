using Lumora.TableServer;

namespace Lumora.Rounds;

/// <summary>
/// Sends new players into the lowest room of a game type, each with the balance of a new account. Few may lose everything before they
/// have learnt the game.
/// </summary>
sealed class BeginnerTrial
{
    const int FirstRounds = 30;

    /// <summary>The highest share of players who may be broke after their first rounds.</summary>
    const double MostBroke = 0.1;

    readonly CoinRoom room;
    readonly List<long> results = [];
    readonly int players;
    int broke;

    public BeginnerTrial(int category, int players)
    {
        (room, this.players) = (CoinStay.RoomsOf(category)[0], players);
        for (var seed = 1; seed <= players; seed++)
            PlayOne(seed);
    }

    public bool IsFair => broke <= MostBroke * players;

    /// <summary>One player's first rounds. He leaves earlier when he has become too poor for the room, or too rich.</summary>
    void PlayOne(int seed)
    {
        var start = CoinStay.Arrival(room);
        var balances = CoinStay.Play(room, start, FirstRounds, seed).ConvertAll(round => round.Coins);
        results.AddRange(balances.Select((now, i) => now - (i == 0 ? start : balances[i - 1])));
        if (balances[^1] < room.MinCoins)
            broke++;
    }

    public override string ToString() =>
        $"{room.Category, 4} {players, 8} {results.Count, 7} {results.Average(), 12:#,0} {results.Min(), 13:#,0} {100.0 * broke / players, 6:0} %";

    public const string Heading = "type  players  rounds   on average   worst round   broke";
}
