namespace Lumora.Client.Platform;

/// <summary>Takes the place of an analytics SDK: once started, it writes each call as a debug line. Nothing leaves the machine.</summary>
sealed class LoggedAnalytics : IAnalyticsSdk
{
    JsonObject common = [];
    bool started;

    public void CalibrateTime(long unixMilliseconds) => Log.Debug($"analytics clock {unixMilliseconds}");

    // The id is a key of the service and stays out of the log.
    public void Start(string appId, string serverAddress)
    {
        started = true;
        Write("start");
    }

    public void Login(string accountId) => Write($"login {accountId}");

    public void SetCommonProperties(JsonObject properties) => common = properties;

    public void DisableAutoTrack() => Write("automatic events off");

    public void Track(string eventName, JsonObject properties, bool firstEvent) =>
        Write($"{(firstEvent ? "first event" : "event")} {eventName} {properties.ToJsonString()} {common.ToJsonString()}");

    public void Flush() => Write("flush");

    void Write(string line)
    {
        if (started)
            Log.Debug($"analytics {line}");
    }
}
