using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Lumora.EndToEnd.Tests;

/// <summary>Waits for what must come. How long that takes says nothing: the machine may be slow, or busy with other things.</summary>
static class Patience
{
    /// <summary>Only what is stuck takes so long.</summary>
    public static readonly TimeSpan End = TimeSpan.FromMinutes(4);

    /// <summary>Repeats the step until the condition holds.</summary>
    public static void Until(Func<bool> reached, Action step, [CallerArgumentExpression(nameof(reached))] string what = "")
    {
        for (var watch = Stopwatch.StartNew(); !reached(); step())
            Assert.True(watch.Elapsed < End, $"waited in vain for {what}");
    }
}
