/*
 * Checks how the database opens old files, runs migrations, keeps the state of features and treats
 * transactions. Two tests fill players.db from an SQL fixture and start a whole server on it,
 * twice, because the first start converts the file and the second must change nothing more. Others
 * open a Database directly on the same path and reopen it to see what was really stored. Messages
 * of the directly opened databases go to a list, which shows what was logged.
 */
using Lumora.TableServer.Accounts;
using Microsoft.Data.Sqlite;

namespace Lumora.TableServer.Tests.Host;

public sealed class DatabaseTests : IDisposable
{
    /// <summary>
    /// One row and a column with default 7 make the result easy to check: the sum of seen is 7 once
    /// both have run. Neither can run twice, since the table or the column would exist already.
    /// </summary>
    const string Create = "CREATE TABLE mail (id INTEGER); INSERT INTO mail VALUES (1)",
        Extend = "ALTER TABLE mail ADD COLUMN seen INTEGER NOT NULL DEFAULT 7";

    readonly string folder = Directory.CreateTempSubdirectory().FullName;
    readonly List<string> log = [];

    string DatabaseFile => Path.Combine(folder, "players.db");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task A_file_from_before_schema_versions_opens_with_everything_in_it()
    {
        // As the player has kept it since his last login.
        const string Session = "178360|2b8b8x7fffffffxc6b58e809d542f691a58bf9d4582e859|2147483647|1";
        Restore("players-unversioned.sql");
        for (var start = 1; start <= 2; start++)
        {
            await using var desk = new Desk(dataFolder: folder);
            var database = desk.Server.Database;
            Assert.Equal((178_360, 77_777, 60), (desk.Uid, desk.Coins, desk.Tickets));
            Assert.Equal(1_769_292_000, desk.Server.Accounts.Item(desk.Uid, 310001));
            // The award was already taken in the old file, so that mark must have come along or it
            // could be had twice.
            Assert.False((bool)desk.Ask("vmr/app/can-get-update-award", "&version=3.3.5")["data"]!["success"]!);
            Assert.Equal(1, (int)desk.Ask("vmr/doz/query", "&orderid=order-0001")["data"]!["status"]!);
            Assert.Equal(
                8,
                (int)desk.Ask("vmr/score/score-info", $"&scoreUid={desk.Uid}&deskType=2")["data"]!["scoreInfo"]![0]!["maxFan"]!
            );
            Assert.Single(desk.Ask("record/search", $"&timeStart=0&timeEnd={desk.Loop.Now / 1000}")["records"]!.AsArray());
            // Looks only at the first four ids, so entries that the server adds later do not
            // matter.
            Assert.Equal(4, database.Number("SELECT count(*) FROM ledger WHERE id <= 4"));
            // With another key, every stored login would end.
            Assert.Equal(new byte[32], Assert.Single(database.All("SELECT value FROM keys WHERE name = 'passes'", row => (byte[])row[0])));
            // The session has to be escaped because of its bars.
            Assert.Equal(0, (int)desk.Raw($"login/game-session-login?&code={Uri.EscapeDataString(Session)}")["code"]!);
        }
    }

    [Fact]
    public async Task Wins_are_corrected_only_by_rounds_that_are_still_kept()
    {
        Restore("players-unpaid-wins.sql");
        // A second start must not correct the same wins once more.
        for (var start = 1; start <= 2; start++)
        {
            await using var desk = new Desk(dataFolder: folder);
            var scores = ((Accounts.RoundHistory)desk.Server.History).Scores(desk.Uid);
            // Of the first game only the last 10 of 26 rounds are kept; of the second all, among them a win that cost coins.
            Assert.Equal([(2, 26, 6, 10), (16, 4, 1, 3)], scores.Select(score => (score.Category, score.Rounds, score.Wins, score.Losses)));
            Assert.Equal(2, desk.Server.Database.AccountState<Lobby.MatchTasks.Progress>("match-tasks").Get(desk.Uid).Rounds);
        }
    }

