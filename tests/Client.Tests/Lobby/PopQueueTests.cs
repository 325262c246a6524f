/*
 * Drives the queue that decides when the lobby's pop-up windows open, and checks which window lies
 * on top when several are open. Most steps go through App.PopWindowManager: a type is registered,
 * then started or greeted, and the next one comes after the current one has been closed. Time
 * passes only through the Game, so the waits are exact and need no real delay. Shown gives the
 * names of the open windows, and an empty string means that none is open.
 */
using Lumora.Client.Tests.Framework;

namespace Lumora.Client.Tests.Lobby;

public sealed class PopQueueTests : IDisposable
{
    readonly Game game = new();

    PopWindowManager Queue => App.PopWindowManager;

    public PopQueueTests() => SceneTests.Enter(game, SceneConst.Hall);

    public void Dispose() => game.Dispose();

    /// <summary>The open windows. A closed one may still be fading out.</summary>
    string Shown => string.Join(' ', game.Layer("LayerDefault").Where(App.WindowManager.IsShow));

    /// <summary>
    /// Registers the whole run of types from RealNameWindow to CarnivalTaskWindow and starts the
    /// countdown. Types that are registered but not started hold the others back until that
    /// countdown ends.
    /// </summary>
    void RegisterAll()
    {
        for (var type = PopWindowType.RealNameWindow; type <= PopWindowType.CarnivalTaskWindow; type++)
            Queue.RegisterActivity(type);
        Queue.StartCountDown(PopWindowManager.MaxWaitTime);
    }

    /// <summary>
    /// Closes the window and then tells the queue that this activity is over, which lets the next
    /// one come. The key and the type are passed separately because they can differ, as with
    /// FirstRechargeWindow and RechargeWindow.
    /// </summary>
    void Close(string key, PopWindowType type)
    {
        App.WindowManager.Close(key);
        Queue.CloseActivity(type);
    }

    /// <summary>
    /// The notice is started first, yet the sign window comes first, so the order of the calls does
    /// not decide. Nothing shows at 1.4 seconds and the first window is there at 1.6. After it
    /// closes there is a short gap: still empty after 0.05 seconds, filled after 0.15.
    /// </summary>
    [Fact]
    public void Those_that_are_due_come_one_after_another_when_the_others_have_expired()
    {
        RegisterAll();
        Queue.StartActivity(PopWindowType.NoticeWindow, "公告");
        Queue.StartActivity(PopWindowType.SignWindow);
        game.Advance(1.4f);
        Assert.Equal("", Shown);
        game.Advance(0.2f);
        Assert.Equal("SignWindow", Shown);
        Close("SignWindow", PopWindowType.SignWindow);
        game.Advance(0.05f);
        Assert.Equal("", Shown);
        game.Advance(0.1f);
        Assert.Equal("NoticeWindow", Shown);
    }

    [Fact]
    public void Two_windows_and_the_notice_greet_the_player_and_the_others_come_on_his_next_visit()
    {
        // Filled by the callbacks given to Greet, in the order in which the windows were shown.
        // The second visit greets only the types missing here, which leaves the carnival window.
        List<PopWindowType> remembered = [];
        Assert.Equal(["SignWindow", "TimedOnlineRewardWindow", "NoticeWindow", ""], Visit());
        Assert.Equal([PopWindowType.SignWindow, PopWindowType.TimedOnlineRewardWindow, PopWindowType.NoticeWindow], remembered);
        Assert.Equal(["CarnivalTaskWindow", "", "", ""], Visit());

        List<string> Visit()
        {
            RegisterAll();
            PopWindowType[] due =
            [
                PopWindowType.SignWindow,
                PopWindowType.TimedOnlineRewardWindow,
                PopWindowType.NoticeWindow,
                PopWindowType.CarnivalTaskWindow,
            ];
            foreach (var type in due.Except(remembered))
                Queue.Greet(type, () => remembered.Add(type), type == PopWindowType.NoticeWindow ? ["公告"] : []);
            game.Advance(2);
            game.Until(() => Shown != "", "the first greeting"); // it waits for the answers to what the last windows have asked
            List<string> shown = [];
            // One round for each due type, so the list has four entries on both visits and ends in
            // empty strings when fewer windows come.
            foreach (var _ in due)
            {
                shown.Add(Shown);
                // The names of these four windows equal their enum names, so the text parses back
                // to the type. Two windows at once would give two names with a space between them,
                // and Enum.Parse would throw.
                if (Shown != "")
                    Close(Shown, Enum.Parse<PopWindowType>(Shown));
                game.Advance(0.5f);
            }
            return shown;
        }
    }

