using System.Text.Json;
using Raylib_cs;

namespace Lumora.Desktop.Machine;

/// <summary>Opens the window as the player has left it: its size, and whether it fills the screen.</summary>
/// <param name="folder">The profile's.</param>
public sealed class WindowMemory(string folder)
{
    readonly string path = Path.Combine(folder, "window.json");
    State? known;

    sealed record State(int Width, int Height, bool IsMaximised, bool IsWholeScreen);

    /// <summary>Call it while the window is still hidden.</summary>
    public void Restore()
    {
        known = Read();
        var (width, height) = WindowPlace.Take(known is { } size ? (size.Width, size.Height) : null);
        if (known is { IsWholeScreen: true })
        {
            GameWindow.Resize(width, height); // waits, since the library goes back to the size that it knows by now
            WindowPlace.ToggleWholeScreen();
        }
        else if (known is { IsMaximised: true })
            Raylib.MaximizeWindow();
    }

    /// <summary>Call it before the window is hidden, and before it fills the screen: then its own size is no longer to be seen.</summary>
    public void Save()
    {
        bool isWhole = Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode),
            isMaximised = Raylib.IsWindowMaximized();
        var (width, height) =
            known != null && (isWhole || isMaximised || Raylib.IsWindowMinimized())
                ? (known.Width, known.Height)
                : (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        var now = new State(width, height, isMaximised, isWhole);
        if (now == known)
            return;
        known = now;
        try
        {
            File.WriteAllText(path, JsonSerializer.Serialize(now));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // the next start chooses a size by itself
    }

    State? Read()
    {
        try
        {
            return File.Exists(path) ? JsonSerializer.Deserialize<State>(File.ReadAllText(path)) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            return null;
        }
    }
}
