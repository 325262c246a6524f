using System.Threading.Channels;
using System.Threading.RateLimiting;

namespace Lumora.TableServer.Web;

/// <summary>The frames that wait for one client, limited by their size: a client that does not read must not fill the memory.</summary>
/// <param name="leaseLargeBuffer">Asked before more waits than usual; without a lease, the client is disconnected. Null means no limit.</param>
sealed class SendQueue(Func<RateLimitLease?> leaseLargeBuffer)
{
    /// <summary>A client that falls this many bytes behind is disconnected, so that it reconnects.</summary>
    const int MostWaiting = 1024 * 1024;

    /// <summary>With more than this waiting, the client's next request waits too.</summary>
    const int Busy = 64 * 1024;

    readonly Lock gate = new();
    readonly Channel<byte[]> frames = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    TaskCompletionSource? room;
    RateLimitLease? lease;
    int waiting;
    bool ended;

    public void Add(byte[] frame)
    {
        lock (gate)
        {
            if (!MayWait(frame.Length))
                frames.Writer.TryComplete();
            else if (frames.Writer.TryWrite(frame))
                waiting += frame.Length;
        }
    }

    bool MayWait(int more)
    {
        if (waiting + more <= Busy)
            return true;
        // A single frame may be larger than the limit.
        if (ended || waiting > 0 && waiting + more > MostWaiting)
            return false;
        lease ??= leaseLargeBuffer();
        return lease is not { IsAcquired: false };
    }

    public void Complete() => frames.Writer.TryComplete();

    /// <summary>Sends the frames in order until <see cref="Complete"/> is called and none is left.</summary>
    public async Task SendAll(Func<byte[], Task> send, CancellationToken end)
    {
        try
        {
            await foreach (var frame in frames.Reader.ReadAllAsync(end))
            {
                await send(frame);
                lock (gate)
                {
                    waiting -= frame.Length;
                    if (waiting <= Busy)
                        EndBusy();
                }
            }
        }
        finally
        {
            lock (gate)
            {
                ended = true;
                EndBusy();
            }
        }
    }

    void EndBusy()
    {
        room?.TrySetResult();
        lease?.Dispose();
        lease = null;
    }

    /// <summary>Completes when the client has read most of what waits for it.</summary>
    public Task HasRoom()
    {
        lock (gate)
        {
            if (waiting <= Busy)
                return Task.CompletedTask;
            room = new(TaskCreationOptions.RunContinuationsAsynchronously);
            return room.Task;
        }
    }
}
