/*
 * Plays scripted round ends into a coin table and checks what the player then sees: windows, sums,
 * lines and buttons. A test usually deals first, so that the game type and kind of room are set,
 * then builds a message with End or OwnWin and adds what its case needs. Handle sends the message
 * through the result controller; some tests open a window themselves, or ask CoinRound and
 * CoinBill for figures and words with no window at all. The seconds given to Advance are points on
 * the windows' timelines, so a changed delay or animation shows up here as a failed assert.
 */
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Results;

/// <summary>What a player sees between the last tile of a coin round and the next one.</summary>
public sealed class CoinResultTests : IDisposable
{
    /// <summary>
    /// The three other players, named by where they sit as the viewer sees it: Right is 下家, Top is
    /// 对家, Left is 上家. Messages list the seats in the order own, right, top, left, and the result's
    /// rows come out in that order too.
    /// </summary>
    const long Right = 1002,
        Top = 1003,
        Left = 1004;

    /// <summary>
    /// xUnit builds a new instance of the class for every test case, so no two cases share a table;
    /// Dispose takes it down again after the case.
    /// </summary>
    readonly ScriptedTable table = new(results: true);
    /// <summary>
    /// Read at each use and not stored once, so the messages carry whatever id GameContext holds at
    /// that moment.
    /// </summary>
    static long Own => GameContext.Uid;

    public void Dispose() => table.Dispose();

    /// <summary>
    /// Builds the message of a finished round with the player as dealer. A seat with a positive sum
    /// gets a winning tile, and the tile names who gave it: the winner himself on a Tumo, otherwise
    /// the last seat in the list with a negative sum. With Own at -400 and Top at +400 on a Ron,
    /// Top's tile carries Own's id. A winner on anything but a Tumo therefore needs a loser in the
    /// list, or Last throws.
    /// </summary>
    static Push_Desk_RoundEndInfo End(EndType how, params (long Uid, int Fan, int Coins)[] seats)
    {
        var round = new Bean_Desk_RoundItemInfo { EndType = (int)how, DealerUid = Own };
        foreach (var (uid, fan, coins) in seats)
            round.ResultList.Add(
                new Bean_Desk_ResultItemInfo
                {
                    Uid = uid,
                    FanNum = fan,
                    ActualCoinIncome = coins,
                    WinCardInfo =
                        coins > 0
                            ? new()
                            {
                                Cid = 21,
                                Sid = 81,
                                Uid = how == EndType.Tumo ? uid : seats.Last(seat => seat.Coins < 0).Uid,
                            }
                            : null,
                }
            );
        return new() { BeanDeskRoundItemInfo = round };
    }

    /// <summary>
    /// The player draws the winning tile himself and the other three pay a third each. The division
    /// drops the remainder: OwnWin(20) charges 6 to each payer, 18 together, while OwnWin(300)
    /// charges 100 and comes out even.
    /// </summary>
    static Push_Desk_RoundEndInfo OwnWin(int coins) =>
        End(EndType.Tumo, (Own, 3, coins), (Right, -1, -coins / 3), (Top, -1, -coins / 3), (Left, -1, -coins / 3));

    /// <summary>
    /// Goes through the controller and not straight to a window, so the code under test chooses
    /// what opens first. The message is wrapped in a PbMessage here; calls to OpenResult take the
    /// round's message bare.
    /// </summary>
    static void Handle(int function, Push_Desk_RoundEndInfo end) =>
        App.ControllerManager.ApplyFunc(ControllerConst.Result, function, new PbMessage { PushDeskRoundEndInfo = end });

    static bool Shows(string window) => App.WindowManager.IsShow(window);

    /// <summary>Empty until the sum shows.</summary>
    string Money(int row) => table.Game.Get<ResultRow>($"NewResultWindow/rows[{row}]").money is { Object.Active: true } sum ? sum.text : "";

