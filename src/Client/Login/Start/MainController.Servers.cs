/*
 * Turns an answer with the server list into a continued login or a renewed connection. Both enter
 * HandleGetServerAddress, where isLogin decides the last step and which request is repeated after
 * a failure. The answer sets the HTTP address and then has to pass the gates in order; a gate that
 * holds ends the pass, and the patch and bundle gates lead to a new pass later. hasGetServer and
 * hasSetDefyServer carry decisions from one answer to the next.
 */
namespace Lumora.Client.Login;

/// <summary>
/// Handles the server list, and the gates that the login passes with it: the game's version, the code patch and the bundles.
/// </summary>
public sealed partial class MainController
{
    /// <summary>Failures before the player is asked.</summary>
    const int MostFailures = 5;

    /// <summary>
    /// Login and reconnect share this count; it returns to zero when the player is asked.
    /// </summary>
    int failTimes;
    bool hasSetDefyServer;

    /// <summary>The list has been requested again, from the app review server.</summary>
    public bool hasGetServer;

    static ClientSettings Settings => Stage.Current.Single<ClientSettings>();

    static void Report(LoginProgressType step, float percent) => App.LoginManager.UpdateLoginProgress(step, percent);

    void OnGetServerAddress(object? msg) => HandleGetServerAddress(msg, true);

    void OnServerInfoReconnect(object? msg) => HandleGetServerAddress(msg, false);

    public void HandleGetServerAddress(object? msg, bool isLogin)
    {
        // The loose JSON serves the grade, maintenance and patch checks. The grade is read before
        // the first exit, so it is stored during maintenance too.
        var json = Json.Parse(msg);
        ReadGrade(json);
        // During maintenance the login would fail anyway.
        if (isLogin && GameUtils.CheckShowMaintanence(json))
            return;
        // A code other than 0, missing data or an empty gameWebServer list counts as a failure. Of
        // several web servers the first is used.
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
        // The flag is set before the second request, so an answer that names the review server
        // again goes on instead of asking forever.
        if (!hasGetServer && IsReviewServer(webServer))
        {
            Log.Debug("GetServer twice");
            hasGetServer = true;
            Report(LoginProgressType.GetServer, 50);
            MahjongHttpCmd.GetServer(App.GlobalData.VerClient);
            return;
        }
        Report(LoginProgressType.GetServer, 100);
        // The first gate that returns true skips the rest. After a patch step UpdateManager
        // requests the list anew, while the bundle gate runs this method again with the same
        // message.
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
        // A missing code reads as -1, so such an answer leaves the stored grade alone.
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

    /// <summary>
    /// Without the length check an empty ReviewHost would match any address, because every string
    /// contains the empty one.
    /// </summary>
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
            // Null info, another updatePoly or a client that is not older lets the login pass,
            // though versionInfo has been stored by then.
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
        // Failures one to four ask again at once; the fifth shows the notice, and pressing its
        // button starts a new count.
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
}
