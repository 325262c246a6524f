/*
 * Tests the records window, its rows, details and summaries, as well as the records panel of the
 * player window. Some tests hold back the server's pages through OpenWithoutServer and deliver
 * them with RecordSamples.Page, which decides when a page comes, or that it never does. Others
 * play a match or write matches into the server's history and let the real answers through. The
 * rest hand data straight to the summary and the coin-round parser. Requests are read from the
 * recorded traffic, which grows over a whole test, so an expected list covers everything since the
 * start.
 */
using Lumora.Client.Samples;
using Lumora.Client.Tests.Table;
using Lumora.TableServer;

namespace Lumora.Client.Tests.Records;

/// <summary>The records window and the panel of the player-information window.</summary>
public sealed class RecordListTests : IDisposable
{
    const string PageRoute = "stage.player.friend_room_record_new";

    readonly ReplayGame replay = new();

    TableGame game => replay.Game;
    RecordsView View => game.Get<RecordsView>("HistoryRecordWindow/Group");

    public void Dispose() => replay.Dispose();

    /// <summary>Opens the window; the test answers its page requests in the server's place.</summary>
    void OpenWithoutServer()
    {
        // Holds back the server's record pages and lets all other messages pass. It must be set
        // before the window opens, because opening already asks for the first page.
        game.Road.Lets = message => message.ResStageFriendRoomRecord == null;
        App.WindowManager.Open(WindowConst.HistoryRecord, false);
        game.Advance(0.2f);
    }

    /// <summary>
    /// Clicks at the place of the given object, since rows repeat the same names and a click by
    /// name could not tell them apart.
    /// </summary>
    void Click(SceneObject button) => game.Click(new System.Numerics.Vector2(button.Transform.Position.X, button.Transform.Position.Y));

    void PullPastEnd(float units)
    {
        var scroll = View.scroll;
        // Content height less view height is where the end of the list just meets the edge; units
        // go beyond it. With 1000 high content in a 600 high view, 6 units give 406.
        scroll.Content.AnchoredPosition = new(0, scroll.Content.Height - scroll.Transform.Height + units);
        scroll.OnMoved.Invoke(default);
        game.Frame();
    }

    /// <summary>
    /// Where each page request so far began, in the order of sending; a repeated request shows up
    /// as a repeated number.
    /// </summary>
    int[] Offsets => [.. game.Road.SentOn(PageRoute).Select(sent => sent.What.ReqStageFriendRoomRecord.Offset)];

    [Fact]
    public void Pages_come_as_the_list_is_pulled_and_tick_all_counts_those_not_loaded()
    {
        OpenWithoutServer();
        RecordSamples.Page(0, 12, 29);
        game.Frame();
        game.Click("selectAllBtn");
        // Unticks one row after all were ticked: 29 matches less one makes 28, although only 12
        // are loaded.
        Click(((HistoryRecordComponentItem)View.comList0.GetItems()[0]).CheckBox!);
        Assert.Equal("已经选择：28场", game.Text("textSelectCount"));

        PullPastEnd(5);
        // Five units past the end ask for nothing yet; six, in the next step, do.
        Assert.Equal([0], Offsets);
        PullPastEnd(6);
        RecordSamples.Page(12, 12, 29);
        // The count stays at 28 because matches that arrive later come ticked already.
        Assert.Equal("已经选择：28场", game.Text("textSelectCount"));
        PullPastEnd(6);
        RecordSamples.Page(24, 5, 29);
        // All 29 matches are loaded by now (12 + 12 + 5), so this pull must send no fourth
        // request.
        PullPastEnd(6);
        Assert.Equal([0, 12, 24], Offsets);
        Assert.Equal(28, View.Source.cacheData.Count(match => match.isChecked));
        // A handful of row objects serves all 29 matches, as rows are reused while scrolling.
        Assert.InRange(View.comList0.GetItems().Count, 4, 7);
    }

