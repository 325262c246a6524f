using System.Numerics;

namespace Lumora.Engine.World;

/// <summary>The models that are rendered together: those of the main scene, or those inside one widget.</summary>
public sealed class ModelGroup
{
    internal List<WorldModel> Models { get; } = [];
    internal WorldFrame Frame { get; } = new();

    /// <summary>The world-to-group matrix; a widget's models are positioned relative to the widget.</summary>
    internal Matrix4x4? FromWorld { get; set; }

    /// <summary>The view matrix of the camera that shows the player's own tiles.</summary>
    internal Matrix4x4 OwnView { get; set; } = Matrix4x4.Identity;

    /// <summary>A tile has moved, so one more frame is needed to draw it at rest.</summary>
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

    /// <summary>An object's group: that of its nearest <see cref="SolidView"/> ancestor, or else the main scene's.</summary>
    internal static ModelGroup Of(SceneObject o) => o.GetComponentInParents<SolidView>()?.Group ?? WorldList.Of(o.Stage).Group;
}
