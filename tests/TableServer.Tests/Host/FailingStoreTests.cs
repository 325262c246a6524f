/*
 * Each claim runs first on an undisturbed desk, which yields the expected replies and the expected
 * database rows. A second desk, prepared in the same way, then gets the same request again and
 * again, with its first write failing, then its second, and so on, until an attempt meets no
 * failure. After a failed attempt its rows must equal those from before, so the next one starts
 * from the same state on the same desk. The comparison of the two desks holds only while Prepare
 * gives both of them equal rows.
 */
using System.Text.Json.Nodes;
using Google.Protobuf;
using Protocol;

namespace Lumora.TableServer.Tests.Host;

/// <summary>Fails the store at each write of a claim in turn: nothing may be stored or sent unless everything is.</summary>
public sealed class FailingStoreTests
{
    /// <summary>
    /// The battle number is repeated as the literal battleId 7 in the system_paid2 and
    /// use_item_card requests below, so both places have to change together.
    /// </summary>
    const int LostBattle = 7,
        StorageFault = 401;

    /// <param name="request">An HTTP path, or a message for the socket as JSON.</param>
    [Theory]
    [InlineData("vmr/app/update-award?version=3.3.5")]
    [InlineData("vmr/user-id-card/award?")]
    [InlineData("vmr/active/app-daily-signin-get-award?")]
    [InlineData("vmr/active/app-new-user-award-get?day=1")]
    [InlineData("login/get-relief-award?gettype=0")]
    [InlineData("vmr/user/export-new-award2?")]
    [InlineData("vmr/user/export-award2?")]
    [InlineData("vmr/user/export-day-award2?")]
    [InlineData("vmr/user/get-lose-break-award?code=HUILAI-2024")]
    [InlineData("""{"ReqCmd":"stage.player.get_apptask2_awards","ReqAppTask2GetAward":{"tid":3}}""")]
    [InlineData("login/award?")]
    [InlineData("vmr/festiva/get-award?")]
    [InlineData("vmr/relief/get-free-life-award?")]
    [InlineData("vmr/relief/free-bean?")]
    [InlineData("vmr/relief/free-coin?")]
    [InlineData("vmr/relief/get-bean-relief-award?gettype=1")]
    [InlineData("vmr/game/video-reward?")]
    [InlineData("vmr/shop/ticket-exchange-coin?productId=12011")]
    [InlineData("sandbox/pay/settle?")]
    [InlineData("vmr/noble/get?level=1")]
    [InlineData("""{"ReqCmd":"stage.player.fire_supply_coin","ReqFireSupplyCoin":{}}""")]
    [InlineData("vmr/cloth/get?id=310001&pid=0")]
    [InlineData("""{"ReqCmd":"stage.player.http_request","ReqHttpRequest":{"cmd":"vmr/relief/get-free-life-award"}}""")]
    [InlineData("""{"ReqCmd":"stage.player.system_paid2","ReqStageSystemPaid":{"battleId":7,"roundId":1}}""")]
    [InlineData("""{"ReqCmd":"stage.player.use_item_card","ReqStageUseItemCard":{"battleId":7,"itemId":130001,"count":1}}""")]
    [InlineData("""{"ReqCmd":"stage.player.get_online_activity_awards","ReqOnlineActivityGetAward":{"tid":1}}""")]
    [InlineData("""{"ReqCmd":"stage.player.shortcut","ReqHomeShortcutText":{"type":5,"id":610,"sendNum":2}}""")]
    public async Task A_claim_happens_whole_or_not_at_all(string request)
    {
        await using var undisturbed = Prepare();
        var untouched = Stored(undisturbed);
        var expected = Send(undisturbed, request);
        // A request that is refused without storing anything would pass the comparisons below
        // without testing a claim, so it has to change some row here.
        Assert.NotEqual(untouched, Stored(undisturbed));

        await using var desk = Prepare();
        var before = Stored(desk);
        // The loop needs no upper bound: it ends with the first attempt that makes fewer writes
        // than the number set to fail. A claim of three writes fails at 1, 2 and 3, and goes
        // through whole when failing is 4.
        for (var failing = 1; ; failing++)
        {
            var writes = 0;
            // Assigning the hook anew ties it to this attempt's own counter, so the writes of
            // earlier attempts do not count.
            desk.Server.Database.BeforeWrite = () =>
            {
                if (++writes == failing)
                    throw new IOException("The disk is full.");
            };
            var told = Send(desk, request);
            if (writes < failing)
            {
                // A claim has at least its mark or price, its payment and the commit.
                Assert.True(writes >= 3, "The claim was refused.");
                Assert.Equal(expected, told);
                Assert.Equal(Stored(undisturbed), Stored(desk));
                return;
            }
            // Send leaves out an HTTP error, so for a path too the single entry is a socket
            // message, written as JSON, that carries the fault code.
            Assert.Equal(StorageFault, JsonParser.Default.Parse<PbMessage>(Assert.Single(told)).ResCode);
            Assert.Equal(before, Stored(desk));
            // Taking the error also empties the list. Anything left in it would fail the test when
            // the desk is disposed.
            Assert.Single(desk.TakeErrors());
        }
    }

