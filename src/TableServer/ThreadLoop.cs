namespace Lumora.TableServer;

/// <summary>The loop of a running server: one thread that sleeps while there is nothing to do.</summary>
public sealed class ThreadLoop : ServerLoop, IDisposable
{
    readonly WorkQueue queue = new();
    readonly TimeProvider machine;
    readonly long began;
    readonly Action<Exception> failed;
    readonly Thread thread;
    readonly Lock clock = new();

    /// <summary>The last time that was the machine's own, and when it was read.</summary>
    (long Now, long Uptime) known;

    /// <summary>How far a test has set the clock ahead of the machine's.</summary>
    long ahead;
    volatile bool stopping;

    /// <param name="machine">The machine's clock and stopwatch; a test passes its own.</param>
    public ThreadLoop(Action<Exception> failed, TimeProvider? machine = null)
    {
        this.failed = failed;
        this.machine = machine ?? TimeProvider.System;
        began = this.machine.GetTimestamp();
        thread = new Thread(Run) { Name = "table server", IsBackground = true };
        thread.Start();
    }

    /// <summary>Follows the machine's clock. When that is set back, this one goes at half speed until both agree, so no moment comes twice.</summary>
    public override long Now
    {
        get
        {
            lock (clock)
            {
                var (now, uptime) = (MachineTime + ahead, Uptime);
                var least = known.Now + (uptime - known.Uptime) / 2;
                if (now < least)
                    return least;
                known = (now, uptime);
                return now;
            }
        }
    }

    public override long Uptime => (long)machine.GetElapsedTime(began).TotalMilliseconds;

    long MachineTime => machine.GetUtcNow().ToUnixTimeMilliseconds();

    public override IDisposable After(int milliseconds, Action work) => queue.Add(Uptime + Math.Max(0, milliseconds), work);

    public override void Post(Action work) => queue.Add(Uptime, work);

    public override void Aside(Action work) => Task.Run(() => Try(work));

    public override void SetClock(long unixMilliseconds)
    {
        lock (clock)
            (ahead, known) = (unixMilliseconds - MachineTime, default);
    }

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
            if (!queue.Take(Uptime, out var work, out _))
            {
                queue.Wait(Uptime);
                continue;
            }
            Try(work);
        }
    }

    /// <summary>One broken job must not end everybody's game.</summary>
    void Try(Action work)
    {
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
