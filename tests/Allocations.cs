using Xunit;

namespace Lumora;

/// <summary>Checks what code allocates on its own thread.</summary>
static class Allocations
{
    const int Runs = 100;

    /// <summary>
    /// Fails if each of many runs allocates more bytes than that. One run says little: the runtime and Skia allocate too, when they
    /// compile frequent code again or enlarge a table that other tests fill at the same time.
    /// </summary>
    public static void AtMost(long bytes, Action work)
    {
        var least = long.MaxValue;
        for (var run = 0; run < Runs && least > bytes; run++)
        {
            if (run > 1)
                Rest();
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.True(least <= bytes, $"Each of {Runs} runs allocated at least {least} bytes; {bytes} are allowed.");
    }

    /// <summary>Gives the compiler time, which works beside the tests.</summary>
    static void Rest()
    {
#pragma warning disable RS0030 // A test waits for real work beside the game.
        Thread.Sleep(20);
#pragma warning restore RS0030
    }
}
