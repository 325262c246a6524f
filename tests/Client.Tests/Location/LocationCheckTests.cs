/*
 * Drives the position check of a friend room from consent to warning: the reports sent to the
 * server, both map windows, the test at the start of a match and the cards that unlock it. The
 * constructor signs a new player in and stops in the lobby; a test then calls OpenRoom, sets
 * networks and positions with Place where it needs them, and opens a map or starts the match.
 * Settings, faults and positions go in before the window or request that reads them. What left the
 * client is read from the recorded traffic, what the player sees from labels, colours and sprites.
 */
using Lumora.Client.Tests.Login;
using Lumora.Client.Tests.Table;

namespace Lumora.Client.Tests.Location;

/// <summary>The whole game with its host, in a friend room that has the position check on.</summary>
public sealed class LocationCheckTests : IDisposable
{
    const string Report = "stage.player.update_position";
    static readonly Colour red = Meaning.Warning.OnDark();

    readonly FreshStart start = new();

    public LocationCheckTests()
    {
        start.TickAndClick();
        start.UntilHall();
        Game.Advance(2);
        // Windows that the lobby has opened by now are closed, so a test starts with none in the
        // way of its clicks.
        App.WindowManager.CloseAll();
    }

    OnlineGame Game => start.Game;
    static GameModel Model => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game)!;
    static GameUIView Overlay => App.ViewManager.GetView<GameUIView>(ViewConst.GameUI)!;
    /// <summary>
    /// Looked up anew at each use, so a test reads it only after OpenMap or Open has shown the
    /// window.
    /// </summary>
    static GPSMapNewWindow Map => App.WindowManager.GetWindow<GPSMapNewWindow>(WindowConst.GPSMapNewWindow)!;
    /// <summary>
    /// Filtered from the recorded traffic at each use, so it grows while a test runs. To look at
    /// later reports alone, keep the length and slice from it.
    /// </summary>
    string[] Reports => [.. Game.Road.SentOn(Report).Select(sent => sent.What.ReqStagePlayerPositionUpdate.Position)];

    public void Dispose() => start.Dispose();

    /// <summary>
    /// The cards are granted before the room is created, and a count of 0 is sent as well. With
    /// full set, it waits until four players are ready, the player and three robots; tests that
    /// look only at the player's own position skip that wait.
    /// </summary>
    void OpenRoom(int cards = 0, bool full = true)
    {
        Game.TestControls.Pull(new() { ["lever"] = "round-cards", ["count"] = cards });
        MahjongSocketCmd.CreateRoomWithMode(
            new()
            {
                HomeType = (int)HomeType.FriendGame,
                Category = (int)GameType.TypeTuiDaoHu,
                BasicRule = new()
                {
                    RoundNum = 4,
                    PlayerNum = 4,
                    PositionSwitch = true,
                },
            }
        );
        // The scene alone is not enough: OpenMap clicks gpsBtn, so the button must exist too.
        Game.Until(() => TableGame.InScene(SceneConst.Game) && Game.Find("gpsBtn") != null, "the room");
        if (full)
            Game.Until(
                () => Model.homeInfo!.JoinPlayerMap.Values.Count(player => player.Status == (int)PlayerStatus.PlayerStatusReady) == 4,
                "three robots",
                30
            );
        Game.Advance(0.5f);
    }

    void OpenMap()
    {
        Game.Click("gpsBtn");
        Game.Until(() => App.WindowManager.IsShow(WindowConst.GPSMapNewWindow), "the map");
        Game.Advance(0.3f);
    }

    /// <summary>Puts a seat's player so many 4096ths of a degree (27 m each) north of a fixed point.</summary>
    static void Place(int seat, int steps, string ip, string address = "") =>
        Model
            .GetPlayerInfoByDirection((Direction)(seat + 1))!
            .MergeFrom(
                new Bean_Stage_PlayerInfo
                {
                    Ip = ip,
                    Position = new JsonObject
                    {
                        ["latitude"] = 23.125 + steps / 4096d,
                        ["longitude"] = 113.25,
                        ["add"] = address,
                    }.ToJsonString(),
                }
            );

    /// <summary>
    /// Something else must have asked for the position first, since the script only waits for the
    /// panel. The last advance gives the report time to leave.
    /// </summary>
    void Allow(string latitude, string longitude) =>
        Game.Play($"wait LocationPanel 1\ntype latitudeInput {latitude}\ntype longitudeInput {longitude}\nclick allowBtn\nadvance 1");

    [Fact]
    public void Nothing_is_sent_without_consent_and_a_small_move_repeats_the_stored_report()
    {
        OpenRoom(full: false);
        OpenMap();
        // Refuses in the panel and then presses the report button as well, so neither the refusal
        // nor a later press may send anything.
        Game.Play("click BtnAuth\nwait LocationPanel 1\nclick refuseBtn\nwait 授权失败 1\nadvance 1\nclick BtnReport\nadvance 3");
        Assert.Empty(Reports);
        Assert.Equal("位置:未授权", Map.Addresss[0].Value);

        Game.Click("BtnAuth");
        Allow("39.908", "116.397");
        var first = Json.Parse(Reports[0]);
        // The reported position is not the typed one: 39.908 becomes about 39.90940 and 116.397
        // about 116.40324. The tolerance of 0.00002 degrees is about 2 m of latitude, far less
        // than that shift.
        Assert.Equal(39.90940, first.Double("latitude"), 0.00002);
        Assert.Equal(116.40324, first.Double("longitude"), 0.00002);
        Assert.Equal("位置:北京市", Map.Addresss[0].Value);

        // Marks where the reports of the second consent begin, so that exactly one new report is
        // compared below.
        var sent = Reports.Length;
        Game.Click("moveBtn");
        // The new latitude is 0.005 degrees away, about 550 m. That still counts as a small move:
        // the stored report goes out again unchanged and the address is not asked for a second
        // time.
        Allow("39.913", "116.397");
        Assert.Equal([Reports[0]], Reports[sent..]);
        Assert.Single(start.Paths, "vmr/geo-location/get");
        // Both typed latitudes and the reported one begin with 39.9, so this catches any of them
        // in the log.
        Assert.DoesNotContain(Game.Lines, line => line.Contains("39.9"));
    }

    [Fact]
    public void A_picked_city_is_reported_on_entering_the_room()
    {
        // Null stands for no answer yet, so the assertion below also fails if the callback never
        // runs.
        bool? granted = null;
        GameUtils.AuthLocation(answer => granted = answer);
        Game.Play(
            "wait LocationPanel 1\nadvance 0.5\nclick provinceList\nclick Options/河北省\nclick cityList\nclick Options/唐山市\nclick allowBtn\nadvance 0.1"
        );
        Assert.True(granted);
        OpenRoom(full: false);
        // As when somebody joins before the report has left.
        App.ControllerManager.GetController<GameController>(ControllerConst.Game)!.EnterFriendRoom(false);
        Game.Advance(3);
        // Single proves that entering the room twice still sends one report, which carries the
        // province and city joined.
        Assert.Equal("河北省唐山市", Json.Parse(Assert.Single(Reports)).Text("add"));
    }

    [Fact]
    public void A_service_without_a_fix_times_out()
    {
        // The service is switched on but no LastFix is set, so the client waits for a position
        // that does not come. The script allows 23 for the timeout message.
        DeviceLocation.Instance.EnabledByUser = true;
        OpenRoom(full: false);
        Game.Play("wait 获取位置信息超时 23");
        Assert.Empty(Reports);
    }

    [Fact]
    public void The_map_warns_of_near_players_and_of_shared_addresses()
    {
        // The card is needed to see distances and addresses at all; the end of the test takes it
        // away again.
        OpenRoom(cards: 1);
        // Seats 0 and 3 share a network far apart; seat 1 is near both 0 and 2, but shares one with 2 alone.
        Place(0, 0, "1.1.1.1", "未知");
        Place(1, 1, "2.2.2.2", "广州");
        Place(2, 2, "2.2.2.2", "广州");
        Place(3, 80, "1.1.1.1", "未知");
        OpenMap();
        // The lines are the pairs 0-1, 0-2, 0-3, 1-2, 1-3 and 2-3. One step is 27 m, so seats 0
        // and 2 are 54 m apart, and seats 0 and 3 at 80 steps 2.17 km.
        Assert.Equal(["27m", "54m", "2.17km", "27m"], Map.lines.Take(4).Select(line => line.label.Value));
        // Only the pairs at 27 m get the warning line; 54 m is already far enough on this map.
        Assert.Equal([true, false, false, true, false, false], Map.lines.Select(line => line.line.Sprite == "game_gps_line_001"));
        // Seats 1 and 2 share a network and are near each other, so both turn red. Seats 0 and 3
        // share one too, but stay plain at 2.17 km.
        Assert.Equal([false, true, true, false], Map.IpLabels.Select(label => label.Colour == red));
        // The shared 未知 of seats 0 and 3 is no address and gives no warning; it is shown as a
        // failed lookup, while the last two numbers of a network address are masked.
        Assert.Equal([false, true, true, false], Map.Addresss.Select(label => label.Colour == red));
        Assert.Equal(("IP:2.2.*.*", "位置:获取失败"), (Map.IpLabels[1].Value, Map.Addresss[3].Value));

        // Without a card and without the room's switch nothing is given away.
        ProtectMgr.Instance.RoundCardNum = 0;
        // Opened directly with other arguments instead of through the button, so that the window
        // is filled again after the card is gone.
        App.WindowManager.Open(WindowConst.GPSMapNewWindow, new PbMessage(), false);
        Assert.All(Map.lines, line => Assert.Equal("未知", line.label.Value));
        Assert.Equal("位置:升级后可查看", Map.Addresss[1].Value);
    }

    [Fact]
    public void The_older_map_opens_where_the_test_does_not_apply()
    {
        OpenRoom();
        // Must be set before the click, because this list makes the same button open the older
        // window.
        PlayerInfoMgr.Instance.loginData.sw.supNoCheatCardTest = [3, 7];
        Place(1, 0, "1.1.1.1");
        Place(2, 3, "2.2.2.2");
        Game.Click("gpsBtn");
        var map = App.WindowManager.GetWindow<GPSMapWindow>(WindowConst.GPSMapWindow)!;
        Assert.Equal(("??m", "81m", "game_gps_sign_danger_png"), (map.lines[0].label.Value, map.lines[3].label.Value, map.TipImg.Sprite));
        // Four steps are about 109 m, so the limit lies between 81 m and 109 m. The open window is
        // told to update so that it reads the new position.
        Place(2, 4, "2.2.2.2");
        map.UpdateView();
        Assert.Equal("game_gps_sign_safe_png", map.TipImg.Sprite);
    }

    /// <summary>
    /// Three steps (81 m) count as near and four (109 m) do not. A near player leads to the warning
    /// with a card and to the hint without one; with nobody near neither is shown.
    /// </summary>
    [Theory]
    [InlineData(3, 1, "有其他玩家位置过近", true, false)]
    [InlineData(4, 1, "没有其他玩家位置过近", false, false)]
    [InlineData(3, 0, "有其他玩家位置过近", false, true)]
    public void The_start_test_hands_its_verdict_to_the_overlay(int steps, int cards, string verdict, bool warns, bool hints)
    {
        OpenRoom(cards);
        Place(0, 0, "1.1.1.1");
        // Seat 1 stands on the same spot and network as seat 0, the player himself, yet the test
        // reports no shared address and, at four steps, nobody near. Only pairs among the other
        // players count.
        Place(1, 0, "1.1.1.1");
        Place(2, steps, "2.2.2.2");
        var test = App.WindowManager.Open<GPSTestWindow>(WindowConst.GPSTestWindow)!;
        Game.Advance(1.5f);
        // After 1.5 seconds two checks are done and the third still runs; its verdict must stand
        // by 2 seconds.
        Assert.Equal(["无外挂", "没有其他玩家IP相同", "正在检测其他玩家位置"], test.Label.Select(label => label.Value));
        Game.Advance(0.5f);
        Assert.Equal(verdict, test.Label[2].Value);
        Game.Click("muteBtn");
        Assert.True(GPSTestWindow.IsMuted);
        Game.Advance(1.7f);
        Assert.False(App.WindowManager.IsShow(WindowConst.GPSTestWindow));
        Assert.Equal((warns, hints), (Overlay.locationTest.GPSWarninging.ActiveSelf, Overlay.locationTest.GPSTestHint.ActiveSelf));
    }

    [Fact]
    public void A_double_click_buys_one_card_and_that_last_card_unlocks_the_whole_match()
    {
        Game.TestControls.Pull(
            new()
            {
                ["lever"] = "balance",
                ["currency"] = "Ticket",
                ["amount"] = 25,
            }
        );
        // The lever changes the server's balance, and the client's wallet is set to the same 25 by
        // hand.
        Wallet.Current.Set(RewardType.Ticket, 25);
        OpenRoom();
        OpenMap();
        // The answer is held back so that the second click, half a second later, and the closing
        // of the window both fall into the running purchase.
        Game.TestControls.Delay("vmr/shop-ticket/purchase", 1500);
        Game.Play("click BtnUpgrade\nwait GPSBuyWindow 1\nclick buy2\nadvance 0.5\nclick buy2\nclick GPSBuyWindow/closeBtn\nadvance 4");
        // One card costs 10, so 25 tickets leave 15. A second purchase would have left 5 tickets
        // and two cards.
        Assert.Equal((1, 15), (ProtectMgr.Instance.RoundCardNum, Wallet.Current.Tickets));
        Assert.Equal(1, App.BagManager.GetItemNum(BagManager.RoundCardId));

        Game.Click("GPSMapNewWindow/closeBtn");
        MahjongSocketCmd.MultyStart(Model.homeInfo!.HomeId);
        Game.Play("wait GPSTestWindow/Page0 10\nadvance 1");
        Assert.Equal("成功开启超级防作弊", Overlay.location._gpsUseTipLable.Value);
        // The start has used up the card on the client and on the server alike. The map opened
        // further down must therefore rely on the match being unlocked, not on a card in hand.
        Assert.Equal((0, 0), (ProtectMgr.Instance.RoundCardNum, Game.Server.Accounts.Item(GameContext.Uid, 100021)));
        Game.Advance(8);
        Assert.Equal("GPSIcon_on", Overlay.location.GpsImg.Object.GetComponent<Image>()!.Sprite);
        OpenMap();
        Assert.Equal("本轮已开启", Map.ProtectTime.Value);
        Assert.StartsWith("IP:10.", Map.IpLabels[1].Value);
    }

    [Fact]
    public void A_timed_card_counts_down_and_saves_the_round_card()
    {
        OpenRoom(cards: 2);
        // The server time is divided by 1000 to get seconds, so the protection ends in an hour.
        // Only the server knows this until ReqCardInfo asks, which is why the map still shows the
        // two round cards at first.
        Game.TestControls.SetNote(GameContext.Uid, "protectionEnd", PlayerInfoMgr.Instance.GetServerTime(true) / 1000 + 3600);
        OpenMap();
        Assert.Equal("2 张", Map.ProtectTime.Value);
        MahjongHttpCmd.ReqCardInfo();
        Game.Advance(0.5f);
        var left = int.Parse(Map.ProtectTime.Value);
        Game.Advance(2);
        // Two seconds pass, but whole seconds are shown, so a difference of 1 to 3 is accepted.
        Assert.InRange(left - int.Parse(Map.ProtectTime.Value), 1, 3);
        MahjongSocketCmd.MultyStart(Model.homeInfo!.HomeId);
        Game.Play("wait GPSTestWindow/Page0 10");
        Assert.Equal(2, ProtectMgr.Instance.RoundCardNum);
    }

    [Fact]
    public void A_member_keeps_his_round_cards()
    {
        Game.TestControls.Pull(new() { ["lever"] = "member", ["days"] = 7 });
        // The lever works on the server; the client learns of the membership by asking for its own
        // data before the room opens.
        MahjongHttpCmd.GetMyInfo();
        Game.Advance(0.5f);
        OpenRoom(cards: 2);
        MahjongSocketCmd.MultyStart(Model.homeInfo!.HomeId);
        Game.Play("wait GPSTestWindow/Page0 10");
        Assert.Equal(2, ProtectMgr.Instance.RoundCardNum);
    }

    [Fact]
    public void The_street_lookup_tries_both_keys_once_and_then_uses_the_stored_result()
    {
        (DeviceLocation.Instance.EnabledByUser, DeviceLocation.Instance.LastFix) = (true, new(22.54f, 114.06f));
        var settings = Game.Stage.Single<ClientSettings>();
        (settings.FirstGeocoderKey, settings.SecondGeocoderKey) = ("FIRST", "SECOND");
        OpenRoom(full: false);
        Game.Advance(3);
        // Only one request is refused here, so the lookup can still succeed with the other key.
        // The second Fail has no count and keeps refusing.
        Game.TestControls.Fail("ws/geocoder/v1", TableServer.PathFault.Refused, times: 1);
        Overlay.GetCityFromThird();
        Game.Advance(1);
        Game.TestControls.Fail("ws/geocoder/v1", TableServer.PathFault.Refused);
        Overlay.GetCityFromThird();
        Game.Advance(1);

        string[] keys = [.. Game.Road.Asked.Where(asked => asked.What.Contains("geocoder")).Select(asked => asked.What.Split("key=")[1])];
        Assert.Equal(3, keys.Length);
        Assert.NotEqual(keys[0], keys[1]);
        // The third report names the city although the lookup was being refused by then, so it
        // comes from the stored result.
        Assert.Equal(["广东省深圳市", "深圳市", "深圳市"], Reports.Select(report => Json.Parse(report).Text("add")));
    }
}
