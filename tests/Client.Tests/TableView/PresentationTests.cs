/*
 * Drives single view operations on a hand-written game model and checks the resulting scene, with
 * no server round behind them. The constructor registers the controllers, fills the shared model
 * with home, partners and dice, and then creates the table view; each test calls the view, its
 * parts or the match controller directly. Animations move on when a test advances the game clock,
 * so many tests stop midway to look at an unfinished motion. Helpers count tiles in the scene,
 * deal a hand with predictable ids and read the arrows that mark ready-hand discards.
 */
namespace Lumora.Client.Tests.TableView;

/// <summary>Single steps of a round, on a table whose model is written by hand: the local player has the east wind and deals.</summary>
public sealed partial class PresentationTests : IDisposable
{
    /// <summary>
    /// The constructor numbers DoorWind from 1 in this order, so Own gets 1, RightUid 2, TopUid 3
    /// and LeftUid 4. The tests rely on that to match a uid with a Direction.
    /// </summary>
    const int Own = 500,
        RightUid = 501,
        TopUid = 502,
        LeftUid = 503;

    /// <summary>
    /// Field initializers run before the constructor body, so the game exists before the
    /// controllers are registered.
    /// </summary>
    readonly Game game = new();
    readonly GameView3D view;
    readonly GameModel model;

    public PresentationTests()
    {
        // Registration has to come before the model is fetched below, since the result is used
        // without a null check.
        App.ControllerManager.Register<GameController>(ControllerConst.Game);
        App.ControllerManager.Register<ResultController>(ControllerConst.Result);
        (GameContext.loginSuccess, GameContext.Uid) = (true, Own);
        // The tests keep this reference and write to it later, for example handCardTingInfo or
        // IsVoting. The view and its dashboard react to those values without being handed them.
        model = App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!;
        model.homeInfo = new()
        {
            HomeId = 7,
            HomeType = (int)HomeType.GoldGame,
            Category = (int)GameType.TypeTuiDaoHu,
        };
        model.ResetPartnerListInfo(
            new[] { Own, RightUid, TopUid, LeftUid }.Select((uid, i) => new Bean_Desk_PartnerInfo { Uid = uid, DoorWind = i + 1 })
        );
        model.diceInfo = new()
        {
            DealerUid = Own,
            DiceInfo = new() { Point1 = 3, Point2 = 4 },
        };
        view = new SceneObject("Table").AddComponent<GameView3D>();
    }

    public void Dispose() => game.Dispose();

    static int Tiles(SceneObject of) => of.GetComponentsInChildren<BaseCard3D>().Count;

    /// <summary>
    /// Gives one number per stack in index order: 2 for a full stack, 1 for a half and 0 for an
    /// empty one.
    /// </summary>
    int[] Stacks(Direction seat) => [.. view.cardWallViewMap[seat].realIndexMap.Select(Tiles)];

    [Fact]
    public void The_wall_is_taken_from_where_the_dice_say()
    {
        // 136 tiles make 34 a side, or 17 stacks of two. With 83 left, 53 have been taken: 28 from
        // Top behind its third stack, then 25 from Right, which leaves a half stack at index 12.
        view.InitCardWall(136, Own, false);
        view.UpdateCardWall(136, 83, 0, false, false);
        Assert.Equal([2, 2, 2, .. new int[14]], Stacks(Direction.Top));
        Assert.Equal([.. new int[12], 1, 2, 2, 2, 2], Stacks(Direction.Right));
        Assert.All([Direction.Front, Direction.Left], seat => Assert.Equal(34, Stacks(seat).Sum()));
        // These two draws empty Top's third stack, across the gap from Right's half stack where
        // the deal stopped. They therefore take from the opposite end of the wall.
        view.DoPickup(new Push_Desk_NewPickupCardOthersInfo { OnwerUid = TopUid }, Direction.Top, true, false);
        view.DoPickup(new Push_Desk_NewPickupCardOthersInfo { OnwerUid = TopUid }, Direction.Top, true, false);
        Assert.Equal([2, 2, 0], Stacks(Direction.Top)[..3]);
    }

