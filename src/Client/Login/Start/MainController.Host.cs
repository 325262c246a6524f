/*
 * Takes calls from the host program and passes their text on to the platform, HTTP and advertising
 * code, or only logs it; nothing is kept here.
 */
namespace Lumora.Client.Login;

/// <summary>The operations that the host program calls.</summary>
public sealed partial class MainController
{
    public void ReceiveJava(string result) => Android.ReceiveJava(result);

    /// <summary>The game was opened through a link.</summary>
    [CalledByPatches]
    public void OpenIosApp(string paramters)
    {
        // The text arrives URL-encoded, so "a%20b" is stored as "a b"; the log shows it undecoded.
        PlatformUtils.SetLaunchLink(System.Net.WebUtility.UrlDecode(paramters));
        Log.Debug($"MainController 启动参数:{paramters}");
    }

    [CalledByPatches]
    public void OpenWithNotification(string paramters) => Log.Debug("mainController OpenWithNotification");

    [CalledByPatches]
    public void IOSLog(string str) => Log.Debug($"IOS原生日志：{str}");

    public void SendIdfa(string str)
    {
        MahjongHttpCmd.SendIdfa(str);
        Log.Debug($"idfa is {str}");
    }

    public void HandleNativeMsg(string msg)
    {
        Log.Debug($"HandleNativeMsg {msg}");
        // Any other message is only logged.
        if (msg == "RequestAttComplete")
            App.AdManager.LoadRewardAd();
    }
}
