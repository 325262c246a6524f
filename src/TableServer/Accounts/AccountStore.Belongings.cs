namespace Lumora.TableServer.Accounts;

/// <summary>What players own: balances, with a ledger of their changes, and items.</summary>
public sealed partial class AccountStore
{
    public long Balance(long uid, Currency currency) => database.Number($"SELECT {Column(currency)} FROM accounts WHERE uid = $1", uid);

    /// <summary>Moves the stakes of the tables: what is lost there was not spent.</summary>
    void IBank.Settle(Currency currency, IReadOnlyDictionary<long, long> changes, string reason) =>
        InTransaction(() => Book(currency, changes, reason));

    /// <summary>Raised within the transaction when a player has spent something, other than at a table.</summary>
    internal event Action<long, Currency, long>? Spent;

    /// <summary>Changes balances outside the tables and notes each change in the ledger; nothing goes below zero.</summary>
    public void Settle(Currency currency, IReadOnlyDictionary<long, long> changes, string reason)
    {
        Book(currency, changes, reason);
        foreach (var (uid, change) in changes)
            if (change < 0)
                Spent?.Invoke(uid, currency, -change);
    }

    void Book(Currency currency, IReadOnlyDictionary<long, long> changes, string reason)
    {
        var column = Column(currency);
        foreach (var (uid, change) in changes)
        {
            if (change == 0)
                continue;
            var before = Balance(uid, currency);
            var after = Math.Max(0, before + change);
            database.Run($"UPDATE accounts SET {column} = $2 WHERE uid = $1", uid, after);
            if (uid >= FirstPerson)
                database.Run(
                    "INSERT INTO ledger (time, uid, currency, change, balance, reason) VALUES ($1, $2, $3, $4, $5, $6)",
                    loop.Now,
                    uid,
                    (int)currency,
                    after - before,
                    after,
                    reason
                );
        }
    }

    /// <summary>Every change of a player's balances, oldest first.</summary>
    public List<(string Reason, long Change)> Ledger(long uid) =>
        database.All("SELECT reason, change FROM ledger WHERE uid = $1 ORDER BY id", row => (row.GetString(0), row.GetInt64(1)), uid);

    static string Column(Currency currency) =>
        currency switch
        {
            Currency.Coin => "coin",
            Currency.Bean => "bean",
            Currency.Diamond => "diamond",
            Currency.Ticket => "ticket",
            _ => throw new ArgumentOutOfRangeException(nameof(currency), currency, null),
        };

    public IReadOnlyDictionary<int, long> Items(long uid) =>
        database
            .All("SELECT item, count FROM items WHERE uid = $1", row => (Item: row.GetInt32(0), Count: row.GetInt64(1)), uid)
            .ToDictionary(row => row.Item, row => row.Count);

    public long Item(long uid, int item) => database.Number("SELECT count FROM items WHERE uid = $1 AND item = $2", uid, item);

    public void SetItem(long uid, int item, long count) =>
        database.Run("INSERT INTO items VALUES ($1, $2, $3) ON CONFLICT (uid, item) DO UPDATE SET count = $3", uid, item, count);

    /// <summary>Gives or takes items; refuses to take more than there are.</summary>
    public bool ChangeItem(long uid, int item, long change)
    {
        var count = Item(uid, item) + change;
        if (count < 0)
            return false;
        SetItem(uid, item, count);
        return true;
    }
}