    /// <summary>Also when the stacks cannot be shared out evenly.</summary>
    [Theory]
    [InlineData(64)]
    [InlineData(104)]
    [InlineData(114)]
    [InlineData(138)]
    [InlineData(142)]
    [InlineData(144)]
    public void The_wall_has_as_many_tiles_as_the_round(int tiles)
    {
        view.InitCardWall(tiles, Own, false);
        // Only the total is compared, because the sides may differ: 114 tiles make 57 stacks,
        // which four sides cannot share equally.
        Assert.Equal(tiles, view.cardWallViewMap.Keys.Sum(seat => Stacks(seat).Sum()));
        view.UpdateCardWall(tiles, 0, 0, false, false);
        Assert.Equal(0, view.cardWallViewMap.Keys.Sum(seat => Stacks(seat).Sum()));
    }

    [Theory]
    [InlineData(LeftUid, -0.0897f, 0.01469f, 0.10439f)]
    [InlineData(RightUid, -0.10439f, -0.01469f, 0.0897f)]
    [InlineData(TopUid, -0.0897f, 0, 0.0897f)]
    public void A_claimed_tile_lies_on_the_side_it_came_from(int from, float first, float middle, float last)
    {
        // The expected places show the claimed tile by its wider step. From Left, the first and
        // middle tiles lie 0.10439 apart and the middle and last 0.0897; from Right the wide step
        // is at the other end; from Top both steps are 0.0897.
        var pong = new Bean_Card_FuuroCardInfo
        {
            Uid = Own,
            Type = (int)FuuroType.Pong,
            PutdownUid = from,
            CardList = { Enumerable.Range(1, 3).Select(i => new Bean_Card_HandCardInfo { Cid = 17, Sid = i }) },
        };
        view.fuuroViewMap[Direction.Front].NewFuuro(pong, false);
        var group = (BaseFuuroItem3D)view.fuuroViewMap[Direction.Front].FuuroList[0];
        // Reads the scene anew at each call, so the same function also sees the tile added by the
        // kong below.
        float[] Places() => [.. group.Object.GetComponentsInChildren<BaseCard3D>().Select(tile => tile.Transform.LocalPosition.X)];
        Assert.Equal([first, middle, last], Places(), (a, b) => MathF.Abs(a - b) < 1e-4f);

        // Clone makes a deep copy, so changing the type does not touch the pong message already
        // given to the view.
        var kong = pong.Clone();
        (kong.Type, kong.PutdownUid) = ((int)FuuroType.KaKong, from);
        view.fuuroViewMap[Direction.Front].NewFuuro(kong, false);
        // The kong has to extend the existing meld and not start a second one. The group fetched
        // before must then hold four tiles, although the message still lists three.
        Assert.Single(view.fuuroViewMap[Direction.Front].FuuroList);
        Assert.Equal(4, Places().Length);
        // The fourth tile shares the X of the middle tile, whichever seat the pong came from.
        Assert.Equal(middle, group.GetKaKongCard()!.Transform.LocalPosition.X, 1e-4f);
    }

    /// <summary>The win comes while the arm still lays the fourth tile.</summary>
    [Fact]
    public void A_robbed_tile_never_comes_to_lie_on_its_pong()
    {
        var melds = view.fuuroViewMap[Direction.Right];
        var pong = new Bean_Card_FuuroCardInfo
        {
            Uid = RightUid,
            PutdownUid = TopUid,
            Type = (int)FuuroType.Pong,
            CardList = { new Bean_Card_HandCardInfo { Cid = 17 } },
        };
        melds.NewFuuro(pong, false);
        var kong = pong.Clone();
        kong.Type = (int)FuuroType.KaKong;
        // With true the fourth tile is laid by a motion that takes time, whereas the earlier calls
        // with false take effect at once.
        melds.NewFuuro(kong, true);
        game.Advance(0.2f);
        view.HideKaKongCard(Direction.Right, 17);
        // Three more seconds let whatever the motion still had pending run out. A late step that
        // put the tile down after the hide would make the count four.
        game.Advance(3);
        Assert.Equal(3, Tiles(melds.FuuroList[0].Object));
    }

