using System.Globalization;

namespace Lumora.Client.Helpers;

/// <summary>Formats dates and durations.</summary>
public sealed class DateUtils : Singleton<DateUtils>
{
    /// <summary>In seconds.</summary>
    public const int Day = 86_400;

    public const long HourMs = 3_600_000,
        DayMs = 24 * HourMs;

    /// <param name="second">Unix milliseconds, Unix seconds or a duration: the style decides.</param>
    /// <param name="type">A <see cref="DateStyle"/>.</param>
    public string GetFormatBySecond(long second, int type) =>
        type switch
        {
            DateStyle.DateAndTimeWithDashes => GetFormatBySecond2(second),
            DateStyle.MonthDayAndMinute => GetFormatBySecond7(second),
            DateStyle.DateAndTime => GetFormatBySecond9(second),
            DateStyle.TodayOrDate => GetFormatBySecond10(second),
            DateStyle.DaysOrClock => GetFormatBySecond16(second),
            DateStyle.LargestUnit => GetFormatBySecond17(second),
            DateStyle.DateOfSeconds => GetFormatBySecond18(second),
            DateStyle.Hours => GetFormatBySecond19(second),
            DateStyle.DaysAndHours => GetFormatBySecond20(second),
            DateStyle.Date => GetFormatBySecond21(second),
            DateStyle.MonthAndDay => GetFormatBySecondMD(second),
            _ => second.ToString(CultureInfo.InvariantCulture),
        };

    // ---- timestamps in milliseconds ----

    /// <summary>"2026-1-5 20:03:09"</summary>
    public string GetFormatBySecond2(long time) => GetFormatBySecondYMD(time, "-", true);

    /// <summary>"2026/1/5 20:03:09"</summary>
    public string GetFormatBySecond9(long time) => GetFormatBySecondYMD(time, "/", true);

    /// <summary>"2026.1.5"</summary>
    public string GetFormatBySecond21(long time) => GetFormatBySecondYMD(time, ".", false);

    /// <summary>"2026/1/5 20:03:09", or the date alone.</summary>
    public string GetFormatBySecondYMD(long time, string slit, bool showSeconds)
    {
        var t = GameUtils.ConvertTimestampToDate(time);
        var date = $"{t.Year}{slit}{t.Month}{slit}{t.Day}";
        return showSeconds ? $"{date} {t.Hour:00}:{t.Minute:00}:{t.Second:00}" : date;
    }

    /// <summary>"1月5日"</summary>
    public string GetFormatBySecondMD(long time)
    {
        var t = GameUtils.ConvertTimestampToDate(time);
        return $"{t.Month}月{t.Day}日";
    }

    // ---- timestamps in seconds ----

    /// <summary>"01/05  20:03"</summary>
    public string GetFormatBySecond7(long time)
    {
        var t = GameUtils.ConvertTimestampToDate(time * 1000);
        return $"{t.Month:00}/{t.Day:00}  {t.Hour:00}:{t.Minute:00}";
    }

    /// <summary>"今天", "昨天", "前天", or the date as "01/05".</summary>
    /// <param name="time">Unix seconds.</param>
    /// <param name="zone">The zone whose present midnight counts, summer time included; the device's by default.</param>
    public string GetFormatBySecond10(long time, TimeZoneInfo? zone = null)
    {
        zone ??= TimeZoneInfo.Local;
        var stamp = time * 1000;
        var today = TimeZoneInfo.ConvertTime(Stage.Current.Clock.WallClock(), zone).Date;
        var midnight = new DateTimeOffset(today, zone.GetUtcOffset(today)).ToUnixTimeMilliseconds();
        if (midnight < stamp)
            return "今天";
        if (midnight - DayMs < stamp)
            return "昨天";
        if (midnight - 2 * DayMs < stamp)
            return "前天";
        var t = GameUtils.ConvertTimestampToDate(stamp);
        return $"{t.Month:00}/{t.Day:00}";
    }

    /// <summary>"2026/1/5"</summary>
    public string GetFormatBySecond18(long time) => GetFormatBySecondYMD(time * 1000, "/", false);

    // ---- durations in seconds ----

    /// <summary>"3天", or within a day "20:03:09"</summary>
    public string GetFormatBySecond16(long time)
    {
        var (days, hours, minutes, seconds) = Split(time);
        return days >= 1 ? $"{days}天" : $"{hours:00}:{minutes:00}:{seconds:00}";
    }

    /// <summary>"3天", "2小时" or "5分": the largest unit alone, with minutes rounded up.</summary>
    public string GetFormatBySecond17(long time)
    {
        var (days, hours, minutes, seconds) = Split(time);
        if (seconds > 0)
            minutes++;
        return days >= 1 ? $"{days}天"
            : hours >= 1 ? $"{hours}小时"
            : minutes >= 1 ? $"{minutes}分"
            : "";
    }

    /// <summary>"75小时3分9秒"</summary>
    public string GetFormatBySecond19(long time) => $"{time / 3600}小时{time % 3600 / 60}分{time % 60}秒";

    /// <summary>"3天02时03分09秒"</summary>
    public string GetFormatBySecond20(long time)
    {
        var (days, hours, minutes, seconds) = Split(time);
        return $"{(days >= 1 ? $"{days}天" : "")}{hours:00}时{minutes:00}分{seconds:00}秒";
    }

    // ---- the week ----

    /// <summary>Milliseconds until the given weekday (1 is Monday) next begins in China; for today's weekday that is next week.</summary>
    public long GetTimeBetweenNextWeekday(long curTime, int nextWeekday)
    {
        var now = GameUtils.InChina(curTime / 1000);
        var days = nextWeekday - ReturnWeeks(now.DateTime);
        return (days <= 0 ? days + 7 : days) * DayMs - (long)now.TimeOfDay.TotalMilliseconds - curTime % 1000;
    }

    public int ReturnWeeks(DateTime dateTime) => dateTime.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)dateTime.DayOfWeek;

    /// <summary>Today's date as text, for once-a-day checks.</summary>
    public string GetDate() => GameUtils.ConvertTimestampToDate(GameUtils.GetTimestamp()).ToString("d");

    static (long Days, long Hours, long Minutes, long Seconds) Split(long time) =>
        (time / Day, time % Day / 3600, time % 3600 / 60, time % 60);
}
