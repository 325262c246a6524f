using System.Numerics;

namespace Lumora.Engine.Platform;

/// <summary>The left mouse button, which is also touch 0, as the game sees it: a press can be hidden from it.</summary>
public sealed class PrimaryButton
{
    readonly List<Touch> touches = [];
    Vector2 last;
    bool isIgnored;

    /// <summary>Whether the button is really down.</summary>
    public bool IsHeld { get; private set; }
    public bool Down { get; private set; }
    public bool Held { get; private set; }
    public bool Up { get; private set; }
    public IReadOnlyList<Touch> Touches => touches;

    /// <param name="isFocused">A press that ends because the player went to another window is no tap.</param>
    public void Update(bool isHeld, Vector2 pointer, bool isFocused = true)
    {
        bool wasHeld = IsHeld;
        IsHeld = isHeld;
        isIgnored &= wasHeld;
        touches.Clear();
        Down = !isIgnored && isHeld && !wasHeld;
        Held = !isIgnored && isHeld;
        Up = !isIgnored && !isHeld && wasHeld;
        if (Held || Up)
            touches.Add(new(0, Phase(), pointer));
        last = pointer;

        TouchPhase Phase() =>
            Up && !isFocused ? TouchPhase.Canceled
            : Up ? TouchPhase.Ended
            : Down ? TouchPhase.Began
            : last != pointer ? TouchPhase.Moved
            : TouchPhase.Stationary;
    }

    /// <summary>Hides the running press, its release included.</summary>
    public void IgnorePress()
    {
        isIgnored = true;
        Down = Held = Up = false;
        touches.Clear();
    }
}
