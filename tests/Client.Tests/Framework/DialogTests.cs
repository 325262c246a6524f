/*
 * Drives question windows, toasts, bubbles and hints as a player would, by clicking and by letting
 * game time pass with Advance. Questions get callbacks made by Says, which write a word into the
 * shared answers list, so a test can check which callback ran, how often and in what order. Timed
 * messages are instead looked up at chosen moments on either side of their expected end.
 */
namespace Lumora.Client.Tests.Framework;

public sealed class DialogTests : IDisposable
{
    readonly Game game = new();
    readonly List<string> answers = [];

    public void Dispose() => game.Dispose();

    void Open(string key, object record)
    {
        App.WindowManager.Open(key, record);
        game.Advance(0.1f);
    }

    /// <summary>
    /// Nothing is recorded when the record is built; the word is added only when the window calls
    /// the returned function.
    /// </summary>
    TipsFunc Says(string answer) => () => answers.Add(answer);

    float X(string path) => game.Get(path).Transform.LocalPosition.X;

    /// <summary>
    /// With two buttons, sure stands at plus the distance and cancel at minus it; a lone sure
    /// button moves to 0. A label alone is enough to show the button. Without a function, an empty
    /// label hides it, whereas a null label shows it with the default text, so empty and null must
    /// be kept apart.
    /// </summary>
    [Theory]
    [InlineData("SmallPopWindow", 140, "确  定", "取  消")]
    [InlineData("SmallPopTipsWindow", 140, "确 定", "取 消")]
    [InlineData("TipsWindow", 120, "确定", "取消")]
    [InlineData("NewTipsWindow", 120, "确  定", "取  消")]
    public void Buttons_show_for_what_can_be_answered(string key, float distance, string sure, string cancel)
    {
        // The windows whose key starts with "Small" take PopData and the others TipsData; the
        // fields filled here are the same, so one set of expectations serves both.
        object Record(TipsFunc? sureFunc, string? sureLabel, bool showCancel) =>
            key.StartsWith("Small")
                ? new PopData
                {
                    tipsLabel = "问",
                    sureFunc = sureFunc,
                    sureLabel = sureLabel,
                    showCancel = showCancel,
                }
                : new TipsData
                {
                    tipsLabel = "问",
                    sureFunc = sureFunc,
                    sureLabel = sureLabel,
                    showCancel = showCancel,
                };

        Open(key, Record(Says("sure"), "", true));
        Assert.Equal(
            (distance, -distance, sure, cancel),
            (X(key + "/sureBtn"), X(key + "/cancelBtn"), game.Text(key + "/sureText"), game.Text(key + "/cancelText"))
        );
        Open(key, Record(null, "好", false));
        Assert.Equal((0f, "好"), (X(key + "/sureBtn"), game.Text(key + "/sureText")));
        Assert.Null(game.Find(key + "/cancelBtn"));
        Open(key, Record(null, "", false));
        Assert.Null(game.Find(key + "/sureBtn"));
        Open(key, Record(null, null, false));
        Assert.Equal(sure, game.Text(key + "/sureText"));
    }

    [Fact]
    public void Each_way_out_gives_its_own_answer_once()
    {
        // Opens the same question twice, so the second takes the place of the first while it is
        // still showing. The replaced one must call none of its functions, or the list of answers
        // would hold extra words.
        void Ask(bool clickBgClose = true)
        {
            Open(
                "SmallPopWindow",
                new PopData
                {
                    sureFunc = Says("sure"),
                    cancelFunc = Says("cancel"),
                    closeFunc = Says("beside"),
                    ClickBgClose = clickBgClose,
                }
            );
            Open(
                "SmallPopWindow",
                new PopData
                {
                    sureFunc = Says("sure"),
                    cancelFunc = Says("cancel"),
                    closeFunc = Says("beside"),
                    ClickBgClose = clickBgClose,
                }
            );
        }
        Ask();
        game.Click("SmallPopWindow/sureBtn");
        Ask();
        game.Click("SmallPopWindow/cancelBtn");
        Ask();
        game.Click("20,20"); // the player cannot have seen the question yet
        Assert.Equal(["sure", "cancel"], answers);
        // The click a tenth of a second after opening was ignored; after a further 0.6 seconds the
        // same click counts as the way out beside the window.
        game.Advance(0.6f);
        game.Click("20,20");
        Assert.Equal(["sure", "cancel", "beside"], answers);
        Ask(clickBgClose: false);
        game.Click("20,20");
        Assert.NotNull(game.Find("SmallPopWindow"));
    }

