using Lumora.Engine;

namespace Lumora.Tool;

/// <summary>
/// Passes everything on to the server and counts the messages in both directions, so that the bench can tell their frames
/// (the heartbeat, the polls) from the others: a message is always new objects.
/// </summary>
sealed class CountingServer(IWebServer server) : IWebServer
{
    public int Messages { get; private set; }

    /// <summary>Steps between the current game and its server; before the login, which opens the socket.</summary>
    public static CountingServer Insert()
    {
        var web = Stage.Current.Single<Web>();
        var counting = new CountingServer(web.Server!);
        web.Server = counting;
        return counting;
    }

    /// <summary>Runs the frames and adds up the bytes that each returns, apart for those with and without a message.</summary>
    public (long Silent, long WithMessages) Allocated(int frames, Func<long> frame)
    {
        long silent = 0,
            withMessages = 0;
        for (var i = 0; i < frames; i++)
        {
            var before = Messages;
            var bytes = frame();
            if (Messages == before)
                silent += bytes;
            else
                withMessages += bytes;
        }
        return (silent, withMessages);
    }

    public bool Ask(WebRequest request, Action<WebAnswer> answered)
    {
        Messages++;
        return server.Ask(request, Counted(answered));
    }

    public IWebPeer? Connect(string address, Action<byte[]> received, Action<int, string> closed) =>
        server.Connect(address, Counted(received), closed) is { } peer ? new Peer(peer, Counted<byte[]>(peer.Receive)) : null;

    Action<T> Counted<T>(Action<T> deliver) =>
        message =>
        {
            Messages++;
            deliver(message);
        };

    sealed class Peer(IWebPeer peer, Action<byte[]> send) : IWebPeer
    {
        public void Receive(byte[] frame) => send(frame);

        public void Close() => peer.Close();
    }
}
