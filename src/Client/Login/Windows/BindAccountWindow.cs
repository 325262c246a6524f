namespace Lumora.Client.Login;

/// <summary>The player has two accounts and keeps one. The choice cannot be taken back, so it is asked for twice.</summary>
public sealed class BindAccountWindow : BaseWindow
{
    /// <summary>The server's number for the messenger's login, the only one on Android that knows two accounts.</summary>
    const int MessengerLogin = 4;

    public BindAccountRender[] renders = null!;
    JsonArray? userInfos;

    public override void Open(object?[] data)
    {
        base.Open(data);
        Args(data).Require(0, out userInfos);
        for (var i = 0; i < renders.Length; i++)
            renders[i].SetData(userInfos?.ElementAtOrDefault(i));
        App.MessageCenter.AddListenerByTarget(HttpMsg.HttpBindAccount, OnBindRes, this);
        Statistic.AccountChoiceShown();
    }

    public override void OnCloseBkg() { }

    void OnSelect(int row)
    {
        Statistic.AccountChosen(row);
        App.WindowManager.Open(
            WindowConst.SmallPopWindow,
            new PopData
            {
                tipsLabel = "此操作无法更改,请谨慎操作",
                sureLabel = "确定选择",
                cancelLabel = "再想想",
                ClickBgClose = false,
                sureFunc = () => Bind(row),
                cancelFunc = () => Statistic.AccountConfirmed(sure: false),
            }
        );
    }

    void Bind(int row)
    {
        Statistic.AccountConfirmed(sure: true);
        var identifier = userInfos?.ElementAtOrDefault(row).Text("identifier") ?? "";
        var kind = App.DeviceManager.GetRunningPlatform() == RunningPlatform.Ios ? App.LoginManager.GetLastLoginType() : MessengerLogin;
        MahjongHttpCmd.BindAccount(identifier, kind, 1 - row); // 1 keeps the first account, 0 the second
    }

    void OnBindRes(object? answer)
    {
        var bound = Json.Parse(answer).Int("code", -1) == 0;
        // The stored session would sign in to the account that was used last, not to the chosen one.
        if (bound)
            App.LocalStorage.DeleteKey(LocalStorageKey.SessionKey);
        GameUtils.ToastTips(bound ? "账号合并成功" : "账号合并失败");
        App.MainController.GoOnToLogin();
        App.WindowManager.CloseWindow(this);
    }
}
