namespace Lumora.Engine.Ui;

/// <summary>Fades a whole tree, or keeps the pointer from it.</summary>
public sealed class CanvasGroup : Component
{
    float alpha = 1;
    bool interactable = true,
        blocksPresses = true,
        grey;

    public float Alpha
    {
        get => alpha;
        set
        {
            if (alpha != value)
            {
                alpha = value;
                Stage.MarkChanged();
            }
        }
    }

    /// <summary>When false, the widgets below stand there but do not answer.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable != value)
            {
                interactable = value;
                Stage.MarkChanged();
            }
        }
    }

    /// <summary>When false, presses go through to what lies behind.</summary>
    public bool BlocksPresses
    {
        get => blocksPresses;
        set
        {
            if (blocksPresses != value)
            {
                blocksPresses = value;
                Stage.MarkChanged();
            }
        }
    }

    /// <summary>Draws the tree without colour; buttons in it still answer.</summary>
    public bool Grey
    {
        get => grey;
        set
        {
            if (grey != value)
            {
                grey = value;
                Stage.MarkChanged();
            }
        }
    }
}