    [Fact]
    public void A_chow_turns_the_claimed_tile_and_lies_in_descending_order()
    {
        // Sid is Cid plus 10, so PutdownSid 13 marks the 3 as the claimed tile. It must come
        // first, followed by the others in descending order, 5 then 4.
        var chow = new Bean_Card_FuuroCardInfo
        {
            Uid = Own,
            Type = (int)FuuroType.Chii,
            PutdownUid = LeftUid,
            PutdownSid = 13,
            CardList = { new[] { 3, 5, 4 }.Select(cid => new Bean_Card_HandCardInfo { Cid = cid, Sid = cid + 10 }) },
        };
        view.fuuroViewMap[Direction.Front].NewFuuro(chow, false);
        Assert.Equal(
            [3, 5, 4],
            view.fuuroViewMap[Direction.Front]
                .FuuroList[0]
                .Object.GetComponentsInChildren<Lumora.Engine.World.TileModel>()
                .Select(tile => tile.Card)
        );
        // The message's own list is sorted in place: it went in as 3, 5, 4 and comes out as 5, 4,
        // 3. Code that reads the list afterwards sees the new order.
        Assert.Equal([5, 4, 3], chow.CardList.Select(tile => tile.Cid));
    }

    /// <summary>In a quick room with auto-play a player discards again before his arm has withdrawn.</summary>
    [Fact]
    public void A_new_arm_ends_the_last_one_and_the_marker_moves_on()
    {
        var river = view.cardRiverViewMap[Direction.Right];
        for (var sid = 1; sid <= 3; sid++)
        {
            view.DoPutDown(
                new()
                {
                    BeanCardRiverCardInfo = new()
                    {
                        Cid = sid,
                        Sid = sid,
                        Uid = RightUid,
                    },
                },
                false
            );
            // At 0.3 s the arm is still at work, so the marker has not reached the new tile and
            // stays on the one before. After the first discard that gives 0, meaning no marked
            // tile.
            game.Advance(0.3f);
            // The arm of the previous discard must be gone by now, or two would be found.
            Assert.Single(view.handController.Object.GetComponentsInChildren<Hand3D>());
            Assert.Equal(sid - 1, Marked());
        }
        game.Advance(2);
        Assert.Equal(3, Marked());

        // Takes the Sid of the last river tile with a raised edge. Sids start at 1 here, so 0 can
        // stand for none.
        int Marked() => river.GetRiverCardList().LastOrDefault(item => ((BaseRiverItem3D)item).Card.Edge > 0)?.CardInfo.Sid ?? 0;
    }

    [Fact]
    public void The_clock_counts_down_to_nothing()
    {
        var board = view.dashBoard!;
        board.UpdateLicenceOwner(Direction.Front);
        board.StartCountdown(15);
        game.Advance(14.9f);
        Assert.True(board.IsCounting());
        Assert.Equal(3, game.Host.Audio.Sounds.Count(sound => sound.Contains("Countdown", StringComparison.OrdinalIgnoreCase)));
        // This brings the total to 16.1 s, past the 15 s limit, and the count must have stopped.
        game.Advance(1.2f);
        Assert.False(board.IsCounting());
    }

    /// <summary>It counts on while the machine is busy, but not while a vote covers the table.</summary>
    [Fact]
    public void The_clock_shows_what_the_server_still_gives()
    {
        var board = (DashBoard3D)view.dashBoard!;
        board.StartCountdown(15);
        // One frame with a step of 0.1 s and a stall of 5 s takes the display from 15 to 10, so
        // the clock has to include the stalled time and not just the frame's step.
        game.Stage.Frame(0.1f, stalled: 5);
        Assert.Equal(10, board.Look.Countdown);
        model.IsVoting = true;
        game.Advance(4);
        Assert.Equal(10, board.Look.Countdown);
        model.IsVoting = false;
        // The four seconds spent voting are not deducted afterwards: two seconds of play lead from
        // 10 to 8.
        game.Advance(2);
        Assert.Equal(8, board.Look.Countdown);
    }

