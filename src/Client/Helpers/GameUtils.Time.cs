namespace Lumora.Client.Helpers;

/// <summary>Time stamps in Unix milliseconds, and day boundaries in UTC+8.</summary>
public static partial class GameUtils
{
    public static long GetTimestamp() => Stage.Current.Clock.WallClock().ToUnixTimeMilliseconds();

    public static long ConvertDateToTimestamp(DateTime time) => new DateTimeOffset(time.ToUniversalTime()).ToUnixTimeMilliseconds();

    /// <summary>The player's own time, to the second.</summary>
    public static DateTime ConvertTimestampToDate(long utcTime) => DateTimeOffset.FromUnixTimeSeconds(utcTime / 1000).LocalDateTime;

    public static int GetAreaTime() => 8;

    /// <summary>A Unix second as clocks in China show it, where the game's days begin.</summary>
    public static DateTimeOffset InChina(long seconds) =>
        DateTimeOffset.FromUnixTimeSeconds(seconds).ToOffset(TimeSpan.FromHours(GetAreaTime()));

    /// <summary>Behind the date of something that ends with a day in China: tells players elsewhere that it is not their own midnight.</summary>
    public static string ChinaMark(long seconds) =>
        DateTimeOffset.FromUnixTimeSeconds(seconds).ToLocalTime().Offset == InChina(seconds).Offset ? "" : "（北京时间）";

    public static int GetHour() => (int)(PlayerInfoMgr.Instance.GetServerTime() / DateUtils.HourMs + GetAreaTime()) % 24;

    /// <summary>Whether two times, in seconds, lie in different days that begin at <paramref name="splitHour"/> o'clock.</summary>
    public static bool CheckIsAnotherDay(long time, long nowTime, long splitHour = 0)
    {
        return Day(time) != Day(nowTime);
        long Day(long t) => (long)Math.Floor((t + (GetAreaTime() - splitHour) * 3600) / (decimal)DateUtils.Day);
    }
}
