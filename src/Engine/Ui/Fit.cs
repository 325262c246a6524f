namespace Lumora.Engine.Ui;

/// <summary>Resizes its object to fit its text or layout group.</summary>
public sealed class Fit : Component
{
    bool width = true,
        height = true;
    bool heldWidth,
        heldHeight;
    float maxWidth;

    public bool Width
    {
        get => width;
        set
        {
            width = value;
            Transform.MarkLayout();
        }
    }

    public bool Height
    {
        get => height;
        set
        {
            height = value;
            Transform.MarkLayout();
        }
    }

    /// <summary>Text wraps at this width; 0 for no limit.</summary>
    public float MaxWidth
    {
        get => maxWidth;
        set
        {
            maxWidth = value;
            Transform.MarkLayout();
        }
    }

    /// <summary>Resizes immediately instead of at the next layout pass.</summary>
    public void Apply()
    {
        var t = Transform;
        var wanted =
            Object.GetComponent<LayoutGroup>() is { Enabled: true } group ? group.ContentSize()
            : Object.GetComponent<Text>() is { } text
                ? text.Measure(
                    !width || heldWidth ? t.Size.X
                    : maxWidth > 0 ? maxWidth
                    : float.MaxValue
                )
            : Object.GetComponent<Graphic>()?.NaturalSize ?? t.Size;
        if (width && !heldWidth)
            t.Width = wanted.X;
        if (height && !heldHeight)
            t.Height = wanted.Y;
    }

    /// <summary>Leaves these dimensions to the parent group; if both set them, the layout would never settle.</summary>
    internal void Hold(bool width, bool height)
    {
        heldWidth = width;
        heldHeight = height;
    }

    protected override void OnEnable()
    {
        Transform.Arranges = true;
        Transform.MarkLayout();
    }

    protected override void OnDisable() => Transform.Arranges = Object.GetComponent<LayoutGroup>() is { Enabled: true };
}
