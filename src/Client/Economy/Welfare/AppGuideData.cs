namespace Lumora.Client.Economy;

/// <summary>The awards of a player who came from the mini-program. Times are Unix seconds; 0 means due now, -1 none.</summary>
public sealed class AppGuideData
{
    // The weekly award, the one for registering, and the daily one.
    public long nexttime = -1,
        regtime = -1,
        daytime = -1;
    public int award,
        regaward,
        dayaward;
    public int cnt,
        regcnt,
        daycnt;

    /// <summary>The game ends the award period so many seconds before the server, so that no claim comes too late.</summary>
    const int Margin = 3;

    /// <summary>The end of the award period.</summary>
    public long expiretime;

    /// <summary>Takes over the valid values of an answer and keeps the others.</summary>
    public void Read(JsonNode data)
    {
        nexttime = Time(data, "nexttime", nexttime);
        regtime = Time(data, "regtime", regtime);
        daytime = Time(data, "daytime", daytime);
        award = Count("award", award);
        regaward = Count("regaward", regaward);
        dayaward = Count("dayaward", dayaward);
        cnt = Count("cnt", cnt);
        regcnt = Count("regcnt", regcnt);
        daycnt = Count("daycnt", daycnt);
        expiretime = Time(data, "expiretime", expiretime + Margin) - Margin;

        int Count(string key, int kept) => data.Int(key) is > 0 and var count ? count : kept;
    }

    public static long Time(JsonNode data, string key, long kept) => data.Long(key, -2) is > -2 and var time ? time : kept;

    /// <summary>Whether an award with this time can be claimed, by the device's clock.</summary>
    public static bool IsDue(long time) => time >= 0 && SecondsUntil(time) <= 0;

    public static long SecondsUntil(long time) => time - GameUtils.GetTimestamp() / 1000;

    public bool IsAfterPeriod(long time) => expiretime > 0 && expiretime < time;
}
