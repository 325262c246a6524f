using System.Globalization;
using System.Net;
using System.Net.WebSockets;
using System.Threading.RateLimiting;
using Lumora.TableServer.Gate;

namespace Lumora.TableServer.Web;

/// <summary>A client's WebSocket: hands on his requests one at a time, and sends him the frames that wait for him.</summary>
/// <param name="limits">What his address may do; null for the owner.</param>
/// <param name="names">How he reaches the server; null for the owner.</param>
/// <param name="end">Ends the connection when it is cancelled.</param>
sealed class ClientSocket(
    GameServer server,
    Inbox inbox,
    IPAddress address,
    Entrance entrance,
    AddressLimits? limits,
    AskedAddress? names,
    WebSocket socket,
    CancellationTokenSource end
)
{
    const int UsualFrame = 8 * 1024,
        LargestFrame = 128 * 1024;

    /// <summary>A client that takes longer for one frame does not read any more, and is disconnected.</summary>
    static readonly TimeSpan longestSend = TimeSpan.FromSeconds(20);

    /// <summary>Others wait until a long message has been read, so it must come to its end.</summary>
    static readonly TimeSpan longestRead = TimeSpan.FromSeconds(10);

    readonly SendQueue frames = new(size => limits?.KeepFrame(address, size));
    (int Code, string Reason) farewell = (1000, "");

    /// <summary>Runs until either side closes the connection.</summary>
    public async Task Run(GameEndpoint endpoint)
    {
        Connection connection = null!;
        await inbox.Add(address, () => connection = server.Connect(endpoint, entrance, frames.Add, Close));
        connection.Address = (address.IsIPv4MappedToIPv6 ? address.MapToIPv4() : address).ToString();
        var writing = Write();
        try
        {
            await Read(connection);
        }
        catch (Exception broken) when (broken is WebSocketException or OperationCanceledException or IOException)
        {
            // The client disconnected without a close handshake.
        }
        connection.Lose();
        frames.Complete();
        await writing;
    }

    /// <summary>Closes the connection once all that waits for the client has been sent.</summary>
    public void Close(int code, string reason)
    {
        farewell = (code, reason);
        frames.Complete();
    }

    async Task Write()
    {
        try
        {
            await frames.SendAll(frame => Send(frame).WaitAsync(longestSend, end.Token), end.Token);
            await socket.CloseOutputAsync((WebSocketCloseStatus)farewell.Code, farewell.Reason, end.Token);
            // Abort if the peer does not complete the close handshake.
            end.CancelAfter(TimeSpan.FromSeconds(2));
        }
        catch (Exception broken)
            when (broken is WebSocketException or OperationCanceledException or IOException or ObjectDisposedException or TimeoutException)
        {
            await end.CancelAsync();
        }
    }

    Task Send(byte[] frame) =>
        KestrelHost.InPieces(
            names?.Name(frame) ?? frame,
            (piece, isLast) => socket.SendAsync(piece, WebSocketMessageType.Binary, isLast, end.Token)
        );

    async Task Read(Connection connection)
    {
        var buffer = new byte[UsualFrame];
        var length = 0;
        RateLimitLease? lease = null;
        using var late = CancellationTokenSource.CreateLinkedTokenSource(end.Token);
        try
        {
            while (true)
            {
                var part = await socket.ReceiveAsync(buffer.AsMemory(length), late.Token);
                if (part.MessageType == WebSocketMessageType.Close)
                {
                    connection.Drop();
                    return;
                }
                length += part.Count;
                if (part.EndOfMessage)
                {
                    late.CancelAfter(Timeout.InfiniteTimeSpan);
                    // One request at a time: the next one is read when this one is done and its answer is on the way.
                    if (part.MessageType == WebSocketMessageType.Binary)
                        await Handle(connection, buffer[..length]).WaitAsync(end.Token);
                    await frames.HasRoom().WaitAsync(end.Token);
                    length = 0;
                    if (buffer.Length > UsualFrame)
                        buffer = new byte[UsualFrame];
                    lease?.Dispose();
                    lease = null;
                }
                else if (length == buffer.Length)
                {
                    // A login is short.
                    if (length == LargestFrame || connection.Player is null)
                        return;
                    if (limits != null)
                    {
                        lease = await limits.ReadLongMessage(address, end.Token);
                        if (!lease.IsAcquired)
                            return;
                        late.CancelAfter(longestRead);
                    }
                    Array.Resize(ref buffer, LargestFrame);
                }
            }
        }
        finally
        {
            lease?.Dispose();
        }
    }

    async Task Handle(Connection connection, byte[] frame)
    {
        // He is heard from even if the request has to wait.
        connection.Heard = server.Loop.Uptime;
        // At home an address is one computer, and a program there can be any number of players.
        var who = entrance == Entrance.Guests ? connection.Address : connection.Player?.Uid.ToString(CultureInfo.InvariantCulture);
        if (limits != null && who != null)
            await limits.Pace(who, end.Token);
        await inbox.Add(address, () => connection.Handle(frame));
        // The refusal is on its way, and nothing more is taken until the connection closes.
        if (connection.Refused)
            await new TaskCompletionSource().Task;
    }
}
