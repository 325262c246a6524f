using System.Numerics;

namespace Lumora.Desktop.Render;

/// <summary>
/// The mesh of the opening dashboard: a ring, four petals as its cover, a well and the dice. A vertex's red channel selects the part
/// it moves with, and the green one its material.
/// </summary>
static class DiceMeshes
{
    /// <summary>Half the width of the opening, and the height of the cover over it.</summary>
    public const float Open = .0915f,
        Top = .017f;

    /// <summary>Parts that move on their own; dice.vs knows their numbers.</summary>
    public const int Still = 0,
        FirstPetal = 1,
        Ground = 5,
        LeftDie = 6,
        RightDie = 7,
        Parts = 8;

    enum Stuff
    {
        Plate,
        Well,
        Die,
    }

    const float Slot = .007f; // the petals slide away below the ring

    public static MeshBuilder All()
    {
        var mesh = new MeshBuilder();
        Take(mesh, Still, Stuff.Plate);
        AddRing(mesh);
        for (int quarter = 0; quarter < 4; quarter++)
        {
            Take(mesh, FirstPetal + quarter, Stuff.Plate);
            AddPetal(mesh, quarter);
        }
        Take(mesh, Still, Stuff.Well);
        AddWell(mesh);
        Take(mesh, Ground, Stuff.Well);
        mesh.Plane(new(-Open), new(Open), 0, new(2), new(3));
        foreach (int die in new[] { LeftDie, RightDie })
        {
            Take(mesh, die, Stuff.Die);
            mesh.RoundedBox(new(.062f), .010f, 4);
        }
        return mesh;
    }

    static void Take(MeshBuilder mesh, int part, Stuff stuff) => mesh.Colour = MeshBuilder.Rgba(part, (int)stuff, 0);

    static void AddRing(MeshBuilder mesh)
    {
        const float rim = TableMeshes.HalfDashboard,
            round = .008f,
            flat = .207f;
        Strip(mesh, [(rim, .001f), (rim, Top - round)], TableMeshes.OnDashboard);
        Strip(mesh, [(rim, Top - round), (.2127f, Top - .0023f), (flat, Top)], TableMeshes.OnDashboard);
        Strip(mesh, [(flat, Top), (Open, Top)], TableMeshes.OnDashboard);
        Strip(mesh, [(Open, Top), (Open, Top - Slot)], TableMeshes.OnDashboard, inwards: true);
    }

    /// <summary>A quarter of the cover, near side; it shows the part of the picture over which it lies once turned.</summary>
    static void AddPetal(MeshBuilder mesh, int quarter)
    {
        Matrix4x4 turned = Matrix4x4.CreateRotationY(quarter * MathF.PI / 2);
        Vector3 a = new(-Open + .0006f, 0, -Open),
            b = new(Open - .0006f, 0, -Open),
            tip = new(0, 0, -.0004f),
            down = new(0, -.005f, 0);
        int Corner(Vector3 at)
        {
            Vector3 lies = Vector3.Transform(at, turned);
            return mesh.Add(at, Vector3.UnitY, TableMeshes.OnDashboard(lies.X, lies.Z));
        }
        mesh.Triangle(Corner(a), Corner(b), Corner(tip));
        foreach (var (p, q) in new[] { (a, tip), (tip, b) })
        {
            Vector3 side = Vector3.Normalize(Vector3.Cross(q - p, Vector3.UnitY));
            if (side.Z < 0)
                side = -side;
            var dark = new Vector2(.02f);
            mesh.Quad(mesh.Add(p, side, dark), mesh.Add(q, side, dark), mesh.Add(q + down, side, dark), mesh.Add(p + down, side, dark));
        }
    }

    /// <summary>Slot and wall of the well; u names the material: below .5 the slot, then the wall, above 1.5 the floor.</summary>
    static void AddWell(MeshBuilder mesh)
    {
        static Vector2 SlotWall(float x, float z) => default;
        const float slotEnd = Open + .02f,
            slotFloor = .002f,
            depth = -.09f;
        Strip(mesh, [(slotEnd, Top - Slot), (slotEnd, slotFloor)], SlotWall, inwards: true);
        Strip(mesh, [(slotEnd, slotFloor), (Open, slotFloor)], SlotWall);
        Strip(mesh, [(Open, slotFloor), (Open, depth)], (_, _) => Vector2.UnitX, inwards: true);
    }

    /// <summary>Sweeps a profile (half width, height) round a square with sharp corners.</summary>
    static void Strip(MeshBuilder mesh, (float Half, float Y)[] profile, Func<float, float, Vector2> picture, bool inwards = false)
    {
        for (int part = 0; part + 1 < profile.Length; part++)
        for (int quarter = 0; quarter < 4; quarter++)
        {
            Matrix4x4 turn = Matrix4x4.CreateRotationY(quarter * MathF.PI / 2);
            Vector3 At(int i, float side) => Vector3.Transform(new(side * profile[i].Half, profile[i].Y, -profile[i].Half), turn);
            Vector3 a0 = At(part, -1),
                a1 = At(part, 1),
                b0 = At(part + 1, -1),
                b1 = At(part + 1, 1);
            bool upright = profile[part].Half == profile[part + 1].Half;
            Vector3 wanted = upright ? new Vector3(a0.X + a1.X, 0, a0.Z + a1.Z) * (inwards ? -1 : 1) : Vector3.UnitY;
            Vector3 normal = Vector3.Cross(a1 - a0, b0 - a0);
            if (Vector3.Dot(normal, wanted) < 0)
                normal = -normal;
            int Corner(Vector3 at) => mesh.Add(at, normal, picture(at.X, at.Z));
            mesh.Quad(Corner(a0), Corner(a1), Corner(b1), Corner(b0));
        }
    }
}
