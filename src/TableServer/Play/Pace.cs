namespace Lumora.TableServer.Play;

/// <summary>How often each may do something.</summary>
/// <param name="atOnce">So many times after a long rest.</param>
/// <param name="pause">Then once in so many milliseconds.</param>
sealed class Pace<T>(int atOnce, long pause)
    where T : notnull
{
    /// <summary>When each would have finished if he had paused every time.</summary>
    readonly Dictionary<T, long> ends = [];

    public bool Allows(T who, long now) => ends.GetValueOrDefault(who) < now + atOnce * pause;

    /// <summary>Notes it if it is allowed.</summary>
    public bool Take(T who, long now)
    {
        if (!Allows(who, now))
            return false;
        Note(who, now);
        return true;
    }

    public void Note(T who, long now) => ends[who] = Math.Max(now, ends.GetValueOrDefault(who)) + pause;
}
