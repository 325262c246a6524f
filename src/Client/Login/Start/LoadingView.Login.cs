/*
 * Turns stored credentials, button presses and host answers into requests for App.LoginManager.
 * AutoLogin tries what is stored and shows the buttons when nothing is under way. A channel login
 * only asks the Android host, and the answer comes back later through OnDozLoginSuccess or
 * OnDozLoginFail. A guest, messenger or channel press without consent stops in CheckCanLogin, but
 * loginType remembers it, so SetGameLegalToggle can run it again. UnlockLogin returns the view to
 * the choice of buttons.
 */
namespace Lumora.Client.Login;

/// <summary>The automatic login, the login buttons and the consent box.</summary>
public sealed partial class LoadingView
{
    /// <summary>Seconds in which a second tap is ignored.</summary>
    const float DoubleTap = 0.3f;
    const string PoorNetwork = "网络不好，请稍后再试...";

    /// <summary>A guest login is under way; another tap must not send a second one.</summary>
    [SetByCode]
    public bool isLock;
    /// <summary>
    /// False for DoubleTap seconds after AskChannel has asked the host; the automatic login does
    /// not use it.
    /// </summary>
    bool isCanClick = true;
    /// <summary>
    /// The last consent animation, kept so that PointAtConsent can tell whether it is still
    /// running.
    /// </summary>
    Sequence? pointing;

    /// <summary>The login button pressed before consent was given.</summary>
    public static LoginType loginType
    {
        get => Stage.Current.Single<Pending>().Type;
        set => Stage.Current.Single<Pending>().Type = value;
    }

    /// <summary>Signs in with a stored credential, or shows the buttons.</summary>
    public void AutoLogin()
    {
        // Changed legal texts stop the automatic login before any credential is read, so the
        // player has to press a button.
        if (LegalTexts.HaveChanged)
        {
            ShowButtons();
            return;
        }
        // The first stored credential wins, in this order; the later keys are not even read once
        // one is found.
        var request =
            Stored("微信refresh登录", LocalStorageKey.WeixinRefresh, LoginRequestType.WxSession)
            ?? Stored("苹果session登录", LocalStorageKey.AppleSession, LoginRequestType.AppleSession)
            ?? Stored("游客code登录", LocalStorageKey.GuestCode, LoginRequestType.Guest);
        var knownChannel = App.LocalStorage.GetString(LocalStorageKey.DozLogin) == "True";
        if (request != null)
        {
            App.LoginManager.StartLogin(request);
            if (MahjongHttpCmd.IsUserCanSessionLogin())
                WaitAutoLogin = true;
        }
        else if (knownChannel && IsAndroid && CheckCanLogin())
            AskHost();
        // This store signs its players in without a press, also the first time.
        if (IsAndroid && Android.GetChannel() == AndroidChannel.YINGYONGBAO && !knownChannel && CheckCanLogin())
            AskHost();
        // Reached without a credential when the host was not asked, for instance because
        // CheckCanLogin found the consent box empty.
        if (request == null && !WaitAutoLogin)
            ShowButtons();

        void AskHost()
        {
            Android.SendToJava(AndroidType.WechatLogin);
            WaitAutoLogin = true;
        }
    }

    /// <summary>
    /// A missing or empty entry gives null, which lets the chain in AutoLogin go on to the next
    /// key.
    /// </summary>
    static LoginRequest? Stored(string note, string key, LoginRequestType type)
    {
        if (App.LocalStorage.GetString(key) is not { Length: > 0 } code)
            return null;
        Log.Debug(note);
        return new() { type = type, code = code };
    }

    /// <summary>
    /// More than a test: without consent it also shows a toast and the animation. Callers therefore
    /// just return, and AutoLogin puts it last in its conditions so that the hint appears only when
    /// a host login would really follow.
    /// </summary>
    public bool CheckCanLogin()
    {
        if (gameLegalToggle.IsOn)
            return true;
        GameUtils.ToastTips("请勾选同意下方的用户协议和隐私政策");
        PointAtConsent();
        return false;
    }

    /// <summary>Shakes the consent line and enlarges its box for a moment.</summary>
    void PointAtConsent()
    {
        // Repeated taps must not stack a second shake on the running one.
        if (pointing is { IsActive: true })
            return;
        var box = gameLegalToggle.Transform;
        // The box grows while the line shakes and shrinks only after the shake: 0.5 + 0.3 = 0.8
        // seconds in all.
        pointing = Stage
            .Tweens.Sequence()
            .Append(Tween.Shake(Consent, new(12, 0, 0), 0.5f, 6))
            .Join(Tween.Scale(box, 1.35f, 0.18f))
            .Append(Tween.Scale(box, 1, 0.3f).With(Eases.OutBack));
        AddSequence(pointing);
    }

    // ---- the buttons ----

    public void OnGuestLogin()
    {
        Log.Debug("LoadingView.OnGuestLogin");
        // Set before any check, because SetGameLegalToggle needs to know the login even if this
        // press stops for want of consent.
        loginType = LoginType.Guest;
        if (IsAndroid && NoUpdate)
        {
            GameUtils.ToastTips(PoorNetwork);
            return;
        }
        Statistic.StartLogin(Statistic.LoginKind.Guest);
        if (!CheckCanLogin())
            return;
        // With the messenger installed the window lets the player choose between both logins;
        // otherwise the guest login starts directly.
        if (WeChatController.Instance.IsWeChatAppInstalled())
            App.WindowManager.Open(WindowConst.DisclaimerWindow, IfStillHere(OnWeixinLogin), IfStillHere(OnRealGuestLogin));
        else
            OnRealGuestLogin();

        Action IfStillHere(Action choice) =>
            () =>
            {
                // The window may call back after this view is gone; the choice is then dropped.
                if (this.IsAlive())
                    choice();
            };
    }

