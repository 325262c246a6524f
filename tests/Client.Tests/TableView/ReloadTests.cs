/*
 * Plays rounds on a SolidTable and rebuilds the client's table with Game.Reload at chosen moments,
 * then checks that it looks as before. Most comparisons go through Seen, which writes rivers,
 * melds, hand sizes, the wall and the places of the own tiles into one text. A snapshot is taken,
 * the table is reloaded, a short time passes and a second snapshot must be equal. Other tests look
 * at state that such a text would miss, such as a raised tile or the tiles chosen for an exchange.
 */
namespace Lumora.Client.Tests.TableView;

public sealed class ReloadTests
{
    /// <summary>After a lost connection the table is restored exactly, whenever the connection broke.</summary>
    [Theory]
    [InlineData(GameType.TypeTuiDaoHu, true)]
    [InlineData(GameType.TypeTuiDaoHu, false)]
    [InlineData(GameType.TypeXueZhanDaoDi, true)]
    public void The_table_stands_again_as_it_was(GameType type, bool arms)
    {
        using var table = new SolidTable(type, chance: 3, arms: arms);
        table.Until(() => table.Model.roundInfo != null, "the deal");
        for (var turn = 0; turn < 8 && table.Model.roundStatus != ERoundStatus.RoundEnd; turn++)
        {
            table.Until(() => table.IsMyTurn || table.Model.roundStatus == ERoundStatus.RoundEnd, "the own turn", 200);
            // The wait above ends on either condition, so the end of the round has to be ruled out
            // before waiting for a playable turn.
            if (table.Model.roundStatus == ERoundStatus.RoundEnd)
                break;
            table.UntilMyTurn();
            var before = Seen(table);
            table.Game.Reload();
            table.Advance(0.2f);
            Assert.Equal(before, Seen(table));
            // Takes the highest Sid among the tiles that the game logic allows to be discarded.
            var tile = table.Hand.GetHandCards().Values.Where(table.Game.Logic.CheckCanPutDownCard).MaxBy(tile => tile.Sid)!.Sid;
            // The first tap raises the tile and the second discards it.
            table.Tap(tile);
            table.Tap(tile);
            // In the middle of a motion it must come back too.
            table.Advance(0.35f + turn * 0.2f);
            // The wait before this grows from 0.35 s on the first turn to 1.75 s on the eighth, so
            // the reload cuts into the discard at different points. Nothing is compared here;
            // damage would show in the next turn's snapshots.
            table.Game.Reload();
            table.Advance(0.1f);
        }
    }

