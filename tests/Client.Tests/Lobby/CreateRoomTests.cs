/*
 * Drives the room form inside a running client with the test server behind it. A test opens the
 * form, changes options by clicks or set values, then reads back the form, the local storage or
 * the request that went out. The constructor brings the client to the lobby and puts a filter on
 * the road that holds back the answer to a room request, so the form stays open after a press.
 * Tests that need the room put their own filter in its place. Window and Form look up the form
 * that is shown at the moment, so they need Open first.
 */
using Lumora.Client.Tests.Login;
using Lumora.Engine.Ui;
using Protocol;

namespace Lumora.Client.Tests.Lobby;

/// <summary>The room form in the running game: what it sends, what its options do to each other, and what it remembers.</summary>
public sealed class CreateRoomTests : IDisposable
{
    readonly FreshStart start = new();

    /// <summary>
    /// The steps build on each other: the start-up form is ticked and clicked, then the lobby must
    /// stand. The stored flag marks the first guide as seen, which the test of the guides takes
    /// back.
    /// </summary>
    public CreateRoomTests()
    {
        start.TickAndClick();
        start.UntilHall();
        App.LocalStorage.SetBool(LocalStorageKey.GuideHorseDifen, true);
        // The room itself is of no interest here, and would close the window.
        Game.Road.Lets = message => message.ResStageHomeCreate == null;
    }

    OnlineGame Game => start.Game;
    static CreateFriendRoomWindow Window => CreateFriendRoomWindow.Shown!;
    static CreateRoomScrollPart Form => Window.contentGroup.GetCur()!;

    public void Dispose() => start.Dispose();

    /// <summary>
    /// Asks for the form, waits until it exists and then lets 0.6 seconds pass. SkipGuides finds
    /// just what is on the screen already, so it has to come after that wait.
    /// </summary>
    void Open(GameType type = GameType.TypeNone, bool guides = false)
    {
        GameUtils.OFRoom(type, false);
        Game.Until(() => CreateFriendRoomWindow.Shown != null, "the form");
        Game.Advance(0.6f);
        if (!guides)
            SkipGuides();
    }

    void SkipGuides()
    {
        // Guides follow each other under the same button name, so it presses until no such button
        // is left.
        while (Game.Find("CreateFriendRoomWindow/知道了") != null)
            Game.Click("CreateFriendRoomWindow/知道了");
    }

    CreateRoomCheckBox Box(string title) => Game.Get<CreateRoomCheckBox>($"contentGroup/{title}");

    /// <summary>
    /// Calls the handler of the box directly, without a click on the screen. It is a toggle: on a
    /// ticked option it takes the tick away.
    /// </summary>
    void Tick(string title) => Box(title).GetCheckBox()!.OnClick();

    [Fact]
    public void The_bottom_bars_are_wider_only_while_the_screen_is_long()
    {
        App.WindowManager.Open(WindowConst.FriendRoomWindow);
        Game.Advance(1);
        Transform[] bars = [Game.Get("downBgRectTransform").Transform, Game.Get("bgRectTransform").Transform];
        // 1600 and 1800 are stretched by a tenth, to 1760 and 1980. The step back to 1280 comes
        // last and shows that the widening is undone.
        foreach (var (screen, width) in new[] { (1600, 1760f), (1800, 1980f), (1280, 1280f) })
        {
            Game.Resize(screen, 720);
            Game.Advance(0.1f);
            Assert.All(bars, bar => Assert.Equal(width, bar.Width, 1f));
        }
    }

    void Choose(string row, int index) => Game.Get($"contentGroup/{row}").GetComponentsInChildren<Radio>()[index].OnClick();

    static int[] Values(params object[] keys) => [.. keys.Select(key => Form.GetConfig($"{key}")!.GetValue())];

    Req_Stage_HomeCreate Create()
    {
        // The road keeps earlier requests, so they are counted before the press and skipped
        // afterwards. Single then fails both when nothing was sent and when the press sent two.
        var before = Game.Road.SentOn("stage.home.create").Count();
        Game.Click("CreateBtn");
        Game.Advance(1);
        GameUtils.HideRequstMask(); // no table takes the answer here
        Assert.DoesNotContain(Game.Road.Received, heard => heard.What.ResCode == (int)SocketErrno.E_HOME_NOT_ALLOW_CHANGE_RULER);
        return Game.Road.SentOn("stage.home.create").Skip(before).Single().What.ReqStageHomeCreate;
    }

