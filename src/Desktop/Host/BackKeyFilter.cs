using System.Numerics;
using Lumora.Engine.Platform;

namespace Lumora.Desktop.Host;

/// <summary>
/// Keeps Escape from the game, to which it is the phone's back key and means "quit". Everything else passes, and so does
/// Escape while nobody has set <see cref="Escape"/>.
/// </summary>
public sealed class BackKeyFilter(IInput real) : IInput
{
    readonly List<Key> keys = [];
    bool wasHeld,
        pressing;

    /// <summary>Hears each press once, however long the key is held. Returns true to let the game have it.</summary>
    public Func<bool>? Escape { get; set; }

    public Vector2 Pointer => real.Pointer;
    public bool PrimaryDown => real.PrimaryDown;
    public bool PrimaryHeld => real.PrimaryHeld;
    public bool PrimaryUp => real.PrimaryUp;
    public float Wheel => real.Wheel;
    public IReadOnlyList<Touch> Touches => real.Touches;
    public IReadOnlyList<Key> Keys => Escape == null ? real.Keys : keys;
    public string Typed => real.Typed;

    public bool Held(Key key) => (key != Key.Escape || Escape == null) && real.Held(key);

    /// <summary>The game gets its back key in the next frame.</summary>
    public void PressBack() => pressing = true;

    public void Poll()
    {
        real.Poll();
        keys.Clear();
        var down = real.Held(Key.Escape);
        for (var i = 0; i < real.Keys.Count; i++)
        {
            if (real.Keys[i] == Key.Escape)
                down = true;
            else
                keys.Add(real.Keys[i]);
        }
        if (pressing || down && !wasHeld && Escape?.Invoke() == true)
            keys.Add(Key.Escape);
        (wasHeld, pressing) = (real.Held(Key.Escape), false);
    }
}
