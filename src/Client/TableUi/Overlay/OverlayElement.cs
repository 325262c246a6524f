namespace Lumora.Client.TableUi;

/// <summary>
/// One concern of the table's overlay: the class on the object that its file in assets/ui/table/overlay declares.
/// <see cref="GameUIView"/> finds it there and calls it.
/// </summary>
public abstract class OverlayElement : BaseBehaviour
{
    GameUIView? overlay;

    protected GameUIView Overlay => overlay ??= Object.GetComponentInParents<GameUIView>()!;

    /// <summary>The overlay is shown for another match or player, or after a reload: shows what the model says.</summary>
    public virtual void Open() { }

    /// <summary>The table is cleared for a new round.</summary>
    public virtual void Reset() { }

    /// <summary>The screen has another size.</summary>
    public virtual void FitScreen() { }
}
