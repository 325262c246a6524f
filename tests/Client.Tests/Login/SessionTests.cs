/*
 * Feeds login answers, stored settings and identity numbers straight into the client's session
 * code and checks what it makes of them. No server takes part: SignIn wraps a piece of JSON as a
 * login answer, converts it as a real one and writes it into the shared loginData. What a test
 * sets there or in GameContext is read back through GameUtils, PlayerInfoMgr and the windows. The
 * answers are often incomplete or malformed on purpose, since the fallback is what counts.
 */
namespace Lumora.Client.Tests.Login;

public sealed class SessionTests : IDisposable
{
    readonly Game game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// A type is open when the last digit of the id is below its number: with 3, an id ending in 2
    /// gets in and one ending in 3 does not; 10 admits all digits and 0 none. A type that the list
    /// leaves out is open, and so is each type when the list cannot be read.
    /// </summary>
    [Theory]
    [InlineData("[[35,10],[36,0]]", 178359, true, false)]
    [InlineData("[[35,3]]", 178352, true, true)]
    [InlineData("[[35,3]]", 178353, false, true)]
    [InlineData("[[35,0],[35,3]]", 178359, true, true)] // twice the same type: the whole list counts for nothing
    [InlineData("[[35", 178359, true, true)]
    public void Game_types_open_by_the_last_digit_of_the_id(string types, int uid, bool open35, bool open36)
    {
        var login = SignIn(uid, $$"""{"fc":{"newGameTypes":"{{types}}","hongZhongXueliu":10,"hongZhongXueliuBXP":10} }""");
        Assert.Equal((open35, open36), (GameUtils.IsAvailableGameType((GameType)35), GameUtils.IsAvailableGameType((GameType)36)));
        Assert.NotNull(login);
    }

    /// <summary>
    /// The first row of cards that is playable as a whole is shown, so one bad card discards its
    /// row and not just itself. In the last case 888 rules out the first row and leaves "2".
    /// </summary>
    [Theory]
    [InlineData("[[1,30,2],[1,2,3]]", "1,2,3")] // 30 stands first or not at all
    [InlineData("[[30,1,2],[1,2]]", "30,1,2")]
    [InlineData("[[1,888],[2]]", "2")]
    public void The_halls_cards_fall_back_when_one_cannot_be_played(string cards, string shown) =>
        Assert.Equal(shown, string.Join(',', SignIn(178359, $$"""{"fc":{"newHallCards2":"{{cards}}"} }""").fc.hallCards!));

    [Fact]
    public void A_login_answer_fills_the_session_and_what_it_leaves_out_stays_sound()
    {
        var login = SignIn(
            1234,
            """
            {"userInfo":{"uid":1234,"coin":"98765432101","zshi":7,"nickname":"阿梅","dress":"{\"av\":100003}"},"sw":{"newLobby":5},"fc":{"whiteList":"[123,456]"},
             "lastGame":16,"lastSubGame":1600001,"scoreInfo":[{"category":1,"updateTime":"10"},{"category":1,"updateTime":"11"},{"category":2,"updateTime":"x"}]}
            """
        );
        Assert.Equal(
            (98765432101, 7L, "阿梅", 100003),
            (login.userInfo.coin, login.userInfo.Zuanshis, login.userInfo.nickname, login.userInfo.av)
        );
        Assert.True(login.UseNewHall);
        Assert.Equal(0, login.sw.shareOpen); // the answer's switches hold, also those it did not name
        Assert.Equal(16, login.lastGame);
        // Category 1 comes twice and its first time, 10, is kept; category 2 is dropped because
        // "x" is no number.
        Assert.Equal([KeyValuePair.Create(1, 10L)], login.goldSort);
        Assert.True(GameUtils.IsTestMode(GameUtils.TestModeType.Percent, [0], true, 456));

        // Both the object and the JSON name nothing but the uid, so nickname and coins of the
        // first answer have to stay.
        login.setData(new() { userInfo = new() { uid = 1234 } }, JsonNode.Parse("""{"data":{"userInfo":{"uid":1234}}}""")!);
        Assert.Equal(("阿梅", 98765432101), (login.userInfo.nickname, login.userInfo.coin));
    }