    [Fact]
    public void Without_a_time_limit_there_is_no_clock()
    {
        var board = (DashBoard3D)view.dashBoard!;
        board.StartCountdown(15);
        board.UpdateLicenceOwner(Direction.Front);
        // A limit of 0 must clear the clock that is already running. The display becomes null, not
        // 0, and no countdown sound follows.
        board.StartCountdown(0);
        Assert.Null(board.Look.Countdown);
        game.Advance(2);
        Assert.DoesNotContain(game.Host.Audio.Sounds, sound => sound.Contains("Countdown", StringComparison.OrdinalIgnoreCase));
    }

    [Theory]
    [InlineData("nothing", true)]
    [InlineData("deal", false)]
    [InlineData("turn", false)]
    [InlineData("countdown", false)]
    [InlineData("reset", false)]
    public void The_dice_are_covered_as_soon_as_the_round_goes_on(string next, bool open)
    {
        var board = view.dashBoard!;
        board.OnDice(
            new()
            {
                DiceInfo = model.diceInfo!.DiceInfo,
                DealerUid = Own,
                PrevDealerUid = Own,
            }
        );
        game.Advance(2);
        // The empty default action serves the "nothing" row, which proves that the cover is still
        // open after two seconds unless something closes it.
        Action goOn = next switch
        {
            "deal" => board.UpdateWindInfo,
            "turn" => () => board.UpdateLicenceOwner(Direction.Right),
            "countdown" => () => board.StartCountdown(15),
            "reset" => board.ResetDashboard,
            _ => () => { },
        };
        goOn();
        // No time passes after the action, so the cover has to close within the call itself and
        // not by a later animation step.
        Assert.Equal(open, board.Object.GetComponent<Lumora.Engine.World.DashboardModel>()!.IsCoverOpen);
    }

    [Theory]
    [InlineData(BestChoose.NORMAL, 0.06f)]
    [InlineData(BestChoose.TING, 0.07f)]
    public void A_patterns_name_stays_clear_of_the_arrow_below_it(BestChoose kind, float height)
    {
        var card = CardManager.Instance.BuildCard3d(false);
        // The name is set before the arrow, so the label must end up clear of an arrow that is
        // added after it.
        card.SetTingFanKind((int)YakuType.QingYiShe);
        card.SetTingArrowKind(kind);
        var arrow = card.Object.GetComponentsInChildren<TingArrow>().Single().Transform;
        var label = card.Object.GetComponentsInChildren<TingFan>().Single().Transform;
        Assert.Equal(height, arrow.LocalPosition.Y);
        // Compares the label's lower edge with the arrow's upper edge, each half a height away
        // from its centre.
        Assert.True(label.LocalPosition.Y - HalfHeight(label) >= height + HalfHeight(arrow));

        static float HalfHeight(Transform mark) => mark.Child(0).Height * mark.LocalScale.Y / 2;
    }

