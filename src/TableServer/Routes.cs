using Protocol;

namespace Lumora.TableServer;

/// <summary>Who answers which request of the socket. Each area of the server adds its own routes.</summary>
public sealed class Routes
{
    readonly Dictionary<string, Action<IPlayerLink, PbMessage>> handlers = [];

    public void On(string route, Action<IPlayerLink, PbMessage> handler) => handlers.Add(route, handler);

    public bool Handle(IPlayerLink player, PbMessage request)
    {
        if (!handlers.TryGetValue(request.ReqCmd, out var handler))
            return false;
        handler(player, request);
        return true;
    }
}
