namespace Lumora.TableServer.Carnival;

/// <summary>One week of the lottery, from Monday to Sunday in UTC+8, with its draw on Friday evening. Times are Unix seconds.</summary>
readonly record struct Period(int Fid, long Start)
{
    const long Hour = 3600,
        Day = LocalDay.Seconds;

    public const long Week = 7 * Day;

    public long End => Start + Week - 1;
    public long DrawStart => Start + 4 * Day + 20 * Hour;
    public long DrawDone => DrawStart + Hour / 2;
    public long DrawEnd => DrawStart + Hour;
    public long LiveStart => DrawStart - Hour / 2;

    // Day 0 was a Thursday.
    public static long WeekOf(long unixMilliseconds) => (LocalDay.Of(unixMilliseconds) + 3) / 7;

    public static Period Of(long week, long firstWeek) => new((int)(week - firstWeek + 1), LocalDay.StartOf(week * 7 - 3));
}