    [Fact]
    public void Filling_rows_while_scrolling_allocates_nothing()
    {
        OpenWithoutServer();
        RecordSamples.Page(0, 2000, 2000);
        game.Frame();
        var (list, content) = (View.comList0, View.scroll.Content);
        // Lives outside the measured action, so that a repeated run goes on where the last one
        // stopped. One run covers 2000 units in 50 steps of 40.
        var y = 0;
        Allocations.AtMost(
            0,
            () =>
            {
                // On each run rows that were never shown.
                for (var end = y + 2000; y < end; y += 40)
                {
                    content.AnchoredPosition = new(0, y);
                    list.UpdateScroller(default);
                }
            }
        );
        // Rows are between 118 and 125 units high. At y = 4000 the first row shown must therefore
        // have index 32 or 33.
        Assert.InRange(list.GetItems()[0].itemIndex, y / 125, y / 118);
    }

    [Fact]
    public void The_page_of_a_day_chosen_before_is_dropped_and_a_lost_one_blocks_nothing()
    {
        OpenWithoutServer();
        // Another day is chosen while the first request is still open, so the first page below
        // answers a day no longer shown and must not get into the cache.
        View.UpdateIndex(1);
        RecordSamples.Page(0, 3, 3);
        RecordSamples.Page(20, 12, 30);
        Assert.Equal((12, 120), (View.Source.cacheData.Count, View.Source.cacheData[0].record.BattleId));

        game.Frame();
        PullPastEnd(6);
        // The page asked for by the pull never comes. Once the wait has run out, neither the
        // loading flag nor the mask window may remain, or the list could not be used any more.
        game.Advance(10.5f);
        Assert.False(View.Source.onLoadData || App.WindowManager.IsShow(WindowConst.RequstMaskWindow));
    }

    [Fact]
    public void A_lost_first_page_is_told_and_asked_for_again_at_the_next_look()
    {
        OpenWithoutServer();
        game.Advance(10.5f);
        Assert.Equal("战绩加载失败，请稍后再试", View.txt0.Value);
        // Leaving for the coin rounds and coming back counts as a new look, and the request starts
        // at offset 0 again.
        View.OpenGold();
        View.OpenFriend();
        Assert.Equal([0, 0], Offsets);
    }

    [Fact]
    public void An_older_match_is_listed_with_names_and_replays_the_round_that_was_pressed()
    {
        replay.PlayMatch(GameType.TypeTuiDaoHu, new() { PlayerNum = 4 });
        ((HeadlessSystem)game.Host.System).Now += TimeSpan.FromDays(2);
        // The server has to move on by the same two days as the client's system, so that the match
        // is no longer one of today's but still within the last thirty days.
        game.TestControls.SetClock(game.Host.System.Now.ToUnixTimeMilliseconds());
        game.Advance(1);
        App.WindowManager.Open(WindowConst.HistoryRecord, false);
        game.Until(() => game.Find("暂无战绩，快找小伙伴来一局吧！") != null, "today's empty list");
        // Day 5 is visited twice with today in between, yet a single search may have been sent in
        // all.
        foreach (var day in (int[])[5, 0, 5])
        {
            View.UpdateIndex(day);
            game.Advance(1);
        }
        var search = System.Web.HttpUtility.ParseQueryString(
            Assert.Single(game.Road.Asked, asked => asked.What.Contains("record/search")).What.Split('?')[1]
        );
        // Thirty days are 30 * 86,400 = 2,592,000 seconds; the span asked for is 100 seconds
        // longer.
        Assert.Equal(2_592_100, long.Parse(search["timeEnd"]!) - long.Parse(search["timeStart"]!));
        var match = Assert.Single(View.Source.cacheData);
        // A name that parses as a number would be the bare id shown in place of a name.
        Assert.All(match.Totals.UserPoints, player => Assert.False(long.TryParse(player.Nickname, out _) || player.Nickname == ""));

        game.Click("comList0/detailBtn");
        game.Until(() => game.Find("第3局") != null, "the details");
        game.Advance(0.5f);
        // Indexes count from zero, so the third round has index 2.
        var third = (HistoryRecordDetailItemRender)game.Get<ScrollerList>("comList").GetItems().Single(row => row.itemIndex == 2);
        replay.Watch(() => Click(third.replayBtn));
        Assert.Equal((3, "3"), (game.Model.roundInfo!.RoundNum, game.Text("RecordWindow/roundNum")));
    }

