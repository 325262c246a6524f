namespace Lumora.Client.Net;

/// <summary>
/// Turns an HTTP login into a logged-in socket, keeps it alive and prompts the player when reconnection fails.
/// The transport is <see cref="SocketManager"/>.
/// </summary>
public sealed partial class ConnectManager : MonoSingleton<ConnectManager>
{
    /// <summary>How long the player reads of an attempt to connect that neither succeeds nor fails, in seconds.</summary>
    const float AttemptToast = 15;

    readonly Dictionary<GameSocketType, bool> isLoginedDic = [];

    /// <summary>The question that a lost connection has opened last.</summary>
    PopData? retryPrompt;
    bool hasLoginGame;

    /// <summary>How often the gate has refused the secret since the last login.</summary>
    int gateRefusals;

    /// <summary>How the player signed in last.</summary>
    public LoginRequestType LastLoginType { get; set; }

    public override void Init()
    {
        var events = App.MessageCenter;
        events.AddListener(SocketConst.SocketConnect, OnWebsocketOpen);
        events.AddListener(SocketConst.SocketStartReconnect, OnWebsocketStartReConnect);
        events.AddListener(SocketConst.SocketReconnect, OnWebsocketReOpen);
        events.AddListener(SocketConst.SocketClose, OnWebsocketClosed);
        events.AddListener(SocketConst.SocketNoconnect, OnWebsocketNoConnected);
        events.AddListener(HttpMsg.HttpLogin, App.LoginManager.OnHttpLogin);
        events.AddListener(HttpMsg.HttpSessionLogin, App.LoginManager.OnHttpSessionLogin);
        events.AddListener(SocketMsg.SocketGameGateLogin, OnGateLogin);
        events.AddListener(SocketMsg.SocketStagePlayerInfo, OnStagePlayInfo);
        events.AddListener(SocketMsg.SocketHomeReload, OnHomeReload);
        events.AddListener(SocketMsg.SocketGameGateTick, OnGateTick);
        events.AddListener(SocketMsg.SocketGroupGateTick, OnClubGateTick);
    }

    public void SendPbMsg(PbMessage message, GameSocketType type)
    {
        Log.Debug($"SendPbMsg socketType:{type} cmd:{message.ReqCmd} {LogText.Of(message)}");
        App.GetSocketByType(type).Send(message);
    }

    /// <summary>Clubs share the game socket, so they are logged out with it.</summary>
    public void SetIsLogined(GameSocketType type, bool logined)
    {
        isLoginedDic[type] = logined;
        if (type == GameSocketType.Game && !logined)
            isLoginedDic[GameSocketType.Club] = false;
    }

    public bool GetIsLogined(GameSocketType type) => isLoginedDic.GetValueOrDefault(type);

    /// <summary>Whether the game server hears the player now.</summary>
    public bool IsOnline => App.Socket.IsConnected() && GetIsLogined(GameSocketType.Game);

    public void CheckStartConnectSocket()
    {
        if (App.Socket.IsConnected())
            return;
        App.ViewManager.GetView<LoadingView>(ViewConst.Loading)?.UpdateDes("正在连接服务器，请稍候...", "");
        App.Socket.Connect();
        Statistic.LoginFlow(Statistic.LoginStep.Connect);
    }

    // ---- connection opened ----

    void OnWebsocketOpen(object? body)
    {
        Log.Trace("websocket opened...... ");
        SocketOpenHandler((GameSocketType)body!);
    }

    void OnWebsocketReOpen(object? body)
    {
        Log.Trace("websocket reopened...... ");
        GameUtils.HideNetToastTips();
        SocketOpenHandler((GameSocketType)body!);
        Log.Debug("连接成功");
    }

    void SocketOpenHandler(GameSocketType type)
    {
        Log.Debug("OnWebsocketOpen");
        GameUtils.HideRequstMask();
        GameUtils.HideTips();
        SetIsLogined(type, false);
        PlayerReturn.Current.ForgetQuestions();
        if (GameContext.loginSuccess)
        {
            Log.Debug("MahjongSocketCmd login");
            if (type == GameSocketType.Game)
                App.LoginManager.UpdateLoginProgress(LoginProgressType.ConnectSocket, 100);
            MahjongSocketCmd.login(PlayerInfoMgr.Instance.loginData?.socketSecret ?? "", type);
        }
        SendHeartBeat(type);
    }

