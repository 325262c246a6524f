using System.Collections;

namespace Lumora.Client.Net;

/// <summary>
/// The WebSocket to the game server: connects, sends, passes received messages to the pipeline and reconnects with back-off.
/// Login and prompts are left to <see cref="ConnectManager"/>, which listens to its events.
/// </summary>
public sealed partial class SocketManager : BaseBehaviour
{
    /// <summary>Connect time-out in seconds; each reconnection attempt adds one second.</summary>
    const int ConnectTimeout = 3;

    /// <summary>The attempt from which on the player is told. The game goes on trying.</summary>
    const int maxReconnectCount = 5;

    /// <summary>Milliseconds in which a request has its answer, or never gets one.</summary>
    const int AnswerTime = 10_000;

    /// <summary>With this code a server closes its connections when its program ends.</summary>
    const int GoingAway = 1001;

    /// <summary>When each request went out last.</summary>
    readonly Dictionary<string, long> askedAt = [];

    string hostUrl = "";
    GameSocketType socketType;
    WebLine? socket;
    Routine? reconnectCor,
        connectErrorCor;
    int reconnectCount;

    /// <summary>Set by the first reconnection, and still set when the socket is open again: each later opening is a reconnection too.</summary>
    bool isReconnecting;
    bool loggedBadFrame;

    /// <summary>False after the account was taken over elsewhere: then only the player decides whether to connect again.</summary>
    bool needReconnect = true;

    public static SocketManager Create(GameSocketType type)
    {
        var home = new SceneObject(nameof(SocketManager));
        home.KeepOnLoad();
        var manager = home.AddComponent<SocketManager>();
        manager.SetSocketType(type);
        return manager;
    }

    public void SetSocketType(GameSocketType type) => socketType = type;

    public bool IsConnected() => socket is { IsOpen: true };

    /// <summary>Whether the connection is lost because the server's program has ended.</summary>
    public bool HasServerEnded { get; private set; }

    public bool IsFirstAttempt => reconnectCount == 1;

    [CalledByPatches]
    public void ClearReconnectCount() => reconnectCount = 0;

    /// <summary>Whether such a request has gone out in the last seconds: an error code may answer it.</summary>
    public bool HasJustAsked(string route) => GameUtils.GetTimestamp() - askedAt.GetValueOrDefault(route) < AnswerTime;

    /// <summary>How many requests have gone out that may change the player's seat. What the server said before them is out of date.</summary>
    public int SeatRequests { get; private set; }

    protected override void OnDestroy()
    {
        CloseCurrentSocket();
        App.MessageCenter.RemoveMsgListenr(this);
        base.OnDestroy();
    }

    // ---- allowed servers ----

    /// <summary>Kept on the stage, so the list survives a logout.</summary>
    static Allowed Servers => Stage.Current.Single<Allowed>();

    public void InitServer(string server) => hostUrl = server;

    public string GetCurServer() => hostUrl;

    public int GetAvailableServersCount() => Servers.Addresses.Count;

    public bool IsServerAvailable(string server) => server.Length > 0 && Servers.Addresses.Contains(server);

    public void SetAvailableServers(List<string>? servers)
    {
        if (servers is { Count: > 0 })
            Servers.Addresses = servers;
    }

    /// <summary>Reconnects to another server; false when it is not allowed or is the current one.</summary>
    public bool ChangeServer(string socketUrl)
    {
        if (!IsServerAvailable(socketUrl) || socketUrl == hostUrl)
            return false;
        GameUtils.ShowRequstMask();
        hostUrl = socketUrl;
        Reconnect(true);
        return true;
    }

    // ---- opening ----

    public void Connect()
    {
        if (hostUrl.Length == 0)
            return;
        App.SocketMessageHandler.Clear();
        StopConnectTimeout();
        Drop();
        loggedBadFrame = false;
        // The server's sockets have ports of their own, and its key.
        if (Uri.TryCreate(hostUrl, UriKind.Absolute, out var address))
            Stage.Single<Web>().Known.Add(address, Stage.Single<ClientSettings>().RemoteGame);
        socket = new WebLine(hostUrl);
        socket.Opened += OnSocketOpen;
        socket.Received += OnReceiveMessage;
        socket.Closed += OnSocketClose;
        socket.Failed += OnError;
        connectErrorCor = StartRoutine(OnConnectError(ConnectTimeout + Math.Min(reconnectCount, maxReconnectCount)));
        socket.Open();
    }

    IEnumerator OnConnectError(float seconds)
    {
        yield return GetWaitForSeconds(seconds);
        connectErrorCor = null;
        OnSocketError();
    }

