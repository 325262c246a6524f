namespace Lumora.Client.TableUi;

/// <summary>A position in double precision: x is the latitude and y the longitude, in degrees.</summary>
public sealed record LocationPoint(double x, double y)
{
    /// <summary>Reads a position report. Null unless it holds two numbers in range; a coordinate of 0 means no position.</summary>
    public static LocationPoint? From(JsonNode? report)
    {
        double latitude = report.Double("latitude"),
            longitude = report.Double("longitude");
        return latitude is not 0 and >= -90 and <= 90 && longitude is not 0 and >= -180 and <= 180 ? new(latitude, longitude) : null;
    }

    public Point ToPoint() => new((float)x, (float)y);
}
