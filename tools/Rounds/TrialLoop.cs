using Lumora.TableServer;

namespace Lumora.Rounds;

/// <summary>A loop that does one job at a time, so that the table can be checked after each.</summary>
public sealed class TrialLoop : ServerLoop
{
    readonly WorkQueue jobs = new();
    long now;

    public override long Now => 1_766_700_000_000 + now;
    public override long Uptime => now;

    public override IDisposable After(int milliseconds, Action work) => jobs.Add(now + Math.Max(0, milliseconds), work);

    public override void Post(Action work) => After(0, work);

    /// <summary>Jumps to the next job and does it; false when there is none.</summary>
    public bool Step()
    {
        if (!jobs.Take(long.MaxValue, out var work, out var due))
            return false;
        now = Math.Max(now, due);
        work();
        return true;
    }
}
