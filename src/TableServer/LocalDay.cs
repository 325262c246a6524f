namespace Lumora.TableServer;

/// <summary>The days of the players, which begin at midnight in UTC+8, numbered since 1970.</summary>
public static class LocalDay
{
    /// <summary>How long a day is.</summary>
    public const long Seconds = 86_400,
        Milliseconds = 1000 * Seconds;

    const long Zone = 8 * 3600;

    public static long Of(long unixMilliseconds) => (unixMilliseconds / 1000 + Zone) / Seconds;

    /// <summary>The Unix second at which a day begins.</summary>
    public static long StartOf(long day) => day * Seconds - Zone;

    /// <summary>The last Unix second of a time's day, or of the day so many days later.</summary>
    public static long EndOf(long unixMilliseconds, int laterDays = 0) => StartOf(Of(unixMilliseconds) + 1 + laterDays) - 1;

    /// <summary>Date and time as the players' clocks show them.</summary>
    public static DateTimeOffset TimeOf(long unixMilliseconds) =>
        DateTimeOffset.FromUnixTimeMilliseconds(unixMilliseconds).ToOffset(TimeSpan.FromSeconds(Zone));
}
