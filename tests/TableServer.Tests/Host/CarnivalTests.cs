/*
 * Drives the lottery through its web paths and checks who may win, check a code, claim and see a
 * prize. xUnit makes a new instance for each test, so each has its own Desk, whose clock the
 * constructor sets to a Friday on which the draw is already over. Tests usually call Win to hand
 * the player a prize, Check to enter the secret code and then Claim, and this order matters
 * because a claim without a checked code is refused. Time limits are tested by moving the clock of
 * the desk's loop, never by waiting.
 */
using System.Text.Json.Nodes;
using Lumora.TableServer.Carnival;

namespace Lumora.TableServer.Tests.Host;

/// <summary>The lottery's limits, claims and privacy, asked over HTTP.</summary>
public sealed class CarnivalTests : IAsyncDisposable
{
    /// <summary>
    /// Milliseconds since the Unix epoch, a Friday at 12:30 UTC. Tests add or subtract days of
    /// 86,400,000 ms, and divide by 1000 where the server stores seconds.
    /// </summary>
    const long FridayAfterDraw = 1_804_249_800_000;

    // The kinds of prize.
    const int Phone = 503,
        Membership = 505,
        Beans = 507;

    // The server's result codes.
    const int Blocked = 5209,
        NotClaimable = 5212,
        WrongPhoneCode = 5214,
        NotEntered = 5222;

    readonly Desk desk = new();

    public CarnivalTests() => desk.Loop.SetClock(FridayAfterDraw);

    public ValueTask DisposeAsync() => desk.DisposeAsync();

    JsonNode Ask(string path, string query = "")
    {
        // The session of the first login may have run out when the clock was set.
        var session = (string)desk.Raw("login/game-login?&_t=22&code=0123456789abcdef")["data"]!["session"]!;
        return desk.Raw($"vmr/{path}?{query}&session={session}");
    }

    /// <summary>
    /// Returns the data and not the result code, because a wrong or blocked code is reported inside
    /// it as err_num, err_code and err_rest. The right code is the player's own uid.
    /// </summary>
    JsonNode Check(object code) => Ask("festiva/app-my-award-current-records", $"sign_code={code}")["data"]!;

    /// <summary>
    /// Zero means that the claim was accepted; any other value is one of the result codes above.
    /// </summary>
    int Claim(string query = "") => (int)Ask("festiva/get-award", query)["code"]!;

    /// <summary>
    /// Gives the prize through a test lever instead of the draw, so that a test does not depend on
    /// luck. The loop is advanced before returning, so that callers find the prize in place.
    /// </summary>
    void Win(int award)
    {
        desk.Server.TestControls!.Pull(
            new()
            {
                ["lever"] = "carnival-prize",
                ["award"] = award,
                ["uid"] = desk.Uid,
            }
        );
        desk.Loop.Advance();
    }

    [Fact]
    public void A_merge_moves_money_and_items_and_closes_the_old_account()
    {
        var (accounts, controls) = (desk.Server.Accounts, desk.Server.TestControls!);
        // Taken before the merge, so that the test can show later that this very session has
        // ended.
        var old = (string)desk.Raw("login/game-login?&_t=22&code=0123456789abcdef")["data"]!["session"]!;
        controls.Pull(new() { ["lever"] = "mini-account" });
        desk.Loop.Advance();
        var kept = (long)Ask("festiva/festival-combine-info")["data"]!["uid"]!;
        const long Now = FridayAfterDraw / 1000;
        // One item is counted, the other ends at a time.
        const int NoLoseCard = 130001,
            DeskCloth = 310001;
        // Both accounts get the timed item, with 1000 and 500 seconds left, while the counted one
        // is with the old account alone. So the merge has to both add up and move.
        accounts.InTransaction(() =>
        {
            accounts.SetItem(desk.Uid, NoLoseCard, 2);
            accounts.SetItem(desk.Uid, DeskCloth, Now + 1000);
            accounts.SetItem(kept, DeskCloth, Now + 500);
        });
        // The sum must be read before the merge, which empties the old account.
        var coins = desk.Coins + accounts.Find(kept)!.Coin;

        controls.Pull(new() { ["lever"] = "merge" });
        desk.Loop.Advance();
        Assert.Equal((0, coins), (desk.Coins, accounts.Find(kept)!.Coin));
        // The counted item moves as it is. Of the timed item the remaining times are added, 1000 +
        // 500 = 1500 seconds from now; keeping the later end would give 1000.
        Assert.Equal(
            (0, 2, Now + 1500),
            (accounts.Item(desk.Uid, NoLoseCard), accounts.Item(kept, NoLoseCard), accounts.Item(kept, DeskCloth))
        );
        // The session of the old account no longer logs in, while the login code that Ask uses
        // still works and now shows the account as bound.
        Assert.NotEqual(0, (int)desk.Raw($"login/game-login?&_t=21&code={old}")["code"]!);
        Assert.Equal(1, (int)Ask("festiva/festival-combine-info")["data"]!["bindMode"]!);
    }

