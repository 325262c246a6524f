/*
 * Checks how a round and a whole match end, mostly in a friend room: the horse reveal or the
 * Sichuan checks, then the round result, then the final result. The inherited helpers deal the
 * table, build a won round and send it to the result controller; a test alters that message before
 * sending it. HandleResult starts at the reveal and lets time lead on to the result,
 * OpenRoundResult goes straight to it. The asserts read texts, sprites and places from the scene,
 * and table.Sent shows what was asked of the server.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Results;

/// <summary>The horse reveal, the round result and the final result of a friend room.</summary>
public sealed class FriendResultTests : FriendTable
{
    /// <summary>
    /// The remaining time belongs to the round and not to a window, so it carries on when the
    /// result is closed and the table's own label takes over.
    /// </summary>
    [Fact]
    public void The_countdown_runs_from_the_rounds_end_and_moves_to_the_table()
    {
        Deal();
        Apply(ResultConst.OpenRoundResult, Win());
        // The stored end is moved back by half a second and the result opened again by the plain
        // call, so the number has to follow from the stored end and not from the moment of
        // opening. It reads 14, and 9.2 seconds later the label on the table reads 5.
        GameUtils.roundEndTime -= 500;
        App.ControllerManager.ApplyFunc(ControllerConst.Result, ResultConst.OpenRoundResult, Win());
        Assert.Equal("继续游戏(14)", Game.Text("replayTxt"));
        table.Advance(9.2f);
        Game.Click("BtnCloseBg");
        Assert.Equal("继续游戏(5)", Game.Text("labNextRemain"));

        var soon = Win();
        // The server may set its own length, here 1.9 seconds. After 1.2 of them 0.7 are left and
        // the text says 0, so parts of a second are dropped; one second later the time is up and
        // the number goes away altogether.
        soon.BalanceCountdown = 1900;
        Apply(ResultConst.OpenRoundResult, soon);
        table.Advance(1.2f);
        Assert.Equal("继续游戏(0)", Game.Text("replayTxt"));
        table.Advance(1);
        Assert.Equal("继续游戏", Game.Text("replayTxt"));
        // Running out of time changes the text and nothing else: the client does not ask for the
        // next round by itself.
        Assert.DoesNotContain("stage.home.round_ok", table.Sent);
    }

    /// <summary>
    /// The second of two immediate clicks is swallowed, but the button is not dead for good: two
    /// seconds later a click sends the request again. A player whose first request came to nothing
    /// can thus try once more.
    /// </summary>
    [Theory]
    [InlineData("btnReplay")]
    [InlineData("labNextRemain")]
    public void A_double_click_asks_for_the_next_round_once(string button)
    {
        Deal();
        Apply(ResultConst.OpenRoundResult, Win());
        table.Advance(1);
        // This label stands on the table and appears once the result is closed, so the sheet has
        // to go first.
        if (button == "labNextRemain")
            Game.Click("BtnCloseBg");
        table.Advance(1);
        Game.Click(button);
        Game.Click(button);
        Assert.Single(table.Sent, route => route == "stage.home.round_ok");
        table.Advance(2);
        Game.Click(button);
        Assert.Equal(2, table.Sent.Count(route => route == "stage.home.round_ok"));
    }

    /// <summary>
    /// One win touches four places at once: the badges of winner and payer, the words in both rows,
    /// the tiles of hand and meld, and the note about the cap. The total of 8 meets the room's
    /// maxWinFen of 8, which brings up 8分封顶.
    /// </summary>
    [Fact]
    public void A_robbed_kong_shows_in_badges_words_tiles_and_cap()
    {
        Deal(rules: ""","maxWinFen":8,"RobKongContract":1""");
        var end = Win();
        var round = end.BeanDeskRoundItemInfo;
        round.EndType = (int)EndType.Ron;
        var winner = round.ResultList[0];
        (winner.RobKongWin, winner.WinCardInfo) = (true, ScriptedTable.Tile(5, Right));
        winner.BaseMultiResult = new()
        {
            TotalBaseMulti = 8,
            NoGhost = 2,
            JieJieGaoPoint = 5,
            AllFanDetail = { new Bean_Desk_PerFanDetail { FanType = 12 } },
        };
        // One kong is entered for both players, and each row words it from its own side: 明杠 for
        // Own, who is its source, and 点杠 for Right, who is its target.
        var kong = new Bean_Desk_KongWinInfo
        {
            KongType = 3,
            SourceUid = Own,
            TargetUid = Right,
        };
        winner.KongResult.Add(kong);
        round.ResultList.Add(
            new Bean_Desk_ResultItemInfo
            {
                Uid = Right,
                ActualCoinIncome = -15_000,
                KongResult = { kong },
            }
        );
        round.HandCardInfoList[Own] = new()
        {
            HandCardMap =
            {
                [5] = ScriptedTable.Tile(5),
                [45] = ScriptedTable.Tile(45),
                [9] = ScriptedTable.Tile(9),
            },
        };
        // Right's added kong consists of the Sids 5 to 8, and 5 is also the winning tile. It now
        // lies with the winner, so the meld must appear without its tile3.
        round.FuuroList[Right] = new()
        {
            FuuroCardInfo =
            {
                new Bean_Card_FuuroCardInfo
                {
                    Type = (int)FuuroType.KaKong,
                    CardList = { Enumerable.Range(5, 4).Select(sid => ScriptedTable.Tile(sid)) },
                },
            },
        };
        // Ghosts are listed by Cid while the hand is listed by Sid, hence the conversion. It has
        // to be done before the result opens, because the order of the hand depends on it.
        table.Model.wallInfo!.GhostList.Add(ScriptedTable.CidOf(45));
        Apply(ResultConst.OpenRoundResult, end);

        // Row 3 belongs to Top, who has no entry in the result list; his row must still appear,
        // with a score of 0 and no badge.
        var (own, robbed, other) = (Row(1), Row(2), Row(3));
        Assert.Equal($"抢杠胡 清碰 无鬼加倍 连庄x2 明杠x1 ", own.labDetail.Value);
        Assert.Equal(("wen_qgh", "+6", "8分封顶"), (own.endIcon.Sprite, own.labScore.text, Game.Text("group[1]/MaxWinFenTxts")));
        // The ghost, 45, comes first although the hand gives it second, and the winning tile, 5,
        // goes last. Tiles stand 50 apart, but the last one 60, so a gap of 10 sets the winning
        // tile off from the hand.
        Assert.Equal(
            [(45, 32f), (9, 82), (5, 142)],
            own.cards.Object.GetComponentsInChildren<BaseOpenCard>().Select(tile => (tile.cardInfo!.Sid, tile.Transform.LocalPosition.X))
        );
        Assert.Equal(("wen_qgcb", "-1.5万", "点杠x1 "), (robbed.endIcon.Sprite, robbed.labScore.text, robbed.labDetail.Value));
        Assert.Null(Game.Find("group[2]/tile3"));
        Assert.Equal(("0", false), (other.labScore.text, other.endBg.Object.ActiveSelf));

        FriendResultRow Row(int seat) => Game.Get<FriendResultRow>($"RoundResultWindow/group[{seat}]");
    }

    /// <summary>
    /// The title follows the sign of the player's own sum, with a separate one for zero. A drawn
    /// round comes before that: it keeps the draw's title even though the player has gained 3.
    /// </summary>
    [Theory]
    [InlineData(EndType.Ron, 2, "hy_gxhs")]
    [InlineData(EndType.Ron, 0, "title_even")]
    [InlineData(EndType.Ron, -2, "hy_yhsl")]
    [InlineData(EndType.WallEmpty, 3, "hy_lj")]
    public void Only_who_gained_is_congratulated(EndType type, int income, string title)
    {
        Deal();
        var end = Win();
        end.BeanDeskRoundItemInfo.EndType = (int)type;
        end.BeanDeskRoundItemInfo.ResultList[0].ActualCoinIncome = income;
        Apply(ResultConst.OpenRoundResult, end);
        Assert.Equal(title, Game.Get<Image>("imgResult").Sprite);
    }

    /// <summary>Ours names the best pattern, or all that add up; another server may add the combined one to its parts.</summary>
    [Theory]
    [InlineData(new[] { 8 }, "混碰")]
    [InlineData(new[] { 12 }, "清碰")]
    [InlineData(new[] { 62 }, "清双豪华七小对")]
    [InlineData(new[] { 7, 4 }, "清一色 碰碰胡")]
    [InlineData(new[] { 12, 7, 4 }, "清一色 碰碰胡")]
    public void Every_win_names_its_patterns(int[] patterns, string names)
    {
        Deal();
        var end = Win();
        // Pattern 12 is what 7 and 4 make together. Alone it is named 清碰; next to its parts it is
        // left out, so that 12, 7, 4 reads just like 7, 4 and the win is not named twice.
        end.BeanDeskRoundItemInfo.ResultList[0].BaseMultiResult = new()
        {
            AllFanDetail = { patterns.Select(id => new Bean_Desk_PerFanDetail { FanType = id }) },
        };
        Apply(ResultConst.OpenRoundResult, end);
        Assert.Equal($"自摸 {names} ", Game.Text("group[1]/labDetail"));
    }

    /// <summary>
    /// The length of the reveal depends on the window, the number of horses and quick mode. Each
    /// case is checked a tenth of a second before and after its time, so the result may come
    /// neither early nor late, and the two windows are not open together.
    /// </summary>
    [Theory]
    [InlineData(GameType.TypeTuiDaoHu, 5, false, "RoundKaiMaWindow", 3.2f, "horseGroup")]
    [InlineData(GameType.TypeTuiDaoHu, 9, true, "RoundKaiMaWindow", 1.5f, "horseBtn")]
    [InlineData(GameType.TypeJiHu, 2, false, "JihuKaima", 2.48f, "horseBtn")]
    public void The_reveal_leads_to_the_round_result(GameType game, int horses, bool quick, string window, float seconds, string shownAs)
    {
        Deal(game);
        table.Model.isQuickMode = quick;
        Apply(ResultConst.HandleResult, Win(horses));
        table.Advance(seconds - 0.1f);
        Assert.Equal((true, false), (Shows(window), Shows(WindowConst.RoundResult)));
        table.Advance(0.2f);
        Assert.Equal((false, true), (Shows(window), Shows(WindowConst.RoundResult)));
        // The result offers the horses in one form or the other, never both: five fit on the sheet
        // itself, while nine, or the two of TypeJiHu, are put behind a button.
        Assert.Equal([shownAs], ((string[])["horseGroup", "horseBtn"]).Where(name => Game.Find("RoundResultWindow/" + name) != null));
        // In the rounds that Win builds, every other horse hits, beginning with the first. Five
        // horses make 3 hits, nine make 5 and two make 1, which is what (horses + 1) / 2 gives.
        Assert.Equal($"自摸 马中赢家x{(horses + 1) / 2}", Game.Text("group[1]/labDetail"));
        Assert.Null(Game.Find("labNextRemain"));
    }

    /// <summary>
    /// Both rounds have nothing to turn over: one has an entry without tiles, the other a count of
    /// 7. The reveal must open all the same and move on within 2.1 seconds, or the player would be
    /// stuck in front of it.
    /// </summary>
    [Fact]
    public void A_reveal_without_tiles_or_with_a_numeric_horse_goes_on_too()
    {
        Deal();
        var (empty, numeric) = (Win(), Win());
        empty.BeanDeskRoundItemInfo.HorseInfo[Own] = new();
        numeric.BeanDeskRoundItemInfo.ResultList[0].NumbericHorseWinInfo = new()
        {
            Winner = Own,
            Cid = 17,
            Count = 7,
        };
        foreach (var end in (Push_Desk_RoundEndInfo[])[empty, numeric])
        {
            // The result left open by the first round would satisfy the last check of the second,
            // so it is closed before each pass.
            App.WindowManager.Close(WindowConst.RoundResult, false);
            Apply(ResultConst.HandleResult, end);
            Assert.True(Shows(WindowConst.RoundKaiMa));
            table.Advance(2.1f);
            Assert.True(Shows(WindowConst.RoundResult));
        }
        Assert.Equal("自摸 马中赢家x7", Game.Text("group[1]/labDetail"));
    }

    /// <summary>
    /// Opened by hand, the reveal has no next stage. Six seconds go by, well beyond the 3.2 that
    /// the automatic one takes with five horses, and it is still there; closing it uncovers the
    /// result, which has stayed open underneath.
    /// </summary>
    [Fact]
    public void The_reveal_opened_from_the_result_scrolls_and_stays_until_it_is_closed()
    {
        Deal();
        Apply(ResultConst.OpenRoundResult, Win(11));
        Game.Click("horseBtn");
        table.Advance(6);
        Assert.Equal(549, Game.Get("RoundKaiMaWindow/horseGroup").Transform.Height);
        Game.Click("RoundKaiMaWindow/closeBtn");
        Assert.Equal((false, true), (Shows(WindowConst.RoundKaiMa), Shows(WindowConst.RoundResult)));
    }

    /// <summary>
    /// A viewer with horses of his own sees those, with his own hits. Left has none and is shown
    /// Right's draw instead. Top's entry holds no tiles, so it must not be picked for him, which
    /// would leave the reveal empty.
    /// </summary>
    [Fact]
    public void Hits_are_marked_on_the_viewers_own_tiles()
    {
        Deal();
        var round = Win().BeanDeskRoundItemInfo;
        round.HorseInfo[Right] = new()
        {
            HorseList =
            {
                new Bean_Desk_HorseItemInfo { Cid = 1, Hit = 1 },
                new Bean_Desk_HorseItemInfo { Cid = 2 },
            },
        };
        round.HorseInfo[Own] = new()
        {
            HorseList =
            {
                new Bean_Desk_HorseItemInfo { Cid = 8 },
                new Bean_Desk_HorseItemInfo { Cid = 9, Hit = 1 },
            },
        };
        round.HorseInfo[Top] = new();
        Assert.Equal([(8, false), (9, true)], SeenBy(Own));
        Assert.Equal([(1, true), (2, false)], SeenBy(Left));

        IEnumerable<(int, bool)> SeenBy(long viewer) =>
            HorseDraw.Of(round, false, viewer).Tiles.Select(tile => (tile.Item.Cid, tile.IsHit));
    }

    /// <summary>
    /// A caption is found by the horse's owner and its Cid. Own's horse 1 has an income of 60 and
    /// is a win, his horse 2 has none and counts as a miss, and Right's 13 cost him 20 through Top.
    /// The frame follows the same three cases: won, none, lost.
    /// </summary>
    [Fact]
    public void A_coin_rounds_reveal_says_what_each_horse_won_or_cost_its_owner()
    {
        Deal(kind: HomeType.GoldGame);
        var end = Win(2);
        var round = end.BeanDeskRoundItemInfo;
        round.HorseInfo[Right] = new() { HorseList = { new Bean_Desk_HorseItemInfo { Cid = 13 } } };
        var lost = new Bean_Desk_HorseWinInfo
        {
            SourceUid = Right,
            TargetUid = Top,
            Cid = 13,
            Multi = -20,
        };
        round.ResultList.Add(new Bean_Desk_ResultItemInfo { Uid = Right, OpenHorseResult = { lost } });
        round
            .ResultList[0]
            .OpenHorseResult.Add(
                new Bean_Desk_HorseWinInfo
                {
                    SourceUid = Own,
                    TargetUid = Own,
                    Cid = 1,
                    Multi = 60,
                    Win = true,
                }
            );
        Apply(ResultConst.HandleResult, end);
        table.Advance(2.5f);
        Assert.Equal(
            ["买中本家 赢60倍", "未中 ", "买中对家 输20倍"],
            Game.Get("KaimaView").GetComponentsInChildren<HorseCaption>().Select(horse => $"{horse.target.Value} {horse.amount.Value}")
        );
        // A horse that has won or cost its owner something is framed.
        Assert.Equal(
            ["tile-frame", null, "tile-frame-lose"],
            Game.Get("KaimaView")
                .GetComponentsInChildren<HorseCaption>()
                .Select(horse => horse.frame.Object.Active ? horse.frame.Sprite : null)
        );

        // The window's own camera draws the tiles, and they return to the pool when it closes.
        var view = Game.Get<KaimaView>("KaimaView");
        Assert.Equal([1, 2], Faces(view.HorseGroupFront));
        Assert.Equal([13], Faces(view.HorseGroupRight));
        Assert.Equal(3, view.myCamera.Gather().OwnTiles.Count);
        // The list is made into an array while the window is open. A query left unread would
        // search the view after closing, when the tiles have already gone back under CardManager,
        // and the check would pass over nothing.
        var tiles = view.Object.GetComponentsInChildren<BaseCard3D>().ToArray();
        table.Advance(3);
        Assert.All(tiles, tile => Assert.Same(CardManager.Instance.Transform, tile.Transform.Parent));

        static IEnumerable<int> Faces(KaimaHorseGroup3D group) =>
            group.Object.GetComponentsInChildren<Lumora.Engine.World.TileModel>().Select(tile => tile.Card);
    }

    /// <summary>
    /// Closing the first window also calls off the stages after it: in the five seconds that
    /// follow, no result may open by itself. The player still needs a way on, which is the next
    /// round in the middle of a match and the leave button after its last round.
    /// </summary>
    [Theory]
    [InlineData(GameType.TypeTuiDaoHu, "RoundKaiMaWindow", false, "labNextRemain")]
    [InlineData(GameType.TypeTuiDaoHu, "RoundKaiMaWindow", true, "leaveBtnGroup")]
    [InlineData(GameType.TypeXueZhanDaoDi, "ScmjRoundChaJiaoWindow", false, "labNextRemain")]
    [InlineData(GameType.TypeXueZhanDaoDi, "ScmjRoundChaJiaoWindow", true, "leaveBtnGroup")]
    public void Closed_early_a_window_leaves_a_button_on_the_table(GameType game, string window, bool final, string button)
    {
        Deal(game);
        var end = Win(2);
        end.IsFinal = final;
        // The Sichuan rules have function numbers of their own, so the message must be sent with
        // the one that fits the game dealt.
        Apply(game == GameType.TypeTuiDaoHu ? ResultConst.HandleResult : ScmjResultConst.HandleResult, end);
        App.WindowManager.Close(window);
        table.Advance(5);
        Assert.NotNull(Game.Find(button));
        Assert.False(Shows(WindowConst.RoundResult) || Shows(WindowConst.ScmjRoundResult));
    }

    /// <summary>
    /// The payer has four entries but three kinds of check, and each kind is shown once, for two
    /// seconds, in the window's order and not in the list's. Looks at 0.5, 2.5 and 4.5 seconds fall
    /// well inside the three turns. At 6.5 seconds the result is still absent, at 7.3 it is open.
    /// </summary>
    [Fact]
    public void A_Sichuan_draw_names_each_check_before_its_sums_and_takes_seven_seconds()
    {
        Deal(GameType.TypeXueZhanDaoDi);
        var payer = new Bean_Desk_SCMJ_ResultItemInfo
        {
            Uid = Right,
            ResultPointInfo =
            {
                ((int[])[6, 5, 7, 6]).Select(type => new Bean_Desk_Result_Point_Info_XL
                {
                    WinType = type,
                    Score = -8,
                    FanNum = -8,
                }),
            },
        };
        var winner = new Bean_Desk_SCMJ_ResultItemInfo
        {
            Uid = Own,
            ResultPointInfo =
            {
                new Bean_Desk_Result_Point_Info_XL
                {
                    WinType = 1,
                    Score = 4,
                    FanNum = 4,
                    MutiInfo = new()
                    {
                        FanName = "平胡",
                        DuanYaojiu = 1,
                        RootNum = 1,
                    },
                },
            },
        };
        Apply(ScmjResultConst.HandleResult, new() { BeanDeskSCMJRoundItemInfo = new() { ResultList = { payer, winner } } });
        table.Advance(0.5f);
        foreach (var skin in (string[])["tuishui", "weitingpai", "chahuazhu"])
        {
            Assert.Equal(skin, Game.Get<Figure>("ScmjRoundChaJiaoWindow/Spines[2]").Skin);
            Assert.Null(Game.Find("ScmjRoundChaJiaoWindow/Spines[1]"));
            table.Advance(2);
        }
        Assert.False(Shows(WindowConst.ScmjRoundResult));
        table.Advance(0.8f);
        // The two entries of type 6 are merged into one phrase: counted as x2, with -8 and -8
        // added to -16.
        Assert.Contains("花猪x2 -16倍", Game.Text("ScmjRoundResultWindow/group[2]/labDetail"));
        Assert.Equal("接炮胡(平胡,断幺九,1根) +4倍", Game.Text("ScmjRoundResultWindow/group[1]/labDetail"));
    }

    /// <summary>
    /// The columns are centred on zero and move closer as their number grows: 516 apart for two,
    /// 387 for three, 310 for four. Everyone who shares the highest sum gets a crown, as the two
    /// with 4 points do, but when all stand at zero nobody does.
    /// </summary>
    [Theory]
    [InlineData(new[] { 5, -5 }, new[] { -258f, 258 }, new[] { 0 })]
    [InlineData(new[] { -8, 4, 4 }, new[] { -387f, 0, 387 }, new[] { 1, 2 })]
    [InlineData(new[] { 0, 0, 0, 0 }, new[] { -465f, -155, 155, 465 }, new int[0])]
    public void The_final_result_spreads_its_columns_and_crowns_the_best(int[] points, float[] places, int[] crowned)
    {
        Deal();
        OpenFinal(points);
        var columns = Game.Get("FinalResultWindow")
            .GetComponentsInChildren<FinalResultColumn>()
            .Where(column => column.Object.Active)
            .ToList();
        Assert.Equal(places, columns.Select(column => column.Transform.LocalPosition.X));
        Assert.Equal(crowned, Enumerable.Range(0, columns.Count).Where(i => columns[i].iconWin.Object.Active));
        // The entries carry a RobKongCount of -1, and still no negative number may appear among
        // the counts.
        Assert.Equal("0次\n0次\n0次\n0马", columns[0].labZimoCnt.Value);
    }

    /// <summary>
    /// Closing the sheet takes the room out of the model but leaves a copy in the temporary data,
    /// where its id can still be read. The leave button appears on the table at the same time.
    /// </summary>
    [Fact]
    public void Closing_the_final_result_keeps_the_room_for_the_leave_button()
    {
        Deal();
        App.ControllerManager.GetController<GameController>(ControllerConst.Game)!.OnCheckUnready();
        OpenFinal([1, -1]);
        Game.Click("FinalResultWindow/closeBtn");
        Assert.Null(table.Model.homeInfo);
        Assert.Equal(ScriptedTable.Room, ((Bean_Home_HomeInfo)GameUtils.GetTempData("homeInfo")!).HomeId);
        Assert.NotNull(Game.Find("leaveBtnGroup"));

        // What talks to the room went with it. Who played, and by which rules, can still be seen.
        Assert.All(
            (string[])["chatBtn", "VChatBtn", "AutoCheckBg", "gpsBtn", "blessImgIcon/content", "未准备"],
            name => Assert.Null(Game.Find(name))
        );
        // The menu is built for a table without a room: the player can still quit, but the GPS
        // button, which has no room to ask, is missing.
        App.WindowManager.Open(WindowConst.GameMenuWindow);
        Assert.NotNull(Game.Find("GameMenuWindow/quitBtn"));
        Assert.Null(Game.Find("GameMenuWindow/GPSBtn"));
        App.WindowManager.Close(WindowConst.GameMenuWindow);
        Game.Click("ruleBtn");
        Game.Until(() => Shows(WindowConst.GameLiuShui));
        App.WindowManager.Close(WindowConst.GameLiuShui);
        // The seats outlive the room as well, so a click on a player's picture still selects him
        // for the score view.
        Game.Click("topIcon");
        Assert.Equal(Top, App.RoleInfoManager.CurScoreUid);
    }

    /// <summary>
    /// A match that ended before its first round has no records to show. The pattern "is true" also
    /// treats a missing entry as no, so the case with 0 rounds passes whether the flag is false or
    /// was not set.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Records_open_after_a_match_that_has_left_some(int rounds)
    {
        Deal();
        OpenFinal([1, -1], rounds);
        table.Advance(0.1f);
        Game.Click("FinalResultWindow/leaveBtn");
        Assert.Equal(rounds > 0, GameUtils.GetTempData(GameUtils.ShowHistory) is true);
    }

    /// <summary>
    /// Hands out the points in seat order, beginning with the player, and numbers the entries from
    /// 1. There are four players to draw on, so a fifth point would be out of range.
    /// </summary>
    static void OpenFinal(int[] points, int rounds = 1)
    {
        long[] players = [Own, Right, Top, Left];
        var entries = points.Select(
            (point, i) =>
                new Bean_Desk_FinalItemInfo
                {
                    SerialNumber = i + 1,
                    Uid = players[i],
                    Point = point,
                    RobKongCount = -1,
                }
        );
        App.ControllerManager.ApplyFunc(
            ControllerConst.Result,
            ResultConst.OpenFinalResult,
            new Bean_Desk_FinalInfo { CurRound = rounds, ItemList = { entries } }
        );
    }
}
