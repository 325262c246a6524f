using Lumora.Desktop;

namespace Lumora.Client.Tests;

/// <summary>The simulated network between the game and its server: it records the traffic with its times, and can be cut.</summary>
public sealed class Road(Stage stage, ServerInBox server) : IWebServer
{
    public sealed record Passed<T>(float Time, T What);

    /// <summary>Addresses of HTTP requests, in order, with the second of the game's clock at which each left.</summary>
    public List<Passed<string>> Asked { get; } = [];

    /// <summary>Connections that were tried, by address.</summary>
    public List<Passed<string>> Tried { get; } = [];

    public List<Passed<PbMessage>> Sent { get; } = [];
    public List<Passed<PbMessage>> Received { get; } = [];

    /// <summary>New connections are refused.</summary>
    public bool Refuses { get; set; }

    /// <summary>Connections are accepted but never open.</summary>
    public bool LeavesWaiting { get; set; }

    /// <summary>The connection breaks right after so many frames of either side.</summary>
    public int CutAfter { get; set; } = int.MaxValue;

    public int Frames => Sent.Count + Received.Count;

    /// <summary>Called before each frame is delivered to the game; false drops it.</summary>
    public Func<PbMessage, bool> Lets { get; set; } = _ => true;

    public IEnumerable<string> Routes => Sent.Select(sent => sent.What.ReqCmd);

    public IEnumerable<Passed<PbMessage>> SentOn(string route) => Sent.Where(sent => sent.What.ReqCmd == route);

    public bool Ask(WebRequest request, Action<WebAnswer> answered)
    {
        Asked.Add(new(stage.Clock.Time, request.Url));
        return server.Ask(request, answered);
    }

    public IWebPeer? Connect(string address, Action<byte[]> received, Action<int, string> closed)
    {
        Tried.Add(new(stage.Clock.Time, address));
        if (Refuses)
            return null;
        if (LeavesWaiting)
            return new Nobody();
        if (server.Connect(address, Pass, closed) is not { } peer)
            return null;
        cut = () =>
        {
            peer.Close();
            closed(1006, "cut");
        };
        return new Listener(this, peer);

        void Pass(byte[] frame)
        {
            var message = PbMessage.Parser.ParseFrom(frame);
            if (!Lets(message))
                return;
            Received.Add(new(stage.Clock.Time, message));
            received(frame);
            Count();
        }
    }

    Action? cut;

    /// <summary>Breaks the connection as a lost network does.</summary>
    public void Cut() => cut?.Invoke();

    void Count()
    {
        if (Frames == CutAfter)
            Cut();
    }

    sealed class Listener(Road road, IWebPeer peer) : IWebPeer
    {
        public void Receive(byte[] frame)
        {
            road.Sent.Add(new(road.Now, PbMessage.Parser.ParseFrom(frame)));
            peer.Receive(frame);
            road.Count();
        }

        public void Close() => peer.Close();
    }

    float Now => stage.Clock.Time;

    sealed class Nobody : IWebPeer
    {
        public bool Opens => false;

        public void Receive(byte[] frame) { }

        public void Close() { }
    }
}