    [Fact]
    public void The_search_turns_the_table_and_waits_while_a_rise_is_celebrated()
    {
        PlayerInfoMgr.Instance.loginData.fc.newMatch = 10;
        var rise = QuickStartNewMgr.Instance.upgradeInfo;
        (rise.lastHomeDetail, rise.nowHomeDetail) = (new() { level = 1 }, new() { level = 3 });
        GameMatchController.OpenMatchWindow();
        Assert.False(view.matchController!.isEndPos);
        var turned = view.Transform.Find("Desk")!.LocalRotation.Y;
        game.Advance(0.8f);
        // The second call brings the answer to the search while the table is turning. It must not
        // restart the turn, as the angle below covers both intervals.
        GameMatchController.OpenMatchWindow(new Res_Home_Match());
        game.Advance(0.4f);
        // 0.8 s and 0.4 s make 1.2 s, and 3.6 degrees in that time is a steady 3 degrees per
        // second.
        Assert.Equal(3.6f, view.Transform.Find("Desk")!.LocalRotation.Y - turned, 0.2f);
        Assert.Equal(-9.8f, view.cameras.mainCamera.Transform.LocalPosition.Z);
        Assert.NotNull(game.Find("Desk/Eff_up"));
        game.Advance(2);
        Assert.Null(game.Find("Desk/Eff_up"));

        var arrived = false;
        // The callback has to wait for the table to come to rest, between 0.9 s and 1.1 s after
        // the call.
        view.ShowStartEffect(() => arrived = true);
        game.Advance(0.9f);
        Assert.False(arrived);
        game.Advance(0.2f);
        Assert.True(arrived);
        // The remainder accepts a table that stopped after a full turn as well as one at zero.
        Assert.Equal(0, view.Transform.Find("Desk")!.LocalRotation.Y % 360);
    }

    // ---- ready hands ----

    FrontHandView3D DealOwn(params int[] kinds)
    {
        // The key is four times the kind, plus 1, plus the number of earlier copies, so three
        // tiles of kind 31 get 125, 126 and 127. A fifth copy would take the first id of the next
        // kind and overwrite it or be overwritten, so deal at most four.
        var tiles = new Google.Protobuf.Collections.MapField<int, Bean_Card_HandCardInfo>();
        foreach (var (i, cid) in kinds.Index())
            tiles[cid * 4 + 1 + kinds.Take(i).Count(c => c == cid)] = new()
            {
                Cid = cid,
                Type = cid / 10 + 1,
                Wid = i + 1,
            };
        foreach (var (sid, tile) in tiles)
            tile.Sid = sid;
        var hand = (FrontHandView3D)view.handCardViewMap[Direction.Front];
        hand.RandomHandCard(tiles, false, false);
        return hand;
    }

    /// <summary>
    /// Builds a list with a single awaited tile, so remain and multi alone decide how a discard
    /// compares with others.
    /// </summary>
    static Bean_Card_Ting_List Waits(int remain, int multi) =>
        new()
        {
            BeanCardTingInfo =
            {
                new Bean_Card_TingInfo
                {
                    Cid = 1,
                    RemainCount = remain,
                    Multi = multi,
                },
            },
        };

    /// <summary>
    /// Sorted by sprite name, so the comparison does not depend on where the marked tiles stand in
    /// the hand.
    /// </summary>
    static string[] Arrows(FrontHandView3D hand) =>
        [
            .. hand
                .Object.GetComponentsInChildren<TingArrow>()
                .Select(arrow => arrow.Object.GetComponentsInChildren<Image>()[0].Sprite)
                .Order(),
        ];

    [Fact]
    public void The_best_discard_to_a_ready_hand_stands_out()
    {
        var hand = DealOwn(1, 2, 3, 5, 9, 11, 12, 13, 21, 22, 23, 31, 31, 31);
        // Kind 9 must win with a Multi of 6 against 2, although fewer of its awaited tiles remain,
        // 2 against 4.
        model.handCardTingInfo = new() { TingListMap = { [5] = Waits(4, 2), [9] = Waits(2, 6) } };
        view.ShowTingMark();
        Assert.Equal(["bg_hting", "pic_ting"], Arrows(hand));
        Assert.Equal(
            9,
            hand.Cards.Single(card =>
                    card.Object.GetComponentsInChildren<TingArrow>() is [var arrow]
                    && arrow.Object.GetComponentsInChildren<Image>()[0].Sprite == "bg_hting"
                )
                .GetCardCid()
        );

        // The hand holds no 37. A list that names a kind the hand lacks does not belong to this
        // hand, so every arrow must go, including those for 5 and 9.
        model.handCardTingInfo.TingListMap[37] = Waits(1, 1);
        view.ShowTingMark();
        Assert.Empty(Arrows(hand));

        model.handCardTingInfo.TingListMap.Remove(37);
        // The highest Sid is one of the 31s, so 5 and 9 are still in hand and in the list. The
        // arrows must be absent all the same, as the discard has been made.
        hand.DoPutdown(hand.GetHandCards().Keys.Max(), 0, 0);
        view.ShowTingMark();
        Assert.Empty(Arrows(hand));
    }

