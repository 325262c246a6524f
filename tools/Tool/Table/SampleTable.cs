/*
 * Turns seats, counts and card numbers into placed tiles in one WorldFrame, which a camera can
 * draw with no game running. Wall, River, HandSlot and OwnSlot only compute positions; the
 * instance methods call them and append the tiles to the lists of the frame. Playing combines
 * these calls into a table in the middle of a round, which callers may alter afterwards. Order
 * matters twice: MarkLast looks for a tile that Rivers has already laid, and LookFromRoom empties
 * the lists, so tiles laid before it are lost.
 */
using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Tool.Table;

enum Seat
{
    Front,
    Right,
    Top,
    Left,
}

/// <summary>Tables laid out by hand, so that the 3D drawing can be looked at and measured without a game.</summary>
sealed class SampleTable
{
    /// <summary>
    /// The first three are the tile's own size, .069 by .0916 by .0428, already multiplied by
    /// OnTable: .069 * 1.3 = .0897. They must change together with OnTable, or tiles in a row would
    /// overlap or stand apart.
    /// </summary>
    const float Width = .0897f,
        Height = .11908f,
        Thickness = .05564f,
        OnTable = 1.3f;
    const float HandScale = 12.7577f,
        HandDistance = 13.4354f;
    const int NoFace = 0;

    public const uint Normal = 0xFFFFFFFF;
    public static readonly uint Selected = Rgb(.384f, .745f, 1),
        Masked = Rgb(.42f, .48f, .47f);

    public WorldFrame Frame { get; } = new() { Dashboard = new DashboardLook("南西北东", 0, 12, 45), Table = Matrix4x4.Identity };

    public SampleTable() => LookFromSeat();

    /// <summary>
    /// Red goes into the lowest byte and a full alpha into the highest, so Selected becomes
    /// 0xFFFFBE62: red 98, green 190, blue 255. Each part must lie between 0 and 1, or it would
    /// spill into its neighbour's byte.
    /// </summary>
    static uint Rgb(float red, float green, float blue) =>
        (uint)MathF.Round(red * 255) | (uint)MathF.Round(green * 255) << 8 | (uint)MathF.Round(blue * 255) << 16 | 0xFF000000;

    // ---- cameras ----

    public void LookFromSeat() => Look(new(0, 2.22f, -2.29f), 47.09f);

    public void LookFromRoom()
    {
        Look(new(1.39f, 1.13785f, -9.8f), 6.179f);
        Frame.Table = Space.Turn(0, -38, 0);
        Frame.Decorations = Decorations.All;
        Frame.Tiles.Clear();
        Frame.OwnTiles.Clear();
        Frame.Markers.Clear();
    }

    void Look(Vector3 eye, float tilt) => Frame.Camera = Space.Place(eye, new(tilt, 0, 0));

    // ---- tiles ----

    void Put(Vector3 at, Vector3 turn, int card, float scale = OnTable, uint tint = Normal, float edge = 0) =>
        Frame.Tiles.Add(
            new TileInstance
            {
                Place = Space.Place(at, turn, scale),
                Tint = tint,
                Cell = TileFace.Cell(card),
                Edge = edge,
            }
        );

    /// <summary>
    /// Pairs are centred on 9.5, so 1 to 18 lie evenly about the middle: pair 1 gives -8.5 *
    /// .0760725 = -.647, which Front negates to x = .647. Any level other than 0 gets the upper
    /// height.
    /// </summary>
    public static Vector3 Wall(Seat seat, int pair, int level)
    {
        float along = (pair - 9.5f) * .0760725f,
            y = level == 0 ? .0235935f : .0707805f;
        return seat switch
        {
            Seat.Front => new(-along, y, -.756f),
            Seat.Right => new(.756f, y, -along),
            Seat.Top => new(along, y, .756f),
            _ => new(-.756f, y, along),
        };
    }

    /// <summary>
    /// Builds from the bottom: levels 1 lays only the lower tile of the pair, 2 lays both and 0
    /// lays none.
    /// </summary>
    public void Walls(Seat seat, int pair, int levels)
    {
        for (int level = 0; level < levels; level++)
            Put(
                Wall(seat, pair, level),
                new(
                    90,
                    seat switch
                    {
                        Seat.Front => 0,
                        Seat.Right => 270,
                        Seat.Top => 180,
                        _ => 90,
                    },
                    0
                ),
                NoFace,
                1.1025f
            );
    }

