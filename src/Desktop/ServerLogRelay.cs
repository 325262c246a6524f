using Lumora.Engine;
using Lumora.TableServer;

namespace Lumora.Desktop;

/// <summary>Passes the local server's log lines to the game's log. The server starts first, so its first lines wait here.</summary>
public sealed class ServerLogRelay
{
    readonly List<string> early = [];
    ILogSink? log;

    /// <summary>Callable from any thread.</summary>
    public void Write(string line)
    {
        lock (early)
        {
            if (log is null)
                early.Add(line);
            else
                log.Write(
                    line.StartsWith(ServerOptions.ErrorPrefix, StringComparison.Ordinal) ? LogLevel.Error : LogLevel.Info,
                    $"server: {line}"
                );
        }
    }

    public void SendTo(ILogSink sink)
    {
        lock (early)
        {
            log = sink;
            early.ForEach(Write);
            early.Clear();
        }
    }
}
