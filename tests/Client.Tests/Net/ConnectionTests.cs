/*
 * Runs a whole client against an in-memory server and checks what the player sees, and what goes
 * out, when the game socket breaks. Each test gets its own OnlineGame: it signs in, then makes
 * trouble either through game.Road, which stands between client and server and records attempts
 * and messages with their times, or through game.TestControls, which acts on the server. Time
 * passes only when a test calls Advance, Until or a frame of the stage, so the seconds compared
 * are simulated ones. A fault has to be set before the step that meets it, and the App statics
 * have to be used while the game of the test is alive.
 */
namespace Lumora.Client.Tests.Net;

public sealed class ConnectionTests : IDisposable
{
    readonly OnlineGame game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// An absent window reads as an empty string, so one comparison checks both that a window is
    /// there and what it says.
    /// </summary>
    string Toast => game.Find("ToastWindow") == null ? "" : game.Text("ToastWindow/tipsText");
    string Question => game.Find("SmallPopWindow") == null ? "" : game.Text("SmallPopWindow/tipsText");

    [Fact]
    public void The_question_goes_when_the_connection_comes_back_by_itself()
    {
        App.MainController.Init();
        game.SignIn();
        game.GoToHall();
        // Refusing starts before the connection is closed, or the first automatic attempt would
        // succeed and no question would appear.
        game.Road.Refuses = true;
        game.TestControls.Close(GameContext.Uid);
        game.Until(() => Question.Length > 0, "the question");
        game.Road.Refuses = false;
        // The reconnection is started from code and not with the button of the window, because the
        // window has to go without a press.
        App.Socket.Reconnect(true);
        game.Until(() => App.ConnManager.GetIsLogined(GameSocketType.Game), "the new sign-in");
        game.Advance(1);
        Assert.Equal("", Question);
    }

    [Fact]
    public void A_dropped_connection_is_tried_four_times_then_the_player_is_told_and_it_is_tried_on()
    {
        App.MainController.Init();
        game.SignIn();
        game.GoToHall();
        // The attempt made by the sign-in is dropped from the record, so index 0 below is the
        // first attempt after the break.
        game.Road.Tried.Clear();
        game.Road.Refuses = true;
        game.TestControls.Close(GameContext.Uid);
        game.Until(() => Toast.Length > 0, "the word about it", 1);
        Assert.Equal("与服务器断开连接，正在努力连接中...", Toast);
        game.Until(() => Question.Length > 0, "the question");
        // Copied at the moment the question appears: three gaps mean that exactly four attempts
        // came before it.
        float[] tries = [.. game.Road.Tried.Select(tried => tried.Time)];
        Assert.Equal([1, 2, 3], tries.Zip(tries.Skip(1), (a, b) => MathF.Round(b - a)));
        Assert.Equal("连接服务器失败，请重试", Question);
        Assert.Equal("重 试", game.Text("SmallPopWindow/sureText"));
        Assert.Null(game.Find("SmallPopWindow/cancelText"));
        game.Advance(13);
        // Skip(3) begins at the fourth attempt, so the pairs are 4-5, 5-6 and 6-7. Three gaps of 4
        // seconds take 12 of the 13 seconds, which shows that attempts go on behind the open
        // question.
        Assert.Equal([4, 4, 4], game.Road.Tried.Skip(3).Zip(game.Road.Tried.Skip(4), (a, b) => MathF.Round(b.Time - a.Time)));

        // The road still refuses, so a press only takes the question away and brings the toast
        // back; the question must then return.
        game.Click("SmallPopWindow/sureBtn");
        game.Advance(1);
        Assert.Equal(("与服务器断开连接，正在努力连接中...", ""), (Toast, Question));
        game.Until(() => Question.Length > 0, "the question again", 20);

        // Nothing is pressed this time. One of the continuing attempts succeeds, and both windows
        // have to vanish by themselves.
        game.Road.Refuses = false;
        game.Until(() => App.ConnManager.GetIsLogined(GameSocketType.Game), "the new sign-in");
        game.Advance(1);
        Assert.Equal(("", ""), (Toast, Question));
    }

