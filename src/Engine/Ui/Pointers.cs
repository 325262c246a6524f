using System.Numerics;
using Lumora.Engine.Platform;

namespace Lumora.Engine.Ui;

/// <summary>Turns the pointer's state into events for the widgets it meets.</summary>
sealed class Pointers(FlatWorld world, Stage stage)
{
    /// <summary>A press that moves farther than this is a drag, in design units.</summary>
    const float DragDistance = 8;

    /// <summary>The longest time between the two presses of a double click, in seconds; desktops use the same.</summary>
    const float DoubleClickTime = 0.5f;

    /// <summary>The same for people who are slow at it. What they have opened must not close again, see <see cref="EventTrigger.Dismisses"/>.</summary>
    const float SlowDoubleClickTime = 0.9f;

    /// <summary>Who has pressed nothing for so many seconds has read what has appeared under his pointer meanwhile.</summary>
    const float ReadingTime = 1.5f;

    /// <summary>Nobody sees a button, aims at it and presses it within so many seconds of its appearance.</summary>
    const float ReactionTime = 0.4f;

    const PointerKind Drags = PointerKind.BeginDrag | PointerKind.Drag | PointerKind.EndDrag;

    SceneObject? hovered,
        pressed,
        clicked,
        dragged;

    /// <summary>What the last press could click, still known when a drag has taken the click away.</summary>
    SceneObject? met;
    Vector2 last,
        start,
        lastPixels,
        struckPlace;

    /// <summary>The stage's version when the pointer last looked for what is under it.</summary>
    int lookedAt = -1;

    /// <summary>When the last press came that counted, and the last one of all.</summary>
    float pressedAt = float.NegativeInfinity,
        struckAt = float.NegativeInfinity;

    /// <summary>Until then the screen showed an old picture.</summary>
    float unseenUntil = float.NegativeInfinity;
    bool held,
        dragging;

    /// <summary>The screen still shows an old picture, so that another click on the same place is meant for what stood there.</summary>
    public void ExpectRepeatClick() => pressedAt = unseenUntil = stage.Clock.Time;

    /// <summary>
    /// Whether a press is meant for something that the player no longer sees, or not for what he does not see yet. Such a press does not
    /// exist for the game: nothing moves, sounds or glows, so that whatever shows that it was pressed also does what it says.
    /// <para>
    /// The second half of a double click is meant for what the first half has met, not for what has come or gone since. Nor does it undo what
    /// the first half has done. The time for this is short, since people press on quickly, such as through several windows. It is too short
    /// for slow double clicks and for those who press again and again; that does no harm, except on a button that commits: pressed unread, it
    /// would cost them money or a match. There what has come under the pointer since counts only after a longer pause without any press. Who
    /// moves to the button and presses it has seen it, and need not wait.
    /// </para>
    /// </summary>
    public bool IsStray(SceneObject? hit, Vector2 at)
    {
        // A window that still slides in.
        if (Nearest(hit, PointerKind.Click) is { } found && !Listens(found.Transform))
            return true;
        var now = stage.Clock.Time;
        var target = Above(hit, PointerKind.Click);
        var button = target?.GetComponent<Button>();
        var longest = target?.GetComponent<EventTrigger>() is { Dismisses: true } ? SlowDoubleClickTime : DoubleClickTime;
        var isRepeat = now - pressedAt < longest && IsNear(at);
        if (button is not { Commits: true })
            return isRepeat && (target != met || button is { Toggles: true });
        // A question that takes the place of another one shows its buttons anew.
        var stoodThere = target == met && button.ShownAt < pressedAt;
        return isRepeat
            || now - MathF.Max(button.ShownAt, unseenUntil) < ReactionTime
            || !stoodThere && now - struckAt < ReadingTime && Above(world.HitTest(struckPlace), PointerKind.Click) == target;
    }

    public void Step()
    {
        var input = stage.Host.Input;
        var at = world.PointerPosition;
        var moved = at - last;
        var hit = lookedAt != stage.Version || input.Pointer != lastPixels || input.PrimaryDown || input.PrimaryUp ? Look(at) : null;
        if (input.PrimaryDown)
            Press(hit, at);
        else if (held && (moved != Vector2.Zero || dragging))
            Move(at, moved);
        if (input.PrimaryUp || held && !input.PrimaryHeld)
            Release(Canceled(input) ? null : hit ?? world.HitTest(at), at);
        if (input.Wheel != default && Above(world.HitTest(at), PointerKind.Scroll) is { } scrolled)
            Tell(scrolled, PointerKind.Scroll, at, moved, input.Wheel);
        last = at;
        lastPixels = input.Pointer;
        if (world.Focused.IsAlive())
            world.Focused!.TakeKeys(input);
    }

    /// <summary>The window lost focus with the button held, which must not count as a click.</summary>
    static bool Canceled(IInput input) => input.Touches.Count > 0 && input.Touches[0].Phase == TouchPhase.Canceled;

    SceneObject? Look(Vector2 at)
    {
        lookedAt = stage.Version;
        var hit = world.HitTest(at);
        var now = Above(hit, PointerKind.Enter | PointerKind.Exit);
        if (now == hovered)
            return hit;
        var left = hovered;
        hovered = now;
        if (left != null)
            Tell(left, PointerKind.Exit, at, Vector2.Zero);
        if (now != null)
            Tell(now, PointerKind.Enter, at, Vector2.Zero);
        return hit;
    }

