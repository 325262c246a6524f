namespace Lumora.Client.Table;

/// <summary>Base of the list players: shows effects one after another and starts again after the last.</summary>
public abstract class EffectCycle : BaseBehaviour
{
    /// <summary>Seconds between two entries.</summary>
    public float delayTime;

    /// <summary>Seconds of pause before the list starts again.</summary>
    public float stopTime;

    /// <summary>The entry that is playing.</summary>
    public int index { get; private set; } = -1;

    protected abstract SceneObject?[] Entries { get; }

    public void Play(int i)
    {
        if (Entries.Length == 0)
            return;
        if (i >= Entries.Length)
        {
            After(stopTime, () => Play(0));
            return;
        }
        index = i;
        if (Entries[i] is not { Destroyed: false } entry)
            return;
        PlayEntry(
            entry,
            () =>
            {
                entry.SetActive(false);
                After(delayTime, () => Play(i + 1));
            }
        );
    }

    /// <summary>Shows one entry. One that cannot report its end stops the list there.</summary>
    protected virtual void PlayEntry(SceneObject entry, Action ended)
    {
        entry.SetActive(true);
        entry.GetComponent<IEffect>()?.Restart();
        entry.GetComponent<ParticleStop>()?.stopAction = ended;
    }

    protected override void OnStart()
    {
        foreach (var entry in Entries)
            entry?.SetActive(false);
        Play(0);
    }

    void After(float seconds, Action next)
    {
        if (seconds > 0)
            AddSequence(Stage.Tweens.Sequence().AppendInterval(seconds).AppendCallback(next));
        else
            next();
    }
}
