/*
 * Calls operations of the table view directly and checks what they leave in the scene, the pools
 * or the model. The constructor brings a real table to the player's turn, and many tests then
 * clear or replace part of it to get a known start. Effects that need time are given it by
 * advancing the shared clock; the others are checked straight after the call.
 */
using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Tests.TableView;

/// <summary>Operations of the 3D table view that an ordinary round does not exercise.</summary>
public sealed class TableViewTests : IDisposable
{
    readonly SolidTable table = new(GameType.TypeTuiDaoHu);
    readonly GameView3D view;

    public TableViewTests()
    {
        table.UntilMyTurn();
        view = table.View;
    }

    public void Dispose() => table.Dispose();

    [Fact]
    public void Melds_are_cleared_for_one_seat_or_for_all()
    {
        // Removes what the round has laid down, so that each seat has exactly the one meld added
        // below.
        view.Clear(false);
        foreach (var melds in view.fuuroViewMap.Values)
            melds.NewFuuro(new() { Type = (int)FuuroType.Pong, CardList = { new Bean_Card_HandCardInfo { Cid = 31 } } }, false);
        view.ClearFuuro(Direction.Left);
        Assert.Equal([Direction.Left], view.fuuroViewMap.Where(seat => seat.Value.FuuroList.Count == 0).Select(seat => seat.Key));
        // Unknown names no seat and therefore means all of them.
        view.ClearFuuro(Direction.Unknown);
        Assert.All(view.fuuroViewMap.Values, melds => Assert.Empty(melds.FuuroList));
    }

    [Fact]
    public void Without_a_wall_nothing_is_laid_out_and_no_data_error_is_reported()
    {
        view.Clear(false);
        // Both the first layout and a later update have to respect this switch, so both are
        // called.
        view.needCardWall = false;
        view.InitCardWall(136, GameContext.Uid, false);
        view.UpdateCardWall(136, 0, 0, false, false);
        table.Advance(1); // a data error would have the table rebuilt by now
        Assert.Empty(view.wallRoot.Object.GetComponentsInChildren<BaseCard3D>());
        Assert.Equal(0, table.Hand.GetCardCount());
    }

    [Theory]
    [InlineData(MahjongDeskType.Default, 0)]
    [InlineData(MahjongDeskType.Hehua, -0.0092f)]
    public void The_wall_rises_to_the_height_of_its_desk(MahjongDeskType desk, float height)
    {
        App.AdornManager.SetMahjongDesk(desk);
        view.InitCardWall(136, GameContext.Uid, true);
        // Leaves the wall time to rise before its final height is read.
        table.Advance(1.4f);
        Assert.Equal(height, view.wallRoot.Position.Y, 0.0001f);
    }

    [Fact]
    public void Raising_the_second_of_a_pair_highlights_the_first_in_the_river()
    {
        // Same kind, different numbers: the highlight has to go by the kind, while hand and river
        // find a tile by its number.
        Bean_Card_HandCardInfo[] pair = [new() { Cid = 31, Sid = 125 }, new() { Cid = 31, Sid = 126 }];
        table.Hand.RandomHandCard(new() { [125] = pair[0], [126] = pair[1] }, false, false);
        table.Hand.SetUpCard(table.Hand.GetCardObj(pair[0].Sid));
        Bean_Card_RiverCardInfo discard = new()
        {
            Cid = pair[0].Cid,
            Sid = pair[0].Sid,
            Uid = GameContext.Uid,
        };
        view.DoPutDown(new() { BeanCardRiverCardInfo = discard }, true);
        var lying = view.GetCardFromCardRiver(discard, Direction.Front)!.Object.GetComponent<TileModel>()!;
        // Read while the first tile already lies in the river and the second is not yet raised, so
        // the difference can only come from raising it.
        var plain = lying.Tint;
        table.Hand.SetUpCard(table.Hand.GetCardObj(pair[1].Sid));
        Assert.NotEqual(plain, lying.Tint);
    }

    [Fact]
    public void A_tile_light_goes_back_to_its_pool_with_the_tile()
    {
        var pools = CardManager.Instance;
        var tile = pools.BuildCard3d(true);
        tile.SetLightVisible(false);
        // Switching a light off must not fetch one just to hide it.
        Assert.Equal(0, tile.Transform.ChildCount);
        tile.SetLightVisible(true);
        var light = Assert.Single(tile.Object.GetComponentsInChildren<TileLight>());
        table.Advance(0.1f);
        pools.RecycleCard3D(tile);
        Assert.Equal(0, tile.Transform.ChildCount);
        // The pool hands out the same object again, which proves that the light came back instead
        // of being dropped or left on the tile.
        Assert.Same(light, pools.BuildLight());
    }

    [Fact]
    public void Dealt_in_effects_are_reused_once_they_have_ended()
    {
        for (var round = 0; round < 2; round++)
        {
            view.Add3DPaoEffect(Vector3.Zero);
            view.Add3DPaoEffect(Vector3.One);
            table.Advance(0.1f);
            Assert.Equal(2, view.Object.GetComponentsInChildren<EffectModel>().Count(effect => effect.Clip == "ray" && !effect.Over));
            // Long enough for both effects to end, so that the second round can take them again.
            table.Advance(3.6f);
        }
        // Ended effects are counted too. Two rounds of two effects leave 2 when they are reused,
        // and would leave 4 if each call built its own.
        Assert.Equal(2, view.Object.GetComponentsInChildren<EffectModel>(inactive: true).Count(effect => effect.Clip == "ray"));
    }

    [Fact]
    public void A_river_gives_a_tiles_place_in_canvas_units()
    {
        var river = view.cardRiverViewMap[Direction.Front];
        // An empty river makes the next tile the first one, whose place is known.
        river.Clear();
        river.NewRiverCard(new() { Cid = 1, Sid = 900 });
        // The first discard is seen at pixel (558, 380) from the top left.
        Assert.InRange(Vector3.Distance(new(-82, 40, 0), river.GetPaoPos(view.Transform, river.GetPaoObj()!)), 0, 4);
    }

    [Fact]
    public void The_dashboard_knows_the_local_players_wind()
    {
        Assert.Equal(table.Model.GetPartnerInfo(GameContext.Uid)!.DoorWind, (int)view.dashBoard!.GetFrontDoorWind());
        // Without partners the local player cannot be found; the dashboard must answer Unknown
        // rather than fail.
        table.Model.ResetPartnerListInfo([]);
        Assert.Equal(Wind.Unknown, view.dashBoard.GetFrontDoorWind());
    }

    [Fact]
    public void An_unlimited_game_carries_the_Guangdong_badge()
    {
        foreach (var (game, badge) in new[] { (GameType.TYPE_CRAZYMJ, "广东麻将"), ((GameType)15, "四川麻将") })
        {
            PlayerInfoMgr.Instance.SetGameType(game, false);
            view.UpdateTypeLabel();
            // Only the start is compared, since the name of the game may follow the badge.
            Assert.StartsWith(badge, table.Game.Stage.FindComponents<Desk3D>().Single().Model.Words);
        }
    }

    [Fact]
    public void The_badge_belongs_to_the_named_game_when_only_the_room_knows_it()
    {
        // With no game type set for the player, the label has to fall back on the category of the
        // room, set in the next line.
        PlayerInfoMgr.Instance.SetGameType(0, false);
        table.Model.homeInfo!.Category = (int)GameType.TypeXueZhanDaoDi;
        view.UpdateTypeLabel();
        Assert.StartsWith("四川麻将\n血战到底", table.Game.Stage.FindComponents<Desk3D>().Single().Model.Words);
    }
}
