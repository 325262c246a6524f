/*
 * Leads the player through account deletion: the question in this window, a last warning, then the
 * server request and a closing notice that signs out. Each stage reports to the statistics when it
 * is answered. A derived window changes the first stage by overriding Reported and the OnLogout
 * without parameters; from AskOnceMore on, the path is shared.
 */
namespace Lumora.Client.Login;

/// <summary>Requests the deletion of the account after a confirmation; a login within seven days can withdraw it.</summary>
public class LogoutWindow : BaseWindow
{
    internal static readonly Request<JsonNode> Deletion = new(UrlData.Logout, HttpMsg.Logout) { Failure = "注销失败" };

    protected virtual Statistic.LogoutStage Reported => Statistic.LogoutStage.Question;

    public override void Open(object?[] data)
    {
        base.Open(data);
        Statistic.LogoutShown(Reported);
    }

    void OnClose()
    {
        Statistic.SettingsKeepAccount();
        Statistic.LogoutAnswered(Reported, goesOn: false);
        App.WindowManager.CloseWindow(this);
    }

    protected virtual void OnLogout()
    {
        Statistic.LogoutAnswered(Reported, goesOn: true);
        AskOnceMore();
    }

    /// <summary>
    /// Nothing is sent until the player agrees here; cancelling only reports the answer and leaves
    /// this window open.
    /// </summary>
    protected void AskOnceMore() =>
        GameUtils.ShowSysTipsNew(
            PopUpType.NORMAL,
            "您好，账号注销后游戏内相关钻石、金币、道具、头像等权益将被清空且无法恢复，是否确定注销？",
            sureCallBack: Ask,
            cancelCallBack: () => Statistic.LogoutAnswered(Statistic.LogoutStage.LastWarning, goesOn: false)
        );

    void Ask()
    {
        // Listens before sending. The handler is the overload that takes a JsonNode, not the
        // virtual one behind the button.
        Deletion.Listen(this, OnLogout);
        MahjongHttpCmd.Logout("", "");
        Statistic.LogoutAnswered(Statistic.LogoutStage.LastWarning, goesOn: true);
    }

    void OnLogout(JsonNode data)
    {
        Statistic.LogoutShown(Statistic.LogoutStage.Requested);
        SmallPopWindow.ShowNotice("您的账号已申请注销，如您想继续使用该账号，在7日内登录即可取消注销", "退出账号", SignOut);
    }

    /// <summary>
    /// Runs from the button of the final notice, so the session lasts until the player has read it.
    /// </summary>
    static void SignOut()
    {
        App.NoticeManager.ResetData();
        App.SignManager.ResetData();
        App.ConnManager.ClearSession();
        GameUtils.Logout(false);
        Statistic.LogoutAnswered(Statistic.LogoutStage.Requested, goesOn: true);
        if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Android)
            Android.SendToJava(AndroidType.Logout);
    }
}
