/*
 * Checks the tile counter and the key by which a hand is looked up. The long test buys and uses a
 * counter card, then compares the window with the server's own count on each of its turns, with a
 * lost connection in between. The short ones cover closing the window while updates are pending
 * and choosing the tile that leaves the hand.
 */
using Lumora.Client.Tests.TableView;

namespace Lumora.Client.Tests.Relief;

public sealed class TileCounterTests
{
    [Fact]
    public void A_counter_closed_just_after_two_turns_counts_no_more()
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu);
        table.UntilMyTurn();
        App.WindowManager.Open(WindowConst.CardRecordWindow);
        App.MessageCenter.Dispatch(EventConst.UpdateCardRecordView);
        App.MessageCenter.Dispatch(EventConst.UpdateCardRecordView);
        App.WindowManager.Close(WindowConst.CardRecordWindow);
        table.Advance(1); // an error in the log fails the test
    }

    [Theory]
    [InlineData(GameType.TypeTuiDaoHu)]
    [InlineData(GameType.TypeXueLiuChengHe)]
    [InlineData(GameType.TYPE_CRAZYMJ)]
    [InlineData(GameType.TYPE_HONGZHONGXUELIU)]
    [InlineData(GameType.TYPE_CRAZYMJ_BUXIPAI)]
    public void One_card_counts_the_unseen_tiles_through_a_round_and_a_reconnect(GameType game)
    {
        using var table = new SolidTable(game);
        var (server, uid) = (table.Game.Server, GameContext.Uid);
        MahjongSocketCmd.ReqExchangeMoreItems(7, CardRecordButton.UseCard, 3);
        table.UntilMyTurn();
        MahjongSocketCmd.ReqMoreItems();
        table.Advance(0.2f);
        table.Game.Click("counterBtn");
        table.Advance(0.5f);
        table.Game.Click("useBtn");
        // A second use right after the click must not spend another card: of the three bought, two
        // have to be left at the end.
        CardRecordButton.Use();
        table.Advance(0.5f);

        Assert.NotNull(Json.Parse<HomeConfig>(table.Model.homeInfo!.HomeConfig));
        var turn = 0;
        for (; !IsOver(); turn++)
        {
            // On the fourth turn the window is closed and the connection cut. The reopened counter
            // has to match the server again, including tiles seen before the break.
            if (turn == 3)
            {
                App.WindowManager.Close(WindowConst.CardRecordWindow);
                table.Game.TestControls.Close(uid);
                table.Advance(6);
                table.UntilMyTurn();
                table.Game.Click("counterBtn");
                table.Advance(0.3f);
            }
            // The cells are fetched anew on each turn, since the reconnect brings a new window.
            var cells = App.WindowManager.GetWindowObject(WindowConst.CardRecordWindow)!.GetComponentsInChildren<JiPaiQiCard>().ToList();
            int[] counts = [];
            table.Game.TestControls.UnseenTiles(uid, told => counts = told);
            table.Advance(0.1f);
            // Spreads the counts into a sorted list of tiles: counts 0, 2, 1 give 1 1 2. Tiles
            // with a count of zero vanish on both sides, so it does not matter whether the window
            // has a cell for them.
            var unseen = counts.SelectMany((count, cid) => Enumerable.Repeat(cid, count));
            Assert.Equal(unseen.Order(), cells.SelectMany(cell => Enumerable.Repeat(cell.Cid, cell.Num)).Order());
            // After a win the game discards by itself.
            for (var waited = 0; waited < 20 && table.IsMyTurn; waited++)
                table.Advance(0.1f);
            if (table.IsMyTurn)
                table.PlayBySelf();
            table.Until(() => !table.IsMyTurn, "the discard");
            // Switches automatic play off again and waits for the next own turn. The turn may have
            // passed during the 1.2 seconds, so it is checked once more.
            do
            {
                MahjongSocketCmd.SetAutoPlay(table.Model.deskInfo!.HomeId, false);
                table.Until(() => table.IsMyTurn || IsOver(), "the next turn or the end", 200);
                table.Advance(1.2f);
            } while (!table.IsMyTurn && !IsOver());
        }
        // A shorter round would pass without having tested the reconnect.
        Assert.True(turn > 3, $"the round ended after {turn} turns, before the reconnect");
        Assert.Equal(2, server.Accounts.Item(uid, CardRecordButton.UseCard));

        bool IsOver() => table.Game.Road.Received.Any(heard => heard.What.PushDeskRoundEndInfo != null);
    }

    /// <summary>
    /// The hand is 5 3 3 12 7, with Wid rising from 1 to 5. When no tile is named, the last one, 7,
    /// leaves and is written back to named. A named 3 takes away just one of the two, and the rest
    /// is sorted into the key.
    /// </summary>
    [Theory]
    [InlineData(0, 7, "_3_3_5_12")]
    [InlineData(5, 5, "_3_3_7_12")]
    [InlineData(3, 3, "_3_5_7_12")]
    public void A_hand_is_named_without_the_tile_that_leaves(int named, int leaves, string key)
    {
        var hand = ((int[])[5, 3, 3, 12, 7]).Select((cid, i) => new Bean_Card_HandCardInfo { Cid = cid, Wid = i + 1 });
        Assert.Equal(key, CardTingPanelNew.GetCardKeys(hand, ref named));
        Assert.Equal(leaves, named);
    }
}
