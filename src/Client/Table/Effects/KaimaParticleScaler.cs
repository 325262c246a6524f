namespace Lumora.Client.Table;

/// <summary>Gives the particle effects of a horse reveal a fixed small scale on screens that are narrower than the design.</summary>
[CalledByPatches]
public sealed class KaimaParticleScaler : Component
{
    const float NarrowScale = 0.006f;

    protected override void OnStart()
    {
        if (App.DeviceManager.GetMatchWidthOrHeight() != 0)
            return;
        foreach (var effect in Object.GetComponentsInChildren<IEffect>())
            effect.Transform.LocalScale = new(NarrowScale);
    }
}
