namespace Lumora.Client.Net;

/// <summary>Connection state events. The payload is the <see cref="GameSocketType"/>.</summary>
public static class SocketConst
{
    public const string SocketConnect = "SocketConnect",
        SocketReconnect = "SocketReconnect",
        SocketStartReconnect = "SocketStartReconnect",
        SocketClose = "SocketClose",
        SocketData = "SocketData",
        SocketNoconnect = "SocketNoconnect",
        SocketDebugInfo = "SocketDebugInfo";
}
