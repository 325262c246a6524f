/*
 * Plays a round to its end and opens the bonus window with that round's own result and offers. The
 * amount on the window is then compared with what claiming adds to the server's account and to the
 * client's wallet.
 */
using Lumora.Client.Tests.TableView;

namespace Lumora.Client.Tests.Relief;

public sealed class GodOfWealthTests
{
    [Fact]
    public void The_window_pays_the_bonus_that_it_shows()
    {
        using var table = new SolidTable(GameType.TypeXueLiuChengHe);
        table.UntilMyTurn();
        table.PlayBySelf();
        Push_Desk_RoundEndInfo? End() =>
            table.Game.Road.Received.Select(heard => heard.What.PushDeskRoundEndInfo).LastOrDefault(end => end != null);
        table.Until(() => End() != null, "the round's end", 600);
        table.Advance(6);
        var (accounts, uid) = (table.Game.Server.Accounts, GameContext.Uid);
        // The window is opened with the own seat's income. A round that brought nothing would
        // leave no bonus to check, so zero fails here.
        var money = End()!.BeanDeskSCMJRoundItemInfo.ResultList.First(seat => seat.Uid == uid).ActualCoinIncome64;
        Assert.NotEqual(0, money);
        // Read after the round is settled, so that the difference is the bonus alone.
        var before = accounts.Find(uid)!.Coin;

        CaiShenJiangLinMgr.Instance.SetInfo([.. End()!.NewSystemPaidShareDouble]);
        App.WindowManager.Open(WindowConst.CaiShenJiangLinWindow, money, 0, money > 0 ? 0 : 1);
        table.Advance(0.5f);
        var shown = long.Parse(table.Game.Text("CaiShenJiangLinWindow/labCoin"));
        table.Game.Click("CaiShenJiangLinWindow/claimBtn");
        table.Advance(7);
        Assert.Equal((before + shown, before + shown), (accounts.Find(uid)!.Coin, Wallet.Current.Coins));
        Assert.Null(table.Game.Find("CaiShenJiangLinWindow"));
    }
}
