using System.Numerics;

namespace Lumora.Desktop.Render;

/// <summary>
/// Collects vertices and triangles. Each triangle is wound counter-clockwise as seen from its normals' side in the left-handed world,
/// so back-face culling always works.
/// </summary>
sealed class MeshBuilder
{
    /// <summary>How often the picture of the wood's grain repeats along a unit of a frame.</summary>
    const float Grain = 1.3f;

    /// <summary>Normals are shared where the cosine of a profile's bend is larger than this.</summary>
    const float SoftBend = .55f;

    public List<Vertex> Vertices { get; } = [];
    public List<ushort> Indices { get; } = [];

    /// <summary>The colour of vertices added from now on. The shaders read materials from it.</summary>
    public uint Colour { get; set; } = uint.MaxValue;

    public static uint Rgba(int red, int green, int blue, int alpha = 255) => (uint)(red | green << 8 | blue << 16 | alpha << 24);

    public int Add(Vector3 position, Vector3 normal, Vector2 picture)
    {
        if (Vertices.Count > ushort.MaxValue)
            throw new InvalidOperationException("A mesh holds at most 65536 corners.");
        Vertices.Add(
            new Vertex
            {
                Position = position,
                Normal = Vector3.Normalize(normal),
                Picture = picture,
                Colour = Colour,
            }
        );
        return Vertices.Count - 1;
    }

    public void Triangle(int a, int b, int c)
    {
        Vertex va = Vertices[a],
            vb = Vertices[b],
            vc = Vertices[c];
        var side = Vector3.Cross(vb.Position - va.Position, vc.Position - va.Position);
        if (side.LengthSquared() < 1e-16f)
            return;
        if (Vector3.Dot(side, va.Normal + vb.Normal + vc.Normal) > 0)
            (b, c) = (c, b);
        Indices.Add((ushort)a);
        Indices.Add((ushort)b);
        Indices.Add((ushort)c);
    }

    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    public void Add(MeshBuilder part)
    {
        int first = Vertices.Count;
        if (first + part.Vertices.Count > ushort.MaxValue + 1)
            throw new InvalidOperationException("A mesh holds at most 65536 corners.");
        Vertices.AddRange(part.Vertices);
        foreach (ushort corner in part.Indices)
            Indices.Add((ushort)(first + corner));
    }

    /// <summary>A level rectangle; the picture's top lies at its far edge.</summary>
    public void Plane(Vector2 near, Vector2 far, float y, Vector2 pictureMin, Vector2 pictureMax)
    {
        int a = Add(new(near.X, y, near.Y), Vector3.UnitY, new(pictureMin.X, pictureMax.Y));
        int b = Add(new(far.X, y, near.Y), Vector3.UnitY, pictureMax);
        int c = Add(new(far.X, y, far.Y), Vector3.UnitY, new(pictureMax.X, pictureMin.Y));
        int d = Add(new(near.X, y, far.Y), Vector3.UnitY, pictureMin);
        Quad(a, b, c, d);
    }

    /// <summary>
    /// A box with edges rounded in the given number of steps. Each vertex is a corner of the inner box plus a direction times the
    /// radius; that direction is also its normal.
    /// </summary>
    public void RoundedBox(Vector3 size, float radius, int steps, Vector3 centre = default)
    {
        Vector3 inner = size / 2 - new Vector3(radius);
        int lines = 2 * steps + 2; // steps + 1 on each rounded rim of a face
        float Angle(int line) => line <= steps ? -(1 - (float)line / steps) : (float)(line - steps - 1) / steps;

        for (int face = 0; face < 6; face++)
        {
            int axis = face / 2,
                u = (axis + 1) % 3,
                v = (axis + 2) % 3;
            float side = face % 2 == 0 ? 1 : -1;
            var ids = new int[lines, lines];
            for (int i = 0; i < lines; i++)
            for (int j = 0; j < lines; j++)
            {
                Vector3 direction = default,
                    corner = default;
                direction[axis] = side;
                direction[u] = MathF.Tan(Angle(i) * MathF.PI / 4);
                direction[v] = MathF.Tan(Angle(j) * MathF.PI / 4);
                direction = Vector3.Normalize(direction);
                corner[axis] = side * inner[axis];
                corner[u] = (i <= steps ? -1 : 1) * inner[u];
                corner[v] = (j <= steps ? -1 : 1) * inner[v];
                ids[i, j] = Add(corner + direction * radius + centre, direction, default);
            }
            for (int i = 0; i + 1 < lines; i++)
            for (int j = 0; j + 1 < lines; j++)
                Quad(ids[i, j], ids[i + 1, j], ids[i + 1, j + 1], ids[i, j + 1]);
        }
    }

