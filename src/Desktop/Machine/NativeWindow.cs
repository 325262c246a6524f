using System.Runtime.InteropServices;
using Lumora.Desktop.Render;
using Raylib_cs;
using static Lumora.Desktop.Machine.X11;

namespace Lumora.Desktop.Machine;

/// <summary>Opens the process's one window, or says plainly why there can be none.</summary>
static class NativeWindow
{
    public static bool CanOpen => !OperatingSystem.IsLinux() || HasDisplay();

    public static void Open(string title, int width, int height, ConfigFlags flags)
    {
        // Without a display the window library crashes instead of reporting an error.
        if (!CanOpen)
            throw new PlatformNotSupportedException(
                NativeLibrary.TryLoad(LibX11, out _)
                    ? "There is no display to open a window on. Start the game in a desktop session, or under xvfb-run."
                    : "No window can be opened without libX11. Please install it (Debian: sudo apt-get install libx11-6)."
            );
        MemoryUse.Limit();
        Raylib.SetConfigFlags(flags);
        GraphicsFailure.Watch();
        Raylib.InitWindow(width, height, title);
        GraphicsFailure.EndWatch();
        if (!Raylib.IsWindowReady())
            throw new PlatformNotSupportedException("No window could be opened.");
        Gl.Load();
    }

    static nint display;

    /// <summary>
    /// Whether a display can be opened. The connection is kept: an X server resets when its last client leaves, and a window opened
    /// at that moment gets no graphics.
    /// </summary>
    static bool HasDisplay()
    {
        try
        {
            return display != 0 || (display = XOpenDisplay(0)) != 0;
        }
        catch (DllNotFoundException)
        {
            return false;
        }
    }
}
