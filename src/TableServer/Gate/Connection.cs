using System.Net.WebSockets;

namespace Lumora.TableServer.Gate;

/// <summary>One client connection, over a WebSocket or in process. Callable from any thread.</summary>
public sealed class Connection
{
    readonly Gateway gate;
    readonly Action<byte[]> send;
    readonly Action<int, string> close;

    internal Connection(Gateway gate, GameEndpoint endpoint, Action<byte[]> send, Action<int, string> close)
    {
        (this.gate, Endpoint, this.send, this.close) = (gate, endpoint, send, close);
    }

    internal GameEndpoint Endpoint { get; }
    internal Entrance Entrance { get; init; }
    internal bool Open { get; private set; } = true;

    /// <summary>The client's network address; loopback for a connection inside this process.</summary>
    internal string Address { get; set; } = "127.0.0.1";

    /// <summary>The signed-in player; null before the login and after another connection took over.</summary>
    internal PlayerLink? Player { get; set; }

    /// <summary>Its login was wrong: it is about to be closed, and nothing more is taken from it.</summary>
    internal bool Refused { get; set; }

    /// <summary>When the last frame arrived, on the loop's <see cref="ServerLoop.Uptime"/>.</summary>
    internal long Heard { get; set; }

    /// <summary>When the login runs out, in Unix seconds.</summary>
    internal long LoginEnds { get; set; }

    /// <summary>Also after another connection took over.</summary>
    internal bool HasSignedIn => LoginEnds > 0;

    /// <summary>Set by a test: the connection stays open but sends nothing.</summary>
    internal bool Silent { get; set; }

    /// <summary>Takes a frame from the client.</summary>
    public void Receive(byte[] frame) => gate.Loop.Post(() => gate.Handle(this, frame));

    /// <summary>As <see cref="Receive"/>, on the loop.</summary>
    internal void Handle(byte[] frame) => gate.Handle(this, frame);

    /// <summary>The client has closed the connection.</summary>
    public void Drop()
    {
        gate.Loop.Post(() => Heard = gate.Loop.Uptime);
        Lose();
    }

    /// <summary>The connection is broken, and the client may not have been there for a while.</summary>
    internal void Lose() => gate.Loop.Post(() => Close(WebSocketCloseStatus.NormalClosure, "", false));

    internal void Send(byte[] frame)
    {
        if (Open && !Silent)
            send(frame);
    }

    internal void Close(WebSocketCloseStatus code, string reason, bool tell = true)
    {
        if (!Open)
            return;
        Open = false;
        gate.Closed(this);
        if (tell)
            close((int)code, reason);
    }
}
