/*
 * Notices, the scrolling strip, the feedback form and the rating prompt are tested in a
 * WelfareGame, which has entered the lobby before a test begins. Entry builds the notice data that
 * single tests vary, and NextPop plays one more visit to the lobby and reports what opened. Levers
 * and TestControls change the server's side, after which the tests advance the game and compare
 * windows, texts and balances. A new player owns 30,000 coins, from which the expected sums
 * follow.
 */
namespace Lumora.Client.Tests.Welfare;

/// <summary>Notices, the marquee, feedback and the rating prompt.</summary>
public sealed class NoticeTests : IDisposable
{
    readonly WelfareGame game = new();

    public void Dispose() => game.Dispose();

    static BroadCastController Broadcasts => App.ControllerManager.GetController<BroadCastController>(ControllerConst.BroadCast)!;

    /// <summary>
    /// Builds an entry that would be shown as it stands, with the given fields laid over it, so a
    /// test names just the field it is about.
    /// </summary>
    static JsonObject Entry(string changes)
    {
        var entry = Json.Parse("""{"id":77,"title":"测试","channel":"official","order":1,"gray":9,"endTime":4102416000}""")!.AsObject();
        // A JSON node can have only one parent, so each value is cloned before it moves from the
        // parsed changes into the entry.
        foreach (var (key, value) in Json.Parse(changes)!.AsObject())
            entry[key] = value!.DeepClone();
        return entry;
    }

    /// <summary>The title of the notice that opens by itself on an old player's next visit to the lobby.</summary>
    string? NextPop()
    {
        // The notice of the previous visit has to be closed first, or it would be taken for the
        // one that this visit opens.
        App.WindowManager.Close(WindowConst.NoticeWindow);
        game.Advance(1);
        PlayerInfoMgr.Instance.loginData.isNew = false;
        App.NoticeManager.versionInfo ??= new() { version = "3.3.6" };
        App.PopWindowManager.StartCountDown(PopWindowManager.MaxWaitTime);
        App.NoticeManager.CheckPopNotice(true);
        game.Advance(1);
        // The version page is known by its button, whose text stands for it in the result. Other
        // notices give their title, and null means that no window opened.
        return game.Find("NoticeWindow") == null ? null : game.Text(game.Find("VerBtnTxt") != null ? "VerBtnTxt" : "CommonTitle");
    }

    [Fact]
    public void Each_visit_opens_one_notice_the_new_version_first_then_the_boards_by_rank()
    {
        game.Lever(
            """{"lever":"configure","name":"notice_boards","rows":[{"id":1,"sort":1,"pop":1,"title":"低"},{"id":2,"sort":2,"pop":1,"title":"高"}]}"""
        );
        NoticeManager.ClearInstance(); // it has read the boards already
        // The board with sort 2 comes before the one with sort 1, so the higher number wins. The
        // fourth visit finds nothing, because each notice has had its turn.
        Assert.Equal(["更新并领取", "高", "低", null], Enumerable.Range(0, 4).Select(_ => NextPop()).ToList());
    }

    [Fact]
    public void An_entry_applies_by_channel_period_release_stage_and_version()
    {
        // Each row changes one field of an entry that is otherwise shown, so that field alone
        // decides. A start time equal to the current second still counts as not begun. The changes
        // serve as the failure message, which tells the row.
        foreach (
            var (changes, shown) in ((string, bool)[])
                [
                    ("""{"channel":"vivo,official2"}""", true),
                    ("""{"channel":""}""", false),
                    ("""{"order":0}""", false),
                    ($$"""{"startTime":{{GameUtils.GetTimestamp() / 1000}}}""", false),
                    ("""{"gray":-1}""", false),
                    ("""{"userType":1}""", true),
                    ("""{"userType":2}""", false),
                    ("""{"appVersion":"3.3"}""", true),
                    ("""{"appVersion":"3.3.5.1"}""", false),
                ]
        )
            Assert.True(App.NoticeManager.IsShowActivity(new(Entry(changes))) == shown, changes);
    }

    [Theory]
    [InlineData("JoinRoomWindow", 1)]
    [InlineData("NoSuchWindow", 0)]
    [InlineData("../lobby/JoinRoomWindow", 0)]
    public void An_activity_opens_known_windows_only(string key, int windows)
    {
        game.TestControls.Configure(ConfigConst.ActivityCenter, [Entry($$"""{"jump":4,"jumpParam":"{{key}}"}""")]);
        game.Advance(0.5f);
        game.Open(WindowConst.NoticeWindow, "测试");
        game.Press("ActivityBtn");
        // The notice closes in all three rows, even where the jump leads nowhere. The window count
        // then tells whether the target has opened.
        Assert.Equal((null, windows), (game.Find("NoticeWindow"), App.WindowManager.ShowWindowCount()));
    }

    [Fact]
    public void An_account_from_an_older_version_claims_the_update_award_once()
    {
        // The stored version is older than the running one, which is what makes the award due when
        // UpdateHideVersionReward looks.
        GameUtils.SetPlayerLocalStorage("isNewVersion", "3.3.4");
        App.NoticeManager.UpdateHideVersionReward();
        game.Open(WindowConst.NoticeWindow);
        game.Press("VerBtn");
        game.Press("RewardWindow/claimBtn");
        game.Open(WindowConst.NoticeWindow);
        // Wallet and server ledger both stand at 30,000 + 5,000, so the award was neither missed
        // nor added twice on one side.
        Assert.Equal(("已领取", 35_000, 35_000), (game.Text("VerBtnTxt"), WelfareGame.Coins, game.Ledger));
    }

