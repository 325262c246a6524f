namespace Lumora.Client.Net;

/// <summary>
/// Connection state events. The payload is the <see cref="GameSocketType"/>. Nothing raises <see cref="SocketData"/> and
/// <see cref="SocketDebugInfo"/>: downloaded code may do so.
/// </summary>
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
