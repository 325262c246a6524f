namespace Lumora.Client.Net;

/// <summary>What becomes of the connection. The body is its <see cref="GameSocketType"/>.</summary>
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