    /// <summary>Kinds 5, 9 and the drawn 31 lead to hands of equal worth.</summary>
    [Theory]
    [InlineData(4, new int[0], 31)]
    [InlineData(4, new[] { 9 }, 9)]
    [InlineData(4, new[] { 5, 9 }, 31)]
    [InlineData(0, new[] { 5, 9 }, 9)]
    public void Between_equals_the_rivers_and_the_draw_decide(int remain, int[] discarded, int advised)
    {
        // Kind 31 is dealt last and gets the highest Wid, 14, while the 34s have higher Sids, 137
        // and 138 against 125. The drawn tile can therefore not be found by the highest Sid.
        var hand = DealOwn(1, 2, 3, 5, 9, 11, 12, 13, 21, 22, 23, 34, 34, 31);
        // A kind lying in a river is preferred when it is the only candidate there. With both 5
        // and 9 discarded the drawn 31 is advised while awaited tiles remain, and 9 once none do.
        foreach (var (i, cid) in discarded.Index())
            view.cardRiverViewMap[Direction.Left].NewRiverCard(new() { Cid = cid, Sid = 500 + i });
        model.handCardTingInfo = new()
        {
            TingListMap =
            {
                [5] = Waits(remain, 2),
                [9] = Waits(remain, 2),
                [31] = Waits(remain, 2),
            },
        };
        view.ShowTingMark();
        // The advised tile has a different sprite when none of the awaited tiles remain.
        var look = remain > 0 ? "bg_hting" : "bg_ting";
        Assert.Equal(
            advised,
            hand.Cards.Single(card =>
                    card.Object.GetComponentsInChildren<TingArrow>() is [var arrow]
                    && arrow.Object.GetComponentsInChildren<Image>()[0].Sprite == look
                )
                .GetCardCid()
        );
    }

    [Fact]
    public void An_offer_leaves_bright_what_it_is_about()
    {
        var hand = DealOwn(1, 2, 3, 5, 9, 11, 12, 15, 15, 22, 23, 31, 31);
        // Counts kinds and not tiles, so the pairs of 15 and 31 count once each and the 13 tiles
        // give 11.
        int[] Bright() => [.. hand.Cards.Where(card => !card.GetIsMask()).Select(card => card.GetCardCid()).Distinct()];
        view.ShowActionSelectPanel(
            new Push_Desk_ActionPollingInfo
            {
                ActionMap = { [(int)ActionType.Chii] = true },
                RiverCardInfo = new() { Cid = 15 },
            }
        );
        // The hand has no 13, 14, 16 or 17 to form a chow with 15, and nothing is dimmed. The pong
        // offer below leaves just the 15s bright.
        Assert.Equal(11, Bright().Length);
        view.ShowActionSelectPanel(
            new Push_Desk_ActionPollingInfo
            {
                ActionMap = { [(int)ActionType.Pon] = true },
                RiverCardInfo = new() { Cid = 15 },
            }
        );
        Assert.Equal([15], Bright());
        view.HideActionSelectPanel();
        Assert.Equal(11, Bright().Length);
    }

    [Fact]
    public void A_discard_during_the_deal_leaves_the_hand_complete()
    {
        var hand = view.handCardViewMap[Direction.Right];
        hand.ResetHandCard(14, true);
        game.Advance(0.4f);
        hand.DoPutdown(-1, 0, -1);
        // Lets the rest of the deal play out. Its remaining steps must neither bring back the
        // discarded tile nor drop another, so 14 becomes 13.
        game.Advance(3);
        Assert.Equal(13, hand.GetCardCount());
    }
}
