/*
 * Handles the answers to the account check and to the request for the player's data.
 * OnCheckAccount may change the pending login request, then either opens the choice of accounts or
 * lets GoOnToLogin send the login. OnGetMyInfo refreshes the stored player data, but never with an
 * answer older than the wallet.
 */
namespace Lumora.Client.Login;

/// <summary>The answers about the player's account: which one signs in, and its latest data.</summary>
public sealed partial class MainController
{
    /// <summary>A player with two accounts must choose one; otherwise the login continues.</summary>
    void OnCheckAccount(object? obj)
    {
        var answer = Json.Parse(obj);
        var code = answer.Int("code", -1);
        // The answer is a credential: never log it.
        Log.Debug($"检测是否已有账号 返回结果：{code}");
        if (code == 0 && answer.Get("data") is JsonObject data)
        {
            if (App.LoginManager.loginRequest is { type: LoginRequestType.Weixin } request && data.Has("refreshCode"))
            {
                // Done before the choice of accounts, so a login sent after it already uses the
                // refresh code.
                request.type = LoginRequestType.WxSession;
                request.code = data.Text("refreshCode");
            }
            if (data.Int("sel") == 1)
            {
                Log.Debug("twoAccount");
                App.WindowManager.Open(WindowConst.BindAccountWindow, data.Get("ret"));
                return;
            }
        }
        Log.Debug(" one Account");
        // A failed check also ends here; the login itself then decides.
        GoOnToLogin();
    }

    public void GoOnToLogin()
    {
        // Set before CheckLogin, which would otherwise repeat the account check; retries start
        // from this step too.
        App.LoginManager.loginStep = LoginManager.SignIn;
        Report(LoginProgressType.CheckAccount, 100);
        App.LoginManager.CheckLogin();
    }

    void OnGetMyInfo(object? res)
    {
        if (Json.Parse(res) is not { } answer || !GameUtils.CheckHttpResData(answer))
            return;
        var data = answer.Get("data");
        var login = PlayerInfoMgr.Instance.loginData;
        // The wallet changed after this request was sent, so its balance may be outdated: the
        // whole answer is dropped and requested anew.
        if (login.wallet.HasChangedSince(App.Http.AnsweredRequest))
        {
            MahjongHttpCmd.GetMyInfo();
            return;
        }
        PlayerInfoMgr.Instance.UpdateAllData(data);
        // Without a bean field the present amount is kept.
        login.wallet.Set(RewardType.Bean, data.Long("bean", login.bean));
        login.hyInfo.SetUserInfoFromServerData(data.Get("hyInfo"));
        if (data.Has("profileInfo"))
            login.profileInfo.SetUserInfoFromServerData(data.Get("profileInfo"));
    }
}
