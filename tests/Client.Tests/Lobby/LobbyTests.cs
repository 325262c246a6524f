/*
 * Plays the present lobby against the local server, then checks the ranks of the side icons and
 * the older lobby without one. Enter signs in and waits until the set-up is through. Tests that
 * put something in place for the arrival do so before Enter, and those that replace login data or
 * must act earlier call EnterLobby themselves. Views, windows and login data are reached through
 * statics, so what a test sets there is what the lobby reads at its next update.
 */
namespace Lumora.Client.Tests.Lobby;

/// <summary>The lobby as a player meets it, with the local server behind it.</summary>
public sealed class LobbyTests : IDisposable
{
    readonly OnlineGame game = new();

    public void Dispose() => game.Dispose();

    static NewHallView Hall => App.ViewManager.GetView<NewHallView>(ViewConst.Hall)!;

    /// <summary>
    /// The set-up is over when thirteen steps have noted their times. The further second leaves
    /// room for what follows it.
    /// </summary>
    void Enter()
    {
        game.EnterLobby();
        game.Until(() => Hall.StepTimes.Count == 13, "the end of the set-up");
        game.Advance(1);
    }

    /// <summary>
    /// Clicks the keys on the screen, whereas game.Input.Type strikes those of the keyboard.
    /// </summary>
    void Type(string digits)
    {
        foreach (var digit in digits)
            game.Click($"Key{digit}");
    }

    [Fact]
    public void One_press_leads_into_a_coin_match()
    {
        Enter();
        game.Click("QuickStartBtn");
        game.Until(() => game.Road.Routes.Contains("stage.home.match"), "the request for a match");
        Assert.Equal(SceneConst.Game, App.SceneController.GetCurSceneKey());
        Assert.Equal("1", GameUtils.GetLocalStorage("ClickQuickStart"));
    }

    [Fact]
    public void The_noble_button_follows_the_shape_of_the_window()
    {
        Enter();
        var usual = Hall.NobleBtn.Transform.AnchoredPosition.X;
        // The limit itself counts as long: 2160 by 1080 is exactly 2 to 1 and shifts the button by
        // 82. The last size shows that the shift is taken back.
        foreach (var (width, shift) in ((int, float)[])[(2400, 82), (2160, 82), (1920, 0)])
        {
            game.Resize(width, 1080);
            game.Frame();
            Assert.Equal(usual - shift, Hall.NobleBtn.Transform.AnchoredPosition.X, 0.01f);
        }
    }

    [Fact]
    public void Side_icons_that_appear_late_are_grey_in_the_grey_mode()
    {
        Enter();
        // The lobby is already built when the mode is switched on, so the icons that UpdateLeft
        // brings have to turn grey by themselves.
        GameUtils.Gray = true;
        Hall.UpdateLeft();
        game.Frame();
        var shown = Hall
            .Object.GetComponentsInChildren<HallIcon>()
            .Where(icon => icon.GetBtnID() is EHallLeftBtnID.FreeGold or EHallLeftBtnID.Recharge)
            .SelectMany(icon => icon.Object.GetComponentsInChildren<Graphic>())
            .ToList();
        // Assert.All passes on an empty list, so the icons must be shown to exist first.
        Assert.NotEmpty(shown);
        Assert.All(shown, part => Assert.True(part.Grey));
    }

    [Fact]
    public void A_double_click_starts_one_match()
    {
        Enter();
        game.Click("QuickStartBtn");
        // Two more presses at the same spot, with a frame after each change so that the button can
        // notice both the press and the release.
        foreach (var _ in (int[])[1, 2])
        {
            game.Input.Press();
            game.Frame();
            game.Input.Release();
            game.Frame();
        }
        game.Until(() => game.Road.Routes.Contains("stage.home.match"), "the request for a match");
        // Time for a second request to turn up before they are counted.
        game.Advance(1);
        Assert.Single(game.Road.SentOn("stage.home.match"));
    }

