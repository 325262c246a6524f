namespace Lumora.TableServer;

/// <summary>The server's one clock and one queue. All play runs on it, so no table ever needs a lock.</summary>
public abstract class ServerLoop
{
    /// <summary>Unix milliseconds.</summary>
    public abstract long Now { get; }

    /// <summary>Runs <paramref name="work"/> later on the loop; dispose the answer to call it off.</summary>
    public abstract IDisposable After(int milliseconds, Action work);

    /// <summary>Runs <paramref name="work"/> on the loop as soon as it is free; callable from any thread.</summary>
    public abstract void Post(Action work);

    /// <summary>Runs <paramref name="work"/> at once, as a job of this loop; for calls into the tables from outside.</summary>
    public virtual void Step(Action work) => work();

    /// <summary>Sets the clock of a test; what waits keeps its distance.</summary>
    public virtual void SetClock(long unixMilliseconds) => throw new NotSupportedException();
}
