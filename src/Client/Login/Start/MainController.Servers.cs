namespace Lumora.Client.Login;

/// <summary>
/// Handles the server list and the login gates (version, code patch, bundles), and failed HTTP requests. The bundle preload and the
/// configuration step run in parallel with the login; the lobby or table opens when both have ended.
/// </summary>
public sealed partial class MainController
{
    /// <summary>Failures before the player is asked.</summary>
    const int MostFailures = 5;

    int failTimes;
    bool hasSetDefyServer;
    ParallelLoginState preloadAbState,
        configState;

    /// <summary>The list has been requested again, from the app review server.</summary>
    public bool hasGetServer;

    static ClientSettings Settings => Stage.Current.Single<ClientSettings>();

    static void Report(LoginProgressType step, float percent) => App.LoginManager.UpdateLoginProgress(step, percent);

    // ---- the list ----

    void OnGetServerAddress(object? msg) => HandleGetServerAddress(msg, true);

    void OnServerInfoReconnect(object? msg) => HandleGetServerAddress(msg, false);

    public void HandleGetServerAddress(object? msg, bool isLogin)
    {
        var json = Json.Parse(msg);
        ReadGrade(json);
        // During maintenance the login would fail anyway.
        if (isLogin && GameUtils.CheckShowMaintanence(json))
            return;
        if (
            HttpManager.ConvertResData<BaseHttpResponse<BeanResGetServer>>(msg)
            is not { code: 0, data: { gameWebServer: [var webServer, ..] } list }
        )
        {
            OnGetServerFail(isLogin);
            return;
        }
        if (!hasSetDefyServer)
            App.Http.initServer(webServer);
        if (!hasGetServer && IsReviewServer(webServer))
        {
            Log.Debug("GetServer twice");
            hasGetServer = true;
            Report(LoginProgressType.GetServer, 50);
            MahjongHttpCmd.GetServer(App.GlobalData.VerClient);
            return;
        }
        Report(LoginProgressType.GetServer, 100);
        if (
            CheckNeedUpdate(list.VersionInfo)
            || UpdateManager.Instance.CheckPatch(json as JsonObject)
            || AssetBundleMgr.Instance.CheckNeedUpdate(() => HandleGetServerAddress(msg, isLogin))
        )
            return;
        CheckParallelLoginSteps();
        PerformanceUtils.CheckTargetFrameRate();
        Statistic.DeviceScreenInfo();
        App.ConnManager.SetServerList(list.AllServers());
        if (isLogin)
            App.LoginManager.CheckLogin();
        else if (!App.ConnManager.GetIsLogined(GameSocketType.Game))
            App.Socket.Reconnect(true);
    }

    /// <summary>Stores "lvgrade"; an unusual value raises "ShowCustomBtn" once per installation.</summary>
    static void ReadGrade(JsonNode? json)
    {
        if (json.Int("code", -1) != 0 || !json.Get("data").Has("lvgrade"))
            return;
        App.NoticeManager.lvgrade = json.Get("data").Int("lvgrade");
        Log.Debug($"lvgrade {App.NoticeManager.lvgrade}");
        if (
            App.NoticeManager.lvgrade == NoticeManager.UsualGrade
            || GameUtils.GetLocalStorage(LocalStorageKey.LoadingViewShowCustom) == "1"
        )
            return;
        GameUtils.SetLocalStorage(LocalStorageKey.LoadingViewShowCustom, "1");
        App.MessageCenter.Dispatch(EventConst.ShowCustomBtn);
    }

    public bool IsReviewServer(string str) =>
        Settings.ReviewHost.Length > 0 && str.Contains(Settings.ReviewHost, StringComparison.OrdinalIgnoreCase);

    /// <summary>True when a forced update stops the login.</summary>
    public bool CheckNeedUpdate(BeanVersionInfo? info)
    {
        Statistic.LoginFlow(Statistic.LoginStep.Version);
        // Android has compared the versions at start-up.
        if (App.DeviceManager.GetRunningPlatform() != RunningPlatform.Android)
        {
            App.NoticeManager.versionInfo = info;
            if (info is { updatePoly: 1, version: { } newest } && GameUtils.CompareVersion(GlobalConst.GetVerClient(), newest) < 0)
            {
                App.WindowManager.Open(WindowConst.UpdateNoticeWindow, info);
                return true;
            }
        }
        Report(LoginProgressType.UpdateToAppStore, 100);
        return false;
    }

    /// <summary>After failures, falls back to the default address and ignores the one in later server lists.</summary>
    public void CheckServerForDefy()
    {
        if (App.GlobalData.env != EnvName.Prod)
        {
            Log.Debug("非正式服无需切换到高防地址");
            return;
        }
        var own = App.GlobalData.GetDefaultServerAddr(EnvName.Prod);
        if (App.Http.serverUrl == own || IsReviewServer(App.Http.serverUrl))
        {
            Log.Debug("无需切换到高防");
            return;
        }
        Log.Debug("切换到高防地址");
        hasSetDefyServer = true;
        App.Http.initServer(own);
    }

