/*
 * Turns fixed measures into vertices and triangles for the tiles, the table and its stools, the
 * marker, the wall and the floor. Each method that returns a MeshBuilder fills a new one, and
 * TableRenderer hands these methods to its Mesh objects as makers. A builder's Colour holds for
 * the shapes added after it, so it is set first. The cloth lies at height 0 and z grows towards
 * the wall. Rim, underframe, cloth and dashboard join only because their numbers agree, and the
 * renderer places them by the table's matrix, while wall and floor stay where they are built.
 */
using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render;

/// <summary>Builds the meshes of everything in the room. The numbers are its measures; the table's middle is at 0.</summary>
static class TableMeshes
{
    /// <summary>
    /// The rims' profiles count outwards from HalfX and HalfZ. The cloth goes .005 further, to x =
    /// 1.275, so its edge ends inside the rim, whose inner face crosses the cloth's height about
    /// .01 before HalfX.
    /// </summary>
    public const float HalfX = 1.27f,
        HalfZ = 1.07f,
        HalfDashboard = .215f,
        ClothX = HalfX + .005f;

    const float ClothZ = HalfZ + .005f,
        Corner = .07f,
        Floor = -1.9f,
        Wall = 7;

    /// <summary>The part of the floor that the table hides from the player's place.</summary>
    const float HiddenX = 2.1f,
        HiddenNear = -.2f,
        HiddenFar = 3.3f;

    /// <summary>An alpha that makes the wood shader draw a glaze, or the cover of a cushion.</summary>
    const int Glazed = 253;

    /// <summary>The same for gold, whose colour the shader knows.</summary>
    static readonly uint Gold = MeshBuilder.Rgba(255, 255, 255, 254);

    static readonly uint PaleGlaze = MeshBuilder.Rgba(206, 228, 220, Glazed);

    /// <summary>
    /// The renderer takes bevel 1 for the tiles on the table and 3 for the player's own; size and
    /// rounding are the same for both.
    /// </summary>
    public static MeshBuilder Tile(int bevel)
    {
        var mesh = new MeshBuilder();
        mesh.RoundedBox(TileShape.Size, .0052f, bevel);
        return mesh;
    }

    /// <summary>From the cloth up over a soft round top and down outside, with a thin gold inlay in its middle.</summary>
    public static MeshBuilder Rim()
    {
        var mesh = new MeshBuilder { Colour = MeshBuilder.Rgba(168, 150, 140) };
        mesh.Frame(
            HalfX,
            HalfZ,
            Corner,
            [
                (-.012f, -.004f),
                (0, .016f),
                (.005f, .024f),
                (.014f, .029f),
                (.088f, .031f),
                (.102f, .026f),
                (.110f, .014f),
                (.112f, -.045f),
                (.104f, -.062f),
                (.085f, -.070f),
            ],
            8
        );
        // Between .049 and .057 the wood below is about .0300 to .0302 high, so feet at .0302 just
        // clear it and the top at .0318 stands out; a lower inlay would sink into the wood.
        mesh.Colour = Gold;
        mesh.Frame(HalfX, HalfZ, Corner, [(.049f, .0302f), (.0505f, .0318f), (.0555f, .0318f), (.057f, .0302f)], 8);
        return mesh;
    }

    /// <summary>A broad rim of pale glaze between two gold lines, with a lotus flower on each corner.</summary>
    public static MeshBuilder LotusRim()
    {
        var mesh = new MeshBuilder { Colour = PaleGlaze };
        mesh.Frame(
            HalfX,
            HalfZ,
            Corner,
            [
                (-.012f, -.004f),
                (0, .018f),
                (.010f, .028f),
                (.03f, .031f),
                (.10f, .031f),
                (.135f, .02f),
                (.146f, 0),
                (.14f, -.045f),
                (.085f, -.070f),
            ],
            8
        );
        // The band's feet at .0305 lie under the glaze, which is flat at .031 here, so no gap
        // shows where it rises to .0325.
        mesh.Colour = MeshBuilder.Rgba(214, 120, 150, Glazed);
        mesh.Frame(HalfX, HalfZ, Corner, [(.05f, .0305f), (.054f, .0325f), (.076f, .0325f), (.08f, .0305f)], 8);
        mesh.Colour = Gold;
        foreach (float at in new[] { .022f, .10f })
            mesh.Frame(HalfX, HalfZ, Corner, [(at, .0295f), (at + .002f, .033f), (at + .007f, .033f), (at + .009f, .0295f)], 8);
        foreach (float x in new[] { -1f, 1 })
        foreach (float z in new[] { -1f, 1 })
            Flower(mesh, new(x * (HalfX + .04f), .032f, z * (HalfZ + .04f)));
        return mesh;
    }

