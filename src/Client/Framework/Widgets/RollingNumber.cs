namespace Lumora.Client.Framework;

/// <summary>A number label that counts to its new value; the first value shows at once.</summary>
public sealed class RollingNumber : Component
{
    /// <summary>Duration of the count.</summary>
    const float Seconds = 0.7f;

    long from,
        goal;
    float time = Seconds;
    bool known;
    Func<long, string> write = value => value.ToString();

    /// <summary>The target value.</summary>
    [CalledByPatches]
    public long Goal => goal;

    /// <param name="words">How a value is written.</param>
    /// <param name="before">Start value for the first call, such as the value at the last visit.</param>
    public void Show(long value, Func<long, string> words, long? before = null)
    {
        write = words;
        if (known && value == goal)
            return;
        from = known ? Now : before ?? value;
        (goal, time, known) = (value, from == value ? Seconds : 0, true);
        Write();
    }

    long Now => time >= Seconds ? goal : from + (long)((goal - from) * Eases.OutQuart(time / Seconds));

    protected override void OnFrame()
    {
        if (time >= Seconds)
            return;
        time += Stage.Clock.DeltaTime;
        Write();
    }

    void Write()
    {
        if (Object.GetComponent<Text>() is { } text)
            text.Value = write(Now);
    }
}
