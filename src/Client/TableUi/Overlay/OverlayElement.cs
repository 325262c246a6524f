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

    /// <summary>
    /// The player looks at the table of a friend match that is over. Its room is gone, and so must be what talks to it. The next room
    /// opens the overlay anew.
    /// </summary>
    public virtual void RoomGone() { }

    /// <summary>The screen has another size.</summary>
    public virtual void FitScreen() { }

    /// <summary>On such a screen the table's far side is lower.</summary>
    protected static bool IsNarrow => App.DeviceManager.GetScreenWidth() / App.DeviceManager.GetScreenHeight() <= NarrowScreen;

    /// <summary>For the badges at the left edge. On a narrow screen the left player's won tiles reach the edge at half height.</summary>
    protected static float LeftEdgeHeight => IsNarrow ? 132 : 10;

    /// <summary>Shows a notice of the template when its turn has come.</summary>
    /// <param name="notice">The object, by which it can also be withdrawn.</param>
    /// <param name="seconds">For how long.</param>
    /// <param name="rank">What it is about.</param>
    /// <param name="holds">False once it has lost its reason. So has a notice whose element is hidden.</param>
    /// <param name="seen">Runs once the player has had the time to read it, such as to remember that it need not come again.</param>
    protected void Announce(
        SceneObject notice,
        float seconds,
        NoticeRank rank = NoticeRank.Tip,
        Func<bool>? holds = null,
        Action? seen = null
    )
    {
        if (seen != null && Overlay.notices.Has(notice))
            return; // a view that is opened again asks again
        Overlay.notices.Add(
            notice,
            rank,
            seconds,
            notice.SetActive,
            () => notice.Transform.Parent is { Object.Active: true } && holds?.Invoke() != false,
            seen
        );
    }
}
