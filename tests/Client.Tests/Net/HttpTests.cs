/*
 * Checks how web requests are written, queued, repeated and given up, and how a stored session is
 * used to sign in. The tests call MahjongHttpCmd or App.Http and then read game.Road.Asked, which
 * holds the address and time of each request. Requests go out one after another, so many tests
 * first send one that occupies the line and then look at the order of those behind it. The
 * constructor gathers the names of failed requests in a list, which works because xUnit builds a
 * new instance for each test.
 */
namespace Lumora.Client.Tests.Net;

public sealed class HttpTests : IDisposable
{
    readonly OnlineGame game = new();
    readonly List<string> failed = [];

    public HttpTests() => App.MessageCenter.AddListener(HttpMsg.HttpError, body => failed.Add((string)body!));

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Cuts off the query and the common start of the address, leaving for example
    /// login/get-relief-count.
    /// </summary>
    IEnumerable<string> Paths => game.Road.Asked.Select(asked => asked.What.Split('?')[0]["http://memory:1/server1/".Length..]);

    /// <summary>
    /// Makes a signed-in player without any traffic, so the first recorded request is the one under
    /// test.
    /// </summary>
    void BePlayer(int uid)
    {
        (GameContext.loginSuccess, GameContext.Uid) = (true, uid);
        PlayerInfoMgr.Instance.loginData = new() { session = "abc" };
    }

    [Fact]
    public void Requests_carry_the_player_and_their_values_escaped()
    {
        BePlayer(7);
        MahjongHttpCmd.GetReliefInfo();
        Assert.Equal("http://memory:1/server1/login/get-relief-count?&uid=7&session=abc&game_platform=1", game.Road.Asked[0].What);
        // Lets the first request finish, as the second would otherwise wait in the queue.
        game.Advance(0.1f);
        MahjongHttpCmd.CarnivalGetUserInfo([11, 22]);
        Assert.Equal(
            "http://memory:1/server1/vmr/quick-users-info/get?&uids=[11,22]&IgnoreEscapeLongDataString=True&uid=7&session=abc&game_platform=1",
            game.Road.Asked[1].What
        );
        // Null keeps its key with an empty value, while an empty key is left out. Numbers are
        // written in full and without an exponent: -0.00005 and 2000000000.
        Assert.Equal(
            "&a=a%20b%26c&b=&c=1.5&d=True&e=-0.00005&f=2000000000",
            HttpManager.SerializeSimpleForm(
                new()
                {
                    ["a"] = "a b&c",
                    ["b"] = null,
                    ["c"] = 1.5f,
                    [""] = 1,
                    ["d"] = true,
                    ["e"] = -0.00005f,
                    ["f"] = 2e9f,
                }
            )
        );
        // The sign takes two chars in C# and four bytes in UTF-8. A long text escaped in pieces
        // would be spoiled if a cut fell between the two chars.
        Assert.Equal(
            string.Concat(Enumerable.Repeat("%F0%9F%80%84", 40000)),
            HttpManager.EscapeLongDataString(string.Concat(Enumerable.Repeat("🀄", 40000)))
        );
    }

    [Fact]
    public void A_slow_server_is_given_up_and_its_late_answer_is_nobodys()
    {
        var answers = 0;
        App.MessageCenter.AddListener(HttpMsg.GetReliefInfo, _ => answers++);
        game.TestControls.Delay("login/get-relief-count", 8000);
        MahjongHttpCmd.GetReliefInfo();
        MahjongHttpCmd.GetFreeGoldInfo();
        game.Until(() => game.Find("ToastWindow") != null, "the word about it");
        Assert.Equal("当前网络不佳", game.Text("ToastWindow/tipsText"));
        // The second request had to wait for the first, so the distance between them is the time
        // after which a request is given up.
        Assert.Equal(5, game.Road.Asked[1].Time - game.Road.Asked[0].Time, 0.2f);
        Assert.Equal(["login/get-relief-count", "vmr/relief/info"], Paths);
        // Passes the eighth second, when the late answer arrives; it must neither reach the
        // listener nor count as another failure.
        game.Advance(10);
        Assert.Equal(0, answers);
        Assert.Equal([HttpMsg.GetReliefInfo], failed);
    }

    [Fact]
    public void A_reward_is_asked_for_twelve_times()
    {
        game.TestControls.Fail("vmr/game/video-reward", TableServer.PathFault.Silent);
        MahjongHttpCmd.GetVideoReward();
        // Twelve requests five seconds apart span 55 seconds, so a thirteenth would have shown
        // within the 90.
        game.Advance(90);
        Assert.Equal(12, game.Road.Asked.Count);
        Assert.All(game.Road.Asked.Zip(game.Road.Asked.Skip(1)), pair => Assert.Equal(5, pair.Second.Time - pair.First.Time, 0.2f));
    }

    [Fact]
    public void A_broken_server_is_not_asked_again()
    {
        game.TestControls.Fail("vmr/game/video-reward", TableServer.PathFault.Broken);
        MahjongHttpCmd.GetVideoReward();
        game.Advance(20);
        Assert.Single(game.Road.Asked);
        // An error from the server is final at once, whereas silence, as in the test above, is met
        // with repeats.
        Assert.Equal([HttpMsg.VIDEO_AWARD], failed);
    }

