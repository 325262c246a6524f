namespace Lumora.Client.TableUi;

/// <summary>
/// Reads the device's position, finds an address for it and reports it to the room. The overlay and the map window each have
/// one; its delays end with that owner.
/// </summary>
sealed class PositionReporter(BaseBehaviour owner)
{
    const string CacheKey = "gps_info";
    const float CacheDelay = 0.2f;

    /// <summary>Raised for each report that used a lookup or the cache; tells whether it has an address.</summary>
    public Action<bool>? Reported { get; init; }

    static DeviceLocation Device => DeviceLocation.Instance;

    /// <summary>Starts the location service and hands over its fix as GCJ-02. A failure or a time-out hands over nothing.</summary>
    public void Locate(Action<Point> found)
    {
        Device.Start();
        Poll(DeviceLocation.LongestWait, found);
    }

    void Poll(int pollsLeft, Action<Point> found)
    {
        if (pollsLeft == 0)
        {
            GameUtils.ToastTips("获取位置信息超时");
            Device.Stop();
        }
        else if (Device.Status == LocationStatus.Initialising)
            owner.Delay(1, () => Poll(pollsLeft - 1, found));
        else if (Device is { Status: LocationStatus.Running, LastFix: { } fix })
        {
            owner.Delay(DeviceLocation.RunTime, Device.Stop);
            GPSUtil.WGS84_to_GCJ02(fix.Latitude, fix.Longitude, out var latitude, out var longitude);
            found(new((float)latitude, (float)longitude));
        }
        else
            Device.Stop();
    }

    public static JsonObject Body(Point position) => new() { ["latitude"] = position.x, ["longitude"] = position.y };

    /// <summary>Repeats the last report if the player has hardly moved; otherwise asks the server for the address.</summary>
    public void ReportWithAddress(Point position) =>
        owner.Delay(
            CacheDelay,
            () =>
            {
                var cached = GameUtils.GetLocalStorage(CacheKey);
                if (
                    LocationPoint.From(Json.Parse(cached)) is { } last
                    && GameUtils.GetDistance(last.ToPoint(), position) <= GameUtils.GetCityUpdateDis()
                )
                {
                    Reported?.Invoke(true);
                    Send(cached);
                }
                else
                    GameUtils.GetGeoLocation(position.x, position.y);
            }
        );

    /// <summary>Reports the result of a lookup and keeps it for the next time.</summary>
    public void ReportAndStore(object? result)
    {
        if (result is not JsonObject body)
            return;
        Reported?.Invoke(body.Has("add"));
        var text = body.ToJsonString();
        Send(text);
        GameUtils.SetLocalStorage(CacheKey, text);
    }

    /// <summary>Sends nothing outside a room, or when consent was withdrawn while the address was looked up.</summary>
    public static void Send(string body)
    {
        if (Device.EnabledByUser && TableNow.Model?.homeInfo is { } room)
            MahjongSocketCmd.PlayerUpdateGPS(room.HomeId, body);
    }
}
