using Lumora.TableServer.Accounts;

namespace Lumora.TableServer;

/// <summary>
/// The loop as the tables see it. Each job is one transaction, so a round's last payments and its record are stored together.
/// While the disk refuses a job's writes, the tables pause: their timers and requests wait until it is stored.
/// </summary>
sealed class TableLoop(ServerLoop loop, Database database, ServerLog log) : ServerLoop
{
    const int RetryDelay = 3000;

    readonly List<(Timer Timer, int Left)> pausedTimers = [];
    readonly OrderedDictionary<(long Uid, string Route), Action> pausedRequests = [];
    long? pausedAt;
    long pausedBefore;

    /// <summary>Raised when the tables pause, and after each retry that fails.</summary>
    public event Action? Stalled;

    public override long Now => loop.Now;

    /// <summary>It stands still during a pause, which must not use up a player's thinking time.</summary>
    public override long Uptime => (pausedAt ?? loop.Uptime) - pausedBefore;

    public override IDisposable After(int milliseconds, Action work)
    {
        var timer = new Timer(work);
        Schedule(timer, milliseconds);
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

    void Schedule(Timer timer, int milliseconds)
    {
        var due = Uptime + milliseconds;
        timer.Job = loop.After(
            milliseconds,
            () =>
            {
                var left = (int)(due - Uptime);
                if (pausedAt is not null)
                    pausedTimers.Add((timer, left));
                else if (left > 0)
                    Schedule(timer, left); // the tables have paused meanwhile
                else if (timer.Work is { } work)
                    Step(work);
            }
        );
    }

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
        foreach (var (timer, left) in pausedTimers)
            Schedule(timer, left);
        pausedRequests.Clear();
        pausedTimers.Clear();
    }

    sealed class Timer(Action work) : IDisposable
    {
        public Action? Work { get; private set; } = work;
        public IDisposable? Job { get; set; }

        public void Dispose()
        {
            Work = null;
            Job?.Dispose();
        }
    }
}