    /// <summary>Opens the last thirty days after so many matches with players of whom no two are the same, and returns who is listed.</summary>
    List<Bean_Stage_UserBattlePoint> PlayersOfMonth(int matches)
    {
        var server = game.Server;
        // Two days ago in milliseconds: outside today's list, inside the month's.
        var ended = server.Loop.Now - 2 * 86_400_000L;
        for (var match = 0; match < matches; match++)
        {
            // Three new numbers for each match: the first takes 100,001 to 100,003, the second
            // 100,004 to 100,006, so no stranger appears twice.
            var met = Enumerable.Range(0, 3).Select(seat => server.Accounts.Persona(100_001 + 3 * match + seat).Uid);
            // The player wins 6 and three others lose 2 each, so the points add up to zero.
            PlayedSeat[] seats = [new(GameContext.Uid, 6, true), .. met.Select(uid => new PlayedSeat(uid, -2, false))];
            server.History.Write(
                new(match + 1, 1, 123456, 2, 2, 21002, 0, ended + match * 1000, ended + match * 1000, "{}", "[]", seats, [], [])
            );
        }
        App.WindowManager.Open(WindowConst.HistoryRecord, false);
        game.Advance(0.5f);
        View.UpdateIndex(5);
        game.Until(() => View.Source.cacheData.Count == matches, "the month's matches");
        return [.. View.Source.cacheData.SelectMany(match => match.Totals.UserPoints)];
    }

    [Fact]
    public void Everyone_met_in_a_month_has_a_name_and_a_portrait()
    {
        var players = PlayersOfMonth(matches: 92);
        // The player himself is counted in each match, which makes 368 entries with 276 different
        // strangers.
        Assert.Equal(4 * 92, players.Count);
        Assert.DoesNotContain(players, player => player.Nickname == "" || player.AvatarUrl == "");
    }

    [Fact]
    public void Players_whose_names_cannot_be_fetched_are_listed_by_their_ids()
    {
        // Must be set before the window opens, as names are fetched along with the matches.
        game.TestControls.Fail("vmr/quick-users-info/get", PathFault.Refused);
        Assert.All(PlayersOfMonth(matches: 1), player => Assert.Equal($"{player.Uid}", player.Nickname));
    }

    [Fact]
    public void After_a_replay_the_list_stands_where_it_stood()
    {
        replay.PlayMatch(GameType.TypeTuiDaoHu, new() { PlayerNum = 4 });
        var server = game.Server;
        // These thirty end after the match really played, which thus becomes the last of 31 in the
        // list, the one with rounds to replay.
        for (var later = 1; later <= 30; later++)
        {
            PlayedSeat[] seats = [new(GameContext.Uid, 6, true), new(server.Accounts.Persona(100_001).Uid, -6, false)];
            var ended = server.Loop.Now + later;
            server.History.Write(new(1000 + later, 1, 123456, 2, 2, 21002, 0, ended, ended, "{}", "[]", seats, [], []));
        }
        App.WindowManager.Open(WindowConst.HistoryRecord, false);
        game.Until(() => View.Source.cacheData.Count == 12, "the first page");
        // Twelve matches are there already; the next page brings 24 and the last one only the
        // remaining seven.
        foreach (var loaded in (int[])[24, 31])
        {
            PullPastEnd(6);
            game.Until(() => View.Source.cacheData.Count == loaded, "the next page");
        }
        game.Advance(1);
        var stood = View.scroll.Content.AnchoredPosition.Y;
        replay.Watch(() => View.StartReplay(View.Source.cacheData[^1]));
        game.Click("RecordWindow/exitBtn");
        game.Until(() => TableGame.InScene(SceneConst.Hall), "the hall");
        // Hands over what was kept when the replay began; with false, as above, the window would
        // open afresh.
        App.WindowManager.Open(WindowConst.HistoryRecord, App.HistoryRecordManager.TakeReplayReturn());
        // Nobody pulls here: the window itself has to load all 31 again, or it could not return to
        // its old position.
        game.Until(() => View.Source.cacheData.Count == 31, "the records again");
        game.Advance(0.2f);
        Assert.Equal(stood, View.scroll.Content.AnchoredPosition.Y, 1f);
        Assert.Null(game.Find("HistoryRecordDetailWindow"));
    }

