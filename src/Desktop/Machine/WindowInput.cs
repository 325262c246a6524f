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
        (KeyboardKey.F11, Key.F11),
    ];

    static readonly (KeyboardKey From, Key To)[] WithControl =
    [
        (KeyboardKey.A, Key.SelectAll),
        (KeyboardKey.C, Key.Copy),
        (KeyboardKey.X, Key.Cut),
        (KeyboardKey.V, Key.Paste),
    ];

    /// <summary>Keys that repeat while they are held.</summary>
    static readonly KeyboardKey[] repeating =
    [
        KeyboardKey.Backspace,
        KeyboardKey.Delete,
        KeyboardKey.Left,
        KeyboardKey.Right,
        KeyboardKey.Up,
        KeyboardKey.Down,
    ];

    /// <summary>Seconds for which the events and the button's state may differ before the state decides.</summary>
    const double Patience = .05;

    readonly MouseEvents? mouse = MouseEvents.Listen();
    readonly Queue<(Rune? Sign, Key Key)> struck = [];
    readonly Queue<Rune> signs = [];
    readonly PrimaryButton button = new();
    readonly List<Key> keys = [];
    readonly StringBuilder typed = new();
    readonly CompositionFilter composition = new();
    double? differsSince;
    bool controlWasHeld;

    public Vector2 Pointer { get; private set; }
    public bool PrimaryDown => button.Down;
    public bool PrimaryHeld => button.Held;
    public bool PrimaryUp => button.Up;
    public Vector2 Wheel { get; private set; }
    public IReadOnlyList<Touch> Touches => button.Touches;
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

    /// <summary>
    /// More has happened than this frame shows. A frame shows one press or release and one key, so that a slow machine misses nothing.
    /// </summary>
    public bool Waits { get; private set; }

    public void Poll()
    {
        ReadMouse();
        ReadKeys();
        Waits = mouse?.IsEmpty == false || struck.Count > 0;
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
                (down, at) = (next.IsDown, next.At);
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
            (heard, differsSince) = (state, null);
        return heard;
    }

    static bool IsInside(Vector2 at) => at.X >= 0 && at.Y >= 0 && at.X < Raylib.GetRenderWidth() && at.Y < Raylib.GetRenderHeight();

    /// <summary>
    /// The pixel under the mouse, counted from the bottom left. The mouse counts from the top left in the window's own unit, which is
    /// two pixels on a Mac's Retina display.
    /// </summary>
    public static Vector2 ToPixels(Vector2 mouse, Vector2 window, Vector2 pixels) =>
        new Vector2(mouse.X, window.Y - mouse.Y) * pixels / Vector2.Max(window, Vector2.One);

    /// <summary>Text and keys keep the order in which they were struck: what follows a key waits for the next frame.</summary>
    void ReadKeys()
    {
        Collect();
        typed.Clear();
        keys.Clear();
        while (keys.Count == 0 && struck.TryDequeue(out var next))
        {
            if (next.Sign is { } sign)
                typed.Append(sign);
            else
                keys.Add(next.Key);
        }
        Typed = typed.Length > 0 ? typed.ToString() : "";
    }

    void Collect()
    {
        for (int sign = Raylib.GetCharPressed(); sign != 0; sign = Raylib.GetCharPressed())
            if (Rune.IsValid(sign))
                signs.Enqueue(new(sign));
        if (!Raylib.IsWindowFocused())
            composition.End(); // the input method gives it up, too
        // Control may be released before the frame that shows the letter. Letters typed without it bring text.
        bool hasText = signs.Count > 0,
            isControl = ControlHeld || controlWasHeld && !hasText;
        controlWasHeld = ControlHeld;
        // The queue also holds keys that were already released.
        for (var key = (KeyboardKey)Raylib.GetKeyPressed(); key != KeyboardKey.Null; key = (KeyboardKey)Raylib.GetKeyPressed())
        {
            isControl |= IsControl(key);
            if (Find(key, isControl) is { } known)
                Strike(known);
            else if (isControl || !BringsText(key))
                continue;
            else if (signs.TryDequeue(out Rune sign))
                struck.Enqueue((sign, default));
            else if (!hasText && key is >= KeyboardKey.A and <= KeyboardKey.Z)
                composition.AddLetter();
        }
        foreach (KeyboardKey key in repeating)
            if (Raylib.IsKeyPressedRepeat(key) && Find(key, false) is { } held)
                Strike(held);
        // What an input method has finished, or a key that is held down.
        while (signs.TryDequeue(out Rune sign))
            struck.Enqueue((sign, default));
        if (hasText)
            composition.End();
    }

    void Strike(Key key)
    {
        if (composition.Passes(key))
            struck.Enqueue((null, key));
    }

    static Key? Find(KeyboardKey key, bool isControl)
    {
        foreach (var (from, to) in Plain)
            if (from == key)
                return to;
        if (isControl)
            foreach (var (from, to) in WithControl)
                if (from == key)
                    return to;
        return null;
    }

    /// <summary>The codes below 256 are those of letters, digits and signs.</summary>
    static bool BringsText(KeyboardKey key) => (int)key < 256 || key is >= KeyboardKey.Kp0 and <= KeyboardKey.KpEqual;

    static bool IsControl(KeyboardKey key) =>
        OperatingSystem.IsMacOS()
            ? key is KeyboardKey.LeftSuper or KeyboardKey.RightSuper
            : key is KeyboardKey.LeftControl or KeyboardKey.RightControl;

    static bool ControlHeld =>
        OperatingSystem.IsMacOS()
            ? Raylib.IsKeyDown(KeyboardKey.LeftSuper) || Raylib.IsKeyDown(KeyboardKey.RightSuper)
            : Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.RightControl);

    public void Dispose() => mouse?.Dispose();
}
