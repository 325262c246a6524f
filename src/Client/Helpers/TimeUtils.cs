namespace Lumora.Client.Helpers;

/// <summary>Writes the time that a countdown has left.</summary>
public static class TimeUtils
{
    /// <summary>mm:ss, or hh:mm:ss when there are hours or they are asked for.</summary>
    public static string ConvertTime1(long seconds, bool forceShowHour = false)
    {
        var rest = $"{seconds % 3600 / 60:00}:{seconds % 60:00}";
        return seconds >= 3600 || forceShowHour ? $"{seconds / 3600:00}:{rest}" : rest;
    }
}
