/*
 * Covers what surrounds the play: the next round, exits, chat, voices, tips and votes. Each test
 * gets its own ScriptedTable, mostly deals a small hand, and then feeds server messages in with
 * Tell or player requests with Ask. Time passes only as the test moves it, by Advance for a fixed
 * span or Until for a condition. Results are read from the sent routes, the toast or hint, the
 * open windows, the current scene and the model.
 */
namespace Lumora.Client.Tests.Table;

/// <summary>What happens around the rounds: continuing, leaving, chat, tips, votes.</summary>
public sealed class RoomTests : IDisposable
{
    readonly ScriptedTable table = new();

    public void Dispose() => table.Dispose();

    static long Own => ScriptedTable.Own;

    /// <summary>
    /// Three tiles are enough, since these tests do not play the hand; type and kind select the
    /// rules under test.
    /// </summary>
    void Deal(GameType type = GameType.TypeTuiDaoHu, HomeType kind = HomeType.GoldGame) => table.Deal(type, kind, 21, 22, 45);

    /// <summary>
    /// Goes through the controller manager by function number, so the arguments are untyped: a uid
    /// has to be passed as a long, as in 1002L.
    /// </summary>
    static object? Ask(int function, params object?[] data) => App.ControllerManager.ApplyFunc(ControllerConst.Game, function, data);

    // ---- continuing ----

    /// <summary>The server's status answer, which is requested before each step.</summary>
    static void ServerSays(string data = "{}") => App.MessageCenter.Dispatch(HttpMsg.HttpServerInfo, $$"""{"code":0,"data":{{data}}}""");

    [Theory]
    [InlineData(24, "stage.home.round_ok")]
    [InlineData(0, "stage.home.change_desk")]
    public void The_next_round_is_another_table_once_the_room_is_closed(int closesAt, string route)
    {
        Deal();
        Ask(GameConst.UpgradeRound, 1);
        // Asking alone sends nothing; the request waits for the status answer.
        Assert.Empty(table.Sent);
        // The closing time decides the route: with 24 the same table goes on, with 0 another one
        // is requested.
        PlayerInfoMgr.Instance.curServerConfigInfo!.openEndTime = closesAt;
        ServerSays();
        Assert.Equal([route], table.Sent);
        // The first answer has used the request up, so a second one must not send it again.
        ServerSays();
        Assert.Single(table.Sent);
    }

    [Fact]
    public void A_new_notice_is_read_first_and_only_once()
    {
        const string notice = """{"board":{"open":true,"content":"今晚维护"}}""";
        Deal();
        Ask(GameConst.UpgradeRound, 1);
        // The unread notice opens its window and takes the place of the next round, so nothing is
        // sent yet.
        ServerSays(notice);
        Assert.True(App.WindowManager.IsShow(WindowConst.SvrBoardWindow));
        Assert.Empty(table.Sent);
        Ask(GameConst.UpgradeRound, 1);
        // The same notice, now read, no longer stands in the way and the round is confirmed.
        ServerSays(notice);
        Assert.Equal(["stage.home.round_ok"], table.Sent);
        Ask(GameConst.UpgradeRound, 1);
        // Under maintenance the request goes nowhere: the one route from before stays the only
        // one.
        ServerSays("""{"maintenance":{"text":"停服"}}""");
        Assert.Single(table.Sent);
    }

    [Fact]
    public void Nothing_of_the_old_table_reaches_the_new_one()
    {
        Deal();
        // The lock holds the discard back in the queue, so it is still waiting when the scene is
        // cleared.
        App.SocketMessageHandler.LockByTime(5);
        table.Tell(new() { PushDeskNewPutdownCardInfo = new() { BeanCardRiverCardInfo = ScriptedTable.Discard(101, 1003) } });
        App.MessageCenter.Dispatch(EventConst.ChangeSceneClear);
        table.Advance(0.1f);
        // The late discard may reach neither the view nor the model's river.
        Assert.Empty(table.Paper.Calls);
        Assert.Empty(table.Model.riverInfo!.PartnerRiverMap);
    }

    // ---- leaving ----

