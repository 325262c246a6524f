/*
 * Checks the carnival partly through plain helpers for names, places and tasks, and partly by
 * driving a running client. xUnit builds a new instance of the class for each case, so the game,
 * its request log and its clock are not shared between cases, and Dispose ends them. Tests of the
 * window start with OpenEntrance, then move the clock, pull levers on the test server or run
 * scripts through Play. What the client did is read from the nodes on screen and from the requests
 * it sent.
 */
namespace Lumora.Client.Tests.Carnival;

/// <summary>The carnival's rules in the client: names, addresses, task states, the countdown, polling and paging.</summary>
public sealed class CarnivalTests : IDisposable
{
    /// <summary>
    /// Unix time in milliseconds, at 12:00 UTC or 20:00 at UTC+8. The tests place themselves around
    /// it by adding milliseconds: 7_200_000 is two hours later.
    /// </summary>
    const long DrawStart = 1_804_248_000_000;

    readonly OnlineGame game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Counts since the game began and matches part of the address, so a test that cares about a
    /// span takes the count before it and compares the difference.
    /// </summary>
    int Requests(string path) => game.Road.Asked.Count(asked => asked.What.Contains(path));

    /// <summary>
    /// The clock is set before the lobby is entered, so that what the client loads there already
    /// belongs to the wanted moment of the draw.
    /// </summary>
    void OpenEntrance(long serverTime)
    {
        game.TestControls.SetClock(serverTime);
        game.EnterLobby();
        game.Play("wait 嘉年华\nadvance 2\nclick 嘉年华\nwait CarnivalEntranceWindow\nadvance 0.5");
    }

    /// <summary>
    /// Six characters keep the first five and get dots. An emoji takes two UTF-16 units, and both
    /// have to go. A name that is empty afterwards is replaced by 游客 and the uid, here 42.
    /// </summary>
    [Theory]
    [InlineData("一二三四五六", "一二三四五...")]
    [InlineData("小😀梅", "小梅")]
    [InlineData("😀", "游客42")]
    public void Names_lose_emoji_and_are_shortened(string nickname, string shown) =>
        Assert.Equal(shown, CarnivalUserInfo.DisplayName(42, nickname));

    /// <summary>
    /// The area leaves out the province when it equals the city, and the address loses the area in
    /// front and gets the title behind. Brackets go with their content, nested ones too:
    /// A(B(C))D(E)F becomes ADF. If they don't pair up, as in A)B(C) or A(B, the address stays
    /// whole.
    /// </summary>
    [Theory]
    [InlineData("北京市朝阳区建国路(东段)88号", "建国路88号大厦")]
    [InlineData("A(B(C))D(E)F", "ADF大厦")]
    [InlineData("A)B(C)", "A)B(C)大厦")]
    [InlineData("A(B", "A(B大厦")]
    [InlineData("(1)(2)(3)(4)(5)(6)(7)(8)(9)(10)(11)(12)A", "A大厦")]
    public void A_suggested_place_is_split_into_area_and_address(string address, string expected)
    {
        var place = Json.Parse($$"""{"title":"大厦","address":"{{address}}","province":"北京市","city":"北京市","district":"朝阳区"}""");
        Assert.Equal(("北京市朝阳区", expected), SuggestedPlace.Split(place));
    }

    /// <summary>
    /// With now at 100, a begin of 0 has passed and one of 200 lies ahead. The same value 10203
    /// then gives a second task in progress, or one that opens tomorrow while the current index
    /// stays at 1. A negative value counts as no progress. Indexes start at 1.
    /// </summary>
    [Theory]
    [InlineData(10203, 0, "已领取 进行中 明日开启", 2)]
    [InlineData(10203, 200, "已领取 明日开启 未开启", 1)]
    [InlineData(-5, 0, "进行中 明日开启 未开启", 1)]
    public void Task_states_follow_the_packed_rounds(int value, long begins, string states, int current)
    {
        // In a raw string the backslashes are real characters, so Read gets JSON whose quotes are
        // still escaped and must undo that before it parses.
        const string escaped = """{\"items\":[{\"round\":2},{\"round\":3},{\"round\":5}]}""";
        var info = CarnivalTaskInfo.Read(
            new()
            {
                Value = value,
                TimeBegin = begins,
                Cfg = escaped,
            },
            now: 100
        );
        Assert.Equal((states, current), (string.Join(' ', info.taskItems.Select(task => task.status)), info.curTask!.index));
    }

