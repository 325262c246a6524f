namespace Lumora.Desktop;

/// <summary>The folder of a profile's settings and player data.</summary>
public static class ProfileFolder
{
    /// <exception cref="IOException">The profile cannot be written; the message is one line for the player.</exception>
    public static string Make(string profile)
    {
        string folder = PathOf(profile);
        try
        {
            Directory.CreateDirectory(folder);
            return folder;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw Unwritable(folder, e);
        }
    }

    /// <summary>
    /// Keeps a second game off the folder's files for as long as the result is held. The system lets go of it when the process ends,
    /// however it ends.
    /// </summary>
    /// <exception cref="ProfileInUseException">The game already runs.</exception>
    /// <exception cref="IOException">The profile cannot be written; the message is one line for the player.</exception>
    public static IDisposable Lock(string folder)
    {
        var path = Path.Combine(folder, "lock");
        try
        {
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
        }
        catch (IOException e) when (File.Exists(path))
        {
            throw new ProfileInUseException(e);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw Unwritable(folder, e);
        }
    }

    static string PathOf(string profile)
    {
        string home = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData,
            Environment.SpecialFolderOption.DoNotVerify
        );
        return Path.Combine(home.Length > 0 ? home : AppContext.BaseDirectory, "Lumora", profile);
    }

    static IOException Unwritable(string folder, Exception e) =>
        new($"The game keeps settings and player data in {folder}, but cannot create it: {e.Message}", e);
}
