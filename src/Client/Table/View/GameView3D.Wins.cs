using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Client.Table;

/// <summary>The effects of a win: over the winning tile, and over the discard that dealt in.</summary>
public sealed partial class GameView3D
{
    /// <summary>Duration of an effect, in seconds.</summary>
    const float EffectTime = 3.5f;

    /// <summary>Idle dealt-in effects, kept for reuse.</summary>
    readonly Queue<SceneObject> paoEffects = [];

    bool ShowsEffects => App.LocalStorage.GetBool(LocalStorageKey.EffectEnable);

    /// <summary>Plays the dealt-in effect over the discard that another player wins on.</summary>
    public void Add3DPaoEffect(Vector3 pos)
    {
        if (ShowsEffects)
            PlayEffect(paoEffects.TryDequeue(out var idle) ? idle : MakeEffect("ray"), pos, delay: 0, paoEffects.Enqueue);
    }

    /// <summary>Plays the win effect over a winning tile.</summary>
    public override void AddHuEffect(Vector3 pos, float x, float y, bool isScreenPos)
    {
        if (ShowsEffects)
            PlayEffect(MakeEffect(App.AdornManager.HuPaiEffect), pos, delay: 0.6f, ended => ended.Destroy());
    }

    SceneObject MakeEffect(string clip)
    {
        var effect = Make<EffectModel>(clip);
        effect.Clip = clip;
        effect.Object.SetActive(false);
        return effect.Object;
    }

    void PlayEffect(SceneObject effect, Vector3 pos, float delay, Action<SceneObject> ended)
    {
        effect.Transform.LocalPosition = pos;
        AddSequence(
            Stage
                .Tweens.Sequence()
                .AppendInterval(delay)
                .Set(() => effect.SetActive(true))
                .AppendInterval(EffectTime)
                .Set(() =>
                {
                    effect.SetActive(false);
                    ended(effect);
                })
        );
    }
}
