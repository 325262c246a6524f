/*
 * Plays rounds on a server whose database is made to fail, or whose files are copied in mid-game,
 * and compares the stored money with what it should be. BeforeWrite runs ahead of a write and can
 * throw there through ThrowIf, while AfterCommit marks what has really been stored. Time moves by
 * the desk's loop, so a test can tell in which step a write failed. A restart is another Desk on
 * the same data folder, or on the copy that FilesAfterKill gives. Money and Rounds read the tables
 * directly and do not rely on what the players are told.
 */
using Lumora.TableServer.Web;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>The tables' money when the disk fails, the program is killed or a player tries to keep his stake.</summary>
public sealed class TableStorageTests
{
    const int Room = 10101;

    [Fact]
    public async Task A_round_is_settled_whole_whichever_write_fails()
    {
        // A first run finds the writes of the transaction that ends the round, and what it leaves behind.
        await using var undisturbed = new Desk();
        // Writes are numbered from 1. After a commit that leaves no stored round, first moves to
        // the next write; the commit that stores the round leaves it alone. If one commit ends at
        // write 40 and the next, with writes 41 to 60, stores the round, first stays 41 and last
        // becomes 60.
        var (writes, first, last) = (0, 0, 0);
        undisturbed.Server.Database.BeforeWrite = () =>
        {
            last = ++writes;
            undisturbed.Server.Database.AfterCommit(() => first = Rounds(undisturbed) == 0 ? writes + 1 : first);
        };
        Match(undisturbed);
        undisturbed.Await(message => message.PushDeskRoundEndInfo);
        // Also keeps the loop below from passing without having tried a single failure.
        Assert.True(last - first > 10, "The settlement was not found.");

        for (var failing = first; failing <= last; failing++)
        {
            await using var desk = new Desk();
            var count = 0;
            // Throws once only: the count is past the number when the step is tried again, so the
            // second attempt gets through.
            desk.Server.Database.BeforeWrite = () => ThrowIf(++count == failing);
            Match(desk);
            var before = Money(desk);
            // The money is noted and the messages are taken before each small step, so before
            // holds the state ahead of the failing step and told only what was said from then on.
            while (count < failing)
            {
                before = Money(desk);
                desk.Take();
                desk.Loop.Advance(500);
                desk.Send(new PbMessage { ReqCmd = "gate.gate.tick" });
            }
            Assert.Equal(before, Money(desk));
            Assert.Equal(0, Rounds(desk));
            var told = desk.Take();
            Assert.DoesNotContain(told, message => message.PushDeskRoundEndInfo is not null);
            Assert.Contains(told, message => message.ResCode == 401);
            Assert.Single(desk.TakeErrors());

            desk.Await(message => message.PushDeskRoundEndInfo);
            // This comparison, like the numbering of the writes, needs the round to be played
            // alike at each new desk.
            Assert.Equal(Money(undisturbed), Money(desk));
            Assert.Equal(1, Rounds(desk));
        }
    }

    /// <summary>
    /// Starting the level takes one of 5, hence the 4 seen before the end. A kill gives it back
    /// unless the player had left the level himself. An orderly end keeps it spent after ten
    /// seconds, but returns it after one, before the deal.
    /// </summary>
    [Theory]
    [InlineData(10_000, true, false, 5)]
    [InlineData(10_000, true, true, 4)]
    [InlineData(10_000, false, false, 4)]
    [InlineData(1000, false, false, 5)] // not dealt yet
    public async Task An_attempt_at_a_level_costs_nothing_if_the_program_is_killed(int after, bool killed, bool ended, int left)
    {
        var folder = Directory.CreateTempSubdirectory("players").FullName;
        var kept = folder;
        await using (var desk = new Desk(dataFolder: folder))
        {
            desk.Send(
                new PbMessage
                {
                    ReqCmd = "stage.home.start_level",
                    ReqStartLevel = new() { Level = 1 },
                }
            );
            desk.Loop.Advance(after);
            if (ended)
                desk.Send(new PbMessage { ReqCmd = "stage.home.exit_level" });
            Assert.Equal(4, Stamina(desk));
            // Copied before the desk is disposed of, because disposal is the orderly end and
            // changes what a restart finds.
            if (killed)
                kept = desk.FilesAfterKill();
        }
        await using (var restarted = new Desk(dataFolder: kept))
            Assert.Equal(left, Stamina(restarted));
        Directory.Delete(folder, true);

        static int Stamina(Desk desk) => desk.Say(new PbMessage { ReqCmd = "stage.player.power_info" }).ResStagePowerInfo.Info.Power;
    }

