using Lumora.TableServer.Accounts;

namespace Lumora.TableServer;

/// <summary>
/// The loop as the tables see it. Each job is one transaction, so a round's last payments and its record are stored together.
/// While the disk refuses a job's writes, the tables pause: their timers and requests wait until it is stored.
/// </summary>
sealed class TableLoop(ServerLoop loop, Database database, ServerLog log) : ServerLoop
{
    const int RetryDelay = 3000;

    /// <summary>All that still have to ring, each due on <see cref="Uptime"/>.</summary>
    readonly HashSet<Timer> timers = [];
    readonly List<Timer> pausedTimers = [];
    readonly OrderedDictionary<(long Uid, string Route), Action> pausedRequests = [];
    long? pausedAt;
    long pausedBefore,
        skipped,
        made;

    /// <summary>Raised when the tables pause, and after each retry that fails.</summary>
    public event Action? Stalled;

    public override long Now => loop.Now;

    /// <summary>It stands still during a pause, which must not use up a player's thinking time.</summary>
    public override long Uptime => (pausedAt ?? loop.Uptime) - pausedBefore + skipped;

    public override IDisposable After(int milliseconds, Action work)
    {
        var timer = new Timer(this, work, Uptime + Math.Max(0, milliseconds));
        lock (timers)
            timers.Add(timer);
        Schedule(timer);
        return timer;
    }

    public override void Post(Action work) => After(0, work);

    public override void Step(Action work)
    {
        try
        {
            database.InStep(work);
        }
        finally
        {
            if (database.Stall is { } fault && pausedAt is null)
            {
                pausedAt = loop.Uptime;
                log.Error("The tables pause until their data can be stored.", fault);
                WaitForDisk();
            }
        }
    }

    /// <summary>Handles a player's request now or after the pause. Clients resend requests, so only the latest for each route is kept.</summary>
    public void Request(long uid, string route, Action work)
    {
        if (pausedAt is null)
            Step(work);
        else
            pausedRequests[(uid, route)] = work;
    }

    /// <summary>
    /// Runs the timers one after the other without waiting for them, as long as <paramref name="goOn"/> says so. All that they do is one
    /// transaction.
    /// </summary>
    public void Hurry(Func<bool> goOn) =>
        Step(() =>
        {
            while (goOn() && Next() is { } timer)
            {
                skipped += Math.Max(0, timer.Due - Uptime);
                try
                {
                    timer.Ring();
                }
                catch (Exception fault)
                {
                    log.Error("A step of play failed.", fault);
                }
            }
        });

    Timer? Next()
    {
        lock (timers)
            return timers.MinBy(timer => (timer.Due, timer.Order));
    }

    void Schedule(Timer timer) =>
        timer.Job = loop.After(
            (int)(timer.Due - Uptime),
            () =>
            {
                if (pausedAt is not null)
                    pausedTimers.Add(timer);
                else if (timer.Due > Uptime)
                    Schedule(timer); // the tables have paused meanwhile
                else
                    Step(timer.Ring);
            }
        );

    void WaitForDisk()
    {
        loop.After(RetryDelay, Retry);
        Stalled?.Invoke();
    }

    void Retry()
    {
        try
        {
            database.InStep(() => { });
        }
        catch (Exception fault) when (Database.IsStorageFault(fault)) { } // The stall stays, and it is in the log already.
        if (database.Stall is not null)
        {
            WaitForDisk();
            return;
        }
        pausedBefore += loop.Uptime - pausedAt!.Value;
        pausedAt = null;
        log.Note("The tables go on.");
        foreach (var ((uid, route), work) in pausedRequests)
            loop.Post(() => Request(uid, route, work));
        foreach (var timer in pausedTimers)
            Schedule(timer);
        pausedRequests.Clear();
        pausedTimers.Clear();
    }

    sealed class Timer(TableLoop loop, Action work, long due) : IDisposable
    {
        Action? work = work;

        public long Due => due;

        /// <summary>Among timers that are due together, the first one rings first.</summary>
        public long Order { get; } = Interlocked.Increment(ref loop.made);
        public IDisposable? Job { get; set; }

        public void Ring()
        {
            var job = work;
            Dispose();
            job?.Invoke();
        }

        public void Dispose()
        {
            work = null;
            Job?.Dispose();
            lock (loop.timers)
                loop.timers.Remove(this);
        }
    }
}