    /// <summary>
    /// Stacks a flat leaf, a ring of petals and a gold heart, each a profile of radius and height
    /// turned about an upright axis.
    /// </summary>
    static void Flower(MeshBuilder mesh, Vector3 at)
    {
        mesh.Colour = MeshBuilder.Rgba(60, 150, 120, Glazed);
        mesh.Lathe([(.112f, -.004f), (.118f, .006f), (.10f, .006f), (0, .003f)], at, 20);
        mesh.Colour = MeshBuilder.Rgba(250, 160, 190, Glazed);
        for (int petal = 0; petal < 7; petal++)
        {
            // Petal centres stand .052 from the middle, 360 / 7 = 51.4 degrees and so about .045
            // apart. At .054 wide the petals overlap and close the ring.
            var (sin, cos) = MathF.SinCos(petal * MathF.Tau / 7);
            mesh.Lathe([(.012f, 0), (.027f, .014f), (.024f, .03f), (.011f, .046f), (0, .056f)], at + new Vector3(cos, 0, sin) * .052f, 10);
        }
        mesh.Colour = Gold;
        mesh.Lathe([(.02f, 0), (.032f, .044f), (0, .048f)], at, 12);
    }

    /// <summary>Waist, apron, legs and four stools: the parts hidden below the table during play.</summary>
    public static MeshBuilder Underframe(DeskKind kind)
    {
        var mesh = new MeshBuilder { Colour = MeshBuilder.Rgba(150, 130, 118) };
        // The waist starts at (.085, -.07), where both rims end, and stops at (.085, -.135), where
        // the apron begins. Move such a point in all the profiles that meet there, or a slit
        // opens.
        mesh.Frame(HalfX, HalfZ, .06f, [(.085f, -.07f), (.060f, -.072f), (.058f, -.13f), (.085f, -.135f)], 6);
        mesh.Colour = kind == DeskKind.Lotus ? PaleGlaze : MeshBuilder.Rgba(235, 215, 200);
        mesh.Frame(
            HalfX,
            HalfZ,
            Corner,
            [(.085f, -.135f), (.100f, -.142f), (.104f, -.155f), (.098f, -.30f), (.080f, -.315f), (.05f, -.315f)],
            6
        );
        // Legs have no top face: they begin at -.30, behind the apron, which reaches down to
        // -.315.
        foreach (float x in new[] { -1f, 1 })
        foreach (float z in new[] { -1f, 1 })
            Leg(mesh, x * (HalfX - .045f), z * (HalfZ - .045f));
        // Each stool stands .59 beyond HalfX or HalfZ. Less its widest radius of .298 and the
        // rosewood rim's .112, that leaves .18 free. These are plain numbers, so they do not
        // follow a change of the table's size.
        foreach (var (x, z) in new[] { (-1.86f, 0f), (1.86f, 0f), (0f, 1.66f), (0f, -1.66f) })
            Stool(mesh, new(x, 0, z));
        return mesh;
    }

