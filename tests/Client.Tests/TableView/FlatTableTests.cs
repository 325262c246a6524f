/*
 * Sits down at the flat table, waits for the own turn and checks input, layout and effects by
 * exact positions and sprite names. SitDown has to come first in each test, as it puts the flat
 * scene in place of the paper one and starts the match. A test then touches tiles through the
 * host's input or calls the views directly, and lets game.Advance finish the motion before it
 * reads positions. View, Hand and Row are looked up anew on each access, so they also hold after a
 * reload.
 */
using System.Numerics;
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.TableView;

/// <summary>The flat table against the real server: it shows what the model holds, and takes taps and drags.</summary>
public sealed class FlatTableTests : IDisposable
{
    readonly TableGame game = new();

    public void Dispose() => game.Dispose();

    static FlatGameView View => App.ViewManager.GetView<FlatGameView>(ViewConst.Game)!;
    static FrontHandView Hand => (FrontHandView)View.handCardViewMap[Direction.Front];
    /// <summary>
    /// The Sids as the player sees them from left to right, sorted by their present place and not
    /// by the order in the dictionary.
    /// </summary>
    static int[] Row => [.. Hand.GetHandCards().Keys.OrderBy(sid => Hand.GetCardPos(sid, false).X)];

    /// <summary>
    /// The turn alone isn't enough, as the drawn tile may still be on its way. Melds take three
    /// tiles out of the hand, so a hand that has to discard holds 14, 11, 8, 5 or 2, which all
    /// leave 2 when divided by 3; a waiting hand of 13 leaves 1.
    /// </summary>
    bool IsMyTurn =>
        game.Model.roundStatus == ERoundStatus.ReadyPutdown
        && View.dashBoard!.curLicense == Direction.Front
        && Hand.GetCardCount() % 3 == 2;

    void SitDown(GameType type = GameType.TypeTuiDaoHu)
    {
        App.ControllerManager.Register<ResultController>(ControllerConst.Result);
        // Registered after TableGame's own factory for this scene and before StartMatch, which
        // leads into the scene and so runs the factory.
        game.Stage.Scenes.Register(SceneName.GameScene3D, () => Templates.Instantiate("GameSceneFlat"));
        game.StartMatch(type);
        game.Until(() => App.ViewManager.GetView<FlatGameView>(ViewConst.Game) != null, "the table");
        game.Until(() => IsMyTurn, "the own turn", 200);
        // Lets the motion of the deal end, so that tiles are at rest. The windows from the start
        // of the match are closed afterwards, before a test touches the table.
        game.Advance(3);
        foreach (var window in (string[])[WindowConst.GameStartWindow, WindowConst.NewMatchWindow, WindowConst.ShowGhost])
            App.WindowManager.Close(window);
    }

    /// <summary>Presses the tile, moves the finger by each step and lets go.</summary>
    void Touch(int sid, params Vector2[] way)
    {
        // Passing true gives the place that ToPixels can turn into screen pixels. The position
        // checks pass false and get coordinates within the row.
        var place = Hand.GetCardPos(sid, true);
        var (input, at) = (game.Host.Input, game.Stage.Single<FlatWorld>().ToPixels(new(place.X, place.Y)));
        input.MoveTo(at);
        input.Press();
        // Each step starts where the last one ended, so 200 up and 200 down bring the finger back
        // to the tile.
        foreach (var step in way)
            input.MoveTo(at += step);
        input.Release();
        // The tile comes to rest before the next touch or check.
        game.Advance(0.7f);
    }

    [Theory]
    [InlineData("tap", true, false)]
    [InlineData("tap tap", true, true)]
    [InlineData("drag", true, true)]
    [InlineData("drag", false, false)]
    [InlineData("drag-back", true, false)]
    public void A_second_tap_or_a_drag_out_of_the_row_discards(string touches, bool slides, bool discards)
    {
        SitDown();
        // With sliding switched off, a drag does no more than a tap: the tile stays in the hand
        // and is raised.
        App.LocalStorage.SetBool(LocalStorageKey.SlideOn, slides);
        var sid = Row[6];
        // The tile is remembered by Sid, so a second tap finds it again in its raised place.
        foreach (var touch in touches.Split(' '))
            Touch(
                sid,
                touch switch
                {
                    "drag" => [new(0, 200)],
                    "drag-back" => [new(0, 200), new(0, -200)],
                    _ => [],
                }
            );
        Assert.Equal(discards, Hand.GetCardObj(sid) == null);
        // After a discard the thirteen tiles left close up to places 90 apart, from 0 to 1080, all
        // lowered. Otherwise the touched tile is still there, raised by 30.
        if (discards)
            Assert.Equal(
                Enumerable.Range(0, 13).Select(slot => new Vector3(90 * slot, 0, 0)),
                Row.Take(13).Select(tile => Hand.GetCardPos(tile, false))
            );
        else
            Assert.Equal(30, Hand.GetCardPos(sid, false).Y);
    }