    [Fact]
    public void The_server_offers_every_value_that_a_form_shows()
    {
        Open();
        foreach (var type in RoomFormLayout.All.Select(form => form.GameType))
        {
            Window.leftGroup.SelectType((GameType)type);
            // Strings and positive numbers in the layout stand for options; other entries are not
            // counted. A layout entry that yields no option would otherwise go unnoticed in the
            // loop below.
            Assert.Equal(Form.GetInitArrayInner()!.Count(entry => entry is string or > 0), Form.getConfigs().Count);
            // Goes through 0 to 71 one by one, then 72, 76 and so on up to 200, whether the option
            // offers the value or not. The request carries what the option made of it, and the
            // server's own check judges it directly, without the road.
            foreach (var option in Form.getConfigs())
                for (var value = 0; value <= 200; value += value < 72 ? 1 : 4)
                {
                    option.ResetByValue(value);
                    // A fresh request for each value holds the category and this one option, so a
                    // refusal points at the option that caused it.
                    var request = new Req_Stage_HomeCreate { Category = type, BasicRule = new() };
                    var fans = new Dictionary<int, int>();
                    option.SetConfigValue(request.BasicRule, fans, []);
                    request.FanMap.Add(fans);
                    Assert.True(TableServer.Rules.RoomForm.Accept(request) != null, $"{request}");
                }
        }
    }

    /// <summary>At the table the form is shown again, filled in from what the server tells of the room.</summary>
    [Fact]
    public void The_view_of_a_rooms_rules_shows_what_was_chosen()
    {
        Open();
        Bean_Home_HomeInfo room = null!;
        // Besides holding back the answer, this filter notes the room in it. Other messages carry
        // none, and the fallback keeps the last one noted.
        Game.Road.Lets = message =>
        {
            room = message.ResStageHomeCreate?.HomeInfo ?? room;
            return message.ResStageHomeCreate == null;
        };
        var differences = new List<string>();
        // Six rooms per game, with nth wrapping around the list of values: an option with four
        // values takes entries 0, 1, 2, 3, 0 and 1.
        foreach (var type in RoomFormLayout.All.Select(form => form.GameType))
            for (var nth = 0; nth < 6; nth++)
            {
                Window.leftGroup.SelectType((GameType)type);
                SkipGuides();
                // Each value of each option comes up in one of the rooms.
                foreach (var option in RoomOption.OfferedIn(type))
                    Form.GetConfig(option.Key)?.ResetByValue(option.Values[nth % option.Values.Count]);
                // Read back after all options are set, because setting one may change another. The
                // comparison is with what the form held, not with what was asked of it.
                var chosen = Form.getConfigs().ToDictionary(config => config.GetSourceKey(), config => config.GetValue());
                Create();
                // Back to the defaults first, so that a match below comes from the room's data and
                // not from choices left in the form.
                Form.Reset();
                Form.ResetByConfig(Json.Parse(room.HomeConfig), Json.Parse(room.HomeFanConfig));
                // Where patterns add up, the form hides combinations.
                var hidden = chosen.GetValueOrDefault("fanComb") == 1 ? Pattern.All.Where(pattern => pattern.IsCombination) : [];
                // Gathers the differences of all games and rooms, so that one run lists them
                // together instead of stopping at the first.
                differences.AddRange(
                    from config in Form.getConfigs().ExceptBy(hidden.Select(pattern => $"{pattern.Id}"), config => config.GetSourceKey())
                    where config.GetValue() != chosen[config.GetSourceKey()]
                    select $"game {type}, room {nth}: {config.GetSourceKey()} is {chosen[config.GetSourceKey()]}, shown as {config.GetValue()}"
                );
            }
        Assert.True(differences.Count == 0, string.Join('\n', differences));
    }

    [Fact]
    public void Every_list_of_values_lies_within_the_form()
    {
        Open();
        var form = Game.Get("contentRect").Transform;
        foreach (var type in RoomFormLayout.All.Select(form => form.GameType))
        {
            Window.leftGroup.SelectType((GameType)type);
            Game.Advance(0.1f);
            // Options without a list of values give null here and are passed over.
            foreach (var box in Form.Object.GetComponentsInChildren<CreateRoomCheckBox>())
                if (box.GetListGroup()?.Transform is { } list)
                    Assert.True(RightOf(list) < RightOf(form), $"{type}: {box.Object.Name}");
        }

        // Corner plus size is the far corner in the box's own coordinates; taken to the world, its
        // X can be compared between boxes with different parents.
        static float RightOf(Transform box) => box.ToWorld(new(box.Corner + box.Size, 0)).X;
    }

