using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using static Lumora.Desktop.Machine.X11;

namespace Lumora.Desktop.Machine;

/// <summary>
/// A press or release of the left button, or a turn of the wheel, left and up positive. The place is in the unit of the window library.
/// </summary>
readonly record struct MouseEvent(bool IsDown, Vector2 Wheel, Vector2 At);

/// <summary>
/// Every click and turn of the wheel, each with its place. The window library only samples the mouse once a frame: it misses a tap that
/// begins and ends between two frames, and on a slow machine a double click.
/// </summary>
abstract unsafe class MouseEvents : IDisposable
{
    protected ConcurrentQueue<MouseEvent> Heard { get; } = new();

    /// <summary>The next event in this window's coordinates, if there is one.</summary>
    public virtual bool TryTake(out MouseEvent next) => Heard.TryDequeue(out next);

    public bool IsEmpty => Heard.IsEmpty;

    public virtual void Dispose() { }

    /// <summary>Null where the system offers no way to listen.</summary>
    public static MouseEvents? Listen()
    {
        try
        {
            if (OperatingSystem.IsLinux())
                return new Linux();
            if (OperatingSystem.IsWindows())
                return new Windows();
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException or PlatformNotSupportedException) { }
        return null;
    }

    /// <summary>
    /// Asks the X server, on a connection of its own, for the raw presses of all pointers. They do not tell where they happened, so a
    /// thread looks at once.
    /// </summary>
    sealed class Linux : MouseEvents
    {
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

        /// <summary>Milliseconds after which the thread at the latest checks whether it shall end.</summary>
        const int Patience = 250;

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
            public byte* Bits;
        }

        readonly nint display;
        readonly int extension;
        volatile bool hasEnded;

        public Linux()
        {
            display = XOpenDisplay(0);
            int major = 2,
                minor = 1; // from 2.1 on raw events come even while another program holds the pointer
            if (
                display == 0
                || XQueryExtension(display, "XInputExtension", out extension, out _, out _) == 0
                || XIQueryVersion(display, ref major, ref minor) != 0
            )
                throw new PlatformNotSupportedException();
            byte* bits = stackalloc byte[4];
            bits[RawPress / 8] = 1 << RawPress % 8;
            bits[RawRelease / 8] |= 1 << RawRelease % 8;
            var mask = new Mask
            {
                Device = AllMasters,
                Length = 4,
                Bits = bits,
            };
            XISelectEvents(display, XDefaultRootWindow(display), &mask, 1);
            XFlush(display);
            new Thread(Run) { IsBackground = true, Name = "mouse" }.Start();
        }

        public override bool TryTake(out MouseEvent next)
        {
            bool any = base.TryTake(out next);
            next = next with { At = next.At - Raylib.GetWindowPosition() };
            return any;
        }

        void Run()
        {
            byte* any = stackalloc byte[192]; // room for the largest event
            while (!hasEnded)
            {
                while (XPending(display) > 0)
                {
                    XNextEvent(display, any);
                    Read((Cookie*)any);
                }
                AwaitEvent(display, Patience);
            }
            XCloseDisplay(display);
        }

        void Read(Cookie* cookie)
        {
            if (cookie->Type != GenericEvent || cookie->Extension != extension || XGetEventData(display, cookie) == 0)
                return;
            bool isDown = cookie->Kind == RawPress;
            int button = Meaning(cookie->Data->Detail);
            XFreeEventData(display, cookie);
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
            XQueryPointer(display, XDefaultRootWindow(display), out _, out _, out int x, out int y, out _, out _, out _);
            Heard.Enqueue(new(isDown, wheel, new(x, y)));
        }

        /// <summary>
        /// What the player has set for this button: a left-handed one swaps the outer two, and some turn the wheel's direction round.
        /// </summary>
        int Meaning(int button)
        {
            byte* meanings = stackalloc byte[MostButtons];
            return button <= XGetPointerMapping(display, meanings, MostButtons) ? meanings[button - 1] : button;
        }

        public override void Dispose() => hasEnded = true;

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

    /// <summary>Listens to the window's own messages on their way to the window library.</summary>
    sealed class Windows : MouseEvents
    {
        const int Procedure = -4;
        const uint LeftButtonDown = 0x0201,
            LeftButtonUp = 0x0202,
            WheelTurned = 0x020A,
            WheelTilted = 0x020E;
        const float WheelStep = 120;
        static nint before;
        static Windows? listener;

        public Windows()
        {
            listener = this;
            var window = (nint)Raylib.GetWindowHandle();
            before = SetWindowLongPtrW(window, Procedure, (nint)(delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint>)&Pass);
            if (before == 0)
                throw new PlatformNotSupportedException();
        }

        [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
        static nint Pass(nint window, uint message, nint first, nint second)
        {
            if (message is LeftButtonDown or LeftButtonUp)
                listener!.Heard.Enqueue(new(message == LeftButtonDown, default, new((short)second, (short)(second >> 16))));
            else if (message is WheelTurned or WheelTilted)
            {
                float steps = (short)(first >> 16) / WheelStep;
                listener!.Heard.Enqueue(new(false, message == WheelTurned ? new(0, steps) : new(-steps, 0), default));
            }
            return CallWindowProcW(before, window, message, first, second);
        }

        [DllImport("user32.dll")]
        static extern nint SetWindowLongPtrW(nint window, int index, nint value);

        [DllImport("user32.dll")]
        static extern nint CallWindowProcW(nint procedure, nint window, uint message, nint first, nint second);
    }
}
