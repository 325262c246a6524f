/*
 * Stages the reward, notice, feedback and rating windows and the task badge without a server. A
 * sample fills the managers and sends configuration rows first and opens its window last, so that
 * the window finds its data. Rewards, SignedFourDays and OnlineRewards prepare data that samples
 * share, while Transfer and Notices also open the window.
 */
namespace Lumora.Client.Samples;

/// <summary>Sign-in, welfare, notices, feedback and the task badge.</summary>
static class WelfareSamples
{
    const string LongText = "这是一条很长的公告，用来看看文字会不会溢出，以及写满一页以后还能不能继续滚动。";

    /// <summary>
    /// Whole seconds; the division by 1000 drops the rest. The expiry and end times below are
    /// counted from it.
    /// </summary>
    static long Now => GameUtils.GetTimestamp() / 1000;

    static void Rewards()
    {
        // Reads one field from the first row of the table and sends it back as a row of its own,
        // so the rewards are those of the sample configuration. Novice does the same with its
        // field.
        var days = SampleConfigs.Rows("app_activity")![0].Text("loginAwardNew");
        SampleConfigs.SendRows(ConfigConst.AppActivity, new JsonObject { ["loginAwardNew"] = days });
    }

    static void SignedFourDays()
    {
        Rewards();
        // Four days are signed and two awards counted.
        App.SignManager.signInfo = new()
        {
            signin_num = 4,
            award_num = 2,
            isopen = true,
        };
    }

    [WindowSample("SignWindow")]
    static void Sign()
    {
        SignedFourDays();
        App.WindowManager.Open(WindowConst.SignWindow);
    }

    [WindowSample("NoviceWelfareWindow")]
    static void Novice()
    {
        var days = SampleConfigs.Rows("app_activity")![0].Text("newUserloginAward");
        SampleConfigs.SendRows(ConfigConst.AppActivity, new JsonObject { ["newUserloginAward"] = days });
        // The window reads a static field, so it is filled before the window opens.
        NoviceWelfareWindow.active_info = new() { ["res"] = new JsonArray(3, 1, 0, 0, 0, 0, 0, 0), ["expire"] = Now };
        App.WindowManager.Open(WindowConst.NoviceWelfareWindow);
    }

    static void OnlineRewards()
    {
        // The keys of Data below are the ids in this text: item 1 gets 2 and item 2 gets 1.
        const string items =
            """{"isopen":1,"items":[{"id":1,"tstart":12,"tend":14,"moreAwards":[10001,5000,10002,5]},{"id":2,"tstart":19,"tend":22,"moreAwards":[10001,128000,10012,8000000]}]}""";
        TimedOnlineRewardMgr.Instance.OnData(
            new PbMessage
            {
                PushOnlineActivityData = new() { Cfg = items, Data = { [1] = 2, [2] = 1 } },
            }
        );
    }

    [WindowSample("TimedOnlineRewardWindow")]
    static void Online()
    {
        OnlineRewards();
        App.WindowManager.Open(WindowConst.TimedOnlineRewardWindow);
    }

    [WindowSample("WelfareCenterWindow")]
    static void Centre()
    {
        OnlineRewards();
        SignedFourDays();
        var wallet = PlayerInfoMgr.Instance.loginData.wallet;
        // The 1860 coins are 140 short of the minEnterCoin of 2000 that is sent below.
        wallet.Set(RewardType.Coin, 1860);
        wallet.Set(RewardType.Diamond, 1280);
        wallet.Set(RewardType.Bean, 320_000_000);
        // The list goes out as text that holds JSON, not as a JsonArray.
        SampleConfigs.SendRows(ConfigConst.AppFunction, new JsonObject { ["wellness"] = "[1,2,3]" });
        SampleConfigs.SendRows(ConfigConst.HomeConfig, new JsonObject { ["minEnterCoin"] = 2000 });
        App.WindowManager.Open(WindowConst.WelfareCenterWindow);
    }

    /// <summary>
    /// Fills the shared guide data and opens one of the two award windows; regtime is 0 for the
    /// registration samples and -1 for the login ones. The next award lies about 3.5 days ahead and
    /// the expiry about 10.4. The sums are int products: 30,000 * 66,666 = 1,999,980,000 still
    /// fits, but times above 71,582 would overflow.
    /// </summary>
    static void Transfer(string window, long regtime, int times = 1)
    {
        var awards = App.AppGuideManager.appGuideData;
        (awards.regtime, awards.nexttime, awards.daytime, awards.expiretime) = (regtime, Now + 300_000, 0, Now + 900_000);
        (awards.regaward, awards.award, awards.dayaward) = (30_000 * times, 20_000 * times, 3000 * times);
        App.WindowManager.Open(window);
    }

    [WindowSample("AppGuideAwardWindow")]
    static void Registration() => Transfer(WindowConst.AppGuideAwardWindow, 0);

    [WindowSample("AppGuideLoginWindow")]
    static void Weekly() => Transfer(WindowConst.AppGuideLoginWindow, -1);

    [WindowSample("AppGuideAwardWindow", "large sums")]
    static void RichRegistration() => Transfer(WindowConst.AppGuideAwardWindow, 0, 66_666);