    /// <summary>Sweeps a profile (way outwards, height) round a rectangle with round corners: rims, aprons, waists.</summary>
    public void Frame(float halfX, float halfZ, float corner, (float Out, float Y)[] profile, int steps)
    {
        var path = new List<(Vector2 Centre, Vector2 Direction)>();
        for (int quarter = 0; quarter < 4; quarter++)
        {
            float x = quarter is 0 or 3 ? 1 : -1,
                z = quarter < 2 ? 1 : -1;
            for (int i = 0; i <= steps; i++)
            {
                float angle = (quarter + (float)i / steps) * MathF.PI / 2;
                path.Add((new(x * (halfX - corner), z * (halfZ - corner)), new(MathF.Cos(angle), MathF.Sin(angle))));
            }
        }
        path.Add(path[0]);

        Vector2[] normals = ProfileNormals(profile, outwards: false);
        for (int part = 0; part + 1 < profile.Length; part++)
        {
            var (out0, y0) = profile[part];
            var (out1, y1) = profile[part + 1];
            Vector2 n0 = normals[part * 2],
                n1 = normals[part * 2 + 1],
                last = default;
            float length = 0;
            int lastA = -1,
                lastB = -1;
            for (int i = 0; i < path.Count; i++)
            {
                var (centre, direction) = path[i];
                Vector2 a = centre + direction * (corner + out0),
                    b = centre + direction * (corner + out1);
                if (i > 0)
                    length += ((a + b) / 2 - last).Length();
                last = (a + b) / 2;
                int idA = Add(new(a.X, y0, a.Y), new(direction.X * n0.X, n0.Y, direction.Y * n0.X), new Vector2(length, out0 - y0) * Grain);
                int idB = Add(new(b.X, y1, b.Y), new(direction.X * n1.X, n1.Y, direction.Y * n1.X), new Vector2(length, out1 - y1) * Grain);
                if (i > 0)
                    Quad(lastA, idA, idB, lastB);
                (lastA, lastB) = (idA, idB);
            }
        }
    }

    /// <summary>A surface of revolution about a vertical axis; the profile (radius, height) runs upwards.</summary>
    public void Lathe((float Radius, float Y)[] profile, Vector3 at, int steps)
    {
        Vector2[] normals = ProfileNormals(profile, outwards: true);
        for (int part = 0; part + 1 < profile.Length; part++)
        {
            var (r0, y0) = profile[part];
            var (r1, y1) = profile[part + 1];
            Vector2 n0 = normals[part * 2],
                n1 = normals[part * 2 + 1];
            int lastA = -1,
                lastB = -1;
            for (int i = 0; i <= steps; i++)
            {
                float angle = i * MathF.Tau / steps,
                    cos = MathF.Cos(angle),
                    sin = MathF.Sin(angle);
                int a = Add(at + new Vector3(cos * r0, y0, sin * r0), new(cos * n0.X, n0.Y, sin * n0.X), new(y0 * .8f, angle * .16f));
                int b = Add(at + new Vector3(cos * r1, y1, sin * r1), new(cos * n1.X, n1.Y, sin * n1.X), new(y1 * .8f, angle * .16f));
                if (i > 0)
                    Quad(lastA, a, b, lastB);
                (lastA, lastB) = (a, b);
            }
        }
    }

    /// <summary>Normals at both ends of each part of a profile: shared where the profile bends softly, apart at an edge.</summary>
    static Vector2[] ProfileNormals((float X, float Y)[] profile, bool outwards)
    {
        int parts = profile.Length - 1;
        var own = new Vector2[parts];
        for (int i = 0; i < parts; i++)
        {
            var along = new Vector2(profile[i + 1].X - profile[i].X, profile[i + 1].Y - profile[i].Y);
            own[i] = Vector2.Normalize(outwards ? new(along.Y, -along.X) : new(-along.Y, along.X));
        }
        Vector2 Shared(int part, int neighbour) =>
            neighbour >= 0 && neighbour < parts && Vector2.Dot(own[part], own[neighbour]) > SoftBend
                ? Vector2.Normalize(own[part] + own[neighbour])
                : own[part];
        var both = new Vector2[parts * 2];
        for (int i = 0; i < parts; i++)
        {
            both[i * 2] = Shared(i, i - 1);
            both[i * 2 + 1] = Shared(i, i + 1);
        }
        return both;
    }
}
