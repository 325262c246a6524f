using System.Globalization;

namespace Lumora.Client.Helpers;

/// <summary>A point in time that is kept as decimal text in the device's settings.</summary>
public static class StoredTime
{
    /// <summary>0 when nothing is stored.</summary>
    public static long Get(string key) =>
        long.TryParse(GameUtils.GetLocalStorage(key), CultureInfo.InvariantCulture, out var time) ? time : 0;

    public static void Set(string key, long time) => GameUtils.SetLocalStorage(key, time.ToString(CultureInfo.InvariantCulture));
}