    void Press(SceneObject? hit, Vector2 at)
    {
        var isStray = IsStray(hit, at);
        (struckAt, struckPlace) = (stage.Clock.Time, at);
        if (isStray)
        {
            stage.Host.Input.IgnorePress();
            return;
        }
        pressedAt = struckAt;
        held = true;
        dragging = false;
        start = last = at;
        pressed = Above(hit, PointerKind.Down | PointerKind.Up);
        clicked = met = Above(hit, PointerKind.Click);
        dragged = Above(hit, Drags);
        if (world.Focused is { } writer && (hit == null || !hit.IsWithin(writer.Object)))
            writer.EndEditing();
        // A press anywhere inside a scrolling list stops its movement.
        for (var t = hit.IsAlive() ? hit!.Transform : null; t != null; t = t.Parent)
            t.Object.GetComponent<ScrollView>()?.StopMovement();
        if (pressed != null)
            Tell(pressed, PointerKind.Down, at, Vector2.Zero);
    }

    void Move(Vector2 at, Vector2 moved)
    {
        if (dragged == null)
            return;
        if (!dragging)
        {
            if (IsNear(at))
                return;
            dragging = true;
            dragged = Along(dragged, at - start);
            if (clicked != dragged)
            {
                // The press was meant for the list, not for the button in it.
                if (pressed != null && pressed != dragged)
                {
                    Tell(pressed, PointerKind.Up, at, moved);
                    pressed = null;
                }
                clicked = null;
            }
            Tell(dragged, PointerKind.BeginDrag, at, at - start);
        }
        if (moved != Vector2.Zero)
            Tell(dragged, PointerKind.Drag, at, moved);
    }

    /// <summary>
    /// Finds the object that takes a drag: a list that scrolls along the other axis passes it to an ancestor, if there is one.
    /// </summary>
    static SceneObject Along(SceneObject first, Vector2 way)
    {
        for (SceneObject? at = first; at != null; at = at.Transform.Parent == null ? null : Above(at.Transform.Parent.Object, Drags))
        {
            var parts = at.Components;
            for (var i = 0; i < parts.Count; i++)
                if (parts[i] is Responder { Running: true } r && (r.Answers & Drags) != 0 && r.TakesDrag(way))
                    return at;
        }
        return first;
    }

    void Release(SceneObject? hit, Vector2 at)
    {
        held = false;
        if (!IsNear(at))
            pressedAt = float.NegativeInfinity; // a drag is no half of a double click
        var (up, click, drag) = (pressed, clicked, dragging ? dragged : null);
        pressed = null;
        clicked = null;
        dragged = null;
        dragging = false;
        if (up != null)
            Tell(up, PointerKind.Up, at, Vector2.Zero);
        if (click != null && (Above(hit, PointerKind.Click) == click || HasShrunkAway(click, at)))
        {
            (world.Clicked, world.ClickedAt) = (click, stage.Clock.Time);
            Tell(click, PointerKind.Click, at, Vector2.Zero);
        }
        if (drag != null)
            Tell(drag, PointerKind.EndDrag, at, Vector2.Zero);
    }

    /// <summary>Buttons shrink while they are pressed, so the edge of one may have left a pointer that has not moved.</summary>
    bool HasShrunkAway(SceneObject button, Vector2 at)
    {
        const float MostShrinking = 0.12f;
        return button.IsAlive()
            && IsNear(at)
            && Above(world.HitTest(Vector2.Lerp(at, button.Transform.Middle(), MostShrinking)), PointerKind.Click) == button;
    }

    /// <summary>Whether the pointer is still where it was pressed.</summary>
    bool IsNear(Vector2 at) => Vector2.Distance(at, start) < DragDistance;

    /// <summary>The nearest object, from the hit one upwards, that handles one of these event kinds.</summary>
    static SceneObject? Nearest(SceneObject? hit, PointerKind kinds)
    {
        if (!hit.IsAlive())
            return null;
        for (var t = hit!.Transform; t != null; t = t.Parent)
        {
            var parts = t.Object.Components;
            for (var i = 0; i < parts.Count; i++)
                if (parts[i] is Responder { Running: true } r && (r.Answers & kinds) != 0)
                    return t.Object;
        }
        return null;
    }

    /// <summary>The same, if it may be used now.</summary>
    static SceneObject? Above(SceneObject? hit, PointerKind kinds) =>
        Nearest(hit, kinds) is { } found && Listens(found.Transform) ? found : null;

    static bool Listens(Transform? at)
    {
        for (; at != null; at = at.Parent)
            if (at.Object.GetComponent<CanvasGroup>() is { Running: true, Interactable: false })
                return false;
        return true;
    }

    void Tell(SceneObject to, PointerKind kind, Vector2 at, Vector2 moved, Vector2 wheel = default)
    {
        if (!to.IsAlive())
            return;
        var e = new PointerEvent(kind, at, moved, stage.Host.Input.Pointer, wheel);
        var parts = to.Components;
        for (var i = 0; i < parts.Count; i++)
        {
            if (parts[i] is not Responder { Running: true } r || (r.Answers & kind) == 0)
                continue;
            try
            {
                r.Take(e);
            }
            catch (Exception x)
            {
                stage.Log.Error($"{r.GetType().Name}.{kind} on \"{to.Name}\": {x}");
            }
        }
    }
}
