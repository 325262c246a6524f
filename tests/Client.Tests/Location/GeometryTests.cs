/*
 * Tests the conversions between the map coordinate systems, the text for a distance, and the
 * reading of players' positions in TablePlaces.
 */
namespace Lumora.Client.Tests.Location;

public sealed class GeometryTests : IDisposable
{
    readonly Game game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Coordinates_convert_there_and_back_and_stay_as_they_are_abroad()
    {
        // The way back is only approximate, hence the wider tolerances. A point outside China must
        // come back exactly equal, without any shift.
        GPSUtil.WGS84_to_GCJ02(39.908, 116.397, out var lat, out var lng);
        Assert.Equal(39.90940, lat, 0.00002);
        Assert.Equal(116.40324, lng, 0.00002);
        GPSUtil.GCJ02_to_Bd09(lat, lng, out var bdLat, out var bdLng);
        Assert.Equal(39.9157, bdLat, 0.0002);
        Assert.Equal(116.4096, bdLng, 0.0002);
        GPSUtil.BD09_to_GCJ02(bdLat, bdLng, out lat, out lng);
        GPSUtil.GCJ02_to_WGS84(lat, lng, out lat, out lng);
        Assert.Equal(39.908, lat, 0.00005);
        Assert.Equal(116.397, lng, 0.00005);
        GPSUtil.WGS84_to_GCJ02(48.85, 2.35, out lat, out lng);
        Assert.Equal((48.85, 2.35), (lat, lng));
    }

    /// <summary>
    /// Digits are cut off, not rounded: 999.6 gives 999m and 1234.567 km gives 1234km. Two decimals
    /// last up to 100 km, then one, and at 1234 km there are none.
    /// </summary>
    [Theory]
    [InlineData(999.6, "999m")]
    [InlineData(1000, "1.00km")]
    [InlineData(100_000, "100.00km")]
    [InlineData(100_500, "100.5km")]
    [InlineData(1_234_567, "1234km")]
    public void Distances_read_shorter_as_they_grow(double metres, string text) => Assert.Equal(text, TablePlaces.ConvS(metres));

    [Theory]
    [InlineData("")]
    [InlineData("here")]
    [InlineData("[23,113]")]
    [InlineData("""{"latitude":"north","longitude":113,"add":"x"}""")]
    [InlineData("""{"latitude":23,"add":"x"}""")]
    [InlineData("""{"latitude":91,"longitude":113,"add":"x"}""")]
    [InlineData("""{"latitude":23,"longitude":1e999,"add":"x"}""")]
    public void A_position_that_is_none_counts_as_unknown(string position)
    {
        // Seat 0 has a valid position, so an unknown distance can only come from seat 1. The bad
        // ones include a latitude above 90 and 1e999, which is too large for a double. The address
        // is dropped with the position, even where "add" is present.
        var places = new TablePlaces([
            new() { Position = """{"latitude":23,"longitude":113}""" },
            new() { Position = position },
            null,
            null,
        ]);
        Assert.Equal((TablePlaces.Unknown, ""), (places.Distance(0, 1), places.Address(1)));
    }
}
