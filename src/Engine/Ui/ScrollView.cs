using System.Numerics;

namespace Lumora.Engine.Ui;

/// <summary>
/// A viewport onto larger content, scrolled by dragging or with the mouse wheel.
/// Supports inertia and elastic overscroll.
/// </summary>
public class ScrollView : Responder
{
    /// <summary>The fraction of the speed that is left after a second.</summary>
    const float Slowing = 0.135f;

    /// <summary>The seconds in which content that was pulled past its end springs back most of the way.</summary>
    const float SpringTime = 0.1f;

    /// <summary>The part of a drag that content past its end follows at first; it follows less and less.</summary>
    const float Give = 0.55f;

    /// <summary>How far one step of the wheel scrolls, and how far it may scroll past the end.</summary>
    const float WheelStep = 60,
        WheelOver = 20;

    /// <summary>How quickly the content follows the wheel, and its measured speed the pointer; higher is quicker.</summary>
    const float WheelPace = 18,
        DragPace = 10;

    /// <summary>Content this near to its place, or slower than this in units per second, has arrived.</summary>
    const float NearEnough = 0.5f,
        SlowestSpeed = 8;

    bool horizontal,
        vertical = true;
    bool dragging,
        wheeling,
        ownsContent,
        settled;
    Vector2 speed,
        grip,
        gripPlace,
        last,
        wheelGoal;
    Transform? content;

    /// <summary>Raised on scrolling with the position, 0 to 1 from the left and from the bottom.</summary>
    public UiEvent<Vector2> OnMoved { get; } = new();

    public bool Horizontal
    {
        get => horizontal;
        set
        {
            horizontal = value;
            AnchorContent();
        }
    }
    public bool Vertical
    {
        get => vertical;
        set
        {
            vertical = value;
            AnchorContent();
        }
    }

    /// <summary>May be pulled past its ends, and springs back.</summary>
    public bool Elastic { get; set; } = true;

    /// <summary>The scrolled object: the child named "Content", else the only child, else a new one as wide as the view.</summary>
    public Transform Content
    {
        get
        {
            if (content != null)
                return content;
            content = Transform.Find("Content") ?? (Transform.ChildCount == 1 ? Transform.Child(0) : null);
            ownsContent = content == null;
            content ??= new SceneObject("Content", Transform).Transform;
            AnchorContent();
            return content;
        }
        set => content = value;
    }

    /// <summary>The scroll position, 0 to 1 from the left and from the bottom.</summary>
    public Vector2 Part
    {
        get
        {
            var (view, box) = (View(), Box());
            var room = box.Max - box.Min - (view.Max - view.Min);
            return new(room.X <= 0 ? 0 : (view.Min.X - box.Min.X) / room.X, room.Y <= 0 ? 1 : (view.Min.Y - box.Min.Y) / room.Y);
        }
        set
        {
            StopMovement();
            var (view, box) = (View(), Box());
            var room = Vector2.Max(Vector2.Zero, box.Max - box.Min - (view.Max - view.Min));
            Move(view.Min - value * room - box.Min);
            Tell();
        }
    }

    public void StopMovement()
    {
        speed = Vector2.Zero;
        wheeling = false;
    }

    public void ScrollToTop() => Part = new(Part.X, 1);

    public void ScrollToBottom() => Part = new(Part.X, 0);

    protected override void OnCreate()
    {
        if (Object.GetComponent<Mask>() == null)
            Object.AddComponent<Mask>();
    }

    protected override void OnEnable()
    {
        last = Content.AnchoredPosition;
        settled = false;
        dragging = false;
    }

    protected internal override bool TakesDrag(Vector2 way) => MathF.Abs(way.X) > MathF.Abs(way.Y) ? horizontal : vertical;

    protected override void BeginDrag(PointerEvent e)
    {
        StopMovement();
        dragging = true;
        grip = Transform.ToFlat(e.Position);
        gripPlace = Content.AnchoredPosition;
    }

    protected override void Drag(PointerEvent e)
    {
        var way = Along(Transform.ToFlat(e.Position) - grip);
        Content.AnchoredPosition = gripPlace + way;
        var over = Over();
        if (over != Vector2.Zero)
        {
            var size = Transform.Size;
            // Overscroll resistance grows with the distance.
            Content.AnchoredPosition -= Elastic ? over - new Vector2(Rubber(over.X, size.X), Rubber(over.Y, size.Y)) : over;
        }
    }

    protected override void EndDrag(PointerEvent e) => dragging = false;

