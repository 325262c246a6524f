namespace Lumora.TableServer.Play;

/// <summary>How often each player may do something.</summary>
/// <param name="atOnce">So many times after a long rest.</param>
/// <param name="pause">Then once in so many milliseconds.</param>
sealed class Pace(int atOnce, long pause)
{
    /// <summary>When each player would have finished if he had paused every time.</summary>
    readonly Dictionary<long, long> ends = [];

    public bool Allows(long uid, long now) => ends.GetValueOrDefault(uid) < now + atOnce * pause;

    public void Note(long uid, long now) => ends[uid] = Math.Max(now, ends.GetValueOrDefault(uid)) + pause;
}
