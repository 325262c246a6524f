using System.Numerics;
using System.Text;
using Lumora.Engine.Platform;
using Raylib_cs;

namespace Lumora.Desktop.Machine;

/// <summary>Mouse, wheel, keys and typed text of the window. The left button is also touch 0.</summary>
public sealed class WindowInput : IInput, IDisposable
{
    static readonly (KeyboardKey From, Key To)[] Plain =
    [
        (KeyboardKey.Escape, Key.Escape),
        (KeyboardKey.Enter, Key.Enter),
        (KeyboardKey.KpEnter, Key.Enter),
        (KeyboardKey.Backspace, Key.Backspace),
        (KeyboardKey.Delete, Key.Delete),
        (KeyboardKey.Left, Key.Left),
        (KeyboardKey.Right, Key.Right),
        (KeyboardKey.Up, Key.Up),
        (KeyboardKey.Down, Key.Down),
        (KeyboardKey.LeftShift, Key.Shift),
        (KeyboardKey.RightShift, Key.Shift),
        (KeyboardKey.Home, Key.Home),
        (KeyboardKey.End, Key.End),
        (KeyboardKey.Tab, Key.Tab),
        (KeyboardKey.F1, Key.F1),
        (KeyboardKey.F2, Key.F2),
        (KeyboardKey.F3, Key.F3),
        (KeyboardKey.F4, Key.F4),
        (KeyboardKey.F5, Key.F5),
    ];

    static readonly (KeyboardKey From, Key To)[] WithControl =
    [
        (KeyboardKey.A, Key.SelectAll),
        (KeyboardKey.C, Key.Copy),
        (KeyboardKey.X, Key.Cut),
        (KeyboardKey.V, Key.Paste),
    ];

    readonly QuickTaps taps = QuickTaps.Make();
    readonly HashSet<KeyboardKey> struck = [];
    readonly List<Touch> touches = [];
    readonly List<Key> keys = [];
    readonly StringBuilder typed = new();
    readonly CompositionFilter composition = new();
    bool tapHeard;
    int letterKeys;

    public Vector2 Pointer { get; private set; }
    public bool PrimaryDown { get; private set; }
    public bool PrimaryHeld { get; private set; }
    public bool PrimaryUp { get; private set; }
    public float Wheel { get; private set; }
    public IReadOnlyList<Touch> Touches => touches;
    public IReadOnlyList<Key> Keys => keys;
    public string Typed { get; private set; } = "";

    public bool Held(Key key)
    {
        foreach (var (from, to) in Plain)
            if (to == key && Raylib.IsKeyDown(from))
                return true;
        foreach (var (from, to) in WithControl)
            if (to == key && ControlHeld && Raylib.IsKeyDown(from))
                return true;
        return false;
    }

    public void Poll()
    {
        bool wasHeld = PrimaryHeld,
            down = Raylib.IsMouseButtonDown(MouseButton.Left) && Raylib.IsWindowFocused();
        // A tap that ended before the frame began is held for one frame and released in the next. It is delayed because the window
        // library reports the pointer's position later than the tap; on a slow machine it would hit the previous click's target.
        bool tapped = tapHeard && !down && !wasHeld && Raylib.IsWindowFocused() && Raylib.IsCursorOnScreen();
        tapHeard = taps.Take() > 0 && !down && !wasHeld; // a press that the library has seen too is heard a little later
        down |= tapped;
        Vector2 before = Pointer;
        Vector2 pixels = new(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        // Elsewhere the mouse counts pixels, while the window's size may be one that was asked for and that the display does not have.
        Vector2 window = OperatingSystem.IsMacOS() ? new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()) : pixels;
        Pointer = ToPixels(Raylib.GetMousePosition(), window, pixels);
        (PrimaryDown, PrimaryHeld, PrimaryUp) = (down && !wasHeld, down, !down && wasHeld);
        Wheel = Raylib.GetMouseWheelMove();

        touches.Clear();
        if (down || wasHeld)
        {
            // A press that ends because the player went to another window is no tap.
            TouchPhase phase = !down
                ? Raylib.IsWindowFocused()
                    ? TouchPhase.Ended
                    : TouchPhase.Canceled
                : !wasHeld
                    ? TouchPhase.Began
                    : before != Pointer
                        ? TouchPhase.Moved
                        : TouchPhase.Stationary;
            touches.Add(new Touch(0, phase, Pointer));
        }
        ReadKeys();
        ReadText();
        composition.Apply(letterKeys, Typed.Length > 0, keys);
    }

    /// <summary>
    /// The pixel under the mouse, counted from the bottom left. The mouse counts from the top left in the window's own unit, which is
    /// two pixels on a Mac's Retina display.
    /// </summary>
    public static Vector2 ToPixels(Vector2 mouse, Vector2 window, Vector2 pixels) =>
        new Vector2(mouse.X, window.Y - mouse.Y) * pixels / Vector2.Max(window, Vector2.One);

    void ReadKeys()
    {
        // The queue also holds keys that were already released.
        struck.Clear();
        letterKeys = 0;
        for (int key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
        {
            struck.Add((KeyboardKey)key);
            if ((KeyboardKey)key is >= KeyboardKey.A and <= KeyboardKey.Z)
                letterKeys++;
        }
        keys.Clear();
        foreach (var (from, to) in Plain)
            if (Struck(from))
                keys.Add(to);
        if (!ControlHeld && !struck.Contains(KeyboardKey.LeftControl))
            return;
        letterKeys = 0; // a shortcut brings no text either
        foreach (var (from, to) in WithControl)
            if (Struck(from))
                keys.Add(to);
    }

    bool Struck(KeyboardKey key) => struck.Contains(key) || Raylib.IsKeyPressedRepeat(key);

    static bool ControlHeld =>
        OperatingSystem.IsMacOS()
            ? Raylib.IsKeyDown(KeyboardKey.LeftSuper) || Raylib.IsKeyDown(KeyboardKey.RightSuper)
            : Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.RightControl);

    /// <summary>Reads the typed characters, including those from a Chinese input method.</summary>
    void ReadText()
    {
        int sign = Raylib.GetCharPressed();
        if (sign == 0)
        {
            Typed = "";
            return;
        }
        typed.Clear();
        for (; sign != 0; sign = Raylib.GetCharPressed())
            if (Rune.IsValid(sign))
                typed.Append(new Rune(sign));
        Typed = typed.ToString();
    }

    public void Dispose() => taps.Dispose();
}
