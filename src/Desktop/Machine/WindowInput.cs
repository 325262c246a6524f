using System.Numerics;
using Lumora.Engine.Platform;
using Raylib_cs;

namespace Lumora.Desktop.Machine;

/// <summary>The window's mouse and keyboard. The left button is also touch 0.</summary>
public sealed class WindowInput : IInput
{
    /// <summary>Seconds for which the events and the button's state may differ before the state decides.</summary>
    const double Patience = .05;

    readonly MouseEvents? mouse = MouseEvents.Listen();
    readonly PrimaryButton button = new();
    readonly WindowKeyboard keyboard = new();
    double? differsSince;

    public Vector2 Pointer { get; private set; }
    public bool PrimaryDown => button.Down;
    public bool PrimaryHeld => button.Held;
    public bool PrimaryUp => button.Up;
    public Vector2 Wheel { get; private set; }
    public IReadOnlyList<Touch> Touches => button.Touches;
    public IReadOnlyList<Key> Keys => keyboard.Keys;
    public string Typed => keyboard.Typed;

    public bool Held(Key key) => keyboard.IsHeld(key);

    /// <summary>
    /// More has happened than this frame shows. A frame shows one press or release and one key, so that a slow machine misses nothing.
    /// </summary>
    public bool Waits { get; private set; }

    public void Poll()
    {
        ReadMouse();
        keyboard.Poll();
        Waits = mouse?.IsEmpty == false || keyboard.Waits;
    }

    void ReadMouse()
    {
        bool wasHeld = button.IsHeld,
            isFocused = Raylib.IsWindowFocused(),
            down = wasHeld && isFocused;
        Vector2 at = Raylib.GetMousePosition();
        Wheel = mouse == null ? Raylib.GetMouseWheelMoveV() : default;
        while (down == wasHeld && mouse?.TryTake(out MouseEvent next) == true)
        {
            if (next.Wheel != default)
                Wheel += Raylib.IsCursorOnScreen() ? next.Wheel : default;
            else if (next.IsDown != down && (down || isFocused && Raylib.IsCursorOnScreen() && IsInside(next.At)))
            {
                down = next.IsDown;
                at = next.At;
            }
        }
        if (mouse?.IsEmpty != false)
            down = Agreed(down, isFocused && Raylib.IsMouseButtonDown(MouseButton.Left));
        Vector2 pixels = new(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        // Elsewhere the mouse counts pixels, while the window's size may be one that was asked for and that the display does not have.
        Vector2 window = OperatingSystem.IsMacOS() ? new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()) : pixels;
        Pointer = ToPixels(at, window, pixels);
        button.Update(down, Pointer, isFocused);
    }

    public void IgnorePress() => button.IgnorePress();

    /// <summary>
    /// The library's state is older than the events, but it also knows presses that bring none, such as those on a touch screen, and
    /// the first click on a window that was not focused.
    /// </summary>
    bool Agreed(bool heard, bool state)
    {
        double now = Raylib.GetTime();
        if (heard == state)
            differsSince = null;
        else if (mouse == null || now - (differsSince ??= now) > Patience)
        {
            heard = state;
            differsSince = null;
        }
        return heard;
    }

    static bool IsInside(Vector2 at) => at.X >= 0 && at.Y >= 0 && at.X < Raylib.GetRenderWidth() && at.Y < Raylib.GetRenderHeight();

    /// <summary>
    /// The pixel under the mouse, counted from the bottom left. The mouse counts from the top left in the window's own unit, which is
    /// two pixels on a Mac's Retina display.
    /// </summary>
    public static Vector2 ToPixels(Vector2 mouse, Vector2 window, Vector2 pixels) =>
        new Vector2(mouse.X, window.Y - mouse.Y) * pixels / Vector2.Max(window, Vector2.One);
}
