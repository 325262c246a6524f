/*
 * Rewards are claimed through the real windows of a WelfareGame, while TestControls and levers set
 * the local server's notes, clock, delays and balances. Most checks compare the client's wallet
 * with the server's ledger, so a reward that one side misses or counts twice shows up. A new
 * player starts with 30,000 coins, and the first sign-in day pays 2,000, or 4,000 when doubled.
 * Press waits 0.6 seconds after a click, which counts wherever a test depends on time.
 */
using Lumora.TableServer;

namespace Lumora.Client.Tests.Welfare;

/// <summary>The sign-in, the new player's week, the timed rewards and the welfare centre, against the local server.</summary>
public sealed class WelfareRewardTests : IDisposable
{
    /// <summary>
    /// The same path serves to delay the server's answer and to pick the claims out of the
    /// requested addresses.
    /// </summary>
    const string SignClaim = "vmr/active/app-daily-signin-get-award";

    readonly WelfareGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void One_claim_takes_all_due_days_and_the_next_press_starts_a_match()
    {
        // Four days signed and two claimed leave the third and fourth due. The notes change on the
        // server alone, so the sign manager is reset before the window opens.
        game.TestControls.SetNote(GameContext.Uid, "signedDays", 4);
        game.TestControls.SetNote(GameContext.Uid, "claimedDays", 2);
        App.SignManager.ResetData();
        game.Press("签到");
        var window = App.WindowManager.GetWindow<SignWindow>(WindowConst.SignWindow)!;
        // The two claimed days are dimmed to half, and just the two due days carry the mark.
        Assert.Equal([0.5f, 0.5f, 1, 1, 1, 1, 1, 1], window.ImgReward.Select(picture => picture.Alpha));
        Assert.Equal([false, false, true, true, false, false, false], window.ImgCan.Select(mark => mark.ActiveSelf));

        game.Press("BtnGet");
        // One request has to cover both due days. Together they pay 5,000 coins, hence 35,000.
        Assert.Contains("video=false", Assert.Single(game.Asked(SignClaim)));
        Assert.Equal((35_000, 35_000, 105), (WelfareGame.Coins, game.Ledger, Wallet.Current.Diamonds));
        game.Press("RewardWindow/claimBtn");
        game.Press("签到");
        // With nothing left to claim, the same button asks for a match.
        game.Press("BtnGet");
        game.Until(() => game.Road.Routes.Contains("stage.home.match"), "the request for a match");
    }

    [Theory]
    [InlineData(true, 34_000)]
    [InlineData(false, 30_000)]
    public void The_double_reward_waits_for_the_end_of_the_video(bool watched, long coins)
    {
        game.Press("签到");
        game.Press("CheckBox1");
        Assert.Equal("4000", game.Text("TxtRewardNum[0]"));
        game.Press("BtnGet");
        Assert.Contains(AndroidType.PlayVideoAd, game.Commands);
        // The claim must not go out when the video starts, for only its end decides. A video seen
        // to the end pays 2 x 2,000 and gives 34,000, a failed one pays nothing and leaves 30,000.
        Assert.Empty(game.Asked(SignClaim));
        if (watched)
            App.AdManager.OnVideoSeen();
        else
            App.AdManager.OnVideoFailed();
        game.Advance(2);
        Assert.Equal((coins, coins), (WelfareGame.Coins, game.Ledger));
        if (!watched)
            return;
        // The claimed day goes on showing what was paid, with or without the tick.
        game.Press("RewardWindow/claimBtn");
        game.Press("签到");
        // The tick is still set here, so the second day shows 2 x 3,000. Clearing it brings that
        // day back to 3,000, while the first stays at the 4,000 that were paid.
        Assert.Equal(("4000", "6000"), (game.Text("TxtRewardNum[0]"), game.Text("TxtRewardNum[1]")));
        game.Press("CheckBox1");
        Assert.Equal(("4000", "3000"), (game.Text("TxtRewardNum[0]"), game.Text("TxtRewardNum[1]")));
    }

    [Fact]
    public void A_member_reads_that_he_gets_double_and_has_no_box_to_clear()
    {
        game.Lever("""{"lever":"member","days":7}""");
        // The lever makes the player a member on the server only, and this request brings the news
        // to the client.
        MahjongHttpCmd.GetMyInfo();
        game.Advance(1);
        game.Press("签到");
        // A press on the box or on its label would clear the tick for others. For a member it has
        // to stay, and the claim then asks for the double reward without a video.
        foreach (var place in new[] { "CheckBox1", "领取双倍奖励" })
        {
            game.Press(place);
            Assert.NotNull(game.Find("CheckBox1Select"));
        }
        game.Press("BtnGet");
        Assert.Contains("video=true", Assert.Single(game.Asked(SignClaim)));
    }

