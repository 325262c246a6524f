using Lumora.Engine.Art;

namespace Lumora.Engine.Ui;

/// <summary>Clips its children, and presses on them, to its own rectangle.</summary>
public sealed class Mask : Component
{
    float radius,
        fade;
    Margins bleed;

    /// <summary>Extra visible margin on each side, for example for the shadows of list rows.</summary>
    public Margins Bleed
    {
        get => bleed;
        set => Change(ref bleed, value);
    }

    /// <summary>Over how many units the children fade out towards the left and right edges.</summary>
    public float Fade
    {
        get => fade;
        set => Change(ref fade, value);
    }

    public float Radius
    {
        get => radius;
        set => Change(ref radius, value);
    }
}
