namespace Lumora.TableServer;

/// <summary>
/// A loop that stands still until somebody advances it, so that a test plays an hour of countdowns in a second
/// and always in the same order. A fault in a job reaches whoever advanced.
/// </summary>
public sealed class ManualLoop(long start = 1_766_700_000_000) : ServerLoop
{
    readonly WorkQueue queue = new();
    long elapsed;
    long clock = start;

    public override long Now => clock + elapsed;

    public override IDisposable After(int milliseconds, Action work) => queue.Add(elapsed + Math.Max(0, milliseconds), work);

    public override void Post(Action work) => queue.Add(elapsed, work);

    public override void SetClock(long unixMilliseconds) => clock = unixMilliseconds - elapsed;

    /// <summary>Lets time pass and does what falls due, each job at its own moment. Zero does what waits now.</summary>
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
