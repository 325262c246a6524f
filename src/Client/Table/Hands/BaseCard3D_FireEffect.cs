using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>The flames on a tile of the local hand while its player plays with an open hand. No two tiles burn alike.</summary>
public sealed class BaseCard3D_FireEffect : Component
{
    /// <summary>One of three kinds of flame, kept for the life of the tile object.</summary>
    readonly float speed = Stage.Current.Random.NextSingle() switch
    {
        > 0.7f => 1.15f,
        > 0.3f => 1,
        _ => 0.85f,
    };
    EffectModel? fireEffect;

    public void ShowFire()
    {
        if (fireEffect != null)
            return;
        var random = Stage.Current.Random;
        fireEffect = new SceneObject("fire", Transform).AddComponent<EffectModel>();
        fireEffect.Object.Layer = Object.Layer;
        fireEffect.Clip = "fire";
        (fireEffect.Speed, fireEffect.Time) = (speed, random.NextSingle());
        fireEffect.Transform.LocalScale = new(0.8f + 0.2f * random.NextSingle());
        fireEffect.Transform.LocalPosition = new(0, 0.031f + 0.01f * random.NextSingle(), -0.02f);
    }

    public void DestroyFire()
    {
        fireEffect?.Transform.SetParent(null);
        fireEffect?.Object.Destroy();
        fireEffect = null;
    }
}