    [Theory]
    [InlineData((int)PlayerStatus.PlayerStatusExit, true)]
    [InlineData((int)PlayerStatus.PlayerStatusFree, false)]
    public void Who_leaves_a_running_round_may_come_back(int status, bool mayReturn)
    {
        Deal();
        // First another player leaves. That message carries the room's info and must not move the
        // local player.
        table.Tell(
            new()
            {
                ResStageHomeExit = new()
                {
                    HomeId = ScriptedTable.Room,
                    PlayerInfo = new() { Uid = 1002, Status = status },
                    HomeInfo = table.Model.homeInfo,
                },
            }
        );
        Assert.True(TableGame.InScene(SceneConst.Game));
        table.Tell(
            new()
            {
                ResStageHomeExit = new()
                {
                    HomeId = ScriptedTable.Room,
                    PlayerInfo = new() { Uid = Own, Status = status },
                },
            }
        );
        table.Game.Until(() => TableGame.InScene(SceneConst.Hall), "the hall");
        // Both values have to agree with the status: after Exit the model remembers the room for a
        // return, after Free it remembers none.
        Assert.Equal((mayReturn, mayReturn), (table.Model.isExitStatus, table.Model.exitRoomId == ScriptedTable.Room));
    }

    /// <summary>The news of the new table may still wait behind an effect.</summary>
    [Fact]
    public void A_search_can_be_left_before_the_table_that_it_found_is_shown()
    {
        Deal();
        // The exit names a room that the model does not know yet, Room + 1. Ignoring it as foreign
        // would leave the player stuck at the old table.
        table.Tell(
            new()
            {
                ResStageHomeExit = new()
                {
                    HomeId = ScriptedTable.Room + 1,
                    PlayerInfo = new() { Uid = Own, Status = (int)PlayerStatus.PlayerStatusFree },
                },
            }
        );
        table.Game.Until(() => TableGame.InScene(SceneConst.Hall), "the hall");
    }

    /// <summary>The server lets him go at once, while the table still shows the win.</summary>
    [Fact]
    public void Who_leaves_as_a_round_ends_waits_for_its_result_but_not_for_long_when_none_comes()
    {
        Deal();
        // The round is over but no result follows, so the exit after it has something to wait for.
        table.Tell(new() { PushDeskRoundEndInfo = new() });
        table.Tell(
            new()
            {
                ResStageHomeExit = new()
                {
                    HomeId = ScriptedTable.Room,
                    PlayerInfo = new() { Uid = Own, Status = (int)PlayerStatus.PlayerStatusFree },
                },
            }
        );
        // After 8 seconds the table still stands, after 12 the hall is open; the limit of the wait
        // has to lie between the two.
        table.Advance(8);
        Assert.True(TableGame.InScene(SceneConst.Game));
        table.Advance(4);
        Assert.True(TableGame.InScene(SceneConst.Hall));
    }

    [Fact]
    public void Who_is_sent_away_reads_it_before_the_hall_opens()
    {
        Deal(kind: HomeType.FriendGame);
        table.Tell(
            new()
            {
                ResStageHomeExit = new()
                {
                    HomeId = ScriptedTable.Room,
                    PlayerInfo = new() { Uid = Own, Status = 1 },
                    IsKick = true,
                },
            }
        );
        // A second passes without a change of scene: the notice holds the player at the table
        // until he confirms it.
        table.Advance(1);
        Assert.True(TableGame.InScene(SceneConst.Game));
        table.Game.Click("SmallPopTipsWindow/sureBtn");
        table.Game.Until(() => TableGame.InScene(SceneConst.Hall), "the hall");
    }

    [Fact]
    public void A_room_that_is_over_leads_back_to_the_hall()
    {
        var over = ScriptedTable.Home(GameType.TypeTuiDaoHu, HomeType.GoldGame);
        over.Status = (int)HomeStatus.Done;
        // No deal comes first here; the reload alone has to open the table, although its room is
        // already done.
        table.Tell(new() { ResHomeReload = new() { HomeInfo = over } });
        // Seeing the table first proves that the client went there; a wait for the hall alone
        // could not tell this from never having left it.
        table.Game.Until(() => App.SceneController.GetCurSceneKey() == SceneConst.Game, "the table");
        table.Game.Until(() => TableGame.InScene(SceneConst.Hall), "the hall");
    }

    // ---- chat ----

    [Fact]
    public void A_second_phrase_has_to_wait_and_a_thrown_flower_has_not()
    {
        Deal();
        Ask(GameConst.Chat, 1, 7);
        // Comes at once after the first phrase, so it is refused with a toast and never sent.
        Ask(GameConst.Chat, 1, 8);
        Assert.Equal("您发言太快了，请休息一会儿吧！", table.Toast);
        Ask(GameConst.Chat, 3, 301, 1002L, 1);
        // The sent ids show it: 7 went out, 8 was held back, and the flower 301 passed in spite of
        // the pause.
        Assert.Equal([7, 301], table.Game.Road.SentOn("home.home.shortcut").Select(sent => sent.What.ReqHomeShortcutText.Id));
        // The pause must be over after 4.1 seconds; the typed text then goes out.
        table.Advance(4.1f);
        Ask(GameConst.Chat, 4, 0, 0L, 0, "好牌");
        Assert.Equal("好牌", table.LastSent.ReqHomeInputChat.InputText);
    }

