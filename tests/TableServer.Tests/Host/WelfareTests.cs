/*
 * Checks what the welfare paths pay by comparing a player's coins before and after a request. Each
 * test opens a Desk of its own, so neither the clock nor the account carries over to another test.
 * Pays measures a single request, while tests that must see several requests together read
 * desk.Coins themselves. Time moves when a test sets the loop's clock, and Skip and SkipTo also
 * sign the player in again at the new time. The nested Wins feature adds a lever that the marquee
 * test pulls.
 */
using System.Text.Json.Nodes;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>Each welfare reward is paid once, and only when it is due.</summary>
public sealed class WelfareTests
{
    /// <summary>
    /// The loop's clock counts milliseconds, but LocalDay.StartOf and EndOf and the times in the
    /// answers count seconds, hence the factors of 1000 below.
    /// </summary>
    const long DayMs = 86_400_000;

    /// <summary>
    /// Ignores the answer's code: a refused claim shows as a difference of 0, just like a granted
    /// one that pays nothing.
    /// </summary>
    static long Pays(Desk desk, string path, string query = "")
    {
        var before = desk.Coins;
        desk.Ask(path, query);
        return desk.Coins - before;
    }

    /// <summary>
    /// Adds whole days, so the time of day stays the same.
    /// </summary>
    static void Skip(Desk desk, int days) => SkipTo(desk, desk.Loop.Now + days * DayMs);

    static void SkipTo(Desk desk, long time)
    {
        desk.Loop.SetClock(time);
        desk.SignIn();
    }

    [Fact]
    public async Task Binding_a_real_name_again_earns_nothing()
    {
        await using var desk = new Desk();
        // Binding succeeds both times. The award pays 5000 after the first and 0 after the second.
        foreach (var expected in (long[])[5000, 0])
        {
            Assert.Equal(0, (int)desk.Ask("vmr/user-id-card/bind2", "&idcard=11010519491231002X&name=张三")["code"]!);
            Assert.Equal(expected, Pays(desk, "vmr/user-id-card/award"));
        }
    }

    [Fact]
    public async Task A_repeated_sign_in_claim_gets_the_same_answer_until_the_state_was_read()
    {
        const string Claim = "vmr/active/app-daily-signin-get-award";
        await using var desk = new Desk();
        var before = desk.Coins;
        // The second claim differs in its query, yet must get the same JSON text. Reading the
        // sign-in state ends this repetition, so the third claim is refused, and all three
        // together pay 2000.
        Assert.Equal(desk.Ask(Claim).ToJsonString(), desk.Ask(Claim, "&video=true").ToJsonString());
        desk.Ask("vmr/active/app-daily-signin-info");
        Assert.NotEqual(0, (int)desk.Ask(Claim)["code"]!);
        Assert.Equal(2000, desk.Coins - before);
    }

    [Fact]
    public async Task A_repeated_request_for_a_videos_coins_is_paid_once()
    {
        await using var desk = new Desk();
        var before = desk.Coins;
        // paid is the running total of rewards, not the reward of this request: seen=0 twice
        // leaves it at 1 (2000 coins), and seen=1 raises it to 2 (4000 coins).
        foreach (var (seen, paid) in ((int, int)[])[(0, 1), (0, 1), (1, 2)])
        {
            var told = (long)desk.Ask("vmr/game/video-reward", $"&seen={seen}")["data"]!["userBaseModel"]!["coin"]!;
            Assert.Equal((before + 2000 * paid, desk.Coins), (told, told));
        }
    }

    [Fact]
    public async Task The_days_videos_are_due_again_at_midnight()
    {
        await using var desk = new Desk();
        bool Watch() => (int)desk.Ask("vmr/game/video-reward")["code"]! == 0;
        // Five videos are paid in a day and the sixth is refused.
        Assert.Equal([true, true, true, true, true, false], Enumerable.Range(0, 6).Select(_ => Watch()));
        // EndOf gives the day's last second, at which the limit still holds; one second later the
        // new day has begun.
        var lastSecond = LocalDay.EndOf(desk.Loop.Now);
        desk.Loop.SetClock(lastSecond * 1000);
        Assert.False(Watch());
        desk.Loop.SetClock((lastSecond + 1) * 1000);
        Assert.True(Watch());
    }