    /// <summary>
    /// The share of 0 admits nobody, so 456 can get in through the list alone.
    /// </summary>
    [Theory]
    [InlineData("\"[456]\"", true)]
    [InlineData("[456]", false)]
    [InlineData("\"456\"", false)]
    public void The_white_list_counts_only_as_a_string_that_holds_an_array(string list, bool admitted)
    {
        SignIn(1234, $$"""{"fc":{"whiteList":{{list}} } }""");
        Assert.Equal(admitted, GameUtils.IsTestMode(GameUtils.TestModeType.Percent, [0], true, 456));
    }

    /// <summary>
    /// The lower bound itself still admits: 1000 coins pass a least of 1000 and 999 do not. With a
    /// most of 0 there is no ceiling, and with a least of 0 even -5 coins pass.
    /// </summary>
    [Theory]
    [InlineData(0, 0, -5, HallEnterResult.Success)]
    [InlineData(0, 1000, -5, HallEnterResult.Success)]
    [InlineData(0, 1000, 1001, HallEnterResult.CoinWrong)]
    [InlineData(1000, 0, 1000, HallEnterResult.Success)]
    [InlineData(1000, 0, 999, HallEnterResult.CoinWrong)]
    public void An_entry_bound_of_zero_is_no_bound(long least, long most, long coins, HallEnterResult result)
    {
        Wallet.Current.Set(RewardType.Coin, coins);
        var room = new BeanHomeDetail
        {
            category = 1,
            openEndTime = 24,
            minEnterCoin = least,
            maxEnterCoin = most,
        };
        Assert.Equal(result, PlayerInfoMgr.Instance.IsCanEnter(room));
    }

    [Fact]
    public void The_login_answer_and_later_records_fill_the_wallet_but_another_players_record_does_not()
    {
        var login = SignIn(
            1,
            """{"userInfo":{"uid":1,"coin":10,"zshi":20},"bean":30,"userBag":{"ticket":40},"chargeInfo":{"creditsBalance":50}}"""
        );
        // The 70 diamonds are the 20 of zshi and the 50 of creditsBalance.
        Assert.Equal((10, 70, 30, 40), Balances());

        PlayerInfoMgr.Instance.UpdateAllData(
            JsonNode.Parse("""{"userInfo":{"diamonds":21},"userBag":{"ticket":41},"chargeInfo":{"creditsBalance":51}}""")
        );
        // Now 21 and 51 make 72, so "diamonds" replaces the amount that came as "zshi". Coins and
        // beans are not in the record and stay.
        Assert.Equal((10, 72, 30, 41), Balances());

        // The record keeps its own 999 coins, while the wallet of player 1 still holds 10.
        var other = Json.Parse<UserInfo>("""{"uid":2,"coin":999}""")!;
        Assert.Equal((999, 10), (other.coin, login.userInfo.coin));

        (long, long, long, long) Balances() => (login.userInfo.coin, login.userInfo.GetTotalDiamonds(), login.bean, login.userBag.ticket);
    }

    /// <summary>
    /// The parts are split at the bar: the first is the player, the third the end of the session.
    /// With fewer than three parts both are 0, a part that is no number is 0 by itself, and a
    /// fourth is ignored.
    /// </summary>
    [Theory]
    [InlineData("123|x|456", 123, 456)]
    [InlineData("123|456", 0, 0)]
    [InlineData("abc|x|456|y", 0, 456)]
    public void A_stored_session_names_player_and_end(string stored, int uid, long expires)
    {
        App.LocalStorage.SetString(LocalStorageKey.SessionKey, stored);
        Assert.Equal(
            (uid, expires),
            (
                PlayerInfoMgr.Instance.GetLoginDataUserIdFromLocalStorage(),
                PlayerInfoMgr.Instance.GetLoginDataSessionExpireTimeStampFromLocalStorage()
            )
        );
    }

    [Fact]
    public void Settings_of_two_players_with_one_number_stay_apart()
    {
        SignIn(7, "{}");
        GameContext.ClaimNumber();
        Assert.Equal("7", GameContext.StoredId);

        var settings = game.Stage.Single<ClientSettings>();
        settings.ServerAddress = "http://192.168.1.5:9100/";
        settings.IsRemote = true;
        App.GlobalData.ChangeEnv(App.GlobalData.env);
        GameContext.ClaimNumber();
        // Away from home the server's host and port are part of the id, which keeps this 7 apart
        // from the 7 above.
        Assert.Equal("7@192.168.1.5:9100", GameContext.StoredId);
    }