    [Fact]
    public void A_connection_that_never_stands_is_given_up_and_tried_again_with_more_patience()
    {
        game.Road.LeavesWaiting = true;
        // The sign-in is only started, as it cannot finish while no connection comes to stand.
        game.StartSignIn();
        game.Until(() => Question.Length > 0, "the question", 40);
        // Four gaps mean five attempts before the question, one more than when the server refuses
        // outright.
        float[] tries = [.. game.Road.Tried.Select(tried => tried.Time)];
        // The time for an answer and the wait before the next attempt both grow.
        Assert.Equal([3, 5, 7, 9], tries.Zip(tries.Skip(1), (a, b) => MathF.Round(b - a)));
    }

    [Fact]
    public void Unanswered_heart_beats_warn_and_then_make_the_connection_anew()
    {
        // Set before the sign-in, so that even the first heart beat stays unanswered.
        game.TestControls.AnswerTicks(false);
        game.SignIn();
        var opened = game.Road.Tried[0].Time;
        game.Until(() => game.Find("NetToastWindow") != null, "the warning", 60);
        // Times count from the opening of the connection: the warning is due after 30 seconds and
        // the new connection after 50. The 60 given to Until is only a limit for waiting.
        Assert.Equal(30, game.Stage.Clock.Time - opened, 0.5f);
        Assert.Equal("网络不佳，尝试重新连接", game.Text("NetToastWindow/tipsText"));
        game.Until(() => game.Road.Tried.Count == 2, "the new connection", 60);
        Assert.Equal(50, game.Road.Tried[1].Time - opened, 0.5f);
        // Silence is reported in NetToastWindow alone; the toast of a dropped connection must not
        // appear as well.
        Assert.Equal("", Toast);
        game.Until(() => game.Road.SentOn("gate.gate.login").Count() == 2, "the new sign-in", 1);
    }

    /// <summary>The server would take a silent player for lost.</summary>
    [Fact]
    public void A_busy_machine_sends_its_heart_beats_in_time()
    {
        game.SignIn();
        var before = game.Road.SentOn("gate.gate.tick").Count();
        // Each round is 0.25 seconds of frame and 0.75 of stall, so 31 rounds make 31 seconds, of
        // which the frames show only 7.75. Three beats fit one every ten seconds of full time; a
        // timer fed by frame time alone would fall behind.
        for (var second = 0; second < 31; second++)
            game.Stage.Frame(0.25f, stalled: 0.75f);
        Assert.Equal(before + 3, game.Road.SentOn("gate.gate.tick").Count());
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(2, true)] // a later beat is still unanswered
    public void An_answer_clears_its_heart_beat_and_all_earlier_ones(int answered, bool stillWarned)
    {
        game.TestControls.AnswerTicks(false);
        game.SignIn();
        game.Until(() => game.Find("NetToastWindow") != null, "the warning", 60);
        var beats = game.Road.SentOn("gate.gate.tick").Select(sent => sent.What.ReqGateTick.ReqClientTime).ToList();
        // Pins the number of beats sent by the time of the warning, so index 3 is the latest and
        // index 2 leaves exactly one later beat open.
        Assert.Equal(4, beats.Count);
        // The server stays silent, so the answer is handed in directly. A beat is known by the
        // client time it carried.
        App.ConnManager.ResAck(GameSocketType.Game, beats[answered]);
        game.Advance(0.1f);
        Assert.Equal(stillWarned, game.Find("NetToastWindow") != null);
    }