    /// <summary>
    /// Without priority the last request asked for stays last, at place 4. With it, it overtakes
    /// all that wait and comes right after the one under way.
    /// </summary>
    [Theory]
    [InlineData(false, 4)]
    [InlineData(true, 1)]
    public void After_the_first_login_the_urgent_go_first(bool signedIn, int place)
    {
        App.Http.usePriority = signedIn;
        MahjongHttpCmd.GetReliefInfo(); // under way at once
        MahjongHttpCmd.GetFreeGoldInfo();
        MahjongHttpCmd.GetRealNameInfo();
        MahjongHttpCmd.GetLaunchConfig();
        MahjongHttpCmd.GetShareBaseUrl();
        game.Advance(1);
        Assert.Equal(place, Paths.ToList().IndexOf("server/share-domain"));
    }

    [Fact]
    public void A_request_that_waits_is_sent_once_and_after_what_it_may_tell_about()
    {
        // Keeps the line busy for half a second, so the four requests below meet in the queue.
        game.TestControls.Delay("vmr/config/launch-config", 500);
        MahjongHttpCmd.GetLaunchConfig(); // under way at once
        var told = new List<string>();
        Action<string> one = _ => told.Add("one"),
            other = _ => told.Add("other");
        Ask("a", one);
        Ask("b", null);
        Ask("a", other);
        Ask("a", one);
        game.Advance(1);
        // Repeating "a" moves it behind "b" instead of sending it twice, so its answer can tell of
        // what "b" changed.
        Assert.Equal(["&of=b", "&of=a"], game.Road.Asked.Skip(1).Select(asked => asked.What.Split('?')[1]));
        // The callbacks are merged in the same way: "one" was given twice, runs once, and has
        // moved behind "other".
        Assert.Equal(["other", "one"], told);

        void Ask(string of, Action<string>? finished) =>
            App.Http.Send("Test", "vmr/test", new() { ["of"] = of }, false, onFinished: finished);
    }

    /// <summary>So do the requests to which its answer leads.</summary>
    [Fact]
    public void What_the_player_presses_goes_first_and_a_failure_is_told()
    {
        App.Http.usePriority = true;
        // Sends a further request from within the answer, to show that it inherits the rank of the
        // press.
        App.MessageCenter.AddListener(HttpMsg.LaunchConfig, _ => MahjongHttpCmd.GetFreeGoldInfo());
        // Four seconds is less than the limit of five, so this request still holds the line when
        // the button is pressed, and then succeeds.
        game.TestControls.Delay("login/get-relief-count", 4000);
        game.TestControls.Fail("vmr/relief/info", TableServer.PathFault.Broken);
        MahjongHttpCmd.GetReliefInfo(); // under way at once
        MahjongHttpCmd.GetRealNameInfo();
        SmallPopWindow.ShowNotice("?", "!", MahjongHttpCmd.GetLaunchConfig);
        game.Advance(1);
        game.Click("sureBtn");
        game.Until(() => game.Find("ToastWindow") != null, "the word about it");
        Assert.Equal("当前网络不佳", game.Text("ToastWindow/tipsText"));
        game.Advance(1);
        // The request of the press and the one that follows from it both pass the real-name check,
        // which was queued before them.
        Assert.Equal(["login/get-relief-count", "vmr/config/launch-config", "vmr/relief/info", "vmr/user-id-card/check"], Paths);
    }

    /// <summary>
    /// A session with 1900 seconds left is used, one with 1700 is not, so the limit lies between
    /// them. A share of 0 keeps the client from using the stored session at all.
    /// </summary>
    [Theory]
    [InlineData(1900, 10, "login/game-session-login")]
    [InlineData(1700, 10, "login/game-login")]
    [InlineData(1900, 0, "login/game-login")]
    public void A_stored_session_signs_in_while_it_lasts(int seconds, int share, string path)
    {
        // The third part is the end of the session in seconds, hence the division of the
        // timestamp, which is in milliseconds.
        var session = $"178360|x|{GameUtils.GetTimestamp() / 1000 + seconds}|x";
        App.LocalStorage.SetString(LocalStorageKey.SessionKey, session);
        App.LocalStorage.SetInt(LocalStorageKey.SessionGrayScaleKey, share);
        MahjongHttpCmd.login(new() { type = LoginRequestType.Doz, code = "0123456789abcdef" });
        Assert.Equal(path, Paths.First());
        // The session travels as the code, with its bars escaped, and only when the session login
        // is chosen.
        Assert.Equal(path.Contains("session"), game.Road.Asked[0].What.Contains("code=" + Uri.EscapeDataString(session)));
    }

    [Fact]
    public void A_session_that_the_server_refuses_gives_way_to_a_login()
    {
        // Lasts long enough for the client to try it, but the server never issued it and refuses.
        App.LocalStorage.SetString(LocalStorageKey.SessionKey, $"178360|x|{GameUtils.GetTimestamp() / 1000 + 9000}|x");
        App.LocalStorage.SetInt(LocalStorageKey.SessionGrayScaleKey, 10);
        game.SignIn();
        Assert.Equal(["login/game-session-login", "login/game-login"], Paths.Take(2));
        // The login must also replace the refused session with one for this player, or the next
        // start would fail on it again.
        Assert.StartsWith(GameContext.Uid + "|", App.LocalStorage.GetString(LocalStorageKey.SessionKey));
    }
}
