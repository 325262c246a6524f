using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;
using static Lumora.Desktop.Machine.X11;

namespace Lumora.Desktop.Machine;

/// <summary>
/// Reads the clipboard's text beside the game. The program that has copied it hands it over itself, and the window library would wait
/// for one that hangs.
/// </summary>
static class ClipboardReader
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(1);

    /// <summary>The text; empty when there is none, or when its program does not answer.</summary>
    public static async Task<string> Read()
    {
        if (OperatingSystem.IsMacOS())
            return Raylib.GetClipboardText_() ?? ""; // there the system keeps the text
        try
        {
            return await Task.Run(() => OperatingSystem.IsWindows() ? ReadWindows() : ReadLinux()).WaitAsync(patience);
        }
        catch (Exception e) when (e is TimeoutException or DllNotFoundException)
        {
            return "";
        }
    }

    // ---- X11 ----

    const int SelectionNotify = 31,
        LargestText = 1 << 18;

    [StructLayout(LayoutKind.Sequential)]
    struct SelectionEvent
    {
        public int Type;
        public nuint Serial;
        public int Sent;
        public nint Display,
            Requestor,
            Selection,
            Target,
            Property;
    }

    static readonly Lock oneReader = new();

    /// <summary>They last as long as the game: a program that answers a window that has gone may crash.</summary>
    static nint display,
        window;

    static unsafe string ReadLinux()
    {
        lock (oneReader)
        {
            if (display == 0 && (display = XOpenDisplay(0)) == 0)
                return "";
            if (window == 0)
                window = XCreateSimpleWindow(display, XDefaultRootWindow(display), 0, 0, 1, 1, 0, 0, 0);
            byte* any = stackalloc byte[LargestEvent];
            while (XPending(display) > 0)
                XNextEvent(display, any); // an answer that came too late
            nint clipboard = XInternAtom(display, "CLIPBOARD", 0),
                text = XInternAtom(display, "UTF8_STRING", 0);
            XConvertSelection(display, clipboard, text, clipboard, window, 0);
            var waited = Stopwatch.StartNew();
            while (patience - waited.Elapsed is { Ticks: > 0 } left && AwaitEvent(display, (int)left.TotalMilliseconds))
            {
                XNextEvent(display, any);
                var answer = (SelectionEvent*)any;
                if (answer->Type == SelectionNotify)
                    return answer->Property == 0 ? "" : Property(clipboard, text);
            }
            return "";
        }
    }

    /// <summary>A text of many pages comes in pieces, as another type; no field of the game could hold it.</summary>
    static string Property(nint name, nint type)
    {
        XGetWindowProperty(display, window, name, 0, LargestText / 4, 0, type, out nint found, out _, out _, out _, out nint data);
        string text = found == type ? Marshal.PtrToStringUTF8(data) ?? "" : "";
        if (data != 0)
            XFree(data);
        return text;
    }

    [DllImport(LibX11)]
    static extern nint XInternAtom(nint display, [MarshalAs(UnmanagedType.LPUTF8Str)] string name, int onlyExisting);

    [DllImport(LibX11)]
    static extern nint XCreateSimpleWindow(
        nint display,
        nint parent,
        int x,
        int y,
        uint width,
        uint height,
        uint border,
        nuint borderColour,
        nuint colour
    );

    [DllImport(LibX11)]
    static extern int XConvertSelection(nint display, nint selection, nint target, nint property, nint requestor, nuint time);

    [DllImport(LibX11)]
    static extern int XGetWindowProperty(
        nint display,
        nint window,
        nint property,
        nint offset,
        nint length,
        int delete,
        nint wanted,
        out nint type,
        out int format,
        out nuint count,
        out nuint rest,
        out nint data
    );

    [DllImport(LibX11)]
    static extern int XFree(nint data);

    // ---- Windows ----

    const uint UnicodeText = 13;

    static string ReadWindows()
    {
        var waited = Stopwatch.StartNew();
        while (OpenClipboard(0) == 0) // another program has it open
        {
            if (waited.Elapsed > patience)
                return "";
            Raylib.WaitTime(.01);
        }
        try
        {
            nint data = GetClipboardData(UnicodeText),
                text = data == 0 ? 0 : GlobalLock(data);
            if (text == 0)
                return "";
            string copied = Marshal.PtrToStringUni(text) ?? "";
            _ = GlobalUnlock(data);
            return copied;
        }
        finally
        {
            _ = CloseClipboard();
        }
    }

    [DllImport("user32.dll")]
    static extern int OpenClipboard(nint window);

    [DllImport("user32.dll")]
    static extern nint GetClipboardData(uint format);

    [DllImport("user32.dll")]
    static extern int CloseClipboard();

    [DllImport("kernel32.dll")]
    static extern nint GlobalLock(nint memory);

    [DllImport("kernel32.dll")]
    static extern int GlobalUnlock(nint memory);
}
