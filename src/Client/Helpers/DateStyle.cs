namespace Lumora.Client.Helpers;

/// <summary>The styles of <see cref="DateUtils.GetFormatBySecond"/>, and what they take.</summary>
public static class DateStyle
{
    // Unix milliseconds.
    public const int DateAndTimeWithDashes = 2,
        DateAndTime = 9,
        Date = 21,
        MonthAndDay = 22;

    // Unix seconds.
    public const int MonthDayAndMinute = 7,
        TodayOrDate = 10,
        DateOfSeconds = 18;

    // A duration in seconds.
    public const int DaysOrClock = 16,
        LargestUnit = 17,
        Hours = 19,
        DaysAndHours = 20;
}
