namespace Lumora.Client.Login;

/// <summary>
/// The loading and login screen. This file starts the game up, one step a frame, so that the first picture appears at once.
/// </summary>
public sealed partial class LoadingView : BaseView
{
    /// <summary>Time-out of the version check, in milliseconds.</summary>
    const int VersionTimeout = 1500;
    public Text desText = null!,
        progressText = null!;
    public Toggle gameLegalToggle = null!;
    public SceneObject debugView = null!;
    public SceneObject Ios = null!,
        Official = null!,
        Huawei = null!,
        Oppo = null!,
        Vivo = null!,
        Yingyongbao = null!;
    public SceneObject IosGuestLogin = null!,
        IosWeixinLogin = null!,
        IosAppleLogin = null!,
        IosOtherLogin = null!;
    public SceneObject OfficialGuestLogin = null!,
        OfficialWeixinLogin = null!;
    public SceneObject updateProgressNode = null!;
    public LoadingProgressBar progressBar = null!;
    public SceneObject AgeIcon = null!,
        GameTips = null!,
        LoginBtns = null!,
        customBtn = null!;
    public Text LegalAndroid = null!,
        LegalIos = null!;
    public Text version = null!;
    public Transform Consent = null!;

    /// <summary>What is left of the start-up.</summary>
    readonly Queue<Action> steps = [];

    /// <summary>Runs after the last start-up step, which adds the listeners that a login needs.</summary>
    Action? afterStart;

    /// <summary>The version check was answered.</summary>
    bool receiveUpdateInfo;

    /// <summary>The login has gone on after the version check, which was answered or given up.</summary>
    bool LegalCheckWindow_Opened;

    /// <summary>On Android nobody can sign in before the version check was answered or given up.</summary>
    [SetByCode]
    public bool NoUpdate = true;

    /// <summary>A login goes on by itself, so the buttons stay hidden.</summary>
    [SetByCode]
    public bool WaitAutoLogin;

    /// <summary>The start-up steps have ended, so the host's login answers can be handled.</summary>
    public bool Ready { get; private set; }

    public override ViewConst GetViewKey() => ViewConst.Loading;

    static bool IsAndroid => App.DeviceManager.GetRunningPlatform() == RunningPlatform.Android;

    protected override void OnCreate()
    {
        base.OnCreate();
        Statistic.DeviceBasicInfo();
        Statistic.DeviceGPUInfo();
        DisplayManager.SetQuality();
        App.TicketMgr.initTicketFirstBuy = false;
        foreach (var step in (Action[])[Init_1, Init_2, Init_3, Init_4])
            steps.Enqueue(step);
    }

    protected override void OnStart() => Listen(EventConst.SetServerAddressSuccess, OnGetServerAddress);

    protected override void OnFrame()
    {
        if (steps.TryDequeue(out var step))
            step();
    }

    /// <summary>Step 1: diagnostics.</summary>
    void Init_1()
    {
        if (ShowDiagnostics())
        {
            App.FileUtils.CreateText(App.FileUtils.GetMessageRuntimeLogPath(), "");
            App.FileUtils.CreateText(App.FileUtils.GetLoadAssetRuntimeLogPath(), "");
            if (LogViewer == null)
                createReporter();
        }
        customBtn.SetActive(false);
    }

    SceneObject? LogViewer => Stage.FindComponents<Reporter>(inactive: true).FirstOrDefault()?.Object;

    /// <summary>Shows the developer's panel and the log viewer in a debug run and hides them in any other; true in a debug run.</summary>
    bool ShowDiagnostics()
    {
        Log.Debug($"检测运行平台：{App.DeviceManager.GetRunningPlatform()}");
        var answer = IsAndroid ? Android.SendToJava(AndroidType.IS_DEBUG) : "";
        Log.Debug($"获取IS_DEBUG：{answer}");
        var debug = answer == "1" || Log.IsShowDebug();
        debugView.SetActive(debug);
        LogViewer?.SetActive(debug);
        return debug;
    }

    static void createReporter()
    {
        var template = Resources.Load<Template>("Prefabs/Reporter");
        Log.Debug(template == null ? "Reporter is missing" : "Reporter created");
        template?.Instantiate().KeepOnLoad();
    }

    /// <summary>Step 2: the login buttons and the version check.</summary>
    void Init_2()
    {
        UpdateUI();
        App.LoginManager.ClearState();
        if (IsAndroid)
        {
            Log.Debug("检查登陆信息");
            Listen(AndroidVersionManager.GET_VERSION_INFO, OnGetVersionInfo);
            AndroidVersionManager.checkoutUpdate();
            TimerManager.Instance.doOnce(VersionTimeout, StopAwaitingVersion);
            GameTips.SetActive(Android.GetChannel() == AndroidChannel.YINGYONGBAO);
        }
        else if (!LegalTexts.IsAgreed)
            App.WindowManager.Open(WindowConst.LegalCheckWindow);
    }

