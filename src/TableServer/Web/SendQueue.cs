using System.Threading.Channels;

namespace Lumora.TableServer.Web;

/// <summary>The frames that wait for one client, limited by their size: a client that does not read must not fill the memory.</summary>
sealed class SendQueue
{
    /// <summary>A client that falls this many bytes behind is disconnected, so that it reconnects.</summary>
    const int MostWaiting = 1024 * 1024;

    /// <summary>With more than this waiting, the client's next request waits too.</summary>
    const int Busy = 64 * 1024;

    readonly Lock gate = new();
    readonly Channel<byte[]> frames = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
    TaskCompletionSource? room;
    int waiting;

    public void Add(byte[] frame)
    {
        lock (gate)
        {
            // A single frame may be larger than the limit.
            if (waiting > 0 && waiting + frame.Length > MostWaiting)
                frames.Writer.TryComplete();
            else if (frames.Writer.TryWrite(frame))
                waiting += frame.Length;
        }
    }

    public void Complete() => frames.Writer.TryComplete();

    /// <summary>Sends the frames in order until <see cref="Complete"/> is called and none is left.</summary>
    public async Task SendAll(Func<byte[], Task> send, CancellationToken end)
    {
        await foreach (var frame in frames.Reader.ReadAllAsync(end))
        {
            await send(frame);
            lock (gate)
            {
                waiting -= frame.Length;
                if (waiting <= Busy)
                    room?.TrySetResult();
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
