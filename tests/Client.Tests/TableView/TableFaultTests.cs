/*
 * Drives a real table into single situations and checks the scene right after them. The
 * constructor plays until the player must discard, so a test starts with a full hand and a running
 * server game. From there the tests mostly bypass the server: they write to the model, call the
 * view directly or use Discard to feed it a made-up message. Time moves only when a test advances
 * the clock, so a check without an advance before it looks at the immediate effect of the call.
 */
using System.Numerics;
using Lumora.Engine.Platform;
using Lumora.Engine.World;

namespace Lumora.Client.Tests.TableView;

/// <summary>Regression tests for the 3D table: things that stayed behind, jumped or appeared too early.</summary>
public sealed class TableFaultTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so changes to the model or the scene do not
    /// reach the next case through this table.
    /// </summary>
    readonly SolidTable table = new(GameType.TypeTuiDaoHu);
    readonly GameView3D view;

    public TableFaultTests()
    {
        table.UntilMyTurn();
        view = table.View;
    }

    public void Dispose() => table.Dispose();

    /// <summary>Discards any tile; returns its number.</summary>
    int Discard(Direction seat)
    {
        // The own hand must give up a tile that it holds; for another seat a made-up number, 900,
        // will do. The message names Cid 5 in both cases, which is how a test can find the tile by
        // its face.
        var sid = seat == Direction.Front ? table.Hand.GetHandCards().Keys.First() : 900;
        view.DoPutDown(
            new()
            {
                BeanCardRiverCardInfo = new()
                {
                    Cid = 5,
                    Sid = sid,
                    Uid = table.Model.GetPartnerInfoByDirection(seat)!.Uid,
                },
            },
            false
        );
        return sid;
    }

    [Fact]
    public void No_arrow_goes_into_the_pool_with_the_advised_tile()
    {
        // Advice is stored by kind of tile, so the kind is taken from the hand; otherwise no tile
        // would be there to carry the arrow.
        var cid = table.Hand.GetHandCards().Values.First().Cid;
        table.Model.handCardTingInfo = new()
        {
            TingAllInfoMap =
            {
                [cid] = new() { AllCount = 3, MaxMulti = 2 },
            },
        };
        view.ShowTingMark();
        Assert.NotEmpty(view.Object.GetComponentsInChildren<TingArrow>());
        view.Clear(true);
        // Cleared tiles wait inactive below the CardManager, hence the search includes inactive
        // ones. A child left on one of them would show up again wherever the tile is used next.
        Assert.All(
            CardManager.Instance.Object.GetComponentsInChildren<BaseCard3D>(inactive: true),
            tile => Assert.Equal(0, tile.Transform.ChildCount)
        );
    }

    /// <summary>Not while others think about his discard, though the light is still his.</summary>
    [Fact]
    public void Only_who_has_to_act_hears_and_reads_that_his_time_runs_out()
    {
        var warning = view.clockView!.clockGroup;
        Assert.True(Beeps());
        Assert.True(warning.ActiveSelf);
        // An answer to a press takes its place.
        TableNow.Overlay!.notices.Say(NoticeRank.Action, "?");
        Assert.False(warning.ActiveSelf);
        // From here the player has nothing to decide, so the same countdown must stay silent until
        // the offer of a Pon below gives him a choice again.
        Discard(Direction.Front);
        Assert.False(Beeps());
        Assert.False(warning.ActiveSelf);
        view.ShowActionSelectPanel(new Push_Desk_ActionPollingInfo { ActionMap = { [(int)ActionType.Pon] = true } });
        Assert.True(Beeps());

        // Forgets earlier sounds, starts a countdown of three seconds and lets half a second pass,
        // so only this countdown can be heard. It also moves the clock and leaves the countdown
        // running, and the checks of the warning after each call depend on that.
        bool Beeps()
        {
            var sounds = ((HeadlessAudio)table.Game.Stage.Host.Audio).Sounds;
            sounds.Clear();
            view.dashBoard!.StartCountdown(3);
            table.Advance(0.5f);
            return sounds.Exists(sound => sound.Contains("SfxGameCountdown2"));
        }
    }

    [Fact]
    public void An_enlarged_discard_leaves_the_waits_free()
    {
        App.LocalStorage.SetBool(LocalStorageKey.ZoomEnable, true);
        var waits = new Bean_Card_Ting_List();
        foreach (var cid in (int[])[1, 4, 7])
            waits.BeanCardTingInfo.Add(new Bean_Card_TingInfo { Cid = cid, RemainCount = 2 });
        // The waits are stored under 0, the same key with which the panel is opened next.
        table.Model.handCardTingInfo = new() { TingListMap = { [0] = waits } };
        App.ViewManager.Open(ViewConst.CardTing, 0);
        Discard(Direction.Left);
        table.Advance(1);
        var enlarged = table.Game.Stage.Find("UICanvas")!.Transform.Find("Ground")!.Object.GetComponentsInChildren<ShowCardItem>()[^1];
        var panel = App.ViewManager.GetView<CardTingPanel>(ViewConst.CardTing)!;
        Assert.True(panel.Object.Active);
        // The left side of the tile, taken as 0.6 of its width from its position, may lie 0 to 60
        // units right of the panel. With an edge at 300, a side at 290 would cover the waits and
        // one at 370 would be too far off.
        Assert.InRange(enlarged.Transform.Position.X - enlarged.Transform.Width * 0.6f, panel.RightEdge, panel.RightEdge + 60);
    }

    [Fact]
    public void The_own_tiles_burn_only_while_the_hand_is_played_open()
    {
        int Flames() => table.Hand.Object.GetComponentsInChildren<EffectModel>().Count(effect => effect.Clip == "fire");

        // Only the model is changed; the short advance lets the hand notice it and light the
        // flames.
        table.Model.MingPaiDirList.Add(Direction.Front);
        table.Advance(0.1f);
        Assert.Equal(table.Hand.GetCardCount(), Flames());
        table.Hand.DoPutdown(table.Hand.GetHandCards().Keys.First(), 0, 0);
        // The discard makes the hand one tile smaller and the flames must follow at once, since no
        // time passes in between.
        Assert.Equal(table.Hand.GetCardCount(), Flames());
        // A flame that went into the pool with its tile would burn on the next hand that gets this
        // tile.
        Assert.Empty(CardManager.Instance.Object.GetComponentsInChildren<EffectModel>(inactive: true));
        table.Model.MingPaiDirList.Clear();
        table.Advance(0.1f);
        Assert.Equal(0, Flames());
    }

    [Fact]
    public void A_clear_takes_a_falling_won_tile_along()
    {
        App.LocalStorage.SetBool(LocalStorageKey.HandOn, false);
        view.scmjHuCardView!.AddHuCard(Direction.Right, new() { Cid = 11 }, Direction.Top, true);
        // A tenth of a second leaves the tile on its way, which is the state that the clear has to
        // cope with.
        table.Advance(0.1f);
        view.scmjHuCardView.Clear();
        Assert.Empty(view.scmjHuCardView.Object.GetComponentsInChildren<BaseCard3D>(inactive: true));
    }

    [Fact]
    public void A_pile_of_won_tiles_stops_growing_but_counts_on()
    {
        var won = view.scmjHuCardView!;
        // Eighteen equal tiles and a different nineteenth, so that the last one can be told from
        // the rest.
        for (var i = 1; i <= 19; i++)
            won.AddHuCard(Direction.Right, new() { Cid = i < 19 ? 11 : 12 }, Direction.Top, false);
        var tiles = won.Object.GetComponentsInChildren<TileModel>();
        // All 19 are counted, but only 8 tiles stand in the scene.
        Assert.Equal((19, 8), (won.GetHuPaiNum(Direction.Right), tiles.Count));
        // The newest tile must be seen on top, although the pile no longer grows.
        Assert.Equal(tiles.Max(tile => tile.Transform.Position.Y), tiles.Single(tile => tile.Card == 12).Transform.Position.Y);
        Assert.Equal("共19张", won.Object.GetComponentsInChildren<Text>().Single().Value);
    }

    [Theory]
    [InlineData(Direction.Right)]
    [InlineData(Direction.Top)]
    [InlineData(Direction.Left)]
    public void An_arm_lays_a_discard_as_it_will_lie_before_the_light_moves_on(Direction seat)
    {
        var board = (DashBoard3D)view.dashBoard!;
        board.UpdateLicenceOwner(seat);
        Discard(seat);
        // The light is sent on while the arm is still busy; the board has to hold it back until
        // the tile lies.
        board.UpdateLicenceOwner(Direction.Front);
        table.Advance(0.6f);
        // Turn counts seats from 0 and Direction.Front is 1, so the discarder's light is his
        // direction less one, and the front seat's is 0.
        Assert.Equal((int)seat - 1, board.Look.Turn);
        var held = view.handController.Object.GetComponentsInChildren<TileModel>().Single(tile => tile.Card == 5);
        // The arm's copy is compared with the tile in the river. The product of two unit vectors
        // is 1 when they point the same way; 0.9 allows a tilt of about 26 degrees, and 1.01
        // leaves room for rounding.
        Assert.InRange(Vector3.Dot(Up(held.Transform), Up(view.cardRiverViewMap[seat].GetLastCard()!.Object.Transform)), 0.9f, 1.01f);
        table.Advance(0.6f);
        Assert.Equal(0, board.Look.Turn);

        static Vector3 Up(Transform tile) => Vector3.Normalize(tile.DirectionToWorld(Vector3.UnitY));
    }

    [Theory]
    [InlineData(Direction.Front)]
    [InlineData(Direction.Right)]
    [InlineData(Direction.Left)]
    public void A_flying_discard_tips_over_without_spinning(Direction seat)
    {
        // Without arms the river's tile flies by itself, so its own transform can be followed.
        App.LocalStorage.SetBool(LocalStorageKey.HandOn, false);
        var sid = Discard(seat);
        var flying = view.Object.GetComponentsInChildren<BaseCard3D>().Single(tile => tile.GetCardInfo()?.Sid == sid);
        var across = Across(view.cardRiverViewMap[seat].GetLastCard()!.Object.Transform);
        // Checked in each frame until the tile is parked. Tipping over turns it about its long X
        // axis line and leaves that direction alone, while a spin would swing it; 0.99 permits
        // about 8 degrees.
        for (; !flying.Parked; table.Game.Frame())
            Assert.InRange(Vector3.Dot(across, Across(flying.Transform)), 0.99f, 1.01f);

        static Vector3 Across(Transform tile) => Vector3.Normalize(tile.DirectionToWorld(Vector3.UnitX));
    }

    [Fact]
    public void A_hand_played_open_stays_lying_when_the_round_ends()
    {
        var (hand, tiles) = (view.handCardViewMap[Direction.Right], table.Hand.GetHandCards().Clone());
        hand.ShowMingPai(tiles);
        hand.ShowOpenCards(tiles, null, true);
        // No time passes after the hands are opened, so a tile that stood up to be laid down again
        // would show another angle here. Distinct leaves a single -90 only if all tiles agree.
        Assert.Equal([-90f], hand.Object.GetComponentsInChildren<BaseCard3D>().Select(tile => tile.Transform.LocalRotation.X).Distinct());
    }

    [Fact]
    public void A_discard_during_the_drop_leaves_no_drawn_tile_in_the_air()
    {
        // Chosen before the pickup, so that it cannot be the drawn tile, number 900.
        var discarded = table.Hand.GetHandCards().Keys.First();
        table.Model.handCardTingInfo = null;
        table.Hand.DoPickup(
            new Push_Desk_NewPickupCardInfo
            {
                BeanCardHandCardInfo = new() { Cid = 37, Sid = 900 },
            }
        );
        table.Advance(0.1f);
        // The drawn tile is still coming down after a tenth of a second; the insertion now
        // interrupts that drop and has to bring it to the base height itself.
        table.Hand.PlayInsert(discarded);
        table.Advance(0.5f);
        Assert.Equal(table.Hand.GetCardBaseY(), table.Hand.GetCardObj(900)!.Transform.LocalPosition.Y, 4);
    }

    [Fact]
    public void Dice_are_thrown_without_a_pre_play_before_them()
    {
        // A copy of the round's own dice message is sent in the middle of play. Status and hand
        // are read without an advance, so the reset must happen during the dispatch.
        App.MessageCenter.Dispatch(SocketMsg.SocketDiceInfo, new PbMessage { PushDeskDiceInfo = table.Model.diceInfo!.Clone() });
        Assert.Equal((ERoundStatus.Dice, 0), (table.Model.roundStatus, table.Hand.GetCardCount()));
    }

    [Fact]
    public void The_turned_tile_takes_no_place_in_the_river()
    {
        var river = view.cardRiverViewMap[Direction.Right];
        river.Clear();
        var first = river.NewRiverCard(new() { Cid = 1, Sid = 1 }).Object.Transform.Position;
        river.Clear();
        var turned = river.NewRiverCard(new() { Cid = 2, Sid = 2 }, apart: true).Object.Transform.Position;
        // After the turned tile the next ordinary one must get the very place that was first in an
        // empty river, which shows that the turned one was not counted.
        Assert.Equal(first, river.NewRiverCard(new() { Cid = 1, Sid = 1 }).Object.Transform.Position);
        Assert.True(Vector3.Distance(first, turned) > 0.3f);
    }

    [Fact]
    public void The_builder_adds_a_tile_to_every_hand_and_river()
    {
        var builder = view.Object.AddComponent<GameBuilder3D>();
        builder.handCardViews = [.. GameUtils.GetDirectionArray().Select(seat => view.handCardViewMap[seat])];
        builder.riverViews = [.. view.cardRiverViewMap.Values];
        builder.topCardWall = view.cardWallViewMap[Direction.Top];
        // Empties the table, or the tiles of the running round would be counted with those that
        // the builder adds.
        view.Clear(false);
        builder.Test();
        builder.Test2();
        Assert.Equal(14, builder.topCardWall.realIndexMap.Count);
        Assert.All(builder.handCardViews, hand => Assert.Equal(1, hand.GetCardCount()));
        Assert.All(builder.riverViews, river => Assert.Single(river.GetRiverCardList()));
    }
}
