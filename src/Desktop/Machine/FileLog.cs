using System.Text;
using Lumora.Engine;

namespace Lumora.Desktop.Machine;

/// <summary>
/// Log lines go to a file in the player's folder; errors also to the console. A new run, or a full file, begins a new file
/// and keeps the one before, so the newest lines are always there.
/// </summary>
public sealed class FileLog(string folder) : ILogSink, IDisposable
{
    const int LargestFile = 4 * 1024 * 1024;

    readonly Lock gate = new();
    readonly string path = Path.Combine(folder, "log.txt");
    FileStream? file;
    bool begun,
        troubled,
        ended;

    public void Write(LogLevel level, string text)
    {
        lock (gate)
        {
            if (level == LogLevel.Error)
                Console.Error.WriteLine(text);
            if (!ended)
                Store(level == LogLevel.Info ? text : $"{level}: {text}");
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            ended = true;
            file?.Dispose();
        }
    }

    /// <summary>A full disk must not end the game: the line is lost, and the next one is tried again.</summary>
    void Store(string line)
    {
        try
        {
            if (!begun || file is { Position: > LargestFile })
                Begin();
            // Unbuffered, or a refused line would wait in the buffer and refuse all that follow.
            file ??= new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.Read, bufferSize: 0);
            file.Write(Encoding.UTF8.GetBytes(line + Environment.NewLine));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            if (!troubled)
                Console.Error.WriteLine($"The log cannot be written: {e.Message}");
            troubled = true;
            file?.Dispose();
            file = null;
        }
    }

    void Begin()
    {
        file?.Dispose();
        file = null;
        if (File.Exists(path))
            File.Move(path, Path.Combine(folder, "log-before.txt"), overwrite: true);
        begun = true;
    }
}
