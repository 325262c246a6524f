namespace Lumora.Client.Helpers;

/// <summary>Time stamps in Unix milliseconds, and day boundaries in UTC+8.</summary>
public static partial class GameUtils
{
    public static long GetTimestamp() => Stage.Current.Clock.WallClock().ToUnixTimeMilliseconds();

    public static long ConvertDateToTimestamp(DateTime time) => new DateTimeOffset(time.ToUniversalTime()).ToUnixTimeMilliseconds();

    /// <summary>Local time, to the second. Always uses the time zone's offset at the epoch.</summary>
    public static DateTime ConvertTimestampToDate(long utcTime) =>
        DateTime
            .SpecifyKind(DateTime.UnixEpoch + TimeZoneInfo.Local.GetUtcOffset(DateTime.UnixEpoch), DateTimeKind.Local)
            .AddSeconds(utcTime / 1000);

    public static int GetAreaTime() => 8;

    public static int GetHour() => (int)(PlayerInfoMgr.Instance.GetServerTime() / DateUtils.HourMs + GetAreaTime()) % 24;

    /// <summary>Whether two times, in seconds, lie in different days that begin at <paramref name="splitHour"/> o'clock.</summary>
    public static bool CheckIsAnotherDay(long time, long nowTime, long splitHour = 0)
    {
        return Day(time) != Day(nowTime);
        long Day(long t) => (long)Math.Floor((t + (GetAreaTime() - splitHour) * 3600) / (decimal)DateUtils.Day);
    }
}
