/*
 * Chooses the reaction to a failed HTTP request by the message name it arrives with. Login
 * requests go back to LoginManager for another try, server requests to OnGetServerFail, and the
 * others to a toast or their own manager.
 */
namespace Lumora.Client.Login;

/// <summary>What follows when an HTTP request fails.</summary>
public sealed partial class MainController
{
    void OnHttpError(object? msg)
    {
        GameUtils.HideRequstMask();
        // Anything that is not a string becomes null, matches no case and is only logged.
        switch (msg as string)
        {
            case HttpMsg.HttpLogin or HttpMsg.HttpSessionLogin or HttpMsg.HttpCheckAccount:
                // False keeps the limit of five failures, for the session login too.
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
        // Reached from every case, since break leaves only the switch.
        Log.Warn($"请求出错 error {msg}");
    }
}
