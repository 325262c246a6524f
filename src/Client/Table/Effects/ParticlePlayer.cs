namespace Lumora.Client.Table;

/// <summary>Plays a list of particle effects in an endless cycle; each needs a <see cref="ParticleStop"/>.</summary>
[CalledByPatches]
public sealed class ParticlePlayer : EffectCycle
{
    public SceneObject?[] Particles = [];

    protected override SceneObject?[] Entries => Particles;
}
