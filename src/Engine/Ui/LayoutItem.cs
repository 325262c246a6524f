namespace Lumora.Engine.Ui;

/// <summary>Layout options of one child in a layout group.</summary>
public sealed class LayoutItem : Component
{
    float grow;
    bool ignore;

    /// <summary>Weight for sharing the leftover space with its siblings; 0 keeps the child's own size.</summary>
    public float Grow
    {
        get => grow;
        set
        {
            grow = value;
            Transform.MarkLayout();
        }
    }

    /// <summary>Excludes the child from the layout.</summary>
    public bool Ignore
    {
        get => ignore;
        set
        {
            ignore = value;
            Transform.MarkLayout();
        }
    }
}