    [Fact]
    public void An_answer_may_ask_the_next_question()
    {
        // The callback reopens the very window that is being answered. Closing it after the
        // callback had run would take the second question away, so the close must not hit the new
        // one.
        Open(
            "SmallPopWindow",
            new PopData { tipsLabel = "一", sureFunc = () => Open("SmallPopWindow", new PopData { tipsLabel = "二", showSure = true }) }
        );
        game.Click("SmallPopWindow/sureBtn");
        Assert.Equal("二", game.Text("SmallPopWindow/tipsText"));
        game.Click("SmallPopWindow/sureBtn");
        Assert.False(App.WindowManager.IsShow("SmallPopWindow"));
    }

    [Fact]
    public void A_question_that_must_be_answered_is()
    {
        // There is no cancelFunc here, so cancelling falls to unexpectedFunc, as does CloseAll. A
        // click on sure must call sureFunc alone.
        PopData Question() =>
            new()
            {
                sureFunc = Says("sure"),
                showCancel = true,
                unexpectedFunc = Says("closed"),
            };
        Open("SmallPopTipsWindow", Question());
        game.Click("SmallPopTipsWindow/sureBtn");
        Assert.Equal(["sure"], answers);
        Open("SmallPopTipsWindow", Question());
        game.Click("SmallPopTipsWindow/cancelBtn");
        Assert.Equal(["sure", "closed"], answers);
        Open("SmallPopTipsWindow", Question());
        App.WindowManager.CloseAll();
        Assert.Equal(["sure", "closed", "closed"], answers);
    }

    [Fact]
    public void A_toast_that_has_to_be_read_comes_back_after_another()
    {
        var isRead = false;
        // The first toast is displaced after 1 second of its 3. The second runs from 1 to 3, so at
        // 3.5 the first is back and not yet read. Only after its new showing has ended, by 7.5, is
        // onRead called.
        GameUtils.ToastTips("您离开的对局已结束", 3, onRead: () => isRead = true);
        game.Advance(1);
        GameUtils.ToastTips("复制成功", 2);
        game.Advance(1);
        Assert.Equal("复制成功", game.Text("ToastWindow/tipsText"));
        game.Advance(1.5f);
        Assert.Equal(("您离开的对局已结束", false), (game.Text("ToastWindow/tipsText"), isRead));
        game.Advance(4);
        Assert.Equal((null, true), (game.Find("ToastWindow"), isRead));
    }

    [Fact]
    public void Toasts_take_each_others_place_but_the_networks_own_stands_apart()
    {
        GameUtils.ToastTips("第一句");
        GameUtils.NetToastTips("网络");
        game.Advance(1);
        GameUtils.ToastTips("第二句");
        // The second toast starts at 1 second and is still there at 2.9 but gone at 3.1, so it has
        // its own two seconds or so. The network's toast, started at 0, outlasts it and is gone by
        // 5.1.
        game.Advance(1.9f);
        Assert.Equal(("第二句", "网络"), (game.Text("ToastWindow/tipsText"), game.Text("NetToastWindow/tipsText")));
        game.Advance(0.2f);
        Assert.Equal(["NetToastWindow"], game.Layer("LayerToast"));
        game.Advance(2);
        Assert.Empty(game.Layer("LayerToast"));
    }

    [Fact]
    public void A_bubble_stays_while_it_is_read()
    {
        var tips = App.WindowManager.Open<CommonTipsWindow>("CommonTipsWindow")!;
        tips.ShowDifenTips();
        game.Advance(0.1f);
        Assert.Null(game.Find("maxFen"));
        // A click on the bubble's own content leaves it open, while the one at the corner of the
        // screen closes it.
        game.Click("CommonTipsWindow/horseDifen");
        Assert.NotNull(game.Find("horseDifen"));
        game.Click("20,20");
        Assert.Null(game.Find("CommonTipsWindow"));
        // The window object got from Open is used again after closing, and this time it must show
        // the part that the other kind of tip hid.
        tips.ShowFanTips();
        Assert.NotNull(game.Find("maxFen"));
    }

    [Fact]
    public void A_hint_goes_by_its_own_time_alone()
    {
        App.ControllerManager.Register<PopUpController>(ControllerConst.PopUp);
        GameUtils.PopHint("一", 3);
        game.Advance(1);
        GameUtils.PopHint("二", 4000, isGameTips: true);
        // At 4.5 seconds the first hint's time is long over, yet the second stays: its own 4000
        // runs out between 3.5 and 4.2 seconds after it was shown.
        game.Advance(3.5f);
        Assert.Equal(("二", 0f), (game.Text("HintWindow/label"), game.Get("HintWindow/bg").Transform.LocalPosition.Y));
        game.Advance(0.7f);
        Assert.Null(game.Find("HintWindow"));
        GameUtils.PopHint("三");
        // Without a time the hint does not run out and stays until HideHint.
        game.Advance(20);
        Assert.NotNull(game.Find("HintWindow"));
        GameUtils.HideHint();
        game.Advance(0.1f);
        Assert.Null(game.Find("HintWindow"));
    }
}
