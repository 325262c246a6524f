using Lumora.TableServer;
using Lumora.TableServer.Accounts;

namespace Lumora.Rounds;

/// <summary>A plain player's stay at one table of a coin room, against the server's robots.</summary>
static class CoinStay
{
    /// <summary>The rooms of a game type, lowest stakes first, without the one where nobody can lose.</summary>
    public static List<CoinRoom> RoomsOf(int category) =>
        [.. TrialTable.Catalogue.CoinRooms.Where(room => room.Category == category && !room.SureWin).OrderBy(room => room.Level)];

    /// <summary>What a player owns when he first enters the room: a new account's balance, or too much for the room below.</summary>
    public static long Arrival(CoinRoom room) =>
        RoomsOf(room.Category).Find(lower => lower.Level == room.Level - 1) is { } below ? below.MaxCoins + 1
        : room.Currency == Currency.Bean ? AccountStore.StartBeans
        : AccountStore.StartCoins;

    /// <summary>Plays that many rounds, or fewer if the balance no longer suits the room. Returns what he owns after each.</summary>
    public static List<(long Coins, bool Won)> Play(CoinRoom room, long start, int rounds, int seed)
    {
        var table = TrialTable.InCoinRoom(room, seed, start);
        var player = table.People.Single();
        var played = new List<(long Coins, bool Won)>();
        while (played.Count < rounds && room.Admits(table.Room.Held(player)))
        {
            if (played.Count > 0)
                table.Agree();
            var round = table.BeginRound();
            while (!round.IsOver)
                table.Step();
            played.Add((table.Room.Held(player), round.WinningSeats.Any(seat => seat.Player == player)));
        }
        return played;
    }
}
