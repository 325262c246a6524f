using System.Runtime.InteropServices;

namespace Lumora.Desktop.Machine;

/// <summary>The X11 library's functions that several classes call.</summary>
public static unsafe class X11
{
    public const string LibX11 = "libX11.so.6";

    /// <summary>Room for the largest event, in bytes.</summary>
    public const int LargestEvent = 192;

    [StructLayout(LayoutKind.Sequential)]
    struct Source
    {
        public int File;
        public short Events,
            Happened;
    }

    /// <summary>Waits until the connection has an event. False when none has come in that time.</summary>
    public static bool AwaitEvent(nint display, int milliseconds)
    {
        if (XPending(display) > 0)
            return true;
        var source = new Source { File = XConnectionNumber(display), Events = 1 };
        _ = poll(&source, 1, milliseconds);
        return XPending(display) > 0;
    }

    /// <summary>Waits until the server sends something. False when it has ended: who reads on ends the program, in whatever thread he is.</summary>
    public static bool AwaitServer(nint display)
    {
        const int Broken = 8,
            HungUp = 16;
        var source = new Source { File = XConnectionNumber(display), Events = 1 };
        _ = poll(&source, 1, Timeout.Infinite);
        return (source.Happened & (Broken | HungUp)) == 0;
    }

    [DllImport(LibX11)]
    public static extern nint XOpenDisplay(nint name);

    [DllImport(LibX11)]
    public static extern int XCloseDisplay(nint display);

    [DllImport(LibX11)]
    public static extern nint XDefaultRootWindow(nint display);

    [DllImport(LibX11)]
    public static extern int XPending(nint display);

    [DllImport(LibX11)]
    public static extern int XFlush(nint display);

    [DllImport(LibX11)]
    public static extern int XNextEvent(nint display, byte* any);

    [DllImport("libc")]
    static extern int poll(Source* sources, nuint count, int milliseconds);

    [DllImport(LibX11)]
    static extern int XConnectionNumber(nint display);
}