    [Fact]
    public void A_row_waits_for_the_unlock_answer_of_its_own_match()
    {
        OpenWithoutServer();
        RecordSamples.Page(0, 1, 1);
        game.Frame();
        var row = (HistoryRecordComponentItem)View.comList0.GetItems()[0];
        var record = row.ItemData.record;
        // The window is ended first and the row then registered by hand, so the answers below
        // reach it without the list.
        View.End();
        record.ReviewSwitch = false;
        App.MessageCenter.AddListener(HttpMsg.REQ_UNLOCK_REPLAY, row.OnUnlockReplay);

        // An answer for another match changes nothing, the right one unlocks, and a later "false"
        // does not lock the record again.
        Assert.False(Answer(record.BattleId + 1, "true"));
        Assert.True(Answer(record.BattleId, "true"));
        Assert.True(Answer(record.BattleId, "false"));

        bool Answer(int battle, string open)
        {
            var review = $$"""{"bid":{{battle}},"isopen":{{open}}}""";
            App.MessageCenter.Dispatch(HttpMsg.REQ_UNLOCK_REPLAY, """{"code":0,"data":{"reviewinfo":""" + review + "}}");
            return record.ReviewSwitch;
        }
    }

    [Fact]
    public void The_total_shows_once_its_day_is_unlocked()
    {
        OpenWithoutServer();
        RecordSamples.Page(0, 1, 1);
        game.Advance(1);
        Assert.Equal("???", game.Text("totalScore"));
        App.WindowManager.Open(WindowConst.UnlockTotalScore, View.Source.Days.Index2Key());
        game.Advance(0.5f);
        game.Click("UnlockTotalScoreWindow/videoBtn");
        game.Until(() => game.Find("totalScoreTxtEff") != null, "the reveal");
        game.Advance(0.3f);
        // The button that offered to unlock the total has to go once the total is shown.
        Assert.Equal(("+36", null), (game.Text("totalScore"), game.Find("totalScoreVideoBtn")));
    }

    [Fact]
    public void The_panel_hides_the_own_records_and_respects_who_hides_theirs()
    {
        var panel = Templates.Instantiate<RoleHistoryRecordComponent>(
            "RoleHistoryRecordComponent",
            game.Stage.FindTag("UICanvas")!.Transform.Find("Ground")
        );
        App.RoleInfoManager.CurScoreUid = GameContext.Uid;
        PlayerInfoMgr.Instance.ScoreData = new() { seeMyRecord = 1 };
        panel.InitData();
        panel.OpenUI();
        game.Advance(0.5f);
        game.Click("HideBtn");
        game.Until(() => game.Find("HideSelect") != null, "the tick");
        panel.Close([]);

        App.RoleInfoManager.CurScoreUid = 4711;
        panel.InitData();
        panel.OpenUI();
        game.Advance(0.5f);
        Assert.Equal("该玩家隐藏了自己的战绩哦~", game.Text("txt0"));
        // Covers the whole test: the player's own panel has sent nothing on this route either.
        Assert.Empty(game.Road.SentOn("stage.player.friend_room_record_ex"));
    }

    [Fact]
    public void A_summary_puts_the_own_line_first_and_marks_the_big_winner()
    {
        // Puts the other player before the own one, so that an own line in front is the doing of
        // the summary. Each match starts three seconds before its time.
        MyFriendRoomRecord Match(long time, int own, int other) =>
            new(
                new()
                {
                    UserPointList =
                    {
                        new Bean_Stage_UserBattlePointWithTime
                        {
                            Time = time,
                            StartTime = time - 3,
                            UserPoints =
                            {
                                new Bean_Stage_UserBattlePoint
                                {
                                    Uid = 7,
                                    Nickname = "老齐",
                                    Point = other,
                                },
                                new Bean_Stage_UserBattlePoint
                                {
                                    Uid = GameContext.Uid,
                                    Nickname = "阿梅",
                                    Point = own,
                                },
                            },
                        },
                    },
                }
            );

        // The matches run from 6 to 9 and from 2 to 5, so the span is 2 to 9, from the earliest
        // start to the latest end. Only minutes and seconds are compared.
        var lasted = RecordSummary.Of([Match(9, 0, 0), Match(5, 0, 0)]);
        Assert.EndsWith(":00:02", lasted.Earliest);
        Assert.EndsWith(":00:09", lasted.Latest);
        // Own total -40 + 10 = -30, the other's 40 - 10 = +30. The own line comes first although
        // the other is the winner.
        Assert.EndsWith(
            $"\n\n阿梅\nUID:{GameContext.Uid}\n总分:-30\n\n【大赢家】老齐\nUID:7\n总分:+30",
            RecordSummary.Of([Match(9, -40, 40), Match(5, 10, -10)]).clipboardData
        );
        // With nothing but zeros no one has more than the player, and that counts as a win.
        Assert.True(RecordSummary.Of([Match(9, 0, 0)]).listData[0].win);

        var sums = new BattleUserSumInfo
        {
            Points =
            {
                new BattleUserSumPointInfo
                {
                    Uid = 7,
                    TotalPoint = 5,
                    TotalCount = 1,
                },
                new BattleUserSumPointInfo { Uid = 8 },
            },
        };
        // Player 7 has 5 from the sums and 3 from the match, together 8. Player 8 has no counted
        // match and is left out; the player himself is missing from the sums and enters through
        // the match alone.
        Assert.Equal(
            [(7, 8), (GameContext.Uid, -3)],
            RecordSummary.Of(sums, 2, [Match(5, -3, 3)]).listData.Select(line => (line.uid, line.point))
        );
    }

