using System.Numerics;
using Lumora.Engine.Platform;

namespace Lumora.Desktop.Host;

/// <summary>
/// Intercepts Escape, which the game would treat as the phone's back key and quit. Other keys pass, and so does Escape while
/// <see cref="Escape"/> is not set.
/// </summary>
public sealed class BackKeyFilter(IInput real) : IInput
{
    readonly List<Key> keys = [];
    bool pressing;

    /// <summary>Called once per press. Returns true to pass it to the game.</summary>
    public Func<bool>? Escape { get; set; }

    public Vector2 Pointer => real.Pointer;
    public bool PrimaryDown => real.PrimaryDown;
    public bool PrimaryHeld => real.PrimaryHeld;
    public bool PrimaryUp => real.PrimaryUp;
    public Vector2 Wheel => real.Wheel;
    public IReadOnlyList<Touch> Touches => real.Touches;
    public IReadOnlyList<Key> Keys => Escape == null ? real.Keys : keys;
    public string Typed => real.Typed;

    public bool Held(Key key) => (key != Key.Escape || Escape == null) && real.Held(key);

    public void IgnorePress() => real.IgnorePress();

    /// <summary>The game gets its back key in the next frame.</summary>
    public void PressBack() => pressing = true;

    public void Poll()
    {
        real.Poll();
        keys.Clear();
        // Not whether it is held: during a composition the key belongs to the input method.
        var down = false;
        for (var i = 0; i < real.Keys.Count; i++)
        {
            if (real.Keys[i] == Key.Escape)
                down = true;
            else
                keys.Add(real.Keys[i]);
        }
        if (pressing || down && Escape?.Invoke() == true)
            keys.Add(Key.Escape);
        pressing = false;
    }
}
