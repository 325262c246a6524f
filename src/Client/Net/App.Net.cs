/*
 * Gives short access to the network singletons, looking up each Instance on every read.
 */
namespace Lumora.Client.Framework;

public static partial class App
{
    public static HttpManager Http => HttpManager.Instance;
    public static ConnectManager ConnManager => ConnectManager.Instance;
    public static SocketMessageHandler SocketMessageHandler => SocketMessageHandler.Instance;
}
