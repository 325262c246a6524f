/*
 * Checks, with a machine clock moved by hand, that a ThreadLoop's time follows jumps forward and
 * slows down instead of going back, while its timers count elapsed time.
 */
namespace Lumora.TableServer.Tests.Host;

public sealed class ThreadLoopTests
{
    const long Hour = 3_600_000;

    [Fact]
    public void The_time_follows_the_machines_clock_and_never_goes_back()
    {
        var machine = new Machine();
        using var loop = new ThreadLoop(_ => { }, machine);
        var (start, fired) = (loop.Now, false);
        loop.After((int)Hour, () => fired = true);

        machine.Pass(1000, clockMoves: 8 * Hour);
        Assert.Equal(start + 8 * Hour, loop.Now);
        machine.Pass(Hour / 2, clockMoves: -Hour);
        // The clock is behind now, so half an hour adds only a quarter.
        Assert.Equal(start + 8 * Hour + Hour / 4, loop.Now);
        Assert.False(fired);
        machine.Pass(3 * Hour, clockMoves: 3 * Hour);
        // Half speed would give 9 h 45 min; the clock has overtaken it at 10 h.
        Assert.Equal(start + 10 * Hour, loop.Now);
        // Pass wakes no thread; the post does.
        loop.Post(() => { });
        Assert.True(SpinWait.SpinUntil(() => fired, TimeSpan.FromSeconds(20)));
    }

    sealed class Machine : TimeProvider
    {
        long clock = 1_766_700_000_000,
            stopwatch;

        /// <summary>
        /// One tick is a millisecond, the unit of Pass.
        /// </summary>
        public override long TimestampFrequency => 1000;

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.FromUnixTimeMilliseconds(Interlocked.Read(ref clock));

        public override long GetTimestamp() => Interlocked.Read(ref stopwatch);

        public void Pass(long milliseconds, long clockMoves)
        {
            Interlocked.Add(ref stopwatch, milliseconds);
            Interlocked.Add(ref clock, clockMoves);
        }
    }
}
