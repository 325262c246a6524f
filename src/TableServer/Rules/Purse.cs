namespace Lumora.TableServer.Rules;

/// <summary>Settles debts between seats as far as their coins go.</summary>
public static class Purse
{
    /// <summary>
    /// Clears all debts at once, so that each seat can pay with what it receives. Who cannot pay everything shares out all he has.
    /// </summary>
    /// <param name="held">Coins of each seat now.</param>
    /// <param name="atStart">Coins of each seat at the start of the round; nobody gains more than the greater of the two.</param>
    public static Settlement Settle(IReadOnlyList<CoinTransfer> debts, IReadOnlyList<long> held, IReadOnlyList<long>? atStart = null)
    {
        var seats = held.Count;
        long[] due = [.. debts.Select(debt => debt.From == debt.To ? 0 : debt.Amount)];
        var capped = new bool[seats];
        if (atStart is not null)
            while (CapGains(debts, due, [.. held.Zip(atStart, Math.Max)], capped)) { }

        var owed = new long[seats, seats];
        for (var i = 0; i < due.Length; i++)
            owed[debts[i].From, debts[i].To] += due[i];
        for (var seat = 0; seat < seats; seat++)
            CancelCircles(owed, [seat]);

        // Everybody begins by paying in full. Who cannot is cut down to what he has, which may leave the next one short.
        var paid = (long[,])owed.Clone();
        var broke = new bool[seats];
        while (CutPayers(owed, paid, held, broke)) { }

        // What stays unpaid between two seats belongs to their last debts.
        for (var i = due.Length - 1; i >= 0; i--)
        {
            var (from, to, _) = debts[i];
            var unpaid = Math.Min(due[i], owed[from, to] - paid[from, to]);
            due[i] -= unpaid;
            owed[from, to] -= unpaid;
        }
        return new(due, capped, broke);
    }

    /// <summary>Lowers what a seat gains too much, for all who pay it in proportion. False when nobody gains too much.</summary>
    static bool CapGains(IReadOnlyList<CoinTransfer> debts, long[] due, long[] most, bool[] capped)
    {
        var cut = false;
        for (var seat = 0; seat < most.Length; seat++)
        {
            long won = 0,
                lost = 0;
            for (var i = 0; i < due.Length; i++)
                if (debts[i].IsRefund)
                    continue;
                else if (debts[i].To == seat)
                    won += due[i];
                else if (debts[i].From == seat)
                    lost += due[i];
            if (won - lost <= most[seat])
                continue;
            cut = capped[seat] = true;
            for (var i = 0; i < due.Length; i++)
                if (debts[i].To == seat && !debts[i].IsRefund)
                    due[i] = (long)((Int128)due[i] * (most[seat] + lost) / won);
        }
        return cut;
    }

    /// <summary>Debts that run in a circle need no coins, such as those of two players who owe each other.</summary>
    /// <param name="path">Seats each of which owes the next one something.</param>
    static void CancelCircles(long[,] owed, int[] path)
    {
        for (var next = 0; next < owed.GetLength(0); next++)
        {
            if (owed[path[^1], next] == 0)
                continue;
            if (next != path[0])
            {
                if (!path.Contains(next))
                    CancelCircles(owed, [.. path, next]);
                continue;
            }
            var circle = path.Zip([.. path[1..], next]).ToArray();
            var least = circle.Min(debt => owed[debt.First, debt.Second]);
            foreach (var (from, to) in circle)
                owed[from, to] -= least;
        }
    }

    /// <summary>Cuts each payer to what he holds and really receives. False when all can pay what they are to pay.</summary>
    static bool CutPayers(long[,] owed, long[,] paid, IReadOnlyList<long> held, bool[] broke)
    {
        var cut = false;
        for (var from = 0; from < held.Count; from++)
        {
            long debt = 0,
                pays = 0,
                has = held[from];
            for (var other = 0; other < held.Count; other++)
            {
                debt += owed[from, other];
                pays += paid[from, other];
                has += paid[other, from];
            }
            if (pays <= has)
                continue;
            cut = broke[from] = true;
            // In proportion, and what does not divide goes to the first in turn order.
            for (var next = 1; next < held.Count; next++)
            {
                var to = (from + next) % held.Count;
                if (owed[from, to] == 0)
                    continue;
                paid[from, to] = (long)(((Int128)owed[from, to] * has + debt - 1) / debt);
                has -= paid[from, to];
                debt -= owed[from, to];
            }
        }
        return cut;
    }
}
