/*
 * Collects the object's effects once at start, then polls them on a countdown instead of in every
 * frame.
 */
namespace Lumora.Client.Table;

/// <summary>Destroys its object once all particle effects in it have ended.</summary>
[CalledByPatches]
public sealed class ParticleAutoDestruction : Component
{
    const float CheckInterval = 0.1f;

    List<IEffect> particleSystems = [];
    float time = CheckInterval;

    protected override void OnStart() => particleSystems = Object.GetComponentsInChildren<IEffect>();

    protected override void OnFrame()
    {
        time -= Stage.Clock.DeltaTime;
        if (time > 0)
            return;
        time = CheckInterval;
        // True for an empty list too, so an object without effects goes at the first check, after
        // about 0.1 seconds.
        if (particleSystems.TrueForAll(effect => effect.Over))
            Object.Destroy();
    }
}
