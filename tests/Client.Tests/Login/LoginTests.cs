/*
 * Takes the login from the first click to the lobby: new and returning players, two servers, older
 * data, failures, bans, notices, updates and the choice between two accounts. A test signs in with
 * TickAndClick and UntilHall, then often calls Again, which disposes the game and starts another
 * on the same data folder. Faults and answers for that second start are set in its callback, since
 * a stored session signs in without a click. The requested paths show which way the login went;
 * the last test searches log and files for secrets.
 */
using Lumora.TableServer;

namespace Lumora.Client.Tests.Login;

public sealed class LoginTests : IDisposable
{
    /// <summary>
    /// Both paths lie in the same small window that the game uses for its questions, so waiting for
    /// the text also waits for the window.
    /// </summary>
    const string Question = "SmallPopWindow/tipsText",
        Yes = "SmallPopWindow/sureBtn";

    readonly FreshStart start = new();
    /// <summary>
    /// Read from start each time, because Again replaces the game. Values needed from the earlier
    /// one must be taken before that call.
    /// </summary>
    OnlineGame Game => start.Game;

    public void Dispose() => start.Dispose();

    [Fact]
    public void A_new_player_needs_a_tick_and_a_click_and_a_returning_one_nothing()
    {
        start.TickAndClick();
        start.UntilHall();
        Assert.Equal(
            [
                "vmr/config/app-update-config",
                "vmr/config/launch-config",
                "server/ios-info",
                "wechat/check-wechat-accounts2",
                "login/game-login",
            ],
            start.Paths.Take(5)
        );
        // The trailing & keeps a longer number that merely begins with 22 from matching.
        Assert.Contains("_t=22&", Game.Road.Asked.First(asked => asked.What.Contains("game-login")).What);

        var uid = GameContext.Uid;
        start.Again();
        start.UntilHall();
        Assert.InRange(Game.Played, 0, 1); // seconds of the game's clock, which no busy machine slows
        Assert.Equal(uid, GameContext.Uid);
        Assert.Contains("login/game-session-login", start.Paths);
        Assert.DoesNotContain("login/game-login", start.Paths);
    }

    [Fact]
    public void Another_server_learns_nothing_that_signs_the_player_in_at_home()
    {
        start.TickAndClick();
        start.UntilHall();
        var home = GameContext.Uid;
        var store = Game.Stage.Single<ProtectedStore>();
        // Taken before the restart, as the store belongs to the running game. The fixed count
        // keeps the check further down from passing on an empty list.
        var secrets = store.Names.Select(store.Get).ToList();
        Assert.Equal(4, secrets.Count); // two identities, device and session

        start.Again(isRemote: true);
        start.UntilHall();
        var away = GameContext.Uid;
        Assert.NotEqual(home, away);
        // Escaped in the same way as a value in a query, or a secret with special characters would
        // be missed.
        Assert.All(secrets, secret => Assert.DoesNotContain(Game.Road.Asked, asked => asked.What.Contains(Uri.EscapeDataString(secret))));

        // On both servers he comes back to his account by the session that he had there.
        foreach (var isRemote in new[] { false, true })
        {
            start.Again(isRemote: isRemote);
            start.UntilHall();
            Assert.Equal(isRemote ? away : home, GameContext.Uid);
            // The right number alone would not prove it; without a game-login request the account
            // can only have come from the stored session.
            Assert.DoesNotContain("login/game-login", start.Paths);
        }
    }

    [Fact]
    public void Players_of_two_servers_with_the_same_number_keep_their_settings_apart()
    {
        start.TickAndClick();
        start.UntilHall();
        // Writes the key in the older form, which has the player's number but no server. At home
        // it is still found; for a remote server it must not be.
        App.LocalStorage.SetString($"{GameContext.Uid}===tip", "stored by an older version");
        Assert.Equal("stored by an older version", GameUtils.GetPlayerLocalStorage("tip"));

        Game.Stage.Single<ClientSettings>().IsRemote = true;
        Assert.Equal("", GameUtils.GetPlayerLocalStorage("tip"));
        GameUtils.SetPlayerLocalStorage("tip", "away");
        // Back at home the old value is unchanged, so what was stored as away went to a key of its
        // own.
        Game.Stage.Single<ClientSettings>().IsRemote = false;
        Assert.Equal("stored by an older version", GameUtils.GetPlayerLocalStorage("tip"));
    }

