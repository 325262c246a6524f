using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>Scales one object by the factor by which another has been scaled since the start.</summary>
public sealed class FollowScale : Component
{
    /// <summary>The object that is scaled.</summary>
    public SceneObject fromObj = null!;

    /// <summary>The object that is followed; no axis of its starting scale may be zero.</summary>
    public SceneObject toObj = null!;

    Vector3 fromScale,
        toScale;

    protected override void OnStart() => (fromScale, toScale) = (fromObj.Transform.LocalScale, toObj.Transform.LocalScale);

    protected override void OnFrame() => fromObj.Transform.LocalScale = fromScale * toObj.Transform.LocalScale / toScale;
}
