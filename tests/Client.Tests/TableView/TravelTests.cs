/*
 * Checks movements of tiles at three sizes: a single hand or meld without a server, the horses of
 * a finished round, and a whole round watched by a TileFilm. The small tests interrupt a movement
 * or look at its first moment and compare positions with known ones. The long one keeps one film
 * from the deal to the next dice, so its Watch must be used for all waiting; time that passes
 * otherwise would look like a jump.
 */
using System.Numerics;
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.TableView;

/// <summary>Tiles travel between wall, hands and table; cut short, they stand at their end.</summary>
public sealed class TravelTests
{
    [Fact]
    public void A_deal_that_is_cut_short_leaves_every_tile_in_its_place()
    {
        using var game = new Game();
        var hand = (BaseHandView3D)new SceneObject("Table").AddComponent<GameView3D>().handCardViewMap[Direction.Right];
        hand.ResetHandCard(13, true);
        game.Advance(0.5f);
        // Proves that the deal is still under way after half a second; without this the cut below
        // would test nothing.
        Assert.False(hand.GetCardWithIndex(12)!.Object.Active);
        // A pickup without a tile ends the deal and adds nothing to the hand.
        hand.DoPickup(null);
        for (var i = 0; i < 13; i++)
        {
            var tile = hand.GetCardWithIndex(i)!;
            // No time has passed since the cut, so the tiles must already be visible and exactly
            // at their final places.
            Assert.Equal((true, hand.GetCardPos(i)), (tile.Object.Active, tile.Transform.LocalPosition));
        }
    }

    /// <summary>Only a neighbour's tile lies at an end; between two players it keeps its place in the run.</summary>
    [Fact]
    public void A_chow_gathers_each_tile_from_where_that_tile_was()
    {
        using var game = new Game();
        _ = new SceneObject("Table").AddComponent<GameView3D>();
        // Names tile 1 as the one taken from the neighbour; 2 and 3 are the player's own.
        var meld = new Bean_Card_FuuroCardInfo { Type = (int)FuuroType.Chii, PutdownSid = 1 };
        var made = new SceneObject("Fuuro").AddComponent<BaseFuuroItem3D>();
        var seen = new Dictionary<int, Vector3>();
        for (var cid = 1; cid <= 3; cid++)
        {
            meld.CardList.Add(new Bean_Card_HandCardInfo { Cid = cid, Sid = cid });
            // Notes for each face where its tile has to start: kind 3, for example, at X = 3. The
            // key is the face of the mesh because the finished tiles are recognised by that.
            seen[App.AdornManager.GetMahjongMesh(cid).Card] = new(cid, 0, 0);
        }
        made.SetFuuroInfo(meld);
        made.Gather(new(Place(1), [new(Place(3), null), new(Place(2), null)]), 1);
        var tiles = made.Object.GetComponentsInChildren<BaseCard3D>().ToList();
        Assert.Equal(3, tiles.Count);
        // Looks at the start of the movement, as no time has passed. Were tiles 2 and 3 mixed up,
        // each would be a whole unit off, far beyond 0.001.
        Assert.All(tiles, tile => Assert.True(Vector3.Distance(seen[tile.Face], tile.Transform.Position) < 0.001f));

        static Matrix4x4 Place(int cid) => Matrix4x4.CreateTranslation(cid, 0, 0);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_tile_jumps_from_the_dice_over_a_whole_round_to_the_next_walls(bool arms)
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu, chance: 3, arms);
        var film = new TileFilm(table.View);
        Watch(() => table.Model.roundStatus == ERoundStatus.HomePlay, "the deal");
        // The status changes before the tiles have come to rest, so filming goes on for a while.
        Go(2.6f);
        table.PlayBySelf();
        Watch(() => table.Model.roundStatus == ERoundStatus.RoundEnd, "the end of the round", 900);
        Watch(() => App.WindowManager.IsShow(WindowConst.NewResult), "the result");
        Go(3);
        // The same film runs on across the replay, so clearing the old round and building the new
        // walls are judged too.
        table.Game.Click("btnReplay");
        Watch(() => table.Model.roundStatus == ERoundStatus.Dice, "the next dice");
        Go(2);
        Assert.True(film.Jumps.Count == 0, string.Join("\n", film.Jumps.Take(40)));

        void Go(float seconds)
        {
            // Fixed once before the wait; worked out inside the condition, the end would move
            // along with the clock.
            var end = table.Game.Stage.Clock.Time + seconds;
            Watch(() => table.Game.Stage.Clock.Time >= end, "the time");
        }

        // The film looks first and the condition is asked second, so the last picture of a wait is
        // compared with the one before it.
        void Watch(Func<bool> reached, string what, float seconds = 60) =>
            table.Game.Quickly(
                () =>
                {
                    film.Look();
                    return reached();
                },
                what,
                seconds
            );
    }

    /// <summary>They show there at once when the window is resized, or when the player was away as the round ended.</summary>
    [Theory]
    [InlineData(ResultConst.HandleResult)]
    [InlineData(ResultConst.OpenResult)]
    public void The_horses_leave_the_table_for_their_window_and_lie_open_there_afterwards(int function)
    {
        using var table = new SolidTable(GameType.TypeTuiDaoHu);
        table.UntilMyTurn();
        var own = new Bean_Desk_HorseInfo
        {
            HorseList =
            {
                new Bean_Desk_HorseItemInfo { Cid = 1 },
                new Bean_Desk_HorseItemInfo { Cid = 2 },
            },
        };
        // The horses are entered under the player's own id, which makes them those of the front
        // corner and the front group of the window.
        var end = new Push_Desk_RoundEndInfo
        {
            BeanDeskRoundItemInfo = new() { EndType = (int)EndType.Tumo, HorseInfo = { [GameContext.Uid] = own } },
        };
        // This case stands for a player who comes back to a finished round: the tiles must be in
        // the window at once, without a flight.
        var returned = function == ResultConst.OpenResult;
        var corner = (KaimaHorseGroup3D)table.View.HorsesOf(Direction.Front)!;
        Assert.Equal(2, corner.Tiles.Count);
        App.ControllerManager.ApplyFunc(ControllerConst.Result, function, new PbMessage { PushDeskRoundEndInfo = end }, returned);
        var slots = App.WindowManager.GetWindow<KaimaView>(WindowConst.Kaima)!.HorseGroupFront;
        if (!returned)
        {
            table.Advance(0.7f);
            // Makes sure that the tile is still in flight, so that the resize really interrupts
            // it.
            Assert.NotEqual(0, slots.Tiles[0].Transform.LocalPosition.Y, 0.001f);
            table.Game.Resize(1280, 960);
            table.Game.Frame();
        }
        // In both cases the tiles have now left the corner and lie level in their slots.
        Assert.Empty(corner.Tiles);
        Assert.All(slots.Tiles, tile => Assert.Equal(0, tile.Transform.LocalPosition.Y, 0.001f));

        // Gives the window time to finish and to hand the tiles back to the table, where they must
        // lie open with faces 1 and 2.
        table.Advance(5.5f);
        Assert.Equal([1, 2], corner.Tiles.Select(tile => tile.Face));
        Assert.All(corner.Tiles, tile => Assert.Equal(-90, tile.Transform.LocalRotation.X));
        table.View.ClearAway();
        // The corner keeps its two tiles after the clearing, but they no longer show a face.
        Assert.Equal([0, 0], corner.Tiles.Select(tile => tile.Face));
    }
}
