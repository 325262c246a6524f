namespace Lumora.Client.Table;

/// <summary>A figure that <see cref="DragonManager"/> has built; plays a clip a given number of times.</summary>
public sealed class ArmatureComponent : BaseBehaviour
{
    [SetByCode]
    public Figure figure = null!;

    int passesLeft;
    bool listening;

    /// <summary>Raised after the last pass; never for an endless play.</summary>
    public UiEvent OnComplete { get; } = new();

    /// <param name="clip">One of its clips; the first without a name.</param>
    /// <param name="playTimes">0 or less plays without end.</param>
    public void Play(string clip = "", int playTimes = 1)
    {
        if (!listening)
            figure.OnComplete.AddListener(OnPassEnded);
        (listening, passesLeft) = (true, playTimes);
        figure.Play(clip.Length > 0 ? clip : figure.Clips.First(), loop: playTimes != 1);
    }

    public void Stop()
    {
        passesLeft = 0;
        figure.Stop();
    }

    void OnPassEnded()
    {
        if (passesLeft <= 0)
            return;
        figure.Looping = --passesLeft > 1;
        if (passesLeft == 0)
            OnComplete.Invoke();
    }
}