    [Fact]
    public void Six_digits_ask_for_a_room_and_its_refusal_is_read_in_the_lobby()
    {
        Enter();
        game.Click("加入房间");
        game.Advance(0.5f);
        Type("120");
        game.Click("DeleteKey");
        Type("3");
        Assert.Equal(["1", "2", "3"], Hallmarks());
        game.Click("ResetKey");
        Assert.Empty(Hallmarks());
        // This text has a digit but no room number, so pasting it must add nothing.
        game.Host.System.Clipboard = "明天 4局";
        game.Input.Strike(Key.Paste);
        // The letter between the digits is dropped.
        game.Input.Type("98x7");
        game.Advance(0.1f);
        Assert.Equal(["9", "8", "7"], Hallmarks());
        // A number of six digits within a text replaces the three already entered and is sent
        // without a further press.
        game.Host.System.Clipboard = "100张 房号:123456 快来";
        game.Input.Strike(Key.Paste);
        game.Advance(0.1f);
        Assert.Equal(123456, game.Road.SentOn("stage.home.join").Single().What.ReqStageHomeJoin.HomeId);
        game.Until(() => game.Find("SmallPopWindow") != null, "the refusal");
        Assert.Contains("没有找到房间 123 456", game.Text("SmallPopWindow/tipsText"));
        game.Click("SmallPopWindow/cancelBtn");
        // Dismissing the refusal clears the error but leaves the six digits in place.
        Assert.Equal(-1, PlayerInfoMgr.Instance.errorCode);
        Assert.Equal(6, Hallmarks().Length);

        // One wrong digit need not cost the others.
        game.Click("DeleteKey");
        // Five digits remained; the sixth sends 123457 at once.
        Type("7");
        Refuse(123457);
        Assert.Equal(6, Hallmarks().Length);
        // Without it, the next digit begins another number.
        game.Input.Type("654321");
        Refuse(654321);
        Type("8");
        Assert.Equal(["8"], Hallmarks());

        // Types digits while the answer is awaited and again while the refusal is shown, and
        // strikes Backspace there too. None of it may reach the number, which is compared with
        // both the last request and the places on the screen.
        void Refuse(int number)
        {
            game.Advance(0.1f);
            game.Input.Type("99"); // while the answer is awaited
            game.Until(() => game.Find("SmallPopWindow") != null, "the refusal");
            game.Input.Type("99");
            game.Input.Strike(Key.Backspace);
            game.Advance(0.5f);
            Assert.Equal(number, game.Road.SentOn("stage.home.join").Last().What.ReqStageHomeJoin.HomeId);
            Assert.Equal($"{number}", string.Concat(Hallmarks()));
            game.Click("SmallPopWindow/cancelBtn");
            game.Advance(0.5f);
        }

        // Reads the entered digits; places that are still empty have their labels switched off.
        string[] Hallmarks() =>
            [
                .. App
                    .WindowManager.GetWindow<JoinRoomWindow>(WindowConst.JoinRoomWindow)!
                    .topLabels.Where(l => l.Object.ActiveSelf)
                    .Select(l => l.text),
            ];
    }

    [Fact]
    public void Four_activities_stand_in_the_servers_order()
    {
        Enter();
        // Sorted by height on the screen, so the order of the children does not matter. The places
        // lie 90 apart.
        var shown = Hall
            .LeftBtnNodeTrans.Object.GetComponentsInChildren<HallIcon>()
            .Where(icon => icon.button.Object.Active)
            .OrderByDescending(icon => icon.Transform.LocalPosition.Y)
            .Select(icon => (icon.eHallLeftBtnID, icon.Transform.LocalPosition.Y));
        Assert.Equal(
            [
                (EHallLeftBtnID.Carnival, 169),
                (EHallLeftBtnID.NoviceWelfare, 79),
                (EHallLeftBtnID.FreeGold, -11),
                (EHallLeftBtnID.Sign, -101),
            ],
            shown
        );
    }

