/*
 * Keeps two costs of the 3D table low: memory allocated while nothing happens, and tile objects
 * made in later rounds. The first test runs and measures whole frames itself; the second fills the
 * view directly, without a server, and watches the count of tiles made.
 */
using Lumora.Engine.World;

namespace Lumora.Client.Tests.TableView;

public sealed class CostTests
{
    /// <summary>
    /// The countdown creates one string a second and the connection check two, as the server is silent here; all other frames
    /// allocate nothing.
    /// </summary>
    [Fact]
    public void A_table_at_rest_allocates_nothing()
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu);
        table.UntilMyTurn();
        var stage = table.Game.Stage;
        // The first sixty frames aren't judged, as they may still allocate things that are needed
        // once.
        for (var i = 0; i < 60; i++)
            Frame();
        // 300 frames are 5 seconds, and three strings a second make about 15 frames that allocate.
        // The limit of 25 leaves some room.
        Assert.InRange(Enumerable.Range(0, 300).Count(_ => Frame() > 0), 0, 25);

        long Frame()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            stage.Frame(1 / 60f);
            WorldList.Of(stage).Gather(stage);
            stage.EndFrame();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    [Fact]
    public void Later_rounds_make_no_new_tiles()
    {
        using var game = new Game();
        var view = new SceneObject("Table").AddComponent<GameView3D>();
        // The first round makes the tiles that the later ones have to reuse, so the count is taken
        // after it.
        Round();
        var made = CardManager.Instance.Made;
        for (var i = 0; i < 3; i++)
            Round();
        Assert.Equal(made, CardManager.Instance.Made);

        void Round()
        {
            view.Clear(false);
            foreach (var seat in GameUtils.GetDirectionArray())
            {
                view.cardWallViewMap[seat].SetAvailablePairCnt(17);
                view.handCardViewMap[seat].ResetHandCard(13, false);
                view.fuuroViewMap[seat]
                    .NewFuuro(new() { Type = (int)FuuroType.AnKong, CardList = { new Bean_Card_HandCardInfo { Cid = 5 } } }, false);
                for (var i = 0; i < 15; i++)
                    view.cardRiverViewMap[seat].NewRiverCard(new() { Cid = 3, Sid = i });
                view.cardRiverViewMap[seat].RemoveRiverCard(4);
            }
        }
    }
}
