/*
 * Checks the level mode piece by piece. Most tests start a bare game, put data straight into the
 * level manager or a result message, open a window or template and read its labels and icons. The
 * last one plays through the local server with a prepared hand. The managers are reached through
 * the static App, so each test creates its game before it sets anything.
 */
using Lumora.Client.Table;
using Lumora.Client.TableUi;
using Protocol;

namespace Lumora.Client.Tests.Lobby;

/// <summary>Stamina, goals, results and the map of the level mode.</summary>
public sealed class LevelModeTests
{
    static LevelManager Levels => App.LevelManager;

    static Transform Ground => Stage.Current.FindTag("UICanvas")!.Transform.Find("Ground")!;

    /// <summary>
    /// The update time is in seconds while the clock gives milliseconds, hence the division. A
    /// negative secondsAgo puts the update into the future.
    /// </summary>
    static void SetPower(int power, int cd, int secondsAgo) =>
        Levels.powerInfo.SetData(
            new()
            {
                Power = power,
                MaxPower = 5,
                Cd = cd,
                UpdateTime = GameUtils.GetTimestamp() / 1000 - secondsAgo,
            }
        );

    /// <summary>
    /// In the first row 1250 seconds at 600 a point give 2 points, so 2 becomes 4; 50 seconds of
    /// the next have passed and 550 are left, 09:10. Above the maximum, 9 is shown as 5. A cd of
    /// zero gives neither points nor a time. An update an hour ahead adds its 3600 seconds to the
    /// 600, which makes 01:10:00.
    /// </summary>
    [Theory]
    [InlineData(2, 600, 1250, 4, "09:10")]
    [InlineData(9, 600, 0, 5, "体力已满")]
    [InlineData(2, 0, 1250, 2, "")]
    [InlineData(2, 600, -3600, 2, "01:10:00")]
    public void Stamina_follows_the_clock(int power, int cd, int secondsAgo, int now, string left)
    {
        using var game = new Game();
        SetPower(power, cd, secondsAgo);
        Assert.Equal((now, left), (Levels.powerInfo.GetNowPower(), Levels.powerInfo.GetLeftTimeStr()));
    }

    [Fact]
    public void A_win_is_broken_down_by_pattern_and_kind_of_kong()
    {
        using var game = new Game();
        static Bean_Desk_KongWinInfo Kong(int type, int multi) => new() { KongType = type, Multi = multi };
        // The multipliers are 2 for the pattern, 1 + 1 for the two kongs of type 5 and 2 for the
        // one of type 4. The 180 points shared by 6 give 30 each, so each row shows 60.
        var result = new Bean_Desk_LevelResultInfo
        {
            DoingLevel = 3,
            TotalPoint = 180,
            YakuList = { [2] = 2 },
            KongResult = { Kong(5, 1), Kong(4, 2), Kong(5, 1) },
        };
        string[] Rows()
        {
            App.WindowManager.Open(WindowConst.LevelResultWindow, result);
            game.Advance(0.5f);
            return
            [
                .. game.Get("LevelResultWindow")
                    .GetComponentsInChildren<LevelResultWinLabel>()
                    .Select(row => string.Join(' ', row.labels.Select(label => label.Value))),
            ];
        }
        Assert.Equal(["本局总共: +6倍 180分", $"{App.StringUtils.GetFanDes(2)} +2倍 60分", "补杠x2 +2倍 60分", "暗杠x1 +2倍 60分"], Rows());
        // The same message is shown again without kongs. Rows left over from the first showing
        // would make more than the total and the pattern.
        result.KongResult.Clear();
        Assert.Equal(2, Rows().Length);
    }

    [Fact]
    public void A_loss_marks_each_goal()
    {
        using var game = new Game();
        var result = new Bean_Desk_LevelResultInfo
        {
            DoingLevel = 3,
            ConfigCondition = new()
            {
                Chi = 1,
                Peng = 3,
                Fan = 4,
            },
            LevelResult = new()
            {
                Chi = 2,
                Peng = 2,
                Fan = 5,
            },
        };
        var slots = App.WindowManager.Open<LevelResultWindow>(WindowConst.LevelResultWindow, result)!.loseItems.Take(3).ToArray();
        Assert.Equal(["SettlementIcon_15", "SettlementIcon_16", "SettlementIcon_16"], slots.Select(slot => slot.Image2.Sprite));
        // The label gives the 3 that were asked for, not the 2 that were reached.
        Assert.Equal("碰3次", slots[1].Text.Value);
    }