    /// <summary>
    /// The third card takes the game the account played last, else the one stored on the machine,
    /// else the server's third. A candidate is passed over when it cannot be used: 36 in the fifth
    /// row and 32 in the last give way to the next source.
    /// </summary>
    [Theory]
    [InlineData("[[1,29,2,15],[29,2]]", 0, "", 29, 2, 15)]
    [InlineData("[[4,29,2],[]]", 0, "", 29, 2, 2)]
    [InlineData("", 0, "", 29, 2, 1)]
    [InlineData("[[1,29,2,15],[29,2]]", 0, "16", 29, 2, 16)]
    [InlineData("[[1,29,2,15],[29,2]]", 0, "36", 29, 2, 15)] // lies on a card already
    [InlineData("[[1,29,2,15],[29,2]]", 35, "16", 29, 2, 35)] // the account knows better than the machine
    [InlineData("[[1,29,2,15],[29,2]]", 32, "16", 29, 2, 16)]
    public void Cards_follow_the_server_and_the_third_what_was_played(
        string cards,
        int lastGame,
        string stored,
        int first,
        int second,
        int third
    )
    {
        game.EnterLobby();
        var login = PlayerInfoMgr.Instance.loginData;
        // Drops the cards that the login brought, so that a row cannot pass by means of them.
        login.fc.hallCards = null;
        login.SetFcHallCards(cards);
        login.SetLastGame(lastGame, 0);
        GameUtils.SetLocalStorage("lastGameType", stored);
        // Enters the lobby again, because the cards are chosen while it is being set up.
        App.SceneController.EnterHall(false);
        game.Advance(1);
        Assert.Equal((first, second, third), ((int)Hall.Card0.gameType, (int)Hall.Card1.gameType, (int)NewHallView.lastGameType));
        // The caption speaks of the last game just when the account names it. A game known from
        // the machine alone, such as 16 in the fourth row, is still called a recommendation.
        Assert.Equal(third == lastGame ? "上次玩法" : "推荐玩法", Hall.LastGameCaption.Value);
    }

    /// <summary>Even before any table was entered: the push carries the coin balance and the granted diamonds.</summary>
    [Fact]
    public void Coins_are_taken_over_and_tickets_and_diamonds_added()
    {
        game.EnterLobby();
        game.Advance(2); // the lobby asks for the balances itself
        var login = PlayerInfoMgr.Instance.loginData;
        login.wallet.Set(RewardType.Ticket, 7);
        login.wallet.Set(RewardType.Diamond, 100);
        // Item 10010 adds 5 tickets to 7 and item 10002 adds 20 diamonds to 100, but item 10001 is
        // the balance itself: 1234 replaces the coins.
        var push = new Push_Stage_User_Items_Info
        {
            Items =
            {
                new UserItemInfo { Id = 10010, Num = 5 },
                new UserItemInfo { Id = 10001, Num = 1234 },
                new UserItemInfo { Id = 10002, Num = 20 },
            },
        };
        game.TestControls.Push(GameContext.Uid, new PbMessage { PushStageUserItemsInfo = push });
        game.Advance(0.2f);
        Assert.Equal((12, 1234, 120), (login.userBag.ticket, login.userInfo.coin, login.userInfo.Zuanshis));
    }

    [Theory]
    [InlineData("Coin", "tabCoin")]
    [InlineData("Ticket", "tabTicket")]
    [InlineData("GoldenBean", "tabGoldenBean")]
    public void A_balance_in_the_list_of_games_opens_its_own_tab_of_the_shop(string balance, string tab)
    {
        Enter();
        App.WindowManager.Open(WindowConst.SelectCategoryWindow);
        game.Advance(1);
        game.Click($"SelectCategoryWindow/{balance}");
        game.Until(() => game.Find($"ShopWindow/{tab}") != null, tab);
    }

    [Fact]
    public void All_games_fit_the_screen()
    {
        Enter();
        App.WindowManager.Open(WindowConst.SelectCategoryWindow);
        game.Advance(1);
        var scroll = game.Get<ScrollView>("SelectCategoryWindow/scroll");
        Assert.Equal(9, scroll.Object.GetComponentsInChildren<SelectCategoryItem>().Count);
        Assert.False(scroll.Horizontal);
        Assert.Null(game.Find("SelectCategoryWindow/hint"));
    }

