/*
 * Checks timers against a clock that moves only in the steps a test asks for. At takes the clock
 * to a time in milliseconds, the due callbacks run within that step, and they add to the shared
 * list calls, which the assertions read.
 */
namespace Lumora.Client.Tests.Framework;

public sealed class TimerTests : IDisposable
{
    readonly Game game = new();
    readonly List<int> calls = [];

    TimerManager Timers => TimerManager.Instance;
    int Now => (int)Timers.currentTime;

    public void Dispose() => game.Dispose();

    void Note() => calls.Add(Now);

    void Other() => calls.Add(-1);

    void Add(int a, string b) => calls.Add(a + b.Length);

    /// <summary>One step of the clock that ends at that time, however long it is.</summary>
    void At(int ms)
    {
        // Frame takes a duration, so the present time is subtracted from the target. The extra
        // half millisecond keeps float rounding from making Now, which truncates, one too low.
        game.Stage.Frame((ms + 0.5f) / 1000 - game.Stage.Clock.Time);
        game.Stage.EndFrame();
    }

    [Fact]
    public void A_loop_catches_up_and_keeps_its_phase()
    {
        At(1000);
        Timers.doLoop(100, Note);
        At(1350);
        Assert.Equal(3, calls.Count);
        At(1399);
        Assert.Equal(3, calls.Count);
        // The calls were due at 1100, 1200 and 1300, so the fourth is due at 1400, not 100 after
        // the late step at 1350.
        At(1401);
        Assert.Equal(4, calls.Count);
    }

    [Fact]
    public void Two_timers_of_one_callback_are_two()
    {
        At(1000);
        Timers.doOnce(500, Note);
        Timers.doOnce(300, Note);
        At(1301);
        Assert.Equal([1301], calls);
        At(1502);
        Assert.Equal([1301, 1502], calls);

        Timers.doLoop(100, Other);
        Timers.doLoop(100, Other);
        Timers.clearTimer(Other);
        // One clearTimer ends one of the two loops, so the other adds a third entry.
        At(1610);
        Assert.Equal(3, calls.Count);
    }

    [Fact]
    public void A_delay_below_one_calls_at_once_and_keeps_nothing()
    {
        var before = Timers.Count;
        Timers.doLoop(-5, Note);
        Timers.doOnce<int, string>(0, Add, 3, "ab");
        // Add records 3 plus the length of "ab", hence 5.
        Assert.Equal((2, 5, before), (calls.Count, calls[1], Timers.Count));
    }

    [Fact]
    public void Ticks_are_counted_too()
    {
        Timers.doFrameLoop(2, Note);
        game.Advance(6 * game.FrameTime);
        Assert.Equal(3, calls.Count);
    }

    [Fact]
    public void A_callback_may_end_its_own_timer_in_the_middle_of_catching_up()
    {
        At(1000);
        Timers.doLoop(100, Ends);
        Timers.doLoop(100, Other);
        At(1350);
        Assert.Equal([0, -1, -1, -1], calls);

        void Ends()
        {
            calls.Add(0);
            Timers.clearTimer(Ends);
        }
    }
}
