namespace Lumora.Client.Login;

/// <summary>Runs one login attempt: server list, account check and HTTP login, with their retries.</summary>
public sealed partial class LoginManager : MonoSingleton<LoginManager>
{
    const int MostFailures = 5;

    /// <summary>Values of <see cref="loginStep"/>: the account check comes next, or the login.</summary>
    internal const int CheckAccount = 0,
        SignIn = 1;

    /// <summary>What the player reads when the login has failed without the server's words: no answer has come, or he is refused.</summary>
    const string NoAnswer = "连接服务器失败，请稍后再试",
        Expired = "授权登录已过期，请重新登录";

    int loginFailTimes;

    /// <summary>What <see cref="CheckLogin"/> sends. The account is checked only before the first login after a logout.</summary>
    public int loginStep;
    public LoginRequest? loginRequest;

    static LoadingView? View => App.ViewManager.GetView<LoadingView>(ViewConst.Loading);

    public void StartLogin(LoginRequest request)
    {
        InitLoginProgress();
        loginRequest = request;
        App.Http.initServer(App.GlobalData.httpSvr);
        UpdateLoginProgress(LoginProgressType.GetServer, 50);
        MahjongHttpCmd.GetServer(App.GlobalData.VerClient);
        View?.ShowProgress();
    }

    /// <summary>Turns the result of the iPhone's sign-in into a login.</summary>
    public void OnAppleLogin(AppleSignIn result)
    {
        if (result.error != null)
        {
            GameUtils.ToastTips("登录失败");
            App.MessageCenter.Dispatch(EventConst.UnlockLogin);
            Statistic.LoginResult(succeeded: false);
            return;
        }
        StartLogin(
            new()
            {
                type = LoginRequestType.Apple,
                code = result.displayName.Length > 0 ? result.displayName : "匿名用户",
                refresh = result.identityToken,
                userId = result.userId,
                authCode = result.authorizationCode,
            }
        );
    }

    /// <summary>Sends the next request: the account check, then the login.</summary>
    public void CheckLogin()
    {
        if (loginRequest is not { } request)
            return;
        if (loginStep == CheckAccount)
        {
            if (App.DeviceManager.GetRunningPlatform() == RunningPlatform.Android)
                MahjongHttpCmd.AndroidCheckAccount(request.code, GetLastLoginType());
            else
                MahjongHttpCmd.CheckAccount(request.code, GetLastLoginType());
        }
        else if (loginStep == SignIn)
            MahjongHttpCmd.login(request);
    }

    public LoginRequest? GetLoginRequest() => loginRequest;

    public int GetLastLoginType() => ConvertLoginType(loginRequest);

    /// <summary>The server's number for a login type.</summary>
    public int ConvertLoginType(LoginRequest? request) =>
        request?.type switch
        {
            null => 0,
            LoginRequestType.Apple => 20,
            LoginRequestType.Guest => 2,
            LoginRequestType.Weixin => 4,
            LoginRequestType.WxSession => 3,
            LoginRequestType.AppleSession => 21,
            LoginRequestType.Doz => 22,
            _ => 1,
        };

    /// <param name="bySession">A login by the stored session is tried again without an end.</param>
    public void OnRelogin(bool bySession) => TryAgain(bySession, NoAnswer);

    /// <summary>Tries the failed step again; after the fifth failure the player reads why, and signs in again.</summary>
    void TryAgain(bool bySession, string reason)
    {
        Statistic.LoginResult(succeeded: false);
        loginFailTimes++;
        if (loginFailTimes < MostFailures || bySession)
        {
            CheckLogin();
            return;
        }
        ClearState();
        App.ConnManager.ClearSession();
        loginFailTimes = 0;
        SmallPopWindow.ShowNotice(reason, "确 定", LetTryAgain);
    }

    void LetTryAgain()
    {
        App.MainController.CheckServerForDefy();
        UpdateLodingDes("");
        App.MessageCenter.Dispatch(EventConst.UnlockLogin);
    }
}
