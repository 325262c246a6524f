namespace Lumora.TableServer;

/// <summary>The server's log. It never holds secrets or request URLs, which contain secrets.</summary>
sealed class ServerLog(Action<string>? write)
{
    public void Note(string text) => write?.Invoke(text);

    public void Error(string text, Exception? fault = null) =>
        write?.Invoke(ServerOptions.ErrorPrefix + text + (fault is null ? "" : Environment.NewLine + fault));
}