    [Fact]
    public void Clearing_the_hand_lowers_the_raised_tile_for_those_who_listen()
    {
        SitDown();
        Touch(Row[6]);
        var selected = new List<object?>();
        // The listener is added after the tile was raised, so the list holds what Clear alone
        // sends: a single null, meaning that no tile is selected any more.
        App.MessageCenter.AddListener(EventConst.SelectCard, selected.Add);
        Hand.Clear();
        Assert.Equal([null], selected);
        Assert.False(App.ViewManager.IsShow(ViewConst.CardTing));
    }

    [Fact]
    public void A_hand_tile_takes_the_look_of_a_template_that_exists()
    {
        SitDown();
        var card = Hand.GetCardByIndex(Row[0])!;
        // This picture is put in by hand to show whether a template was applied. An unknown name
        // is stored but leaves the picture alone, while a known one sets the template's own
        // picture.
        card.tile.Sprite = "TileFace_35";
        card.SetSkinName("no-such-skin");
        Assert.Equal(("no-such-skin", "TileFace_35"), (card.skinName, card.tile.Sprite));
        card.SetSkinName("hand-card");
        Assert.Equal("TileFace_1", card.tile.Sprite);
    }

    [Fact]
    public void A_reload_builds_the_same_table_again()
    {
        SitDown();
        // The table is played on before the comparison, so the reload has to rebuild more than a
        // fresh deal.
        Touch(Row[6], new Vector2(0, 200));
        game.Until(() => IsMyTurn, "the next turn", 200);
        game.Advance(1);
        var before = Seen();
        game.Reload();
        game.Advance(1);
        Assert.Equal(before, Seen());

        // Writes down for each seat the tiles held, the pictures in the wall and every river tile
        // with its place, and then the own row in order. A tile that is lost, moved or swapped by
        // the reload shows up as a different text.
        static string[] Seen() =>
            [
                .. GameUtils
                    .GetDirectionArray()
                    .Select(seat =>
                        $"{View.handCardViewMap[seat].ShownCount} held, wall {View.cardWallViewMap[seat].Object.GetComponentsInChildren<Image>().Count}, river "
                        + string.Join(
                            ' ',
                            View.cardRiverViewMap[seat]
                                .GetRiverCardList()
                                .Select(item => $"{item.CardInfo.Cid}@{item.Object.Transform.Position}")
                        )
                    ),
                string.Join(' ', Row),
            ];
    }

    [Theory]
    [InlineData(Direction.Front, 0, -88, 0, "FrontRiverCardItemv2")]
    [InlineData(Direction.Front, 7, 220, 0, "FrontRiverCardItem4")]
    [InlineData(Direction.Front, 8, -88, 1, "FrontRiverCardItemv2")]
    [InlineData(Direction.Top, 0, 44, 0, "TopRiverCardItem2")]
    [InlineData(Direction.Left, 17, 0, 6, "LeftRiverCardItem2")]
    [InlineData(Direction.Right, 9, 60, 2, "RightRiverCardItem1")]
    public void A_discard_lies_in_its_line_with_the_look_of_its_place(Direction seat, int index, float x, int row, string look)
    {
        SitDown();
        var river = (FlatRiverView)View.cardRiverViewMap[seat];
        // The round has already put tiles here, so the river is emptied to make the index count
        // from the first place.
        river.Clear();
        // ToArray lays all the tiles in order, and the last one is checked. At Front the places
        // are 44 apart: index 7 lies at -88 + 7 * 44 = 220, and index 8 starts the next line at
        // -88.
        var item = (FlatRiverItem)Enumerable.Range(0, index + 1).Select(i => river.NewRiverCard(new() { Cid = 1, Sid = i })).ToArray()[^1];
        Assert.Equal((x, river.rows[row], look), (item.Object.Transform.LocalPosition.X, item.Object.Transform.Parent!, item.skinName));
    }

