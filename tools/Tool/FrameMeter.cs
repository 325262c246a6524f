using System.Diagnostics;

namespace Lumora.Tool;

/// <summary>Notes what each round of the window's loop takes, without what the measuring itself does.</summary>
sealed class FrameMeter
{
    /// <param name="Seconds">By the clock on the wall, waiting for the screen included.</param>
    /// <param name="Processor">Of all threads together, the software renderer's too.</param>
    readonly record struct Note(double Seconds, double Processor, long Bytes);

    readonly List<Note> notes = new(1 << 16);

    public void Measure(Action frame)
    {
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var processor = Environment.CpuUsage.TotalTime;
        var start = Stopwatch.GetTimestamp();
        frame();
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        notes.Add(new(seconds, (Environment.CpuUsage.TotalTime - processor).TotalSeconds, GC.GetAllocatedBytesForCurrentThread() - bytes));
    }

    /// <summary>What was noted since the last time: the middle frame, since other programs disturb some of them, and the longest.</summary>
    public (double Processor, long Bytes, double MeanBytes, double Longest) Take()
    {
        if (notes.Count == 0) return default;
        var result = (Middle(notes.Select(n => n.Processor)), Middle(notes.Select(n => n.Bytes)), notes.Average(n => n.Bytes), notes.Max(n => n.Seconds));
        notes.Clear();
        return result;
    }

    /// <summary>The longest frames and when they were, to find what they did.</summary>
    public string Slowest(int count) => string.Join(", ", notes.Index().OrderByDescending(n => n.Item.Seconds).Take(count)
        .Select(n => $"{n.Item.Seconds * 1e3:0} ms in frame {n.Index}"));

    static T Middle<T>(IEnumerable<T> values) => values.Order().ElementAt(values.Count() / 2);
}
