using Lumora.TableServer;

namespace Lumora.Rounds;

/// <summary>A loop that does one job at a time, so that the table can be checked after each.</summary>
public sealed class TrialLoop : ServerLoop
{
    readonly PriorityQueue<Job, (long Due, long Order)> jobs = new();
    long now,
        order;

    public override long Now => 1_766_700_000_000 + now;
    public override long Uptime => now;

    public override IDisposable After(int milliseconds, Action work)
    {
        var job = new Job(work);
        jobs.Enqueue(job, (now + Math.Max(0, milliseconds), order++));
        return job;
    }

    public override void Post(Action work) => After(0, work);

    /// <summary>Jumps to the next job and does it; false when there is none.</summary>
    public bool Step()
    {
        while (jobs.TryDequeue(out var job, out var place))
        {
            if (job.Work is not { } work)
                continue;
            now = Math.Max(now, place.Due);
            work();
            return true;
        }
        return false;
    }

    sealed class Job(Action work) : IDisposable
    {
        public Action? Work { get; private set; } = work;

        public void Dispose() => Work = null;
    }
}
