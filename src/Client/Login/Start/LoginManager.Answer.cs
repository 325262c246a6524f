/*
 * Turns the server's answer to an HTTP login into a signed-in player with a socket connection.
 * Both handlers pass the raw body to TakeLogin, which deals with a success or a ban and hands
 * anything else back: the account login then goes to TryAgain, the session login falls back to the
 * request in loginRequest. OnLoginSuccess works in a fixed order: the player's data and Uid, the
 * LoginSuccess event, the server and socket, then what is kept for the next login. Later steps
 * read GameContext.Uid and the loaded player data, so TakePlayer has to stay in front.
 */
namespace Lumora.Client.Login;

/// <summary>The answer to the HTTP login: stores the player's data, chooses a server and connects.</summary>
public sealed partial class LoginManager
{
    /// <summary>The codes of the answer that matter here.</summary>
    const int Success = 0,
        Barred = 221;

    static ConnectManager Connection => App.ConnManager;

    internal void OnHttpLogin(object? body)
    {
        // Adds to loginFailTimes: TryAgain repeats the request while the count is below five and
        // shows this reason only when five is reached.
        if (!TakeLogin(body, out _))
            TryAgain(false, Json.Parse(body).Text("msg", Expired));
    }

    /// <summary>A rejected stored session is deleted and a normal login follows.</summary>
    internal void OnHttpSessionLogin(object? body)
    {
        if (TakeLogin(body, out var code))
            return;
        Log.Debug(code == null ? "HttpSessionLogin Fail" : $"HttpSessionLogin Fail, error code is: {code}");
        App.LocalStorage.DeleteKey(LocalStorageKey.SessionKey);
        App.LocalStorage.DeleteKey(LocalStorageKey.DebugIDKey);
        Log.Debug("OnHttpSessionLogin");
        // Bypasses TryAgain, so a rejected session does not add to loginFailTimes. Without a
        // request nothing is sent.
        if (GetLoginRequest() is { } request)
            MahjongHttpCmd.login(request);
    }

    /// <summary>Handles a successful login or a ban; false for any other answer.</summary>
    bool TakeLogin(object? body, out int? code)
    {
        var answer = HttpManager.ConvertResData<BaseHttpResponse<BeanResHttpLogin>>(body);
        code = answer?.code;
        if (answer is { code: Barred })
        {
            // True although nobody signs in: a ban ends the attempt, and false would make the
            // callers send another login.
            TellBarred(answer.data?.blackUserInfo);
            return true;
        }
        // Code 0 without data also counts as a failure, because the steps of a success read the
        // data.
        if (answer is not { code: Success, data: not null })
            return false;
        // The raw text goes along because TakePlayer parses it again as JSON for setData.
        OnLoginSuccess(answer, (string)body!);
        return true;
    }

    static void TellBarred(BlackUserInfo? ban)
    {
        // A ban with days = 3 ends at startTime + 3 * Day; the sum is then multiplied by 1000 for
        // the formatter, and the cast makes the product 64-bit. Without ban data, or with 0 days,
        // the sentence about the end is left out.
        var end = ban is { days: > 0 }
            ? $"该处罚将于{App.DateUtils.GetFormatBySecond((ban.startTime + ban.days * (long)DateUtils.Day) * 1000, DateStyle.DateAndTimeWithDashes)}后结束，"
            : "";
        App.WindowManager.Open(
            WindowConst.SmallPopWindow,
            new PopData
            {
                tipsLabel =
                    $"因用户投诉并经平台审核，您有涉嫌利用本平台赌博的行为！对于您的处罚如下：禁止登录游戏，{end}请严格遵守平台要求：绿色游戏-远离赌博！",
                needClose = true,
                ClickBgClose = false,
                showSure = true,
                sureFunc = () => App.MessageCenter.Dispatch(EventConst.UnlockLogin),
            }
        );
    }

