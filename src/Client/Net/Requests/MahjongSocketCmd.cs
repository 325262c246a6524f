namespace Lumora.Client.Net;

/// <summary>
/// Every request that goes over the socket. None waits for its answer: that comes as an event of <see cref="SocketMsg"/>.
/// This file: gate login, heart-beat, player, relayed HTTP and the level mode.
/// </summary>
public static partial class MahjongSocketCmd
{
    /// <summary>The heart-beat's route, which stays out of the log.</summary>
    public const string Tick = "gate.gate.tick";

    /// <summary>The kind of client that this is.</summary>
    const int UserType = 1;

    static int Uid => GameContext.Uid;
    static LoginData? Login => PlayerInfoMgr.Instance.loginData;
    static GameModel? Table => App.ControllerManager.GetControllerModel<GameModel>(ControllerConst.Game);

    /// <summary>Sends a request of the signed-in player; room requests include the room id.</summary>
    static void Send(string route, PbMessage message, int homeId = 0)
    {
        (message.ReqCmd, message.ReqUid, message.ReqHomeId) = (route, Uid, homeId);
        App.ConnManager.SendPbMsg(message, GameSocketType.Game);
    }

    // ---- the gate ----

    public static void login(string secret, GameSocketType type)
    {
        Statistic.LoginFlow(Statistic.LoginStep.GateLogin);
        App.ConnManager.SendPbMsg(
            new()
            {
                ReqCmd = type == GameSocketType.Club ? "groupgate.gate.login" : "gate.gate.login",
                ReqUid = Uid,
                Version = App.GlobalData.VerClient,
                ApiGateLogin = new()
                {
                    ValidInfo = secret,
                    Uid = Uid,
                    UserType = UserType,
                },
            },
            type
        );
    }

    /// <summary>Sends a heart-beat over the game socket and returns its time, or 0 when it was not sent. Clubs have no heart-beat of their own.</summary>
    public static long sendAck(GameSocketType type)
    {
        var now = GameUtils.GetTimestamp();
        if (type != GameSocketType.Game)
            return now;
        if (!App.Socket.IsConnected())
        {
            Log.Debug("sendAck IsConnected False");
            return 0;
        }
        Send(
            Tick,
            new()
            {
                ReqGateTick = new() { ReqClientTime = now, UserType = UserType },
            }
        );
        return now;
    }

    // ---- the player ----

    public static void PlayerInfo()
    {
        if (Uid <= 0)
            return;
        if (App.Socket.IsConnected())
            PlayerReturn.Current.NoteQuestion();
        // This request has no body, only this 2 in its header.
        Send("stage.player.info", new() { ResGroupId = 2 });
        App.MessageCenter.Dispatch(EventConst.RequstSocketPlayerInfo);
    }

    /// <summary>Tells the server that the game sleeps, as on a phone. On a desktop it never does.</summary>
    [CalledByPatches]
    public static void EnterBackground(bool back)
    {
        if (Uid > 0)
            Send("stage.player.background", new() { ReqStageEnterBackground = new() { Background = back } });
    }

    public static void SyncPlayerCnt(int category)
    {
        if (Uid > 0)
            Send("stage.home.sync", new() { ReqStageHomeSyncPlayerNum = new() { Category = category } });
    }

    public static void SetNickName(string nickname) =>
        Send("stage.player.modify_nickname", new() { ReqStageModifyNickname = new() { Nickname = nickname } });

    public static void ReqOthers(IEnumerable<long> ids) =>
        Send("stage.player.play_more_list", new() { ReqStagePlayMoreList = new() { FindUids = { ids } } });

    // ---- HTTP commands over the socket ----

    public static void HttpReqeust(string cmd, string param) =>
        Send(
            "stage.player.http_request",
            new()
            {
                ReqHttpRequest = new()
                {
                    Cmd = cmd,
                    Param = param,
                    UserType = UserType,
                },
            },
            GameContext.homeid
        );

    public static void RequestConfig(string name)
    {
        if (name.Length == 0)
            Log.Error("配置参数错误请检查配置");
        else
            HttpReqeust(UrlData.HTTP_CONFIG, "name=" + name);
    }

    public static void RequestConfigList(IReadOnlyList<string> names) => RequestConfig(string.Join(',', names));

    public static void RequestRunMsg() => HttpReqeust(UrlData.HTTP_RUN_MSG_GET, "");

    // ---- the level mode ----

    static bool OnLevelServer => App.ConnManager.GetCurServerType() == ServerType.Level;

    public static void ReqStartLevel(int level) => Send("stage.home.start_level", new() { ReqStartLevel = new() { Level = level } });

    public static void ReqExitLevel(int homeId) => Send("stage.home.exit_level", new() { ReqStageLevelExit = new() { HomeId = homeId } });

    public static void ReqPowerReward() => Send("stage.player.power_award", new() { ReqPowerAward = new() { Power = 1 } });

    public static void ReqPlayerPowerInfo()
    {
        if (OnLevelServer)
            Send("stage.player.power_info", new() { ReqStagePowerInfo = new() });
    }

    public static void ReqLevelInfo(int level)
    {
        if (OnLevelServer)
            Send("stage.player.level_info", new() { ReqStageLevelInfo = new() { Level = level } });
    }
}
