namespace Lumora.Engine;

/// <summary>The game's only clock. Its value is constant within a frame; tests advance it by hand.</summary>
public sealed class Clock
{
    double exact;

    /// <summary>Seconds since the start, scaled.</summary>
    public float Time { get; private set; }

    /// <summary>Milliseconds since the start; stays exact when the float <see cref="Time"/> loses precision.</summary>
    public long Milliseconds => (long)(exact * 1000);

    /// <summary>
    /// Seconds since the start, including those in which the game stood still, such as on a busy machine. What a server counts too goes by
    /// this time.
    /// </summary>
    public double RealTime { get; private set; }

    public float DeltaTime { get; private set; }
    public float TimeScale { get; set; } = 1;
    public int FrameCount { get; private set; }

    /// <summary>Source of the current date and time; tests replace it.</summary>
    public Func<DateTimeOffset> WallClock { get; set; } = () => DateTimeOffset.UnixEpoch;

    internal void Advance(float seconds, float stalled)
    {
        RealTime += seconds + stalled;
        DeltaTime = seconds * TimeScale;
        exact += DeltaTime;
        Time = (float)exact;
        FrameCount++;
    }
}
