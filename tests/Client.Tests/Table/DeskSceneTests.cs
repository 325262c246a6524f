/*
 * Checks the 3D table by stepping game time and reading the result, either from a gathered
 * WorldFrame or from the components themselves. The constructor starts a real match to get the
 * scene, then locks the message handler so that the running round leaves the view alone while a
 * test opens the search again or plays with a won row. The expected values depend on the exact
 * times advanced, so changing an animation's length means changing these steps too.
 */
using Lumora.Engine.World;

namespace Lumora.Client.Tests.Table;

/// <summary>The 3D desk and its room during the search for a table, and the rows of won tiles.</summary>
public sealed class DeskSceneTests : IDisposable
{
    readonly TableGame game = new(paper: false);
    readonly GameView3D view;

    public DeskSceneTests()
    {
        game.StartMatch(GameType.TypeTuiDaoHu);
        game.Quickly(() => TableGame.InScene(SceneConst.Game) && game.Model.roundInfo != null, "the table");
        game.Advance(2);
        App.SocketMessageHandler.LockByTime(10); // the round that runs must not interfere
        view = App.ViewManager.GetView<GameView3D>(ViewConst.Game)!;
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Gathers the scene anew at each read, so two reads around an Advance show two different
    /// moments.
    /// </summary>
    WorldFrame Frame => WorldList.Of(game.Stage).Gather(game.Stage)!;

    [Fact]
    public void Decorations_show_from_the_search_until_the_camera_arrives_and_then_the_hidden_floor_fades()
    {
        var floor = game.Stage.FindComponents<Desk3D>().Single().floor;
        Assert.Equal(Decorations.None, Frame.Decorations);
        GameMatchController.OpenMatchWindow();
        Assert.Equal(MatchState.Rotating, view.matchController!.matchState);
        var rings = game.Stage.FindComponents<EffectModel>().Single(effect => effect.Clip == "matching");
        Assert.Equal(1, rings.Opacity);
        view.matchController.ShowMatchAction(null);
        game.Advance(0.9f); // the desk has stopped, the camera not yet
        Assert.Equal(Decorations.All, Frame.Decorations);
        Assert.InRange(rings.Opacity, 0.001f, 0.05f); // they are all but gone before they are hidden
        game.Advance(0.3f);
        Assert.Equal((Decorations.None, 0f), (Frame.Decorations, Frame.FloorShade));
        Assert.InRange(floor.Opacity, 0.1f, 0.7f);
        game.Advance(0.5f);
        Assert.Equal(0.71f, floor.Opacity, 0.001f);
    }

    [Fact]
    public void A_reload_during_the_search_hides_the_decorations()
    {
        GameMatchController.OpenMatchWindow();
        Assert.Equal(Decorations.All, Frame.Decorations);
        // No time is advanced after Clear, so the decorations must vanish at once and not at the
        // end of an animation.
        view.matchController!.Clear();
        Assert.Equal(Decorations.None, Frame.Decorations);
    }

    [Fact]
    public void A_won_row_used_as_a_hand_deals_in_fours_and_gives_its_tiles_back()
    {
        var row = game.Stage.FindComponents<BaseHuPaiView3D>().Single(won => won.direction == Direction.Left);
        row.ResetHandCard(6, true);
        // Only the first four of the six tiles are there at once; the rest follow as time
        // advances.
        Assert.Equal(4, row.HuPaiNum);
        game.Advance(0.8f);
        row.DoPickup(null);
        var tiles = row.Object.GetComponentsInChildren<BaseCard3D>().ToList();
        // Turns heights into half tiles of 0.05564: a tile centred at 0.02782 gives 1, the layer
        // above gives 3 and the next 5. The six dealt tiles form two layers of three, and the
        // picked up seventh lies on top.
        Assert.Equal([1, 1, 1, 3, 3, 3, 5], tiles.Select(tile => MathF.Round(tile.Transform.LocalPosition.Y * 2 / 0.05564f)));
        row.DoPutdown(0, 0, 0);
        // Putting down removes the seventh tile again, by deactivating it.
        Assert.Equal((6, false), (row.HuPaiNum, tiles[^1].Object.Active));
        row.ResetHandCard(13, true);
        // Clears in the middle of a deal; the count must still be zero a second later, so no
        // remaining group of four may arrive late.
        row.Clear();
        game.Advance(1);
        Assert.Equal(0, row.HuPaiNum);
        Assert.All(tiles, tile => Assert.True(tile.IsAlive()));
    }
}
