using Lumora.TableServer;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;

namespace Lumora.Rounds;

/// <summary>
/// Sends new players into the lowest room of a game type, each with the balance of a new account, against the server's robots. Few may
/// lose everything before they have learnt the game.
/// </summary>
sealed class BeginnerTrial
{
    const int FirstRounds = 30;

    /// <summary>The highest share of players who may be broke after their first rounds.</summary>
    const double MostBroke = 0.1;

    static readonly RoomCatalogue catalogue = new(Configurations.Read(new ServerOptions().Assets));

    readonly CoinRoom room;
    readonly List<long> results = [];
    int players,
        broke;

    BeginnerTrial(CoinRoom room) => this.room = room;

    public bool IsFair => broke <= MostBroke * players;

    static CoinRoom? LowestRoom(int category) =>
        catalogue.CoinRooms.Where(room => room.Category == category && !room.SureWin).MinBy(room => room.Level);

    public static bool HasRoom(int category) => LowestRoom(category) is not null;

    public static BeginnerTrial Play(int category, int players)
    {
        var trial = new BeginnerTrial(LowestRoom(category)!);
        for (var seed = 1; seed <= players; seed++)
            trial.PlayOne(seed);
        return trial;
    }

    /// <summary>One player's first rounds. He leaves earlier when he has become too poor for the room, or too rich.</summary>
    void PlayOne(int seed)
    {
        const long uid = 178_360;
        var loop = new TrialLoop();
        var bank = new Purses(room.Currency == Currency.Bean ? AccountStore.StartBeans : AccountStore.StartCoins);
        var beginner = new Beginner(uid, loop);
        var tables = new Tables(loop, bank, catalogue, asked => asked == uid ? beginner : null, null, new Random(seed));
        var table = tables.Open(new CoinTable(tables, 100_000, room));
        var (rounds, held, plays) = (0, bank.Balance(uid, room.Currency), true);
        beginner.Tables = tables;
        beginner.RoundEnded += () =>
        {
            var now = bank.Balance(uid, room.Currency);
            results.Add(now - held);
            held = now;
            plays = ++rounds < FirstRounds && room.Admits(held);
            if (plays)
                table.Confirm(table.Find(uid)!);
        };
        table.Join(bank.Persona(uid));
        while (plays)
            if (!loop.Step())
                throw new BrokenRule($"type {room.Category}, player {seed}: the table stands still after {rounds} rounds");
        players++;
        if (held < room.MinCoins)
            broke++;
    }

    public override string ToString() =>
        $"{room.Category, 4} {players, 8} {results.Count, 7} {results.Average(), 12:#,0} {results.Min(), 13:#,0} {100.0 * broke / players, 6:0} %";

    public const string Heading = "type  players  rounds   on average   worst round   broke";

    /// <summary>Balances that are kept for one trial; everybody begins with the same.</summary>
    sealed class Purses(long start) : IBank
    {
        readonly Dictionary<long, long> balances = [];

        public Persona Persona(long uid) => new(uid, $"P{uid}", $"face-{uid % 12}", 1, uid < 178_359);

        public long Balance(long uid, Currency currency) => balances.GetValueOrDefault(uid, start);

        public void Settle(Currency currency, IReadOnlyDictionary<long, long> changes, string reason)
        {
            foreach (var (uid, change) in changes)
                balances[uid] = Balance(uid, currency) + change;
        }
    }
}