    [Fact]
    public void A_press_closes_the_sign_in_guide()
    {
        Enter();
        Hall.UpdateQDGuide(null);
        Assert.NotNull(game.Find("qdGuide"));
        game.Click("GuideFriendMash");
        Assert.Null(game.Find("qdGuide"));
        Assert.Null(game.Find("GuideFriendMash"));
    }

    [Fact]
    public void The_friends_panel_takes_the_lobbys_place_and_gives_it_back()
    {
        Enter();
        game.Click("好友房");
        game.Advance(0.5f);
        Assert.True(GameUtils.friendRoomIsOpen);
        Assert.Null(game.Find("QuickStartBtn"));
        game.Click("friendRoomWindow/backBtn");
        // While the panel still fades out, the player opens it again.
        game.Advance(0.05f);
        // The end of the first fade must not close the panel that has just been opened again, nor
        // bring the lobby's buttons back.
        game.Click("Card_CreateRoom");
        game.Advance(0.5f);
        Assert.True(GameUtils.friendRoomIsOpen);
        Assert.Null(game.Find("QuickStartBtn"));
        game.Click("friendRoomWindow/backBtn");
        game.Advance(1);
        Assert.False(GameUtils.friendRoomIsOpen);
        // Being closed is not enough: the lobby must also take presses again.
        game.Click("SettingBtn");
        game.Advance(0.5f);
        Assert.NotNull(game.Find("SettingWindow/quitBtn"));
    }

    [Fact]
    public void A_word_of_the_server_that_came_on_the_way_is_shown_when_the_lobby_stands()
    {
        // Put in place before the lobby exists, as if the server had spoken during the login.
        App.PopWindowManager.pushMsg = new() { Str = { "欢迎回来" } };
        Enter();
        Assert.Equal("欢迎回来", game.Text("SmallPopWindow/tipsText"));
    }

    /// <summary>
    /// A hyphen is needed but does not suffice: text with a space and addresses stay on the
    /// machine.
    /// </summary>
    [Theory]
    [InlineData("LM-2026-a1", true)]
    [InlineData("my pass-word", false)]
    [InlineData("https://a-b.example/?key=1", false)]
    [InlineData("nohyphen", false)]
    public void Only_a_code_on_the_clipboard_goes_to_the_server(string copied, bool goes)
    {
        game.Host.System.Clipboard = copied;
        Enter();
        Assert.Equal(goes, game.Road.Asked.Any(asked => asked.What.Contains("get-lose-break-award")));
    }

    [Fact]
    public void Notices_that_are_pressed_on_arrival_do_not_wait_for_greetings_that_may_come()
    {
        // Enter would wait one second more, and by then the greetings could be over. The limit of
        // 0.4 seconds below is the point of the test.
        game.EnterLobby();
        game.Until(() => Hall.StepTimes.Count == 13, "the end of the set-up");
        game.Click("公告");
        game.Until(() => App.WindowManager.IsShow(WindowConst.NoticeWindow), "the notices", 0.4f);
    }

    /// <summary>
    /// Type 1 takes over the 500 as the balance. With types 6 and 12 the player keeps the 30000 he
    /// came with.
    /// </summary>
    [Theory]
    [InlineData(1, 500)]
    [InlineData(6, 30000)]
    [InlineData(12, 30000)]
    public void Points_of_a_friends_room_are_no_coins(int type, long coins)
    {
        Enter();
        var own = new Bean_Desk_CoinUpdateInfo { Uid = GameContext.Uid, Current = 500 };
        App.MessageCenter.Dispatch(
            SocketMsg.SocketCoinUpdate,
            new PbMessage
            {
                PushDeskCoinUpdate = new() { Type = type, UpdateInfo = { [GameContext.Uid] = own } },
            }
        );
        Assert.Equal(coins, PlayerInfoMgr.Instance.loginData.userInfo.coin);
    }

