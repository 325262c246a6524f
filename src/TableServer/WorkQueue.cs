namespace Lumora.TableServer;

/// <summary>What a loop has still to do, earliest first and in the order of asking. Callable from any thread.</summary>
sealed class WorkQueue
{
    readonly PriorityQueue<Errand, (long Due, long Order)> errands = new();
    long order;

    public IDisposable Add(long due, Action work)
    {
        var errand = new Errand(work);
        lock (errands)
        {
            errands.Enqueue(errand, (due, order++));
            Monitor.Pulse(errands);
        }
        return errand;
    }

    /// <summary>The next errand that is due at <paramref name="now"/>, with the time it was due at.</summary>
    public bool Take(long now, out Action work, out long due)
    {
        lock (errands)
        {
            while (errands.TryPeek(out var errand, out var place) && place.Due <= now)
            {
                errands.Dequeue();
                if (errand.Work is not { } found)
                    continue;
                (work, due) = (found, place.Due);
                return true;
            }
        }
        (work, due) = (() => { }, now);
        return false;
    }

    /// <summary>Sleeps until something is due or somebody adds an errand.</summary>
    public void Wait(long now)
    {
        lock (errands)
        {
            var pause = errands.TryPeek(out _, out var place) ? place.Due - now : 60_000;
            if (pause > 0)
                Monitor.Wait(errands, (int)Math.Min(pause, 60_000));
        }
    }

    sealed class Errand(Action work) : IDisposable
    {
        public Action? Work { get; private set; } = work;

        public void Dispose() => Work = null;
    }
}
