/*
 * Keeps a row in open_fees for each fee paid until the table reports its coin round ended, so rows
 * still there at the next Register belong to rounds that were cut short and are paid back.
 */
using Lumora.TableServer.Accounts;
using Lumora.TableServer.Play;
using Lumora.TableServer.Web;

namespace Lumora.TableServer.Lobby;

/// <summary>Records the fees of running rounds, and at start-up refunds those of rounds that never ended.</summary>
sealed class FeeRefunds(Database database, AccountStore accounts, Tables tables) : IFeature
{
    public void Register(Paths paths, Routes routes, Hooks hooks)
    {
        database.Migrate(
            "fees",
            "CREATE TABLE open_fees (room INTEGER NOT NULL, uid INTEGER NOT NULL, currency INTEGER NOT NULL, fee INTEGER NOT NULL)"
        );
        // Must run before the handlers below can add rows of new rounds. Paying and deleting share
        // one transaction, so a failure between them cannot leave a fee both refunded and listed.
        database.InTransaction(Refund);
        tables.FeePaid += (table, uid, fee) =>
            database.InTransaction(() =>
                database.Run("INSERT INTO open_fees VALUES ($1, $2, $3, $4)", table.Id, uid, (int)table.Level.Currency, fee)
            );
        tables.CoinRoundEnded += table => database.InTransaction(() => database.Run("DELETE FROM open_fees WHERE room = $1", table.Id));
    }

    void Refund()
    {
        var fees = database.All("SELECT uid, currency, fee FROM open_fees", row => (row.GetInt64(0), row.GetInt32(1), row.GetInt64(2)));
        foreach (var (uid, currency, fee) in fees)
            accounts.Settle((Currency)currency, new Dictionary<long, long> { [uid] = fee }, "fee refund");
        database.Run("DELETE FROM open_fees");
    }
}