    [Fact]
    public void The_countdown_changes_units_at_one_day_and_the_draw_is_polled_every_six_seconds()
    {
        OpenEntrance(DrawStart);
        // Opening the window has already caused requests, so the count starts here. 30 seconds at
        // one poll every six make five more.
        var polls = Requests("draw-done");
        game.Advance(30);
        Assert.Equal(polls + 5, Requests("draw-done"));

        var countdown = App.WindowManager.GetWindow<CarnivalEntranceWindow>(WindowConst.CarnivalEntranceWindow)!.timeCompt;
        // Sets the time by hand and reads it back at once, without a frame in between that could
        // count it down.
        string Shown(long ms)
        {
            countdown.SetTime(ms);
            return string.Join(' ', countdown.numbers.Select(number => number.Value).Append(countdown.units[0].Sprite));
        }
        // One millisecond short of a day shows 23 hours, 59 minutes and 59 seconds: the rest is
        // cut off, not rounded up. With one more the first number means days, and the unit's
        // sprite changes with it.
        Assert.Equal("23 59 59 fridaynight_title_03", Shown(86_399_999));
        Assert.Equal("01 00 00 fridaynight_title_02", Shown(86_400_000));
    }

    [Fact]
    public void Only_a_copied_code_is_offered_for_its_field_and_once()
    {
        OpenEntrance(DrawStart + 7_200_000);
        var field = App.WindowManager.GetWindow<CarnivalEntranceWindow>(WindowConst.CarnivalEntranceWindow)!.inputFiled;
        // The rows build on each other in one window: a text that is no code is not offered, a
        // code is offered and declined, the same code is not offered again, and a new code is
        // offered and accepted.
        foreach (
            var (copied, answer, value) in new[]
            {
                ("晚上打麻将吗", "", ""),
                ("178360", "cancelBtn", ""),
                ("178360", "", ""),
                ("178361", "sureBtn", "178361"),
            }
        )
        {
            // The field must lose its focus first, so that the click below enters it anew and the
            // clipboard is looked at again.
            field.EndEditing();
            game.Host.System.Clipboard = copied;
            game.Play("click inputFiled\nadvance 0.5");
            Assert.Equal(answer != "", game.Find("TipsWindow") != null);
            if (answer != "")
                game.Play($"click TipsWindow/{answer}\ngone TipsWindow");
            // The field has the focus after either answer, so the player can type on without
            // another click.
            Assert.Equal((true, value), (field.Focused, field.Value));
        }
    }

    [Fact]
    public void A_double_click_asks_once_for_a_prize_and_leaves_the_answer_to_read()
    {
        OpenEntrance(DrawStart - 3_600_000);
        App.WindowManager.GetWindow<CarnivalEntranceWindow>(WindowConst.CarnivalEntranceWindow)!.inputFiled.Value = $"{GameContext.Uid}";
        // The clicks go to a point on the screen, so the second one hits whatever lies there by
        // then. The toast is looked for after it, which fails if that click takes the answer away.
        game.Play(
            """
            click 922,634
            advance 0.2
            click 922,634
            advance 0.2
            expect ToastWindow 未到开奖时间，请稍后再试
            """
        );
    }

    [Fact]
    public void The_masked_list_stops_paging_and_a_quick_change_of_period_still_loads()
    {
        OpenEntrance(DrawStart + 7_200_000);
        // Four drags would be enough for more pages, but the requests must stay at two.
        for (var drags = 0; drags < 4; drags++)
            game.Play("drag scroll 0,-2500\nadvance 1");
        Assert.Equal(2, Requests("festiva/award-records"));
        Assert.NotNull(game.Find("查询兑奖后显示全部信息"));

        var entrance = App.WindowManager.GetWindow<CarnivalEntranceWindow>(WindowConst.CarnivalEntranceWindow)!;
        // Both changes happen within one frame, so the second comes while the first is still
        // loading. The text must be that of period 05, the last one chosen.
        entrance.OnSelectFid(6);
        entrance.OnSelectFid(5);
        game.Play("expect awardTxt 您未参加05期");
    }