    [Fact]
    public void Every_place_on_the_table_has_a_picture()
    {
        SitDown();
        // The kinds run through 1 to 9 and start over, so the open hands show every number of one
        // suit.
        var tiles = Enumerable.Range(1, 20).ToDictionary(sid => sid, sid => new Bean_Card_HandCardInfo { Sid = sid, Cid = 1 + sid % 9 });
        foreach (var seat in GameUtils.GetDirectionArray())
        {
            View.handCardViewMap[seat].ShowOpenCards(new() { tiles }, null, false);
            // Directions count from 1, the list of views from 0.
            View.huPaiViews[(int)seat - 1].NewRiverCard(new() { Cid = 35 });
            // Sixty tiles for each seat fill the river's places far beyond its first lines, so the
            // pictures of late places are asked for too.
            for (var i = 0; i < 60; i++)
                View.cardRiverViewMap[seat].NewRiverCard(new() { Cid = 11, Sid = i });
            for (var i = 0; i < 5; i++)
                View.fuuroViewMap[seat].NewFuuro(new() { Type = (int)FuuroType.AnKong, CardList = { tiles[1] } }, false);
        }
        // Collects the names of missing pictures, so a failure lists them all at once.
        Assert.Empty(
            View.Object.GetComponentsInChildren<Image>().Where(image => image.Found is { Missing: true }).Select(image => image.Sprite)
        );
    }

