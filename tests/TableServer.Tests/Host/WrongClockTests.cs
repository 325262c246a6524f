/*
 * Checks that state written under a wrong clock does no harm once the clock is right. xUnit
 * creates the class anew for each test case, so each has its own desk, which DisposeAsync closes.
 * Most tests act through Ahead, which moves the clock forward, runs the action and returns to
 * Evening; others set the clock themselves, also backwards. The test of the records opens further
 * desks one after another on a shared data folder.
 */
using System.Text.Json.Nodes;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>A player whose clock stood a year ahead or behind for one evening loses nothing by it.</summary>
public sealed class WrongClockTests : IAsyncDisposable
{
    const long Day = 86_400_000;

    /// <summary>A Friday, after the lottery's draw.</summary>
    const long Evening = 1_804_251_600_000;

    readonly Desk desk = new();

    public ValueTask DisposeAsync() => desk.DisposeAsync();

    /// <summary>Does something a year ahead, a week after the account was opened, and comes back.</summary>
    void Ahead(Action act)
    {
        // 364 days are 52 whole weeks, so weekday and hour are the same as on the true evening.
        SetClock(Evening + 364 * Day);
        act();
        SetClock(Evening);
    }

    /// <summary>
    /// Signs in after each change, so coming back from a wrong evening is a sign-in too. Tests that
    /// want the time alone to pass set the loop's clock directly.
    /// </summary>
    void SetClock(long time)
    {
        desk.Loop.SetClock(time);
        desk.SignIn();
    }

    void Pull(string json) => desk.Server.TestControls!.Pull(JsonNode.Parse(json)!.AsObject());

    [Fact]
    public void Stamina_grows_again()
    {
        // The points are set to 0 with a time a year ahead. Ten minutes (600,000 ms) after the
        // true evening one point must be back; growth counted from the wrong time would not have
        // begun.
        Ahead(() => Pull("""{"lever":"stamina","points":0}"""));
        int Power() => desk.Say(new PbMessage { ReqCmd = "stage.player.power_info" }).ResStagePowerInfo.Info.Power;
        Assert.Equal(0, Power());
        desk.Loop.SetClock(Evening + 600_000);
        Assert.Equal(1, Power());
    }

    [Fact]
    public void The_carnivals_tasks_are_open()
    {
        // The first visit falls in the wrong year. After the second, the carnival must begin at
        // the true evening, in seconds, and last seven days.
        Ahead(() => Visit());
        Visit();
        var info = desk.Say(new PbMessage { ReqCmd = "stage.player.festival_gameinfo" }).PushDeskFestivalGameInfo;
        Assert.Equal((Evening / 1000, Evening / 1000 + 7 * 86_400), (info.TimeBegin, info.TimeExpire));
    }

    [Fact]
    public void Too_many_wrong_prize_codes_do_not_block_for_a_year()
    {
        const int Blocked = 5209,
            Wrong = 5219;
        // Ten wrong codes are let through and the eleventh is blocked. Back on the true evening
        // the code is examined again and found wrong, which shows that the block is gone.
        Ahead(() =>
        {
            for (var i = 0; i < 10; i++)
                Visit("1");
            Assert.Equal(Blocked, Visit("1"));
        });
        Assert.Equal(Wrong, Visit("1"));
    }

    /// <summary>
    /// Returns the err_code inside the data, not the code of the answer itself.
    /// </summary>
    int Visit(string code = "") => (int)desk.Ask("vmr/festiva/app-my-award-current-records", "&sign_code=" + code)["data"]!["err_code"]!;

    [Theory]
    [InlineData("vmr/user/export-award2", 20_000)]
    [InlineData("vmr/user/export-day-award2", 3000)]
    public void The_mini_programs_coins_are_due(string path, long coins)
    {
        // Both the lever and the first claim happen a year ahead. That claim must not hold back
        // the next one, and the lever must still count, as it is not pulled again.
        Ahead(() =>
        {
            Pull("""{"lever":"mini-program"}""");
            desk.Ask(path);
        });
        var before = desk.Coins;
        desk.Ask(path);
        Assert.Equal(coins, desk.Coins - before);
    }

