namespace Lumora.Client.Framework;

/// <summary>A number in words that runs to its new value; the first one stands there at once.</summary>
public sealed class RollingNumber : Component
{
    const float Seconds = 0.7f;

    long from, goal;
    float time = Seconds;
    bool known;
    Func<long, string> write = value => value.ToString();

    /// <summary>Where it goes to.</summary>
    public long Goal => goal;

    /// <param name="words">How a value is written.</param>
    public void Show(long value, Func<long, string> words)
    {
        write = words;
        if (known && value == goal) return;
        (from, goal, time) = (known ? Now : value, value, known ? 0 : Seconds);
        known = true;
        Write();
    }

    long Now => time >= Seconds ? goal : from + (long)((goal - from) * Eases.OutQuart(time / Seconds));

    protected override void OnFrame()
    {
        if (time >= Seconds) return;
        time += Stage.Clock.DeltaTime;
        Write();
    }

    void Write()
    {
        if (Object.GetComponent<Text>() is { } text) text.Value = write(Now);
    }
}
