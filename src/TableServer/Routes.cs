using Lumora.TableServer.Accounts;
using Protocol;

namespace Lumora.TableServer;

/// <summary>The socket router: one handler for each request command. Each feature adds its own.</summary>
public sealed class Routes
{
    readonly Dictionary<string, Action<IPlayerLink, PbMessage>> handlers = [];

    internal Routes(Database database) => Database = database;

    internal Database Database { get; }

    /// <summary>The handler runs in one transaction. What it sends goes out after the commit; when it throws, nothing is stored or sent.</summary>
    public void On(string route, Action<IPlayerLink, PbMessage> handler) =>
        handlers.Add(route, (player, request) => Database.InTransaction(() => handler(player, request)));

    /// <summary>
    /// For handlers that change a room or a round. Those live in memory, where a rollback could not undo the change, so the
    /// handler runs outside any transaction and each payment is stored at once.
    /// </summary>
    public void OnTable(string route, Action<IPlayerLink, PbMessage> handler) =>
        handlers.Add(route, (player, request) => Database.AfterCommit(() => handler(player, request)));

    public bool Handle(IPlayerLink player, PbMessage request)
    {
        if (!handlers.TryGetValue(request.ReqCmd, out var handler))
            return false;
        handler(player, request);
        return true;
    }
}
