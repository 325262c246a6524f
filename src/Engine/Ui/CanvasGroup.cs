namespace Lumora.Engine.Ui;

/// <summary>Sets opacity, greyscale and pointer handling for an object and all its descendants.</summary>
public sealed class CanvasGroup : Component
{
    float alpha = 1;
    bool interactable = true,
        blocksPresses = true,
        grey;

    public float Alpha
    {
        get => alpha;
        set => Change(ref alpha, value);
    }

    /// <summary>When false, the widgets in the group stay visible but ignore the pointer.</summary>
    public bool Interactable
    {
        get => interactable;
        set => Change(ref interactable, value);
    }

    /// <summary>When false, presses go through to what lies behind.</summary>
    public bool BlocksPresses
    {
        get => blocksPresses;
        set => Change(ref blocksPresses, value);
    }

    /// <summary>Draws the group in greyscale; its buttons still work.</summary>
    public bool Grey
    {
        get => grey;
        set => Change(ref grey, value);
    }
}
