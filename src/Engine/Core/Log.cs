namespace Lumora.Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <summary>Where log lines go: a file and the console in play, a list in a test.</summary>
public interface ILogSink
{
    void Write(LogLevel level, string text);
}

/// <summary>The game's log. A logged error fails any test that does not expect it.</summary>
public sealed class Log(ILogSink sink, Clock clock)
{
    public void Info(string text) => Write(LogLevel.Info, text);

    public void Warn(string text) => Write(LogLevel.Warning, text);

    public void Error(string text) => Write(LogLevel.Error, text);

    void Write(LogLevel level, string text) => sink.Write(level, $"[{clock.Time:0.000}] {text}");
}
