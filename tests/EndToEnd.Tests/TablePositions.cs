/*
 * Checks in two steps that table objects appear at the right pixels. First, Lens projects world
 * places, and the results are compared with pixel positions written down here, for the usual seat
 * and for two other poses. Then the renderer draws one red tile at a time, and the centre of its
 * pixels is compared with what the same Lens says. A failure in the first step therefore points to
 * the layout or the projection, and one in the last test alone to the drawing.
 */
using System.Numerics;
using Lumora.Desktop;
using Lumora.Engine.World;
using SkiaSharp;

namespace Lumora.EndToEnd.Tests;

/// <summary>Screen positions of table objects at 1280 x 720, and that the rendering matches the projection.</summary>
public class TablePositions
{
    /// <summary>
    /// The height of the meld and won points, whose places are written out below instead of being
    /// asked of SampleTable.
    /// </summary>
    private const float Half = .05564f / 2;
    private static readonly Vector2 Size = new(1280, 720);
    /// <summary>
    /// The player's own tiles do not go through the seat's camera: they have a lens of their own,
    /// made from the identity matrix.
    /// </summary>
    private static readonly Lens FromSeat = Lens.At(new(0, 2.22f, -2.29f), 47.09f, Size),
        OwnHand = Lens.From(Matrix4x4.Identity, Size);

    /// <summary>
    /// Each row holds a name, a world place and the expected x and y in pixels. The name also
    /// chooses the lens: a place of the own hand must begin with "own " and no other may.
    /// </summary>
    public static readonly TheoryData<string, Vector3, float, float> Points = new()
    {
        { "table centre", default, 640, 290 },
        { "wall front 1", SampleTable.Wall(Seat.Front, 1, 1), 972, 534 },
        { "wall front 18", SampleTable.Wall(Seat.Front, 18, 1), 308, 534 },
        { "wall top 1", SampleTable.Wall(Seat.Top, 1, 1), 402, 77 },
        { "wall top 18", SampleTable.Wall(Seat.Top, 18, 1), 878, 77 },
        { "wall right 1", SampleTable.Wall(Seat.Right, 1, 1), 924, 102 },
        { "wall right 18", SampleTable.Wall(Seat.Right, 18, 1), 1017, 490 },
        { "river front 1", SampleTable.River(Seat.Front, 1), 558, 380 },
        { "river front 6", SampleTable.River(Seat.Front, 6), 762, 380 },
        { "river front 21", SampleTable.River(Seat.Front, 21), 899, 465 },
        { "river top 1", SampleTable.River(Seat.Top, 1), 710, 201 },
        { "river top 6", SampleTable.River(Seat.Top, 6), 531, 201 },
        { "river right 1", SampleTable.River(Seat.Right, 1), 769, 330 },
        { "river right 6", SampleTable.River(Seat.Right, 6), 757, 201 },
        { "river left 1", SampleTable.River(Seat.Left, 1), 520, 236 },
        { "hand right", SampleTable.HandSlot(Seat.Right, 0), 1110, 484 },
        { "hand right drawn", SampleTable.HandSlot(Seat.Right, 13.5f), 1000, 118 },
        { "hand top", SampleTable.HandSlot(Seat.Top, 0), 843, 38 },
        { "hand top drawn", SampleTable.HandSlot(Seat.Top, 13.5f), 414, 38 },
        { "hand left", SampleTable.HandSlot(Seat.Left, 0), 279, 122 },
        { "hand left drawn", SampleTable.HandSlot(Seat.Left, 13.5f), 168, 490 },
        { "meld front", new(.97f, Half, -.96f), 1159, 637 },
        { "meld right", new(1.14f, Half, .53f), 1074, 142 },
        { "meld top", new(-.97f, Half, .96f), 299, 48 },
        { "meld left", new(-1.14f, Half, -.3f), 123, 376 },
        { "won front", new(.76f, Half, -.78f), 1028, 557 },
        { "won right", new(.955f, Half, .765f), 988, 88 },
        { "won top", new(-.76f, Half, .77f), 363, 87 },
        { "won left", new(-.755f, Half, -.77f), 256, 553 },
        { "own 1", SampleTable.OwnSlot(0), 57, 659 },
        { "own 13", SampleTable.OwnSlot(12), 1113, 659 },
        { "own drawn", SampleTable.OwnSlot(13, drawn: true), 1223, 659 },
    };

    [Theory, MemberData(nameof(Points))]
    public void A_place_appears_where_the_layout_expects_it(string name, Vector3 world, float x, float y)
    {
        Vector2 at = (name.StartsWith("own ") ? OwnHand : FromSeat).ToPicture(world);
        // The distance counts, not each axis: an error of (2, 2) is 2.83 pixels and passes, one of
        // (3, 0) fails.
        Assert.True((at - new Vector2(x, y)).Length() < 3, $"{name} is at {at}, not at {x}, {y}");
    }

    [Fact]
    public void Other_poses_and_window_shapes_keep_their_places()
    {
        // A picture of 4:3 instead of 16:9, with a higher camera and a steeper look down.
        var narrow = Lens.At(new(0, 3, -2.45f), 53.6f, new(1280, 960));
        var room = Lens.At(new(1.39f, 1.13785f, -9.8f), 6.179f, Size);
        Assert.InRange((narrow.ToPicture(default) - new Vector2(640, 391)).Length(), 0, 3);
        Assert.InRange((narrow.ToPicture(SampleTable.River(Seat.Front, 1)) - new Vector2(552, 501)).Length(), 0, 3);
        Assert.InRange((room.ToPicture(default) - new Vector2(451, 370)).Length(), 0, 3);
    }

    /// <summary>A red tile is drawn alone; the centre of its pixels must match the projected position.</summary>
    [Fact]
    public void The_renderer_draws_where_the_lens_says()
    {
        using var camera = new TableCamera();
        foreach (
            Vector3 place in new[]
            {
                SampleTable.River(Seat.Front, 21),
                SampleTable.River(Seat.Top, 6),
                SampleTable.HandSlot(Seat.Left, 3) with
                {
                    Y = .02f,
                },
            }
        )
        {
            // A new table for each place keeps the red tile of the last place out of the sum.
            var table = new SampleTable();
            table.Frame.Tiles.Add(
                new TileInstance
                {
                    Place = Space.Place(place, new(270, 0, 180), .4f),
                    Tint = 0xFF0000FF,
                    Cell = TileFace.Blank,
                }
            );
            using SKBitmap picture = camera.Take(table.Frame);
            Vector2 sum = default;
            int count = 0;
            for (int y = 0; y < picture.Height; y++)
            for (int x = 0; x < picture.Width; x++)
            {
                SKColor pixel = picture.GetPixel(x, y);
                // The limits are wide because light changes the tint: a dark red of (120, 40, 40)
                // still counts, while pale or grey pixels do not.
                if (pixel.Red < 120 || pixel.Green > 40 || pixel.Blue > 40)
                    continue;
                // A pixel's centre lies half a pixel from its corner; without the .5 the mean
                // would be off by that much on both axes.
                sum += new Vector2(x + .5f, y + .5f);
                count++;
            }
            // This comes before the division, which has no meaning for a count of 0. More than
            // 2000 pixels would mean that something besides the tile is red.
            Assert.InRange(count, 20, 2000);
            Assert.InRange((sum / count - FromSeat.ToPicture(place)).Length(), 0, 2.5f);
        }
    }
}