    public void OnRealGuestLogin()
    {
        Log.Debug("LoadingView.OnRealGuestLogin");
        if (isLock)
            return;
        // Stays set while the login runs; UnlockLogin releases it after a failure.
        isLock = true;
        App.LoginManager.StartLogin(new() { type = LoginRequestType.Guest, code = PlatformUtils.GetGuestId() });
    }

    public void OnWeixinLogin()
    {
        Log.Debug("LoadingView.OnWeixinLogin");
        loginType = LoginType.WeiXin;
        if (App.DeviceManager.GetRunningPlatform() != RunningPlatform.Ios || !CheckCanLogin())
            return;
        Statistic.StartLogin(Statistic.LoginKind.Messenger);
        WeChatController.Instance.Login();
    }

    public void OnAppleLogin()
    {
        loginType = LoginType.Apple;
        Statistic.StartLogin(Statistic.LoginKind.Apple);
        GameUtils.ToastTips("不支持此登录方式");
    }

    public void OnOtherLogin() => App.WindowManager.Open(WindowConst.OtherLoginWindow);

    /// <summary>The channel login: the host supplies the player's identity.</summary>
    public void OnDozLogin()
    {
        Android.SendToJava(AndroidType.check_update);
        Statistic.StartLogin(Statistic.LoginKind.Channel);
        Log.Debug($"NoUpdate：{NoUpdate}");
        loginType = LoginType.DOZ;
        AskChannel();
    }

    void AskChannel()
    {
        if (IsAndroid && NoUpdate)
        {
            GameUtils.ToastTips(PoorNetwork);
            return;
        }
        if (!CheckCanLogin() || !isCanClick)
            return;
        // Set only after the checks, so a refused tap starts no waiting time. A tap at 0 seconds
        // asks the host, one at 0.2 is ignored, one at 0.4 asks again.
        isCanClick = false;
        InvokeLater(() => isCanClick = true, DoubleTap);
        Android.SendToJava(AndroidType.WechatLogin);
    }

    // ---- host callbacks ----

    public void LoginSuccess(string code) => App.LoginManager.StartLogin(new() { type = LoginRequestType.Weixin, code = code });

    [CalledByPatches]
    public void LoginFail() => Log.Debug("微信登录失败2");

    /// <summary>
    /// The host's answer serves both as the code and as the client data.
    /// </summary>
    public void OnDozLoginSuccess(string result) =>
        App.LoginManager.StartLogin(
            new()
            {
                type = LoginRequestType.Doz,
                code = result,
                clientData = result,
            }
        );

    public void OnDozLoginFail()
    {
        // The host login is over, so the view stops waiting and offers the buttons that AutoLogin
        // had held back.
        WaitAutoLogin = false;
        ShowButtons();
    }

    /// <summary>A login has failed or was given up: the player chooses again.</summary>
    void UnlockLogin(object? obj)
    {
        // Without this release OnRealGuestLogin would ignore every further tap. The steps below
        // undo ShowProgress and clear the LoginManager's state for a new attempt.
        isLock = false;
        WaitAutoLogin = false;
        OnUpdateProgress("0");
        UpdateDes("", "");
        ShowButtons();
        AgeIcon.SetActive(true);
        App.LoginManager.ClearState();
        updateProgressNode.SetActive(false);
    }

    // ---- consent ----

    void OnLegalChanged()
    {
        if (gameLegalToggle.IsOn)
        {
            // TAUtils is initialised here only once the box is ticked, and before the tick is
            // reported.
            TAUtils.Init();
            Statistic.LegalCheckBox();
            App.WindowManager.Close(WindowConst.LegalCheckWindow);
        }
        // Runs for both directions, so clearing the box also withdraws the stored consent.
        LegalTexts.IsAgreed = gameLegalToggle.IsOn;
    }

    /// <summary>Sets the consent box and resumes the login that waited for it.</summary>
    [CalledByPatches]
    public void SetGameLegalToggle(bool isOn)
    {
        // Must come before the switch, since the login started there reads the box again in
        // CheckCanLogin.
        gameLegalToggle.IsOn = isOn;
        switch (loginType)
        {
            case LoginType.WeiXin:
                OnWeixinLogin();
                break;
            case LoginType.Guest:
                OnGuestLogin();
                break;
            case LoginType.Apple:
                OnAppleLogin();
                break;
            case LoginType.DOZ:
                OnDozLogin();
                break;
        }
    }

    /// <summary>Clicking the label toggles the consent box.</summary>
    void OnLegalWords() => gameLegalToggle.IsOn = !gameLegalToggle.IsOn;

    void OnAgeIcon() => App.WindowManager.Open(WindowConst.GameLegalWindow, GameLegelType.AgeTips);

    void OnTips0() => App.WindowManager.Open(WindowConst.GameLegalWindow, GameLegelType.UserLegal);

    void OnTips1() => GameUtils.ShowPrivateLegal();

    /// <summary>
    /// Holds the value behind the static loginType, which reads and writes it through the current
    /// stage.
    /// </summary>
    sealed class Pending
    {
        public LoginType Type;
    }
}
