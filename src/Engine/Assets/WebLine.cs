using System.Net.WebSockets;
using System.Threading.Channels;

namespace Lumora.Engine;

/// <summary>
/// One WebSocket connection with binary frames. Its events are raised in order on the stage's thread at the start of a frame; none
/// follows <see cref="Closed"/> or <see cref="Failed"/>.
/// </summary>
public sealed class WebLine(string address)
{
    // Close codes of the WebSocket protocol.
    const int Normal = 1000,
        TooBig = 1009,
        Lost = 1006;

    /// <summary>Limits a message's size, so that a peer cannot exhaust memory.</summary>
    const int LargestFrame = 16 * 1024 * 1024;

    readonly Stage stage = Stage.Current;
    readonly CancellationTokenSource ending = new();
    readonly Channel<byte[]> outgoing = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    IWebPeer? peer;
    bool started,
        ended;

    public bool IsOpen { get; private set; }

    public event Action<WebLine>? Opened;
    public event Action<WebLine, byte[]>? Received;

    /// <summary>Raised when the peer or the network closes the connection, with the close code and reason.</summary>
    public event Action<WebLine, int, string>? Closed;

    /// <summary>Raised when connecting fails, with the server's HTTP status (or 0) and an error text.</summary>
    public event Action<WebLine, int, string>? Failed;

    public void Open()
    {
        if (started)
            throw new InvalidOperationException("A line opens once; make a new one.");
        started = true;
        var web = stage.Single<Web>();
        if (web.Server is { } server)
            OpenWithin(server);
        else
            Task.Run(() => Run(web));
    }

    /// <summary>Sends a frame; it is dropped when the connection is not open.</summary>
    public void Send(byte[] frame)
    {
        if (!IsOpen)
            return;
        if (peer != null)
            peer.Receive(frame);
        else
            outgoing.Writer.TryWrite(frame);
    }

    /// <summary>Closes the connection; no more events are raised.</summary>
    public void Close()
    {
        IsOpen = false;
        ended = true;
        peer?.Close();
        outgoing.Writer.TryComplete();
        ending.CancelAfter(TimeSpan.FromSeconds(2)); // time for queued frames and the close handshake
    }

    void OpenWithin(IWebServer server)
    {
        peer = server.Connect(
            address,
            frame => Tell(() => Received?.Invoke(this, frame)),
            (code, reason) => End(() => Closed?.Invoke(this, code, reason))
        );
        if (peer is { Opens: false })
            return;
        if (peer != null)
            Tell(Begin);
        else
            End(() => Failed?.Invoke(this, 0, "nobody listens there"));
    }

    async Task Run(Web web)
    {
        using var socket = new ClientWebSocket();
        socket.Options.CollectHttpResponseDetails = true;
        try
        {
            await web.Connect(socket, new Uri(address), ending.Token).ConfigureAwait(false);
        }
        catch (Exception e)
            when (e is WebSocketException or OperationCanceledException or UriFormatException or ArgumentException or HttpRequestException)
        {
            End(() => Failed?.Invoke(this, (int)socket.HttpStatusCode, e.Message));
            return;
        }
        Tell(Begin);
        var sending = SendAll(socket);
        var (code, reason) = await ReceiveAll(socket).ConfigureAwait(false);
        outgoing.Writer.TryComplete();
        End(() => Closed?.Invoke(this, code, reason));
        await sending.ConfigureAwait(false);
    }

    void Begin()
    {
        IsOpen = true;
        Opened?.Invoke(this);
    }

    async Task SendAll(ClientWebSocket socket)
    {
        try
        {
            await foreach (var frame in outgoing.Reader.ReadAllAsync(ending.Token).ConfigureAwait(false))
                await socket.SendAsync(frame, WebSocketMessageType.Binary, true, ending.Token).ConfigureAwait(false);
            if (socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
                await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, "", ending.Token).ConfigureAwait(false);
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or ObjectDisposedException or IOException)
        {
            // The receiving side reports it.
        }
    }

    async Task<(int, string)> ReceiveAll(ClientWebSocket socket)
    {
        var part = new byte[16 * 1024];
        using var frame = new MemoryStream();
        try
        {
            while (true)
            {
                var got = await socket.ReceiveAsync(part.AsMemory(), ending.Token).ConfigureAwait(false);
                if (got.MessageType == WebSocketMessageType.Close)
                    return ((int?)socket.CloseStatus ?? Normal, socket.CloseStatusDescription ?? "");
                if (frame.Length + got.Count > LargestFrame)
                    return (TooBig, "a frame without an end");
                frame.Write(part, 0, got.Count);
                if (!got.EndOfMessage)
                    continue;
                var whole = frame.ToArray();
                frame.SetLength(0);
                Tell(() => Received?.Invoke(this, whole));
            }
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or ObjectDisposedException or IOException)
        {
            return (Lost, e.Message);
        }
    }

    void Tell(Action news) =>
        stage.Post(() =>
        {
            if (!ended)
                news();
        });

    void End(Action news) =>
        Tell(() =>
        {
            IsOpen = false;
            ended = true;
            news();
        });
}
