using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>Plays a frame effect once on the flat table.</summary>
static class FlatEffect
{
    /// <summary>Nothing plays, and false is the answer, when the player has switched effects off.</summary>
    public static bool PlayOnce(string name, Transform parent, Vector3 place, float scale = 1, float delay = 0)
    {
        if (!App.LocalStorage.GetBool(LocalStorageKey.EffectEnable))
            return false;
        var made = GameUtils.GetEffect(name);
        made.Transform.SetParent(parent);
        (made.Transform.LocalPosition, made.Transform.LocalScale) = (place, new(scale, scale, 1));
        var frames = made.GetComponent<FrameAnimation>()!;
        frames.onCompleteEvent.AddListener(() => GameUtils.RecycleEffect(made));
        frames.Play(0, 1);
        if (delay <= 0)
            return true;
        made.SetActive(false);
        Stage
            .Current.Tweens.Sequence()
            .AppendInterval(delay)
            .AppendCallback(() =>
            {
                if (made.IsAlive())
                    made.SetActive(true);
            });
        return true;
    }
}
