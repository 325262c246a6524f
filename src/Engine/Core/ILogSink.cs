namespace Lumora.Engine;

/// <summary>Where log lines go: a file and the console in play, a list in a test.</summary>
public interface ILogSink
{
    void Write(LogLevel level, string text);
}
