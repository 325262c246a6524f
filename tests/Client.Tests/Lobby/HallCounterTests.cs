using Lumora.Engine.Testing;
using SkiaSharp;

namespace Lumora.Client.Tests.Lobby;

/// <summary>The wooden counter along the bottom of the older lobby.</summary>
public sealed class HallCounterTests
{
    const int Width = 1560,
        Height = 720;

    [Fact]
    public void The_counter_spans_the_screen_on_the_level_map()
    {
        var map = Sample.All(typeof(App).Assembly).Single(sample => sample.FileName == "HallView-level-map");
        using var shown = new Showcase(map, Game.Assets, Width, Height, scene: "").Wait(1);
        using var picture = SKBitmap.Decode(shown.Picture());
        // A row of its top board, just above the buttons.
        var row = Enumerable.Range(0, Width).Select(x => picture.GetPixel(x, Height - 105));
        Assert.All(row, pixel => Assert.True(pixel.Red > pixel.Green, $"{pixel} is not wood"));
    }
}
