using System.Collections;

namespace Lumora.Client.Helpers;

/// <summary>Where players are, and how far from each other.</summary>
public static partial class GameUtils
{
    /// <summary>In metres, at the equator.</summary>
    public const long EARTH_RADIUS = 6378137;

    const string PlaceKey = "write_gps";
    const long PlaceLifetime = 30 * 60 * 1000;

    public static double Rad(double d) => d * Math.PI / 180;

    /// <summary>Metres along the earth's surface.</summary>
    public static double GetDistance(Point p1, Point p2) => GetDistance(p1.x, p1.y, p2.x, p2.y);

    /// <summary>As above, in double precision. The positions are never logged.</summary>
    public static double GetDistance(double lat1, double lon1, double lat2, double lon2)
    {
        const double R = EARTH_RADIUS;
        var (a, b) = (OnSphere(lat1, lon1), OnSphere(lat2, lon2));
        var square = (a.X - b.X) * (a.X - b.X) + (a.Y - b.Y) * (a.Y - b.Y) + (a.Z - b.Z) * (a.Z - b.Z);
        return Math.Acos(Math.Clamp((2 * R * R - square) / (2 * R * R), -1, 1)) * R;

        static (double X, double Y, double Z) OnSphere(double latitude, double longitude)
        {
            // Uses the angle from the pole, so that latitudes of 0 and below are handled correctly.
            double polar = Math.PI / 2 - Rad(latitude),
                lon = Rad(longitude);
            return (R * Math.Cos(lon) * Math.Sin(polar), R * Math.Sin(lon) * Math.Sin(polar), R * Math.Cos(polar));
        }
    }

    // ---- the last look-up, kept for half an hour ----

    /// <param name="type">The map service that has answered.</param>
    /// <param name="res">Its answer.</param>
    /// <param name="data">What else it says; the present service says nothing else.</param>
    public static void WirteGPS(string type, string res, string? data = null)
    {
        var record = new JsonObject { ["type"] = type, ["res"] = res };
        if (data != null)
            record["data"] = data;
        record["time"] = PlayerInfoMgr.Instance.GetServerTime();
        SetLocalStorage(PlaceKey, record.ToJsonString());
    }

    public static JsonNode? ReadGPS()
    {
        if (Json.Parse(GetLocalStorage(PlaceKey)) is not JsonObject record)
            return null;
        Log.Trace("readGPS");
        if (
            PlayerInfoMgr.Instance.loginData?.sw?.readGPS > 0
            && record.Has("time")
            && record.Long("time") + PlaceLifetime >= PlayerInfoMgr.Instance.GetServerTime()
        )
            return record;
        Log.Trace("readGPS timeout");
        return null;
    }

    /// <summary>How far one must move, in metres, before the place is looked up again.</summary>
    public static long GetCityUpdateDis() => PlayerInfoMgr.Instance.loginData?.sw?.cityUpdateDis is { } set and not 0 ? set : 1000;

    // ---- permission ----

    /// <summary>Asks the player whether he lets the game know where he is. Only who asked last hears the answer.</summary>
    public static void AuthLocation(Action<bool> cb)
    {
        authLocationDelegate = cb;
        switch (App.DeviceManager.GetRunningPlatform())
        {
            case RunningPlatform.Android:
                Android.SendToJava(AndroidType.REQUEST_LOCATION_PERMISSION);
                break;
            case RunningPlatform.Ios or RunningPlatform.Editor:
                var home = App.ViewManager.GetView<BaseView>(ViewConst.Hall) ?? App.ViewManager.GetView<BaseView>(ViewConst.GameUI);
                home?.StartRoutine(StartGPS());
                break;
        }
    }

    /// <summary>Runs the pending permission callback, once.</summary>
    public static void AnswerAuthLocation(bool granted)
    {
        var waiting = authLocationDelegate;
        authLocationDelegate = null;
        waiting?.Invoke(granted);
    }

    /// <summary>Where no host asks for the permission, starting the location service does.</summary>
    public static IEnumerator StartGPS() => DeviceLocation.Instance.Run(AnswerAuthLocation);

    // ---- names of places ----

    public static void GetGeoLocation(float lat, float lon)
    {
        App.MessageCenter.AddOnce(HttpMsg.REQ_GEO_LOCATION, OnGeoLocation);
        MahjongHttpCmd.ReqGeoLocation(lon, lat);
    }

    public static void OnGeoLocation(object? obj)
    {
        var answer = obj as JsonNode ?? Json.Parse(obj);
        if (!CheckHttpResData(answer) || Room is not { HomeId: not 0 })
            return;
        var data = answer.Object("data");
        if (data.Get("location") is not JsonObject place)
        {
            ToastTips("同步失败，请重新填写位置");
            return;
        }
        App.MessageCenter.Dispatch(
            EventConst.GET_GEO_LOCATION,
            new JsonObject
            {
                ["latitude"] = data.Get("lat")?.DeepClone(),
                ["longitude"] = data.Get("lon")?.DeepClone(),
                ["add"] = $"{place.Get("province")}{place.Get("city")}{place.Get("district")}",
            }
        );
    }
}