    [Fact]
    public async Task A_full_cycle_of_sign_ins_waits_until_it_is_claimed()
    {
        await using var desk = new Desk();
        (int, int) State()
        {
            var info = desk.Ask("vmr/active/app-daily-signin-info")["data"]!["active_info"]!;
            return ((int)info["signin_num"]!, (int)info["award_num"]!);
        }
        // Nothing is claimed in these seven days. Asking for the state on each of them is enough
        // for the count to grow.
        for (var day = 1; day <= 7; day++)
        {
            Assert.Equal((day, 0), State());
            Skip(desk, 1);
        }
        // The last Skip led to an eighth day, yet the count stays at 7. One claim then pays 38,000
        // for the whole cycle, and the next look, on the same day, starts a new cycle at 1.
        Assert.Equal((7, 0), State());
        var before = desk.Coins;
        desk.Ask("vmr/active/app-daily-signin-get-award");
        Assert.Equal(2000 + 3000 + 5000 + 8000 + 20_000, desk.Coins - before);
        Assert.Equal((1, 0), State());
    }

    /// <summary>
    /// Both ends of the window belong to it: 12:00 and 14:00 pay, one minute before or after does
    /// not.
    /// </summary>
    [Theory]
    [InlineData(11, 59, false)]
    [InlineData(12, 0, true)]
    [InlineData(14, 0, true)]
    [InlineData(14, 1, false)]
    public async Task The_noon_reward_is_paid_within_its_hours(int hour, int minute, bool paid)
    {
        await using var desk = new Desk();
        // The day number times DayMs is midnight in UTC, and local time is 8 hours ahead. Local
        // 12:00 is thus (12 - 8) * 60 = 240 minutes after it, and 11:59 is 239.
        desk.Loop.SetClock(LocalDay.Of(desk.Loop.Now) * DayMs + ((hour - 8) * 60 + minute) * 60_000L);
        var before = desk.Coins;
        desk.Send(
            new PbMessage
            {
                ReqCmd = "stage.player.get_online_activity_awards",
                ReqOnlineActivityGetAward = new() { Tid = 1 },
            }
        );
        Assert.Equal(paid ? 5000 : 0, desk.Coins - before);
    }

    /// <summary>
    /// The three rhythms are once, weekly and daily, seen on the day of the lever, one day later
    /// and seven days later.
    /// </summary>
    [Theory]
    [InlineData("vmr/user/export-new-award2", 30_000, 0, 0)]
    [InlineData("vmr/user/export-award2", 20_000, 0, 20_000)]
    [InlineData("vmr/user/export-day-award2", 3000, 3000, 3000)]
    public async Task Mini_program_awards_keep_their_rhythm(string path, long first, long nextDay, long nextWeek)
    {
        await using var desk = new Desk();
        // Nothing is due until the lever has been pulled.
        Assert.Equal(0, Pays(desk, path));
        desk.Server.TestControls!.Pull(new JsonObject { ["lever"] = "mini-program" });
        Assert.Equal((first, 0), (Pays(desk, path), Pays(desk, path)));
        Skip(desk, 1);
        Assert.Equal(nextDay, Pays(desk, path));
        Skip(desk, 6);
        Assert.Equal(nextWeek, Pays(desk, path));
        // This is day 16 (1 + 6 + 9). The lever has not been pulled again, and even the daily
        // award pays nothing.
        Skip(desk, 9);
        Assert.Equal(0, Pays(desk, path));
    }

    [Fact]
    public async Task A_gift_pack_ends_when_it_says_and_comes_back_after_as_many_days()
    {
        await using var desk = new Desk();
        var first = LocalDay.Of(desk.Loop.Now);
        for (var day = 0; day < 12; day++, Skip(desk, 1))
        {
            var offer = desk.Ask("vmr/app/gift-package");
            // The offer stands for three days and is away for three. On day 7 the remainder is 1,
            // so the offer began on day 6 and must name the start of day 7 - 1 + 3 = 9 as its end.
            if (day % 6 < 3)
                Assert.Equal(LocalDay.StartOf(first + day - day % 6 + 3), (long)offer["data"]!["giftData"]!);
            else
                Assert.NotEqual(0, (int)offer["code"]!);
        }
    }

