using System.Diagnostics;

namespace Lumora.TableServer;

/// <summary>The loop of a running server: one thread that sleeps while there is nothing to do.</summary>
public sealed class ThreadLoop : ServerLoop, IDisposable
{
    readonly WorkQueue queue = new();
    readonly Stopwatch watch = Stopwatch.StartNew();
    readonly Action<Exception> failed;
    readonly Thread thread;
#pragma warning disable RS0030 // The one place where the server reads the machine's clock.
    long started = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
#pragma warning restore RS0030
    volatile bool stopping;

    public ThreadLoop(Action<Exception> failed)
    {
        this.failed = failed;
        thread = new Thread(Run) { Name = "table server", IsBackground = true };
        thread.Start();
    }

    public override long Now => Interlocked.Read(ref started) + watch.ElapsedMilliseconds;

    public override IDisposable After(int milliseconds, Action work) =>
        queue.Add(watch.ElapsedMilliseconds + Math.Max(0, milliseconds), work);

    public override void Post(Action work) => queue.Add(watch.ElapsedMilliseconds, work);

    public override void SetClock(long unixMilliseconds) => Interlocked.Exchange(ref started, unixMilliseconds - watch.ElapsedMilliseconds);

    /// <summary>Finishes the current job and stops the thread.</summary>
    public void Dispose()
    {
        stopping = true;
        Post(() => { });
        if (Thread.CurrentThread != thread)
            thread.Join();
    }

    void Run()
    {
        while (!stopping)
        {
            if (!queue.Take(watch.ElapsedMilliseconds, out var work, out _))
            {
                queue.Wait(watch.ElapsedMilliseconds);
                continue;
            }
            // One broken job must not end everybody's game.
            try
            {
                work();
            }
            catch (Exception fault)
            {
                failed(fault);
            }
        }
    }
}
