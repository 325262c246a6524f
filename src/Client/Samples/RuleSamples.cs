/*
 * Sets up the score flow windows, the rule and pattern pages, and the guides and bubbles shown
 * over the table. The flow scenes write their lines and totals into the table's model, which
 * AtTable returns, and then open a window that is given no data. The stored flow works the other
 * way round: the window opens empty and its panel is filled by a call. The rule pages need no
 * table and get the game type as an argument, if they need one at all.
 */
namespace Lumora.Client.Samples;

/// <summary>Score flows, pattern lists, rule pages and introductions.</summary>
static class RuleSamples
{
    [WindowSample("GameLiuShuiOldWindow2")]
    static void GuangdongFlow()
    {
        var table = AtTable(GameType.TypeTuiDaoHu, HomeType.GoldGame);
        // The two lists together make the total set below: 1200 - 400 from the rounds and 600 -
        // 300 from the kongs give 1100. Change a line and the total has to follow.
        table.liushuiInfo = [Line("自摸", "+12倍", 1200), Line("本家买中(输家)对家承包", "-4倍", -400)];
        table.liushuiInfoGold = [Line("暗杠", "+6倍", 600, "下家破产"), Line("被明杠", "-3倍", -300)];
        (table.liushuiInfoGoldLabels, table.liushuiTotalMoney) = (["下家破产", "上家破产", "本家封顶"], 1100);
        App.WindowManager.Open(WindowConst.GameLiuShuiOld2);
    }

    [WindowSample("GameLiuShuiOldWindow2", "totals")]
    static void GuangdongTotals()
    {
        AtTable(GameType.TypeTuiDaoHu, HomeType.GoldGame).duijuInfo =
        [
            new() { UserPointMap = { [SampleTable.Own] = 1800, [SampleTable.Own + 1] = -1800 } },
        ];
        App.WindowManager.Open(WindowConst.GameLiuShuiOld2);
        // The second page can be chosen only once the window is open, so the index is set on the
        // window itself.
        App.WindowManager.GetWindow<GameLiuShuiOldWindow2>(WindowConst.GameLiuShuiOld2)!.Index = 1;
    }

    [WindowSample("GameLiuShuiMultiHuWindow", "long texts")]
    static void CrazyFlow()
    {
        var table = AtTable(GameType.TYPE_CRAZYMJ, HomeType.GoldGame);
        table.liushuiInfo =
        [
            Line("自摸(四暗刻,双同刻,缺一门,不求人,自摸,门清)", "1000倍", 30_000_000, "三家破产", "本家封顶"),
            Line("被补杠", "1倍", -10_000),
        ];
        // The sum of the two lines above, 30,000,000 - 10,000.
        table.liushuiTotalMoney = 29_990_000;
        App.WindowManager.Open(WindowConst.GameLiuShuiMultiHuWindow);
    }

    [WindowSample("GameLiuShuiWindow")]
    static void FriendTotals()
    {
        SampleTable.SitDown(GameType.TypeTuiDaoHu, HomeType.FriendGame).duijuInfo =
        [
            new() { UserPointMap = { [SampleTable.Own] = 18, [SampleTable.Own + 1] = -18 } },
        ];
        // Chooses the page through the stored index before opening, where GuangdongTotals sets it
        // on the open window. The value stays in local storage after this scene.
        App.LocalStorage.SetInt(LocalStorageKey.GameLiuShuiIndex, 1);
        App.WindowManager.Open(WindowConst.GameLiuShui);
    }

    [WindowSample("HistoryRecordLiuShuiWindow")]
    static void NothingPaid() => App.WindowManager.Open(WindowConst.HistoryRecordLiuShui);

