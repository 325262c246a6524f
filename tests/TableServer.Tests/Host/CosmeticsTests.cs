/*
 * Buys, wears and loses clothing over the web paths, and sends blessings over the message
 * connection, to check what is charged and what the player then wears. Tests set the ticket
 * balance first, make the request and compare the balance, so that a refusal which still takes
 * tickets is noticed. What is worn is read from the dress field, a string that holds JSON of its
 * own and must be parsed a second time.
 */
using System.Text.Json.Nodes;

namespace Lumora.TableServer.Tests.Host;

public sealed class CosmeticsTests : IAsyncLifetime
{
    readonly Desk desk = new();

    public Task InitializeAsync() => Task.CompletedTask;

    public async Task DisposeAsync() => await desk.DisposeAsync();

    [Fact]
    public void A_suit_bought_for_ever_is_owned_with_its_members_and_not_sold_again()
    {
        desk.Tickets = 5000;
        var dress = JsonNode.Parse((string)desk.Ask("vmr/cloth/get", "&id=101002&pid=2")["data"]!["dressInfo"]!["dress"]!)!;
        // An end of -1 stands for ownership without end. The suit 101002 brings its member 901001
        // along with the same end.
        Assert.Equal((-1, -1), ((long)dress["101002"]!, (long)dress["901001"]!));
        Assert.NotEqual(0, (int)desk.Ask("vmr/cloth/get", "&id=101002&pid=0")["code"]!);
        Assert.Equal(5000 - 1980, desk.Tickets);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_member_wears_a_member_item_unpaid_until_the_membership_ends(int sellType)
    {
        // Changes the row in the running server's configuration, so that one item can be tested
        // with both sell types.
        desk.Server.Configurations["cloth_config"].First(row => (int)row!["id"]! == 901003)!["sellType"] = sellType;
        desk.Tickets = 100;
        Assert.NotEqual(0, (int)desk.Ask("vmr/cloth/set", "&id=901003")["code"]!);

        Member(days: 1);
        Assert.Equal(901003, WornBack(desk.Ask("vmr/cloth/set", "&id=901003")));
        // Asking to buy it as well must leave all 100 tickets in place.
        desk.Ask("vmr/cloth/get", "&id=901003&pid=0");
        Assert.Equal(100, desk.Tickets);

        // Two days back outweigh the one day given above, so the membership has ended.
        Member(days: -2);
        Assert.NotEqual(901003, WornBack(desk.Ask("vmr/cloth/get-info")));

        void Member(int days) => desk.Server.TestControls!.Pull(new JsonObject { ["lever"] = "member", ["days"] = days });

        static int? WornBack(JsonNode answer) => (int?)JsonNode.Parse((string)answer["data"]!["dressInfo"]!["dress"]!)!["cd"];
    }

    [Fact]
    public void What_a_clock_that_was_ahead_has_taken_off_is_worn_again_when_it_is_right()
    {
        const long Hour = 3_600_000;
        var today = desk.Loop.Now;
        desk.Server.Accounts.InTransaction(() => desk.Server.Accounts.SetItem(desk.Uid, 100_001, (today + Hour) / 1000));
        Assert.Equal(100_001, Frame(desk.Ask("vmr/cloth/set", "&id=100001")));
        // Two hours ahead, the item with one hour left has run out and is taken off. One minute
        // after the start it has 59 minutes left and must be worn again without a new request to
        // set it.
        desk.Loop.SetClock(today + 2 * Hour);
        Assert.NotEqual(100_001, Frame(desk.Ask("vmr/cloth/get-info")));
        desk.Loop.SetClock(today + 60_000);
        Assert.Equal(100_001, Frame(desk.Ask("vmr/cloth/get-info")));

        static int? Frame(JsonNode answer) => (int?)JsonNode.Parse((string)answer["data"]!["dressInfo"]!["dress"]!)!["av"];
    }

    /// <summary>
    /// Prices below and above the range are refused. The last value, 2^32, would become the valid
    /// price 0 if it were cut to 32 bits.
    /// </summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(3)]
    [InlineData(1L << 32)]
    public void A_price_that_the_item_does_not_have_is_refused(long pid)
    {
        desk.Tickets = 5000;
        Assert.NotEqual(0, (int)desk.Ask("vmr/cloth/get", $"&id=101002&pid={pid}")["code"]!);
        Assert.Equal(5000, desk.Tickets);
    }

    /// <summary>
    /// The columns are id, number, tickets before and after. Three of 610 cost 6, so 5 tickets buy
    /// none and stay 5, not 1 after two of them. The numbers 11 and -3 and the id 1 are refused,
    /// and a negative number must not add tickets.
    /// </summary>
    [Theory]
    [InlineData(610, 3, 6, 0)]
    [InlineData(608, 3, 6, 2)]
    [InlineData(610, 3, 5, 5)]
    [InlineData(610, 11, 99, 99)]
    [InlineData(610, -3, 9, 9)]
    [InlineData(1, 1, 9, 9)]
    public void A_blessing_is_charged_whole_or_not_at_all(int id, int times, long before, long after)
    {
        desk.Tickets = before;
        desk.Send(
            new()
            {
                ReqCmd = "stage.player.shortcut",
                ReqHomeShortcutText = new()
                {
                    Type = 5,
                    Id = id,
                    SendNum = times,
                },
            }
        );
        Assert.Equal(after, desk.Tickets);
    }
}