    static void Leg(MeshBuilder mesh, float x, float z)
    {
        (float Y, float Radius)[] rings =
        [
            (-.30f, .102f),
            (-.55f, .084f),
            (-1.0f, .064f),
            (-1.5f, .058f),
            (-1.74f, .068f),
            (-1.84f, .080f),
            (Floor, .068f),
        ];
        // Neighbouring rings are joined by a band with vertices of its own, so seven rings give
        // six bands.
        const int around = 16;
        for (int ring = 0; ring + 1 < rings.Length; ring++)
        {
            int lastA = -1,
                lastB = -1;
            // The last step repeats the first position with a picture coordinate of .8 instead of
            // 0; without that extra vertex the whole picture would run backwards across the
            // closing quad.
            for (int i = 0; i <= around; i++)
            {
                float angle = (i + .5f) * MathF.Tau / around,
                    cos = MathF.Cos(angle),
                    sin = MathF.Sin(angle);
                // a square with round corners, as a superellipse
                float reach = MathF.Pow(MathF.Pow(MathF.Abs(cos), 5) + MathF.Pow(MathF.Abs(sin), 5), -.2f);
                // Along an axis reach is 1, at 45 degrees it is (2 × .177) to the power -.2, about
                // 1.23; a sharp square would have 1.41 there, a circle 1.
                Vector2 a = new Vector2(cos, sin) * reach * rings[ring].Radius,
                    b = new Vector2(cos, sin) * reach * rings[ring + 1].Radius;
                // One level normal serves both ends of the band, so the light ignores the leg's
                // taper.
                var normal = new Vector3(a.X, 0, a.Y);
                int idA = mesh.Add(new(x + a.X, rings[ring].Y, z + a.Y), normal, new(rings[ring].Y, i * .05f));
                int idB = mesh.Add(new(x + b.X, rings[ring + 1].Y, z + b.Y), normal, new(rings[ring + 1].Y, i * .05f));
                if (i > 0)
                    mesh.Quad(lastA, idA, idB, lastB);
                (lastA, lastB) = (idA, idB);
            }
        }
    }

    static void Stool(MeshBuilder mesh, Vector3 at)
    {
        // Heights in these profiles count from the cloth, not from the floor, since the caller
        // passes y = 0.
        mesh.Colour = MeshBuilder.Rgba(122, 176, 158, Glazed); // celadon
        mesh.Lathe(
            [
                (0, Floor),
                (.215f, Floor),
                (.225f, -1.885f),
                (.225f, -1.86f),
                (.247f, -1.80f),
                (.287f, -1.64f),
                (.298f, -1.48f),
                (.287f, -1.32f),
                (.247f, -1.16f),
                (.225f, -1.10f),
                (.225f, -1.075f),
                (.215f, -1.06f),
            ],
            at,
            28
        );
        // At the bands' heights the body's radius is about .2495, so they stand out by .006.
        mesh.Colour = Gold;
        foreach (float y in new[] { -1.79f, -1.17f })
            mesh.Lathe([(.2505f, y - .006f), (.2555f, y - .004f), (.2555f, y + .004f), (.2505f, y + .006f)], at, 28);
        // The body ends as an open edge of radius .215 at -1.06. The cushion starts .004 lower,
        // inside it, and closes the top.
        mesh.Colour = MeshBuilder.Rgba(176, 70, 50, Glazed); // the cushion
        mesh.Lathe([(.212f, -1.064f), (.238f, -1.055f), (.246f, -1.032f), (.238f, -1.008f), (.20f, -.990f), (0, -.982f)], at, 28);
    }

    /// <summary>The cloth is open below the dashboard, for the well of the dice.</summary>
    public static MeshBuilder Cloth()
    {
        // Must stay below HalfDashboard: .19 against .215 lets the dashboard cover the hole's edge
        // by .025 on each side.
        const float hole = .19f;
        var mesh = new MeshBuilder();
        // Picture coordinates come from the place on the whole cloth, so the picture runs on
        // across the pieces: x = -.19 gives 1.085 / 2.55 = .425 in each piece that ends there. The
        // far edge gets row 0.
        void Piece(float x0, float z0, float x1, float z1) =>
            mesh.Plane(
                new(x0, z0),
                new(x1, z1),
                0,
                new((x0 + ClothX) / (2 * ClothX), (ClothZ - z1) / (2 * ClothZ)),
                new((x1 + ClothX) / (2 * ClothX), (ClothZ - z0) / (2 * ClothZ))
            );
        Piece(-ClothX, -ClothZ, ClothX, -hole);
        Piece(-ClothX, hole, ClothX, ClothZ);
        Piece(-ClothX, -hole, -hole, hole);
        Piece(hole, -hole, ClothX, hole);
        return mesh;
    }