    [Fact]
    public void A_phrase_that_was_not_sent_does_not_hold_back_the_next()
    {
        Deal();
        // Without a room the phrase cannot be sent. The pause may begin only with a real sending,
        // so 8 has to pass right after the room is back.
        table.Model.homeInfo!.HomeId = 0;
        Ask(GameConst.Chat, 1, 7);
        table.Model.homeInfo.HomeId = ScriptedTable.Room;
        Ask(GameConst.Chat, 1, 8);
        Assert.Equal([8], table.Game.Road.SentOn("home.home.shortcut").Select(sent => sent.What.ReqHomeShortcutText.Id));
    }

    [Fact]
    public void Voices_speak_one_after_another()
    {
        Deal();
        foreach (var speaker in new[] { 1002, 1003 })
            table.Tell(
                new()
                {
                    PushStageVoiceChat = new()
                    {
                        Sender = speaker,
                        Msg = new() { Duration = 1000 },
                    },
                }
            );
        // The first voice starts at once and leaves the list; only the second one waits.
        Assert.Single(table.Logic.VoiceList);
        // Slightly more than the 1000 ms of one message, so each step ends exactly one voice.
        table.Advance(1.1f);
        Assert.True(table.Logic is { IsVoicing: true, VoiceList.Count: 0 });
        table.Advance(1.1f);
        Assert.False(table.Logic.IsVoicing);
    }

    [Fact]
    public void Who_speaks_without_end_is_not_heard_for_long_and_no_more_once_he_has_left()
    {
        Deal();
        // Thirty messages of one speaker and then one of another, all before the first has
        // finished playing.
        foreach (var speaker in Enumerable.Repeat(1002, 30).Append(1003))
            table.Tell(
                new()
                {
                    PushStageVoiceChat = new()
                    {
                        Sender = speaker,
                        Msg = new() { Duration = 1000 },
                    },
                }
            );
        // The upper bound shows that the flood is cut. The lower one makes sure that something of
        // speaker 1002 is left beside the one of 1003, so that his exit has something to remove.
        Assert.InRange(table.Logic.VoiceList.Count, 2, 6);
        table.Tell(
            new()
            {
                ResStageHomeExit = new()
                {
                    HomeId = ScriptedTable.Room,
                    PlayerInfo = new() { Uid = 1002 },
                    HomeInfo = table.Model.homeInfo,
                },
            }
        );
        // Exactly one voice remains, listed under the seat of 1003.
        Assert.Equal([TableSeats.SeatOf(1003)], table.Logic.VoiceList.Select(said => said.dir));
    }

    // ---- tips ----

    [Theory]
    [InlineData(GameType.TypeTuiDaoHu, 1, "推倒胡中只能自摸、抢杠胡，不能点炮")]
    [InlineData(GameType.TypeTuiDaoHu, 2, null)]
    [InlineData(GameType.TypeHuiZhouZhuangGuiPai, 2, "鸡胡不可胡牌")]
    [InlineData(GameType.TYPE_HONGZHONGXUELIU_BXP, 6, "胡牌金豆数不能超过开局时的金豆和当前金豆中较多的一个")]
    [InlineData(GameType.TypeTuiDaoHu, 12, "不满足吃胡最低分")]
    public void Tips_speak_of_the_game_that_is_played(GameType type, int tip, string? text)
    {
        Deal(type);
        table.Tell(new() { PushHomeTips = new() { TipId = tip } });
        // A null text means that this game does not show the tip: number 2 has a text in one game
        // and none in another.
        Assert.Equal(text, table.Hint);
    }

    [Fact]
    public void Some_tips_are_enough_three_times_a_day()
    {
        Deal(GameType.TYPE_HONGZHONGXUELIU);
        table.Advance(15); // until the notices of the deal have gone
        var shown = 0;
        for (var i = 0; i < 4; i++)
            Show();
        Assert.Equal(3, shown);
        // Moving the system clock by a day renews the allowance, so the fourth showing is counted
        // now.
        table.Game.Host.System.Now += TimeSpan.FromDays(1);
        Show();
        Assert.Equal(4, shown);

        void Show()
        {
            // Lets the previous hint disappear first; otherwise it would be read again and counted
            // as a new one.
            table.Advance(3);
            table.Tell(new() { PushHomeTips = new() { TipId = 9 } });
            if (table.Hint == "红中不能单钓任意牌，只能自摸红中")
                shown++;
        }
    }

