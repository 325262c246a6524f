namespace Lumora.Client.Helpers;

/// <summary>A place on the earth, in degrees: x is the latitude and y the longitude.</summary>
public sealed class Point(float x, float y)
{
    public float x = x,
        y = y;
}
