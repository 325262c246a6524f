namespace Lumora.Client.Table;

/// <summary>Plays a list of particle effects and skeletal animations in an endless cycle.</summary>
[CalledByPatches]
public sealed class EffectListPlayer : EffectCycle
{
    public SceneObject?[] Effects = [];

    protected override SceneObject?[] Entries => Effects;

    protected override void PlayEntry(SceneObject entry, Action ended)
    {
        // As a loop, because a single play would destroy the entry.
        if (entry.GetComponent<BaseSpine>() is { } spine && entry.GetComponent<Figure>() != null)
            spine.PlaySpine(complete: _ => ended(), loop: true);
        else
            base.PlayEntry(entry, ended);
    }
}