    /// <summary>A poor player who has just lost a round, on a Saturday noon, when everything can be claimed.</summary>
    static Desk Prepare()
    {
        // The callback runs before the desk signs in, so the first login already sees these
        // switches.
        var desk = new Desk(login =>
            login["open"] = new JsonObject
            {
                ["signIn"] = true,
                ["novice"] = true,
                ["onlineRewards"] = true,
                ["carnival"] = true,
            }
        );
        // The result is 04:30 UTC on the day number after the present one, which is 12:30 at
        // UTC+8. It is in milliseconds, whereas the notes below divide by 1000 to get seconds.
        var halfPastNoon = (LocalDay.Of(desk.Loop.Now) + 1) * 86_400_000 + 4 * 3_600_000 + 30 * 60_000;
        desk.Loop.SetClock(halfPastNoon);
        (desk.Coins, desk.Tickets) = (10, 100);
        desk.Server.Database.InTransaction(() =>
        {
            desk.Server.Accounts.SetNote(desk.Uid, "realNameReward", 0);
            desk.Server.Accounts.SetNote(desk.Uid, "nobleExperience", 600);
            // The player has 10 coins, far below the 600 000 given here, and the minute left on
            // the note outlasts the claims as long as the clock stands still.
            desk.Server.Accounts.SetNote(
                desk.Uid,
                "firePower",
                new JsonObject { ["until"] = halfPastNoon / 1000 + 60, ["coins"] = 600_000 }
            );
            var database = desk.Server.Database;
            // Old enough for the returning players' code, young enough for the newcomer's week.
            database.Run("UPDATE accounts SET created = $1, bean = 0 WHERE uid = $2", halfPastNoon - 7 * 86_400_000L, desk.Uid);
            database.AccountState<Lobby.Transfers.Awards>("transfers").Set(desk.Uid, new() { PeriodEnd = halfPastNoon / 1000 + 60 });
            // With two claimed and five rounds played, this goes with the request for tid 3.
            database.AccountState<Lobby.MatchTasks.Progress>("match-tasks").Set(desk.Uid, new() { Claimed = 2, Rounds = 5 });
            desk.Server.Accounts.SetItem(desk.Uid, 130001, 1);
        });
        desk.Server.Database.InTransaction(() =>
        {
            var beans = new Carnival.Prize
            {
                Uid = desk.Uid,
                Fid = 7,
                Award = 507,
                Status = Carnival.PrizeStatus.Checked,
            };
            desk.Server.Database.AccountState<Carnival.Draws.Draw>("carnival-draws").Set(7, new() { Prizes = [beans] });
        });
        // The order id must match the one in the body that Send passes to the sandbox path. With
        // three dollar signs a value needs three braces, so the JSON's own closing pair stays as
        // text.
        desk.Raw(
            $"sandbox/pay/open?token={desk.Server.PaymentToken}",
            $$$"""{"order":{"orderId":"order-0001","uid":{{{desk.Uid}}},"price":6,"pType":"10_10001____"}}"""
        );
        // The 500 lost in round 1 of this battle is what the system_paid2 request refers to by
        // battleId and roundId.
        PlayedSeat[] seats = [new(desk.Uid, -500, false)];
        desk.Server.History.Write(new PlayedRound(LostBattle, 1, 1, 1, 2, 0, 0, halfPastNoon, halfPastNoon, "{}", "[]", seats, [], []));
        return desk;
    }

    /// <summary>Everything that the player receives, except for an HTTP error.</summary>
    static List<string> Send(Desk desk, string request)
    {
        var told = new List<string>();
        // A brace marks a socket message and anything else is a path. The session and token are
        // appended with an ampersand, so each path must already contain its question mark.
        if (request.StartsWith('{'))
            desk.Send(JsonParser.Default.Parse<PbMessage>(request));
        else
            desk.Server.Ask(
                $"{request}&session={desk.Session}&token={desk.Server.PaymentToken}",
                request.StartsWith("sandbox", StringComparison.Ordinal) ? """{"orderId":"order-0001","act":"pay"}""" : "",
                answer => told.AddRange(answer.Status == 200 ? [answer.Text] : [])
            );
        // An HTTP request may still be queued at this point, and its answer has to be in before
        // the list is put together.
        desk.Loop.Advance();
        // The HTTP answer comes first and the pushes after it, as text that can be compared. Take
        // empties the inbox for the next attempt, and setting the balances in Prepare has already
        // dropped the messages of the login.
        return [.. told, .. desk.Take().Select(message => message.ToString())];
    }

    /// <summary>Every row of the database, except for the random signing key.</summary>
    static List<string> Stored(Desk desk) =>
        desk
            .Server.Database.All("SELECT name FROM sqlite_master WHERE type = 'table' AND name != 'keys'", row => row.GetString(0))
            .SelectMany(table =>
                desk.Server.Database.All(
                    $"SELECT * FROM {table}",
                    row => $"{table}: {string.Join('|', Enumerable.Range(0, row.FieldCount).Select(row.GetValue))}"
                )
            )
            .ToList();
}
