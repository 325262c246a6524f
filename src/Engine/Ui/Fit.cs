namespace Lumora.Engine.Ui;

/// <summary>Gives its object the size of its words or of the group in it.</summary>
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

    /// <summary>Words break their lines at this width; 0 for no bound.</summary>
    public float MaxWidth
    {
        get => maxWidth;
        set
        {
            maxWidth = value;
            Transform.MarkLayout();
        }
    }

    /// <summary>Measures within the call, so that the new size can be read at once.</summary>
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

    /// <summary>The group around it decides these sides: two who measured in turn would never agree.</summary>
    internal void Hold(bool width, bool height) => (heldWidth, heldHeight) = (width, height);

    protected override void OnEnable()
    {
        Transform.Arranges = true;
        Transform.MarkLayout();
    }

    protected override void OnDisable() => Transform.Arranges = Object.GetComponent<LayoutGroup>() is { Enabled: true };
}