    [Fact]
    public void Ten_wrong_codes_block_even_the_right_one_for_a_while()
    {
        Win(Beans);
        // The count rises by one with each wrong code, and the tenth is still answered with its
        // number. The block shows from the eleventh try on.
        for (var wrong = 1; wrong <= 10; wrong++)
            Assert.Equal(wrong, (int)Check("1")["err_num"]!);
        var blocked = Check(desk.Uid);
        Assert.Equal((Blocked, 600, null), ((int)blocked["err_code"]!, (int)blocked["err_rest"]!, blocked["my_records"]));
        // The block lasts 600 seconds, so 601 is just past its end. The right code then works
        // without another step.
        desk.Loop.SetClock(FridayAfterDraw + 601_000);
        Assert.Equal((int)PrizeStatus.Checked, (int)Check(desk.Uid)["my_records"]!["status"]!);
    }

    [Fact]
    public void Beans_are_paid_once_and_only_after_the_code_was_checked()
    {
        Win(Beans);
        var before = desk.Account.Bean;
        Assert.Equal(NotClaimable, Claim());
        Check(desk.Uid);
        // The tuple is evaluated from left to right: the first claim pays, the second is refused.
        Assert.Equal((0, NotClaimable), (Claim(), Claim()));
        // Checking the code again must not make a paid prize claimable again. The balance below
        // would show a second payment.
        Check(desk.Uid);
        Assert.Equal(NotClaimable, Claim());
        Assert.Equal(before + 50_000_000, desk.Account.Bean);
    }

    [Fact]
    public void An_unclaimed_prize_expires_with_its_period()
    {
        Win(Beans);
        Check(desk.Uid);
        // Three days later the period is over. The code was checked in time, so the refusal comes
        // from the expiry and not from a missing check.
        desk.Loop.SetClock(FridayAfterDraw + 3 * 86_400_000);
        Assert.Equal(NotClaimable, Claim());
        Assert.Equal((int)PrizeStatus.Expired, (int)Ask("festiva/my-award-records")["data"]!["records"]![0]!["status"]!);
    }

    [Fact]
    public void Only_who_has_finished_a_coin_round_in_that_week_wins_prizes()
    {
        // Back to the Tuesday before the draw, so that sign-ins and the round count for that week.
        desk.Loop.SetClock(FridayAfterDraw - 3 * 86_400_000);
        desk.SignIn();
        // Sixty other accounts sign in but play nothing. With so many of them, a draw that let
        // them in would very likely pick one.
        for (var i = 0; i < 60; i++)
        {
            var session = (string)desk.Raw($"login/game-login?&_t=22&code=another-account-{i}")["data"]!["session"]!;
            Assert.Equal(0, (int)desk.Raw($"vmr/festiva/sign?&session={session}")["code"]!);
        }
        Ask("festiva/sign");
        desk.Say(
            new()
            {
                ReqCmd = "stage.home.match",
                ReqHomeMatch = new() { ServerId = 10101 },
            }
        );
        // The round must have ended before the clock moves on, or it would not count for the week
        // of the draw.
        desk.Await(message => message.PushDeskRoundEndInfo);
        Assert.False(HasNews());
        desk.Loop.SetClock(FridayAfterDraw);
        Assert.True(HasNews());
        // Reads three pages at offsets 0, 20 and 40 and keeps the uids from FirstPerson upwards.
        // The player need not win, but no other person may.
        var people = Enumerable
            .Range(0, 3)
            .SelectMany(page => Ask("festiva/award-records", $"fid=7&fs={20 * page}")["data"]!["records"]!.AsArray())
            .Select(record => (long)record!["uid"]!)
            .Where(uid => uid >= Accounts.AccountStore.FirstPerson);
        Assert.DoesNotContain(people, uid => uid != desk.Uid);
        Assert.NotEqual(NotEntered, (int)Check(desk.Uid)["err_code"]!);
        Assert.False(HasNews());

        bool HasNews() => (bool)Ask("festiva/get")["data"]!["has_news"]!;
    }