    [Fact]
    public async Task A_newcomers_rewards_can_be_claimed_until_the_end_of_the_day_that_they_name()
    {
        await using var desk = new Desk();
        long End() => (long)desk.Ask("vmr/active/app-new-user-award-info")["data"]!["active_info"]!["expire"]!;
        // The named second itself still counts; one second later is too late. The second claim
        // asks for another day's reward, so its 0 cannot come from day 1 having been paid.
        SkipTo(desk, End() * 1000);
        Assert.Equal(5000, Pays(desk, "vmr/active/app-new-user-award-get", "&day=1"));
        SkipTo(desk, End() * 1000 + 1000);
        Assert.Equal(0, Pays(desk, "vmr/active/app-new-user-award-get", "&day=2"));
    }

    [Fact]
    public async Task The_return_code_pays_an_old_account_once()
    {
        await using var desk = new Desk();
        long Redeem(string code) => Pays(desk, "vmr/user/get-lose-break-award", "&code=" + code);
        Assert.Equal(0, Redeem("HUILAI-2024"));
        Skip(desk, 7);
        // The tuple is evaluated from left to right: a wrong code pays nothing and does not spoil
        // the right one, which then pays a single time.
        Assert.Equal((0, 20_000, 0), (Redeem("OTHER-1"), Redeem("HUILAI-2024"), Redeem("HUILAI-2024")));

        // The notice must name the same code and sum that were paid above.
        var notice = desk.Ask("vmr/notice/app-board-get", "&channel=official")["data"]!["boards"]![0]!;
        Assert.Equal("HUILAI-2024", (string?)notice["copy"]);
        Assert.Contains("复制 HUILAI-2024 再进入大厅，可领一次 20000 金币", (string?)notice["content"], StringComparison.Ordinal);
    }

    [Fact]
    public async Task Feedback_is_limited_to_three_a_day()
    {
        await using var desk = new Desk();
        int Send(int stars) => (int)desk.Ask("vmr/game/evaluate-commit", $"&star={stars}&content=好")["code"]!;
        // The refused 9 stars do not use up one of the three, as 5, 4 and 3 are still accepted
        // after it.
        Assert.Equal([1, 0, 0, 0, 1610], ((int[])[9, 5, 4, 3, 2]).Select(Send));
        Skip(desk, 1);
        Assert.Equal(0, Send(5));
    }

    [Theory]
    [InlineData(4, 0)]
    [InlineData(8, 1)]
    public async Task A_big_win_is_told_once_on_the_marquee(int multiple, int messages)
    {
        await using var desk = new Desk(feature: typeof(Wins));
        desk.Server.TestControls!.Pull(new JsonObject { ["lever"] = "win", ["multiple"] = multiple });
        int Fetch() => desk.Ask("vmr/marquee/get-msg")["data"]!["message"]!.AsArray().Count;
        // The first fetch takes the message away, so the second finds none.
        Assert.Equal((messages, 0), (Fetch(), Fetch()));
    }

    [Fact]
    public async Task An_unfinished_match_task_pays_nothing()
    {
        await using var desk = new Desk();
        var answer = desk.Say(
            new PbMessage
            {
                ReqCmd = "stage.player.get_apptask2_awards",
                ReqAppTask2GetAward = new() { Tid = 1 },
            }
        );
        Assert.Equal((5006, 30_000), (answer.ResCode, desk.Coins));
    }

    /// <summary>Adds a test control that ends a coin round with a win for the player.</summary>
    sealed class Wins(Lumora.TableServer.Play.Tables tables) : IFeature
    {
        public void Register(Web.Paths paths, Routes routes, Hooks hooks) { }

        /// <summary>
        /// Hands Tables.Keep a finished round, so that none has to be played. Its one seat is the
        /// player's, marked as won, with the multiple taken from the command.
        /// </summary>
        [Lever("win multiple", "ends a coin round with a win for the player")]
        void Win(LeverCommand command) =>
            tables.Keep(new(7, 1, 1, 1, 2, 0, 0, 0, 0, "{}", "[]", [new(command.Uid, 500, true, command.Number("multiple"))], [], []));
    }
}