    // ---- votes ----

    [Fact]
    public void One_refusal_keeps_the_room_and_says_whose_it_was()
    {
        Deal(kind: HomeType.FriendGame);
        var vote = new Bean_Home_DisbandApplyInfo
        {
            Sender = 1002,
            RemainTime = 59_999,
            Feedback = { [1002] = true },
        };
        table.Tell(new() { PushHomeDisbandApply = new() { DisbandApplyInfo = vote } });
        var window = App.WindowManager.GetWindow<DisbandVoteWindow>(WindowConst.DisbandVote)!;
        // The 59,999 ms are cut to 59 full seconds, not rounded to 60.
        Assert.Equal("（59秒后自动同意）", window.tip.Value);
        Assert.True(window.btnYes.Active);
        // new(vote) is a deep copy and the initializer adds to its feedback map. The vote of 1002
        // is therefore kept and the original stays unchanged for the next push.
        table.Tell(new() { PushHomeDisbandApply = new() { DisbandApplyInfo = new(vote) { Feedback = { [Own] = true } } } });
        // The own vote is in, so the button gives way to the hint of agreement.
        Assert.False(window.btnYes.Active);
        Assert.True(window.agreeTip.Object.Active);
        table.Tell(new() { PushHomeDisbandApply = new() { DisbandApplyInfo = new(vote) { Feedback = { [Own] = true, [1003] = false } } } });
        Assert.False(window.agreeTip.Object.Active);
        // The refusal does not close the window at once; it must be gone within 0.6 seconds.
        table.Advance(0.6f);
        Assert.False(App.WindowManager.IsShow(WindowConst.DisbandVote));
        Assert.Equal($"解散失败，玩家 {table.Model.GetPartnerInfo(1003)!.Nickname} 不同意解散", table.Toast);
    }

    [Fact]
    public void Friends_agree_on_a_longer_match()
    {
        Deal(kind: HomeType.FriendGame);
        var vote = new Bean_Home_ExtendMatchApplyInfo
        {
            Sender = 1002,
            MatchNum = 4,
            RemainTime = 30_000,
        };
        table.Tell(
            new()
            {
                PushHomeApplyExtendMatch = new() { ExtendMatchTimes = 1, ExtendMatchApplyInfo = vote },
            }
        );
        Assert.True(App.WindowManager.IsShow(WindowConst.ExtendRoundApply));
        table.Tell(
            new()
            {
                PushHomeApplyExtendMatchProcess = new()
                {
                    Sender = 1003,
                    Accept = true,
                    ExtendMatchApplyInfo = new(vote) { Status = 1 },
                },
            }
        );
        Assert.False(App.WindowManager.IsShow(WindowConst.ExtendRoundApply));
        Assert.Equal("所有玩家已同意再打4局", table.Toast);
        // The agreement must also reach the model: the number of rounds is read back from the JSON
        // of the home's configuration.
        Assert.Equal(12, GameUtils.GetIntFromJson(JsonNode.Parse(table.Model.homeInfo!.HomeConfig), "roundNum"));
    }

    [Fact]
    public void A_refused_extension_is_announced_without_the_vote_record()
    {
        Deal(kind: HomeType.FriendGame);
        table.Tell(
            new()
            {
                PushHomeApplyExtendMatchProcess = new() { Sender = 1002, ExtendMatchTimes = 1 },
            }
        );
        Assert.Equal("玩家 阿明 拒绝了延长对局的申请", table.Toast);
        Assert.Equal(1, table.Model.homeInfo!.ExtendMatchTimes);
    }

    [Theory]
    [InlineData(true, "您已被设置为房主")]
    [InlineData(false, "[阿明]已被设置为房主")]
    public void A_new_owner_is_announced(bool own, string text)
    {
        Deal(kind: HomeType.FriendGame);
        table.Tell(
            new()
            {
                PushStageHomeOwnerChange = new() { UidOrigin = 1003, UidNew = own ? Own : 1002 },
            }
        );
        Assert.Equal(text, table.Toast);
        Assert.Equal(own ? Own : 1002, table.Model.homeInfo!.OwnerUid);
    }
}
