/*
 * Runs rule pages, the pattern list, the introduction window and a stored score flow inside a
 * running client. xUnit builds a new instance for each test case, so the constructor brings a
 * fresh game into the lobby every time and Dispose ends it. Tests open windows through
 * App.WindowManager, usually advance the game clock so that the content can appear, and then read
 * the components below the window with In.
 */
namespace Lumora.Client.Tests.Table;

/// <summary>Rule pages, pattern lists and introductions, with the local server behind them.</summary>
public sealed class RuleWindowTests : IDisposable
{
    readonly OnlineGame game = new();

    public RuleWindowTests()
    {
        game.EnterLobby();
        game.Advance(3);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The window has to be open already: a missing window object is not handled here and would end
    /// in a null reference.
    /// </summary>
    static List<T> In<T>(string window)
        where T : Component => App.WindowManager.GetWindowObject(window)!.GetComponentsInChildren<T>();

    [Fact]
    public void Pages_come_from_the_configuration_and_missing_types_from_the_built_in_text()
    {
        // The two rows with key 2 hold five comma-separated parts, among them a 0 and an x, yet
        // only two tiles are expected on the page, at x 28 and 90.
        PlayerInfoMgr.Instance.gameRuleConfig = Json.Parse(
            """[{"tab":1,"subTab":1,"data":"改过的标题"},{"tab":1,"subTab":1,"key":2,"data":"11,0,12"},{"tab":1,"subTab":1,"key":2,"data":"11,x"}]"""
        );
        App.WindowManager.Open(WindowConst.GameRuleWindow, 1, 4);
        game.Advance(0.5f);
        Assert.Contains(In<Text>(WindowConst.GameRuleWindow), text => text.Value == "改过的标题");
        Assert.Equal([28f, 90f], In<FrontHandCard>(WindowConst.GameRuleWindow).Select(tile => tile.Transform.AnchoredPosition.X));

        // The configuration above has rows for tab 1 only, so this title has to come from the
        // built-in text. No time is advanced before the check, so the page must be filled during
        // Open.
        App.WindowManager.Open(WindowConst.GameRuleWindow, GameType.TypeZhuoPaiTuiDaoHu, 1);
        Assert.Contains(In<Text>(WindowConst.GameRuleWindow), text => text.Value == "清一色（8倍）");
    }

    [Fact]
    public void The_pattern_list_grows_by_pages_and_keeps_its_order()
    {
        // Reads the window afresh on every call. The filter keeps texts shaped like "平胡  1倍", with
        // two spaces before the multiple, and drops the other words in the window.
        List<string> Titles() =>
            [.. In<Text>(WindowConst.CzmjFanWindow).Select(text => text.Plain).Where(text => text.EndsWith('倍') && text.Contains("  "))];
        App.WindowManager.Open(WindowConst.CzmjFanWindow);
        game.Advance(1);
        Assert.Equal(9, Titles().Count);
        Assert.Equal("十八罗汉  256倍", Titles()[0]);

        // Reaching the bottom loads more entries: 9 titles become 19.
        In<ScrollView>(WindowConst.CzmjFanWindow)[0].ScrollToBottom();
        game.Advance(1);
        Assert.Equal(19, Titles().Count);

        // The click changes the order, and the order must survive closing the window, while paging
        // starts again: the reopened list has 9 titles and begins with 1倍 instead of 256倍.
        game.Click("positiveBtn");
        App.WindowManager.Close(WindowConst.CzmjFanWindow);
        game.Advance(1);
        App.WindowManager.Open(WindowConst.CzmjFanWindow);
        game.Advance(1);
        Assert.Equal((9, "平胡  1倍"), (Titles().Count, Titles()[0]));
    }

    [Fact]
    public void The_introduction_holds_the_first_quick_start_back_once()
    {
        PlayerInfoMgr.Instance.loginData.SetLastGame((int)GameType.TYPE_CRAZYMJ, 0);
        game.Click("QuickStartBtn");
        game.Advance(1);
        Assert.DoesNotContain("stage.home.match", game.Road.Routes);

        game.Click("RuleHelpWindow/closeBtn");
        game.Until(() => game.Road.Routes.Contains("stage.home.match"), "the request for a match");
        // The extra second gives a second request time to show up, which Assert.Single would then
        // reject.
        game.Advance(1);
        Assert.Single(game.Road.Routes, "stage.home.match");
        Assert.False(App.WindowManager.IsShow(WindowConst.RuleHelpWindow));
    }

    [Fact]
    public void A_stored_round_is_worded_for_the_player_whose_record_it_is()
    {
        var stored = new Game_Coin_Record
        {
            PartnerListInfo = { Enumerable.Range(1, 4).Select(wind => new Bean_Desk_PartnerInfo { Uid = wind, DoorWind = wind }) },
            JournalAccountInfoList =
            {
                new Bean_Desk_JournalAccountInfo
                {
                    // The flow is read for uid 2, who is also in LoserUids. Leaving that player
                    // out gives three payers, worded 三家, and the bankrupt uid 3 has the next wind,
                    // hence 下家破产.
                    AccountCountType = 5,
                    Multi = 2,
                    Score = 200,
                    LoserUids = { 2, 1, 3, 4 },
                    BreakUsers = { 3 },
                },
            },
            BeanDeskRoundItemInfo = new()
            {
                ResultList =
                {
                    new Bean_Desk_ResultItemInfo
                    {
                        // The lines must add up to this income: 1000 for 自摸 and 200 for 暗杠 make
                        // 1200.
                        Uid = 2,
                        FanNum = 4,
                        ActualCoinIncome = 1200,
                        BaseIncomeResult =
                        {
                            new Bean_Desk_BaseIncomeInfo
                            {
                                EndType = 2,
                                Multi = 4,
                                WinnerUid = 2,
                            },
                        },
                    },
                },
            },
        };
        App.WindowManager.Open(WindowConst.HistoryRecordLiuShui);
        var flow = new StoredRoundFlow(new() { GameKind = 2 }, stored, 2, 100);
        var panel = In<LiuShuiPanel>(WindowConst.HistoryRecordLiuShui)[0];
        panel.Show(flow.Total, flow.Results, flow.Tags, flow.Payments);
        Assert.Equal(
            "本局当前输赢金币 +1200 自摸 +4倍 三家 +1000 暗杠 下家破产 +2倍 +200 三家",
            string.Join(' ', panel.Object.GetComponentsInChildren<Text>().Select(text => text.Value).Where(text => text != ""))
        );
    }
}
