namespace Lumora.TableServer;

/// <summary>The server's event loop: one clock and one job queue. All play runs on it, so tables need no locks.</summary>
public abstract class ServerLoop
{
    /// <summary>The date and time in Unix milliseconds. It can leap; durations and deadlines are measured by <see cref="Uptime"/>.</summary>
    public abstract long Now { get; }

    /// <summary>Milliseconds since the loop began, which its timers run on.</summary>
    public abstract long Uptime { get; }

    /// <summary>Runs <paramref name="work"/> on the loop after a delay; dispose the result to cancel it.</summary>
    public abstract IDisposable After(int milliseconds, Action work);

    /// <summary>Runs <paramref name="work"/> on the loop as soon as it is free; callable from any thread.</summary>
    public abstract void Post(Action work);

    /// <summary>Does slow work that concerns no player, beside the loop if that has a thread of its own.</summary>
    public virtual void Aside(Action work) => work();

    /// <summary>Runs <paramref name="work"/> at once, as a job of this loop; for calls into the tables from outside.</summary>
    public virtual void Step(Action work) => work();

    /// <summary>Sets the clock in a test; pending timers keep their remaining time.</summary>
    public virtual void SetClock(long unixMilliseconds) => throw new NotSupportedException();
}