    [Fact]
    public void The_entries_of_the_list_are_as_wide_as_the_option_that_opens_it()
    {
        Open();
        var horses = Game.Get<HorseRadioGroup>("contentGroup/horses");
        var list = Game.Get<CreateFriendRoomScoreList>("createRoomList").createRoomListBtn;
        // Both groups open the same list. Going back to the first after the second catches widths
        // left over from the previous opening.
        foreach (var open in new[] { horses.OnClickGroup1, horses.OnClickGroup2, horses.OnClickGroup1 })
        {
            open();
            Assert.All(list.Items.Where(item => item.ActiveSelf), item => Assert.Equal(list.bg.Transform.Width, item.Transform.Width));
            list.Object.SetActive(false);
        }
    }

    [Fact]
    public void Reversed_and_dependent_options_are_sent_as_the_server_reads_them()
    {
        Open();
        var plain = Create();
        // The untouched form: game 2 with honours, horses following the hand, no score for a
        // horse.
        Assert.Equal(
            (2, true, 1, 0),
            (plain.Category, plain.BasicRule.HasHonors, plain.BasicRule.HorseDiFen, plain.BasicRule.DeadHorseScore)
        );
        Assert.Equal(new Dictionary<int, int> { [7] = 0, [23] = 0 }, plain.FanMap);
        var stored = Json.Parse(GameUtils.GetLocalStorage("LastCreateConfig2")).Get("homeConfig");
        // What is stored leaves the unused horse score out altogether instead of keeping a zero.
        Assert.Equal((8, 1, false), (stored.Int("RoundNum"), stored.Int("VoiceSwitch"), stored.Has("DeadHorseScore")));

        // The box says "without", the request says "has": the tick is sent as HasHonors false.
        Tick("不带风");
        // The score of a horse stays off while horses follow the hand, whatever else about them changes.
        var horses = Game.Get<HorseRadioGroup>("contentGroup/horses");
        horses.SetSelectIndex(2);
        Game.Play("expect DeadHorseCheckBox 禁用");
        Choose("马分", 1);
        Game.Play("expect DeadHorseCheckBox 1分");
        // Entry 2 of the box goes out as a score of 3, since the entries begin at 1分.
        Box("DeadHorseCheckBox").SetSelectIndex(2);
        var changed = Create().BasicRule;
        Assert.Equal((false, 0, 3), (changed.HasHonors, changed.HorseDiFen, changed.DeadHorseScore));
    }

    [Fact]
    public void Options_disable_each_other_and_come_back_only_when_nothing_objects()
    {
        Open(GameType.TypeChaoShan);
        Tick("小胡");
        Assert.Equal([0, 0], Values(7, 5));
        Tick("不带风");
        // Without wins on discards 小胡 is off, which frees all patterns but those with honours.
        Tick("可以吃胡");
        // 小胡 is off again, so 7 returns to 8. 5 had a second objection, the missing honours, and
        // stays at 0.
        Assert.Equal([0, 0, 0, 0, 8], Values("chickenCantRonwin", "cancelHu", "smallWin", "forceWin", 7));
        Assert.All(Values(5, 8, 10, 11, 13, 14, 15, 16, 23), value => Assert.Equal(0, value));
        Game.Play("expect contentGroup/混一色 禁用");
        Tick("不带万字牌");
        // This tick takes back 不带风, so honours are in play again; with the last objection gone, 5
        // returns to 4.
        Assert.Equal([1, 4], Values("hasHonors", 5));
    }

    [Fact]
    public void Patterns_that_add_up_close_ranks_and_the_rest_follows()
    {
        var all = Pattern.All.Where(pattern => pattern.Values.ContainsKey((int)GameType.TypeChaoShan)).ToList();
        var adding = all.Count(pattern => !pattern.IsCombination);
        Open(GameType.TypeChaoShan);
        (int, float, float) Shape() =>
            (
                Form.Object.GetComponentsInChildren<CreateRoomCheckBox>().Count(box => char.IsDigit(box.GetSource()[0])),
                Game.Get("contentGroup/互动").Transform.AnchoredPosition.Y,
                Window.scrollContent.Height
            );
        var (_, y, height) = Shape();
        // Rows round up: 9 patterns would take (9 + 1) / 2 = 5 rows and 6 patterns 3, so what
        // follows would rise by two gaps.
        var rise = ((all.Count + 1) / 2 - (adding + 1) / 2) * Form.gapY; // two in a row
        Choose("番型", 1);
        Assert.Equal((adding, y + rise, height - rise), Shape());
        Choose("番型", 0);
        Assert.Equal((all.Count, y, height), Shape());
    }

