/*
 * Plays scripted input back through the engine's input interface. The action methods only queue a
 * change, and Poll applies at most one per call, so Press followed by Release needs two polls.
 * Wheel, typed text and struck keys last until the next Poll, while the pointer, the press and
 * held keys persist until another action changes them.
 */
using System.Numerics;

namespace Lumora.Engine.Platform;

/// <summary>Simulated pointer and keyboard. Queued input arrives with the next frame, one press or release per frame.</summary>
public sealed class HeadlessInput : IInput
{
    readonly Queue<Action> queued = new();
    readonly PrimaryButton button = new();
    readonly List<Key> keys = [];
    readonly HashSet<Key> held = [];
    bool isPressed;

    public Vector2 Pointer { get; private set; }
    public bool PrimaryDown => button.Down;
    public bool PrimaryHeld => button.Held;
    public bool PrimaryUp => button.Up;
    public Vector2 Wheel { get; private set; }
    public IReadOnlyList<Touch> Touches => button.Touches;
    /// <summary>
    /// Exposes the live list, which the next Poll clears; copy it to keep the keys.
    /// </summary>
    public IReadOnlyList<Key> Keys => keys;
    public string Typed { get; private set; } = "";

    public bool Held(Key key) => held.Contains(key);

    public bool Idle => queued.Count == 0;

    public void MoveTo(Vector2 pixels) => queued.Enqueue(() => Pointer = pixels);

    public void Press() => queued.Enqueue(() => isPressed = true);

    public void Release() => queued.Enqueue(() => isPressed = false);

    public void Scroll(float steps, float left = 0) => queued.Enqueue(() => Wheel = new(left, steps));

    public void Type(string text) => queued.Enqueue(() => Typed = text);

    public void Strike(Key key) => queued.Enqueue(() => keys.Add(key));

    public void Hold(Key key, bool down) =>
        queued.Enqueue(() =>
        {
            if (down)
                held.Add(key);
            else
                held.Remove(key);
        });

    public void Poll()
    {
        // Clearing comes before the dequeued action, which may set these values for this frame.
        Wheel = default;
        Typed = "";
        keys.Clear();
        if (queued.TryDequeue(out var next))
            next();
        button.Update(isPressed, Pointer);
    }

    public void IgnorePress() => button.IgnorePress();
}