    /// <summary>
    /// The next period's list normally has 45 prizes. An unclaimed phone is added to it and makes
    /// 46; unclaimed beans lapse, and it stays at 45.
    /// </summary>
    [Theory]
    [InlineData(Phone, 46)]
    [InlineData(Beans, 45)]
    public void Only_an_unclaimed_big_prize_is_drawn_again(int award, int prizes)
    {
        Win(award);
        desk.Loop.SetClock(FridayAfterDraw + 7 * 86_400_000);
        Assert.Equal(prizes, (int)Ask("festiva/award-records", "fid=8")["data"]!["totalNum"]!);
    }

    [Fact]
    public void A_delivery_needs_its_phone_code_and_stays_out_of_the_winners_list()
    {
        const string form = "phone=13800001234&data=Chen|Area|Street&code=";
        Win(Phone);
        Check(desk.Uid);
        // The code 1234 is refused as long as no phone code was asked for, and accepted
        // afterwards. The wrong 9999 in between does not use it up.
        Assert.Equal(WrongPhoneCode, Claim(form + "1234"));
        Ask("phone-msg/get-code", "phone=13800001234");
        Assert.Equal((WrongPhoneCode, 0), (Claim(form + "9999"), Claim(form + "1234")));
        var winners = Ask("festiva/award-records", "fid=7")["data"]!["records"]!.ToJsonString();
        Assert.Contains($"{desk.Uid}", winners);
        Assert.DoesNotMatch("Street|13800001234", winners);
    }

    [Fact]
    public void Days_of_membership_are_added_to_those_that_are_left()
    {
        desk.Server.TestControls!.Pull(new JsonObject { ["lever"] = "member", ["days"] = 2 });
        Win(Membership);
        Check(desk.Uid);
        // The lever gives 2 days and the prize 7, so 9 are left. Claim stands first in the tuple
        // because the days must be read after it.
        Assert.Equal((0, 9L), (Claim(""), MembershipDays));
    }

    [Fact]
    public void A_secret_code_works_once_in_its_own_period()
    {
        const int Expired = 3006,
            Used = 3007,
            Unknown = 3010,
            WrongAccount = 3014;
        // The account goes along as tuid, so a test can name another one than the player who is
        // logged in.
        int Redeem(string code, long account) =>
            (int)Ask("exchange-code/got", $"code={Uri.EscapeDataString(code)}&tuid={account}")["code"]!;
        // The order matters. The try for account 5 must not use up the code, as the fourth call
        // still succeeds with it, and only the fifth finds it used. Period 7 is current here, so 8
        // is unknown and 6 expired.
        Assert.Equal(
            [WrongAccount, Unknown, Expired, 0, Used],
            [
                Redeem("嘉年华7", 5),
                Redeem("嘉年华8", desk.Uid),
                Redeem("嘉年华6", desk.Uid),
                Redeem("嘉年华7", desk.Uid),
                Redeem("嘉年华7", desk.Uid),
            ]
        );
        Assert.Equal(7, MembershipDays);
    }

    /// <summary>
    /// Whole days from the loop's clock to the end of the membership. The division drops a part of
    /// a day, so 6.9 days count as 6.
    /// </summary>
    long MembershipDays => ((long)Ask("user/profile")["data"]!["hyInfo"]!["endTime"]! - desk.Loop.Now / 1000) / 86_400;
}
