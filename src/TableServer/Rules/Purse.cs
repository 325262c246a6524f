namespace Lumora.TableServer.Rules;

/// <summary>An actual coin payment between two seats.</summary>
public readonly record struct CoinTransfer(int From, int To, long Amount);

/// <summary>The outcome of a settlement: the change for each seat, whose win was capped and who went bankrupt.</summary>
public sealed record Settlement(long[] Change, IReadOnlyList<CoinTransfer> Transfers, bool[] WinCapped, bool[] Broke);

/// <summary>Converts multiples to coins, capping each win by the winner's stake and each loss by the loser's balance.</summary>
public static class Purse
{
    /// <param name="debts">What each seat should pay.</param>
    /// <param name="held">Coins of each seat now.</param>
    /// <param name="atStart">Coins of each seat at the start of the round; a win brings at most the greater of the two.</param>
    public static Settlement Settle(IEnumerable<CoinTransfer> debts, IReadOnlyList<long> held, IReadOnlyList<long>? atStart = null)
    {
        var seats = held.Count;
        var owed = new long[seats, seats];
        foreach (var (from, to, amount) in debts)
            if (from != to)
                owed[from, to] += amount;

        // Mutual debts are netted first.
        for (var a = 0; a < seats; a++)
        for (var b = a + 1; b < seats; b++)
        {
            var both = Math.Min(owed[a, b], owed[b, a]);
            owed[a, b] -= both;
            owed[b, a] -= both;
        }

        var winCapped = new bool[seats];
        var broke = new bool[seats];
        for (var to = 0; to < seats && atStart is not null; to++)
        {
            var income = Sum(from => owed[from, to]);
            var most = Math.Max(held[to], atStart[to]);
            if (income <= most)
                continue;
            winCapped[to] = true;
            for (var from = 0; from < seats; from++)
                owed[from, to] = Part(owed[from, to], most, income);
        }
        for (var from = 0; from < seats; from++)
        {
            var debt = Sum(to => owed[from, to]);
            if (debt <= held[from])
                continue;
            broke[from] = true;
            var rest = held[from];
            var first = -1;
            for (var next = 1; next < seats; next++)
            {
                var to = (from + next) % seats;
                if (owed[from, to] == 0)
                    continue;
                if (first < 0)
                    first = to;
                owed[from, to] = Part(owed[from, to], held[from], debt);
                rest -= owed[from, to];
            }
            owed[from, first] += rest;
        }

        var change = new long[seats];
        var moved = new List<CoinTransfer>();
        for (var from = 0; from < seats; from++)
        for (var to = 0; to < seats; to++)
        {
            if (owed[from, to] == 0)
                continue;
            change[from] -= owed[from, to];
            change[to] += owed[from, to];
            moved.Add(new(from, to, owed[from, to]));
        }
        return new(change, moved, winCapped, broke);

        long Sum(Func<int, long> amount)
        {
            long sum = 0;
            for (var seat = 0; seat < seats; seat++)
                sum += amount(seat);
            return sum;
        }

        static long Part(long amount, long most, long whole) => (long)((Int128)amount * most / whole);
    }
}
