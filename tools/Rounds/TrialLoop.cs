using Lumora.TableServer;

namespace Lumora.Rounds;

/// <summary>A loop that does one errand at a time, so that somebody can look at the table after each.</summary>
public sealed class TrialLoop : ServerLoop
{
    readonly PriorityQueue<Errand, (long Due, long Order)> errands = new();
    long now = 1_766_700_000_000,
        order;

    public override long Now => now;

    public override IDisposable After(int milliseconds, Action work)
    {
        var errand = new Errand(work);
        errands.Enqueue(errand, (now + Math.Max(0, milliseconds), order++));
        return errand;
    }

    public override void Post(Action work) => After(0, work);

    /// <summary>Jumps to the next errand and does it; false when there is none.</summary>
    public bool Step()
    {
        while (errands.TryDequeue(out var errand, out var place))
        {
            if (errand.Work is not { } work)
                continue;
            now = Math.Max(now, place.Due);
            work();
            return true;
        }
        return false;
    }

    sealed class Errand(Action work) : IDisposable
    {
        public Action? Work { get; private set; } = work;

        public void Dispose() => Work = null;
    }
}
