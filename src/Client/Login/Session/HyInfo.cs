/*
 * Filled by SetUserInfoFromServerData or, at login, by Fields.Copy, which sees public fields only,
 * so these must stay fields.
 */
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
        // The current value goes in as the fallback for each key.
        beginTime = data.Long("beginTime", beginTime);
        endTime = data.Long("endTime", endTime);
        uid = data.Long("uid", uid);
        source = data.Int("source", source);
    }
}