    [Fact]
    public void A_login_that_has_run_out_is_renewed_and_else_asked_for()
    {
        game.SignIn();
        game.GoToHall();
        // Only the server's clock moves eight days on, so it finds the login expired while the
        // client still takes it for good. Closing the connection then makes the client present it
        // again.
        game.TestControls.SetClock(game.Host.System.Now.AddDays(8).ToUnixTimeMilliseconds());
        game.TestControls.Close(GameContext.Uid);
        game.Until(() => game.Road.Received.Any(heard => heard.What.ResCode == 13), "the refusal");
        game.Until(() => App.ConnManager.GetIsLogined(GameSocketType.Game), "the renewed login");
        Assert.Equal("", Question);

        // Now both ways of renewal are shut: the session login is refused, and the full login
        // succeeds but yields a secret the server does not accept. All of it must be in place
        // before the close, and only the player can help then.
        PlayerInfoMgr.Instance.loginData!.socketSecret = "worthless";
        game.TestControls.Fail("login/game-session-login", TableServer.PathFault.Refused);
        game.TestControls.Answer(
            "login/game-login",
            JsonNode.Parse("""{"code":0,"data":{"socketSecret":"worthless","userInfo":{"uid":178360}}}""")
        );
        game.TestControls.Close(GameContext.Uid);
        game.Until(() => Question.Length > 0, "the question");
        Assert.Equal("授权登录已过期，请重新登录", Question);
    }

    [Fact]
    public void A_wanted_reconnection_says_nothing()
    {
        game.SignIn();
        int announced = 0;
        // Added after the sign-in, so only announcements of the reconnection are counted.
        App.MessageCenter.AddListener(SocketConst.SocketStartReconnect, _ => announced++);
        App.Socket.Reconnect(true);
        // The login flag alone could still be that of the old connection; the second attempt shows
        // that a new one was made.
        game.Until(() => game.Road.Tried.Count == 2 && App.ConnManager.GetIsLogined(GameSocketType.Game), "the new sign-in");
        Assert.Equal(0, announced);
    }

    [Fact]
    public void A_reward_is_asked_for_until_it_is_answered_also_after_a_new_sign_in()
    {
        const string route = "stage.player.system_paid2";
        game.SignIn();
        game.GoToHall();
        // Holds back the messages that could settle the request, namely coin updates and anything
        // with a result code, so that the client keeps asking.
        game.Road.Lets = message => message.PushDeskCoinUpdate == null && message.ResCode == 0;
        MahjongSocketCmd.ReqSystemPaid(11, 2);
        game.Advance(30);
        float[] sent = [.. game.Road.SentOn(route).Select(s => s.Time)];
        // Five gaps mean six requests, sent within about 17.5 seconds. Another gap of that pattern
        // would also fit into the 30 seconds, so the list shows that asking pauses after the
        // sixth.
        Assert.Equal([1.5f, 2.5f, 3.5f, 4.5f, 5.5f], sent.Zip(sent.Skip(1), (a, b) => b - a), (a, b) => MathF.Abs(a - b) < 0.6f);

        game.TestControls.Close(GameContext.Uid);
        // The seventh request comes from the new sign-in, and the entry stays in SocketRepeatMgr
        // because it is still unanswered.
        game.Until(() => game.Road.SentOn(route).Count() == 7, "the request after the new sign-in");
        Assert.Equal(1, SocketRepeatMgr.Instance.Count);
        game.TestControls.Push(GameContext.Uid, new PbMessage { PushDeskCoinUpdate = new() { Type = 10 } });
        game.Advance(0.1f);
        Assert.Equal(1, SocketRepeatMgr.Instance.Count);
        // The filter has to open first, since it would drop this result code too. The code settles
        // the request and empties the list.
        game.Road.Lets = _ => true;
        game.TestControls.Push(GameContext.Uid, """{ "ResCode": 5006 }""");
        game.Advance(0.1f);
        Assert.Equal(0, SocketRepeatMgr.Instance.Count);
    }

