namespace Lumora.Client.Net;

/// <summary>A sent request that is sent again until its answer comes.</summary>
public sealed class SocketRequst(PbMessage msg, string respondType)
{
    public readonly PbMessage msg = msg;
    public readonly string respondType = respondType;
    public int failTimes;
    public long nextRetryTime;

    public void RefreshRetryTime(long now) => nextRetryTime = now + failTimes * 1000 + 1000;
}
