using System.Text;
using Lumora.Engine.Platform;
using Raylib_cs;

namespace Lumora.Desktop.Machine;

/// <summary>Keys and typed text of the window, queued so that a slow machine misses nothing.</summary>
sealed class WindowKeyboard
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
    static readonly KeyboardKey[] Repeating =
    [
        KeyboardKey.Backspace,
        KeyboardKey.Delete,
        KeyboardKey.Left,
        KeyboardKey.Right,
        KeyboardKey.Up,
        KeyboardKey.Down,
    ];

    /// <summary>Input that no frame has shown yet, each either a typed character or a pressed key.</summary>
    readonly Queue<(Rune? Character, Key Key)> pending = [];

    /// <summary>Typed characters that have not been matched with their keys yet.</summary>
    readonly Queue<Rune> characters = [];
    readonly List<Key> keys = [];
    readonly StringBuilder typed = new();
    readonly CompositionFilter composition = new();
    bool controlWasHeld;

    /// <summary>The key pressed in this frame, if any.</summary>
    public IReadOnlyList<Key> Keys => keys;

    /// <summary>The text typed in this frame.</summary>
    public string Typed { get; private set; } = "";

    /// <summary>There is input left for the next frame.</summary>
    public bool Waits => pending.Count > 0;

    public bool IsHeld(Key key)
    {
        foreach (var (from, to) in Plain)
            if (to == key && Raylib.IsKeyDown(from))
                return true;
        foreach (var (from, to) in WithControl)
            if (to == key && ControlHeld && Raylib.IsKeyDown(from))
                return true;
        return false;
    }

    /// <summary>Text and keys keep the order in which they were typed: what follows a key waits for the next frame.</summary>
    public void Poll()
    {
        Collect();
        typed.Clear();
        keys.Clear();
        while (keys.Count == 0 && pending.TryDequeue(out var next))
        {
            if (next.Character is { } character)
                typed.Append(character);
            else
                keys.Add(next.Key);
        }
        Typed = typed.Length > 0 ? typed.ToString() : "";
    }

    /// <summary>Queues what has been typed since the last frame.</summary>
    void Collect()
    {
        for (int code = Raylib.GetCharPressed(); code != 0; code = Raylib.GetCharPressed())
            if (Rune.IsValid(code))
                characters.Enqueue(new(code));
        if (!Raylib.IsWindowFocused())
            composition.End(); // the input method gives it up, too
        // Control may be released before the frame that shows the letter. Letters typed without it bring text.
        bool hasText = characters.Count > 0,
            isControl = ControlHeld || controlWasHeld && !hasText;
        controlWasHeld = ControlHeld;
        // The queue also holds keys that were already released.
        for (var key = (KeyboardKey)Raylib.GetKeyPressed(); key != KeyboardKey.Null; key = (KeyboardKey)Raylib.GetKeyPressed())
        {
            isControl |= IsControl(key);
            if (Find(key, isControl) is { } known)
                AddKey(known);
            else if (isControl || !BringsText(key))
                continue;
            else if (characters.TryDequeue(out Rune character))
                pending.Enqueue((character, default));
            else if (!hasText && key is >= KeyboardKey.A and <= KeyboardKey.Z)
                composition.AddLetter();
        }
        foreach (KeyboardKey key in Repeating)
            if (Raylib.IsKeyPressedRepeat(key) && Find(key, false) is { } held)
                AddKey(held);
        // What an input method has finished, or a key that is held down.
        while (characters.TryDequeue(out Rune character))
            pending.Enqueue((character, default));
        if (hasText)
            composition.End();
    }

    void AddKey(Key key)
    {
        if (composition.Passes(key))
            pending.Enqueue((null, key));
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

    /// <summary>The codes below 256 are those of letters, digits and punctuation.</summary>
    static bool BringsText(KeyboardKey key) => (int)key < 256 || key is >= KeyboardKey.Kp0 and <= KeyboardKey.KpEqual;

    static bool IsControl(KeyboardKey key) =>
        OperatingSystem.IsMacOS()
            ? key is KeyboardKey.LeftSuper or KeyboardKey.RightSuper
            : key is KeyboardKey.LeftControl or KeyboardKey.RightControl;

    static bool ControlHeld =>
        OperatingSystem.IsMacOS()
            ? Raylib.IsKeyDown(KeyboardKey.LeftSuper) || Raylib.IsKeyDown(KeyboardKey.RightSuper)
            : Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.RightControl);
}