    /// <summary>
    /// Three seen yesterday no longer count, so all 3 are left; three seen today use up the limit;
    /// one seen today leaves 3 - 1 = 2.
    /// </summary>
    [Theory]
    [InlineData(3, 3, -1, true, "3")]
    [InlineData(3, 3, 0, false, "")]
    [InlineData(3, 1, 0, true, "2")]
    public void Videos_pay_so_often_a_day(int limit, int seen, int day, bool pays, string left)
    {
        Enter();
        var login = PlayerInfoMgr.Instance.loginData;
        login.swJson = new JsonObject { ["homeVideoSwitch"] = 1, ["homeVideoDailyLimit"] = limit };
        login.profileInfo.homeVideoNum = seen;
        // The server's time is in milliseconds and the profile's in seconds. A day of -1 moves the
        // last video back by 86400 seconds.
        login.profileInfo.lastHomeVideoTime = PlayerInfoMgr.Instance.GetServerTime(true) / 1000 + day * 86400;
        Assert.Equal(pays, Hall.CheckVideoRewardIcon());
        if (pays)
            Assert.Equal(
                left,
                Hall.Object.GetComponentsInChildren<HallIcon>(true).Single(icon => icon.additionalTxt != null).additionalTxt!.Value
            );
    }

    [Fact]
    public void A_quiet_frame_costs_no_memory()
    {
        Enter();
        game.Advance(30); // until the day's reports of run times are used up
        Allocations.AtMost(0, () => App.MessageCenter.Dispatch(EventConst.LOOP)); // once a second
        // Allows 500 bytes a frame, 150,000 for the 300 frames.
        Allocations.AtMost(
            300 * 500, // the test's own server and clock
            () =>
            {
                for (var i = 0; i < 300; i++)
                    game.Frame();
            }
        );
    }

    [Fact]
    public void A_new_player_sees_red_points_only_on_what_he_can_claim_or_read()
    {
        Enter();
        game.Advance(3);
        // The names come sorted, so the list is alphabetical and says nothing about places on the
        // screen.
        Assert.Equal(["BtnSign", "CarnivalIcon", "FreeGold", "NoticeBtn", "NoviceWelfare", "WelfareCenterBtn"], Pointed());
    }

    /// <summary>
    /// A red point is an image with the sprite "point"; it is named after its parent, the button it
    /// sits on.
    /// </summary>
    IEnumerable<string> Pointed() =>
        game
            .Stage.FindComponents<Image>()
            .Where(image => image is { Sprite: "point", Running: true })
            .Select(image => image.Transform.Parent!.Object.Name)
            .Order();

    [Theory]
    [InlineData("ShopBtn", WindowConst.ShopWindow)]
    [InlineData("WelfareCenterBtn", WindowConst.WelfareCenterWindow)]
    [InlineData("NoticeBtn", WindowConst.NoticeWindow)]
    [InlineData("SkinBtn", WindowConst.BagWindow)]
    [InlineData("RecordBtn", WindowConst.HistoryRecord)]
    [InlineData("RuleBtn", WindowConst.GameRuleWindow)]
    [InlineData("SettingBtn", WindowConst.SettingWindow)]
    [InlineData("NewSkinBtn", NewSkinMgr.NewSkinWindow.MainWindow)]
    [InlineData("AvatarNode/avatar", WindowConst.RoleInfoWindow)]
    [InlineData("topRight/targetText", WindowConst.ShopWindow)]
    [InlineData("更多玩法", WindowConst.SelectCategoryWindow)]
    [InlineData("加入房间", WindowConst.JoinRoomWindow)]
    [InlineData("签到", WindowConst.SignWindow)]
    [InlineData("免费金币", WindowConst.FreeGoldWindow)]
    [InlineData("在线奖励", WindowConst.TimedOnlineRewardWindow)]
    public void Every_button_shows_something_at_once_and_opens_its_window(string button, string window)
    {
        // Only four side icons show, and the carnival's would take the place of the last.
        game.Server.Configurations.Login["open"]!["carnival"] = false;
        // Has to be set before the login, which carries the configuration to the client.
        Enter();
        game.Advance(2); // the lobby has asked for all it needs
        // Answers are slow from here on, so what shows right after the press must come from the
        // client itself.
        game.TestControls.Delay("*", 500);
        game.Click(button);
        // Either the window or the sign of waiting will do here; the wait that follows insists on
        // the window.
        Assert.True(App.WindowManager.ShowWindowCount() > 0, "neither the window nor the sign that it is coming");
        game.Until(() => App.WindowManager.IsShow(window), window);
        game.Advance(0.5f);
        App.WindowManager.Close(window);
        // Waits until the window is gone from the stage, so a closing that hangs fails the test as
        // well.
        game.Until(() => game.Find(window) == null, "the closing");
    }
}

