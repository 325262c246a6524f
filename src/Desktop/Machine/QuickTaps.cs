/*
 * Counts presses of the left button between one call of Take and the next. Make chooses the
 * listener for the system and falls back to Blind, which reports none. On Linux the events pile up
 * on a private X connection until Take drains and counts them on the caller's thread. On Windows a
 * replaced window procedure counts while messages pass, and Take empties the counter. The window
 * must be open before Make is called on Windows, where the listener needs its handle.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Lumora.Desktop.Machine;

/// <summary>
/// Counts left-button presses directly. The window library samples the button once a frame, so it misses a touch pad tap whose press
/// and release arrive together.
/// </summary>
abstract unsafe class QuickTaps : IDisposable
{
    /// <summary>Presses since the last call, anywhere on the screen.</summary>
    public abstract int Take();

    public virtual void Dispose() { }

    /// <summary>
    /// A missing library, a missing function or a constructor that refuses all end in Blind, as
    /// does any other system, so the caller gets a working object and never null.
    /// </summary>
    public static QuickTaps Make()
    {
        try
        {
            if (OperatingSystem.IsLinux())
                return new Linux();
            if (OperatingSystem.IsWindows())
                return new Windows();
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException or PlatformNotSupportedException) { }
        return new Blind();
    }

    sealed class Blind : QuickTaps
    {
        public override int Take() => 0;
    }

    /// <summary>Asks the X server, on a connection of its own, for the raw presses of all pointers.</summary>
    sealed class Linux : QuickTaps
    {
        const int GenericEvent = 35,
            RawButtonPress = 15,
            AllMasters = 1;

        /// <summary>
        /// Mirrors Xlib's XGenericEventCookie: the order and widths of the fields must stay, or
        /// Kind and Data are read from the wrong place.
        /// </summary>
        [StructLayout(LayoutKind.Sequential)]
        struct Cookie
        {
            public int Type;
            public nuint Serial;
            public int Sent;
            public nint Display;
            public int Extension,
                Kind;
            public uint Number;
            /// <summary>
            /// Points to memory that Xlib owns between XGetEventData and XFreeEventData.
            /// </summary>
            public RawEvent* Data;
        }

        // Only the leading fields of the native struct, as far as they are read.
        [StructLayout(LayoutKind.Sequential)]
        struct RawEvent
        {
            public int Type;
            public nuint Serial;
            public int Sent;
            public nint Display;
            public int Extension,
                Kind;
            public nuint Time;
            public int Device,
                Source,
                Detail;
        }

        [StructLayout(LayoutKind.Sequential)]
        struct Mask
        {
            /// <summary>
            /// Length is the size of Bits in bytes.
            /// </summary>
            public int Device,
                Length;
            public byte* Bits;
        }

        readonly nint display;
        /// <summary>
        /// The opcode the server gave to XInput; Take compares it to skip generic events of other
        /// extensions.
        /// </summary>
        readonly int extension;

        public Linux()
        {
            display = XOpenDisplay(0);
            int major = 2,
                minor = 1; // from 2.1 on raw events come even while another program holds the pointer
            // The order matters: the later calls need an open display. XIQueryVersion reports
            // success as 0, unlike XQueryExtension.
            if (
                display == 0
                || XQueryExtension(display, "XInputExtension", out extension, out _, out _) == 0
                || XIQueryVersion(display, ref major, ref minor) != 0
            )
                throw new PlatformNotSupportedException();
            byte* bits = stackalloc byte[4];
            // Event 15 is bit 7 of byte 1, so the value is 128; % binds tighter than <<.
            bits[RawButtonPress / 8] = 1 << RawButtonPress % 8;
            var mask = new Mask
            {
                Device = AllMasters,
                Length = 4,
                Bits = bits,
            };
            XISelectEvents(display, XDefaultRootWindow(display), &mask, 1);
            // Without this the request could lie in Xlib's buffer until the first Take, and
            // presses before then would go uncounted.
            XFlush(display);
        }

        public override int Take()
        {
            int presses = 0;
            byte* any = stackalloc byte[192]; // room for the largest event
            var cookie = (Cookie*)any;
            // XNextEvent blocks when nothing is queued; asking XPending first lets Take return at
            // once, with 0 if nothing came.
            while (XPending(display) > 0)
            {
                XNextEvent(display, any);
                // When XGetEventData returns 0 there is nothing to free, so skipping the
                // XFreeEventData below is right.
                if (cookie->Type != GenericEvent || cookie->Extension != extension || XGetEventData(display, cookie) == 0)
                    continue;
                // Detail is the button's number. Wheel steps arrive as presses too, of buttons 4
                // to 7, so the kind alone is not enough.
                if (cookie->Kind == RawButtonPress && cookie->Data->Detail == 1)
                    presses++;
                // Each successful XGetEventData needs this, also for an event that was not
                // counted, or its data leaks.
                XFreeEventData(display, cookie);
            }
            return presses;
        }

        /// <summary>
        /// Take must not be called afterwards, since it would use the closed connection.
        /// </summary>
        public override void Dispose() => XCloseDisplay(display);

        const string X = "libX11.so.6",
            Xi = "libXi.so.6";

        [DllImport(X)]
        static extern nint XOpenDisplay(nint name);

        [DllImport(X)]
        static extern int XCloseDisplay(nint display);

        [DllImport(X)]
        static extern int XQueryExtension(
            nint display,
            [MarshalAs(UnmanagedType.LPUTF8Str)] string name,
            out int opcode,
            out int firstEvent,
            out int firstError
        );

        [DllImport(X)]
        static extern nint XDefaultRootWindow(nint display);

        [DllImport(X)]
        static extern int XPending(nint display);

        [DllImport(X)]
        static extern int XFlush(nint display);

        [DllImport(X)]
        static extern int XNextEvent(nint display, byte* any);

        [DllImport(X)]
        static extern int XGetEventData(nint display, Cookie* cookie);

        [DllImport(X)]
        static extern void XFreeEventData(nint display, Cookie* cookie);

        [DllImport(Xi)]
        static extern int XIQueryVersion(nint display, ref int major, ref int minor);

        [DllImport(Xi)]
        static extern int XISelectEvents(nint display, nint window, Mask* masks, int count);
    }

    /// <summary>Listens to the window's own messages on their way to the window library.</summary>
    sealed class Windows : QuickTaps
    {
        const int Procedure = -4;
        const uint LeftButtonDown = 0x0201;
        /// <summary>
        /// The procedure that Listen replaced. It is static, like the counter, because the native
        /// callback gets no instance.
        /// </summary>
        static nint before;
        static int presses;

        public Windows()
        {
            var window = (nint)Raylib.GetWindowHandle();
            // Returns the former procedure, or 0 on failure, which makes Make fall back to Blind.
            before = SetWindowLongPtrW(window, Procedure, (nint)(delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint>)&Listen);
            if (before == 0)
                throw new PlatformNotSupportedException();
        }

        /// <summary>
        /// Reads and clears in one step, so a press that arrives meanwhile is counted now or next
        /// time and not lost: after three presses it gives 3, then 0.
        /// </summary>
        public override int Take() => Interlocked.Exchange(ref presses, 0);

        /// <summary>
        /// Windows calls this for each message to the window, so it must stay quick and keep the
        /// native signature.
        /// </summary>
        [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
        static nint Listen(nint window, uint message, nint first, nint second)
        {
            if (message == LeftButtonDown)
                Interlocked.Increment(ref presses);
            // Every message goes on, counted or not; without this the window library would get no
            // input and the window would stop responding.
            return CallWindowProcW(before, window, message, first, second);
        }

        [DllImport("user32.dll")]
        static extern nint SetWindowLongPtrW(nint window, int index, nint value);

        [DllImport("user32.dll")]
        static extern nint CallWindowProcW(nint procedure, nint window, uint message, nint first, nint second);
    }
}
