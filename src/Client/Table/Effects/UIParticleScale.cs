using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>Forces a fixed scale and rotation on the particle effects below it whenever the screen is pressed.</summary>
[CalledByPatches]
public sealed class UIParticleScale : Component
{
    public float psScaleFloat = 0.1f;
    public Vector3 psRotationFloat;

    protected override void OnFrame()
    {
        if (!Stage.Host.Input.PrimaryDown)
            return;
        foreach (var effect in Object.GetComponentsInChildren<IEffect>())
            (effect.Transform.LocalScale, effect.Transform.LocalRotation) = (new(psScaleFloat), psRotationFloat);
    }
}
