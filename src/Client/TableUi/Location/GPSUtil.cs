namespace Lumora.Client.TableUi;

/// <summary>Converts between WGS-84 (the device's), GCJ-02 (the one that is reported) and BD-09 coordinates. Latitude comes first.</summary>
public static class GPSUtil
{
    const double PI = Math.PI,
        X_PI = PI * 3000 / 180;

    // The ellipsoid of the GCJ-02 offset: semi-major axis in metres, and eccentricity squared.
    const double A = 6378245.0,
        EE = 0.006693421622965943;

    const double LON_BOUNDARY_MIN = 72.004,
        LON_BOUNDARY_MAX = 137.8347,
        LAT_BOUNDARY_MIN = 0.8293,
        LAT_BOUNDARY_MAX = 55.8271;

    /// <summary>True outside the area in which GCJ-02 differs from WGS-84.</summary>
    public static bool OutOfChina(double gpsLat, double gpsLng) =>
        gpsLat is < LAT_BOUNDARY_MIN or > LAT_BOUNDARY_MAX || gpsLng is < LON_BOUNDARY_MIN or > LON_BOUNDARY_MAX;

    public static void WGS84_to_GCJ02(double wgsLat, double wgsLng, out double gcjLat, out double gcjLng)
    {
        gcjLat = wgsLat;
        gcjLng = wgsLng;
        if (OutOfChina(wgsLat, wgsLng))
            return;
        var (x, y) = (wgsLng - 105, wgsLat - 35);
        var (sin, cos) = Math.SinCos(wgsLat / 180 * PI);
        var magic = 1 - EE * sin * sin;
        var sqrtMagic = Math.Sqrt(magic);
        gcjLat += TransformLat(x, y) * 180 / (A * (1 - EE) / (magic * sqrtMagic) * PI);
        gcjLng += TransformLon(x, y) * 180 / (A / sqrtMagic * cos * PI);
    }

    /// <summary>One correction step: exact to a few metres.</summary>
    [CalledByPatches]
    public static void GCJ02_to_WGS84(double gcjLat, double gcjLng, out double wgsLat, out double wgsLng)
    {
        WGS84_to_GCJ02(gcjLat, gcjLng, out var lat, out var lng);
        wgsLat = 2 * gcjLat - lat;
        wgsLng = 2 * gcjLng - lng;
    }

    [CalledByPatches]
    public static void GCJ02_to_Bd09(double gcjLat, double gcjLng, out double bdLat, out double bdLng)
    {
        var (lat, lng) = Twist(gcjLng, gcjLat, 1);
        bdLat = lat + 0.006;
        bdLng = lng + 0.0065;
    }

    [CalledByPatches]
    public static void BD09_to_GCJ02(double bdLat, double bdLng, out double gcjLat, out double gcjLng) =>
        (gcjLat, gcjLng) = Twist(bdLng - 0.0065, bdLat - 0.006, -1);

    /// <summary>The BD-09 offset in polar form, added (1) or taken away (-1).</summary>
    static (double Lat, double Lng) Twist(double x, double y, int sign)
    {
        var z = Math.Sqrt(x * x + y * y) + sign * 0.00002 * Math.Sin(y * X_PI);
        var theta = Math.Atan2(y, x) + sign * 0.000003 * Math.Cos(x * X_PI);
        return (z * Math.Sin(theta), z * Math.Cos(theta));
    }

    static double TransformLat(double x, double y) =>
        -100 + 2 * x + 3 * y + 0.2 * y * y + 0.1 * x * y + 0.2 * Math.Sqrt(Math.Abs(x)) + Waves(x, y, 160, 320);

    static double TransformLon(double x, double y) =>
        300 + x + 2 * y + 0.1 * x * x + 0.1 * x * y + 0.1 * Math.Sqrt(Math.Abs(x)) + Waves(x, x, 150, 300);

    /// <summary>The periodic terms that both offsets share; <paramref name="t"/> is the coordinate being offset.</summary>
    static double Waves(double x, double t, double medium, double wide)
    {
        var fine = 20 * Math.Sin(6 * PI * x) + 20 * Math.Sin(2 * PI * x);
        var middle = 20 * Math.Sin(PI * t) + 40 * Math.Sin(PI * t / 3);
        var coarse = medium * Math.Sin(PI * t / 12) + wide * Math.Sin(PI * t / 30);
        return (fine + middle + coarse) * 2 / 3;
    }
}
