namespace Lumora.Desktop;

/// <summary>Keeps a second game off a profile's files. The system releases the lock when the process ends, however it ends.</summary>
public static class ProfileLock
{
    /// <summary>Hold the result for as long as the game runs.</summary>
    /// <exception cref="ProfileInUseException">The game already runs.</exception>
    /// <exception cref="IOException">The profile cannot be written; the message is one line for the player.</exception>
    public static IDisposable Take(string folder)
    {
        var path = Path.Combine(folder, "lock");
        try
        {
            Directory.CreateDirectory(folder);
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (IOException e) when (File.Exists(path))
        {
            throw new ProfileInUseException(e);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new IOException($"The game keeps settings and player data in {folder}, but cannot create it: {e.Message}", e);
        }
    }
}

public sealed class ProfileInUseException(Exception cause)
    : IOException("The game already runs with this profile. Close it, or start as another player with --profile NAME.", cause);