    [Fact]
    public void A_reward_waits_for_its_own_player()
    {
        const string route = "stage.player.system_paid2";
        game.Road.Lets = message => message.PushDeskCoinUpdate == null && message.ResCode == 0;
        SignIn("the-first-player");
        MahjongSocketCmd.ReqSystemPaid(11, 2);
        SignIn("the-second-player");
        // Still one request: what the first player left open must not go out under the second
        // one's name. It is sent again once the first is back.
        Assert.Single(game.Road.SentOn(route));
        SignIn("the-first-player");
        Assert.Equal(2, game.Road.SentOn(route).Count());

        // Changes the player. The stored session is deleted, since it could otherwise be used to
        // sign in again. The half second at the end is shorter than the 1.5 seconds before a first
        // repeat, so the counts show what the sign-in sends and not the timer.
        void SignIn(string identity)
        {
            GameUtils.Logout(true);
            App.LocalStorage.DeleteKey(LocalStorageKey.SessionKey);
            game.SignIn(identity);
            game.GoToHall();
            game.Advance(0.5f);
        }
    }

    [Fact]
    public void Whoever_is_signed_out_elsewhere_decides_to_come_back_to_the_server_with_the_room()
    {
        game.SignIn();
        game.GoToHall();
        var second = game.Server.Endpoints.Normal[1];
        // Points the client at the first server, so that a later connection to the second can only
        // come from the room named in the kick.
        App.Socket.InitServer(game.Server.Endpoints.Normal[0].Address);
        game.TestControls.Push(
            GameContext.Uid,
            new PbMessage
            {
                PushGateKickUser = new() { KickType = 1, HomeId = 600_000 },
            }
        );
        game.TestControls.Close(GameContext.Uid);
        // Long enough for an ordinary break to bring new attempts; after a kick there must be none
        // until the player agrees.
        game.Advance(3);
        Assert.Equal("您的账号正在异地登录，是否重新登录？", game.Text("SmallPopTipsWindow/tipsText"));
        Assert.Null(game.Find("SmallPopWindow"));
        Assert.Single(game.Road.Tried);
        // A press beside the button must not close this window.
        game.Click(new System.Numerics.Vector2(-600, -300));
        Assert.NotNull(game.Find("SmallPopTipsWindow"));
        game.Click("SmallPopTipsWindow/sureBtn");
        game.Until(() => App.ConnManager.GetIsLogined(GameSocketType.Game), "the new sign-in");
        Assert.Equal(second.Address, game.Road.Tried[^1].What);
        Assert.Equal(600_000, PlatformUtils.GetFriendRoomId());
    }

    [Fact]
    public void After_a_sleep_the_connection_is_made_anew_at_once()
    {
        game.SignIn();
        game.Advance(11);
        // The system clock leaps while the game sees only a few seconds of frames, as happens when
        // a machine sleeps. Two attempts in total mean that one new connection was enough.
        game.Host.System.Now += TimeSpan.FromHours(8);
        game.Advance(2);
        Assert.Equal(2, game.Road.Tried.Count);
        Assert.True(App.ConnManager.GetIsLogined(GameSocketType.Game));
    }

    /// <summary>
    /// Short delays are raised to 50 and long ones held at 5000. 420 passes unchanged, while 749
    /// and 750 lie on either side of the middle between 500 and 1000.
    /// </summary>
    [Theory]
    [InlineData(30, 50)]
    [InlineData(420, 420)]
    [InlineData(749, 500)]
    [InlineData(750, 1000)]
    [InlineData(7200, 5000)]
    public void The_delay_shown_is_rounded(int milliseconds, long shown)
    {
        game.SignIn();
        // A real answer would report a delay of its own, so the server is kept silent and ResAck
        // is called by hand.
        game.TestControls.AnswerTicks(false);
        game.Advance(1);
        long delay = 0;
        App.MessageCenter.AddListener(SocketMsg.SocketNetDelay, body => delay = (long)body!);
        App.ConnManager.SendHeartBeat(GameSocketType.Game);
        // Read before the clock moves, so it equals the time in the beat just sent; the delay is
        // then exactly the milliseconds added below.
        var sent = GameUtils.GetTimestamp();
        game.Host.System.Now += TimeSpan.FromMilliseconds(milliseconds);
        App.ConnManager.ResAck(GameSocketType.Game, sent);
        Assert.Equal(shown, delay);
    }
}
