namespace Lumora.TableServer;

/// <summary>A plain log of what happens, without secrets and without the addresses of requests, which carry them.</summary>
sealed class ServerLog(Action<string>? write)
{
    public void Note(string text) => write?.Invoke(text);

    public void Error(string text, Exception? fault = null) =>
        write?.Invoke(ServerOptions.ErrorPrefix + text + (fault is null ? "" : Environment.NewLine + fault));
}