    [Fact]
    public void The_dice_roll_on_the_overlay_and_then_lie_on_the_dashboard()
    {
        SitDown();
        var (board, rolling) = ((FlatDashBoard)View.dashBoard!, App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)!.dice.Shaizi.Object);
        board.StopCountdown();
        board.OnDice(
            new()
            {
                DiceInfo = new() { Point1 = 3, Point2 = 5 },
                DealerUid = GameContext.Uid,
            }
        );
        game.Advance(0.3f);
        // At 0.3 seconds the dice still roll on the overlay and those on the board are hidden. At
        // 1.8 seconds it is the other way round, with Point1 on the left and Point2 on the right.
        Assert.Equal((true, false), (rolling.ActiveSelf, board.diceLeft.Object.ActiveSelf));
        game.Advance(1.5f);
        Assert.Equal((false, true), (rolling.ActiveSelf, board.diceLeft.Object.ActiveSelf));
        Assert.Equal(("dice_3", "dice_5"), (board.diceLeft.Sprite, board.diceRight.Sprite));
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(999, false, false)]
    [InlineData(0, true, false)]
    public void The_newest_tile_stands_apart_unless_a_meld_came_after_it(int meldedWid, bool justClaimed, bool apart)
    {
        SitDown();
        var first = Row[0];
        // A high Wid marks the leftmost tile as the newest. It stands apart at the right end
        // unless a meld has a higher one, as 999 against 500, or the hand has just given tiles to
        // a meld.
        Hand.GetHandCards()[first].Wid = 500;
        game.Model.licenceInfo = new() { LicenceOwner = new() { LicenceType = (int)ActionType.Order } };
        game.Model.UpdateFuuro(new() { Uid = GameContext.Uid, CardList = { new Bean_Card_HandCardInfo { Wid = meldedWid } } });
        if (justClaimed)
            Hand.DeletFurroCard(game.Model.fuuroInfo[GameContext.Uid][^1]);
        // The new Wid has no effect on the row until the hand is ordered again.
        Hand.OrderHandCard();
        Assert.Equal(apart, Row[^1] == first);
        // The last of fourteen tiles stands 12 further than its slot in each case, at 1182. The
        // cases differ in which tile it is.
        Assert.Equal(13 * 90 + 12, Hand.GetCardPos(Row[^1], false).X);
    }

    [Fact]
    public void The_effects_of_a_win_and_the_shield_show_at_their_places()
    {
        SitDown();
        // Effects have to be switched on in the settings before they are asked for.
        App.LocalStorage.SetBool(LocalStorageKey.EffectEnable, true);
        var river = View.cardRiverViewMap[Direction.Left];
        var discard = river.NewRiverCard(new() { Cid = 5, Sid = 999 });
        river.AddPaoEffect(true);
        // The effect hangs on the view and not on the tile, so the tile's place is converted to
        // the view's coordinates before the offset is added.
        Assert.Equal(
            View.Transform.ToLocal(discard.Object.Transform.Position) + new Vector3(-2, 66, 0),
            View.Transform.Find("cardEff")!.LocalPosition
        );
        GameUtils.ShowJinZhongZhaoByDirection(Direction.Left, 0);
        game.Advance(0.5f);
        Assert.Single(game.Stage.FindTag("UICanvas")!.GetComponentsInChildren<GoldenBell>());
        game.Advance(2);
        // The effect on the discard has removed itself by now, 2.5 seconds after it began.
        Assert.Null(View.Transform.Find("cardEff"));
    }

    [Theory]
    [InlineData(ChangeCardType.NiShizhen, "zhuan02")]
    [InlineData(ChangeCardType.ShunShizhen, "zhuan03")]
    [InlineData(ChangeCardType.DuiJia, "zhuan01")]
    public void The_exchange_plays_its_clip_and_an_interrupted_one_never_calls_back(ChangeCardType way, string clip)
    {
        SitDown();
        var (exchange, ended) = (View.changeCardAniView!, new List<string>());
        exchange.Object.SetActive(true);
        exchange.Play((int)way, () => ended.Add("interrupted"), true);
        game.Advance(0.5f);
        // Reset comes in the middle of the first run. Its callback would have added an entry
        // within the next two seconds, and the list is still empty further down.
        exchange.Reset();
        game.Advance(2);
        exchange.ShowCardByDir(Direction.Top);
        exchange.Play((int)way, () => ended.Add("played"), false);
        game.Advance(1.3f);
        // At 1.3 seconds the figure with the clip for this direction stands in for the single
        // tiles, so no image is left.
        Assert.Equal(clip, Assert.Single(exchange.Object.GetComponentsInChildren<Figure>()).Clip);
        Assert.Empty(exchange.Object.GetComponentsInChildren<Image>());
        Assert.Empty(ended);
        // The end lies between 1.3 and 1.7 seconds. The callback has then come once, and the
        // figure is gone.
        game.Advance(0.4f);
        Assert.Equal(["played"], ended);
        Assert.Empty(exchange.Object.GetComponentsInChildren<Figure>());
    }

    [Theory]
    [InlineData(Direction.Left, -442, 0.99f)]
    [InlineData(Direction.Right, 442, 0.87f)]
    public void A_row_of_won_tiles_starts_over_after_fourteen(Direction seat, float y, float scale)
    {
        SitDown();
        var row = View.huPaiViews[(int)seat - 1];
        // Index 13 is the fourteenth and last place of the row. Index 14 goes back to the first
        // place at zero, and its kind is 1 + 14 % 9 = 6, which gives the sprite its number.
        var tiles = Enumerable.Range(0, 15).Select(i => row.NewRiverCard(new() { Cid = 1 + i % 9 })).ToArray();
        Assert.Equal(new(-65, y, 0), tiles[13].Transform.LocalPosition);
        Assert.Equal(scale, tiles[13].Transform.LocalScale.X, 0.001f);
        Assert.Equal(
            (Vector3.Zero, $"Prefabs/Card/HuCard/{seat}HuPaiCardItem_6"),
            (tiles[14].Transform.LocalPosition, tiles[14].Tile.Sprite)
        );
    }

    [Theory]
    [InlineData(Direction.Left, -5.23f, -15.88f)]
    [InlineData(Direction.Right, -76.72f, 428.52f)]
    [InlineData(Direction.Top, -10, 0)]
    public void An_opponents_drawn_tile_stands_apart(Direction seat, float x, float y)
    {
        SitDown();
        var hand = View.handCardViewMap[seat];
        // Fourteen tiles are a hand that has just drawn, and place 0 is the one that stands apart.
        hand.ResetHandCard(14, false);
        // The distance is compared with a small tolerance, because the expected places are rounded
        // to two decimals.
        Assert.InRange(Vector3.Distance(new(x, y, 0), hand.GetCardPos(0, false)), 0, 0.02f);
    }
}
