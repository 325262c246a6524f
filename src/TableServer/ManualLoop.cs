namespace Lumora.TableServer;

/// <summary>
/// An event loop with a manual clock, so that a test runs an hour of timers in a second and always in the same order. An exception in a
/// job propagates to the caller.
/// </summary>
/// <param name="start">What the clock shows first, in Unix milliseconds; by default the morning of 26 December 2025 in China.</param>
public sealed class ManualLoop(long start = 1_766_700_000_000) : ServerLoop
{
    readonly WorkQueue queue = new();
    long elapsed;
    long clock = start;

    public override long Now => clock + elapsed;
    public override long Uptime => elapsed;

    public override IDisposable After(int milliseconds, Action work) => queue.Add(elapsed + Math.Max(0, milliseconds), work);

    public override void Post(Action work) => queue.Add(elapsed, work);

    public override void SetClock(long unixMilliseconds) => clock = unixMilliseconds - elapsed;

    /// <summary>Advances the clock and runs each job at its due time. Zero runs only the jobs that are due now.</summary>
    public void Advance(int milliseconds = 0)
    {
        var end = elapsed + milliseconds;
        while (queue.Take(end, out var work, out var due))
        {
            elapsed = Math.Max(elapsed, due);
            work();
        }
        elapsed = end;
    }
}
