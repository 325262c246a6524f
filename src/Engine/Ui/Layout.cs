using System.Numerics;
using Lumora.Engine.Art;

namespace Lumora.Engine.Ui;

/// <summary>Puts its children in order. What is hidden, or stands outside by its <see cref="LayoutItem"/>, takes no room.</summary>
public abstract class LayoutGroup : Component
{
    readonly List<Transform> members = [];
    Margins padding;
    float gap = 8;
    Align align = Align.Centre;
    Align pack = Align.Left;

    public Margins Padding { get => padding; set => Change(ref padding, value); }

    public float Gap { get => gap; set => Change(ref gap, value); }

    /// <summary>Where children stand across the direction of the group; Left is also the top.</summary>
    public Align Align { get => align; set => Change(ref align, value); }

    /// <summary>Where the children stand along the group when there is room left; Left is also the top.</summary>
    public Align Pack { get => pack; set => Change(ref pack, value); }

    /// <summary>Size that the children with gaps and padding need.</summary>
    internal abstract Vector2 ContentSize(IReadOnlyList<Transform> members);

    internal abstract void Arrange(IReadOnlyList<Transform> members);

    internal Vector2 ContentSize() => ContentSize(Members());

    internal void Arrange() => Arrange(Members());

    protected override void OnEnable()
    {
        Transform.Arranges = true;
        Transform.MarkLayout();
    }

    protected override void OnDisable() => Transform.Arranges = Object.GetComponent<Fit>() is { Enabled: true };

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Transform.MarkLayout();
    }

    /// <summary>Stands a child with its upper left corner at a place measured from the group's upper left corner.</summary>
    protected static void Put(Transform child, float x, float y, float width, float height)
    {
        var corner = new Vector2(0, 1);
        child.AnchorMin = corner;
        child.AnchorMax = corner;
        child.SizeDelta = new(width, height);
        child.AnchoredPosition = new(x + width * child.Pivot.X, -(y + height * (1 - child.Pivot.Y)));
    }

    protected static float Share(Align place) => place switch { Align.Left => 0, Align.Centre => 0.5f, _ => 1 };

    List<Transform> Members()
    {
        members.Clear();
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var child = Transform.Child(i);
            if (!child.Object.ActiveSelf || child.Object.GetComponent<LayoutItem>() is { Ignore: true }) continue;
            if (child.Size is { X: 0 } or { Y: 0 } && child.Object.GetComponent<Text>() != null && child.Object.GetComponent<Fit>() == null)
            {
                var fit = child.Object.AddComponent<Fit>();
                (fit.Width, fit.Height) = (child.Size.X == 0, child.Size.Y == 0);
                fit.Apply();
            }
            members.Add(child);
        }
        return members;
    }
}

/// <summary>How one child behaves in its group.</summary>
public sealed class LayoutItem : Component
{
    float grow;
    bool ignore;

    /// <summary>Share of the room that is left over, beside those of its neighbours; 0 keeps its own size.</summary>
    public float Grow { get => grow; set { grow = value; Transform.MarkLayout(); } }

    /// <summary>The group leaves it where it is.</summary>
    public bool Ignore { get => ignore; set { ignore = value; Transform.MarkLayout(); } }
}

/// <summary>One after the other, left to right or top to bottom.</summary>
public abstract class Lane : LayoutGroup
{
    bool stretch;

    /// <summary>Children take the whole breadth of the group.</summary>
    public bool Stretch { get => stretch; set => Change(ref stretch, value); }

    /// <summary>0 when the group runs along x, 1 along y.</summary>
    private protected abstract int Axis { get; }

    internal override Vector2 ContentSize(IReadOnlyList<Transform> members)
    {
        var (along, across) = (0f, 0f);
        foreach (var child in members)
        {
            along += child.Size[Axis] + Gap;
            across = MathF.Max(across, child.Size[1 - Axis]);
        }
        if (members.Count > 0) along -= Gap;
        var size = Axis == 0 ? new Vector2(along, across) : new(across, along);
        return size + new Vector2(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom);
    }

    internal override void Arrange(IReadOnlyList<Transform> members)
    {
        var own = Transform.Size;
        var start = new Vector2(Padding.Left, Padding.Top);
        var room = own - start - new Vector2(Padding.Right, Padding.Bottom);
        float taken = -Gap, weights = 0;
        foreach (var child in members)
        {
            var grow = child.Object.GetComponent<LayoutItem>()?.Grow ?? 0;
            weights += grow;
            taken += Gap + (grow > 0 ? 0 : child.Size[Axis]);
        }
        var free = room[Axis] - taken;
        var at = start[Axis] + (weights > 0 ? 0 : free * Share(Pack));
        foreach (var child in members)
        {
            var size = child.Size;
            var grow = child.Object.GetComponent<LayoutItem>()?.Grow ?? 0;
            if (grow > 0) size[Axis] = MathF.Max(0, free * grow / weights);
            if (stretch) size[1 - Axis] = room[1 - Axis];
            var across = start[1 - Axis] + (room[1 - Axis] - size[1 - Axis]) * Share(Align);
            if (child.Object.GetComponent<Fit>() is { } fit) fit.Hold(Axis == 0 ? grow > 0 : stretch, Axis == 0 ? stretch : grow > 0);
            if (Axis == 0) Put(child, at, across, size.X, size.Y);
            else Put(child, across, at, size.X, size.Y);
            at += size[Axis] + Gap;
        }
    }
}

