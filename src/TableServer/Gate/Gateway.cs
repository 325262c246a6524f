using System.Net.WebSockets;
using Google.Protobuf;
using Lumora.TableServer.Accounts;
using Protocol;

namespace Lumora.TableServer.Gate;

/// <summary>Accepts socket connections, checks their login token and dispatches their requests to <see cref="Routes"/>.</summary>
sealed class Gateway
{
    /// <summary>The code that tells a player that the server cannot store anything just now.</summary>
    public const int StorageFault = 401;

    const int WrongSecret = 13,
        RequestFailed = 301,
        NoClubsHere = 4004;

    /// <summary>The kind of kick; there is no other here.</summary>
    const int SignedInElsewhere = 1;

    /// <summary>Clients sign in at once; a connection that has not within this many milliseconds is closed.</summary>
    const int TimeToSignIn = 10_000;

    /// <summary>The client must process the last message before the connection closes, or it would reconnect automatically.</summary>
    const int TimeToRead = 1000;

    /// <summary>Clients send a heartbeat every ten seconds; one that is silent for this many milliseconds is disconnected.</summary>
    const int IdleTimeout = 25_000;

    /// <summary>In bytes. The longest that the client sends, to create a room, has 300.</summary>
    const int LongestRequest = 2048;

    /// <summary>How often dead connections are looked for, in milliseconds.</summary>
    const int CheckInterval = 5000;

    readonly Tokens tokens;
    readonly Routes routes;
    readonly ServerLog log;
    readonly Dictionary<long, PlayerLink> players = [];
    readonly HashSet<Connection> connections = [];

    public Gateway(ServerLoop loop, Tokens tokens, Routes routes, ServerLog log)
    {
        (Loop, this.tokens, this.routes, this.log) = (loop, tokens, routes, log);
        Loop.After(CheckInterval, CloseDeadConnections);
    }

    public ServerLoop Loop { get; }

    /// <summary>Tests switch this off to simulate a dying network.</summary>
    public bool AnswersTicks { get; set; } = true;

    /// <summary>Called with the route of every request, for a test's transcript.</summary>
    public Action<string> Heard { get; set; } = _ => { };

    public IEnumerable<PlayerLink> Online => connections.Select(connection => connection.Player).OfType<PlayerLink>();

    /// <summary>A player signed in on a socket; any older connection has been kicked already.</summary>
    public event Action<PlayerLink>? Entered;

    /// <summary>A player's connection ended and no other took its place.</summary>
    public event Action<PlayerLink>? Left;

    /// <summary>Which room a player sits in; 0 when in none.</summary>
    public Func<long, (int Number, bool IsLevel)> RoomOf { get; set; } = _ => default;

    /// <summary>Whether the account has been deleted since its token was issued.</summary>
    public Func<long, bool> IsDeleted { get; set; } = _ => false;

    /// <summary>The player with this id; an unknown id gives an offline player.</summary>
    public PlayerLink Find(long uid)
    {
        if (!players.TryGetValue(uid, out var player))
            players.Add(uid, player = new PlayerLink(uid, Loop, routes.Database));
        return player;
    }

    /// <summary>Accepts a new connection.</summary>
    public Connection Open(GameEndpoint endpoint, Entrance entrance, Action<byte[]> send, Action<int, string> close)
    {
        var connection = new Connection(this, endpoint, send, close) { Entrance = entrance };
        Admit(connection);
        return connection;
    }

    /// <summary>Accepts the owner's connection from within this program. Callable from any thread.</summary>
    public Connection OpenWithin(GameEndpoint endpoint, Action<byte[]> send, Action<int, string> close)
    {
        var connection = new Connection(this, endpoint, send, close) { Entrance = Entrance.Private };
        Loop.Post(() => Admit(connection));
        return connection;
    }

    void Admit(Connection connection)
    {
        connection.Heard = Loop.Uptime;
        connections.Add(connection);
        Loop.After(TimeToSignIn, () => CloseStranger(connection));
    }

    public void Handle(Connection connection, byte[] frame)
    {
        if (!connection.Open || connection.Refused)
            return;
        connection.Heard = Loop.Uptime;
        if (ForeignMessage.Read(frame, LongestRequest) is not { } request)
        {
            log.Note($"A frame of {frame.Length} bytes is no message; the connection is closed.");
            connection.Close(WebSocketCloseStatus.InvalidMessageType, "not a message");
            return;
        }
        Heard(request.ReqCmd);
        switch (request.ReqCmd)
        {
            case "gate.gate.login":
                LogIn(connection, request);
                break;
            case "groupgate.gate.login":
                Answer(connection, new PbMessage { ResCode = NoClubsHere });
                break;
            case "gate.gate.tick":
                if (AnswersTicks)
                    Answer(
                        connection,
                        new PbMessage
                        {
                            ResGateTick = new() { ReqClientTime = request.ReqGateTick?.ReqClientTime ?? 0, ResServerTime = Loop.Now },
                        }
                    );
                break;
            default:
                Dispatch(connection, request);
                break;
        }
    }