/// <summary>
/// Feeds texts of id:rank pairs to the model and lists the activities it then knows, sorted by
/// rank.
/// </summary>
public sealed class HallModelTests
{
    /// <summary>
    /// A pair that cannot be read is skipped without harm to the others, and of two ranks for one
    /// id the later wins.
    /// </summary>
    [Theory]
    [InlineData("6:1,1:2,9:3", "Recharge 1, Carnival 2, OnlineReward 3")]
    [InlineData("6:1,x:2", "Recharge 1")]
    [InlineData("6:5,6:1", "Recharge 1")]
    [InlineData("", "Sign 7")]
    public void Ranks_of_the_activities(string text, string ranks)
    {
        using var game = new Game();
        var hall = new HallModel();
        // These first ranks are there to be replaced: Sign 7 appears just in the row whose text
        // brings no pairs of its own.
        hall.UpdateHallLeftBtnIDDict("3:7");
        hall.UpdateHallLeftBtnIDDict(text);
        var known = Enum.GetValues<EHallLeftBtnID>()
            .Where(hall.IsLeftBtnActivate)
            .Select(id => (id, rank: hall.GetUpdateHallLeftBtnPriority(id)));
        Assert.Equal(ranks, string.Join(", ", known.OrderBy(k => k.rank).Select(k => $"{k.id} {k.rank}")));
        // An activity without a rank gets the largest number and so sorts behind those that have
        // one.
        Assert.Equal(int.MaxValue, hall.GetUpdateHallLeftBtnPriority(EHallLeftBtnID.CustomService));
    }
}

/// <summary>
/// Builds the older lobby from its template, once for a player who uses it and once for one who has
/// the present lobby.
/// </summary>
public sealed class OlderLobbyTests
{
    [Fact]
    public void What_was_played_last_comes_first_in_the_strip()
    {
        using var game = new Game();
        var login = PlayerInfoMgr.Instance.loginData;
        login.UseNewHall = false;
        // Times of the last play by game. 16 follows directly after the leading 888, while 2, with
        // a time of 50, gains nothing from its entry and comes last.
        login.goldSort = new() { [16] = 1_700_000_000, [2] = 50 };
        Templates.Instantiate("HallView", game.Stage.FindTag("UICanvas")!.Transform.Find("Ground"));
        game.Advance(1);
        var cards = App.ViewManager.GetView<HallView>(ViewConst.Hall)!.HallSelectBtns;
        Assert.Equal([888, 16, 1, 4, 3, 15, 2], cards.Select(card => (int)card.gameType));
        // The cards stand 340 apart, the first at 170, half that distance.
        Assert.Equal([170, 510, 850], cards.Take(3).Select(card => card.Transform.LocalPosition.X));
    }

    [Fact]
    public void Who_has_the_present_lobby_has_no_older_one()
    {
        using var game = new Game();
        // Counted before the template is built, so that a listener left behind by the unwanted
        // lobby shows as a difference.
        var listeners = App.MessageCenter.ListenerCount;
        Templates.Instantiate("HallView", game.Stage.FindTag("UICanvas")!.Transform.Find("Ground"));
        Assert.Null(App.ViewManager.GetView<BaseView>(ViewConst.Hall));
        Assert.Equal(listeners, App.MessageCenter.ListenerCount);
    }
}
