using System.Runtime.InteropServices;

namespace Lumora.Desktop.Machine;

/// <summary>The X11 library's functions that several classes call.</summary>
public static class X11
{
    public const string LibX11 = "libX11.so.6";

    [DllImport(LibX11)]
    public static extern nint XOpenDisplay(nint name);

    [DllImport(LibX11)]
    public static extern int XCloseDisplay(nint display);

    [DllImport(LibX11)]
    public static extern nint XDefaultRootWindow(nint display);
}
