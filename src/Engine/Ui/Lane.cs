/*
 * Lines children up along the axis a subclass chooses, indexing vectors with Axis for the running
 * direction and 1 - Axis for the other. ContentSize adds up what the children need; Arrange shares
 * out the room there is, first totalling fixed sizes and Grow weights, then placing each child.
 */
using System.Numerics;

namespace Lumora.Engine.Ui;

/// <summary>Base class of <see cref="Row"/> and <see cref="Column"/>: lays the children out along one axis.</summary>
public abstract class Lane : LayoutGroup
{
    bool stretch;

    /// <summary>Stretches the children to fill the cross axis.</summary>
    public bool Stretch
    {
        get => stretch;
        set => Rearrange(ref stretch, value);
    }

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
        if (members.Count > 0)
            along -= Gap;
        var size = Axis == 0 ? new Vector2(along, across) : new(across, along);
        return size + new Vector2(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom);
    }

    internal override void Arrange(IReadOnlyList<Transform> members)
    {
        var own = Transform.Size;
        var start = new Vector2(Padding.Left, Padding.Top);
        var room = own - start - new Vector2(Padding.Right, Padding.Bottom);
        // Starts one gap below zero because the loop adds a gap for each child, though gaps only
        // stand between them.
        float taken = -Gap,
            weights = 0;
        foreach (var child in members)
        {
            var grow = child.Object.GetComponent<LayoutItem>()?.Grow ?? 0;
            weights += grow;
            taken += Gap + (grow > 0 ? 0 : child.Size[Axis]);
        }
        var free = room[Axis] - taken;
        // Growing children use up the free room, so Pack counts only when there are none.
        var at = start[Axis] + (weights > 0 ? 0 : free * Share(Pack));
        foreach (var child in members)
        {
            var size = child.Size;
            var grow = child.Object.GetComponent<LayoutItem>()?.Grow ?? 0;
            // With 300 of room, gaps of 8, one fixed child of 104 and weights 1 and 2, 180 is free
            // and splits into 60 and 120. If the fixed children overfill the room, growing ones
            // shrink to 0.
            if (grow > 0)
                size[Axis] = MathF.Max(0, free * grow / weights);
            if (stretch)
                size[1 - Axis] = room[1 - Axis];
            var across = start[1 - Axis] + (room[1 - Axis] - size[1 - Axis]) * Share(Align);
            // Hold expects width before height, so the grown and stretched sides swap with the
            // axis; held sides are left alone when Fit measures.
            if (child.Object.GetComponent<Fit>() is { } fit)
                fit.Hold(Axis == 0 ? grow > 0 : stretch, Axis == 0 ? stretch : grow > 0);
            if (Axis == 0)
                Put(child, at, across, size.X, size.Y);
            else
                Put(child, across, at, size.X, size.Y);
            at += size[Axis] + Gap;
        }
    }
}
