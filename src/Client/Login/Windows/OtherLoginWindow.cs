namespace Lumora.Client.Login;

/// <summary>Offers the guest login and the Apple login.</summary>
public sealed class OtherLoginWindow : BaseWindow
{
    public Button IosGuestLogin2 = null!,
        IosAppleLogin = null!;
    public Text GuestTxt = null!,
        AppTxt = null!;

    static LoadingView? View => App.ViewManager.GetView<LoadingView>(ViewConst.Loading);

    /// <summary>On iOS the guest login is listed here only when the messaging app is installed; the row centres what remains.</summary>
    [CalledByPatches]
    public void UpdateUI()
    {
        var platform = App.DeviceManager.GetRunningPlatform();
        Log.Debug($"运行平台：{platform}");
        if (platform != RunningPlatform.Ios)
            return;
        var installed = WeChatController.Instance.IsWeChatAppInstalled();
        Log.Debug($"是否安装微信：{installed}");
        IosGuestLogin2.Object.SetActive(installed);
        GuestTxt.Object.SetActive(installed);
        IosAppleLogin.Object.SetActive(true);
        AppTxt.Object.SetActive(true);
    }

    void OnGuest() => Leave(view => view.OnGuestLogin());

    void OnApple() => Leave(view => view.OnAppleLogin());

    void Leave(Action<LoadingView> choice)
    {
        if (View is not { } view)
            return;
        choice(view);
        App.WindowManager.CloseWindow(this);
    }
}