    /// <summary>An older version sent the same identity to every server.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_account_of_an_older_version_is_kept_and_its_identity_signs_in_no_longer(bool isRemote)
    {
        const string Identity = "0123456789abcdef0123456789abcdef";
        long known = 0;
        start.Again(
            game =>
            {
                // Runs before the login screen opens: the old identity must be in the store, and
                // its account on the server, when the client first looks for them.
                game.Stage.Single<ProtectedStore>().Set("host.identity", Identity);
                known = game.Server.Accounts.Enter("channel:" + Identity, out _).Uid;
            },
            isRemote
        );
        start.TickAndClick();
        start.UntilHall();
        Assert.Equal(known, GameContext.Uid);
        // 0 means that no account belongs to the old identity any more. The equal number above
        // shows that the account itself lives on under another one.
        Assert.Equal(0, Game.Server.Accounts.OwnerOf("channel:" + Identity));
    }

    [Fact]
    public void A_player_comes_back_with_any_balance()
    {
        // More than a 32-bit integer can hold, signed or unsigned, so a balance cut short anywhere
        // on the way shows up.
        const long many = 5_000_000_000;
        start.TickAndClick();
        start.UntilHall();
        foreach (var currency in Enum.GetValues<Currency>())
            Game.TestControls.SetBalance(GameContext.Uid, currency, many);
        Game.Advance(0.5f);
        // After the restart the wallet has to be filled from the server's answers again.
        start.Again();
        start.UntilHall();
        var wallet = Wallet.Current;
        Assert.Equal((many, many, many, many), (wallet.Coins, wallet.Beans, wallet.Diamonds, wallet.Tickets));
    }

    [Fact]
    public void Nobody_gets_in_without_consent()
    {
        Game.Until(() => Game.Find("OfficialWeixinLogin") != null);
        Game.Click("OfficialWeixinLogin");
        Game.Advance(0.5f);
        Assert.Equal("请勾选同意下方的用户协议和隐私政策", Game.Text("ToastWindow/tipsText"));
        // The toast alone could appear beside a running login, so the missing request proves that
        // the click stopped there.
        Assert.DoesNotContain("server/ios-info", start.Paths);
    }

    [Fact]
    public void A_stored_guest_signs_in_by_the_stored_code()
    {
        // Stored before the restart, so the next start finds a guest and signs him in without a
        // tick or click.
        App.LocalStorage.SetString(LocalStorageKey.GuestCode, "guest-of-this-machine");
        start.Again();
        start.UntilHall();
        Assert.Contains("code=guest-of-this-machine&tto=2", Game.Road.Asked.Single(asked => asked.What.Contains("check-wechat")).What);
    }

    // ---- every failure is reported and can be retried ----

    [Theory]
    [InlineData("server/ios-info", "连接服务器失败，请重试")]
    [InlineData("wechat/check-wechat-accounts2", "连接服务器失败，请稍后再试")]
    [InlineData("login/game-login", "连接服务器失败，请稍后再试")]
    public void The_fifth_failure_asks_the_player(string path, string question)
    {
        // Both kinds of failure must end alike: a broken answer and none at all. The second round
        // needs a new player again, hence the clean-up at the end of the loop.
        foreach (var fault in new[] { PathFault.Broken, PathFault.Silent })
        {
            Game.TestControls.Fail(path, fault);
            start.TickAndClick();
            Game.Until(() => Game.Find(Question) != null, "the question", 60);
            Assert.Equal(question, Game.Text(Question));
            // The paths belong to the current game, so the count starts at zero in both rounds.
            // Exactly five attempts are made before the player is asked.
            Assert.Equal(5, start.Paths.Count(asked => asked == path));
            // Lifted before the answer is clicked, or the retry would fail as well.
            Game.TestControls.Fail(path, PathFault.None);
            Game.Click(Yes);
            // A failure at server/ios-info goes on by itself after the answer; the later two steps
            // lead back to the login button.
            if (path != "server/ios-info")
                start.ClickAgain();
            start.UntilHall();
            // Cleared before the restart, so that the next game finds neither session nor consent
            // and TickAndClick works again.
            App.LocalStorage.DeleteAll();
            start.Again();
        }
    }