    [Fact]
    public void A_share_doubles_the_reward_once_the_player_has_been_away_for_two_seconds()
    {
        // Losing and regaining the focus is how the game sees a player leave for the share and
        // return. The half second afterwards lets the claim go out.
        void LeaveFor(float seconds)
        {
            game.Host.System.Focused = false;
            game.Advance(seconds);
            game.Host.System.Focused = true;
            game.Advance(0.5f);
        }
        game.Press("签到");
        App.WindowManager.GetWindow<SignWindow>(WindowConst.SignWindow)!.ShareReward();
        // One second away is too short to count as a share. Two seconds are enough, and the third
        // absence must not claim again, which the single request proves.
        LeaveFor(1);
        Assert.Empty(game.Asked(SignClaim));
        LeaveFor(2);
        LeaveFor(3);
        Assert.Contains("video=true", Assert.Single(game.Asked(SignClaim)));
        Assert.Equal((34_000, 34_000), (WelfareGame.Coins, game.Ledger));
    }

    [Theory]
    [InlineData("""[{"id":1,"data":"{}"}]""", false)]
    [InlineData("""[{"id":166,"data":"{\"open\":true}"}]""", false)]
    [InlineData("""[{"id":166,"data":"{\"open\":1}"}]""", true)]
    public void One_channel_can_switch_off_the_rewards_for_videos(string configuration, bool offered)
    {
        game.Replies[AndroidType.getPackageName] = "com.lumora.cuiling.vivo";
        // Videos are offered only in the row where entry 166 has open as the number 1. The value
        // true does not do, nor does an entry with another id.
        game.TestControls.Configure(ConfigConst.CommonActivityConfig, Json.Parse(configuration)!.AsArray());
        // The wish for the double reward is stored beforehand, so a channel without videos has to
        // ignore it.
        App.LocalStorage.SetBool(LocalStorageKey.SignViewDouble, true);
        game.Advance(1);
        game.Press("WelfareCenterBtn");
        Assert.Equal(offered, game.Find("FreeGoldCard") != null);
        game.Press("SignCard");
        Assert.Equal(offered, game.Find("CheckBox1") != null);
        game.Press("BtnGet");
        // With videos on offer the press starts one, and the ledger waits at 30,000 because the
        // video never ends here. Without them the plain 2,000 are paid at once.
        Assert.Equal((offered, offered ? 30_000 : 32_000), (game.Commands.Contains(AndroidType.PlayVideoAd), game.Ledger));
    }

    [Theory]
    [InlineData(0, true, "今天的钻石领完啦，明天再来吧")]
    [InlineData(2, false, "暂时没有视频，请稍后再试")]
    [InlineData(2, true, null)]
    public void Diamonds_for_a_video_are_offered_while_some_are_left(int left, bool online, string? toast)
    {
        game.Host.System.NetworkReachable = online;
        // The server's answer is handed straight to the lobby, so the number of videos left can be
        // set for each row.
        App.ViewManager.GetView<LobbyView>(ViewConst.Hall)!.OnResDiamondsCount($$$"""{"code":0,"data":{"count":{{{left}}}}}""");
        game.Advance(0.5f);
        Assert.Equal(left > 0, game.Find("是否观看视频领取5个钻石？") != null);
        if (left > 0)
            game.Press("SmallPopWindow/sureBtn");
        // A null toast stands for the case in which the video really starts. With none left, or
        // without a network, a text explains why it does not.
        Assert.Equal(toast == null, game.Commands.Contains(AndroidType.PlayVideoAd));
        if (toast != null)
            Assert.NotNull(game.Find(toast));
    }

    [Fact]
    public void A_sign_in_answer_that_comes_too_late_is_asked_for_again_and_paid_once()
    {
        game.Press("签到");
        game.TestControls.Delay(SignClaim, 8000);
        game.Press("BtnGet");
        // The first answer is held back for eight seconds, so this press falls into the wait and
        // gets a text instead of a reward.
        game.Press("BtnGet");
        Assert.NotNull(game.Find("签到中请稍后"));
        // The delay is lifted for later requests only, and the first answer stays under way. The
        // client may then ask again, but both answers together must pay 2,000 once.
        game.TestControls.Delay(SignClaim, 0);
        game.Advance(2);
        game.Press("BtnGet");
        game.Advance(12);
        Assert.True(game.Asked(SignClaim).Length > 1);
        Assert.Equal((32_000, 32_000), (WelfareGame.Coins, game.Ledger));
    }

