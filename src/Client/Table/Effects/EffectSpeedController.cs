namespace Lumora.Client.Table;

/// <summary>Remembers an effect's own duration and sets the playback speed of everything in it.</summary>
public sealed class EffectSpeedController : Component
{
    float mSpeed = 1;

    /// <summary>The effect's duration at speed 1, in seconds.</summary>
    public float AniTime { get; set; }

    [CalledByPatches]
    public float AniSpeed
    {
        get => mSpeed;
        set
        {
            mSpeed = value;
            ChangeSpeed(Transform);
        }
    }

    public void ChangeSpeed(Transform tr)
    {
        foreach (var effect in tr.Object.GetComponentsInChildren<IEffect>())
            effect.Speed = mSpeed;
        foreach (var animator in tr.Object.GetComponentsInChildren<Animator>())
            animator.Speed = mSpeed;
    }
}
