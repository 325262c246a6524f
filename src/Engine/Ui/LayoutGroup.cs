using System.Numerics;
using Lumora.Engine.Art;

namespace Lumora.Engine.Ui;

/// <summary>Base class of components that position their children. Inactive and ignored children take no space.</summary>
public abstract class LayoutGroup : Component
{
    readonly List<Transform> members = [];
    Margins padding;
    float gap = 8;
    Align align = Align.Centre;
    Align pack = Align.Left;

    public Margins Padding
    {
        get => padding;
        set => Rearrange(ref padding, value);
    }

    public float Gap
    {
        get => gap;
        set => Rearrange(ref gap, value);
    }

    /// <summary>Alignment of the children on the cross axis; Left also means top.</summary>
    public Align Align
    {
        get => align;
        set => Rearrange(ref align, value);
    }

    /// <summary>Alignment of the children on the main axis when space is left over; Left also means top.</summary>
    public Align Pack
    {
        get => pack;
        set => Rearrange(ref pack, value);
    }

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

    protected void Rearrange<T>(ref T field, T value)
    {
        if (Change(ref field, value))
            Transform.MarkLayout();
    }

    /// <summary>Sets a child's size and its upper left corner, measured from the group's upper left corner.</summary>
    protected static void Put(Transform child, float x, float y, float width, float height)
    {
        var corner = new Vector2(0, 1);
        child.AnchorMin = corner;
        child.AnchorMax = corner;
        child.SizeDelta = new(width, height);
        child.AnchoredPosition = new(x + width * child.Pivot.X, -(y + height * (1 - child.Pivot.Y)));
    }

    protected static float Share(Align place) =>
        place switch
        {
            Align.Left => 0,
            Align.Centre => 0.5f,
            _ => 1,
        };

    /// <summary>The children that take space. A text that has no size yet gets a <see cref="Fit"/>, and so that of its words.</summary>
    List<Transform> Members()
    {
        members.Clear();
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var child = Transform.Child(i);
            if (!child.Object.ActiveSelf || child.Object.GetComponent<LayoutItem>() is { Ignore: true })
                continue;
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