    [WindowSample("AppGuideLoginWindow", "large sums")]
    static void RichWeekly() => Transfer(WindowConst.AppGuideLoginWindow, -1, 66_666);

    [WindowSample("MiniGoldAwardWindow", At = 1)]
    static void MiniGold() => App.WindowManager.Open(WindowConst.MiniGoldAwardWindow, 128_000L);

    /// <summary>
    /// Fills every kind of notice each time and leaves the choice to the title, so the samples
    /// differ only in the title they pass.
    /// </summary>
    static void Notices(string title)
    {
        var notices = App.NoticeManager;
        notices.versionInfo = new()
        {
            updateContent = "1. 新增对局任务。\n2. " + LongText,
            updateAward = "10001:5000,10002:20",
            canAward = true,
        };
        notices.Fangchenmi =
            "抵制不良游戏，拒绝盗版游戏。\n注意自我保护，谨防受骗上当。\n适度游戏益脑，沉迷游戏伤身。\n合理安排时间，享受健康生活。";
        // Its title is the first 16 characters of LongText; Board passes the same slice, and the
        // two must stay equal for the window to find this entry.
        var board = new JsonObject
        {
            ["title"] = LongText[..16],
            ["redpoint"] = 1,
            ["content"] = string.Join('\n', Enumerable.Repeat(LongText, 12)),
        };
        notices.boardDataList = [new(board)];
        // Uses the running channel and an end time 999 seconds ahead, so the entry is current
        // whenever the sample is shown.
        SampleConfigs.SendRows(
            ConfigConst.ActivityCenter,
            new JsonObject
            {
                ["title"] = "天天有福利",
                ["image"] = "welfare",
                ["channel"] = Android.GetChannel(),
                ["order"] = 1,
                ["gray"] = 9,
                ["tag"] = 1,
                ["endTime"] = Now + 999,
            }
        );
        App.WindowManager.Open(WindowConst.NoticeWindow, title);
    }

    [WindowSample("NoticeWindow")]
    static void Activity() => Notices("天天有福利");

    [WindowSample("NoticeWindow", "version")]
    static void Version() => Notices(NoticeManager.VersionTitle);

    [WindowSample("NoticeWindow", "anti-addiction")]
    static void Young() => Notices("防沉迷公告");

    [WindowSample("NoticeWindow", "long")]
    static void Board() => Notices(LongText[..16]);

    [WindowSample("FeedBackWindow")]
    static void Feedback()
    {
        FeedBackMgr.Instance.OnGetFeedbackConfig(
            """{"code":0,"data":{"evaluateConfig":{"positive":["画面好看"],"passive":{"1":"画面卡顿"},"dailyCount":3}}}"""
        );
        App.WindowManager.Open(WindowConst.FeedBack);
    }

    [WindowSample("FeedBackWindow", "two stars, a long text")]
    static void Complaint()
    {
        // With two dollar signs a single brace is plain text and a double one starts a value. The
        // spaces keep the closing braces of the JSON apart from those that end the value.
        FeedBackMgr.Instance.OnGetFeedbackConfig(
            $$"""{"code":0,"data":{"evaluateConfig":{{SampleConfigs.Rows("feedback_form")![0]}} } }"""
        );
        var window = App.WindowManager.Open<FeedBackWindow>(WindowConst.FeedBack)!;
        // Index 1 is the second star. The button sits on the star's parent, and its click event is
        // raised as a press would do.
        window.StarBtns[1].Transform.Parent!.Object.GetComponent<Button>()!.OnClick.Invoke();
        window.FeedbackText.Value =
            "昨晚和朋友开了八局推倒胡，打到第五局时突然掉线，重新连上以后已经被托管打掉了一张鬼牌，希望掉线以后能多等一会儿。";
    }

    [WindowSample("RateWindow")]
    static void Rate()
    {
        // The platform is shared state, so it is Ios only while ShowRate runs and Android again
        // afterwards.
        App.DeviceManager.Platform = RunningPlatform.Ios;
        RateManager.Instance.ShowRate();
        App.DeviceManager.Platform = RunningPlatform.Android;
    }

    [WindowSample("GameUIView", "a finished task, its tip and the marquee", At = 1.5f)]
    static void Task()
    {
        var overlay = SampleTable.Overlay(GameType.TypeTuiDaoHu, HomeType.GoldGame);
        var task = new Push_AppTask2_Info
        {
            Id = 1,
            State = 1,
            Progress = 3,
            Limit = 3,
            Name = "连续完成3局",
            Awards = { [10001] = 4000 },
        };
        // Hands the message straight to the handler, as if the server had pushed it; a progress of
        // 3 out of 3 makes the task complete.
        overlay.matchTask.OnPushAppTask2Info(new PbMessage { PushAppTask2Info = task });
        overlay.taskAward.ShowGoldAwardTips("今日任务全部完成", 5000);
        // The search includes hidden objects, and at least one marquee must exist under the
        // overlay.
        overlay.Object.GetComponentsInChildren<RunHintWindow>(true)[0].PlayBroad("恭喜 <font color=0xFFE28A>荔湾阿梅</font> 胡出大牌！", 3);
    }
}