    [Fact]
    public void A_big_prize_that_nobody_claims_moves_to_the_next_period()
    {
        OpenEntrance(DrawStart - 60_000);
        game.TestControls.SetClock(DrawStart + 7_200_000);
        game.TestControls.Pull(
            new()
            {
                ["lever"] = "carnival-prize",
                ["award"] = 503,
                ["uid"] = GameContext.Uid,
            }
        );
        game.Advance(1);
        // Three days after the draw the time to claim has run out; the window that was open closes
        // by itself, and the information is pulled anew.
        game.TestControls.SetClock(DrawStart + 3 * 86_400_000);
        game.Play("gone CarnivalEntranceWindow 30");
        CarnivalMgr.Instance.PullInfo(true);
        // Of 17 prizes 16 are claimed. The one left is the prize that the lever gave to this
        // player, which is why the window also tells him that he was late.
        game.Play(
            """
            wait NoviceWelfareWindow
            advance 1
            click NoviceWelfareWindow/closeBtn
            click 嘉年华
            wait CarnivalEntranceWindow
            expect awardDetailLabels[0] 5台
            expect awardDetailLabels[1] 5张
            advance 0.5
            click listBtn
            expect CarnivalRewardHistoryWindow/leftTips 07期大奖共17份，已领取16份，过期大奖将自动转到08期
            expect CarnivalRewardHistoryWindow/awardTxt 很遗憾，您未及时领取
            """
        );
    }

    [Theory]
    [InlineData(false, false, "很遗憾，您终止了账号合并操作，账号合并失败!")]
    [InlineData(true, true, "您已完成账号合并操作")]
    [InlineData(true, false, "请重新登录游戏")]
    public void A_started_merge_tells_its_outcome(bool confirm, bool signsInFirst, string told)
    {
        OpenEntrance(DrawStart - 86_400_000);
        Assert.Null(game.Find("combineBtn"));
        game.TestControls.Pull(new() { ["lever"] = "mini-account" });

        // The merge is switched off, so nothing else starts it.
        var (merge, own) = (CombineMgr.Instance, GameContext.Uid);
        merge.Init();
        MahjongHttpCmd.CarnivalCombine();
        // The uid of the second account arrives with an answer. OnCombine has to wait for it,
        // since the window's text quotes it.
        game.Until(() => merge.GetCombineTargetUid() > own, "the second account");
        merge.OnCombine();
        game.Play(
            $"""
            expect CombineInfoWindow/tipsTxt 自动保留微信小程序账号(ID:{merge.GetCombineTargetUid()},
            advance 0.5
            click 资产规则
            expect CombineInfoWindow/ruleTxt 的内容将遗弃
            click CombineInfoWindow/startBtn
            wait 开始绑定
            """
        );
        game.TestControls.Pull(new() { ["lever"] = "merge", ["confirm"] = confirm });
        game.Advance(0.1f);
        if (signsInFirst)
        {
            // Signing in again after the confirmation must lead to the other account: from here on
            // the player's uid is the target's.
            GameUtils.Logout(false);
            game.Play("wait OfficialWeixinLogin 20");
            game.SignIn();
            Assert.Equal(merge.GetCombineTargetUid(), GameContext.Uid);
            game.Play("wait QuickStartBtn 20");
        }
        MahjongHttpCmd.CarnivalCombine();
        game.Until(() => !CombineMgr.IsCombining, "the outcome");
        // A player who confirmed but is still signed in gets a window, whose button leads back to
        // the login. The other two outcomes are plain messages.
        if (confirm && !signsInFirst)
            game.Play($"expect TipsWindow {told}\nadvance 0.5\nclick TipsWindow/sureBtn\nwait OfficialWeixinLogin 20");
        else
            game.Play($"wait {told}");
    }
}
