using Lumora.Engine;

namespace Lumora.Desktop.Machine;

/// <summary>Log lines go to a file in the player's folder; warnings and errors also to the console. The last two runs are kept.</summary>
public sealed class FileLog : ILogSink, IDisposable
{
    readonly Lock gate = new();
    StreamWriter? file;

    public FileLog(string folder)
    {
        string path = Path.Combine(folder, "log.txt");
        try
        {
            if (File.Exists(path))
                File.Move(path, Path.Combine(folder, "log-before.txt"), overwrite: true);
            file = new StreamWriter(path) { AutoFlush = true };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"No log is written: {e.Message}");
        }
    }

    public void Write(LogLevel level, string text)
    {
        lock (gate)
        {
            if (level != LogLevel.Info)
                Console.Error.WriteLine(text);
            try
            {
                file?.WriteLine(level == LogLevel.Info ? text : $"{level}: {text}");
            }
            catch (IOException)
            {
                file = null;
            } // a full disk must not end the game
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            file?.Dispose();
            file = null;
        }
    }
}
