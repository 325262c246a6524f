using System.Threading.Channels;
using System.Threading.RateLimiting;

namespace Lumora.TableServer.Web;

/// <summary>The frames that wait for one client, limited by their size: a client that does not read must not fill the memory.</summary>
/// <param name="keep">
/// Asked with the size of each frame that makes more wait than usual; without a lease, the client is disconnected. Null means no limit.
/// </param>
sealed class SendQueue(Func<int, RateLimitLease?> keep)
{
    /// <summary>A client that falls this many bytes behind is disconnected, so that it reconnects.</summary>
    const int MostWaiting = 1024 * 1024;

    /// <summary>With more than this waiting, the client's next request waits too.</summary>
    const int Busy = 64 * 1024;

    readonly Lock gate = new();
    readonly Channel<(byte[] Frame, RateLimitLease? Lease)> frames = Channel.CreateUnbounded<(byte[], RateLimitLease?)>(
        new() { SingleReader = true }
    );
    TaskCompletionSource? room;
    int waiting;
    bool ended;

    public void Add(byte[] frame)
    {
        lock (gate)
        {
            if (!MayWait(frame.Length, out var lease))
                frames.Writer.TryComplete();
            else if (frames.Writer.TryWrite((frame, lease)))
                waiting += frame.Length;
            else
                lease?.Dispose();
        }
    }

    bool MayWait(int more, out RateLimitLease? lease)
    {
        lease = null;
        if (waiting + more <= Busy)
            return true;
        // A single frame may be larger than the limit.
        if (ended || waiting > 0 && waiting + more > MostWaiting)
            return false;
        lease = keep(more);
        return lease is not { IsAcquired: false };
    }

    public void Complete() => frames.Writer.TryComplete();

    /// <summary>Sends the frames in order until <see cref="Complete"/> is called and none is left.</summary>
    public async Task SendAll(Func<byte[], Task> send, CancellationToken end)
    {
        try
        {
            await foreach (var (frame, lease) in frames.Reader.ReadAllAsync(end))
            {
                using (lease)
                    await send(frame);
                lock (gate)
                {
                    waiting -= frame.Length;
                    if (waiting <= Busy)
                        room?.TrySetResult();
                }
            }
        }
        finally
        {
            lock (gate)
            {
                ended = true;
                room?.TrySetResult();
                while (frames.Reader.TryRead(out var left))
                    left.Lease?.Dispose();
            }
        }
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
