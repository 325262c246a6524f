using System.Collections;
using System.Globalization;

namespace Lumora.Client.Platform;

/// <summary>
/// Posts the game's event log in batches, one after the other. Events raised before login wait for the player id. A batch that
/// does not arrive is dropped.
/// </summary>
public sealed class MWStatistic : MonoSingleton<MWStatistic>
{
    const string Path = "/statistic/event",
        NoUser = "0";

    /// <summary>So many events are kept until the player id is known.</summary>
    const int MaxWaiting = 50;

    /// <summary>Events are posted when there are so many, or so many milliseconds after the last batch.</summary>
    const int FullBatch = 10,
        OldBatch = 10_000;

    /// <summary>Server times before this, in milliseconds, mean that none is known.</summary>
    const long FirstHour = 3_600_000;

    /// <summary>The latest time that can be written, in Unix seconds: a day before the calendar's end, which no time zone moves beyond it.</summary>
    const long LatestTime = 253_402_214_400;

    /// <summary>Seconds until the next batch goes out although this one has no answer, and until the connection is given up.</summary>
    const float BatchTimeOut = 5,
        TransportTimeOut = 10;

    readonly Queue<JsonArray> cacheRequst = new();
    readonly List<JsonObject> emptyParams = [];
    JsonArray cacheEvent = [];
    bool isRequesting;
    long lastPostEventTime;
    string userId = NoUser,
        loginIp = "",
        deviceId = "";
    Routine? postRoutine,
        timeoutRoutine;

    static ClientSettings Settings => Stage.Current.Single<ClientSettings>();
    static string Address => (Settings.AnalyticsAddress.Length > 0 ? Settings.AnalyticsAddress : Settings.ServerAddress).TrimEnd('/');

    public void SetUserId(string uid)
    {
        userId = uid;
        CheckMoveEmptyParams(true);
    }

    /// <summary>Does nothing by itself; a code patch may replace it.</summary>
    public void Login() { }

    [CalledByPatches]
    public void SetLoginIp(string ip) => loginIp = ip;

    public void SendEvent(string id, IEnumerable<string?> values)
    {
        var record = GetBaseEventObj();
        record["event_id"] = id;
        var number = 0;
        foreach (var value in values)
            record[$"value{++number}"] = value ?? "null";
        if (userId == NoUser && emptyParams.Count < MaxWaiting)
            emptyParams.Add(record);
        else
            cacheEvent.Add(record);
        CheckSendEvent(false);
    }

    public void CheckSendEvent(bool byForce)
    {
        CheckMoveEmptyParams(byForce);
        if (cacheEvent.Count == 0)
            return;
        var now = GetTimestamp();
        if (!byForce && now - lastPostEventTime <= OldBatch && cacheEvent.Count < FullBatch)
            return;
        lastPostEventTime = now;
        cacheRequst.Enqueue(cacheEvent);
        cacheEvent = [];
        CheckPost();
    }

    public void CheckMoveEmptyParams(bool force)
    {
        if (userId == NoUser && !force)
            return;
        foreach (var record in emptyParams)
        {
            record["user_id"] = userId;
            cacheEvent.Add(record);
        }
        emptyParams.Clear();
    }

    // ---- records ----

    JsonObject GetBaseEventObj()
    {
        var time = GetTimeStr(GetTimestamp());
        var record = new JsonObject
        {
            ["data_time"] = time,
            ["app_id"] = Settings.MessengerAppId,
            ["sign"] = MD5Utils.CalcMD5($"{Settings.AnalyticsPrefix}_{Settings.MessengerAppId}_{time}").ToLowerInvariant(),
            ["user_id"] = userId,
            ["platform"] = "1",
        };
        if (loginIp.Length > 0)
            record["ip"] = loginIp;
        record["channel_id"] = GetChannelId();
        record["os_type"] = "ios"; // on every system: the analytics server counts the game so
        record["app_version"] = GlobalConst.GetVerClient();
        // Only a digest: the id itself is a guest's credential.
        if (deviceId.Length == 0)
            deviceId = MD5Utils.CalcMD5(PlatformUtils.GetGuestId());
        record["device_id"] = deviceId;
        return record;
    }

    static long GetTimestamp() => PlayerInfoMgr.Instance.GetServerTime() is >= FirstHour and var time ? time : GameUtils.GetTimestamp();

    /// <summary>Local time, always with the time zone's 1970 offset (no daylight saving). The server may send any value.</summary>
    static string GetTimeStr(long milliseconds) =>
        DateTimeOffset
            .FromUnixTimeSeconds(Math.Clamp(milliseconds / 1000, 0, LatestTime))
            .ToOffset(TimeZoneInfo.Local.GetUtcOffset(DateTimeOffset.UnixEpoch))
            .ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);

    static string GetChannelId() =>
        App.DeviceManager.GetRunningPlatform() switch
        {
            RunningPlatform.Android => Android.GetStatisticChannel(),
            RunningPlatform.Ios => GlobalConst.StatisticChannelId,
            _ => "",
        };

    // ---- posting ----

    void CheckPost()
    {
        Log.Debug($"mwstatistic http CheckPost {isRequesting}");
        if (Address.Length == 0)
            cacheRequst.Clear();
        if (isRequesting || !cacheRequst.TryDequeue(out var batch))
            return;
        postRoutine?.Stop();
        timeoutRoutine?.Stop();
        isRequesting = true;
        Log.Debug($"mwstatistic Post {batch.Count}");
        postRoutine = StartRoutine(Post(batch));
        if (isRequesting)
            timeoutRoutine = StartRoutine(CheckTimeout());
    }

    IEnumerator Post(JsonArray batch)
    {
        var request = WebRequest.Post(Address + Path, batch.ToPlainText(), "text").WithTimeOut(TransportTimeOut).Send();
        yield return request;
        timeoutRoutine?.Stop();
        Log.Debug($"mwstatistic {(request.Fault == WebFault.None ? $"onLoaderComplete {request.Text}" : $"OnHttpError {request.Error}")}");
        NextPost();
    }

    IEnumerator CheckTimeout()
    {
        yield return GetWaitForSeconds(BatchTimeOut);
        Log.Debug("mwstatistic stopByTimeOut");
        postRoutine?.Stop();
        NextPost();
    }

    void NextPost()
    {
        isRequesting = false;
        CheckPost();
    }
}