    [Fact]
    public void Migrations_run_once_in_order_and_whole_and_a_newer_file_is_refused()
    {
        // Opens, migrates and closes again, as one run of a server would.
        void Start(params string[] migrations)
        {
            using var database = Open();
            database.Migrate("mail", migrations);
        }
        Start(Create);
        // The third migration fails, and the second must be undone with it. Otherwise the next
        // start would fail, as the column would already be there.
        Assert.Throws<SqliteException>(() => Start(Create, Extend, "no SQL"));
        Start(Create, Extend);
        // The file has two migrations behind it but this caller knows one, so the file is newer
        // than the program and is refused.
        Assert.Throws<NewerDataException>(() => Start(Create));

        using var database = Open();
        database.Migrate("mail", Create, Extend);
        Assert.Equal(7, database.Number("SELECT sum(seen) FROM mail"));
        // A name can be migrated only once per open database, even with the same list.
        Assert.Throws<InvalidOperationException>(() => database.Migrate("mail", Create, Extend));
    }

    [Fact]
    public void A_features_state_survives_a_restart_and_stays_apart_from_others()
    {
        using (var first = Open())
            first.InTransaction(() =>
            {
                first.AccountState<Inbox>("mail").Update(5, inbox => inbox.Letters.Add("hello"));
                // Has the same name as the state per account, yet the two must not mix.
                first.ServerState<Inbox>("mail").Update(inbox => inbox.Count = 3);
            });
        using var database = Open();
        var mail = database.AccountState<Inbox>("mail");
        Assert.Equal(["hello"], mail.Get(5).Letters);
        // Only the account that was written is listed. Reading another, as below, gives an empty
        // state and no null.
        Assert.Equal([5], mail.All().Keys);
        Assert.Empty(mail.Get(6).Letters);
        Assert.Empty(database.AccountState<Inbox>("other").Get(5).Letters);
        Assert.Equal(3, database.ServerState<Inbox>("mail").Get().Count);
        // The name is already in use with another type, so a mix-up is noticed at once and not
        // when stored data is read.
        Assert.Throws<InvalidOperationException>(() => database.AccountState<List<int>>("mail"));
    }

    [Fact]
    public async Task Marking_or_paying_outside_a_transaction_throws()
    {
        await using var desk = new Desk();
        var accounts = desk.Server.Accounts;
        Assert.Throws<InvalidOperationException>(() => accounts.SetNote(desk.Uid, "claimed", true));
        Assert.Throws<InvalidOperationException>(() => accounts.ChangeItem(desk.Uid, 130001, 1));
        // The same rule for money: even a payment of 1 to a single account needs a transaction
        // around it.
        Assert.Throws<InvalidOperationException>(() =>
            accounts.Settle(Currency.Coin, new Dictionary<long, long> { [desk.Uid] = 1 }, "gift")
        );
    }

    [Fact]
    public void A_failed_write_that_was_caught_still_rolls_everything_back()
    {
        using var database = Open();
        var state = database.ServerState<Inbox>("mail");
        Assert.Throws<InvalidOperationException>(() =>
            database.InTransaction(() =>
            {
                state.Set(new Inbox { Count = 1 });
                database.AfterCommit(() => log.Add("told"));
                // The failure is caught here, so the block itself ends normally. The outer
                // exception thus comes from InTransaction, which refuses to commit after a failed
                // write.
                Assert.Throws<SqliteException>(() => database.Run("INSERT INTO state VALUES (NULL, NULL, NULL)"));
            })
        );
        // The state set before the failure is gone, and the database still takes a new
        // transaction.
        database.InTransaction(() => Assert.Equal(0, state.Get().Count));
        // Neither the callback meant for after the commit nor a message may have reached the list.
        Assert.Empty(log);
    }

    [Fact]
    public void A_fault_after_the_commit_is_logged_and_stops_nothing()
    {
        using var database = Open();
        var told = false;
        database.InTransaction(() =>
        {
            // The first callback throws and the second must still run. The exception does not
            // reach the caller and leaves one message in the log.
            database.AfterCommit(() => throw new FormatException());
            database.AfterCommit(() => told = true);
        });
        Assert.True(told);
        Assert.Single(log);
    }

    /// <summary>
    /// Must run before a server opens the folder. Pooling is off so that disposing the connection
    /// really closes the file.
    /// </summary>
    void Restore(string fixture)
    {
        using var old = new SqliteConnection($"Data Source={DatabaseFile};Pooling=false");
        old.Open();
        using var fill = old.CreateCommand();
        fill.CommandText = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Fixtures", fixture));
        fill.ExecuteNonQuery();
    }

    Database Open() => new(DatabaseFile, new ServerLog(log.Add));

    sealed class Inbox
    {
        /// <summary>
        /// A public field and not a property; it comes back as 3 after reopening, so stored states
        /// must include fields.
        /// </summary>
        public int Count;
        public List<string> Letters { get; set; } = [];
    }
}
