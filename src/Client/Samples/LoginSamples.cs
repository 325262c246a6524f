/*
 * Sets up the windows met before and around signing in: the start screen, consent, updates,
 * notices, account choice and real-name check. The scenes that need the start screen get it from
 * StartScreen, which creates the view directly on the sample canvas, while the others go through
 * Open and the window manager. Some windows get their content as arguments; for the update offer
 * and the real-name check it is put in a manager first, so there the order of the calls matters.
 */
namespace Lumora.Client.Samples;

/// <summary>The windows around the login.</summary>
static class LoginSamples
{
    /// <summary>
    /// Six numbered lines with real line breaks, long enough to try how the update windows handle a
    /// long text.
    /// </summary>
    const string Long =
        "1. 全新的翠岭水乡大厅，山水随时间流转；\n2. 新增“无限胡不洗牌”玩法；\n3. 好友房支持加局，一局不过瘾再来一局；\n4. 修复了部分机型结算时卡顿的问题；\n5. 听牌提示更清楚，一眼看懂还剩几张；\n6. 优化断线重连，网络不好也能接着打。";

    [WindowSample("LoadingView")]
    static void Start() => StartScreen();

    [WindowSample("LoadingView", "a login under way")]
    static void LoggingIn()
    {
        var view = StartScreen();
        // Waits two seconds so that the start-up steps have had their turn, then closes the
        // consent window before the progress appears. The progress is passed as text, here 60.
        TimerManager.Instance.doOnce(
            2000,
            () =>
            {
                App.WindowManager.Close(WindowConst.LegalCheckWindow);
                view.ShowProgress();
                view.OnUpdateProgress("60");
            }
        );
    }

    [WindowSample("DebugView")]
    static void Developer()
    {
        var view = StartScreen();
        // The start-up steps hide the panel outside debug runs.
        TimerManager.Instance.doOnce(2000, () => view.debugView.SetActive(true));
    }

    static LoadingView StartScreen()
    {
        // Consent is marked as given before the view is created, so its start-up steps already
        // find it. The view is returned for callers that go on to change it.
        LegalTexts.IsAgreed = true;
        return Templates.Instantiate<LoadingView>("LoadingView", SampleCanvas.Ground);
    }

    [WindowSample("LegalCheckWindow")]
    static void Consent()
    {
        // Puts the start screen up first so that it lies behind the consent window.
        StartScreen();
        Open(WindowConst.LegalCheckWindow);
    }

    [WindowSample("OtherLoginWindow")]
    static void Other() => Open(WindowConst.OtherLoginWindow);

    /// <summary>
    /// The casts fix both callbacks as Action, since Open takes its data as plain objects.
    /// </summary>
    [WindowSample("DisclaimerWindow")]
    static void Guest() => Open(WindowConst.DisclaimerWindow, (Action)(() => { }), (Action)(() => { }));

    [WindowSample("LogoutWindow")]
    static void Logout() => Open(WindowConst.LogoutWindow);

    [WindowSample("LogoutPhoneWindow")]
    static void LogoutByPhone() => Open(WindowConst.LogoutPhoneWindow);

    /// <summary>
    /// The award is a list of colon-joined pairs separated by commas, two of them here.
    /// ForcedUpdate passes an empty one, which leaves the offer without a reward.
    /// </summary>
    [WindowSample("AndroidUpdateWindow")]
    static void Update() => Offer(0, "新增好友房加局，修复已知问题。", "10001:5000,10002:10");

    [WindowSample("AndroidUpdateWindow", "forced, long")]
    static void ForcedUpdate() => Offer(1, Long, "");

    [WindowSample("UpdateNoticeWindow")]
    static void TooOld() =>
        Open(WindowConst.UpdateNoticeWindow, new BeanVersionInfo { updateContent = Long, updateAward = "10001:5000,10002:10" });

    [WindowSample("SvrBoardWindow")]
    static void Notice() =>
        Open(
            WindowConst.SvrBoardWindow,
            new PopUpStruct
            {
                type = PopUpStruct.Notice,
                text = "亲爱的雀友：中秋佳节，登录即送月饼礼盒，好友房房费全免。&翠岭运营团队 9月15日",
            }
        );

    /// <summary>
    /// Here \\n is a backslash followed by an n, two characters and no line break, unlike the
    /// breaks in Long. The middle sentence is repeated six times to make the text long, and an
    /// ampersand stands before the signature, as in Notice.
    /// </summary>
    [WindowSample("SvrBoardWindow", "maintenance, long")]
    static void Maintenance() =>
        Open(
            WindowConst.SvrBoardWindow,
            new PopUpStruct
            {
                type = PopUpStruct.Maintenance,
                text =
                    "为了给您带来更好的游戏体验，我们将于今晚零点至六点停服维护。\\n"
                    + string.Concat(Enumerable.Repeat("维护期间无法登录游戏，未完成的好友房会自动解散，房费在维护结束后退还。\\n", 6))
                    + "&翠岭运营团队",
            }
        );

    [WindowSample("GameLegalWindow")]
    static void Agreement() => Open(WindowConst.GameLegalWindow, GameLegelType.UserLegal);

    [WindowSample("GameLegalWindow", "short")]
    static void Age() => Open(WindowConst.GameLegalWindow, GameLegelType.AgeTips);

    /// <summary>
    /// Sets a short name beside a long one. Coins are quoted strings in this JSON, and 98765432100
    /// is far above the 32-bit limit of 2147483647, so the amount must not pass through an int.
    /// </summary>
    [WindowSample("BindAccountWindow")]
    static void TwoAccounts() =>
        Open(
            WindowConst.BindAccountWindow,
            Json.Parse(
                $$"""
                [{"userid":178359,"nickname":"荔湾阿梅","coin":"128600","createtime":"2024-03-08 10:00:00","avtarUrl":"{{SamplePictures.Face(
                    0
                )}}","identifier":"a"},
                 {"userid":20417733,"nickname":"东山口最会打麻将的老街坊陈伯","coin":"98765432100","createtime":"2025-11-20 10:00:00","avtarUrl":"{{SamplePictures.Face(
                    2
                )}}","identifier":"b"}]
                """
            )
        );

    [WindowSample("RealNameWindow")]
    static void Unverified() => RealName(0, "10001:5000,10002:10");

    [WindowSample("RealNameWindow", "verified, no reward")]
    static void IsVerified() => RealName(2, "");

    /// <summary>
    /// Replaces the whole record, so nothing stays from an earlier scene, and does so before
    /// opening, because the window is given no data.
    /// </summary>
    static void RealName(int state, string award)
    {
        App.NoticeManager.realNameInfo = new() { verifyState = state, idCardAward = award };
        Open(WindowConst.RealNameWindow);
    }

    static void Offer(int forced, string content, string award)
    {
        // The window opens without arguments, so the manager has to hold the offer first. The
        // forced argument goes into updatePoly: 1 for the forced scene, 0 otherwise.
        AndroidVersionManager.Current.Take(
            new JsonObject
            {
                ["updateType"] = 1,
                ["updatePoly"] = forced,
                ["updateTitle"] = "3.3.6 版本更新",
                ["updateContent"] = content,
                ["updateAward"] = award,
                ["version"] = "3.3.6",
            }
        );
        Open(WindowConst.AndroidUpdateWindow);
    }

    static void Open(string key, params object?[] data) => App.WindowManager.Open(key, data);
}
