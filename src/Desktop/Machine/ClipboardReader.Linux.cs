/*
 * Fetches copied text on Linux by asking the X server to have the clipboard's owner write it to a
 * property of a window created here. ReadLinux sends the request and waits up to patience for the
 * SelectionNotify event, then Property reads the text out. The connection and the window are
 * opened on first use and kept in static fields. Calls take turns through oneReader, since one
 * whose caller has stopped waiting may still be running.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using static Lumora.Desktop.Machine.X11;

namespace Lumora.Desktop.Machine;

static partial class ClipboardReader
{
    const int SelectionNotify = 31;

    /// <summary>In bytes.</summary>
    const int LargestText = 1 << 18;

    /// <summary>
    /// Must match the layout of Xlib's XSelectionEvent, because ReadLinux views the raw event
    /// buffer through a pointer to it.
    /// </summary>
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
            // Emptied before the new request, or a leftover SelectionNotify would be taken for its
            // reply.
            while (XPending(display) > 0)
                XNextEvent(display, any); // an answer that came too late
            nint clipboard = XInternAtom(display, "CLIPBOARD", 0),
                text = XInternAtom(display, "UTF8_STRING", 0);
            XConvertSelection(display, clipboard, text, clipboard, window, 0);
            var waited = Stopwatch.StartNew();
            // The time left is worked out anew each round, so other events, which are read and
            // dropped, do not restart the wait: after 300 ms of them, 700 remain.
            while (patience - waited.Elapsed is { Ticks: > 0 } left && AwaitEvent(display, (int)left.TotalMilliseconds))
            {
                XNextEvent(display, any);
                var answer = (SelectionEvent*)any;
                // Property 0 means that the text could not be supplied as UTF8_STRING, or that
                // nothing is copied.
                if (answer->Type == SelectionNotify)
                    return answer->Property == 0 ? "" : Property(clipboard, text);
            }
            return "";
        }
    }

    /// <summary>A text of many pages comes in pieces, as another type; no field of the game could hold it.</summary>
    static string Property(nint name, nint type)
    {
        // The length counts units of four bytes.
        XGetWindowProperty(display, window, name, 0, LargestText / 4, 0, type, out nint found, out _, out _, out _, out nint data);
        // Xlib adds a zero byte after the data, so it can be read as a C string.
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
}