    [WindowSample("HistoryRecordLiuShuiWindow", "long texts")]
    static void StoredFlow()
    {
        // Opens the empty window first, since its panel can only be filled once it exists. The
        // total passed is the sum of the lines: 123,480,000 - 48,000 + 60,000 - 36,000 =
        // 123,456,000.
        NothingPaid();
        App.WindowManager.GetWindow<HistoryRecordLiuShuiWindow>(WindowConst.HistoryRecordLiuShui)!
            .panel.Show(
                123_456_000,
                [Line("自摸(清一色,碰碰胡,杠上开花,无鬼)", "+1024倍", 123_480_000), Line("本家买中(输家)对家承包", "-4倍", -48_000)],
                ["下家破产", "本家封顶"],
                [Line("暗杠", "+6倍", 60_000, "下家破产"), Line("被明杠", "-3倍", -36_000)]
            );
    }

    [WindowSample("GameRuleWindow")]
    static void BuiltInPatterns()
    {
        // An empty list takes the place of any loaded rules before the window opens, so that it
        // has only its own patterns to show.
        PlayerInfoMgr.Instance.gameRuleConfig = new JsonArray();
        App.WindowManager.Open(WindowConst.GameRuleWindow, GameType.Type100, 1);
    }

    [WindowSample("GameUIView", "the guides to the rules")]
    static void Guides()
    {
        // No window is opened here; the guides belong to the overlay, so a table has to be put up
        // first.
        var overlay = SampleTable.Overlay(GameType.TypeChaoShan, HomeType.FriendGame);
        overlay.rules.ShowRuleGuideEffect(-1, false);
        overlay.rules.ShowFanCombTip();
    }

    [WindowSample("GameUIView", "the tips of the crazy types", At = 1)]
    static void Bubbles()
    {
        var overlay = SampleTable.Overlay(GameType.TYPE_CRAZYMJ, HomeType.GoldGame);
        overlay.rules.ShowYakuBubbleAniIfNeed();
        overlay.rules.UpdateCzmjFanBubble();
    }

    [WindowSample("RuleWindow")]
    static void Levels() => App.WindowManager.Open(WindowConst.RuleWindow);

    [WindowSample("RuleHelpWindow")]
    static void Introduction() =>
        App.WindowManager.Open(WindowConst.RuleHelpWindow, IntroductionWindow.BeforeQuickStart, GameType.TYPE_CRAZYMJ);

    [WindowSample("ZuoPaiTuiDaoHuWindow")]
    static void BigHands() =>
        App.WindowManager.Open(
            WindowConst.ZuoPaiTuiDaoHuWindow,
            IntroductionWindow.WithGame,
            new BeanHomeInfo { category = (int)GameType.TypeZhuoPaiTuiDaoHu }
        );

    /// <summary>
    /// The game travels as an int category inside a BeanHomeDetail, while ZuoPaiTuiDaoHuWindow
    /// takes a BeanHomeInfo and RuleHelpWindow the plain GameType. The argument types are not
    /// interchangeable.
    /// </summary>
    [WindowSample("FanShuangGuiWindow")]
    static void TwoWildKinds() =>
        App.WindowManager.Open(WindowConst.FanShuangGuiWindow, new BeanHomeDetail { category = (int)GameType.Type100 });

    /// <summary>
    /// Overlay sets up the current table, so the model may be read only after it. Callers get the
    /// model itself, and what they write shows in the windows opened next.
    /// </summary>
    static GameModel AtTable(GameType game, HomeType kind)
    {
        SampleTable.Overlay(game, kind);
        return TableNow.Model!;
    }

    /// <summary>
    /// The sign of money decides the side: a gain comes from 三家, a loss or zero from 对家. Money is a
    /// float, which above 16,777,216 no longer holds every whole number; 123,480,000 is exact
    /// because it is a multiple of 8. Without tags the labels are an empty list, not null.
    /// </summary>
    static LiuShuiData Line(string title, string multiple, float money, params string[] tags) =>
        new(0)
        {
            title = title,
            beishu = multiple,
            money = money,
            fangwei = money > 0 ? "三家" : "对家",
            cid = 25,
            labels = [.. tags],
        };
}
