/*
 * Puts Pass in place of the window's procedure, so that it sees each message before the window
 * library does. Pass enqueues left-button and wheel messages in the shared queue, from which the
 * inherited TryTake hands them out, and then forwards every message to the procedure kept in
 * before. That field is static because a native callback has no instance to look in.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Lumora.Desktop.Machine;

abstract unsafe partial class MouseEvents
{
    /// <summary>Listens to the window's own messages on their way to the window library.</summary>
    sealed class Windows : MouseEvents
    {
        const int Procedure = -4;
        const uint LeftButtonDown = 0x0201,
            LeftButtonUp = 0x0202,
            WheelTurned = 0x020A,
            WheelTilted = 0x020E;
        const float WheelStep = 120;
        static readonly nint pass = (nint)(delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint>)&Pass;
        static nint before;

        public Windows()
        {
            // The call returns the procedure that stood there, or 0 when it fails.
            nint replaced = SetWindowLongPtrW((nint)Raylib.GetWindowHandle(), Procedure, pass);
            if (replaced == 0)
                throw new PlatformNotSupportedException();
            // When a visit to a friend begins, Pass stands here already, or another program's procedure that calls Pass. It would call itself
            // without end.
            if (before == 0)
                before = replaced;
        }

        [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
        static nint Pass(nint window, uint message, nint first, nint second)
        {
            // The low word is x and the high word y, already relative to the window: 0x006400C8
            // gives (200, 100). The casts to short keep places left of or above the window
            // negative.
            if (message is LeftButtonDown or LeftButtonUp)
                Heard.Enqueue(new(message == LeftButtonDown, default, new((short)second, (short)(second >> 16))));
            else if (message is WheelTurned or WheelTilted)
            {
                // The high word is the signed turn, 120 for a full notch, so -60 gives half a step
                // down. A tilt counts right as positive and is negated. Wheel events carry no
                // place here.
                float steps = (short)(first >> 16) / WheelStep;
                Heard.Enqueue(new(false, message == WheelTurned ? new(0, steps) : new(-steps, 0), default));
            }
            return CallWindowProcW(before, window, message, first, second);
        }

        [DllImport("user32.dll")]
        static extern nint SetWindowLongPtrW(nint window, int index, nint value);

        [DllImport("user32.dll")]
        static extern nint CallWindowProcW(nint procedure, nint window, uint message, nint first, nint second);
    }
}