    [Fact]
    public void An_update_award_is_in_the_balance_although_nobody_listens_to_its_answer()
    {
        // The request goes out without a window that could handle the answer, so the coins must
        // reach the wallet by the request's own handling.
        MahjongHttpCmd.GetVersionAward(Android.GetChannel(), GlobalConst.GetVerClient());
        game.Advance(1);
        Assert.Equal((35_000, 35_000), (WelfareGame.Coins, game.Ledger));
    }

    [Fact]
    public void The_strip_moves_at_constant_speed_for_as_many_passes_as_asked()
    {
        Broadcasts.Clear();
        var (strip, ends) = (Broadcasts.GetWindow()!, 0);
        App.MessageCenter.AddListener(BroadCastController.StripFinished, _ => ends++);
        strip.PlayBroad("<font color=0xff0000>红</font>", 3);
        Assert.Equal("红", strip.label.Plain);
        game.Advance(2);
        // The text starts at half the strip's width and moves 150 units a second, which makes 300
        // after two seconds.
        Assert.Equal(strip.Transform.Width / 2 - 300, strip.hint.LocalPosition.X, 5f);
        // One pass covers the widths of strip and label together. Two seconds are over already, so
        // subtracting 2.2 stops 0.2 seconds before the third pass ends, and the next 0.4 seconds
        // go 0.2 past it.
        game.Advance(3 * (strip.Transform.Width + strip.label.Transform.Width) / 150 - 2.2f);
        Assert.Equal(0, ends);
        game.Advance(0.4f);
        // Another message may have taken over the strip by now, so it need not be hidden as long
        // as this text is gone.
        Assert.Equal((1, true), (ends, !strip.IsShow() || strip.label.Plain != "红"));
    }

    [Theory]
    [InlineData(19, true)]
    [InlineData(20, false)]
    public void Notices_for_the_table_wait_and_twenty_of_them_block_the_next(int waiting, bool taken)
    {
        // Messages for scene 2 are not played in the lobby and stay in the queue. After 19 of them
        // the lobby's message still finds the twentieth place, after 20 it is dropped.
        for (var i = 0; i < waiting; i++)
            game.Lever("""{"lever":"marquee","text":"牌桌","scene":2}""");
        game.Lever("""{"lever":"marquee","text":"大厅","scene":1}""");
        game.Advance(2);
        Assert.Equal(taken ? "大厅" : null, Broadcasts.GetSocketPushVO()?.content);
    }

    [Fact]
    public void Fetched_messages_play_own_ones_first_and_expire()
    {
        var now = GameUtils.GetTimestamp() / 1000;
        // A message 299 seconds old is still played and one of 300 seconds is not. The player's
        // own message comes last in the data but first out. The three dollar signs let the doubled
        // braces of the JSON stand as plain text.
        App.RunMsgManager.OnGetRunMsg(
            $$$"""{"code":0,"data":{"message":[{"info":"old","stime":{{{now - 300}}}},{"info":"other","stime":{{{now - 299}}}},{"info":"own","uid":"{{{GameContext.Uid}}}","stime":{{{now}}}}]}}"""
        );
        Assert.Equal(["own", "other", null], Enumerable.Range(0, 3).Select(_ => App.RunMsgManager.GetMsg()?.content));
    }

    [Fact]
    public void A_low_rating_needs_a_text_and_sends_the_ticked_remarks()
    {
        game.Open(WindowConst.FeedBack);
        // The first commit comes without a text, so it must show the red frame and send nothing.
        // The frame is gone two seconds later, 0.6 of them spent in Press.
        foreach (var target in (string[])["Star2", "画面卡顿", "规则不清楚", "CommitBtn"])
            game.Press(target);
        Assert.NotNull(game.Find("RedFrame"));
        game.Advance(1.4f);
        Assert.Null(game.Find("RedFrame"));
        Assert.Empty(game.Asked("evaluate-commit"));
        game.Play("type FeedbackText 太慢");
        game.Press("CommitBtn");
        Assert.Contains("ids=1,3", Assert.Single(game.Asked("evaluate-commit")));
        // The refused attempt does not count as a commit.
        Assert.Equal(1, FeedBackMgr.Instance.CommitCount);
    }

    [Theory]
    [InlineData(6.9, 1, false)]
    [InlineData(7.1, 0, false)]
    [InlineData(7.1, 1, true)]
    public void A_rating_is_asked_for_after_a_win_a_week_after_the_install(double days, int income, bool asked)
    {
        App.DeviceManager.Platform = RunningPlatform.Ios;
        game.Host.System.Now += TimeSpan.FromDays(days);
        var round = new Bean_Desk_RoundItemInfo();
        round.ResultList.Add([new() { Uid = GameContext.Uid, ActualCoinIncome = income }]);
        // The second pass repeats the same win and must not ask again, whatever the first one did.
        // CheckResult has to come first, since it hands over the round that CheckShowRate then
        // judges.
        foreach (var expected in (bool[])[asked, false])
        {
            RateManager.Instance.CheckResult(new() { PushDeskRoundEndInfo = new() { BeanDeskRoundItemInfo = round } });
            RateManager.Instance.CheckShowRate();
            Assert.Equal(expected, App.WindowManager.IsShow(RateWindow.Key));
            App.WindowManager.Close(RateWindow.Key);
        }
    }

    [Fact]
    public void A_notice_opened_over_a_lifted_reward_can_be_closed()
    {
        App.WindowManager.Open(WindowConst.WelfareCenterWindow);
        GameUtils.ShowReward(RewardType.Coin, 1);
        App.WindowManager.Open(WindowConst.NoticeWindow, NoticeManager.VersionTitle);
        // The notice was opened last, so its close button must take the click although the reward
        // window is lifted above others. Afterwards the script looks for the reward window again.
        game.Play("advance 1\nclick NoticeWindow/closeBtn\ngone NoticeWindow 2\nwait RewardWindow 0");
    }
}
