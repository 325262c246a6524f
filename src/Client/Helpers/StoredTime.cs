using System.Globalization;

namespace Lumora.Client.Helpers;

/// <summary>A point in time that is kept as decimal text in the device's settings.</summary>
public static class StoredTime
{
    /// <summary>0 when nothing is stored, or a time later than now, from when the clock ran ahead.</summary>
    public static long Get(string key, long now) =>
        long.TryParse(GameUtils.GetLocalStorage(key), CultureInfo.InvariantCulture, out var time) && time <= now ? time : 0;

    public static void Set(string key, long time) => GameUtils.SetLocalStorage(key, time.ToString(CultureInfo.InvariantCulture));
}