    /// <summary>
    /// Numbers start at 1. Rows hold 6, 6 and 9 tiles, and number 22 begins a second layer on top
    /// of the first. Number 10 gives n = 9, row 1, column 3; for Front that is x = -.18 + 3 * .0897
    /// = .0891 and z = -(.3114 + .11908) = -.43048.
    /// </summary>
    public static Vector3 River(Seat seat, int number)
    {
        int layer = (number - 1) / 21,
            n = (number - 1) % 21,
            row = n < 6 ? 0
            : n < 12 ? 1
            : 2,
            column = n - row * 6;
        var (first, near) = seat switch
        {
            Seat.Front => (-.18f, .3114f),
            Seat.Top => (-.175f, .292f),
            _ => (-.1590363f, .2932068f),
        };
        float u = first + Width * column,
            v = near + Height * row,
            y = (layer + .5f) * Thickness;
        return seat switch
        {
            Seat.Front => new(u, y, -v),
            Seat.Right => new(v, y, u),
            Seat.Top => new(-u, y, v),
            _ => new(-v, y, -u),
        };
    }

    static Vector3 FaceUp(Seat seat) =>
        new(
            270,
            0,
            seat switch
            {
                Seat.Right => 90,
                Seat.Left => 270,
                _ => 180,
            }
        );

    /// <summary>
    /// Numbering begins anew with each call, so a second call for the same seat would put its tiles
    /// into the places of the first.
    /// </summary>
    public void Rivers(Seat seat, params int[] cards)
    {
        for (int i = 0; i < cards.Length; i++)
            Put(River(seat, i + 1), FaceUp(seat), cards[i]);
    }

    /// <summary>Lays one tile open on the cloth.</summary>
    public void Lay(int card, Vector3 at) => Put(at with { Y = Thickness / 2 }, FaceUp(Seat.Front), card);

    /// <summary>The last tile of this river gets the gold edge and the marker.</summary>
    public void MarkLast(Seat seat, int number)
    {
        Vector3 at = River(seat, number);
        // The tile is found by its place, as the list does not tell seats apart. With no tile
        // there the index is -1 and the next line throws.
        int index = Frame.Tiles.FindIndex(tile => (tile.Place.Translation - at).Length() < .001f);
        Frame.Tiles[index] = Frame.Tiles[index] with { Edge = 1 };
        Frame.Markers.Add(Matrix4x4.CreateTranslation(at + new Vector3(0, .036f, 0)));
    }

    /// <summary>
    /// Only Right and Top have arms of their own; Front would get the places of Left. Slot 7.5
    /// falls on the centre, and Height / 2 makes the tile stand on the cloth.
    /// </summary>
    public static Vector3 HandSlot(Seat seat, float slot)
    {
        var centre = seat switch
        {
            Seat.Right => new Vector2(.95f, .05f),
            Seat.Top => new(-.1f, .959f),
            _ => new(-.95f, -.1f),
        };
        var along = seat switch
        {
            Seat.Right => new Vector2(0, 1),
            Seat.Top => new(-1, 0),
            _ => new(0, -1),
        };
        Vector2 at = centre + along * (slot - 7.5f) * Width;
        return new(at.X, Height / 2, at.Y);
    }

    public void Hand(Seat seat, int count, bool drawn = false)
    {
        var turn = new Vector3(
            0,
            seat switch
            {
                Seat.Right => 90,
                Seat.Top => 0,
                _ => 270,
            },
            0
        );
        for (int i = 0; i < count; i++)
            Put(HandSlot(seat, i), turn, NoFace);
        // The last tile of the row is in slot count - 1, so this one is 1.5 widths further on,
        // which leaves a gap of half a tile.
        if (drawn)
            Put(HandSlot(seat, count + .5f), turn, NoFace);
    }