    public void OnLoginSuccess(BaseHttpResponse<BeanResHttpLogin>? answer, string text)
    {
        if (answer?.data is not { } login)
            return;
        // With Uid 0 the check is skipped. With Uid 7 an answer for 7 goes on, while one for 9, or
        // one without userInfo, logs out before any data is overwritten.
        if (GameContext.Uid > 0 && GameContext.Uid != login.userInfo?.uid)
        {
            // A renewed login led to a new account, because the old one was deleted meanwhile. The screen still shows that one.
            GameUtils.Logout(true);
            return;
        }
        // Must precede the event, so that its listeners find Uid and loginData filled.
        TakePlayer(login, text);
        App.MessageCenter.Dispatch(EventConst.LoginSuccess);
        App.Socket.SetAvailableServers(Connection.GetAllServer());
        // The socket gets the server list and its address before the connection is started on the
        // next line.
        App.Socket.InitServer(ChooseServer(login));
        Connection.CheckStartConnectSocket();
        LoginLog();
        KeepCredentials(login);
        PlatformUtils.LoginOver();
        UpdateLoginProgress(LoginProgressType.Login, 100);
        App.ControllerManager.ApplyFunc(ControllerConst.Game, GameConst.ClearResultData);
        AskScores(PlayerInfoMgr.Instance);
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios)
            PurchaseManager.Instance.CheckVerifyPurcahse();
        // Runs after KeepCredentials, which may call ClearSession, so the new session is written
        // after that clearing.
        KeepSession(login);
        App.MainController.CheckParallelLoginSteps();
        RedPointManager.Instance.Init();
    }

    /// <summary>From here on the player is signed in.</summary>
    static void TakePlayer(BeanResHttpLogin login, string text)
    {
        NewHallView.hasOpenGift = false;
        var data = PlayerInfoMgr.Instance.loginData;
        // Uid is read back from this data two lines below, so the data has to be set first.
        data.setData(login, Json.Parse(text)!);
        GameContext.loginSuccess = true;
        GameContext.Uid = data.userInfo.uid;
        GameContext.ClaimNumber();
        App.NoticeManager.checkAfterLogin = true;
        TAUtils.SetCommonProperties();
        if (login.isNew)
            GameUtils.SetPlayerLocalStorage(LocalStorageKey.FirstVersion, GlobalConst.GetVerClient());
        App.NoticeManager.UpdateHideVersionReward();
        App.Http.usePriority = true;
    }

    /// <summary>The next login may use this session instead of the account.</summary>
    static void KeepSession(BeanResHttpLogin login)
    {
        // A missing fc is stored as 0, whereas an empty gameSession leaves the stored key as it
        // was.
        App.LocalStorage.SetInt(LocalStorageKey.SessionGrayScaleKey, login.fc?.gameSessionLogin ?? 0);
        if (!string.IsNullOrEmpty(login.gameSession))
            App.LocalStorage.SetString(LocalStorageKey.SessionKey, login.gameSession);
    }

    /// <summary>The server of the player's room, else the least loaded one for the kind of game played last.</summary>
    string ChooseServer(BeanResHttpLogin login)
    {
        // Each lookup reports "none" by a text of length 0, which leads to the next one. With
        // homeId 0 and ioshomeid 12 the Level default is tried, then the kind played last, then
        // HomeType.None; if that fails too, the player gets a notice whose button unlocks the
        // login.
        var server =
            login.homeId >= 1 ? Connection.GetServerByRoom(login.homeId)
            : login.ioshomeid >= 1 ? Connection.GetDefaultServer(HomeType.Level, false)
            : "";
        if (server.Length == 0)
            server = Connection.GetDefaultServer((HomeType)App.LocalStorage.GetInt(LocalStorageKey.LastPlayHomeType), true);
        if (server.Length == 0)
            server = Connection.GetDefaultServer(HomeType.None, true);
        if (server.Length == 0)
        {
            var advice = GameUtils.HasCustomService ? "请联系客服处理" : "请稍后再试";
            SmallPopWindow.ShowNotice($"当前服务器出错，{advice}", "确 定", () => App.MessageCenter.Dispatch(EventConst.UnlockLogin));
        }
        return server;
    }

    void KeepCredentials(BeanResHttpLogin login)
    {
        // Decides by the type the connection recorded, not by loginRequest; types without a case
        // store nothing.
        switch (Connection.LastLoginType)
        {
            case LoginRequestType.Doz:
                Keep("登录成功，保存本地缓存：DozLogin", LocalStorageKey.DozLogin, "True");
                break;
            case LoginRequestType.Weixin or LoginRequestType.WxSession:
                if (!string.IsNullOrEmpty(login.refresh))
                    Keep("存储微信refresh", LocalStorageKey.WeixinRefresh, login.refresh);
                // Sent even when the answer brought no refresh text, and only for a login by
                // WxSession.
                if (Connection.LastLoginType == LoginRequestType.WxSession)
                    MahjongHttpCmd.SyncAppleWeixinUserInfo(login.refresh ?? "");
                break;
            case LoginRequestType.Apple:
                if (!string.IsNullOrEmpty(login.session))
                    Keep("存储苹果session", LocalStorageKey.AppleSession, login.session);
                break;
        }

        void Keep(string note, string key, string value)
        {
            Log.Debug(note);
            // Clears first and writes afterwards; the other way round the clearing could take the
            // new value with it. Only the note is logged, since the value is a credential.
            Connection.ClearSession();
            App.LocalStorage.SetString(key, value);
        }
    }

    void AskScores(PlayerInfoMgr player)
    {
        if (player.ScoreData == null)
        {
            // The listener is added before the request goes out, so the answer cannot miss it;
            // AddOnce suits the single answer. Scores that are already loaded are not requested
            // again.
            App.MessageCenter.AddOnce(HttpMsg.SCOREINFO, OnScoreInfo);
            MahjongHttpCmd.GetScoreInfo(GameContext.Uid);
        }
        if (player.FriendScoreData == null)
            MahjongHttpCmd.GetFriendScoreInfo(GameContext.Uid);
    }

    void OnScoreInfo(object? body)
    {
        // An answer that cannot be converted leaves null, so the next AskScores requests the
        // scores again.
        PlayerInfoMgr.Instance.ScoreData = HttpManager.ConvertResData<ScoreInfoResult>(body)?.data;
    }

    public static void LoginLog()
    {
        // Needs GameContext.Uid, which TakePlayer sets.
        Statistic.LoginResult(succeeded: true);
        MWStatistic.Instance.SetUserId($"{GameContext.Uid}");
        MWStatistic.Instance.Login();
    }
}
