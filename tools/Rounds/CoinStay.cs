using Lumora.TableServer;
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;

namespace Lumora.Rounds;

/// <summary>A plain player's stay at one table of a coin room, against the server's robots.</summary>
static class CoinStay
{
    const long Uid = 178_360;

    public static readonly RoomCatalogue Catalogue = new(Configurations.Read(new ServerOptions().Assets));

    /// <summary>The rooms of a game type, lowest stakes first, without the one where nobody can lose.</summary>
    public static List<CoinRoom> RoomsOf(int category) =>
        [.. Catalogue.CoinRooms.Where(room => room.Category == category && !room.SureWin).OrderBy(room => room.Level)];

    /// <summary>Plays that many rounds, or fewer if the balance no longer suits the room. Returns the balance after each.</summary>
    public static List<long> Play(CoinRoom room, long start, int rounds, int seed)
    {
        var loop = new TrialLoop();
        var bank = new Purses(start);
        var player = new Beginner(Uid, loop);
        var tables = new Tables(loop, bank, Catalogue, asked => asked == Uid ? player : null, null, new Random(seed));
        var table = tables.Open(new CoinTable(tables, 100_000, room));
        var (balances, plays) = (new List<long>(), true);
        player.Tables = tables;
        player.RoundEnded += () =>
        {
            balances.Add(bank.Balance(Uid, room.Currency));
            plays = balances.Count < rounds && room.Admits(balances[^1]);
            if (plays)
                table.Confirm(table.Find(Uid)!);
        };
        table.Join(bank.Persona(Uid));
        while (plays)
            if (!loop.Step())
                throw new BrokenRule($"room {room.ServerId}, player {seed}: the table stands still after {balances.Count} rounds");
        return balances;
    }

    /// <summary>Balances that are kept for one stay; everybody begins with the same.</summary>
    sealed class Purses(long start) : IBank
    {
        readonly Dictionary<long, long> balances = [];

        public Persona Persona(long uid) => new(uid, $"P{uid}", $"face-{uid % 12}", 1, uid < AccountStore.FirstPerson);

        public long Balance(long uid, Currency currency) => balances.GetValueOrDefault(uid, start);

        public void Settle(Currency currency, IReadOnlyDictionary<long, long> changes, string reason)
        {
            foreach (var (uid, change) in changes)
                balances[uid] = Balance(uid, currency) + change;
        }
    }
}
