/*
 * Damages players.db between two runs in many ways and checks that the next start gets the coins
 * back and sets the damaged file aside. Each test makes its own temporary folder, lets a first
 * Desk write there, changes the files and starts a second Desk on the same folder. The good copy
 * lies beside the database as players.db.good and is written while the loop advances as well as by
 * the time a run has ended. The amount of 77,777 coins serves as a mark that the right data came
 * back.
 */
using System.Text.Json.Nodes;

namespace Lumora.TableServer.Tests.Host;

/// <summary>Whatever happens to players.db, the server starts with the last good copy and keeps the damaged file.</summary>
public sealed class DamagedFileTests : IDisposable
{
    const int PageSize = 4096;

    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    string DatabaseFile => Path.Combine(folder, "players.db");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task Each_page_overwritten_and_a_cut_file_bring_back_the_last_good_copy()
    {
        // The Desk must be disposed before the file is read, so that the file is complete and no
        // longer in use.
        await using (var first = new Desk(dataFolder: folder))
            first.Coins = 77_777;
        var sound = File.ReadAllBytes(DatabaseFile);
        List<byte[]> damaged =
        [
            [],
            sound[..(sound.Length / 2)],
        ];
        // One case per page, each with only that page overwritten. A file of 10 pages gives 12
        // cases with the empty and the halved one. The page number seeds the random bytes, so a
        // failure can be repeated.
        for (var page = 0; page < sound.Length / PageSize; page++)
        {
            damaged.Add([.. sound]);
            new Random(page).NextBytes(damaged[^1].AsSpan(page * PageSize, PageSize));
        }
        foreach (var content in damaged)
        {
            // The cases share one folder, so each start also shows that the good copy outlived the
            // recoveries before it.
            File.WriteAllBytes(DatabaseFile, content);
            await using var desk = new Desk(dataFolder: folder);
            Assert.NotNull(desk.Server.Recovery?.BackupTime);
            Assert.Equal(77_777, desk.Coins);
            Assert.Contains("players.db is damaged", Assert.Single(desk.TakeErrors()));
        }
        // Damaged files are numbered and not overwritten: the first is players.db.damaged, the
        // next players.db.damaged2, then players.db.damaged3. Their bytes must be the same as
        // those written above.
        for (var i = 0; i < damaged.Count; i++)
            Assert.Equal(damaged[i], File.ReadAllBytes($"{DatabaseFile}.damaged{(i == 0 ? "" : i + 1)}"));
    }

    /// <summary>The copy does not know the newest players, so their ids are given out again.</summary>
    [Fact]
    public async Task Nobody_comes_back_as_who_has_got_his_id_since()
    {
        static JsonNode SignIn(Desk desk, string code) => desk.Raw($"login/game-login?&_t=22&code={code}")["data"]!;
        await using (new Desk(dataFolder: folder)) { }
        // Taken before the first player signs in, so this state does not know him.
        var copy = File.ReadAllBytes(DatabaseFile);
        string session;
        await using (var first = new Desk(dataFolder: folder))
            session = (string)SignIn(first, "the-first-of-them")["gameSession"]!;
        // The good copy already knows the first player. Without it, the old state put back below
        // is what the server starts from.
        File.Delete(DatabaseFile + ".good");
        File.WriteAllBytes(DatabaseFile, copy);
        await using var desk = new Desk(dataFolder: folder);
        // The part of the session before the first bar is the uid. The second player must get the
        // same one, or the refusal below would prove nothing.
        Assert.Equal(session.Split('|')[0], $"{SignIn(desk, "the-second-of-them")["userInfo"]!["uid"]}");
        // The old session names a uid that exists again but belongs to someone else, so it must be
        // refused.
        Assert.Equal(13, (int)desk.Raw($"login/game-session-login?&code={Uri.EscapeDataString(session)}")["code"]!);
    }

    [Fact]
    public async Task A_run_that_crashes_leaves_a_copy_and_its_write_ahead_log_is_kept()
    {
        var live = Path.Combine(folder, "live");
        await using (var first = new Desk(dataFolder: live))
        {
            first.Coins = 77_777;
            // Thirty seconds on the loop's clock are enough for the server to write its good copy.
            first.Loop.Advance(30_000);
            // Copies the files while the server still runs, since a proper end would tidy up what
            // a crash leaves behind.
            foreach (var file in Directory.GetFiles(live))
                File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        }
        var newest = File.ReadAllBytes(DatabaseFile + "-wal");
        File.WriteAllBytes(DatabaseFile, []);
        await using var desk = new Desk(dataFolder: folder);
        Assert.Equal(77_777, desk.Coins);
        // The log is set aside under the name of its damaged database, byte for byte, as it may
        // hold newer data than the copy.
        Assert.Equal(newest, File.ReadAllBytes(DatabaseFile + ".damaged-wal"));
        Assert.Single(desk.TakeErrors());
    }

    [Fact]
    public async Task An_intact_file_without_its_accounts_brings_back_the_last_good_copy()
    {
        await using (var first = new Desk(dataFolder: folder))
            first.Coins = 77_777;
        File.Delete(DatabaseFile);
        // What is left of a new database that has lost its write-ahead log.
        using (var shell = Accounts.DatabaseFile.Connect(DatabaseFile))
        {
            shell.Open();
            using var command = shell.CreateCommand();
            // Setting the journal mode writes a valid database file without any table. Its pages
            // are intact, so the loss shows only in the missing accounts, and the message differs.
            command.CommandText = "PRAGMA journal_mode = WAL";
            command.ExecuteNonQuery();
        }
        await using var desk = new Desk(dataFolder: folder);
        Assert.Equal(77_777, desk.Coins);
        Assert.NotNull(desk.Server.Recovery?.BackupTime);
        Assert.Contains("holds 0 accounts", Assert.Single(desk.TakeErrors()));
    }

    [Fact]
    public async Task A_good_copy_is_kept_when_the_next_one_has_fewer_accounts()
    {
        await using var desk = new Desk(dataFolder: folder);
        desk.Loop.Advance(30_000);
        var older = File.ReadAllBytes(DatabaseFile + ".good");
        // Deletes the accounts behind the server's back, so that the next copy would have fewer
        // than the last.
        desk.Server.Database.InTransaction(() => desk.Server.Database.Run("DELETE FROM accounts"));
        desk.Loop.Advance(120_000);
        // The earlier copy must survive under another name, unchanged, instead of being replaced
        // by the poorer one.
        Assert.Equal(older, File.ReadAllBytes(DatabaseFile + ".good.kept"));
    }

    [Fact]
    public async Task A_copy_of_the_running_servers_file_is_complete_without_its_log()
    {
        await using (var first = new Desk(dataFolder: Path.Combine(folder, "live")))
        {
            first.Coins = 77_777;
            first.Loop.Advance(30_000);
            // Only the main file is copied, without its write-ahead log. The coins must therefore
            // have been moved into it within the thirty seconds.
            File.Copy(Path.Combine(folder, "live", "players.db"), DatabaseFile);
        }
        await using var desk = new Desk(dataFolder: folder);
        Assert.Equal(77_777, desk.Coins);
    }
}
