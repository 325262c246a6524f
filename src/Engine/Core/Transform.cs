using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Engine;

/// <summary>
/// Position, rotation, scale and parent of an object, for both 2D and 3D. Left-handed, y up, +z away from the viewer.
/// A UI object is anchored to its parent's rectangle; a 3D object has no size, and its anchored
/// position is simply its position.
/// </summary>
public sealed class Transform
{
    static readonly Vector2 Middle = new(0.5f, 0.5f);
    readonly List<Transform> children = [];
    Vector2 anchorMin = Middle,
        anchorMax = Middle,
        pivot = Middle,
        anchored,
        sizeDelta;
    Vector3 rotation,
        scale = Vector3.One;
    float z;
    bool stale = true;
    Vector2 size,
        anchorPoint;
    Matrix4x4 world;

    internal Transform(SceneObject owner) => Object = owner;

    public SceneObject Object { get; }
    public Transform? Parent { get; private set; }
    public int ChildCount => children.Count;

    public Transform Child(int index) => children[index];

    // ---- rectangle ----

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Resize(ref anchorMin, value);
    }
    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Resize(ref anchorMax, value);
    }
    public Vector2 Pivot
    {
        get => pivot;
        set => Set(ref pivot, value);
    }

    /// <summary>Offset of the pivot from the anchor point.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchored;
        set => Set(ref anchored, value);
    }

    /// <summary>Size minus the distance between the anchors; equals the size when both anchors coincide.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set => Resize(ref sizeDelta, value);
    }

    public Vector2 Size
    {
        get
        {
            Refresh();
            return size;
        }
    }
    public float Width
    {
        get => Size.X;
        set => SizeDelta = SizeDelta with { X = sizeDelta.X + value - Size.X };
    }
    public float Height
    {
        get => Size.Y;
        set => SizeDelta = SizeDelta with { Y = sizeDelta.Y + value - Size.Y };
    }

    /// <summary>The lower left corner in the object's own space, whose origin is the pivot.</summary>
    public Vector2 Corner => -pivot * Size;

    /// <summary>Stretches over the parent's rectangle, inset by the given margins.</summary>
    public void Fill(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SizeDelta = new(-left - right, -bottom - top);
        AnchoredPosition = new(left * (1 - pivot.X) - right * pivot.X, bottom * (1 - pivot.Y) - top * pivot.Y);
    }

    // ---- position, rotation and scale ----

    public Vector3 LocalPosition
    {
        get
        {
            Refresh();
            return new(anchorPoint + anchored, z);
        }
        set
        {
            Refresh();
            AnchoredPosition = new Vector2(value.X, value.Y) - anchorPoint;
            Set(ref z, value.Z);
        }
    }

    /// <summary>Euler angles in degrees, as they were set; applied in the order z, x, y.</summary>
    public Vector3 LocalRotation
    {
        get => rotation;
        set => Set(ref rotation, value);
    }

    public Vector3 LocalScale
    {
        get => scale;
        set => Set(ref scale, value);
    }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = Parent?.ToLocal(value) ?? value;
    }

    /// <summary>Local-to-world matrix, for row vectors.</summary>
    public Matrix4x4 World
    {
        get
        {
            Refresh();
            return world;
        }
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, World);

    public Vector3 ToLocal(Vector3 point) => Matrix4x4.Invert(World, out var back) ? Vector3.Transform(point, back) : Vector3.Zero;

    public Vector3 DirectionToWorld(Vector3 local) => Vector3.TransformNormal(local, World);

    // ---- hierarchy ----

    public void SetParent(Transform? parent, bool keepWorld = false)
    {
        if (Object.Refuse(nameof(SetParent)) || Parent == parent)
            return;
        for (var at = parent; at != null; at = at.Parent)
            if (at == this)
                throw new InvalidOperationException($"\"{Object.Name}\" cannot hang below itself");
        var kept = keepWorld ? World : default;
        var wasRoot = Parent == null;
        Parent?.children.Remove(this);
        Parent?.MarkLayout();
        Parent = parent;
        parent?.children.Add(this);
        if (wasRoot || parent == null)
            Object.Stage.Rooted(Object, parent == null);
        MarkLayout();
        parent?.MarkLayout();
        if (keepWorld)
            Adopt(kept);
        Object.RefreshActivity();
    }

    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent == null)
                return;
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Parent.MarkLayout();
        }
    }

    public void SetAsLast() => SiblingIndex = int.MaxValue;

    public void SetAsFirst() => SiblingIndex = 0;

    /// <summary>A child by name, or a descendant by a path such as "Group/Title"; inactive ones too.</summary>
    public Transform? Find(string path)
    {
        var at = this;
        foreach (var step in path.AsSpan().Split('/'))
        {
            at = at.ChildNamed(path.AsSpan()[step]);
            if (at == null)
                return null;
        }
        return at;
    }

    Transform? ChildNamed(ReadOnlySpan<char> name)
    {
        foreach (var child in children)
            if (name.SequenceEqual(child.Object.Name))
                return child;
        return null;
    }

    public string Path => Parent == null ? Object.Name : $"{Parent.Path}/{Object.Name}";

    /// <summary>Layout dirty flag, also set on all ancestors: the layout pass visits only marked branches.</summary>
    internal bool LayoutMarked { get; set; }

    /// <summary>True when a component here, such as a row, depends on the sizes of this object and its children.</summary>
    internal bool Arranges { get; set; }

    /// <summary>Reports that the content changed and may need a different size.</summary>
    internal void ContentChanged()
    {
        if (Arranges || Parent is { Arranges: true })
            MarkLayout();
        else
            Object.Stage.MarkChanged();
    }

    /// <summary>Requests a new layout of this object and of the group that contains it.</summary>
    public void MarkLayout()
    {
        MarkStale();
        for (var at = this; at != null && !at.LayoutMarked; at = at.Parent)
            at.LayoutMarked = true;
        Object.Stage.MarkChanged();
    }

    internal void Detach()
    {
        Parent?.children.Remove(this);
        Parent?.MarkLayout();
        Parent = null;
    }

    void Resize(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        Set(ref field, value);
        Resized();
    }

    void Resized()
    {
        if (Arranges || Parent is { Arranges: true })
            MarkLayout();
        foreach (var child in children)
            if (child.anchorMin != child.anchorMax)
                child.Resized();
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkStale();
        Object.Stage.MarkChanged();
    }

    void MarkStale()
    {
        if (stale)
            return;
        stale = true;
        foreach (var child in children)
            child.MarkStale();
    }

    void Refresh()
    {
        if (!stale)
            return;
        var parentSize = Parent?.Size ?? Vector2.Zero;
        size = (anchorMax - anchorMin) * parentSize + sizeDelta;
        anchorPoint = (anchorMin + (anchorMax - anchorMin) * pivot - (Parent?.pivot ?? Middle)) * parentSize;
        var local = Matrix4x4.CreateScale(scale);
        if (rotation != Vector3.Zero)
            local *= Space.Turn(rotation);
        local.Translation = new(anchorPoint + anchored, z);
        world = Parent == null ? local : local * Parent.World;
        stale = false;
    }

    /// <summary>Moves, turns and scales the object so that this becomes its world matrix.</summary>
    void Adopt(Matrix4x4 kept)
    {
        var local = kept;
        if (Parent != null && Matrix4x4.Invert(Parent.World, out var back))
            local = kept * back;
        if (!Matrix4x4.Decompose(local, out var newScale, out var turn, out var position))
            return;
        LocalScale = newScale;
        LocalRotation = Space.Angles(Matrix4x4.CreateFromQuaternion(turn));
        LocalPosition = position;
    }
}