    /// <summary>
    /// The first answer brings its own message, which is shown as it is. The second has only a
    /// code, for which the client supplies the text.
    /// </summary>
    [Theory]
    [InlineData("""{"code":1201,"msg":"新账号太多，请稍后再试"}""", "新账号太多，请稍后再试")]
    [InlineData("""{"code":13}""", "授权登录已过期，请重新登录")]
    public void A_refused_login_says_why(string answer, string reason)
    {
        Game.TestControls.Answer("login/game-login", JsonNode.Parse(answer));
        start.TickAndClick();
        Game.Until(() => Game.Find(Question) != null, "the reason");
        Assert.Equal(reason, Game.Text(Question));
    }

    [Fact]
    public void A_login_that_cannot_be_stored_says_so()
    {
        Game.TestControls.Pull(new JsonObject { ["lever"] = "disk", ["full"] = true });
        start.TickAndClick();
        Game.Until(() => Game.Find(Question) != null, "the reason");
        Assert.Equal("游戏数据无法保存，请清理磁盘空间后继续", Game.Text(Question));
        Game.ServerNotes.Clear();
    }

    [Theory]
    [InlineData(false, "游戏数据无法保存，请清理磁盘空间后继续")]
    [InlineData(true, "服务器暂时无法保存数据，请稍后再试")]
    public void A_press_that_cannot_be_stored_says_whose_disk_is_full(bool isRemote, string reason)
    {
        start.TickAndClick();
        start.UntilHall();
        Game.Advance(1);
        // Switched only after the login, on the same server. The failure is thus identical in both
        // cases, and this flag alone decides whose disk the message names.
        Game.Stage.Single<ClientSettings>().IsRemote = isRemote;
        Game.TestControls.Pull(new JsonObject { ["lever"] = "disk", ["full"] = true });
        App.Http.Send("award", "vmr/app/update-award", new() { ["version"] = "3.3.5" }, true, HttpPriority.Click);
        Game.Advance(0.5f);
        Assert.Equal(reason, Game.Text("ToastWindow/tipsText"));
        Game.ServerNotes.Clear();
    }

    [Fact]
    public void A_session_that_nobody_answers_ends_in_the_question_too()
    {
        start.TickAndClick();
        start.UntilHall();
        // The player has a session by now, so the fault must be in place before the second start
        // uses it.
        start.Again(game => game.TestControls.Fail("login/game-session-login", PathFault.Silent));
        Game.Until(() => Game.Find(Question) != null, "the question", 60);
        Game.Click(Yes);
        Game.Until(() => Game.Find("OfficialWeixinLogin") != null, "the login button");
    }

    [Fact]
    public void A_barred_player_is_told_until_when_and_may_use_another_account()
    {
        Game.TestControls.Answer(
            "login/game-login",
            JsonNode.Parse("""{"code":221,"data":{"blackUserInfo":{"status":1,"days":3,"startTime":1767585600}}}""")
        );
        start.TickAndClick();
        Game.Until(() => Game.Find(Question) != null, "the notice");
        // The end is the start time plus three days. Only the year is compared, which is the same
        // in every time zone.
        Assert.Contains("禁止登录游戏，该处罚将于2026", Game.Text(Question));
        Game.Click(Yes);
        Game.Until(() => Game.Find("OfficialWeixinLogin") != null, "the login button");
    }