    protected override void Scroll(PointerEvent e)
    {
        // A plain wheel, which only turns up and down, also scrolls what lies sideways.
        var way = Along(WheelStep * (vertical ? new(e.Wheel.X, -e.Wheel.Y) : new Vector2(e.Wheel.X + e.Wheel.Y, 0)));
        if (!wheeling)
            wheelGoal = Content.AnchoredPosition;
        speed = Vector2.Zero;
        wheelGoal += way;
        wheeling = true;
        var now = Content.AnchoredPosition;
        Content.AnchoredPosition = wheelGoal;
        // The wheel may overscroll a little, which is what makes a list request its next page.
        var over = Over();
        wheelGoal -= over - (Elastic ? Vector2.Clamp(over, new(-WheelOver), new(WheelOver)) : Vector2.Zero);
        Content.AnchoredPosition = now;
    }

    protected override void OnLateFrame()
    {
        var seconds = Stage.Clock.DeltaTime;
        if (seconds <= 0)
            return;
        var c = Content;
        if (!settled)
        {
            // Correct an out-of-range start position at once rather than with a visible animation.
            settled = true;
            Transform.LayoutNow();
            c.AnchoredPosition -= Over();
        }
        if (dragging)
        {
            var now = (c.AnchoredPosition - last) / seconds;
            speed = Vector2.Lerp(speed, now, MathF.Min(1, seconds * DragPace)); // the content goes on moving when it is let go
        }
        else if (wheeling)
        {
            c.AnchoredPosition = Vector2.Lerp(c.AnchoredPosition, wheelGoal, 1 - MathF.Exp(-seconds * WheelPace));
            if (Vector2.Distance(c.AnchoredPosition, wheelGoal) < NearEnough)
            {
                c.AnchoredPosition = wheelGoal;
                wheeling = false;
            }
        }
        else
        {
            var over = Over();
            if (over != Vector2.Zero)
            {
                speed = Vector2.Zero;
                c.AnchoredPosition -= over.Length() < NearEnough || !Elastic ? over : over * (1 - MathF.Exp(-seconds / SpringTime));
            }
            else if (speed != Vector2.Zero)
            {
                speed *= MathF.Pow(Slowing, seconds);
                if (speed.Length() < SlowestSpeed)
                    speed = Vector2.Zero;
                c.AnchoredPosition += speed * seconds;
            }
        }
        if (c.AnchoredPosition != last)
            Tell();
    }

    /// <summary>Anchors content that still has the default anchors at the top or left edge, so that it grows away from that edge.</summary>
    void AnchorContent()
    {
        if (content is not { } c)
            return;
        var middle = new Vector2(0.5f);
        var first = new Vector2(horizontal ? 0 : 0.5f, vertical ? 1 : 0.5f);
        if (ownsContent)
        {
            (c.AnchorMin, c.AnchorMax) = (new(0, vertical ? 1 : 0), new(horizontal ? 0 : 1, 1));
            c.Pivot = first;
        }
        else if (c.AnchorMin == middle && c.AnchorMax == middle && c.Pivot == middle && c.AnchoredPosition == Vector2.Zero)
            c.AnchorMin = c.AnchorMax = c.Pivot = first;
    }

    void Tell()
    {
        last = Content.AnchoredPosition;
        OnMoved.Invoke(Part);
    }

    void Move(Vector2 way) => Content.AnchoredPosition += Along(way);

    Vector2 Along(Vector2 way) => new(horizontal ? way.X : 0, vertical ? way.Y : 0);

    static float Rubber(float over, float size) => size <= 0 ? 0 : MathF.Sign(over) * (1 - 1 / (MathF.Abs(over) * Give / size + 1)) * size;

    (Vector2 Min, Vector2 Max) View() => (Transform.Corner, Transform.Corner + Transform.Size);

    /// <summary>The content's rectangle in the view's space.</summary>
    (Vector2 Min, Vector2 Max) Box()
    {
        var c = Content;
        var scale = new Vector2(c.LocalScale.X, c.LocalScale.Y);
        var place = new Vector2(c.LocalPosition.X, c.LocalPosition.Y);
        return (place + c.Corner * scale, place + (c.Corner + c.Size) * scale);
    }

    /// <summary>The overscroll distance. Content smaller than the view rests at the top left.</summary>
    Vector2 Over()
    {
        var (view, box) = (View(), Box());
        var over = Vector2.Zero;
        if (horizontal)
        {
            if (box.Min.X > view.Min.X || box.Max.X - box.Min.X <= view.Max.X - view.Min.X)
                over.X = box.Min.X - view.Min.X;
            else if (box.Max.X < view.Max.X)
                over.X = box.Max.X - view.Max.X;
        }
        if (vertical)
        {
            if (box.Max.Y < view.Max.Y || box.Max.Y - box.Min.Y <= view.Max.Y - view.Min.Y)
                over.Y = box.Max.Y - view.Max.Y;
            else if (box.Min.Y > view.Min.Y)
                over.Y = box.Min.Y - view.Min.Y;
        }
        return over;
    }
}