    [Fact]
    public void Only_a_created_room_is_remembered()
    {
        // Unreadable settings from an earlier run must not keep the form from opening.
        GameUtils.SetLocalStorage("LastCreateConfig2", "{broken");
        Open();
        Game.Click("100张");
        Game.Click("16局");
        Game.Click("语音");
        Create();
        Window.OnClickClose();

        Open();
        Assert.Equal((GameType.Type100, 16, 0), (Form.getGameType(), Values("roundNum")[0], Window.GetVoiceConfig()!.GetValue()));
        // 32 rounds are picked but no room is created. Leaving the game and coming back must bring
        // the 16 of the created room.
        Game.Click("32局");
        Game.Click("推倒胡");
        Game.Click("100张");
        Assert.Equal([16], Values("roundNum"));
        // Goes back to the form's own defaults, not to the remembered room.
        Game.Click("ResetBtn");
        Assert.Equal((8, 1), (Values("roundNum")[0], Window.GetVoiceConfig()!.GetValue()));
    }

    [Fact]
    public void A_request_sent_twice_makes_one_room()
    {
        // Lets the answers through, so that the client really reaches the table.
        Game.Road.Lets = _ => true;
        Open();
        Window.SendMsg(false);
        Window.SendMsg(false);
        Game.Advance(10);
        Assert.NotNull(Game.Find("inviteBtn"));
        Assert.DoesNotContain(Game.Road.Received, heard => heard.What.PushHomeDisbanded != null);
        // The same room may be told of more than once, hence Distinct; OfType drops the nulls of
        // messages without a room.
        Assert.Single(Game.Road.Received.Select(heard => heard.What.ResStageHomeCreate?.HomeInfo.HomeId).OfType<int>().Distinct());
    }

    [Theory]
    [InlineData("1", true)]
    [InlineData("0", false)]
    public void The_position_check_waits_for_the_permission(string answer, bool granted)
    {
        start.Host.Replies[AndroidType.REQUEST_LOCATION_PERMISSION] = "";
        Open();
        Game.Click("防作弊");
        Game.Click("CreateBtn");
        Game.Advance(1);
        // The press alone sends nothing; the request waits for the host's answer about the
        // permission.
        Assert.Empty(Game.Road.SentOn("stage.home.create"));
        start.Host.Answer(ReceiveType.REQUEST_LOCATION_PERMISSION_CALLBACK, answer);
        Game.Advance(1);
        var sent = Game.Road.SentOn("stage.home.create").Single().What.ReqStageHomeCreate;
        // A refusal does not stop the room: the request goes out with the check off, and the box
        // loses its tick.
        Assert.Equal(
            (granted, granted, granted),
            (sent.PositionOn, sent.BasicRule.PositionSwitch, Window.GetDingweiConfig()!.GetValue() == 1)
        );
    }

    [Fact]
    public void The_server_tells_how_many_Chaoshan_rounds_were_played()
    {
        var battle = 0;
        foreach (var type in (int[])[6, 2, 6])
            Game.Server.History.Write(new(++battle, 1, 123456, 2, type, 0, 0, 0, 0, "{}", "[]", [new(GameContext.Uid, 0, false)], [], []));
        // The battles were written after the login, so the client still counts none. Cutting the
        // road forces another login, which brings the two of type 6.
        Assert.Equal(0, PlayerInfoMgr.Instance.hasPlayChaoShanNum);
        Game.Road.Cut();
        Game.Until(() => PlayerInfoMgr.Instance.hasPlayChaoShanNum == 2, "the count after the next login", 30);
    }

    [Fact]
    public void Guides_follow_each_other_once_and_hold_the_form_meanwhile()
    {
        // Takes back the flag that the constructor set, so that the chain starts with its first
        // guide.
        App.LocalStorage.SetBool(LocalStorageKey.GuideHorseDifen, false);
        Open(GameType.TypeChaoShan, guides: true);
        foreach (var (guide, row) in new[] { ("Guide_HorseDifen", "马分"), ("Guide_FengDing", "封顶"), ("Guide_FanComb", "番型") })
        {
            // Scrolling is locked while a guide is shown, as it points at a fixed height: its row
            // must lie level with it to within 1.
            Assert.False(Window.contentRect.Vertical);
            Assert.Equal(Game.Get($"contentGroup/{row}").Transform.Position.Y, Game.Get(guide).Transform.Position.Y, 1f);
            Game.Click($"{guide}/知道了");
        }
        Assert.Equal((true, 0), (Window.contentRect.Vertical, Window.scrollContent.AnchoredPosition.Y));
        Window.OnClickClose();
        // The second opening proves that the guides were noted as seen, including the two that
        // were never flagged here.
        Open(GameType.TypeChaoShan, guides: true);
        Assert.Null(Game.Find("CreateFriendRoomWindow/知道了"));
    }
}