    [Fact]
    public void Maintenance_ends_the_game_and_a_notice_is_read_in_the_lobby()
    {
        // The part before the & is the text of the notice, the part after it the signature.
        Game.TestControls.SetNotice("中秋活动开始啦&翠岭运营团队");
        start.TickAndClick();
        Game.Until(() => Game.Find("SvrBoardWindow") != null, "the notice");
        Assert.Equal(SceneConst.Hall, App.SceneController.GetCurSceneKey());
        Assert.Equal(
            ("中秋活动开始啦", "翠岭运营团队"),
            (Game.Text("SvrBoardWindow/labelContent"), Game.Text("SvrBoardWindow/labelStamp"))
        );

        start.Again(game => game.TestControls.SetNotice("今晚停服维护", maintenance: true));
        Game.Until(() => Game.Find("SvrBoardWindow") != null, "the notice");
        // The maintenance notice comes before the session is used, and closing it quits the game,
        // unlike the notice in the lobby.
        Assert.DoesNotContain("login/game-session-login", start.Paths);
        Game.Click("SvrBoardWindow/closeBtn");
        Assert.True(Game.Host.System.HasQuit);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_newer_version_is_offered(int forced, bool canWait)
    {
        AgainWithOffer(forced, "3.3.6", "https://example.com/game");
        Game.Until(() => Game.Find("AndroidUpdateWindow") != null, "the offer");
        Assert.Equal(canWait, Game.Find("AndroidUpdateWindow/CancelBtn") != null);
        // The award text has three entries, 10001:5000, x and 10002:10. The middle one cannot be
        // read and is dropped, so two awards remain and index 2 is empty.
        Assert.Equal("5000", Game.Text("AndroidUpdateWindow/Awards[0]/num"));
        Assert.Null(Game.Find("AndroidUpdateWindow/Awards[2]"));
        // The offer waits for its answer, although the player could sign in without a click.
        Game.Advance(5);
        Assert.DoesNotContain("server/ios-info", start.Paths);
        Game.Click("AndroidUpdateWindow/UpdateBtn");
        Assert.Equal(["https://example.com/game"], Game.Host.System.OpenedUrls);
        // An offer that can wait closes after the click and the login goes on. A forced one must
        // still be there five seconds later.
        if (canWait)
            start.UntilHall();
        else
            Game.Advance(5);
        Assert.Equal(canWait, Game.Find("AndroidUpdateWindow") == null);
    }

    [Fact]
    public void An_address_that_is_no_page_for_the_browser_is_shown_to_be_copied()
    {
        // The only difference from the address that opens in the browser is http instead of https.
        AgainWithOffer(1, "3.3.6", "http://example.com/game");
        Game.Until(() => Game.Find("AndroidUpdateWindow") != null, "the offer");
        Game.Click("AndroidUpdateWindow/UpdateBtn");
        Game.Until(() => Game.Find("HostQuestion") != null, "the address");
        Assert.Equal("http://example.com/game", Game.Text("HostQuestion/detail"));
        // Without the pause this click would count as one with the click before it.
        Game.Advance(0.5f);
        Game.Click("HostQuestion/hostYes");
        Assert.Equal("http://example.com/game", Game.Host.System.Clipboard);
        Assert.Empty(Game.Host.System.OpenedUrls);
        Assert.NotNull(Game.Find("AndroidUpdateWindow"));
    }

    [Fact]
    public void What_is_no_version_is_ignored_and_logged()
    {
        AgainWithOffer(1, "v4", "https://example.com/game");
        // The offer is marked as forced, yet the lobby is reached without any window, because its
        // version cannot be read.
        start.UntilHall();
        Game.Until(() => App.NoticeManager.versionInfo is { init: true }, "the lobby's check");
        Assert.False(App.NoticeManager.versionInfo!.canUpdate);
        Assert.Contains(Game.Warnings, line => line.Contains("\"v4\""));
        // A version that cannot be read compares as equal, so it is never newer.
        Assert.Equal(0, GameUtils.CompareVersion("3.3.5", "v4"));
    }

    /// <summary>A player who comes back finds a newer version of the game.</summary>
    void AgainWithOffer(int forced, string version, string address)
    {
        start.TickAndClick();
        start.UntilHall();
        // The player signs in first, so a session is stored and only the offer can hold him up.
        // The answer is set in the callback because the update check is the first request of a
        // start.
        start.Again(game =>
            game.TestControls.Answer(
                "vmr/config/app-update-config",
                new JsonObject
                {
                    ["code"] = 0,
                    ["data"] = new JsonObject
                    {
                        ["updateType"] = 1,
                        ["updatePoly"] = forced,
                        ["version"] = version,
                        ["targetUrl"] = address,
                        ["updateAward"] = "10001:5000,x,10002:10",
                        ["updateContent"] = "新版本",
                    },
                }
            )
        );
    }

    [Fact]
    public void Of_two_accounts_the_player_keeps_one()
    {
        Game.TestControls.Answer(
            "wechat/check-wechat-accounts2",
            JsonNode.Parse(
                """
                {"code":0,"data":{"sel":1,"ret":[{"userid":1,"nickname":"甲","coin":"1","createtime":"2025-01-02 0","avtarUrl":"","identifier":"first"},
                {"userid":2,"nickname":"乙","coin":"2","createtime":"2025-01-02 0","avtarUrl":"","identifier":"second"}]}}
                """
            )
        );
        start.TickAndClick();
        Game.Until(() => Game.Find("BindAccountWindow") != null, "the choice");
        // Without the choice no login may be sent, or the server would sign in an account that the
        // player has not picked.
        Assert.DoesNotContain("login/game-login", start.Paths);
        Game.Click("BindAccountWindow/renders[0]/chooseBtn");
        Game.Click(Yes);
        start.UntilHall();
        // The first row was chosen, so its identifier, first, must be the one that is sent.
        Assert.Contains("identifier=first&tto=4&sel=1", Game.Road.Asked.Single(asked => asked.What.Contains("bind-wechat")).What);
    }

    // ---- secrets ----

    [Fact]
    public void No_secret_stands_in_the_log_or_in_a_readable_file()
    {
        // Switched on before the login, so that the whole login runs in debug mode.
        GlobalConst.IsDebug = true;
        start.TickAndClick();
        start.UntilHall();
        Game.Advance(3);
        var login = PlayerInfoMgr.Instance.loginData;
        var device = PlatformUtils.GetGuestId();
        // The identity is the first 32 characters of clientData in the request; it is read from
        // the traffic as the server receives it.
        var identity = Game.Road.Asked.First(asked => asked.What.Contains("clientData=")).What.Split("clientData=")[1][..32];
        string[] secrets =
        [
            device,
            identity,
            login.session,
            login.socketSecret,
            login.gameSession,
            App.LocalStorage.GetString(LocalStorageKey.SessionKey),
        ];
        // An empty text is contained in every line and a very short one in many, so such a value
        // would make the search meaningless.
        Assert.All(secrets, secret => Assert.True(secret.Length >= 16, $"too short to search for: {secret}"));
        // Copied before the restart replaces the game whose log is searched.
        var lines = Game.Lines.ToList();
        var posted = Game.TestControls.Events;
        // An empty list would let the search below pass without having looked at anything.
        Assert.NotEmpty(posted);
        start.Again(); // everything is on the disk

        // Files are searched byte by byte for the secret in UTF-8, so one inside a binary file is
        // found too. The failure message names the file and not the secret.
        foreach (var secret in secrets)
        {
            Assert.DoesNotContain(lines, line => line.Contains(secret));
            Assert.DoesNotContain(posted, batch => batch.Contains(secret));
            // The server's folder counts as another machine.
            foreach (
                var file in Directory.EnumerateFiles(start.Data, "*", SearchOption.AllDirectories).Where(file => !file.Contains("server"))
            )
                Assert.False(
                    File.ReadAllBytes(file).AsSpan().IndexOf(System.Text.Encoding.UTF8.GetBytes(secret)) >= 0,
                    $"{Path.GetFileName(file)} holds a secret"
                );
        }
    }
}