    /// <summary>Two rounds finish the first task; its coins wait until they are claimed.</summary>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(1, 0)]
    public void A_finished_match_task_stays(int rounds, int state)
    {
        SetClock(Evening);
        var tomorrow = LocalDay.Of(Evening + Day);
        // Writes the progress directly, as if the rounds had been played tomorrow, so that the
        // stored day lies ahead of the clock.
        desk.Server.Database.InTransaction(() =>
            desk
                .Server.Database.AccountState<Lobby.MatchTasks.Progress>("match-tasks")
                .Set(
                    desk.Uid,
                    new()
                    {
                        Day = tomorrow,
                        Rounds = rounds,
                        LastRoundEnd = Evening + Day,
                    }
                )
        );
        desk.Say(
            new()
            {
                ReqCmd = "stage.home.match",
                ReqHomeMatch = new() { ServerId = 10101 },
            }
        );
        var task = desk.Await(message => message.PushAppTask2Info);
        // Two rounds have finished the task, so it stays with state 1 and progress 2. One round
        // has not, and its progress starts again at 0.
        Assert.Equal((1, state, state == 1 ? 2 : 0), (task.Id, task.State, task.Progress));
    }

    [Fact]
    public void A_round_during_which_the_clock_is_set_right_has_its_true_duration()
    {
        SetClock(Evening + Day);
        desk.Say(
            new PbMessage
            {
                ReqCmd = "stage.home.match",
                ReqHomeMatch = new() { ServerId = 10101 },
            }
        );
        desk.Loop.Advance(10_000);
        // The clock goes back a day while the round runs. End minus start by the clock would be
        // far below zero, which the range rules out.
        desk.Loop.SetClock(Evening);
        var result = desk.Await(message => message.PushDeskRoundEndInfo);
        Assert.InRange(result.BeanDeskRoundItemInfo.Duration, 1, 3600);
    }

    [Fact]
    public void A_deletion_that_was_asked_for_is_due_after_a_week()
    {
        Ahead(() => desk.Ask("vmr/user/destory-account"));
        desk.Server.TestControls!.Close(desk.Uid);
        // Kept before the last sign-in, so that the check looks at the account whose deletion was
        // asked for, whichever one the desk has afterwards.
        var old = desk.Account;
        desk.Loop.Advance(60_000);
        // Eight days after the true evening the week is over; counted from the wrong evening, it
        // would end on day 371.
        desk.Loop.SetClock(Evening + 8 * Day);
        desk.SignIn();
        Assert.True(desk.Server.Accounts.Find(old.Uid)!.IsDeleted);
    }

    /// <summary>Each evening is a start of the game with a match of two rounds; the records then list these matches, newest first.</summary>
    [Theory]
    [InlineData(364)]
    [InlineData(-364)]
    public async Task Records_outlast_wrong_evenings_and_their_own_count_as_new(int wrong)
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var battle = 0;
        // Each desk is disposed before the next one opens the same folder, so the records pile up:
        // match 3 must be listed with 2 and 1 behind it.
        foreach (var days in (int[])[0, wrong, wrong, 1, 2, 3, 4])
        {
            await using var server = new Desk(dataFolder: folder, now: Evening + days * Day);
            var now = server.Loop.Now;
            battle++;
            PlayedSeat[] seats = [new(server.Uid, -500, false)];
            foreach (var (round, ended) in new[] { (1, now - 60_000), (2, now) })
                server.Server.History.Write(new PlayedRound(battle, round, 1, 1, 2, 0, 0, ended, ended, "{}", "[]", seats, [], []));
            // A right evening asks for the last 30 days. Matches from the wrong evenings must be
            // found there too, though they were written with times about a year away.
            var kept = ((Accounts.RoundHistory)server.Server.History).RoundsOf(
                server.Uid,
                1,
                days == wrong ? 0 : now - 30 * Day,
                now,
                limit: 1000
            );
            Assert.Equal(Enumerable.Range(1, battle).Reverse(), kept.Select(round => (int)round.BattleId).Distinct());
            // The client asks for a match's round by its time.
            Assert.Distinct(kept.Select(round => (round.BattleId, round.Ended)));
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void What_was_given_on_a_late_evening_lasts()
    {
        const int Frame = 100001;
        var created = desk.Account.Created;
        SetClock(Evening);
        SetClock(Evening - 364 * Day);
        desk.Server.Database.InTransaction(() =>
            desk.Server.Accounts.Settle(Currency.Ticket, new Dictionary<long, long> { [desk.Uid] = 60 }, "")
        );
        Assert.Equal(0, (int)desk.Ask("vmr/cloth/get", $"&id={Frame}&pid=0")["code"]!);
        SetClock(Evening + Day);
        // The item's value is an end time in seconds. Thirty days from the late evening would be
        // long past, so the term must count from about the true evening.
        Assert.InRange(desk.Server.Accounts.Item(desk.Uid, Frame) * 1000, Evening + 30 * Day, Evening + 31 * Day);
        Assert.Equal(created, desk.Account.Created);
    }
}