    void OnGetServerFail(bool isLogin)
    {
        if (++failTimes < MostFailures)
        {
            AskAgain();
            return;
        }
        failTimes = 0;
        SmallPopWindow.ShowNotice(
            "连接服务器失败，请重试",
            "重 试",
            () =>
            {
                CheckServerForDefy();
                AskAgain();
            }
        );

        void AskAgain()
        {
            if (isLogin)
                MahjongHttpCmd.GetServer(App.GlobalData.VerClient);
            else
                MahjongHttpCmd.GetServerForReconnect(App.GlobalData.VerClient);
        }
    }

    // ---- parallel steps ----

    /// <summary>Called when the gates are passed, and again after the HTTP login.</summary>
    public void CheckParallelLoginSteps()
    {
        if (preloadAbState == ParallelLoginState.NotStarted)
        {
            preloadAbState = ParallelLoginState.Doing;
            // Nothing to load, so no callback would come.
            if (!AssetBundleMgr.Instance.CheckPreloadAssetBundle(EndPreload))
                EndPreload();
        }
        else
            Report(LoginProgressType.PreloadAssetBundle, 100);
        if (GameContext.Uid <= 0)
            return;
        if (configState == ParallelLoginState.NotStarted)
        {
            configState = ParallelLoginState.Doing;
            ReqLoginConfig();
        }
        else
            Report(LoginProgressType.GetConfig, 100);
    }

    void EndPreload()
    {
        preloadAbState = ParallelLoginState.End;
        Report(LoginProgressType.PreloadAssetBundle, 100);
        CheckHandlePlayerInfo();
    }

    void ReqLoginConfig()
    {
        Report(LoginProgressType.GetConfig, 100);
        configState = ParallelLoginState.End;
        CheckHandlePlayerInfo();
    }

    void CheckHandlePlayerInfo()
    {
        if (preloadAbState != ParallelLoginState.End || configState != ParallelLoginState.End)
            return;
        App.ConnManager.isReadyHandlePlayerInfo = true;
        App.ConnManager.CheckHandlePlayerInfo();
    }

    // ---- the account ----

    /// <summary>A player with two accounts must choose one; otherwise the login continues.</summary>
    void OnCheckAccount(object? obj)
    {
        var answer = Json.Parse(obj);
        var code = answer.Int("code", -1);
        // The answer is a credential: never log it.
        Log.Debug($"检测是否已有账号 返回结果：{code}");
        if (code == 0 && answer.Get("data") is JsonObject data)
        {
            if (App.LoginManager.loginRequest is { type: LoginRequestType.Weixin } request && data.Has("refreshCode"))
                (request.type, request.code) = (LoginRequestType.WxSession, data.Text("refreshCode"));
            if (data.Int("sel") == 1)
            {
                Log.Debug("twoAccount");
                App.WindowManager.Open(WindowConst.BindAccountWindow, data.Get("ret"));
                return;
            }
        }
        Log.Debug(" one Account");
        GoOnToLogin();
    }

    public void GoOnToLogin()
    {
        App.LoginManager.loginStep = 1;
        Report(LoginProgressType.CheckAccount, 100);
        App.LoginManager.CheckLogin();
    }

    void OnGetMyInfo(object? res)
    {
        if (Json.Parse(res) is not { } answer || !GameUtils.CheckHttpResData(answer))
            return;
        var (data, login) = (answer.Get("data"), PlayerInfoMgr.Instance.loginData);
        if (login.wallet.HasChangedSince(App.Http.AnsweredRequest))
        {
            MahjongHttpCmd.GetMyInfo();
            return;
        }
        PlayerInfoMgr.Instance.UpdateAllData(data);
        login.wallet.Set(RewardType.Bean, data.Long("bean", login.bean));
        login.hyInfo.SetUserInfoFromServerData(data.Get("hyInfo"));
        if (data.Has("profileInfo"))
            login.profileInfo.SetUserInfoFromServerData(data.Get("profileInfo"));
    }

    // ---- failed requests ----

    void OnHttpError(object? msg)
    {
        GameUtils.HideRequstMask();
        switch (msg as string)
        {
            case HttpMsg.HttpLogin or HttpMsg.HttpSessionLogin or HttpMsg.HttpCheckAccount:
                App.LoginManager.OnRelogin(false);
                break;
            case HttpMsg.HttpGetServer:
                OnGetServerFail(true);
                break;
            case HttpMsg.HttpServerInfoForReconnect:
                break; // the socket goes on trying, and asks the player
            case HttpMsg.HttpServerInfo or HttpMsg.HttpServerInfoForExtend:
                OnGetServerFail(false);
                break;
            case HttpMsg.HttpBindAccount:
                GameUtils.ToastTips("账号合并失败,请重试");
                break;
            case HttpMsg.PREPAY:
                GameUtils.ToastTips("支付失败，请稍后再试");
                break;
            case HttpMsg.HttpIosPurchaseCallBack:
                PurchaseManager.Instance.OnVerifyPuchaseError();
                break;
            case HttpMsg.DEVICE_TOKEN:
                NotificationMgr.Instance.OnSendTokenError();
                break;
        }
        Log.Warn($"请求出错 error {msg}");
    }
}
