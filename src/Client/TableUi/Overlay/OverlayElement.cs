namespace Lumora.Client.TableUi;

/// <summary>
/// One concern of the table's overlay: the class on the object that its file in assets/ui/table/overlay declares.
/// <see cref="GameUIView"/> finds it there and calls it.
/// </summary>
public abstract class OverlayElement : BaseBehaviour
{
    const float NarrowScreen = 1.4333334f;

    GameUIView? overlay;

    protected GameUIView Overlay => overlay ??= Object.GetComponentInParents<GameUIView>()!;

    /// <summary>The overlay is shown for another match or player, or after a reload. It has been reset and refreshed.</summary>
    public virtual void Open() { }

    /// <summary>The table is cleared for a new round.</summary>
    public virtual void Reset() { }

    /// <summary>The room, its players or the round have changed: shows what the model says.</summary>
    public virtual void Refresh() { }

    /// <summary>The screen has another size.</summary>
    public virtual void FitScreen() { }

    /// <summary>On such a screen the table's far side is lower.</summary>
    protected static bool IsNarrow => App.DeviceManager.GetScreenWidth() / App.DeviceManager.GetScreenHeight() <= NarrowScreen;

    /// <summary>For the badges at the left edge. On a narrow screen the left player's won tiles reach the edge at half height.</summary>
    protected static float LeftEdgeHeight => IsNarrow ? 132 : 10;

    // Not one of the element's sequences: opening the overlay again stops those, which would leave the tip standing.
    protected void ShowForAWhile(SceneObject tip, float seconds)
    {
        tip.SetActive(true);
        InvokeLater(() => tip.SetActive(false), seconds);
    }
}
