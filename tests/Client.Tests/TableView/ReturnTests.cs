/*
 * Breaks the connection, reloads or changes the round at awkward moments and checks which windows
 * and tiles the player then finds. The tests run a SolidTable to a given status or window,
 * interfere there and let time pass before or while they look. Two of them close the connection
 * through TestControls, one filters the incoming messages so that a reload is the only news, and
 * one alters the model directly.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.TableView;

/// <summary>A lost connection while the table is still being built or animating.</summary>
public sealed class ReturnTests
{
    [Fact]
    public void What_was_opened_during_the_search_does_not_lie_over_the_deal()
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu);
        table.Until(() => GameMatchController.IsSearching, "the search");
        App.WindowManager.Open(WindowConst.GameRuleWindow, GameType.TypeTuiDaoHu);
        table.Until(() => table.Model.roundInfo != null, "the deal");
        // The rule window was opened during the search, and the deal has to close it without any
        // action by the player.
        Assert.False(App.WindowManager.IsShow(WindowConst.GameRuleWindow));
    }

    [Fact]
    public void Who_comes_back_while_the_dice_roll_finds_the_wall()
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu);
        table.Until(() => table.Model.roundStatus == ERoundStatus.Dice, "the dice");
        table.Game.TestControls.Close(GameContext.Uid);
        // The answer to the reload has to arrive first; the deal and two more seconds then give
        // the wall time to reach the count held in the model.
        table.Game.Quickly(() => table.Game.Road.Received.Exists(heard => heard.What.ResHomeReload != null), "the way back");
        table.Game.Quickly(() => table.Game.Deals > 0, "the deal");
        table.Advance(2);
        Assert.Equal(table.Model.wallInfo!.RemainCardNum, table.View.cardWallViewMap.Values.Sum(Tiles));
        Assert.True(table.Model.diceInfo!.DealerUid > 0);

        // An active stack counts as 2 while its upper tile is shown and as 1 otherwise. Inactive
        // stacks are skipped.
        static int Tiles(BaseCardWall wall) =>
            wall
                .realIndexMap.Where(stack => stack.Active)
                .Sum(stack => stack.Transform.Find(BaseCardWall.Upper)!.Object.ActiveSelf ? 2 : 1);
    }

    /// <summary>Pending round-end steps must not close the result again.</summary>
    [Fact]
    public void Who_comes_back_during_the_last_hands_sees_the_result_once()
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu, chance: 3);
        table.Game.Quickly(() => table.Model.roundStatus == ERoundStatus.RoundEnd, "the end", 900);
        table.Game.TestControls.Close(GameContext.Uid);
        table.Game.Quickly(() => App.WindowManager.IsShow(WindowConst.NewResult), "the result");
        // 300 steps of a thirtieth of a second cover 10 s. Checking after each step also catches a
        // result that closes briefly and opens again.
        for (var i = 0; i < 300; i++)
        {
            table.Advance(1 / 30f);
            Assert.True(App.WindowManager.IsShow(WindowConst.NewResult));
        }
    }

    [Fact]
    public void Who_comes_back_as_the_next_round_begins_does_not_find_the_last_result()
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu, chance: 3);
        table.Game.Quickly(() => App.WindowManager.IsShow(WindowConst.NewResult), "the result", 900);
        table.Advance(4);
        var begun = false;
        // Lets through nothing but the reload answer, while noting when the dice message of the
        // next round arrives. The client thus learns of the new round from the reload alone. The
        // filter has to be in place before the replay button is clicked.
        table.Game.Road.Lets = message =>
        {
            begun |= message.PushDeskDiceInfo != null;
            return message.ResHomeReload != null;
        };
        table.Game.Play("click btnReplay");
        table.Game.Quickly(() => begun, "the next round");
        table.Game.Reload();
        table.Advance(1);
        Assert.False(App.WindowManager.IsShow(WindowConst.NewResult));
    }

    /// <summary>A first press had begun that round, though its answer was lost.</summary>
    [Theory]
    [InlineData(false, 1), InlineData(true, 0)]
    public void Another_table_is_asked_for_only_between_the_rounds(bool begun, int asked)
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu, chance: 3);
        table.Game.Quickly(() => App.WindowManager.IsShow(WindowConst.NewResult), "the result", 900);
        table.Game.Logic.ApplyFunc(GameConst.ChangeDesk);
        // A BattleId one higher marks a round that has begun since the result. It is set after
        // ApplyFunc, so the row expecting 0 holds only if the request has not already gone out
        // within that call.
        if (begun)
            table.Model.roundInfo = new() { BattleId = table.Model.roundInfo!.BattleId + 1 };
        table.Advance(1);
        Assert.Equal(asked, table.Game.Road.SentOn("stage.home.change_desk").Count());
    }
}