    [Fact]
    public void Rows_tell_when_a_match_began_and_in_which_room_a_coin_round_was_played()
    {
        var ended = game.Server.Loop.Now - 60_000;
        var began = ended - 3_600_000;
        // The first is a match among friends, of kind 2; the other three are coin rounds, of kind
        // 1, and belong in the other list.
        foreach (var (battle, kind, category, room) in new[] { (1, 2, 2, 21002), (2, 1, 15, 11502), (3, 1, 16, 11603), (4, 1, 2, 10201) })
            game.Server.History.Write(
                new(battle, 1, 123456, kind, category, room, 0, began, ended, "{}", "[]", [new(GameContext.Uid, 6, true)], [], [])
            );
        App.WindowManager.Open(WindowConst.HistoryRecord, false);
        game.Until(() => game.Find("comList0/txt4") != null, "the friend match");
        Assert.Equal("开始:" + App.DateUtils.GetFormatBySecond7(began / 1000), game.Text("comList0/txt4"));

        game.Click("btnGold0");
        game.Until(() => game.Find("GoldComList/txt1") != null, "the coin rounds");
        var rows = game.Get<ScrollerList>("GoldComList").GetItems().Cast<HistoryRecordGoldComponentItem>().ToList();
        Assert.Equal(["推倒胡  初级场", "血战到底  高级场", "血流麻将  中级场"], rows.Select(row => row.txt1.Value).Order());
        // Coin rows show the end of the round, while the friend row above shows the beginning. The
        // formatter takes seconds, hence the division by 1000.
        Assert.All(rows, row => Assert.Equal(App.DateUtils.GetFormatBySecond7(ended / 1000), row.txt2.Value));
    }

    [Fact]
    public void Coin_rounds_are_cut_to_twenty_and_sorted()
    {
        var rounds = Enumerable
            .Range(1, 26)
            .Select(id => $$"""{"ID":"{{id}}","GameKind":15,"RoomType":10003,"CostType":{{(id == 2 ? 22 : 1)}}}""");
        // Record 2 is dropped for its CostType before the cut, so the twenty kept are 1 and 3 to
        // 21, highest first. Sorted as text, "9" would lead instead of "21".
        var kept = GoldHistoryRecord.ListFrom(Json.Parse($$$"""{"code":0,"data":{"records":[{{{string.Join(',', rounds)}}}]}}"""));
        Assert.Equal((20, "21", "1", 20003), (kept.Count, kept[0].ID, kept[^1].ID, kept[0].RoomType));
    }

    /// <summary>
    /// The sub-type is taken from the server id only while the game is marked as offered;
    /// otherwise, and for an id such as 10201, it is 0.
    /// </summary>
    [Theory]
    [InlineData(31, true, 31)]
    [InlineData(31, false, 0)]
    [InlineData(10201, true, 0)]
    public void A_coin_round_has_a_sub_type_only_if_the_player_is_offered_that_game(int serverId, bool offered, int subType)
    {
        PlayerInfoMgr.Instance.loginData.fc.gameTypes = new() { [GameType.TypeHZTuiDaoHu] = offered };
        var answer = Json.Parse($$$"""{"code":0,"data":{"records":[{"ID":"1","GameKind":2,"ServerId":{{{serverId}}}}]}}""");
        Assert.Equal(subType, GoldHistoryRecord.ListFrom(answer).Single().SubType);
    }
}
