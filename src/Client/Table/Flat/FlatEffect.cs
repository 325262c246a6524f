using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>Plays a frame effect once on the flat table.</summary>
static class FlatEffect
{
    /// <summary>The effect destroys itself at its end. There is none when the player has switched effects off.</summary>
    public static FrameAnimation? PlayOnce(string name, Transform parent, Vector3 place, float scale = 1)
    {
        if (!App.LocalStorage.GetBool(LocalStorageKey.EffectEnable))
            return null;
        var made = GameUtils.GetEffect(name);
        made.Transform.SetParent(parent);
        (made.Transform.LocalPosition, made.Transform.LocalScale) = (place, new(scale, scale, 1));
        var frames = made.GetComponent<FrameAnimation>()!;
        frames.onCompleteEvent.AddListener(() => GameUtils.RecycleEffect(made));
        frames.Play(0, 1);
        return frames;
    }
}