    [Fact]
    public void A_question_lies_above_the_reward_that_shows()
    {
        App.WindowManager.Open(WindowConst.ShopWindow);
        App.WindowManager.Open(WindowConst.ClaimReward, new RewardInfo(RewardType.Coin, 5000));
        App.WindowManager.Open(WindowConst.SmallPopWindow, new PopData { tipsLabel = "连接服务器失败，请重试" });
        game.Advance(1);
        var question = game.Get<Canvas>("SmallPopWindow");
        Assert.Equal("UI", question.SortingLayer);
        // The question must be at least one above the reward and may not go beyond 99 in its
        // sorting layer.
        Assert.InRange(question.SortingOrder, game.Get<Canvas>("RewardWindow").SortingOrder + 1, 99);
    }

    [Fact]
    public void What_opens_last_lies_above_a_window_that_is_lifted()
    {
        App.WindowManager.Open(WindowConst.ShopWindow);
        App.WindowManager.Open(WindowConst.ShopBuyWindow, 1, 1, 1);
        App.WindowManager.Open(WindowConst.SignWindow);
        game.Advance(1);
        // The hit may land on a child of the window, so the window is looked up through the
        // parents.
        var top = game.Stage.Single<FlatWorld>().HitTest(System.Numerics.Vector2.Zero);
        Assert.Equal("SignWindow", top?.GetComponentInParents<BaseWindow>()?.Object.Name);
    }

    [Fact]
    public void A_notice_of_a_higher_layer_lies_above_a_lifted_question()
    {
        App.WindowManager.Open(WindowConst.ShopWindow);
        App.WindowManager.Open(WindowConst.SmallPopWindow, new PopData { tipsLabel = "确定购买吗？" });
        App.WindowManager.Open(WindowConst.SmallPopTipsWindow, new PopData { tipsLabel = "您的账号正在异地登录，是否重新登录？" });
        game.Advance(1);
        var top = game.Stage.Single<FlatWorld>().HitTest(System.Numerics.Vector2.Zero);
        Assert.Equal("SmallPopTipsWindow", top?.GetComponentInParents<BaseWindow>()?.Object.Name);
    }

    [Fact]
    public void A_greeting_waits_until_the_friend_rooms_are_closed()
    {
        GameUtils.friendRoomIsOpen = true;
        Queue.Greet(PopWindowType.SignWindow, () => { });
        game.Advance(1);
        Assert.Equal("", Shown);
        GameUtils.friendRoomIsOpen = false;
        // The queue is told that a window has closed, which makes it look again now that the flag
        // is down.
        Queue.OnWindowClosed();
        game.Advance(1);
        Assert.Equal("SignWindow", Shown);
    }

    /// <summary>
    /// No time passes before the first check, so an unregistered type opens within the call itself.
    /// The second stays in the queue until the first is closed.
    /// </summary>
    [Fact]
    public void One_that_nobody_registered_opens_at_once_or_waits_for_the_one_that_shows()
    {
        Queue.StartActivity(PopWindowType.SignWindow);
        Assert.Equal("SignWindow", Shown);
        Queue.StartActivity(PopWindowType.NoticeWindow);
        Assert.Equal("SignWindow", Shown);
        Close("SignWindow", PopWindowType.SignWindow);
        game.Advance(0.2f);
        Assert.Equal("NoticeWindow", Shown);
    }

    [Theory]
    [InlineData(PopWindowType.NewDressWindow, "NewDressWindow", PopWindowType.RechargeWindow, "FirstRechargeWindow")]
    [InlineData(PopWindowType.RechargeWindow, "FirstRechargeWindow", PopWindowType.SignWindow, "SignWindow")]
    [InlineData(PopWindowType.SignWindow, "SignWindow", PopWindowType.RealNameWindow, "RealNameWindow")]
    public void None_opens_over_another(PopWindowType first, string firstKey, PopWindowType second, string secondKey)
    {
        // The recharge type stands for several windows, and this field picks the one that opens.
        // It must be set before the activity starts.
        Queue.currentRechargeType = WindowConst.FirstRechargeWindow;
        Queue.StartActivity(first, 0L, 1L);
        Queue.StartActivity(second, 0L, 1L);
        game.Advance(2);
        Assert.Equal(firstKey, Shown);
        Close(firstKey, first);
        game.Advance(0.5f);
        Assert.Equal(secondKey, Shown);
    }

    /// <summary>
    /// A message with ShowType 1 opens nothing here. The second message leaves ShowType unset and
    /// is shown; after it is confirmed, handling it again opens nothing.
    /// </summary>
    [Fact]
    public void The_servers_text_is_shown_once()
    {
        Queue.pushMsg = new() { ShowType = 1, Str = { "别的" } };
        Queue.HandlePushMessage();
        Assert.Equal("", Shown);
        Queue.pushMsg = new() { Str = { "服务器将在十分钟后维护" } };
        Queue.HandlePushMessage();
        Assert.Equal("服务器将在十分钟后维护", game.Text("SmallPopWindow/tipsText"));
        game.Click("SmallPopWindow/sureBtn");
        Queue.HandlePushMessage();
        Assert.Equal("", Shown);
    }
}
