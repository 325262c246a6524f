using Lumora.TableServer;

namespace Lumora.Rounds;

/// <summary>A plain player's stay at one table of a coin room, against the server's robots.</summary>
static class CoinStay
{
    /// <summary>The rooms of a game type, lowest stakes first, without the one where nobody can lose.</summary>
    public static List<CoinRoom> RoomsOf(int category) =>
        [.. TrialTable.Catalogue.CoinRooms.Where(room => room.Category == category && !room.SureWin).OrderBy(room => room.Level)];

    /// <summary>Plays that many rounds, or fewer if the balance no longer suits the room. Returns the balance after each.</summary>
    public static List<long> Play(CoinRoom room, long start, int rounds, int seed)
    {
        var table = TrialTable.InCoinRoom(room, seed, start);
        var player = table.People.Single();
        var balances = new List<long>();
        while (balances.Count < rounds && room.Admits(table.Room.Held(player)))
        {
            if (balances.Count > 0)
                table.Agree();
            for (var round = table.BeginRound(); !round.IsOver; )
                table.Step();
            balances.Add(table.Room.Held(player));
        }
        return balances;
    }
}