    [Fact]
    public async Task A_full_disk_pauses_the_search_and_the_round_and_both_go_on()
    {
        await using var desk = new Desk();
        var full = true;
        desk.Server.Database.BeforeWrite = () => ThrowIf(full);
        Match(desk);
        StandsStill();
        desk.Await(message => message.PushStageHomeGo);
        full = true;
        StandsStill();
        desk.Await(message => message.PushDeskRoundEndInfo);
        // A step that was tried more than once must be booked once: the balance is the starting
        // 30,000 plus the ledger.
        Assert.Equal(30_000 + desk.Server.Database.Number("SELECT sum(change) FROM ledger"), desk.Coins);

        void StandsStill()
        {
            desk.Await(message => message.ResCode == 401 ? message : null);
            desk.Send(new PbMessage { ReqCmd = "stage.home.reload" });
            desk.Loop.Advance(40_000);
            // Neither the reload nor forty seconds may bring anything but the failure code, since
            // other messages would show a state that is not stored.
            Assert.All(desk.Take(), message => Assert.Equal(401, message.ResCode));
            // The paused step must be stored before anything that is based on older balances.
            full = false;
            // The disk is free again, but the paused step has not been repeated yet, so the
            // request is turned away with 507.
            desk.Server.Ask($"vmr/app/update-award?version=3.3.5&session={desk.Session}", answer => Assert.Equal(507, answer.Status));
            desk.Loop.Advance();
            Assert.Equal(2, desk.TakeErrors().Count);
        }
    }

    /// <summary>
    /// The same failed login through both entrances: the private one is advised to clear the disk,
    /// the public one only asked to try later.
    /// </summary>
    [Theory]
    [InlineData(Entrance.Private, "游戏数据无法保存，请清理磁盘空间后继续")]
    [InlineData(Entrance.Public, "服务器暂时无法保存数据，请稍后再试")]
    public async Task Only_the_owner_is_told_to_free_the_disk(Entrance entrance, string reason)
    {
        await using var desk = new Desk();
        desk.Server.Database.BeforeWrite = () => ThrowIf(true);
        // Set by the callback, so it is read only after the loop has run.
        WebAnswer? answer = null;
        desk.Server.Ask(new WebRequest("login/game-login?&_t=22&code=fedcba9876543210") { Entrance = entrance }, got => answer = got);
        desk.Loop.Advance();
        Assert.Contains(reason, answer!.Text);
        desk.TakeErrors();
    }

    /// <summary>
    /// The limit is set at 0 for 30,000. The step fails at 5000, the disk is free from 15,000, and
    /// the last advance reaches 75,000 of loop time, enough even for a limit put off by the whole
    /// pause. By the Uptime of the tables it must ring at exactly 30,000.
    /// </summary>
    [Fact]
    public void A_pause_takes_nothing_from_a_time_limit_that_outlasts_it()
    {
        var (loop, log, full) = (new ManualLoop(), new ServerLog(null), true);
        using var database = new Accounts.Database(null, log);
        var tables = new TableLoop(loop, database, log);
        long? rang = null;
        tables.After(30_000, () => rang = tables.Uptime);
        loop.Advance(5000);
        database.BeforeWrite = () => ThrowIf(full);
        // Any write will do, as BeforeWrite throws ahead of it.
        tables.Step(() => database.Run("DELETE FROM state"));
        loop.Advance(10_000);
        full = false;
        loop.Advance(60_000);
        Assert.Equal(30_000, rang);
    }

