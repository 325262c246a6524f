/*
 * Collects log lines in memory in the order written; Errors filters them anew at each enumeration.
 */
namespace Lumora.Engine.Platform;

public sealed class LogList : ILogSink
{
    public List<(LogLevel Level, string Text)> Lines { get; } = [];
    public IEnumerable<string> Errors => Lines.Where(l => l.Level == LogLevel.Error).Select(l => l.Text);

    public void Write(LogLevel level, string text) => Lines.Add((level, text));
}