    void OnGateLogin(object? body)
    {
        hasLoginGame = true;
        if (body is not PbMessage { ResGateLogin: { } answer })
            return;
        if (answer.Uid < 0)
        {
            SmallPopWindow.ShowNotice("您的账号已经在别处登录，请稍后再试", "", Stage.Host.System.Quit);
            return;
        }
        gateRefusals = 0;
        SetIsLogined(GameSocketType.Game, true);
        App.LevelManager.InitLevelInfo();
        MahjongSocketCmd.PlayerInfo();
        Statistic.LoginFlow(Statistic.LoginStep.GateAnswer);
        App.LoginManager.UpdateLoginProgress(LoginProgressType.GateLogin, 100);
        PreloadConfig();
    }

    public void PreloadConfig()
    {
        var centre = ConfigCenter.Instance;
        centre.GetConfigByNameList(
            centre.serverConfig,
            _ =>
            {
                UIModelManager.Instance.UserLogin();
                SpecialConfigMgr.Instance.Init();
                UserClothMgr.Instance.InitWithConfig(centre.GetConfig(ConfigConst.ClothConfig));
            },
            false
        );
    }

    // ---- the login ----

    /// <summary>Deletes the stored auto-login credentials.</summary>
    public void ClearSession()
    {
        Log.Trace("Session is Clear!");
        foreach (
            var key in (string[])
                [LocalStorageKey.WeixinRefresh, LocalStorageKey.AppleSession, LocalStorageKey.GuestCode, LocalStorageKey.DozLogin]
        )
            App.LocalStorage.DeleteKey(key);
    }

    /// <summary>The socket secret expires after some days. Logs in again once for a new one, then asks the player to sign in.</summary>
    public void RenewLogin()
    {
        if (GetIsLogined(GameSocketType.Game))
            return;
        App.Socket.Close();
        ClearConnectTimeout(GameSocketType.Game);
        if (gateRefusals++ == 0 && App.LoginManager.GetLoginRequest() is { } request)
        {
            MahjongHttpCmd.login(request);
            return;
        }
        gateRefusals = 0;
        SmallPopWindow.ShowNotice("授权登录已过期，请重新登录", "确 定", () => GameUtils.Logout(true));
    }

    // ---- connection lost ----

    void OnWebsocketStartReConnect(object? body)
    {
        Log.Trace("websocket StartReConnect...... ");
        ClearConnectTimeout((GameSocketType)body!);
        if (Visits.Current.IsRoomClosed)
            return; // he reads so, and has nothing to return to
        _ = Visits.Current.FollowHost();
        if (!PlayerReturn.LooksAtResult)
            _ = ServerKey.CheckAgain();
        GameUtils.HideNetToastTips(); // the two toasts would overlap
        if (Visits.Current.IsGuest && (App.Socket.HasServerEnded || PlayerReturn.LooksAtResult))
            TellHostGone();
        else if (!AsksToRetry)
            TellAttempt();
    }

    /// <summary>The guest needs his friend's game for another match only. What he reads meanwhile stays free.</summary>
    static void TellHostGone()
    {
        if (App.Socket.IsFirstAttempt)
            GameUtils.ToastTips(App.Socket.HasServerEnded ? "好友关闭了游戏" : "和好友的游戏断开了");
    }

    static void TellAttempt() => GameUtils.ToastTips("与服务器断开连接，正在努力连接中...", AttemptToast);

    bool AsksToRetry => App.WindowManager.GetWindow<SmallPopWindow>(WindowConst.SmallPopWindow)?.Asks(retryPrompt) == true;

    void OnWebsocketClosed(object? body) => SocketCloseHandler((GameSocketType)body!);

    void OnWebsocketNoConnected(object? body) => SocketCloseHandler((GameSocketType)body!);

    void SocketCloseHandler(GameSocketType type)
    {
        Log.Debug($"websocket NoConnected...... {type}");
        GameUtils.HideRequstMask();
        ClearConnectTimeout(type);
        GameUtils.HideTips();
        SetIsLogined(type, false);
        // The kick has its own dialog.
        if (App.Socket.IsKick())
            return;
        if (Visits.Current.IsGuest)
        {
            _ = Visits.Current.LoseHost();
            return;
        }
        if (AsksToRetry)
            return;
        App.WindowManager.Open(
            WindowConst.SmallPopWindow,
            retryPrompt = new PopData
            {
                tipsLabel = "连接服务器失败，请重试",
                sureLabel = "重 试",
                ClickBgClose = false,
                isSettled = () => GetIsLogined(type),
                sureFunc = () => TryAgain(type),
            }
        );
    }

    static void TryAgain(GameSocketType type)
    {
        TellAttempt();
        _ = ServerKey.CheckAgain();
        App.GetSocketByType(type).Reconnect(true);
        // The server may have moved.
        if (type == GameSocketType.Game)
            MahjongHttpCmd.GetServerForReconnect(App.GlobalData.VerClient);
    }
}