    [Fact]
    public void A_repeated_sign_in_answer_is_not_added_to_a_balance_that_holds_it_already()
    {
        game.Press("签到");
        game.TestControls.Delay(SignClaim, 8000);
        game.Press("BtnGet");
        game.TestControls.Delay(SignClaim, 0);
        // The server reports the balance while its answer is still under way.
        game.TestControls.SetBalance(GameContext.Uid, Currency.Coin, game.Ledger);
        game.Advance(2);
        // The reported balance already contains the 2,000, because the server books the claim
        // before its answer arrives. Adding the late answer on top would give 34,000.
        Assert.Equal((32_000, 32_000), (WelfareGame.Coins, game.Ledger));
        game.Press("BtnGet");
        game.Advance(12);
        Assert.Equal((32_000, 32_000), (WelfareGame.Coins, game.Ledger));
    }

    [Fact]
    public void The_new_players_days_are_claimed_one_at_a_time()
    {
        game.Press("新手福利");
        // The answer takes 1.5 seconds and Press waits 0.6, so the second day is pressed while the
        // first claim is still open. It must send no request of its own.
        game.TestControls.Delay("vmr/active/app-new-user-award-get", 1500);
        game.Press("Day1");
        game.Press("Day2");
        game.Advance(2);
        Assert.Single(game.Asked("app-new-user-award-get"));
        Assert.Equal((35_000, 35_000), (WelfareGame.Coins, game.Ledger));
    }

    /// <summary>
    /// The minutes count from midnight, and both ends of the period belong to it: 719 is too early,
    /// 720 and 840 can be claimed, 841 is too late. A completed reward can still be claimed after
    /// the end, and a claimed one shows so at any time.
    /// </summary>
    [Theory]
    [InlineData(11 * 60 + 59, TimedOnlineRewardState.NotComplete, "未到时间")]
    [InlineData(12 * 60, TimedOnlineRewardState.NotComplete, "领取奖励")]
    [InlineData(14 * 60, TimedOnlineRewardState.NotComplete, "领取奖励")]
    [InlineData(14 * 60 + 1, TimedOnlineRewardState.NotComplete, "时间已过")]
    [InlineData(14 * 60 + 1, TimedOnlineRewardState.Completed, "领取奖励")]
    [InlineData(13 * 60, TimedOnlineRewardState.Claimed, "已领取")]
    public void The_noon_card_follows_the_clock_and_the_state(int minute, TimedOnlineRewardState state, string shown)
    {
        TimedOnlineRewardMgr.Instance.OpenRewardWindow();
        game.Advance(0.6f);
        var (card, noon) = (game.Get<TimedOnlineRewardCard>("cards[0]"), TimedOnlineRewardMgr.Instance.rewardDatas[0]);
        noon.state = state;
        card.SetData(noon, minute);
        // Single also fails if two of the card's lower parts are visible at once, or none.
        Assert.Equal(shown, card.downNodes.Single(node => node.ActiveSelf).GetComponentsInChildren<Text>()[0].Value);
    }

    [Fact]
    public void The_open_window_follows_the_clock()
    {
        const long TwoMinutesToTen = 1_804_255_080_000;
        game.TestControls.SetClock(TwoMinutesToTen);
        // The new day greets the player with the sign-in.
        game.Until(() => game.Find("SignWindow") != null, "the sign-in");
        App.WindowManager.Close(WindowConst.SignWindow);
        game.Advance(11);
        game.Press("在线奖励");
        // The second card is looked at before and after ten o'clock without opening the window
        // again, so the change must come from the running clock.
        Assert.NotNull(game.Find("cards[1]/downNodes[1]"));
        game.Advance(120);
        Assert.Equal("时间已过", game.Text("cards[1]/waitLabel"));
    }

    [Fact]
    public void Another_account_drops_the_timed_rewards_and_a_silent_server_is_asked_four_times()
    {
        // The server's answers with the reward data are dropped and the log of sent messages is
        // cleared, so just the requests of this check are counted.
        game.Road.Lets = message => message.PushOnlineActivityData == null;
        game.Road.Sent.Clear();
        // The check must see another account, but the rest of the game should not, so the number
        // is changed for this one call.
        GameContext.Uid++;
        TimedOnlineRewardMgr.Instance.CheckPullData(false);
        GameContext.Uid--;
        game.Advance(8);
        Assert.False(TimedOnlineRewardMgr.Instance.CheckCanGetAward());
        var times = game.Road.SentOn("stage.player.get_online_activity_data").Select(sent => sent.Time).ToList();
        // The requests go out one second apart. Eight seconds have passed, which would have shown
        // a fifth.
        Assert.Equal([0, 1, 2, 3], times.Select(time => (int)MathF.Round(time - times[0])));
    }

