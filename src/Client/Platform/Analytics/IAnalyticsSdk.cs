/*
 * Separates the analytics calls from the SDK that takes them; TAUtils.Init calibrates the clock
 * before Start, and a purchase click is flushed after Track.
 */
namespace Lumora.Client.Platform;

/// <summary>What <see cref="TAUtils"/> needs of an analytics SDK.</summary>
public interface IAnalyticsSdk
{
    void CalibrateTime(long unixMilliseconds);
    void Start(string appId, string serverAddress);
    void Login(string accountId);
    void SetCommonProperties(JsonObject properties);
    void DisableAutoTrack();
    void Track(string eventName, JsonObject properties, bool firstEvent);
    void Flush();
}