    /// <summary>The game's day is 5 January 2026.</summary>
    [Theory]
    [InlineData("440103200801051234", 99, null)]
    [InlineData("440103200801061234", 10, null)]
    [InlineData(" 440103801231123 ", 99, null)]
    [InlineData("", 0, "身份证号码不能为空！")]
    [InlineData("44010320080105123", 1, "身份证号码为15位或18位，请检查！")]
    [InlineData("440103200813051234", 2, "信息错误")]
    public void Only_adults_may_play(string code, int result, string? told)
    {
        App.NoticeManager.realNameInfo = new() { verifyState = 0 };
        var window = App.WindowManager.Open<RealNameWindow>(WindowConst.RealNameWindow)!;
        // In the 18-digit form digits 7 to 14 are the birthday. 20080105 is 18 years old on the
        // game's day and gives 99; 20080106 is a day short and gives 10. The 15-digit form has a
        // two-digit year, so 801231 means 1980, and the spaces around it are cut off. Month 13 is
        // an error.
        window.RealCode.Value = code;
        Assert.Equal(result, window.CheckYoungCode());
        Assert.Equal(told, game.Find("ToastWindow") == null ? null : game.Text("ToastWindow/tipsText"));
    }

    [Theory]
    [InlineData(2, 28, 10)]
    [InlineData(3, 1, 99)]
    public void A_player_born_on_a_leap_day_comes_of_age_in_March(int month, int day, int result)
    {
        // The clock is set before the check, and noon keeps the local date clear of midnight.
        game.Host.System.Now = new(new DateTime(2026, month, day, 12, 0, 0, DateTimeKind.Local));
        var window = App.WindowManager.Open<RealNameWindow>(WindowConst.RealNameWindow)!;
        window.RealCode.Value = "440103200802291234";
        Assert.Equal(result, window.CheckYoungCode());
    }

    [Fact]
    public void The_window_forced_on_entry_opens_by_its_key()
    {
        var forced = Assert.Single(ForceOpenUtils.GetForceOpenQueue());
        Assert.NotNull(App.WindowManager.Open<RealNameWindow>(forced.window));
    }

    [Fact]
    public void The_bar_runs_by_the_weight_of_the_steps_and_never_back()
    {
        var view = Templates.Instantiate<LoadingView>("login/LoadingView", game.Stage.Find("UICanvas")!.Transform);
        game.Advance(0.2f); // its own start clears the bar
        var login = App.LoginManager;
        login.UpdateLoginProgress(LoginProgressType.GetServer, 50);
        // The bar moves towards its target over time, so its value is read after a second; the
        // texts of a download below change at once.
        game.Advance(1);
        Assert.EndsWith("2.4%", view.progressText.Value);
        login.UpdateDownPress(5, 10, 0.5f);
        Assert.Equal(("正在更新资源", "5MB/10MB"), (view.desText.Value, view.progressText.Value));
        game.Advance(1);
        Assert.Equal(26.8f, view.progressBar.targetPercent, 0.1f);
        // A report of 0 for an earlier step would pull the bar back if it were taken over as it
        // is.
        login.UpdateLoginProgress(LoginProgressType.GetServer, 0);
        game.Advance(1);
        Assert.Equal(26.8f, view.progressBar.targetPercent, 0.1f);
        view.Object.DestroyNow();
    }

    static LoginData SignIn(int uid, string data)
    {
        var answer = JsonNode.Parse(data)!.AsObject();
        // Answers about other fields need not repeat the user. The uid is put in here and also set
        // in GameContext before setData, so the answer counts as that of the signed-in player.
        answer["userInfo"] ??= new JsonObject { ["uid"] = uid };
        (GameContext.loginSuccess, GameContext.uid) = (true, uid);
        var login = PlayerInfoMgr.Instance.loginData;
        var whole = new JsonObject { ["code"] = 0, ["data"] = answer };
        // setData gets the typed data and the whole JSON, as only the JSON shows which fields were
        // really sent.
        login.setData(HttpManager.ConvertResData<BaseHttpResponse<BeanResHttpLogin>>(whole.ToJsonString())!.data!, whole);
        return login;
    }
}
