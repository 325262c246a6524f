using System.Runtime.InteropServices;
using static Lumora.Desktop.Machine.X11;

namespace Lumora.Desktop.Machine;

/// <summary>Resets the system's idle timer, so that the screen stays on while the player only watches.</summary>
static class ScreenSaver
{
    const uint DisplayRequired = 2;

    public static void Postpone()
    {
        if (OperatingSystem.IsWindows())
            _ = SetThreadExecutionState(DisplayRequired);
        else if (OperatingSystem.IsLinux() && XOpenDisplay(0) is not 0 and var display)
        {
            _ = XResetScreenSaver(display);
            _ = XCloseDisplay(display);
        }
    }

    [DllImport("kernel32.dll")]
    static extern uint SetThreadExecutionState(uint flags);

    [DllImport(LibX11)]
    static extern int XResetScreenSaver(nint display);
}