/// <summary>Children side by side.</summary>
public sealed class Row : Lane
{
    private protected override int Axis => 0;
}

/// <summary>Children one below the other.</summary>
public sealed class Column : Lane
{
    private protected override int Axis => 1;
}

/// <summary>Cells of one size, row after row.</summary>
public sealed class Grid : LayoutGroup
{
    int columns;
    float cellWidth, cellHeight, gapY = -1;

    /// <summary>Cells in a row; 0 for as many as find room.</summary>
    public int Columns { get => columns; set => Change(ref columns, value); }

    /// <summary>0 takes the size of the largest child.</summary>
    public float CellWidth { get => cellWidth; set => Change(ref cellWidth, value); }
    public float CellHeight { get => cellHeight; set => Change(ref cellHeight, value); }

    /// <summary>Gap between rows; below 0 the same as between columns.</summary>
    public float GapY { get => gapY; set => Change(ref gapY, value); }

    internal override Vector2 ContentSize(IReadOnlyList<Transform> members)
    {
        var cell = Cell(members);
        var across = Across(members, cell);
        var rows = (members.Count + across - 1) / across;
        return new(Padding.Left + Padding.Right + Length(Math.Min(across, Math.Max(1, members.Count)), cell.X, Gap), Padding.Top + Padding.Bottom + Length(rows, cell.Y, Down));
    }

    internal override void Arrange(IReadOnlyList<Transform> members)
    {
        var cell = Cell(members);
        var across = Across(members, cell);
        var rows = (members.Count + across - 1) / across;
        var free = Transform.Size - new Vector2(Padding.Left + Padding.Right + Length(across, cell.X, Gap), Padding.Top + Padding.Bottom + Length(rows, cell.Y, Down));
        var start = new Vector2(Padding.Left + free.X * Share(Align), Padding.Top + free.Y * Share(Pack));
        for (var i = 0; i < members.Count; i++)
        {
            var size = new Vector2(cellWidth > 0 ? cellWidth : members[i].Size.X, cellHeight > 0 ? cellHeight : members[i].Size.Y);
            members[i].Object.GetComponent<Fit>()?.Hold(cellWidth > 0, cellHeight > 0);
            var place = start + new Vector2(i % across * (cell.X + Gap), i / across * (cell.Y + Down)) + (cell - size) / 2;
            Put(members[i], place.X, place.Y, size.X, size.Y);
        }
    }

    float Down => gapY < 0 ? Gap : gapY;

    static float Length(int count, float cell, float gap) => count <= 0 ? 0 : count * (cell + gap) - gap;

    Vector2 Cell(IReadOnlyList<Transform> members)
    {
        var cell = new Vector2(cellWidth, cellHeight);
        foreach (var child in members)
        {
            if (cellWidth <= 0) cell.X = MathF.Max(cell.X, child.Size.X);
            if (cellHeight <= 0) cell.Y = MathF.Max(cell.Y, child.Size.Y);
        }
        return cell;
    }

    int Across(IReadOnlyList<Transform> members, Vector2 cell)
    {
        if (columns > 0) return columns;
        var room = Transform.Size.X - Padding.Left - Padding.Right;
        return room <= 0 || cell.X <= 0 ? Math.Max(1, members.Count) : Math.Max(1, (int)((room + Gap + 0.01f) / (cell.X + Gap)));
    }
}

/// <summary>Gives its object the size of its words or of the group in it.</summary>
public sealed class Fit : Component
{
    bool width = true, height = true;
    bool heldWidth, heldHeight;
    float maxWidth;

    public bool Width { get => width; set { width = value; Transform.MarkLayout(); } }

    public bool Height { get => height; set { height = value; Transform.MarkLayout(); } }

    /// <summary>Words break their lines at this width; 0 for no bound.</summary>
    public float MaxWidth { get => maxWidth; set { maxWidth = value; Transform.MarkLayout(); } }

    /// <summary>Measures within the call, so that the new size can be read at once.</summary>
    public void Apply()
    {
        var t = Transform;
        var wanted = Object.GetComponent<LayoutGroup>() is { Enabled: true } group ? group.ContentSize()
            : Object.GetComponent<Text>() is { } text ? text.Measure(!width || heldWidth ? t.Size.X : maxWidth > 0 ? maxWidth : float.MaxValue)
            : Object.GetComponent<Graphic>()?.NaturalSize ?? t.Size;
        if (width && !heldWidth) t.Width = wanted.X;
        if (height && !heldHeight) t.Height = wanted.Y;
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

/// <summary>Measures and places what was marked, from the leaves up, until nothing changes.</summary>
public static class Layouts
{
    /// <summary>Puts this tree in order within the call, so that sizes and places can be read at once.</summary>
    public static void LayoutNow(this Transform t)
    {
        // A group that gives a text its width learns its height in the next round.
        for (var round = 0; t.LayoutMarked && round < 8; round++) Settle(t);
    }

    static void Settle(Transform t)
    {
        t.LayoutMarked = false;
        for (var i = 0; i < t.ChildCount; i++)
            if (t.Child(i).LayoutMarked) Settle(t.Child(i));
        var o = t.Object;
        if (o.Destroyed) return;
        if (o.GetComponent<Fit>() is { Enabled: true } fit) fit.Apply();
        if (o.GetComponent<LayoutGroup>() is { Enabled: true } group) group.Arrange();
    }
}
