using Lumora.Engine.World;

namespace Lumora.Client.Tests.TableView;

public sealed class CostTests
{
    /// <summary>The countdown and the heartbeat write a word now and then; apart from them a table at rest needs nothing.</summary>
    [Fact]
    public void A_table_at_rest_allocates_next_to_nothing()
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu);
        table.UntilMyTurn();
        Run(60);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(500);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 500 * 400);

        void Run(int frames)
        {
            var stage = table.Game.Stage;
            for (var i = 0; i < frames; i++)
            {
                stage.Frame(1 / 600f);
                WorldList.Of(stage).Gather(stage);
                stage.EndFrame();
            }
        }
    }

    [Fact]
    public void Later_rounds_make_no_new_tiles()
    {
        using var game = new Game();
        var view = new SceneObject("Table").AddComponent<GameView3D>();
        Round();
        var made = CardManager.Instance.Made;
        for (var i = 0; i < 3; i++) Round();
        Assert.Equal(made, CardManager.Instance.Made);

        void Round()
        {
            view.Clear(false);
            foreach (var seat in GameUtils.GetDirectionArray())
            {
                view.cardWallViewMap[seat].SetAvailablePairCnt(17);
                view.handCardViewMap[seat].ResetHandCard(13, false);
                view.fuuroViewMap[seat].NewFuuro(new() { Type = (int)FuuroType.AnKong, CardList = { new Bean_Card_HandCardInfo { Cid = 5 } } }, false);
                for (var i = 0; i < 15; i++) view.cardRiverViewMap[seat].NewRiverCard(new() { Cid = 3, Sid = i });
                view.cardRiverViewMap[seat].RemoveRiverCard(4);
            }
        }
    }
}
