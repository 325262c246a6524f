using System.Numerics;

namespace Lumora.Engine.Platform;

/// <summary>The state of pointer and keys for the running frame. The mouse is also touch 0.</summary>
public interface IInput
{
    /// <summary>Pixels, from the lower left corner.</summary>
    Vector2 Pointer { get; }
    bool PrimaryDown { get; }
    bool PrimaryHeld { get; }
    bool PrimaryUp { get; }

    /// <summary>Wheel steps of this frame, left and up positive.</summary>
    Vector2 Wheel { get; }
    IReadOnlyList<Touch> Touches { get; }

    /// <summary>Keys that went down in this frame, in order. Those that move the caret or delete repeat while they are held.</summary>
    IReadOnlyList<Key> Keys { get; }
    bool Held(Key key);

    /// <summary>What was typed in this frame, finished Chinese input included.</summary>
    string Typed { get; }

    /// <summary>Reads the platform's input events at the start of a frame.</summary>
    void Poll();

    /// <summary>Hides the running press of the primary button, its release included, from all who ask later.</summary>
    void IgnorePress();
}
