/*
 * Switches the parts of the loading screen between two states: login buttons, or a progress bar in
 * their place. UpdateUI sets the starting layout from platform, channel and installed messenger.
 * ShowButtons and ShowProgress then swap the two, driven by the login code in the other half of
 * the class.
 */
using System.Globalization;

namespace Lumora.Client.Login;

/// <summary>Which of the loading screen's buttons and texts show, and its progress.</summary>
public sealed partial class LoadingView
{
    /// <summary>Seconds in which the login buttons fade in.</summary>
    const float Appearing = 0.3f;

    /// <summary>Where the Apple button stands beside the messenger's; alone it stands in the middle.</summary>
    const float BesideMessenger = -190;

    void UpdateUI()
    {
        // All groups are hidden first because only one is switched on below; an Android channel
        // that GroupOf does not know leaves them all hidden.
        foreach (var group in (SceneObject[])[Ios, Official, Huawei, Oppo, Vivo, Yingyongbao])
            group.SetActive(false);
        Log.Debug($"运行平台：{App.DeviceManager.GetRunningPlatform()}");
        version.Value = $"版本 {GlobalConst.GetVerClient()}";
        var installed = WeChatController.Instance.IsWeChatAppInstalled();
        LegalAndroid.Object.SetActive(IsAndroid);
        LegalIos.Object.SetActive(!IsAndroid);
        if (IsAndroid)
        {
            var channel = Android.GetChannel();
            Log.Debug($"渠道：{channel}");
            GroupOf(channel)?.SetActive(true);
            // The official group offers the messenger or the guest login, never both: the guest
            // button stands in when the messenger is not installed.
            OfficialWeixinLogin.SetActive(installed);
            OfficialGuestLogin.SetActive(!installed);
        }
        else
        {
            Ios.SetActive(true);
            Log.Debug("显示Ios登录按钮");
            IosWeixinLogin.SetActive(installed);
            // With the messenger installed the Apple button moves to -190 to leave room for the
            // other; without it the button is centred at 0.
            App.DisplayUtils.SetLocalPosX(IosAppleLogin.Transform, installed ? BesideMessenger : 0);
        }
        // Outside debug the buttons start hidden and wait for ShowButtons, so they do not flash up
        // before an automatic login.
        LoginBtns.SetActive(GlobalConst.IsDebug);
        updateProgressNode.SetActive(false);
    }

    SceneObject? GroupOf(string channel) =>
        channel switch
        {
            AndroidChannel.OFFICIAL => Official,
            AndroidChannel.HUAWEI => Huawei,
            AndroidChannel.OPPO => Oppo,
            AndroidChannel.VIVO or AndroidChannel.VIVOAD => Vivo,
            AndroidChannel.YINGYONGBAO => Yingyongbao,
            _ => null,
        };

    public void UpdateDes(string text, string progress) => (desText.Value, progressText.Value) = (text, progress);

    /// <param name="result">The percent, as a text.</param>
    public void OnUpdateProgress(string result) => progressBar.UpdateProgress(float.Parse(result, CultureInfo.InvariantCulture));

    void ShowButtons()
    {
        // Several paths end here, and a repeated call must not set visible buttons back to alpha 0
        // and fade them in again.
        if (LoginBtns.ActiveSelf)
            return;
        LoginBtns.SetActive(true);
        var all = LoginBtns.GetComponent<CanvasGroup>()!;
        all.Alpha = 0;
        AddSequence(Stage.Tweens.Play(Tween.FadeGroup(all, 1, Appearing)));
    }

    /// <summary>A login has begun: the bar takes the buttons' place.</summary>
    public void ShowProgress()
    {
        // UnlockLogin brings the icon back when the login fails.
        AgeIcon.SetActive(false);
        LoginBtns.SetActive(false);
        updateProgressNode.SetActive(true);
        if (GameUtils.Gray)
            App.DisplayUtils.SetGray(updateProgressNode);
    }

    [CalledByPatches]
    public void OnDownloadComplete()
    {
        ShowButtons();
        updateProgressNode.SetActive(false);
    }
}
