using Google.Protobuf;
using Lumora.TableServer.Accounts;
using Protocol;

namespace Lumora.TableServer.Gate;

/// <summary>Lets players in by their socket secret and hands their requests to whoever answers them.</summary>
sealed class GateKeeper
{
    const int WrongSecret = 13;
    const int MostWires = 2000;

    /// <summary>A client ticks every ten seconds; one that says nothing for so long is gone.</summary>
    const int Patience = 75_000;

    readonly Passes passes;
    readonly Routes routes;
    readonly ServerLog log;
    readonly Dictionary<long, Player> players = [];
    readonly HashSet<Wire> wires = [];

    public GateKeeper(ServerLoop loop, Passes passes, Routes routes, ServerLog log)
    {
        (Loop, this.passes, this.routes, this.log) = (loop, passes, routes, log);
        Loop.After(Patience / 3, CloseDeadWires);
    }

    public ServerLoop Loop { get; }

    /// <summary>Stops the answers to heart-beats while a test looks at a dying network.</summary>
    public bool AnswersTicks { get; set; } = true;

    /// <summary>Hears the route of every request, for a test's transcript.</summary>
    public Action<string> Heard { get; set; } = _ => { };

    public IEnumerable<Player> Online => wires.Select(wire => wire.Player).OfType<Player>();

    /// <summary>Somebody signed in; the old connection, if there was one, is told already.</summary>
    public event Action<Player>? Entered;

    /// <summary>A player's connection ended and no other took its place.</summary>
    public event Action<Player>? Left;

    /// <summary>Which room a player sits in; 0 when in none.</summary>
    public Func<long, (int Number, bool IsLevel)> RoomOf { get; set; } = _ => default;

    /// <summary>The player with this number; one who never came is simply not online.</summary>
    public Player Find(long uid)
    {
        if (!players.TryGetValue(uid, out var player))
            players.Add(uid, player = new Player(uid, Loop));
        return player;
    }

    /// <summary>Takes a new connection, or none when there are too many.</summary>
    public Wire? Open(Door door, Action<byte[]> send, Action<int, string> close)
    {
        if (wires.Count >= MostWires)
            return null;
        var wire = new Wire(this, door, send, close) { Heard = Loop.Now };
        wires.Add(wire);
        return wire;
    }

    public void Handle(Wire wire, byte[] frame)
    {
        if (!wire.Open)
            return;
        wire.Heard = Loop.Now;
        PbMessage request;
        try
        {
            request = PbMessage.Parser.ParseFrom(frame);
        }
        catch (InvalidProtocolBufferException)
        {
            log.Note($"A frame of {frame.Length} bytes is no message; the connection is closed.");
            wire.Close(1003, "not a message");
            return;
        }
        Heard(request.ReqCmd);
        switch (request.ReqCmd)
        {
            case "gate.gate.login":
                LogIn(wire, request);
                break;
            case "gate.gate.tick":
                if (AnswersTicks)
                    Answer(
                        wire,
                        new PbMessage
                        {
                            ResGateTick = new() { ReqClientTime = request.ReqGateTick?.ReqClientTime ?? 0, ResServerTime = Loop.Now },
                        }
                    );
                break;
            default:
                Pass(wire, request);
                break;
        }
    }

    public void Closed(Wire wire)
    {
        wires.Remove(wire);
        if (wire.Player is not { } player)
            return;
        wire.Door.Players--;
        wire.Player = null;
        player.Wire = null;
        Left?.Invoke(player);
    }

    void LogIn(Wire wire, PbMessage request)
    {
        var login = request.ApiGateLogin;
        var uid = passes.Read(PassKind.Socket, login?.ValidInfo);
        if (uid == 0 || uid != login!.Uid)
        {
            log.Note("A gate login with a wrong secret was refused.");
            Answer(wire, new PbMessage { ResCode = WrongSecret });
            return;
        }
        var player = Find(uid);
        if (player.Wire != wire)
        {
            if (wire.Player is not null)
                Release(wire);
            if (player.Wire is { } old)
                Replace(old, wire.Door);
            (wire.Player, player.Wire) = (player, wire);
            wire.Door.Players++;
        }
        player.Send(new PbMessage { ResGateLogin = new() { Uid = uid } });
        Entered?.Invoke(player);
    }

    void Replace(Wire old, Door next)
    {
        var uid = old.Player!.Uid;
        Answer(
            old,
            new PbMessage
            {
                PushGateKickUser = new()
                {
                    KickType = 1,
                    NewServerId = next.ServerId,
                    HomeId = RoomOf(uid).Number,
                    ResServerTime = Loop.Now,
                },
            }
        );
        Release(old);
        // The client must have taken the push in before the connection ends, else it would connect again by itself.
        Loop.After(1000, () => old.Close(1000, "signed in elsewhere"));
    }

    static void Release(Wire wire)
    {
        wire.Door.Players--;
        wire.Player!.Wire = null;
        wire.Player = null;
    }

    void Pass(Wire wire, PbMessage request)
    {
        if (wire.Player is not { } player)
            return;
        // Whatever a request says, it counts for the player who sent it.
        request.ReqUid = player.Uid;
        try
        {
            if (!routes.Handle(player, request))
                log.Note($"Nobody answers {Plain(request.ReqCmd)}.");
        }
        catch (Exception fault)
        {
            log.Error($"The request {Plain(request.ReqCmd)} failed.", fault);
        }
    }

    void Answer(Wire wire, PbMessage message)
    {
        message.ResServerTime = Loop.Now;
        wire.Send(message.ToByteArray());
    }

    void CloseDeadWires()
    {
        foreach (var wire in wires.Where(wire => Loop.Now - wire.Heard > Patience).ToList())
            wire.Close(1001, "nothing heard");
        Loop.After(Patience / 3, CloseDeadWires);
    }

    /// <summary>A name from outside, fit for one line of the log.</summary>
    static string Plain(string name) => new(name.Take(60).Where(c => c is > ' ' and < '\x7f').ToArray());
}
