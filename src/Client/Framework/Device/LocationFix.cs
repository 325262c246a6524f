using System.Globalization;

namespace Lumora.Client.Framework;

/// <summary>A position from the location service, in WGS-84 degrees.</summary>
public readonly record struct LocationFix(float Latitude, float Longitude)
{
    /// <summary>Reads "latitude,longitude". Null unless both are numbers in range; the game takes a 0 for no position.</summary>
    public static LocationFix? Parse(string text) =>
        text.Split(',') is [var first, var second]
        && float.TryParse(first, NumberStyles.Float, CultureInfo.InvariantCulture, out var latitude)
        && float.TryParse(second, NumberStyles.Float, CultureInfo.InvariantCulture, out var longitude)
        && MathF.Abs(latitude) is > 0 and <= 90
        && MathF.Abs(longitude) is > 0 and <= 180
            ? new(latitude, longitude)
            : null;
}
