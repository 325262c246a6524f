using System.Collections;

namespace Lumora.Client.Framework;

/// <summary>
/// Counts down to a moment, in real time like the server: after the game has stood still for a while it shows what is really left.
/// </summary>
public static class Countdown
{
    /// <param name="seconds">The first number that is shown; from 0 there is nothing to count.</param>
    /// <param name="show">Gets the seconds that are left, whenever they have changed.</param>
    /// <param name="last">The last number. It stands for a second too.</param>
    /// <param name="isHeld">While it is true the time stands still.</param>
    public static IEnumerator Run(int seconds, Action<int> show, int last = 1, Func<bool>? isHeld = null)
    {
        if (seconds <= 0)
            yield break;
        var clock = Stage.Current.Clock;
        var end = clock.RealTime + seconds;
        var shown = int.MaxValue;
        while (true)
        {
            var left = (int)Math.Ceiling(end - clock.RealTime);
            if (left < last)
                yield break;
            if (left != shown)
            {
                shown = left;
                show(left);
            }
            var before = clock.RealTime;
            yield return null;
            if (isHeld?.Invoke() == true)
                end += clock.RealTime - before;
        }
    }
}
