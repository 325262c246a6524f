/*
 * Feeds the shared queue with clicks and wheel steps taken from raw XInput 2 events. The
 * constructor opens an X connection, selects raw presses and releases on the root window and
 * starts a background thread. That thread waits in AwaitServer, drains the connection and gives
 * each event to Read, which translates the button, asks where the pointer is and enqueues the
 * result in root coordinates. TryTake runs on the taker's side and shifts the place into the
 * window. Once the thread runs, no other code here touches the connection.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;
using static Lumora.Desktop.Machine.X11;

namespace Lumora.Desktop.Machine;

abstract unsafe partial class MouseEvents
{
    /// <summary>
    /// Asks the X server, on a connection of its own, for the raw presses of all pointers. They do not tell where they happened, so a
    /// thread looks at once.
    /// </summary>
    sealed class Linux : MouseEvents
    {
        /// <summary>
        /// X has no wheel events: each step arrives as a press and release of button 4, 5, 6 or 7.
        /// </summary>
        const int GenericEvent = 35,
            RawPress = 15,
            RawRelease = 16,
            AllMasters = 1,
            LeftButton = 1,
            WheelUp = 4,
            WheelDown = 5,
            WheelLeft = 6,
            WheelRight = 7,
            MostButtons = 256;

        /// <summary>
        /// Mirrors Xlib's XGenericEventCookie, so the order and widths of the fields must stay.
        /// nuint stands for C's unsigned long, which is 64 bits wide on 64-bit Linux.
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
            /// Filled by XGetEventData and valid only until XFreeEventData.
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
            public int Device,
                Length;
            /// <summary>
            /// One bit for each event number; Length counts the bytes, not the bits.
            /// </summary>
            public byte* Bits;
        }

        readonly nint display;
        /// <summary>
        /// The extension's opcode, by which Read tells XInput's generic events from those of other
        /// extensions.
        /// </summary>
        readonly int extension;

        public Linux()
        {
            display = XOpenDisplay(0);
            int major = 2,
                minor = 1; // from 2.1 on raw events come even while another program holds the pointer
            // XQueryExtension answers 0 for failure, but XIQueryVersion answers 0 for success.
            // Listen catches the exception and then returns null.
            if (
                display == 0
                || XQueryExtension(display, "XInputExtension", out extension, out _, out _) == 0
                || XIQueryVersion(display, ref major, ref minor) != 0
            )
                throw new PlatformNotSupportedException();
            byte* bits = stackalloc byte[4];
            // The byte is number / 8 and the bit number % 8: 15 sets bit 7 of byte 1 (128), 16
            // sets bit 0 of byte 2 (1).
            bits[RawPress / 8] = 1 << RawPress % 8;
            bits[RawRelease / 8] |= 1 << RawRelease % 8;
            var mask = new Mask
            {
                Device = AllMasters,
                Length = 4,
                Bits = bits,
            };
            XISelectEvents(display, XDefaultRootWindow(display), &mask, 1);
            // Xlib only buffers the request above; this sends it before the thread begins to wait.
            XFlush(display);
            new Thread(Run) { IsBackground = true, Name = "mouse" }.Start();
        }

        /// <summary>
        /// With the window at (100, 50), a click at (340, 250) on the root becomes (240, 200). When
        /// the queue is empty the place means nothing, so look at the result first.
        /// </summary>
        public override bool TryTake(out MouseEvent next)
        {
            bool any = base.TryTake(out next);
            next = next with { At = next.At - Raylib.GetWindowPosition() };
            return any;
        }

        void Run()
        {
            // XNextEvent writes a whole XEvent whatever its kind, so the buffer must hold the
            // largest one and not just a Cookie.
            byte* any = stackalloc byte[LargestEvent];
            while (AwaitServer(display))
            {
                // One wake can bring several events, so all are taken before the next wait.
                while (XPending(display) > 0)
                {
                    XNextEvent(display, any);
                    Read((Cookie*)any);
                }
            }
        }

        void Read(Cookie* cookie)
        {
            // Data may be read, and must be freed, only after XGetEventData has succeeded, so that
            // test comes last.
            if (cookie->Type != GenericEvent || cookie->Extension != extension || XGetEventData(display, cookie) == 0)
                return;
            bool isDown = cookie->Kind == RawPress;
            // Raw events carry the physical button, before the player's mapping. Detail must be
            // read before the data is freed.
            int button = Meaning(cookie->Data->Detail);
            XFreeEventData(display, cookie);
            // Only the press counts as a step; its release would double it. That release has no
            // wheel value and is dropped below, like the middle and right buttons.
            Vector2 wheel = !isDown
                ? default
                : button switch
                {
                    WheelUp => new(0, 1),
                    WheelDown => new(0, -1),
                    WheelLeft => new(1, 0),
                    WheelRight => new(-1, 0),
                    _ => default,
                };
            if (button != LeftButton && wheel == default)
                return;
            // Gives the pointer's place at this moment, not at the press, so any delay before this
            // call shows as an offset.
            XQueryPointer(display, XDefaultRootWindow(display), out _, out _, out int x, out int y, out _, out _, out _);
            Heard.Enqueue(new(isDown, wheel, new(x, y)));
        }

        /// <summary>
        /// What the player has set for this button: a left-handed one swaps the outer two, and some turn the wheel's direction round.
        /// </summary>
        int Meaning(int button)
        {
            // Entry button - 1 holds the logical number: with the mapping 3, 2, 1, physical button
            // 3 reads entry 2 and becomes 1, the left one. A button beyond the mapping's length
            // keeps its number. Asking for each event lets a changed setting work at once.
            byte* meanings = stackalloc byte[MostButtons];
            return button <= XGetPointerMapping(display, meanings, MostButtons) ? meanings[button - 1] : button;
        }

        const string LibXi = "libXi.so.6";

        [DllImport(LibX11)]
        static extern int XQueryExtension(
            nint display,
            [MarshalAs(UnmanagedType.LPUTF8Str)] string name,
            out int opcode,
            out int firstEvent,
            out int firstError
        );

        [DllImport(LibX11)]
        static extern int XGetPointerMapping(nint display, byte* meanings, int most);

        [DllImport(LibX11)]
        static extern int XGetEventData(nint display, Cookie* cookie);

        [DllImport(LibX11)]
        static extern void XFreeEventData(nint display, Cookie* cookie);

        [DllImport(LibX11)]
        static extern int XQueryPointer(
            nint display,
            nint window,
            out nint root,
            out nint child,
            out int rootX,
            out int rootY,
            out int x,
            out int y,
            out uint buttons
        );

        [DllImport(LibXi)]
        static extern int XIQueryVersion(nint display, ref int major, ref int minor);

        [DllImport(LibXi)]
        static extern int XISelectEvents(nint display, nint window, Mask* masks, int count);
    }
}