    [Fact]
    public void The_tile_drawn_after_a_kong_still_stands_apart()
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu);
        // The own 14 tiles hold a kong of 1m, and the replacement 2p completes a second one. Hence
        // 14 minus 4 plus 1 gives the 11 tiles awaited below, followed by another offer.
        table.Game.TestControls.Deal(GameContext.Uid, ["1111m 222p 457s 99s 55z"], replacements: "2p");
        table.Until(() => table.Model.roundStatus == ERoundStatus.PickUpWaitActionConfirm, "the offer of a kong");
        MahjongSocketCmd.ActionSelect((int)ActionType.AnKong, true);
        table.Until(() => table.Hand.GetCardCount() == 11, "the tile drawn after it");
        table.Until(() => table.Model.roundStatus == ERoundStatus.PickUpWaitActionConfirm, "the offer of another kong");
        // The drawn tile is a 2p, Cid 12, so that kind is left out of the comparison. The query is
        // lazy: the places are looked up in the last line, after the reload.
        var others = table.Hand.GetHandCards().Values.Where(tile => tile.Cid != 12).Select(tile => table.PlaceOf(tile.Sid).X);
        StandsAgain(table);
        // The highest Wid identifies the drawn tile, which must stand to the right of every other
        // kind.
        Assert.True(table.PlaceOf(table.Hand.GetHandCards().Values.MaxBy(tile => tile.Wid)!.Sid).X > others.Max());
    }

    [Fact]
    public void The_tile_that_was_apart_after_a_pong_still_is()
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu);
        // The fourth hand deals and has 14 tiles with a lone 5z, whose discard offers a pong to
        // the own pair. Laying down that pair takes the 13 own tiles to 11.
        table.Game.TestControls.Deal(
            GameContext.Uid,
            ["55z 666z 333555p 7z 1z", "123456789m 1199p", "123456789m 7788p", "123456789m 1199s 5z"],
            dealer: 3
        );
        table.Until(() => table.Model.roundStatus == ERoundStatus.WaitActionConfirm, "the offer of a pong");
        MahjongSocketCmd.ActionSelect((int)ActionType.Pon, false);
        table.UntilMyTurn();
        Assert.Equal(11, table.Hand.GetCardCount());
        StandsAgain(table);
    }

    static void StandsAgain(SolidTable table)
    {
        // Motions must have settled first, because the snapshot contains the places of the own
        // tiles.
        table.Advance(2);
        var before = Seen(table);
        table.Game.Reload();
        table.Advance(0.5f);
        Assert.Equal(before, Seen(table));
    }

    [Theory]
    [InlineData(GameType.TypeTuiDaoHu)]
    [InlineData(GameType.TypeXueZhanDaoDi)]
    public void The_second_tap_discards_although_the_table_was_rebuilt_after_the_first(GameType type)
    {
        using var table = new SolidTable(type);
        table.UntilMyTurn();
        var tile = table.Hand.GetHandCards().Values.First(table.Game.Logic.CheckCanPutDownCard).Sid;
        table.Tap(tile);
        table.Game.Reload();
        table.Advance(0.2f);
        // The raised tile has to survive the rebuild, otherwise the next tap would merely raise it
        // again.
        Assert.Equal(tile, table.Hand.UpCard?.GetCardInfo()?.Sid);
        table.Tap(tile);
        table.Until(() => !table.Hand.GetHandCards().ContainsKey(tile), "the discard", 2);
    }

    /// <summary>Before the deal the server's state says nothing about the wall.</summary>
    [Fact]
    public void The_wall_still_stands_while_the_dice_lie()
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu, chance: 3);
        table.Until(() => table.Model.roundStatus == ERoundStatus.Dice, "the dice");
        for (var i = 0; i < 2; i++)
        {
            table.Advance(0.3f);
            table.Game.Reload();
            table.Advance(0.1f);
            // Status and wall are compared together: the round must still be at the dice, with its
            // full 136 tiles. The second pass shows that a rebuilt table can be rebuilt again.
            Assert.Equal((ERoundStatus.Dice, 136), (table.Model.roundStatus, WallOf(table)));
        }
    }

    [Fact]
    public void The_tiles_chosen_for_the_exchange_stay_chosen()
    {
        using var table = new SolidTable(GameType.TypeXueZhanDaoDi, chance: 3);
        table.Until(() => App.WindowManager.IsShow(WindowConst.ScmjChangeCard), "the exchange");
        table.Advance(1);
        var choice = table.View.GetFrontHandViewAbility()!.GetScmjAb()!;
        // Tapping a chosen tile removes it from the choice, leaving two. This makes the choice
        // differ from the one the table started with, so a reload that merely chose afresh would
        // be noticed.
        table.Tap(choice.ChosenSids[0]);
        // Copied into an array because ChosenSids is read again from the same object after each
        // reload.
        int[] chosen = [.. choice.ChosenSids];
        Assert.Equal(2, chosen.Length);
        for (var i = 0; i < 2; i++)
        {
            table.Game.Reload();
            table.Advance(0.1f);
            Assert.Equal(chosen, choice.ChosenSids);
        }
    }

    static int WallOf(SolidTable table) =>
        table.View.cardWallViewMap.Values.Sum(wall => wall.Object.GetComponentsInChildren<BaseCard3D>().Count);

    /// <summary>What a seat with an open hand draws after its win does not join the hand; that is no reason to ask for the whole table.</summary>
    [Theory]
    [InlineData(2), InlineData(4)]
    public void A_round_with_open_hands_and_many_wins_is_never_rebuilt(int chance)
    {
        using var table = new SolidTable(GameType.TYPE_HONGZHONGXUELIU, chance);
        table.Until(() => table.Model.roundInfo != null, "the deal");
        table.PlayBySelf();
        table.Game.Quickly(() => table.Model.roundStatus == ERoundStatus.RoundEnd, "the end", 900);
        // A mismatch in the hand count shows up as a warning that names handCardCount, so the log
        // is searched for the whole round.
        Assert.DoesNotContain(table.Game.Warnings, line => line.Contains("handCardCount"));
    }

    /// <summary>
    /// Each line starts with what it describes, so a failed comparison shows which part differs.
    /// Other hands enter just as counts; own tiles are sorted by X and their places rounded to
    /// whole units, which hides tiny differences.
    /// </summary>
    static string Seen(SolidTable table)
    {
        var view = table.View;
        var seats = GameUtils.GetDirectionArray();
        return string.Join(
            '\n',
            [
                .. seats.Select(seat =>
                    $"river {seat}: {string.Join(' ', view.cardRiverViewMap[seat].GetRiverCardList().Select(item => item.Object.Active ? $"{item.CardInfo.Cid}" : "hidden"))}"
                ),
                .. seats.Select(seat =>
                    $"melds {seat}: {string.Join(' ', view.fuuroViewMap[seat].FuuroList.Select(meld => $"{meld.fuuroInfo!.Type}/{meld.fuuroInfo.CardList[0].Cid}/{meld.Object.Active}"))}"
                ),
                .. seats.Select(seat => $"hand {seat}: {view.handCardViewMap[seat].GetCardCount()}"),
                $"wall: {WallOf(table)}",
                $"own: {string.Join(' ', table.Hand.GetHandCards().Keys.OrderBy(sid => table.PlaceOf(sid).X).Select(sid => $"{sid}@{table.PlaceOf(sid).X:0}"))}",
            ]
        );
    }
}
