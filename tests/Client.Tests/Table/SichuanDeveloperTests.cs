/*
 * Runs Sichuan animations on the real 3D table and checks what they put there. Each test starts a
 * TypeXueLiuChengHe match in its own TableGame and waits until the game scene is entered and a
 * round exists, because the controller part and the table view belong to that scene. The first
 * test goes through the controller's own methods, the second plays the exchange component
 * directly.
 */
namespace Lumora.Client.Tests.Table;

/// <summary>The Sichuan operations that let a developer see an animation without playing up to it.</summary>
public sealed class SichuanDeveloperTests
{
    [Fact]
    public void A_sample_exchange_and_a_sample_win_show_on_the_table()
    {
        using var game = new TableGame(paper: false);
        game.StartMatch(GameType.TypeXueLiuChengHe);
        game.Quickly(() => TableGame.InScene(SceneConst.Game) && game.Model.roundInfo != null, "the table");
        var rules = (ScmjGameControllerCompt)App.ControllerManager.GetController<GameController>(ControllerConst.Game)!.GetCompt()!;

        rules.TestChangeCardAni();
        Assert.NotNull(game.Find("FrontExchange"));

        rules.ShowHu(Direction.Top, 15, false);
        var won = App.ViewManager.GetView<GameView>(ViewConst.Game)!.scmjHuCardView!;
        Assert.Equal((15, 1), (Assert.Single(won.WonTiles).Cid, won.GetHuPaiNum(Direction.Top)));
    }

    [Fact]
    public void Exchanged_tiles_rise_above_the_table_whichever_way_they_go()
    {
        using var game = new TableGame(paper: false);
        game.StartMatch(GameType.TypeXueLiuChengHe);
        game.Quickly(() => TableGame.InScene(SceneConst.Game) && game.Model.roundInfo != null, "the table");
        var exchange = new SceneObject("exchange").AddComponent<ScmjChangeCardAni3D>();
        foreach (var way in (ChangeCardType[])[ChangeCardType.NiShizhen, ChangeCardType.ShunShizhen, ChangeCardType.DuiJia])
        {
            exchange.ShowCardByDir(Direction.Front);
            var stack = exchange.Transform.Find("FrontExchange")!;
            var (lowest, highest, arrived) = (0f, 0f, false);
            exchange.Play((int)way, () => arrived = true);
            // The animation moves on through Advance alone, so the stack's height is sampled every
            // 0.05 seconds until the callback ends the loop.
            while (!arrived)
            {
                // The stack can be gone before the callback comes, so its height is read only
                // while it is alive.
                if (stack.Object.IsAlive())
                    (lowest, highest) = (MathF.Min(lowest, stack.LocalPosition.Y), MathF.Max(highest, stack.LocalPosition.Y));
                game.Advance(0.05f);
            }
            // Both extremes start at 0, so the check allows a dip of less than 0.001 and demands a
            // rise of more than 0.03.
            Assert.True(lowest > -0.001f && highest > 0.03f, $"{way}: {lowest} to {highest}");
        }
    }
}
