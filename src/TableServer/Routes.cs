using Lumora.TableServer.Accounts;
using Protocol;

namespace Lumora.TableServer;

/// <summary>The socket router: one handler for each request command. Each feature adds its own.</summary>
public sealed class Routes
{
    /// <summary>What a guest reads nothing about: his client offers him no such thing.</summary>
    internal const int NotForGuests = 102;

    readonly Dictionary<string, (bool ForGuests, Action<IPlayerLink, PbMessage> Answer)> handlers = [];
    readonly TableLoop? tableLoop;

    /// <param name="tableLoop">Null for tables that store nothing.</param>
    internal Routes(Database database, TableLoop? tableLoop = null) => (Database, this.tableLoop) = (database, tableLoop);

    internal Database Database { get; }

    /// <summary>The handler runs in one transaction. What it sends goes out after the commit; when it throws, nothing is stored or sent.</summary>
    /// <param name="forGuests">Also answers <see cref="Entrance.Guests"/>, who may be strangers.</param>
    public void On(string route, Action<IPlayerLink, PbMessage> handler, bool forGuests = false) =>
        handlers.Add(route, (forGuests, (player, request) => Database.InTransaction(() => handler(player, request))));

    /// <summary>
    /// For handlers that change a room or a round. Those live in memory, where a rollback could not undo the change, so the
    /// handler runs as a job of the <see cref="TableLoop"/>: its writes are kept until the disk takes them.
    /// </summary>
    /// <param name="forGuests">As in <see cref="On"/>.</param>
    public void OnTable(string route, Action<IPlayerLink, PbMessage> handler, bool forGuests = false) =>
        handlers.Add(
            route,
            (forGuests, (player, request) => Database.AfterCommit(() => RunOnTable(player.Uid, route, () => handler(player, request))))
        );

    public bool Serves(string route) => handlers.ContainsKey(route);

    public bool Handle(IPlayerLink player, PbMessage request)
    {
        if (!handlers.TryGetValue(request.ReqCmd, out var handler))
            return false;
        if (player.Entrance == Entrance.Guests && !handler.ForGuests)
            player.Send(new() { ResCode = NotForGuests });
        else
            handler.Answer(player, request);
        return true;
    }

    void RunOnTable(long uid, string route, Action work)
    {
        if (tableLoop is null)
            work();
        else
            tableLoop.Request(uid, route, work);
    }
}
