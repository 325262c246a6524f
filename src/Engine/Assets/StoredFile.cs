namespace Lumora.Engine;

/// <summary>
/// A file that is written atomically in the background: new content goes to a temporary file, which then replaces it. A crash, a power
/// cut or a full disk leaves the last good version.
/// </summary>
sealed class StoredFile(string path, Stage stage, bool isPrivate = false)
{
    readonly Lock gate = new();
    byte[]? waiting,
        refused;
    Task writing = Task.CompletedTask;

    public string Path => path;

    /// <summary>Whether the last write failed.</summary>
    public bool IsRefused => refused != null;

    /// <summary>The stored content, or null when there is none that can be read.</summary>
    public byte[]? Read()
    {
        try
        {
            return File.Exists(path) ? File.ReadAllBytes(path) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            stage.Log.Warn($"{System.IO.Path.GetFileName(path)} cannot be read: {e.Message}");
            return null;
        }
    }

    /// <summary>Puts a damaged file aside instead of writing over it.</summary>
    /// <returns>Its name there; null when it cannot be moved.</returns>
    public string? SetAside()
    {
        try
        {
            var kept = path + ".damaged";
            for (var number = 2; File.Exists(kept); number++)
                kept = $"{path}.damaged{number}";
            File.Move(path, kept);
            return System.IO.Path.GetFileName(kept);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Queues a write; when several are pending, only the latest is written.</summary>
    public void Save(byte[] content)
    {
        lock (gate)
        {
            waiting = content;
            if (writing.IsCompleted)
                writing = Task.Run(WriteAll);
        }
    }

    /// <summary>Waits for pending writes, and retries a failed one once.</summary>
    public void Flush()
    {
        Wait();
        if (refused is not { } again)
            return;
        Save(again);
        Wait();
    }

    void Wait()
    {
        Task last;
        lock (gate)
            last = writing;
        last.Wait();
    }

    void WriteAll()
    {
        while (true)
        {
            byte[] content;
            lock (gate)
            {
                if (waiting == null)
                {
                    writing = Task.CompletedTask;
                    return;
                }
                content = waiting;
                waiting = null;
            }
            Write(content);
        }
    }

    void Write(byte[] content)
    {
        var fresh = path + ".new";
        try
        {
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
            File.Delete(fresh);
            var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (isPrivate && !OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using (var file = new FileStream(fresh, options))
            {
                file.Write(content);
                file.Flush(flushToDisk: true);
            }
            File.Move(fresh, path, overwrite: true);
            refused = null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            try
            {
                File.Delete(fresh);
            }
            catch (Exception x) when (x is IOException or UnauthorizedAccessException) { }
            var isReported = refused != null;
            refused = content;
            if (isReported)
                return;
            stage.Post(() => stage.Log.Warn($"{System.IO.Path.GetFileName(path)} cannot be written, the last version stays: {e.Message}"));
        }
    }
}