    [Fact]
    public void The_result_returns_when_the_stamina_window_is_dismissed_by_its_background()
    {
        using var game = new Game();
        // With no stamina left, the button for the next level leads to the stamina window instead
        // of a table.
        SetPower(0, 600, 0);
        App.WindowManager.Open(WindowConst.LevelResultWindow, new Bean_Desk_LevelResultInfo { DoingLevel = 1, TotalPoint = 20 });
        game.Advance(0.5f);
        game.Click("winNextBtn");
        game.Advance(0.5f);
        Assert.False(App.WindowManager.IsShow(WindowConst.LevelResultWindow));
        // A point near the corner of the screen, where the background lies and not the window.
        game.Click("20,20");
        game.Advance(0.5f);
        Assert.True(App.WindowManager.IsShow(WindowConst.LevelResultWindow));
    }

    [Fact]
    public void The_map_opens_at_the_current_level_and_reuses_its_buttons()
    {
        using var game = new Game();
        Levels.levelInfo.SetLevelInfo(new() { CurLevel = 50 });
        // Both the level reached and the level selected are set, as the level manager keeps them
        // apart.
        Levels.SetCurLevel(50);
        var map = Templates.Instantiate("HallMapScrollView", Ground);
        game.Advance(0.2f);
        var items = map.GetComponentsInChildren<MapLevelItem>();
        Assert.Equal([50, 51, 52, 53, 54], items.Select(item => item.level));
        Assert.Equal([50], items.Where(item => item.button.Interactable).Select(item => item.level));
        // Scrolls to the far end. The items are fetched afresh, and there are still five of them,
        // now carrying the last levels.
        game.Get<ScrollView>("viewPort").Part = new(1, 0);
        Assert.Equal([96, 97, 98, 99, 100], map.GetComponentsInChildren<MapLevelItem>().Select(item => item.level));
    }

    [Fact]
    public void The_app_guide_bubble_counts_down_to_its_award()
    {
        using var game = new Game();
        PlayerInfoMgr.Instance.loginData.UseNewHall = false;
        var hall = Templates.Instantiate("HallView", Ground).GetComponent<HallView>()!;
        // The award is due in 3 seconds, which the bubble rounds up to a minute; 4 seconds later
        // it can be claimed, 50,000 being written as 5万. The expiry lies more than ten days off
        // and plays no part.
        var (awards, now) = (App.AppGuideManager.appGuideData, GameUtils.GetTimestamp() / 1000);
        (awards.nexttime, awards.expiretime, awards.award) = (now + 3, now + 900_000, 50_000);
        hall.UpdateAppGuide();
        Assert.Equal("1分后可领", hall.hallTopBg.appGuideTxt.Value);
        game.Advance(4);
        Assert.Equal("领5万", hall.hallTopBg.appGuideTxt.Value);
    }

    [Fact]
    public void At_a_level_no_arrow_shows_and_a_tick_outlasts_a_redraw()
    {
        using var game = new OnlineGame();
        game.EnterLobby();
        game.Play("wait LevelBtn 10\nadvance 2\nclick LevelBtn\nwait StartLevelBtn 10\nadvance 0.5");
        Levels.levelInfo.AddCondition(new() { Level = 1, Peng = 1 });
        // Fourteen tiles, dealt before the level starts: without the 1z the hand waits for 1s or
        // 7p, so there is something an arrow could point at.
        game.TestControls.Deal(GameContext.Uid, ["123456789m 11s 77p 1z"], "");
        game.Play("click StartLevelBtn");
        game.Until(() => TableNow.Model?.handCardTingInfo is { TingListMap.Count: > 0 }, "the ready hand", 60);
        game.Advance(3);
        TableNow.View!.ShowTingMark();
        // Arrows must exist but be inactive; without this check the next line would also pass if
        // none had been made.
        Assert.NotEmpty(game.Stage.FindComponents<TingArrow>(inactive: true));
        Assert.Empty(game.Stage.FindComponents<TingArrow>(inactive: false));

        Assert.Null(game.Find("GameTargetBoard/corrects[0]"));
        App.MessageCenter.Dispatch(
            SocketMsg.SocketLevelProgress,
            new PbMessage { PushLevelProgress = new() { LevelProgress = new() { Peng = 1 } } }
        );
        // Redraws the table after the goal was reached, which must not wipe the tick.
        TableNow.View.OnUpdateView();
        Assert.NotNull(game.Find("GameTargetBoard/corrects[0]"));
    }
}
