/*
 * Scripted server messages drive the task badge on a HudTable, and the tests read back the wallet,
 * the badge and the texts on screen. Push sends one task and then advances the game by a tenth of
 * a second, so that the client has met the message before a test looks. xUnit builds a new
 * instance for each case, so each starts with its own table, which Dispose ends.
 */
using Lumora.Client.Tests.Hud;

namespace Lumora.Client.Tests.Welfare;

/// <summary>The task badge and the side menu's warning, with a scripted server.</summary>
public sealed class MatchTaskTests : IDisposable
{
    readonly HudTable table = new();

    public void Dispose() => table.Dispose();

    static MatchTask Badge => HudTable.Overlay.matchTask;

    /// <summary>
    /// Progress runs up to the limit of 3, so a test passes 3 for a finished task. State 1 goes
    /// with it when the award lies ready to be claimed.
    /// </summary>
    void Push(int id, int progress, int state = 0, int item = 10001)
    {
        var task = new Push_AppTask2_Info
        {
            Id = id,
            Progress = progress,
            Limit = 3,
            State = state,
            Tips = "还差[round]局得[gold]",
            Awards = { [item] = 500 },
        };
        table.Tell(new() { PushAppTask2Info = task });
        table.Advance(0.1f);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(10002, 7)]
    public void A_claim_credits_what_the_answer_grants_and_keeps_a_newer_task(int item, int diamonds)
    {
        Push(1, 3, state: 1, item: 10002);
        // The expected balance adds what the answer will grant, 7 diamonds, and not the 500 that
        // the pushed task promises. An empty answer must leave the balance as it is.
        var before = (Wallet.Current.Coins, Wallet.Current.Diamonds + diamonds);
        table.Game.Click("TaskBtn");
        // The second task arrives between the click and the answer, so an answer that cleared the
        // badge blindly would wipe out task 2.
        Push(2, 0);
        var answer = new Res_AppTask2_GetAward();
        if (item != 0)
            answer.Awards[item] = diamonds;
        table.Tell(new() { ResAppTask2GetAward = answer });
        table.Advance(2);
        Assert.Equal(before, (Wallet.Current.Coins, Wallet.Current.Diamonds));
        Assert.Equal(2, Badge.matchTaskInfo?.Id);
    }

    [Fact]
    public void The_panel_announces_a_task_once_although_the_server_repeats_it()
    {
        Push(1, 0);
        Assert.Equal(1, Openings());
        Push(1, 0);
        Assert.Equal(0, Openings());

        int Openings()
        {
            // The loop counts changes from closed to open over 100 steps of 0.1 seconds. Because
            // wasOpen starts as false, a panel that is already open at the first step counts too,
            // so the later 0 also proves that the first announcement has closed.
            var (count, wasOpen) = (0, false);
            for (var i = 0; i < 100; i++, wasOpen = Badge.IsOpen)
            {
                table.Advance(0.1f);
                if (Badge.IsOpen && !wasOpen)
                    count++;
            }
            return count;
        }
    }

    [Fact]
    public void A_panel_that_the_player_opens_stays_open_although_its_announcement_was_interrupted()
    {
        table.Advance(8); // what the deal itself has announced
        Push(1, 0);
        table.Advance(0.5f);
        GameUtils.PopHint("暂时不可使用", 1500, true);
        table.Advance(0.2f);
        table.Advance(0.6f);
        Assert.False(Badge.IsOpen);
        table.Game.Click("TaskBtn");
        // A timer left over from the interrupted announcement would get six seconds here to close
        // the panel under the player.
        table.Advance(6);
        Assert.True(Badge.IsOpen);
        Assert.Equal(0, Badge.OpenGameObj.LocalPosition.X);
    }

    [Fact]
    public void Coins_fly_from_the_award_tip_to_the_seat_and_none_is_left_behind()
    {
        var overlay = HudTable.Overlay;
        overlay.ShowGoldAwardTips("任务完成", 500);
        overlay.PlayCoinFly();
        Assert.InRange(overlay.taskAward.GoldFlyGrp.ChildCount, 10, 14);
        var first = overlay.taskAward.GoldFlyGrp.Child(0);
        float Distance() => (first.Position - overlay.seats.frontIcon.Transform.Position).Length();
        var start = Distance();
        table.Advance(0.6f);
        // The distance is measured anew at each call, so this shows that the coin has covered over
        // half of the way after 0.6 seconds.
        Assert.True(Distance() < start / 2);
        table.Advance(2.5f);
        Assert.Equal((0, false), (overlay.taskAward.GoldFlyGrp.ChildCount, overlay.taskAward.GoldAwardTips.ActiveSelf));
    }

    [Theory]
    [InlineData(1, 1, 0, "还差2局得500金币奖励")]
    [InlineData(1, 3, 0, "现在退出将损失500金币奖励，下一局开局可领哦！")]
    [InlineData(1, 3, 1, "宝箱里的500金币奖励还没有领取，回到牌桌也能领哦！")]
    [InlineData(-1, 1, 0, null)]
    public void Quitting_between_rounds_warns_of_the_task(int id, int progress, int state, string? warning)
    {
        Push(1, 0);
        // The first push gives the badge a task, so the row with id -1 shows that a later push can
        // take it away and the warning with it. In the first row 3 - 1 = 2 rounds are missing.
        Push(id, progress, state);
        MatchTask.IsCanShowPop = true;
        App.WindowManager.Open(WindowConst.GameMenuWindow);
        table.Advance(0.6f);
        table.Game.Click("GameMenuWindow/quitBtn");
        table.Advance(0.5f);
        Assert.Equal(warning, table.Game.Find("残忍离开") == null ? null : table.Game.Get<Text>("SmallPopWindow/tipsText").Plain);
    }
}
