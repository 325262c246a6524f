namespace Lumora.Client.Login;

/// <summary>The server's clock, kept between its messages.</summary>
public sealed partial class PlayerInfoMgr
{
    /// <summary>No message comes later than so many milliseconds; by then the connection is given up.</summary>
    const long LatestMessage = 60_000;

    /// <summary>The time that the server has named last, and the local time at which that message came; both in Unix milliseconds.</summary>
    long curTime,
        localTime;

    /// <summary>
    /// Takes the time at which the server has sent a message. Of two messages the one that was faster tells the time better, so a late one
    /// does not set the clock back.
    /// </summary>
    /// <param name="isExact">The message has taken next to no time. This corrects a clock that runs too fast.</param>
    public void SetCurTime(long time, bool isExact = false)
    {
        if (isExact || curTime == 0 || GetServerTime() - time is <= 0 or > LatestMessage)
        {
            curTime = time;
            localTime = GameUtils.GetTimestamp();
        }
    }

    /// <summary>The server's present time in Unix seconds.</summary>
    public static long ServerSeconds => Instance.GetServerTime() / 1000;

    /// <summary>In Unix milliseconds.</summary>
    /// <param name="addPastTime">False for the time that the server last named.</param>
    public long GetServerTime(bool addPastTime = true) =>
        curTime == 0 ? GameUtils.GetTimestamp()
        : addPastTime ? curTime + Math.Max(0, GameUtils.GetTimestamp() - localTime)
        : curTime;
}
