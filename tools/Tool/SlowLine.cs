using Lumora.Desktop;
using Lumora.Engine;
using Lumora.TableServer;
using Lumora.Tool.Twins;

namespace Lumora.Tool;

/// <summary>The line between one client and the server. It is as fast as can be until a script makes it slow, holds it up or breaks it.</summary>
sealed class SlowLine(GameServer server, ManualLoop loop) : IWebServer
{
    readonly ManualLoop loop = loop;
    readonly ServerInBox box = new(server);
    readonly SteadyChance chance = new(() => loop.Uptime);
    readonly List<Socket> sockets = [];
    long stalledUntil;

    /// <summary>Milliseconds that everything takes in each direction, and how many more it may take by chance.</summary>
    public (int Delay, int Jitter) Speed { get; set; }

    /// <summary>Nothing passes for so many milliseconds; then all that was under way arrives.</summary>
    public void Stall(int milliseconds) => stalledUntil = loop.Uptime + milliseconds;

    /// <summary>Breaks the connection: what is under way is lost. The server notices it some milliseconds later than the client.</summary>
    public void Cut(int serverNotices)
    {
        foreach (var socket in sockets)
            socket.Cut(serverNotices);
        sockets.Clear();
    }

    public bool Ask(WebRequest request, Action<WebAnswer> answered)
    {
        if (!request.Url.StartsWith(server.BaseAddress.ToString(), StringComparison.OrdinalIgnoreCase))
            return false;
        new Way(this).Pass(() => box.Ask(request, answer => new Way(this).Pass(() => answered(answer))));
        return true;
    }

    public IWebPeer? Connect(string address, Action<byte[]> received, Action<int, string> closed)
    {
        if (stalledUntil > loop.Uptime)
            return new Unreachable();
        var (there, back) = (new Way(this), new Way(this));
        var peer = box.Connect(address, frame => back.Pass(() => received(frame)), (code, reason) => back.Pass(() => closed(code, reason)));
        if (peer == null)
            return null;
        var socket = new Socket(loop, peer, there, back, closed);
        sockets.Add(socket);
        return socket;
    }

    /// <summary>One direction of a connection. What enters it first leaves it first.</summary>
    sealed class Way(SlowLine line)
    {
        readonly Queue<(long Due, Action Work)> queue = new();
        bool waits;

        public bool IsCut { get; set; }

        public void Pass(Action work)
        {
            var (delay, jitter) = line.Speed;
            queue.Enqueue((line.loop.Uptime + delay + line.chance.Next(jitter), work));
            Deliver();
        }

        void Deliver()
        {
            while (!waits && !IsCut && queue.TryPeek(out var next))
            {
                var left = Math.Max(next.Due, line.stalledUntil) - line.loop.Uptime;
                if (left <= 0)
                {
                    queue.Dequeue();
                    next.Work();
                    continue;
                }
                waits = true;
                line.loop.After(
                    (int)left,
                    () =>
                    {
                        waits = false;
                        Deliver();
                    }
                );
            }
        }
    }

    sealed class Socket(ManualLoop loop, IWebPeer peer, Way there, Way back, Action<int, string> closed) : IWebPeer
    {
        public void Receive(byte[] frame) => there.Pass(() => peer.Receive(frame));

        public void Close() => there.Pass(peer.Close);

        public void Cut(int serverNotices)
        {
            there.IsCut = back.IsCut = true;
            loop.After(serverNotices, peer.Close);
            closed(1006, "the line is cut");
        }
    }

    /// <summary>The client waits in vain for a connection.</summary>
    sealed class Unreachable : IWebPeer
    {
        public bool Opens => false;

        public void Receive(byte[] frame) { }

        public void Close() { }
    }
}