    void OnGetVersionInfo(object? obj)
    {
        receiveUpdateInfo = true;
        Once(() =>
        {
            Log.Debug("收到登陆信息");
            if (!LegalTexts.IsAgreed)
                App.WindowManager.Open(WindowConst.LegalCheckWindow);
            NoUpdate = false;
            AutoLogin();
        });
    }

    void StopAwaitingVersion()
    {
        if (!this.IsAlive() || receiveUpdateInfo || AndroidVersionManager.need_update)
            return;
        Once(() =>
        {
            Log.Debug("等待1.5秒未收到更新信息，继续处理后续流程");
            NoUpdate = false;
            AutoLogin();
            if (!WaitAutoLogin)
                App.WindowManager.Open(WindowConst.LegalCheckWindow);
        });
    }

    /// <summary>Continues after the version check, once per screen and not before the last start-up step.</summary>
    void Once(Action goOn)
    {
        if (LegalCheckWindow_Opened)
            return;
        LegalCheckWindow_Opened = true;
        if (Ready)
            goOn();
        else
            afterStart = goOn;
    }

    /// <summary>Step 3: requests the launch configuration.</summary>
    void Init_3()
    {
        Android.SendToJava(AndroidType.ClearBannerAd);
        App.Http.initServer(App.GlobalData.httpSvr);
        Listen(HttpMsg.LaunchConfig, OnLaunchConfig);
        MahjongHttpCmd.GetLaunchConfig();
    }

    /// <summary>Step 4: initialises the managers.</summary>
    void Init_4()
    {
        App.AppGuideManager.resetData();
        loginType = LoginType.Unknow;
        Log.Debug("LoadingView Start");
        Statistic.Launch();
        Statistic.EnterLoginView();
        App.MainController.Init();
        gameLegalToggle.IsOn = LegalTexts.IsAgreed;
        Listen(EventConst.UnlockLogin, UnlockLogin);
        ShowDiagnostics();
        Ready = true;
        afterStart?.Invoke();
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios)
        {
            WeChatController.Instance.APP_ID = Stage.Single<ClientSettings>().MessengerAppId;
            AutoLogin();
        }
        // This store signs its players in without a press.
        if (Android.GetChannel() == AndroidChannel.YINGYONGBAO && !WaitAutoLogin)
            AskChannel();
    }

    void OnGetServerAddress(object? obj)
    {
        if (WaitAutoLogin)
            Log.Debug("LoadingView.OnGetServerAddress Start Auto Login");
        WaitAutoLogin = false;
    }

    void OnLaunchConfig(object? obj)
    {
        var answer = Json.Parse(obj);
        if (answer.Int("code", -1) != 0)
            return;
        var config = answer.Get("data").Get("config");
        GameUtils.Gray = config.Int("gray") == 1;
        if (GameUtils.Gray)
        {
            App.DisplayUtils.SetGray(Object);
            App.DisplayUtils.SetGray(App.WindowManager.GetWindowObject(WindowConst.LegalCheckWindow));
        }
        GameUtils.useSocketConfig = config.Int("goConfig") == 1;
        Log.Debug($"读取配置接口：使用socket={GameUtils.useSocketConfig}");
    }

    // ---- customer service and repair ----

    void OnCustomServiceBtnClick()
    {
        GameUtils.CustomService();
        Statistic.CustomerServiceAtLogin();
    }

    /// <summary>Deletes the bundle list and all stored settings, and starts the game again.</summary>
    void DeleteDownLoadAssets()
    {
        Statistic.RepairShown();
        App.WindowManager.Open(
            WindowConst.SmallPopWindow,
            new PopData
            {
                tipsLabel = "将清除这台电脑上的游戏资源和声音、画面等全部设置，并重新启动游戏。\n账号、金币和战绩不受影响。",
                sureLabel = "重置并重启",
                cancelLabel = "取消",
                ClickBgClose = false,
                cancelFunc = () => { },
                sureFunc = () =>
                {
                    Statistic.RepairConfirmed();
                    var list = AssetBundleMgr.Instance.GetConfigPath();
                    Log.Trace($"配置文件地址：{list}");
                    if (File.Exists(list))
                        File.Delete(list);
                    App.LocalStorage.DeleteAll();
                    Stage.Host.System.Restart();
                },
            }
        );
    }
}
