/*
 * Checks the packs offered to a player who has run out of money in a round: their prices, buying
 * one, letting the time run out and the daily free pack. Apart from the price table, the tests
 * start from GoBroke, which plays a real round until the packs appear and hands over the table,
 * which the caller disposes.
 */
using Lumora.Client.Tests.TableView;
using Lumora.TableServer;

namespace Lumora.Client.Tests.Relief;

public sealed class ReviveTests
{
    /// <summary>
    /// InitLevel picks three levels for the room and GetCoinData prices them. A multiple of 2
    /// halves the prices and rounds up: 10, 45 and 80 become 5, 23 and 40. The first and third rows
    /// show that 50,000 leads to the same packs as the lower or as the upper limit.
    /// </summary>
    [Theory]
    [InlineData(50_000, 0, false, 1, new[] { 10, 45, 80 })]
    [InlineData(50_000, 0, false, 2, new[] { 5, 23, 40 })]
    [InlineData(1000, 50_000, false, 1, new[] { 10, 45, 80 })]
    [InlineData(200_000_000, 1_000_000_000, true, 1, new[] { 20, 60, 100 })]
    public void The_packs_grow_with_the_room(long least, long most, bool beans, int multiple, int[] prices) =>
        Assert.Equal(
            prices,
            GameResurrectionWindow
                .InitLevel(least, most, beans)
                .Select(level => GameResurrectionWindow.GetCoinData(level, beans, multiple).price)
        );

    [Fact]
    public void A_pack_is_paid_once_and_its_shield_takes_the_next_lost_win()
    {
        using var table = GoBroke();
        var (accounts, uid) = (table.Game.Server.Accounts, GameContext.Uid);
        // The tickets are set on the server and in the client's wallet, so both start from 25.
        // That would pay for two packs at 10, so a second payment would show as 5 left, not 15.
        table.Game.TestControls.SetBalance(uid, Currency.Ticket, 25);
        Wallet.Current.Set(RewardType.Ticket, 25);
        List<int> shields = [];
        long? shieldedLoss = null;
        // The listeners are added before the purchase, because the first count of shields comes
        // with it.
        App.MessageCenter.AddListener(SocketMsg.PushJinZhongZhaoInfo, body => shields.Add(((PbMessage)body!).PushJinZhongZhaoInfo.Count));
        App.MessageCenter.AddListener(
            SocketMsg.SocketCoinUpdate,
            body =>
            {
                if (((PbMessage)body!).PushDeskCoinUpdate.UpdateInfo.GetValueOrDefault(uid) is { UpdateType: 1 } own)
                    shieldedLoss = own.UpdateNum64;
            }
        );
        var pack = table.Game.Find("pack0")!.GetComponent<GameResurrectionItem>()!;
        pack.OnBuy();
        pack.OnBuy();
        table.Until(() => !App.WindowManager.IsShow(WindowConst.GameResurrectionWindow), "the revival", 2);
        Assert.Equal((15, 15L, 100_000L), (Wallet.Current.Tickets, (long)accounts.Find(uid)!.Ticket, Wallet.Current.Coins));

        // The shielded loss arrives as a coin update of 0, and the count of shields falls from 2
        // to 1.
        table.Until(() => shieldedLoss != null, "a shielded loss", 300);
        Assert.Equal(0, shieldedLoss);
        Assert.Equal([2, 1], shields);
    }

    [Fact]
    public void When_the_time_is_up_the_player_is_asked_and_then_concedes()
    {
        using var table = GoBroke();
        // A player who comes back from another program is shown the packs again, and has no less time for it.
        App.WindowManager.Open(WindowConst.GameResurrectionWindow, 15);
        table.Advance(10);
        Assert.False(App.WindowManager.IsShow(WindowConst.GameResurrectionConfirmWindow));
        // The question may come 10 to 27 seconds after the packs were reopened. Nothing is
        // conceded until it too has gone unanswered.
        table.Until(() => App.WindowManager.IsShow(WindowConst.GameResurrectionConfirmWindow), "the question", 17);
        Assert.DoesNotContain("home.desk.giveup", table.Game.Road.Routes);
        table.Advance(1.6f);
        // Exactly one concession may be sent, although the packs were opened twice.
        Assert.Single(table.Game.Road.Routes, "home.desk.giveup");
        Assert.False(App.WindowManager.IsShow(WindowConst.GameResurrectionConfirmWindow));
    }

    [Fact]
    public void The_open_packs_follow_the_days_count_of_free_ones()
    {
        using var table = GoBroke(GameType.TYPE_CRAZYMJ_BUXIPAI);
        // With one free pack a day, none used gives four packs and one used gives three. Going
        // back to 0 shows that the open window also gains a pack. Five names are searched, so a
        // fifth pack would be noticed.
        foreach (var (used, packs) in ((int, int)[])[(0, 4), (1, 3), (0, 4)])
        {
            table.Game.TestControls.Answer(
                "login/get-relief-count",
                Json.Parse($$"""{"code":0,"data":{"reliefInfo":{"freeLifeCount":1,"freeLifeBean":20000000},"freeLifeCount":{{used}} } }""")!
            );
            App.AlmsMgr.GetReliefInfo();
            table.Advance(0.5f);
            Assert.Equal(packs, Enumerable.Range(0, 5).Count(i => table.Game.Find($"pack{i}") != null));
        }
    }

    static SolidTable GoBroke(GameType type = GameType.TypeXueLiuChengHe)
    {
        var table = new SolidTable(type);
        table.UntilMyTurn();
        // Leaves the player a single coin or bean, whichever the game is played for, so that the
        // next loss brings up the packs.
        table.Game.TestControls.SetBalance(GameContext.Uid, GameUtils.IsBeanType(type) ? Currency.Bean : Currency.Coin, 1);
        table.PlayBySelf();
        table.Until(() => App.WindowManager.IsShow(WindowConst.GameResurrectionWindow), "the packs", 300);
        table.Advance(0.3f);
        return table;
    }
}
