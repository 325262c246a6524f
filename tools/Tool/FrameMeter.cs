using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Lumora.Tool;

/// <summary>Notes what each round of the window's loop takes, without what the measuring itself does.</summary>
sealed class FrameMeter
{
    /// <param name="Seconds">By the clock on the wall, waiting for the screen included.</param>
    /// <param name="Processor">Of all threads together, the software renderer's too.</param>
    /// <param name="Own">Of the processor, for this thread alone: a busy machine does not change it.</param>
    /// <param name="Compiling">Of it, for code that runs for the first time.</param>
    readonly record struct Note(double Seconds, double Processor, double Own, double Compiling, long Bytes);

    readonly List<Note> notes = new(1 << 16);

    public void Measure(Action frame)
    {
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var compiling = JitInfo.GetCompilationTime(currentThread: true);
        var processor = Environment.CpuUsage.TotalTime;
        var own = OwnTime();
        var start = Stopwatch.GetTimestamp();
        frame();
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        notes.Add(
            new(
                seconds,
                (Environment.CpuUsage.TotalTime - processor).TotalSeconds,
                OwnTime() - own,
                (JitInfo.GetCompilationTime(currentThread: true) - compiling).TotalSeconds,
                GC.GetAllocatedBytesForCurrentThread() - bytes
            )
        );
    }

    /// <summary>Seconds that this thread computes for the work; a busy machine does not lengthen them.</summary>
    public static double OwnTimeOf(Action work)
    {
        var start = OwnTime();
        work();
        return OwnTime() - start;
    }

    /// <summary>What was noted since the last time: the middle frame, since other programs disturb some of them, and the longest.</summary>
    public (double Processor, long Bytes, double MeanBytes, double Longest) Take()
    {
        if (notes.Count == 0)
            return default;
        var result = (
            Middle(notes.Select(n => n.Processor)),
            Middle(notes.Select(n => n.Bytes)),
            notes.Average(n => n.Bytes),
            notes.Max(n => n.Seconds)
        );
        notes.Clear();
        return result;
    }

    /// <summary>The middle ratio to what another meter noted by turns with this one: a busy moment of the machine lengthens both.</summary>
    public double RatioTo(FrameMeter other) => Middle(notes.Zip(other.notes, (own, bare) => own.Processor / bare.Processor));

    /// <summary>The longest frames and when they were, to find what they did.</summary>
    public string Slowest(int count) => Most(count, n => n.Seconds);

    /// <summary>Those that took the main thread longest, whatever else the machine was doing.</summary>
    public string Busiest(int count) => Most(count, n => n.Own);

    string Most(int count, Func<Note, double> by) =>
        string.Join(
            "; ",
            notes
                .Index()
                .OrderByDescending(n => by(n.Item))
                .Take(count)
                .Select(n =>
                    $"{n.Item.Seconds * 1e3:0} ms (busy {n.Item.Own * 1e3:0}, compiling {n.Item.Compiling * 1e3:0}, all threads {n.Item.Processor * 1e3:0}) in frame {n.Index}"
                )
        );

    static T Middle<T>(IEnumerable<T> values) => values.Order().ElementAt(values.Count() / 2);

    /// <summary>Seconds this thread has computed; on systems that do not tell, those of the clock.</summary>
    public static double OwnTime() =>
        OperatingSystem.IsLinux() && clock_gettime(ThreadClock, out var time) == 0
            ? time.Seconds + time.Nanoseconds * 1e-9
            : Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    const int ThreadClock = 3;

    readonly record struct Time(nint Seconds, nint Nanoseconds);

    [DllImport("libc")]
    static extern int clock_gettime(int clock, out Time time);
}
