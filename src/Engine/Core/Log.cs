namespace Lumora.Engine;

/// <summary>The game's log. A logged error fails any test that does not expect it.</summary>
public sealed class Log(ILogSink sink, Clock clock)
{
    const int Kept = 1000;

    readonly Queue<LogLine> recent = [];

    /// <summary>Lines written so far.</summary>
    public long Count { get; private set; }

    /// <summary>The last lines, oldest first, for the log viewer.</summary>
    public LogLine[] Recent()
    {
        lock (recent)
            return [.. recent];
    }

    public void Info(string text) => Write(LogLevel.Info, text);

    public void Warn(string text) => Write(LogLevel.Warning, text);

    public void Error(string text) => Write(LogLevel.Error, text);

    void Write(LogLevel level, string text)
    {
        var line = new LogLine(level, $"[{clock.Time:0.000}] {text}");
        lock (recent)
        {
            if (recent.Count == Kept)
                recent.Dequeue();
            recent.Enqueue(line);
            Count++;
        }
        sink.Write(level, line.Text);
    }
}