    /// <summary>He owes 6 and is owed 10, but the payer is broke, so the server calls his share a loss.</summary>
    [Fact]
    public void The_bill_begins_with_the_lines_and_explains_the_difference()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        var end = End(EndType.Tumo, (Own, -3, -300), (Right, -3, -300), (Top, 6, 600), (Left, 0, 0));
        end.BasePoint = 100;
        var results = end.BeanDeskRoundItemInfo.ResultList;
        results[0].BaseIncomeResult.Add(new Bean_Desk_BaseIncomeInfo { Multi = -6 });
        results[0].OpenHorseResult.Add(new Bean_Desk_HorseWinInfo { Multi = 10 });
        results[1].LoseOverHoldCoin = true;
        var round = CoinRound.Of(end, (int)GameType.TypeTuiDaoHu);
        var bill = CoinBill.Of(round, round.Shares[0]);
        // The lines add up to -6 + 10 = 4, which at a base of 100 should bring 400. The server
        // booked -300, so the correction is -300 - 400 = -700. The reason names 下家 because it is
        // the second share, Right's, that has LoseOverHoldCoin set.
        Assert.Equal((4, -700, "下家破产，少收"), (bill.Multiple, bill.Correction, bill.Reason));
    }

    /// <summary>
    /// The sums are looked at in three moments: still empty after 1.4 seconds, on their way after
    /// 1.8, complete after 2.6. In the middle one the patterns accept +0 to +19 and -1 to -5, so
    /// neither the large nor the small sum may have arrived yet. A count by a fixed number of coins
    /// per step would finish the 6 well before the 20.
    /// </summary>
    [Fact]
    public void All_sums_of_a_win_count_up_together_to_the_last_coin()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        Handle(ResultConst.HandleResult, OwnWin(20));
        table.Advance(1.4f);
        Assert.Equal(("", ""), (Money(0), Money(1)));
        table.Advance(0.4f);
        Assert.Matches(@"^\+1?\d$", Money(0));
        Assert.Matches("^-[1-5]$", Money(1));
        table.Advance(0.8f);
        Assert.Equal(("+20", "-6"), (Money(0), Money(1)));
    }

    [Theory]
    [InlineData("ResultWindow")]
    [InlineData("Result2PlayerWindow")]
    public void The_older_windows_fold_the_patterns_behind_their_total(string window)
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        var end = OwnWin(300);
        // The figures agree with each other: a base of 4, doubled by the Tumo, gives the total of
        // 8 that the folded sheet shows. The 4 comes to light when the player unfolds it.
        end.BeanDeskRoundItemInfo.ResultList[0].BaseMultiResult = new()
        {
            FanName = "清一色",
            BaseMulti = 4,
            Tumo = 2,
            TotalBaseMulti = 8,
        };
        App.WindowManager.Open(window, end, false);
        table.Advance(1);
        var sheet = table.Game.Get<ResultWindow>(window);
        Assert.Equal("8倍", sheet.labWinBase.Value);
        Assert.True(sheet.groupWinBaseMulti.ActiveSelf);
        Assert.False(sheet.baseMultiGroup.ActiveSelf || sheet.patternText.Object.ActiveSelf);

        // The button works as a toggle: the first click unfolds the pattern names and their
        // multiples, the second folds them away.
        table.Game.Click($"{window}/btnBaseMulti");
        Assert.True(sheet.baseMultiGroup.ActiveSelf);
        Assert.Contains("清一色", sheet.baseFanLabel.Value);
        Assert.StartsWith("4倍\n", sheet.baseMultiLabel.Value);
        table.Advance(1);
        table.Game.Click($"{window}/btnBaseMulti");
        Assert.False(sheet.baseMultiGroup.ActiveSelf);

        // The same sheet is opened again without closing it, this time for a loss that has no
        // BaseMultiResult. The total must disappear and the plain pattern text, hidden until now,
        // must return; anything left from the first round would show here.
        sheet.Open([End(EndType.Ron, (Own, -1, -100), (Right, 1, 100)), true]);
        Assert.False(sheet.groupWinBaseMulti.ActiveSelf);
        Assert.True(sheet.patternText.Object.ActiveSelf);
    }

    /// <summary>
    /// With effects off the sum still waits and counts: nothing after 0.1 seconds, the full amount
    /// by 2.6. The setting is stored before the round end is handled, so it is in force when the
    /// window opens.
    /// </summary>
    [Fact]
    public void The_win_counts_up_with_effects_switched_off_too()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        App.LocalStorage.SetBool(LocalStorageKey.EffectEnable, false);
        Handle(ResultConst.HandleResult, OwnWin(300));
        table.Advance(0.1f);
        Assert.Equal("", Money(0));
        table.Advance(2.5f);
        Assert.Equal("+300", Money(0));
    }

    /// <summary>Birds are counted in the lines and need a reveal first; an empty map needs none.</summary>
    [Theory]
    [InlineData(GameType.TypeHongZhongMj, EndType.Tumo, false, "NewResultWindow")]
    [InlineData(GameType.TypeTuiDaoHu, EndType.Tumo, false, "NewResultWindow")]
    [InlineData(GameType.TypeTuiDaoHu, EndType.Tumo, true, "KaimaView")]
    [InlineData(GameType.TypeTuiDaoHu, EndType.WallEmpty, true, "LiuJuWindow")]
    public void The_end_of_the_round_chooses_the_window(GameType game, EndType how, bool horses, string window)
    {
        table.Deal(game, HomeType.GoldGame, 1, 2, 3);
        // A drawn round needs no more than the player's own seat with a zero sum, which gives
        // nobody a winning tile.
        var end = how == EndType.Tumo ? OwnWin(300) : End(how, (Own, 0, 0));
        if (horses)
            end.BeanDeskRoundItemInfo.HorseInfo[Own] = new()
            {
                HorseList =
                {
                    new Bean_Desk_HorseItemInfo { Cid = 1, Hit = 1 },
                },
            };
        // No time passes before the first check, so the chosen window has to open within the call.
        // Horses lead to the reveal after a win, but a drawn round shows its own notice even when
        // horses are present. Eight seconds later the result must be open in all four cases,
        // whatever came before it.
        Handle(ResultConst.HandleResult, end);
        Assert.True(Shows(window));
        table.Advance(8);
        Assert.True(Shows(WindowConst.NewResult));
    }

    [Fact]
    public void A_drawn_round_gives_back_what_was_paid_and_then_shows_the_result()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        // Two refunds share one label and take turns on it: +300 is up after 2.6 seconds, -1200
        // after 5.1, the latter with the prefix for losses. The result may not open before both
        // have been seen, so it is still absent at 5.1 seconds and there at 7.6.
        var end = End(EndType.WallEmpty, (Own, -1, -1200));
        end.BeanDeskRoundItemInfo.DrawGameFollowDealerRestoreInfo[Own] = 300;
        end.BeanDeskRoundItemInfo.DrawGameKongRestoreInfo[Own] = -1200;
        Handle(ResultConst.HandleResult, end);
        table.Advance(2.6f);
        var label = table.Game.Get<ArtNumber>("LiuJuWindow/fanhuan[1]");
        Assert.Equal("+300", label.text);
        table.Advance(2.5f);
        Assert.Equal(("-1200", "lose_score"), (label.text, label.prefix));
        Assert.False(Shows(WindowConst.NewResult));
        table.Advance(2.5f);
        Assert.True(Shows(WindowConst.NewResult));
    }

    /// <summary>Its stages would open the old result over the new round.</summary>
    [Fact]
    public void A_notice_that_the_next_round_closes_leads_nowhere()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        Handle(ResultConst.HandleResult, End(EndType.WallEmpty, (Own, -1, -100)));
        table.Advance(1);
        // The dice message stands for the start of the next round and arrives one second into the
        // notice. The nine seconds that follow are longer than a notice with two refunds needs to
        // reach the result, so a stage that was still running would be caught.
        App.MessageCenter.Dispatch(SocketMsg.SocketDiceInfo, new PbMessage { PushDeskDiceInfo = new() { DealerUid = Own } });
        table.Advance(9);
        Assert.False(Shows(WindowConst.NewResult));
        Assert.False(Shows(WindowConst.LiuJuWindow));
    }

    /// <summary>
    /// The list holds Right alone, and no entry for the player. Tumo is what makes such a list
    /// possible, because Right then counts as the giver of his own tile and End has no loser to
    /// look for.
    /// </summary>
    [Fact]
    public void A_round_that_says_nothing_about_the_player_leaves_the_table_free()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        Handle(ResultConst.HandleResult, End(EndType.Tumo, (Right, 1, 100)));
        table.Advance(1);
        Assert.False(Shows(WindowConst.NewResult));
    }

    /// <summary>
    /// The details start with the player's own lines. A click on row 1 switches them to 下家, and a
    /// second click on the same row leads back to his own and not to an empty panel.
    /// </summary>
    [Fact]
    public void Another_players_row_opens_his_lines_and_closes_them_again()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        Handle(ResultConst.HandleResult, OwnWin(300));
        table.Advance(2);
        var title = table.Game.Get<Text>("NewResultWindow/detailTitle");
        Assert.Equal("本家明细", title.Value);
        table.Game.Click("NewResultWindow/rows[1]");
        Assert.StartsWith("下家明细 · ", title.Value);
        Assert.Equal(
            ["本家", "下家", "对家", "上家"],
            App.WindowManager.GetWindow<NewResultWindow>("NewResultWindow")!.rows.Take(4).Select(row => row.fangwei.Value)
        );
        table.Game.Click("NewResultWindow/rows[1]");
        Assert.Equal("本家明细", title.Value);
    }

    /// <summary>
    /// Whatever the row has no room for must be added up as wins, not as kinds of tile: the times
    /// written on the tiles plus the number in wonMore give the total. The three cases have 4 wins
    /// on 4 kinds, 12 on 6 and 16 on 12.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1, 1)]
    [InlineData(2, 1, 3, 1, 1, 4)]
    [InlineData(1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 5)]
    public void A_row_accounts_for_every_win(params int[] winsOnEachKind)
    {
        table.Deal(GameType.TypeXueLiuChengHe, HomeType.GoldGame, 1, 2, 3);
        var round = new Bean_Desk_SCMJ_RoundItemInfo { EndType = (int)EndType.Tumo, DealerUid = Own };
        round.ResultList.Add(new long[] { Own, Right, Top, Left }.Select(uid => new Bean_Desk_SCMJ_ResultItemInfo { Uid = uid }));
        // Wins on one kind share a Cid and differ in Sid, so they can be gathered on one tile with
        // a count. The Sids stay distinct as long as no kind has more than ten wins.
        foreach (var (kind, wins) in winsOnEachKind.Index())
            for (var i = 0; i < wins; i++)
                round.ResultList[0].WinCardInfo.Add(new Bean_Card_HandCardInfo { Cid = 11 + kind, Sid = 10 * kind + i });
        App.WindowManager.Open(WindowConst.NewResult, new Push_Desk_RoundEndInfo { BeanDeskSCMJRoundItemInfo = round }, false);
        table.Advance(2);
        var row = App.WindowManager.GetWindow<NewResultWindow>(WindowConst.NewResult)!.rows[0];
        var shown = row.wonTiles.Object.GetComponentsInChildren<RowWonTile>().Sum(tile => int.Parse(tile.timesText.Value));
        var more = row.wonMore.Object.ActiveSelf ? int.Parse(row.wonMore.Value) : 0;
        Assert.Equal(winsOnEachKind.Sum(), shown + more);
    }

    /// <summary>
    /// The number in the words comes from the birds of the line's source, not of the player who
    /// pays: Right has three birds with hits 1, 0, 1, so two are counted. The multiple is taken
    /// from the line itself. Assert.Single also makes sure that the birds add no second line.
    /// </summary>
    [Fact]
    public void A_line_counts_the_birds_that_its_player_has_caught()
    {
        table.Deal(GameType.TypeZhuanZhuan, HomeType.GoldGame, 1, 2, 3);
        var round = End(EndType.Tumo, (Own, -4, -400), (Right, 4, 400)).BeanDeskRoundItemInfo;
        round.BirdInfo[Right] = new() { HorseList = { ((int[])[1, 0, 1]).Select(hit => new Bean_Desk_HorseItemInfo { Hit = hit }) } };
        round.ResultList[0].TieBirdResult.Add(new Bean_Desk_HorseWinInfo { SourceUid = Right, Multi = -4 });
        Assert.Equal(new("下家抓2鸟", "-4倍"), Assert.Single(CoinRound.GuangdongLines(round, round.ResultList[0])));
    }

    /// <summary>A losing player first sees the winning hand.</summary>
    [Fact]
    public void A_lost_round_shows_the_winner_first()
    {
        table.Deal(GameType.TypeZhuoPaiTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        var end = End(EndType.Ron, (Own, -4, -400), (Right, 0, 0), (Top, 4, 400), (Left, 0, 0));
        var winner = end.BeanDeskRoundItemInfo.ResultList[2];
        winner.BaseIncomeResult.Add(
            new Bean_Desk_BaseIncomeInfo
            {
                EndType = (int)EndType.Ron,
                WinnerUid = Top,
                GunnerUid = Own,
                Multi = 4,
            }
        );
        Assert.Equal("本家点炮", Assert.Single(CoinRound.GuangdongLines(end.BeanDeskRoundItemInfo, winner)).key);
        // Top wins from the third place in the list, so the sheet has to look for the winner and
        // cannot simply take the first share. Row 0 still belongs to the player, and a click on it
        // brings up his own lines.
        Handle(ResultConst.HandleResult, end);
        table.Advance(2);
        Assert.StartsWith("对家明细 · ", table.Game.Get<Text>("NewResultWindow/detailTitle").Value);
        table.Game.Click("NewResultWindow/rows[0]");
        Assert.Equal("本家明细", table.Game.Get<Text>("NewResultWindow/detailTitle").Value);
    }

    /// <summary>
    /// The flag sits on the winner's entry alone, yet it changes three texts: his own mark, the
    /// mark of the player who gave the tile, and the words of the winner's line. The bool in each
    /// mark tells the winner from the payer.
    /// </summary>
    [Theory]
    [InlineData(false, "吃胡", "点炮")]
    [InlineData(true, "抢杠胡", "被抢杠")]
    public void A_robbed_kong_is_not_called_a_discard(bool robbed, string won, string gave)
    {
        table.Deal(GameType.TypeTwo, HomeType.GoldGame, 1, 2, 3);
        var end = End(EndType.Ron, (Own, -4, -400), (Top, 4, 400));
        var winner = end.BeanDeskRoundItemInfo.ResultList[1];
        winner.RobKongWin = robbed;
        winner.BaseIncomeResult.Add(
            new Bean_Desk_BaseIncomeInfo
            {
                EndType = (int)EndType.Ron,
                WinnerUid = Top,
                GunnerUid = Own,
                Multi = 4,
            }
        );
        var round = CoinRound.Of(end, (int)GameType.TypeTwo);
        Assert.Equal([(gave, false), (won, true)], round.Shares.Select(share => round.Mark(share)!.Value));
        Assert.Equal("本家" + gave, Assert.Single(round.Lines(round.Shares[1], (int)GameType.TypeTwo)).Words);
    }

    /// <summary>After a lost connection the same round is shown once more, while the sum still counts up.</summary>
    [Fact]
    public void An_open_result_takes_another_round()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        // A large sum is on its way when the second message arrives at 1.7 seconds. The row must
        // go back to empty and count to the new 300; a count left over from the first round would
        // write its own figures into the same label.
        Handle(ResultConst.HandleResult, OwnWin(90_000));
        table.Advance(1.7f);
        App.ControllerManager.ApplyFunc(ControllerConst.Result, ResultConst.OpenResult, OwnWin(300), true);
        table.Advance(1);
        Assert.Equal("", Money(0));
        table.Advance(2);
        Assert.Equal("+300", Money(0));
    }

    /// <summary>
    /// No time passes between the two clicks, so the second meets a sheet that is already moving
    /// on. Sent is checked without a filter: any other request made up to this point would fail the
    /// test as well.
    /// </summary>
    [Fact]
    public void A_double_click_goes_on_once()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        (PlayerInfoMgr.Instance.curServerConfigInfo!.minEnterCoin, PlayerInfoMgr.Instance.curServerConfigInfo.maxEnterCoin) = (0, 0);
        Handle(ResultConst.HandleResult, OwnWin(300));
        table.Advance(3);
        table.Game.Click("NewResultWindow/btnReplay");
        table.Game.Click("NewResultWindow/btnReplay");
        table.Advance(1);
        Assert.Single(table.Sent);
    }

    [Fact]
    public void The_closed_sheet_fades_away_over_the_table()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        Handle(ResultConst.HandleResult, OwnWin(300));
        table.Advance(3);
        // The sheet is fetched before the click, because the window manager stops counting it as
        // shown at once while the object lives on to fade. It is half transparent after 0.03
        // seconds and destroyed by 0.23.
        var sheet = table.Game.Get<CanvasGroup>("NewResultWindow");
        table.Game.Click("NewResultWindow/closeBtn");
        Assert.False(Shows(WindowConst.NewResult));
        table.Advance(0.03f);
        Assert.InRange(sheet.Alpha, 0.1f, 0.9f);
        table.Advance(0.2f);
        Assert.False(sheet.IsAlive());
    }

    [Fact]
    public void Whoever_holds_the_sheet_sees_the_table_through_it()
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        Handle(ResultConst.HandleResult, OwnWin(300));
        table.Advance(3);
        var sheet = table.Game.Get<CanvasGroup>("NewResultWindow");
        // The pointer is moved first, since a press happens where it stands. Holding fades the
        // sheet to nothing without closing it, and letting go brings it back in full.
        table.Game.Host.Input.MoveTo(new(60, 360));
        table.Game.Host.Input.Press();
        table.Advance(0.4f);
        Assert.Equal(0, sheet.Alpha);
        table.Game.Host.Input.Release();
        table.Advance(0.4f);
        Assert.Equal(1, sheet.Alpha);
    }

    /// <summary>
    /// The sign is dropped and the quotient rounded up: 2500 at 1000 a card is 2.5 and takes 3
    /// cards, while 100 at 100 comes out even and takes 1.
    /// </summary>
    [Theory]
    [InlineData(-2500, 1000, 3)]
    [InlineData(250, 100, 3)]
    [InlineData(100, 100, 1)]
    public void Cards_cover_the_whole_sum(long coins, int covers, int cards) =>
        Assert.Equal(cards, NewResultWindow.CardsFor(coins, covers));

    // ---- the controller ----

    [Fact]
    public void Each_family_of_rules_brings_its_own_results()
    {
        // The controller picks its helper by the current game type, so setting the type is enough
        // and no deal is needed. Two games of one family get the very same object, which means
        // that state kept in it outlives a change between them.
        var results = App.ControllerManager.GetController<ResultController>(ControllerConst.Result)!;
        PlayerInfoMgr.Instance.SetGameType(GameType.TypeTuiDaoHu, true);
        var guangdong = Assert.IsType<GuangDongResultControllerCompt>(results.GetCompt());
        PlayerInfoMgr.Instance.SetGameType(GameType.TypeTwo, true);
        Assert.Same(guangdong, results.GetCompt());
        PlayerInfoMgr.Instance.SetGameType(GameType.TypeXueZhanDaoDi, true);
        Assert.IsType<ScmjResultControllerCompt>(results.GetCompt());
        PlayerInfoMgr.Instance.SetGameType(GameType.TypeZhuoJi, true);
        // A game type without a helper is no error: GetCompt gives null, and a call to the
        // controller then returns null too and does not throw.
        Assert.Null(results.GetCompt());
        Assert.Null(results.ApplyFunc(ResultConst.HandleResult, OwnWin(3)));
    }

    /// <summary>
    /// A gain is held against the double offer, which has 2 times left, and a loss against the
    /// refund, which has 1, so the answer tells which one was used. The size of the sum may reach
    /// the threshold but not pass it: 500 at 500 still gets 2, 500 at 499 gets 0. The limits arrive
    /// with the round end, so it has to be handled first.
    /// </summary>
    [Theory]
    [InlineData(500, 500, 2)]
    [InlineData(500, 499, 0)]
    [InlineData(-800, 1000, 1)]
    [InlineData(-800, 700, 0)]
    public void Offers_are_limited_by_times_and_by_the_sum(long coins, int most, long times)
    {
        table.Deal(GameType.TypeTuiDaoHu, HomeType.GoldGame, 1, 2, 3);
        var end = OwnWin(300);
        (end.ShareDoubleRemainTimes, end.ShareDoubleThreshold, end.SystemPaidRemainTimes, end.SystemPaidThreshold) = (2, most, 1, most);
        Handle(ResultConst.HandleResult, end);
        var results = App.ControllerManager.GetController<ResultController>(ControllerConst.Result)!;
        Assert.Equal(times, results.GetLeftTimes(coins));
        // During a change of scene nothing is offered, even where times are left and the sum is
        // within the threshold.
        CaiShenJiangLinMgr.Instance.IsChangingScene = true;
        Assert.Equal(0, results.GetLeftTimes(coins));
    }
}
