using Lumora.Client.Tests.Table;
using Lumora.Client.Tests.TableView;

namespace Lumora.Client.Tests.Results;

/// <summary>A whole coin round on the table that players see, to its result, and on from there by its buttons.</summary>
public sealed class CoinMatchTests
{
    [Theory]
    [InlineData(GameType.TypeTuiDaoHu)]
    [InlineData(GameType.TypeXueZhanDaoDi)]
    public void After_the_result_the_player_goes_on_changes_table_and_leaves(GameType type)
    {
        using var table = new SolidTable(type, chance: 3);
        var game = table.Game;
        var deals = 0;
        Press("btnReplay");
        Press("btnChangeDesk");
        UntilResult();
        game.Click("NewResultWindow/btnLeave");
        game.Advance(0.5f);
        game.Click("领取并返回"); // the rounds have filled the task's chest
        game.Quickly(() => TableGame.InScene(SceneConst.Hall), "the hall");

        void Press(string button)
        {
            UntilResult();
            deals = game.Deals;
            game.Click("NewResultWindow/" + button);
            game.Quickly(() => game.Deals > deals, "the next deal");
            Assert.False(App.WindowManager.IsShow(WindowConst.NewResult));
        }

        // The server plays for an idle player; after a round without a win the table itself offers the next one.
        void UntilResult()
        {
            game.Quickly(() => App.WindowManager.IsShow(WindowConst.NewResult) || StartButton() != null, "the result", 900);
            game.Advance(3);
            if (StartButton() == null)
                return;
            game.Click("startBtnGroup");
            game.Quickly(() => StartButton() == null, "the next round");
            UntilResult();
        }

        SceneObject? StartButton() => game.Find("startBtnGroup");
    }

    /// <summary>The whole state comes again after a lost connection; the result is as the player has left it.</summary>
    [Theory]
    [InlineData(GameType.TypeTuiDaoHu)]
    [InlineData(GameType.TypeXueZhanDaoDi)]
    public void A_lost_connection_leaves_the_result_open_or_closed(GameType type)
    {
        using var table = new SolidTable(type, chance: 3);
        var game = table.Game;
        game.Quickly(() => App.WindowManager.IsShow(WindowConst.NewResult), "the result", 900);
        game.Advance(4);
        var money = game.Get<ArtNumber>("NewResultWindow/rows[0]/money").text;
        game.Reload();
        game.Advance(0.1f);
        Assert.Equal(1, game.Get<ResultRow>("NewResultWindow/rows[0]").outcome.Alpha); // it does not come in again
        Assert.Equal(money, game.Get<ArtNumber>("NewResultWindow/rows[0]/money").text);
        App.WindowManager.Close(WindowConst.NewResult);
        game.Reload();
        game.Advance(4);
        Assert.Null(game.Find("NewResultWindow"));
        Assert.NotNull(game.Find("startBtnGroup"));
    }
}