    /// <summary>Tells all players that the tables are paused because storage fails.</summary>
    public void TellStorageFault()
    {
        foreach (var connection in connections.Where(connection => connection.Player is not null))
            Answer(connection, new() { ResCode = StorageFault });
    }

    public void Closed(Connection connection)
    {
        connections.Remove(connection);
        if (connection.Player is not null)
            Leave(connection);
    }

    void LogIn(Connection connection, PbMessage request)
    {
        var login = request.ApiGateLogin;
        var uid = tokens.Read(TokenKind.Socket, login?.ValidInfo, out var ends);
        if (uid == 0 || uid != login!.Uid || IsDeleted(uid))
        {
            log.Note("A gate login with a wrong secret was refused.");
            Answer(connection, new PbMessage { ResCode = WrongSecret });
            connection.Refused = true;
            Loop.After(TimeToRead, () => connection.Close(WebSocketCloseStatus.PolicyViolation, "not signed in"));
            return;
        }
        connection.LoginEnds = ends;
        var player = Find(uid);
        if (player.Connection != connection)
        {
            if (connection.Player is not null)
                Leave(connection);
            if (player.Connection is { } old)
                Replace(old, connection.Endpoint);
            connection.Player = player;
            player.Connection = connection;
            connection.Endpoint.Players++;
        }
        player.Send(new PbMessage { ResGateLogin = new() { Uid = uid } });
        Entered?.Invoke(player);
    }

    void Replace(Connection old, GameEndpoint next)
    {
        var uid = old.Player!.Uid;
        Answer(
            old,
            new PbMessage
            {
                PushGateKickUser = new()
                {
                    KickType = SignedInElsewhere,
                    NewServerId = next.ServerId,
                    HomeId = RoomOf(uid).Number,
                    ResServerTime = Loop.Now,
                },
            }
        );
        Release(old);
        Loop.After(TimeToRead, () => old.Close(WebSocketCloseStatus.NormalClosure, "signed in elsewhere"));
    }

    void CloseStranger(Connection connection)
    {
        if (!connection.HasSignedIn)
            connection.Close(WebSocketCloseStatus.PolicyViolation, "not signed in");
    }

    /// <summary>The connection no longer belongs to its player, who has no other.</summary>
    void Leave(Connection connection)
    {
        var player = connection.Player!;
        Release(connection);
        Left?.Invoke(player);
    }

    static void Release(Connection connection)
    {
        connection.Endpoint.Players--;
        connection.Player!.Connection = null;
        connection.Player = null;
    }

    void Dispatch(Connection connection, PbMessage request)
    {
        if (connection.Player is not { } player)
            return;
        // Never trust the user id in a request.
        request.ReqUid = player.Uid;
        try
        {
            if (!routes.Handle(player, request))
                log.Note($"Nobody answers {Plain(request.ReqCmd)}.");
        }
        catch (Exception fault)
        {
            log.Error($"The request {Plain(request.ReqCmd)} failed.", fault);
            player.Send(new() { ResCode = Database.IsStorageFault(fault) ? StorageFault : RequestFailed });
        }
    }

    void Answer(Connection connection, PbMessage message)
    {
        message.ResServerTime = Loop.Now;
        connection.Send(message.ToByteArray());
    }

    void CloseDeadConnections()
    {
        foreach (var connection in connections.Where(connection => Loop.Uptime - connection.Heard > IdleTimeout).ToList())
            connection.Close(WebSocketCloseStatus.EndpointUnavailable, "nothing heard");
        // The HTTP session ends with it, and only a new connection makes the client log in again. Nobody is taken from a table.
        foreach (var connection in connections.Where(HasOutlivedLogin).ToList())
            connection.Close(WebSocketCloseStatus.EndpointUnavailable, "the login has run out");
        Loop.After(CheckInterval, CloseDeadConnections);
    }

    bool HasOutlivedLogin(Connection connection) =>
        connection.Player is { } player && connection.LoginEnds < Loop.Now / 1000 && RoomOf(player.Uid).Number == 0;

    /// <summary>Sanitizes an untrusted name for the log.</summary>
    static string Plain(string name) => new(name.Take(60).Where(c => c is > ' ' and < '\x7f').ToArray());
}
