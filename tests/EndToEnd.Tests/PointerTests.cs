using System.Numerics;
using Lumora.Desktop.Machine;

namespace Lumora.EndToEnd.Tests;

public sealed class PointerTests
{
    /// <summary>On a Retina display a window of 1280 x 720 points has four times as many pixels.</summary>
    [Theory]
    [InlineData(1, 100, 620)]
    [InlineData(2, 200, 1240)]
    public void The_pointer_is_the_pixel_under_the_mouse(float pixelsPerPoint, float x, float y) =>
        Assert.Equal(new Vector2(x, y), WindowInput.ToPixels(new(100, 100), new(1280, 720), new Vector2(1280, 720) * pixelsPerPoint));
}
