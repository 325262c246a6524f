using Lumora.Engine.Art;

namespace Lumora.Engine.Ui;

/// <summary>Shows its children only within its own rectangle, and lets no press reach what it hides.</summary>
public sealed class Mask : Component
{
    float radius;
    Margins bleed;

    /// <summary>How far things may stand out on each side, such as the shadows of a list's rows.</summary>
    public Margins Bleed
    {
        get => bleed;
        set
        {
            if (bleed != value)
            {
                bleed = value;
                Stage.MarkChanged();
            }
        }
    }

    public float Radius
    {
        get => radius;
        set
        {
            if (radius != value)
            {
                radius = value;
                Stage.MarkChanged();
            }
        }
    }
}
