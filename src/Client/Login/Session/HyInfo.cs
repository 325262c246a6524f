namespace Lumora.Client.Login;

/// <summary>A membership period, in seconds.</summary>
public sealed class HyInfo
{
    public long beginTime,
        endTime,
        uid;
    public int source;

    public void SetUserInfoFromServerData(JsonNode? data)
    {
        (beginTime, endTime) = (data.Long("beginTime", beginTime), data.Long("endTime", endTime));
        (uid, source) = (data.Long("uid", uid), data.Int("source", source));
    }
}