    /// <summary>The files as they are in the middle of a transaction are what a killed program finds at its next start.</summary>
    [Fact]
    public async Task A_kill_loses_no_confirmed_coin_and_undoes_an_unfinished_round()
    {
        var folder = Directory.CreateTempSubdirectory("kills");
        var live = folder.CreateSubdirectory("live").FullName;
        var kills = new List<(string Folder, long Coins)>();
        long uid;
        await using (var desk = new Desk(dataFolder: live))
        {
            uid = desk.Uid;
            var writes = 0;
            // The balance at the last commit, and what the open round has changed in it so far. A
            // restart undoes that round, so confirmed - paid is expected: with 29,500 confirmed
            // and -500 paid, 30,000.
            var (confirmed, paid) = (desk.Coins, 0L);
            desk.Server.Database.BeforeWrite = () =>
            {
                // Registered at a write but run after the commit, so a kill in the middle of a
                // transaction still expects the balance from before it.
                desk.Server.Database.AfterCommit(() =>
                {
                    // The update award is not part of the round and must survive its undoing.
                    var inRound = desk.Server.Database.Number("SELECT sum(change) FROM ledger WHERE reason <> 'update'");
                    (confirmed, paid) = (desk.Coins, Rounds(desk) == 0 ? inRound : 0);
                });
                if (++writes % 2 == 0)
                    Kill();
            };
            desk.Ask("vmr/app/update-award", "&version=3.3.5");
            Match(desk);
            desk.Await(message => message.PushDeskCoinUpdate);
            // Unless the round has already cost him something, the kills would not test the
            // undoing.
            Assert.True(paid < 0);
            Kill();
            desk.Await(message => message.PushDeskRoundEndInfo);
            // The round is stored now, so nothing of it may be given back.
            Assert.Equal(0, paid);
            Kill();

            void Kill() => kills.Add((desk.FilesAfterKill(), confirmed - paid));
        }
        Assert.True(kills.Count >= 20, $"only {kills.Count} kills");
        // Twice, since a round is undone once only.
        foreach (var (copy, coins) in kills.Concat(kills.TakeLast(3)))
        {
            await using var restarted = new Desk(dataFolder: copy);
            Assert.Null(restarted.Server.Recovery);
            Assert.Equal((uid, coins), (restarted.Uid, restarted.Coins));
            // The award is booked before the match begins, so row 1 is missing only in copies from
            // before its commit, and just there it must still be on offer.
            Assert.Equal(
                restarted.Server.Database.Number("SELECT count(*) FROM ledger WHERE id = 1") == 0,
                (bool)restarted.Ask("vmr/app/can-get-update-award", "&version=3.3.5")["data"]!["success"]!
            );
        }
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task Who_sat_in_a_room_is_told_once_that_a_restart_has_ended_it()
    {
        var folder = Directory.CreateTempSubdirectory("restarts");
        await using (var desk = new Desk(dataFolder: folder.FullName))
            Match(desk);
        // Both starts use the same folder, so the second finds what the first has noted.
        foreach (var told in (int[])[1, 0])
        {
            await using var restarted = new Desk(dataFolder: folder.FullName);
            Assert.Equal(told, restarted.Take().Count(message => message.PushHomeDisbanded is { Type: 12, HomeId: > 0 }));
        }
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task Coins_cannot_be_exchanged_until_the_table_that_was_left_is_paid()
    {
        await using var desk = new Desk();
        var beans = desk
            .Server.Configurations["shop_config"]
            .Where(row => (int)row!["type"]! == (int)ShopItemType.GoldenBeanFromGold)
            .MinBy(row => (long)row!["cost"]!)!;
        int Exchange() => (int)desk.Ask("vmr/shop/coin-exchange-bean", $"&productId={beans["productId"]}")["code"]!;
        int BuyCard() =>
            desk.Say(
                new()
                {
                    ReqCmd = "stage.player.exchange_more_item",
                    ReqExchangeMoreItem = new()
                    {
                        Id = 7,
                        ItemId = 130004,
                        Count = 1,
                    },
                }
            ).ResExchangeMoreItem.Ret;
        int BuyDress() => (int)desk.Ask("vmr/cloth/get", "&id=300003&pid=0")["code"]!;
        Match(desk);
        desk.Await(message => message.PushDeskCoinUpdate);
        // Three ways of spending, two by web request and one by message, meet the same refusal
        // while the result is open.
        Assert.Equal((1490, 1490, 1490), (Exchange(), BuyCard(), BuyDress()));
        desk.Say(new PbMessage { ReqCmd = "stage.home.quit" });
        // Quitting does not lift it: the round goes on without him and can still cost him coins.
        Assert.Equal(1490, Exchange());

        desk.Loop.Advance(3_600_000);
        var change = desk.Server.Database.Number("SELECT change FROM seats WHERE uid = $1", desk.Uid);
        Assert.NotEqual(0, change);
        // Checked before the exchange below changes the balance.
        Assert.Equal(30_000 - desk.Server.Rooms.Find(Room)!.Cost + change, desk.Coins);
        Assert.Equal(0, Exchange());
    }

    /// <summary>
    /// The inner transaction is rolled back alone: the 5 coins of the step stay (30,000 + 5), the
    /// item does not, and the exception still reaches the caller of InStep.
    /// </summary>
    [Fact]
    public async Task A_feature_that_throws_in_a_step_loses_only_its_own_writes()
    {
        await using var desk = new Desk();
        var (database, accounts) = (desk.Server.Database, desk.Server.Accounts);
        Assert.Throws<FormatException>(() =>
            database.InStep(() =>
            {
                desk.Server.Bank.Settle(Currency.Coin, new Dictionary<long, long> { [desk.Uid] = 5 }, "win");
                database.InTransaction(() =>
                {
                    accounts.SetItem(desk.Uid, 130001, 9);
                    throw new FormatException();
                });
            })
        );
        Assert.Equal((30_005, 0), (desk.Coins, accounts.Item(desk.Uid, 130001)));
    }

    /// <summary>
    /// Takes a plain value, so callers wrap it in a lambda that works the condition out anew at
    /// each write.
    /// </summary>
    static void ThrowIf(bool full)
    {
        if (full)
            throw new IOException("The disk is full.");
    }

    static void Match(Desk desk) =>
        desk.Say(
            new PbMessage
            {
                ReqCmd = "stage.home.match",
                ReqHomeMatch = new() { ServerId = Room },
            }
        );

    static long Rounds(Desk desk) => desk.Server.Database.Number("SELECT count(*) FROM rounds");

    /// <summary>
    /// Includes round_changes, because rows left there after a settled round would stand for money
    /// still to be given back.
    /// </summary>
    static List<string> Money(Desk desk) =>
        desk.Server.Database.All(
            """
            SELECT uid || ' has ' || coin FROM accounts UNION ALL SELECT reason || change FROM ledger
            UNION ALL SELECT uid || ' played ' || rounds FROM scores UNION ALL SELECT uid || ' may get back ' || change FROM round_changes
            """,
            row => row.GetString(0)
        );
}
