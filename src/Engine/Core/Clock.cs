namespace Lumora.Engine;

/// <summary>The game's only clock. It stands still within a frame; a test advances it by hand.</summary>
public sealed class Clock
{
    double exact;

    /// <summary>Seconds since the start, scaled.</summary>
    public float Time { get; private set; }

    /// <summary>Milliseconds since the start; exact where <see cref="Time"/> has run out of digits.</summary>
    public long Milliseconds => (long)(exact * 1000);

    public float DeltaTime { get; private set; }
    public float TimeScale { get; set; } = 1;
    public int FrameCount { get; private set; }

    /// <summary>The wall clock, as the machine has it; a test sets it.</summary>
    public Func<DateTimeOffset> WallClock { get; set; } = () => DateTimeOffset.UnixEpoch;

    internal void Advance(float seconds)
    {
        DeltaTime = seconds * TimeScale;
        exact += DeltaTime;
        Time = (float)exact;
        FrameCount++;
    }
}
