using System.Numerics;

namespace Lumora.Engine.World;

/// <summary>Models that are seen in one picture: those of the whole world, or those in a widget.</summary>
public sealed class ModelGroup
{
    internal List<WorldModel> Models { get; } = [];
    internal WorldFrame Frame { get; } = new();

    /// <summary>From the world into the group's own space; a widget's models count from the widget.</summary>
    internal Matrix4x4? FromWorld { get; set; }

    /// <summary>From the group's space into that of the camera which sees the player's own tiles.</summary>
    internal Matrix4x4 OwnView { get; set; } = Matrix4x4.Identity;

    /// <summary>A tile that moves needs one more frame to come to rest.</summary>
    internal bool Unsettled { get; set; }

    internal Matrix4x4 Place(Transform of) => FromWorld is { } from ? of.World * from : of.World;

    internal void Gather(Func<int, bool>? showsLayer)
    {
        Unsettled = false;
        Frame.Clear();
        foreach (WorldModel model in Models)
            if (showsLayer == null || showsLayer(model.Object.Layer))
                model.Gather(this, Frame);
    }

    /// <summary>Of all groups the one an object belongs to: that of the nearest widget above it, or the world's.</summary>
    internal static ModelGroup Of(SceneObject o) => o.GetComponentInParents<SolidView>()?.Group ?? WorldList.Of(o.Stage).Group;
}
