namespace Lumora.Client.Lobby;

/// <summary>The settings: switches that are saved when tapped, the version, and the account buttons.</summary>
public sealed class SettingWindow : BaseWindow
{
    /// <summary>The visible buttons share a row of this width.</summary>
    const float RowWidth = 1015;

    public CToggleSwitch musicTs0 = null!,
        musicTs1 = null!,
        langTs0 = null!,
        gameTs0 = null!,
        gameTs1 = null!,
        gameTs2 = null!,
        HandOnTs = null!,
        yakuAniBtnObj = null!;

    /// <summary>Only for what can vibrate. A desktop's template has neither.</summary>
    public CToggleSwitch? virbrateTs,
        HuVibrator;
    public SceneObject quitBtn = null!,
        ruleBtn = null!,
        quitGameBtn = null!,
        customBtn = null!;
    public SceneObject? androidLabels,
        iosLabels;

    /// <summary>Links to pages that the game does not bring along.</summary>
    public SceneObject[] legalPages = [];
    public Text verTxt = null!;

    (CToggleSwitch? Switch, string Key)[] Switches =>
        [
            (HuVibrator, LocalStorageKey.HuVibrator),
            (musicTs0, LocalStorageKey.MusicOn),
            (musicTs1, LocalStorageKey.SoundOn),
            (virbrateTs, LocalStorageKey.Vibrate),
            (langTs0, LocalStorageKey.LocalLanguage2),
            (gameTs0, LocalStorageKey.ZoomEnable),
            (gameTs1, LocalStorageKey.SlideOn),
            (gameTs2, LocalStorageKey.EffectEnable),
            (HandOnTs, LocalStorageKey.HandOn),
            (yakuAniBtnObj, LocalStorageKey.YakuAniSwitch),
        ];

    static bool IsAndroid => App.DeviceManager.GetRunningPlatform() == RunningPlatform.Android;
    static bool InHall => App.SceneController.GetCurSceneKey() == SceneConst.Hall;

    public override void Open(object?[] data)
    {
        base.Open(data);
        Statistic.SettingsShown();
        ReadSwitches();
        musicTs0.SetTabCallback(App.AudioManager.FollowMusicSwitch);
        yakuAniBtnObj.SetTabCallback(Statistic.SettingsPatternEffects);
        quitBtn.SetActive(InHall);
        quitGameBtn.SetActive(
            IsAndroid && InHall && Android.GetChannel() is AndroidChannel.VIVO or AndroidChannel.VIVOAD or AndroidChannel.OPPO
        );
        androidLabels?.SetActive(IsAndroid);
        iosLabels?.SetActive(!IsAndroid);
        customBtn.SetActive(false); // the lobby leads there
        var hasLegalPages = ClientSettings.IsPage(Stage.Single<ClientSettings>().WebContentHost);
        foreach (var link in legalPages)
            link.SetActive(hasLegalPages);
        PlaceButtons();
        verTxt.Value = Version();
    }

    protected override void OnStart()
    {
        ReadSwitches();
        PlaceButtons();
    }

    void ReadSwitches()
    {
        foreach (var (toggle, key) in Switches)
        {
            toggle?.type = key;
            toggle?.SetData("sz_kai", "sz_guan");
        }
    }

    void PlaceButtons()
    {
        SceneObject[] shown = [.. new[] { quitBtn, ruleBtn, quitGameBtn, customBtn }.Where(button => button.ActiveSelf)];
        foreach (var (i, button) in shown.Index())
            App.DisplayUtils.SetLocalPosX(button.Transform, RowWidth / shown.Length * (i + 0.5f) - RowWidth / 2);
    }

    /// <summary>"3.3.5_1001(s3)": the build, where it came from, and the server that it plays on, if that has a name.</summary>
    static string Version()
    {
        var version = GlobalConst.GetVerClient();
        var channel = Android.GetStatisticChannel();
        if (channel != "" && !(IsAndroid && Android.GetChannel() is AndroidChannel.OPPO or AndroidChannel.VIVO))
            version += "_" + channel;
        var server = Uri.TryCreate(App.Socket.GetCurServer(), UriKind.Absolute, out var address) ? address.AbsolutePath : "";
        return server.TrimEnd('/').Split('/')[^1] is { Length: > 0 } name ? $"{version}({name})" : version;
    }

    // ---- the buttons ----

    void BtnClose() => App.WindowManager.Close(WindowConst.SettingWindow);

    /// <summary>The settings show again when the rules are closed.</summary>
    void OnRule()
    {
        Statistic.SettingsRules();
        App.WindowManager.HideWindow(WindowConst.SettingWindow);
        App.WindowManager.Open(WindowConst.GameRuleWindow);
        Statistic.RulesShown(Statistic.RulesButton.Settings, GameType.Type100);
    }

    /// <param name="index">The number that the template gives to the link.</param>
    void OnLegal(int index)
    {
        switch (index)
        {
            case 1:
                BtnClose();
                App.WindowManager.Open(WindowConst.GameLegalWindow, GameLegelType.UserLegal, WindowConst.SettingWindow);
                break;
            case 4:
                GameUtils.ShowPrivateLegal();
                break;
            case 5:
                GameUtils.ShowPersonalInformationList();
                break;
            case 6:
                GameUtils.ShowListOfSharedPersonalInformation();
                break;
            case 7 or 8:
                GameUtils.ShowParentalSupervision();
                break;
        }
    }

    void OnCustomService()
    {
        Statistic.SettingsCustomerService();
        GameUtils.CustomService();
    }

    [CalledByPatches]
    void OnNotice() => NotificationMgr.Instance.OpenNotificationSetting();

    void OnRecallPermission() => Android.SendToJava(AndroidType.RECALL_PERMISSION);

    void OnQuitGame() => Android.SendToJava(AndroidType.Exit);

    void Logout() => App.WindowManager.Open(WindowConst.LogoutWindow, GameLegelType.UserLegal, "logout");

    /// <summary>The host knows one account on this computer, so the player is told that he cannot change it this way.</summary>
    void OnQuit() =>
        GameUtils.ShowSmallPop(
            PopUpType.NORMAL,
            "确定退出登录吗？\n再次登录还是这个账号，金币和战绩都会保留。",
            sureCallBack: LogOut,
            cancelCallBack: () => { },
            sureLabel: "退出登录"
        );

    /// <summary>Logs out and deletes the credentials for automatic login.</summary>
    void LogOut()
    {
        Statistic.SettingsSwitchAccount();
        App.NoticeManager.ResetData();
        App.SignManager.ResetData();
        App.ConnManager.ClearSession();
        GameUtils.Logout(false);
        if (IsAndroid)
            Android.SendToJava(AndroidType.Logout);
    }
}
