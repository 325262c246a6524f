namespace Lumora.Client.Net;

/// <summary>
/// Members of other classes, which code that is downloaded later calls here and by these names. Code in this repository calls the other
/// classes itself.
/// </summary>
public sealed partial class ConnectManager
{
    [CalledByPatches]
    public void OnLoginSuccess(BaseHttpResponse<BeanResHttpLogin>? answer, string text) => App.LoginManager.OnLoginSuccess(answer, text);

    [CalledByPatches]
    public void LoginLog() => LoginManager.LoginLog();

    [CalledByPatches]
    public void SendSyncPlayerCnt() => HallController.Current?.FollowOnlineNums();

    [CalledByPatches]
    public void DoCountdown() => HallController.AskOnlineNums();
}