    void OnSocketOpen(WebLine line)
    {
        Log.Debug("Socket OnOpen  123123123");
        StopConnectTimeout();
        reconnectCount = 0;
        HasServerEnded = false;
        Tell(isReconnecting && needReconnect ? SocketConst.SocketReconnect : SocketConst.SocketConnect);
    }

    // ---- frames ----

    void OnReceiveMessage(WebLine line, byte[] frame)
    {
        if (ProtobufUtils.UnserializePbMsg(frame) is not { } message)
        {
            if (!loggedBadFrame)
                Log.Warn($"A frame of {frame.Length} bytes is no message and was dropped, like any that follows.");
            loggedBadFrame = true;
            return;
        }
        if (message.PushDeskCoinUpdate != null)
            Log.Debug("收到飘分消息");
        else if (message.PushDeskHuInfo != null)
            Log.Debug("收到胡牌消息");
        App.SocketMessageHandler.Handle(message, socketType);
    }

    /// <summary>Sends at once or not at all; what must survive a lost connection is registered with <see cref="SocketRepeatMgr"/>.</summary>
    public void Send(PbMessage message)
    {
        Log.Debug("start Send");
        if (IsConnected())
        {
            if (message.ReqCmd != MahjongSocketCmd.Tick)
                Log.Debug($"server{socketType}发送Proto数据:{LogText.Of(message)}");
            Await(message);
            if (ConcernsSeat(message.ReqCmd))
                SeatRequests++;
            askedAt[message.ReqCmd] = GameUtils.GetTimestamp();
            socket!.Send(ProtobufUtils.Serialize(message));
        }
        else if (isReconnecting)
            Log.Trace("Socket 已断开socket，正在重连中。。。。。");
        else
        {
            Log.Trace("Socket 已断开socket，进入重连");
            Reconnect(false);
        }
    }

    static bool ConcernsSeat(string route) =>
        route.StartsWith("stage.home.", StringComparison.Ordinal) && route is not ("stage.home.reload" or "stage.home.sync");

    // ---- closing ----

    /// <summary>Closes the connection and makes no new one.</summary>
    public void Close()
    {
        reconnectCor?.Stop();
        CloseCurrentSocket();
    }

    void OnSocketClose(WebLine line, int code, string reason)
    {
        Log.Debug(reason);
        HasServerEnded = code == GoingAway;
        StopConnectTimeout();
        if (needReconnect)
            Reconnect(false);
        else
            Tell(SocketConst.SocketClose);
    }

    void OnError(WebLine line, int status, string reason)
    {
        Log.Debug(status == 0 ? "" : $"Status Code from Server: {status} and Message: {reason}");
        StopConnectTimeout();
        OnSocketError();
    }

    void OnSocketError()
    {
        if (needReconnect)
            Reconnect(false);
        else
            Tell(SocketConst.SocketNoconnect);
    }

    void CloseCurrentSocket()
    {
        Log.Debug("closeCurrentSocket");
        StopConnectTimeout();
        Drop();
    }

    // ---- reconnection ----

    /// <param name="resetCount">For a deliberate reconnection: restarts the count, and its first attempt shows no toast.</param>
    public void Reconnect(bool resetCount)
    {
        if (resetCount)
            reconnectCount = 0;
        App.ConnManager.ClearAckArray(socketType);
        reconnectCount++;
        isReconnecting = true;
        Log.Trace($"Socket 重连次数:{reconnectCount}");
        CloseCurrentSocket();
        reconnectCor?.Stop();
        // The first attempt starts at once, each later one a second later than the one before.
        reconnectCor = StartRoutine(ReconnectCor(resetCount, Math.Min(reconnectCount, maxReconnectCount) - 1));
        if (reconnectCount == maxReconnectCount)
            Tell(SocketConst.SocketNoconnect);
    }

    IEnumerator ReconnectCor(bool resetCount, float seconds)
    {
        yield return GetWaitForSeconds(seconds);
        if (!resetCount)
            Tell(SocketConst.SocketStartReconnect);
        Connect();
    }

    // ---- kicked by a login elsewhere ----

    public void OnKick()
    {
        needReconnect = false;
        isReconnecting = true; // or the next request would connect again
    }

    public bool IsKick() => !needReconnect;

    public void OnKickClick()
    {
        reconnectCor?.Stop();
        reconnectCor = null;
        isReconnecting = false;
        reconnectCount = 0;
        needReconnect = true;
    }

    void StopConnectTimeout()
    {
        connectErrorCor?.Stop();
        connectErrorCor = null;
    }

    /// <summary>Discards the socket. It raises no further events, and one that opens late closes itself.</summary>
    void Drop()
    {
        socket?.Close();
        socket = null;
    }

    void Tell(string what) => App.MessageCenter.Dispatch(what, socketType);

    sealed class Allowed
    {
        public List<string> Addresses = [];
    }
}
