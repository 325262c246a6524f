namespace Lumora.TableServer;

/// <summary>A loop's pending jobs, ordered by due time, then by arrival. Callable from any thread.</summary>
sealed class WorkQueue
{
    const int LongestSleep = 60_000;

    readonly PriorityQueue<Job, (long Due, long Order)> jobs = new();
    long order;

    public IDisposable Add(long due, Action work)
    {
        var job = new Job(work);
        lock (jobs)
        {
            jobs.Enqueue(job, (due, order++));
            Monitor.Pulse(jobs);
        }
        return job;
    }

    /// <summary>The next job that is due at <paramref name="now"/>, with the time it was due at.</summary>
    public bool Take(long now, out Action work, out long due)
    {
        lock (jobs)
        {
            while (jobs.TryPeek(out var job, out var place) && place.Due <= now)
            {
                jobs.Dequeue();
                if (job.Work is not { } found)
                    continue;
                (work, due) = (found, place.Due);
                return true;
            }
        }
        (work, due) = (() => { }, now);
        return false;
    }

    /// <summary>Sleeps until something is due or somebody adds a job.</summary>
    public void Wait(long now)
    {
        lock (jobs)
        {
            var pause = jobs.TryPeek(out _, out var place) ? place.Due - now : LongestSleep;
            if (pause > 0)
                Monitor.Wait(jobs, (int)Math.Min(pause, LongestSleep));
        }
    }

    sealed class Job(Action work) : IDisposable
    {
        public Action? Work { get; private set; } = work;

        public void Dispose() => Work = null;
    }
}