    /// <summary>
    /// Maps a place on the table to the dashboard's picture: the middle to (.5, .5), x = .215 to 1
    /// and z = .215 to 0, as the top row is the far one. Places beyond the dashboard fall outside 0
    /// to 1.
    /// </summary>
    public static Vector2 OnDashboard(float x, float z) => new(.5f + x / (2 * HalfDashboard), .5f - z / (2 * HalfDashboard));

    public static MeshBuilder Dashboard()
    {
        var mesh = new MeshBuilder();
        mesh.RoundedBox(new(2 * HalfDashboard, .03f, 2 * HalfDashboard), .008f, 3, new(0, .002f, 0));
        // Replaces the box's picture coordinates by a view from straight above. The span refers to
        // the list's own storage, so the vertices change in place; the list must not grow
        // meanwhile.
        foreach (ref Vertex vertex in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(mesh.Vertices))
            vertex.Picture = OnDashboard(vertex.Position.X, vertex.Position.Z);
        return mesh;
    }

    /// <summary>The wall behind the table, with the picture of the moon gate; for the widest screens its windows go on at both ends.</summary>
    public static MeshBuilder Room()
    {
        // The middle piece is 21 wide and 7.4 high, the proportions of the 2100 by 740 wall
        // picture, so nothing is stretched.
        const float left = -9,
            right = 12,
            more = 6.5f,
            seen = more / (right - left);
        var mesh = new MeshBuilder();
        void Piece(float x0, float x1, float u0, float u1) =>
            mesh.Quad(
                mesh.Add(new(x0, Floor, Wall), -Vector3.UnitZ, new(u0, 1)),
                mesh.Add(new(x1, Floor, Wall), -Vector3.UnitZ, new(u1, 1)),
                mesh.Add(new(x1, 5.5f, Wall), -Vector3.UnitZ, new(u1, 0)),
                mesh.Add(new(x0, 5.5f, Wall), -Vector3.UnitZ, new(u0, 0))
            );
        Piece(left, right, 0, 1);
        // The end pieces run the picture backwards from the seam, so both sides of a seam show the
        // same column. Each mirrors 6.5 / 21 = .31 of the width.
        Piece(left - more, left, seen, 0);
        Piece(right, right + more, 1, 1 - seen);
        return mesh;
    }

    /// <summary>The floor round the table; what the table hides from the player's place is a mesh of its own.</summary>
    public static MeshBuilder FloorAround()
    {
        var mesh = new MeshBuilder();
        const float left = -16,
            right = 19,
            near = -12;
        // Four pieces leave out just the rectangle that FloorBelow fills; both take its edges from
        // the Hidden constants, so they meet without gap or overlap.
        mesh.Plane(new(left, near), new(-HiddenX, Wall), Floor, default, Vector2.One);
        mesh.Plane(new(HiddenX, near), new(right, Wall), Floor, default, Vector2.One);
        mesh.Plane(new(-HiddenX, HiddenFar), new(HiddenX, Wall), Floor, default, Vector2.One);
        mesh.Plane(new(-HiddenX, near), new(HiddenX, HiddenNear), Floor, default, Vector2.One);
        return mesh;
    }

    /// <summary>
    /// Kept apart so that the renderer can leave it out when the frame's decorations do not ask for
    /// it.
    /// </summary>
    public static MeshBuilder FloorBelow()
    {
        var mesh = new MeshBuilder();
        mesh.Plane(new(-HiddenX, HiddenNear), new(HiddenX, HiddenFar), Floor, default, Vector2.One);
        return mesh;
    }

    /// <summary>
    /// Sides share no vertices, so each keeps its own normal and the edges look sharp.
    /// </summary>
    public static MeshBuilder Marker()
    {
        var mesh = new MeshBuilder();
        foreach (MarkerShape.Side side in MarkerShape.Sides)
            mesh.Triangle(
                mesh.Add(side.A, side.Normal, default),
                mesh.Add(side.B, side.Normal, default),
                mesh.Add(side.C, side.Normal, default)
            );
        return mesh;
    }
}