    [Fact]
    public void The_centre_puts_what_is_due_first_and_pays_relief_to_the_poor()
    {
        ActivityType[] Cards() =>
            [.. game.Get("WelfareCenterWindow").GetComponentsInChildren<WelfareCenterItem>().Select(card => card.data.type)];
        (App.SignManager.signInfo!.award_num, PlayerInfoMgr.Instance.loginData.swJson) = (1, new JsonObject());
        TimedOnlineRewardMgr.Instance.rewardDatas.ForEach(reward => reward.state = TimedOnlineRewardState.Claimed);
        game.Press("WelfareCenterBtn");
        // The sign-in leads because one award is due, and relief comes last while the player has
        // more than enough coins. With a balance of 10 it moves to the front.
        Assert.Equal([ActivityType.Sign, ActivityType.FreeGold, ActivityType.OnlineReward, ActivityType.Relief], Cards());
        game.Press("ReliefCard");
        Assert.NotNull(game.Find("低于1000金币才能领取哦~"));

        game.TestControls.SetBalance(GameContext.Uid, Currency.Coin, 10);
        game.Advance(3);
        // The new balance has reached the client by now, but the order of the cards is worked out
        // again on a refresh.
        WelfareCenterWindow.Refresh();
        Assert.Equal(ActivityType.Relief, Cards()[0]);
        game.Advance(0.1f);
        game.Press("ReliefCard");
        Assert.True(game.Ledger > 1000);
        Assert.Equal(game.Ledger, WelfareGame.Coins);
        game.Press("RewardWindow/claimBtn");
        Assert.Equal(SceneConst.Hall, App.SceneController.GetCurSceneKey());
    }

    [Fact]
    public void A_player_from_the_mini_program_takes_all_three_awards()
    {
        game.Lever("""{"lever":"mini-program"}""");
        App.AppGuideManager.resetData();
        App.AppGuideManager.GetAppGuideInfo();
        game.Advance(1);
        Assert.Equal("领3万", App.AppGuideManager.GetAwardText());
        // Each award opens a reward window, which has to be closed before the next button is
        // pressed. The three together add 53,000 to the first 30,000.
        foreach (var button in (string[])["AwardBtn", "btnLab1", "btnLab2"])
        {
            game.Press(button);
            game.Press("RewardWindow/claimBtn");
        }
        Assert.Equal((83_000, 83_000), (WelfareGame.Coins, game.Ledger));
        Assert.Equal(("6天后领取", "已领取"), (game.Text("btnLab1"), game.Text("btnLab2")));

        // If the next award would fall due after the offer has expired, there is nothing left to
        // wait for, and the button says that all is claimed.
        App.AppGuideManager.appGuideData.nexttime = App.AppGuideManager.appGuideData.expiretime + 1;
        game.Press("btnLab1");
        Assert.NotNull(game.Find("奖励已领取"));
    }

    [Fact]
    public void Notifications_are_asked_for_after_a_reward_and_then_not_for_a_week()
    {
        game.Replies[AndroidType.IsNotifyEnabled] = "0";
        game.Press("签到");
        game.Press("BtnGet");
        game.Press("RewardWindow/claimBtn");
        game.Press("前往设置");
        Assert.Contains(AndroidType.OpenNoticeSetting, game.Commands);
        // The days add up: the first step reaches day six, too early to ask again, and the second
        // reaches day seven.
        foreach (var (days, asked) in ((int, bool)[])[(6, false), (1, true)])
        {
            game.Host.System.Now += TimeSpan.FromDays(days);
            NotificationMgr.Instance.RequestNotificationAuthorization("1");
            Assert.Equal(asked, App.WindowManager.IsShow(WindowConst.NewTipsWindow));
        }
    }

    [Theory]
    [InlineData(RunningPlatform.Android, false)]
    [InlineData(RunningPlatform.Ios, true)]
    public void The_daily_permission_question_is_for_iOS(RunningPlatform platform, bool asked)
    {
        App.DeviceManager.Platform = platform;
        NotificationMgr.Instance.CheckReqPermission();
        Assert.Equal(asked, game.Find("不允许") != null);
        // The first question is closed before the second check, or the window found afterwards
        // could be the old one. On either platform the same day brings no second question.
        App.WindowManager.Close(WindowConst.NewTipsWindow);
        NotificationMgr.Instance.CheckReqPermission();
        Assert.False(App.WindowManager.IsShow(WindowConst.NewTipsWindow));
    }
}