    /// <summary>First meld of a seat; side -1 or 1 lays the claimed tile across at that end.</summary>
    public void Meld(Seat seat, int[] cards, int side)
    {
        var (area, yaw) = seat switch
        {
            Seat.Front => (new Vector3(.97f, 0, -.96f), 0),
            Seat.Right => (new Vector3(1.14f, 0, .53f), 270),
            Seat.Top => (new Vector3(-.97f, 0, .96f), 180),
            _ => (new Vector3(-1.14f, 0, -.3f), 90),
        };
        // The turn comes first and the shift second; the other way round, the group would swing
        // about the middle of the table.
        Matrix4x4 group = Space.Turn(0, yaw, 0) * Matrix4x4.CreateTranslation(area);
        // Half the difference between a tile's length and width, .01469. Moved back by it, the
        // tile lying across lines up with the edge of the others; moving the whole row by it along
        // x keeps the meld centred. With side 1 the centres are at -.10439, -.01469 and .0897, and
        // the row reaches from -.14924 to .14924.
        const float across = (Height - Width) / 2;
        for (int i = 0; i < 3; i++)
        {
            var at = new Vector3((i - 1) * Width, Thickness / 2, 0);
            var turn = new Vector3(-90, 0, 180);
            if (side != 0 && i - 1 == side)
                (at, turn) = (new(side * (Width + Height) / 2, Thickness / 2, -across), new(-90, side * 90, 180));
            at.X -= side * across;
            Frame.Tiles.Add(
                new TileInstance
                {
                    Place = Space.Place(at, turn, OnTable) * group,
                    Tint = Normal,
                    Cell = TileFace.Cell(cards[i]),
                }
            );
        }
    }

    public void Won(Seat seat, int card)
    {
        Vector3 at = seat switch
        {
            Seat.Front => new(.76f, 0, -.78f),
            Seat.Right => new(.955f, 0, .765f),
            Seat.Top => new(-.76f, 0, .77f),
            _ => new(-.755f, 0, -.77f),
        };
        // Half the thickness at scale 1.2, which rests the tile on the cloth; Thickness would not
        // fit, as it holds for OnTable.
        Put(at + new Vector3(0, .0428f * 1.2f / 2, 0), FaceUp(seat), card, 1.2f);
    }

    /// <summary>
    /// Slot 6.625 is at x = 0, and each slot is .069 * HandScale = .88 wide. The drawn tile stands
    /// a quarter of a slot further on, a raised one .03 * HandScale = .38 higher. The shift is in
    /// hundredths, so 37 moves the row by .37.
    /// </summary>
    public static Vector3 OwnSlot(float slot, bool drawn = false, bool raised = false, float shift = 0) =>
        new(
            (slot + .5f - 7.125f + (drawn ? .25f : 0)) * .069f * HandScale + shift / 100,
            (.0916f * .525f - 3.6f / HandScale + (raised ? .03f : 0)) * HandScale,
            HandDistance
        );

    public void Own(int[] cards, bool drawn, float shift = 0, int raised = -1, Func<int, uint>? tint = null)
    {
        for (int i = 0; i < cards.Length; i++)
        {
            // Only the last card can stand apart as the drawn one. The index i also picks the
            // raised tile and the tint; a raised of -1 matches none.
            Matrix4x4 place = Space.Place(OwnSlot(i, drawn && i == cards.Length - 1, i == raised, shift), new(14, 180, 0), HandScale);
            Frame.OwnTiles.Add(
                new TileInstance
                {
                    Place = place,
                    Tint = tint?.Invoke(i) ?? Normal,
                    Cell = TileFace.Cell(cards[i]),
                }
            );
        }
    }

    // ---- whole tables ----

    public static SampleTable Playing(Func<int, uint>? tint = null, int raised = -1)
    {
        var table = new SampleTable();
        for (int pair = 15; pair <= 17; pair++)
            table.Walls(Seat.Right, pair, pair == 15 ? 1 : 2);
        for (int pair = 1; pair <= 17; pair++)
            table.Walls(Seat.Front, pair, 2);
        for (int pair = 1; pair <= 3; pair++)
            table.Walls(Seat.Left, pair, 2);
        table.Rivers(Seat.Front, 9, 31, 33, 19, 1, 11, 29, 8, 32, 27);
        table.Rivers(Seat.Right, 34, 32, 1, 9, 21, 17, 35, 11, 22);
        table.Rivers(Seat.Top, 33, 31, 21, 12, 36, 9, 19, 2, 37, 6);
        table.Rivers(Seat.Left, 32, 37, 34, 29, 28, 1, 16, 36, 15);
        foreach (Seat seat in new[] { Seat.Right, Seat.Top, Seat.Left })
            table.Hand(seat, 10);
        table.Meld(Seat.Front, [35, 35, 35], 0);
        table.Meld(Seat.Right, [26, 25, 24], -1);
        table.Meld(Seat.Top, [17, 17, 17], 0);
        table.Meld(Seat.Left, [18, 18, 18], 1);
        table.Own([2, 3, 4, 5, 5, 12, 13, 14, 23, 24, 25], true, 37, raised, tint);
        // Comes after Rivers, and 9 is the length of Left's river above; both must change
        // together.
        table.MarkLast(Seat.Left, 9);
        return table;
    }
}
