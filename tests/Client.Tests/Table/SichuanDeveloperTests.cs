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
}
