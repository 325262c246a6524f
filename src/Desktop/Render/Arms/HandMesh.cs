using System.Numerics;

namespace Lumora.Desktop.Render.Arms;

/// <summary>
/// Builds a skinned mesh from a hand's distance field by surface nets: one vertex in every cell that the surface crosses, pulled onto
/// the surface, and one quad per crossed edge. Slow (a fraction of a second): run it on a worker thread.
/// </summary>
sealed class HandMesh
{
    /// <summary>Two corners of the box that holds the whole hand.</summary>
    static readonly Vector3 From = new(-.34f, -.34f, -1.08f),
        To = new(.50f, .14f, .36f);

    readonly Skeleton bones;
    readonly HandField field;
    readonly float cell;

    // The cells of the grid in each direction.
    readonly int wide,
        high,
        deep;
    readonly float[] values;
    readonly int[] corners;

    HandMesh(Skeleton bones, HandField field, float cell)
    {
        this.bones = bones;
        this.field = field;
        this.cell = cell;
        wide = (int)((To.X - From.X) / cell) + 2;
        high = (int)((To.Y - From.Y) / cell) + 2;
        deep = (int)((To.Z - From.Z) / cell) + 2;
        values = new float[wide * high * deep];
        corners = new int[values.Length];
    }

    public static MeshBuilder Build(Skeleton bones, HandField field, float cell) => new HandMesh(bones, field, cell).Build();

    int At(int x, int y, int z) => (z * high + y) * wide + x;

    MeshBuilder Build()
    {
        Parallel.For(
            0,
            deep,
            z =>
            {
                for (int y = 0; y < high; y++)
                for (int x = 0; x < wide; x++)
                    values[At(x, y, z)] = field.At(From + new Vector3(x, y, z) * cell);
            }
        );
        Vector3[] places = Corners();
        var normals = new Vector3[places.Length];
        var shades = new float[places.Length];
        var weights = new float[places.Length][];
        Parallel.For(
            0,
            places.Length,
            i =>
            {
                places[i] = Settle(places[i]);
                normals[i] = Vector3.Normalize(field.Slope(places[i]));
                shades[i] = Shade(places[i], normals[i]);
                weights[i] = Weights(places[i]);
            }
        );
        List<(int A, int B, int C, int D)> quads = Quads();
        weights = Relax(weights, quads);

        var mesh = new MeshBuilder();
        for (int i = 0; i < places.Length; i++)
            Add(mesh, places[i], normals[i], shades[i], weights[i]);
        foreach (var (a, b, c, d) in quads)
        {
            // cut a quad along its shorter diagonal: fewer folds
            if ((places[a] - places[c]).LengthSquared() < (places[b] - places[d]).LengthSquared())
                mesh.Quad(a, b, c, d);
            else
                mesh.Quad(b, c, d, a);
        }
        return mesh;
    }

    /// <summary>One corner in the middle of each cell that the surface crosses.</summary>
    Vector3[] Corners()
    {
        var places = new List<Vector3>();
        for (int z = 0; z + 1 < deep; z++)
        for (int y = 0; y + 1 < high; y++)
        for (int x = 0; x + 1 < wide; x++)
        {
            int inside = 0;
            for (int corner = 0; corner < 8; corner++)
                if (values[At(x + (corner & 1), y + (corner >> 1 & 1), z + (corner >> 2))] < 0)
                    inside++;
            if (inside is 0 or 8)
                continue;
            corners[At(x, y, z)] = places.Count;
            places.Add(From + (new Vector3(x, y, z) + new Vector3(.5f)) * cell);
        }
        return [.. places];
    }

    List<(int, int, int, int)> Quads()
    {
        var quads = new List<(int, int, int, int)>();
        for (int z = 1; z + 1 < deep; z++)
        for (int y = 1; y + 1 < high; y++)
        for (int x = 1; x + 1 < wide; x++)
        {
            bool inside = values[At(x, y, z)] < 0;
            if (inside != values[At(x + 1, y, z)] < 0)
                quads.Add((corners[At(x, y, z)], corners[At(x, y - 1, z)], corners[At(x, y - 1, z - 1)], corners[At(x, y, z - 1)]));
            if (inside != values[At(x, y + 1, z)] < 0)
                quads.Add((corners[At(x, y, z)], corners[At(x - 1, y, z)], corners[At(x - 1, y, z - 1)], corners[At(x, y, z - 1)]));
            if (inside != values[At(x, y, z + 1)] < 0)
                quads.Add((corners[At(x, y, z)], corners[At(x - 1, y, z)], corners[At(x - 1, y - 1, z)], corners[At(x, y - 1, z)]));
        }
        return quads;
    }

    /// <summary>Pulls a corner onto the surface.</summary>
    Vector3 Settle(Vector3 p)
    {
        for (int i = 0; i < 6; i++)
        {
            Vector3 slope = field.Slope(p);
            p -= slope * (field.At(p) / MathF.Max(slope.LengthSquared(), .2f));
        }
        return p;
    }

    /// <summary>Ambient occlusion: darker where the hand blocks its own light.</summary>
    float Shade(Vector3 p, Vector3 normal)
    {
        float closed = 0;
        for (int i = 1; i <= 5; i++)
        {
            float t = .022f * i;
            closed += (t - field.At(p + normal * t)) / MathF.Pow(1.6f, i);
        }
        return Math.Clamp(1 - closed * 9, .25f, 1);
    }

    /// <summary>How much each bone moves a corner.</summary>
    float[] Weights(Vector3 p)
    {
        const float soft = .016f;
        static float Near(float distance) => MathF.Exp(-MathF.Max(distance, -.004f) / soft);
        var weights = new float[Skeleton.Count];
        Span<float> shares = stackalloc float[6];
        shares[5] = Near(field.Palm(p));
        for (int d = 0; d < 5; d++)
            shares[d] = Near(field.Digit(d, p));
        float sum = 0;
        foreach (float share in shares)
            sum += share;

        float arm = HandField.Step(-.10f, .12f, p.Z),
            palm = shares[5] / sum;
        weights[0] += palm * arm;
        weights[1] += palm * (1 - arm);
        Span<float> past = stackalloc float[3]; // how far a corner lies past each joint
        for (int d = 0; d < 5; d++)
        {
            Vector3[] joint = field.Joints(d);
            for (int i = 0; i < 3; i++)
            {
                Vector3 before = Vector3.Normalize(i == 0 ? joint[1] - joint[0] : joint[i] - joint[i - 1]);
                Vector3 along = Vector3.Normalize(before + Vector3.Normalize(joint[i + 1] - joint[i]));
                float width = bones.Shape.Digits[d].Radius[i] * (i == 0 ? 1.25f : .85f);
                past[i] = HandField.Step(-width, width, Vector3.Dot(p - joint[i], along));
            }
            float share = shares[d] / sum;
            weights[1] += share * (1 - past[0]);
            weights[Skeleton.BoneOf(d, 0)] += share * past[0] * (1 - past[1]);
            weights[Skeleton.BoneOf(d, 1)] += share * past[0] * past[1] * (1 - past[2]);
            weights[Skeleton.BoneOf(d, 2)] += share * past[0] * past[1] * past[2];
        }
        return weights;
    }

    /// <summary>Averages the weights with those of the neighbours, so that creases stay soft.</summary>
    static float[][] Relax(float[][] weights, List<(int A, int B, int C, int D)> quads)
    {
        var near = new List<int>[weights.Length];
        for (int i = 0; i < near.Length; i++)
            near[i] = new List<int>(6);
        void Link(int a, int b)
        {
            near[a].Add(b);
            near[b].Add(a);
        }
        foreach (var (a, b, c, d) in quads)
        {
            Link(a, b);
            Link(b, c);
            Link(c, d);
            Link(d, a);
        }
        for (int pass = 0; pass < 3; pass++)
        {
            float[][] old = weights;
            weights = new float[old.Length][];
            Parallel.For(
                0,
                old.Length,
                i =>
                {
                    var mixed = new float[Skeleton.Count];
                    foreach (int neighbour in near[i])
                        for (int bone = 0; bone < mixed.Length; bone++)
                            mixed[bone] += old[neighbour][bone] / near[i].Count;
                    for (int bone = 0; bone < mixed.Length; bone++)
                        mixed[bone] = float.Lerp(old[i][bone], mixed[bone], .5f);
                    weights[i] = mixed;
                }
            );
        }
        return weights;
    }

    // The four strongest bones: numbers in Bones (the fraction of the last is the baked shade), weights in the colour.
    void Add(MeshBuilder mesh, Vector3 place, Vector3 normal, float shade, float[] weights)
    {
        int[] top = [.. Enumerable.Range(0, Skeleton.Count).OrderByDescending(bone => weights[bone]).Take(4)];
        float sum = top.Sum(bone => weights[bone]);
        int Part(int i) => (int)MathF.Round(weights[top[i]] / sum * 255);
        mesh.Colour = MeshBuilder.Rgba(Part(0), Part(1), Part(2));
        int id = mesh.Add(place, normal, Nail(place));
        mesh.Vertices[id] = mesh.Vertices[id] with { Bones = new Vector4(top[0], top[1], top[2], top[3] + .9f * shade) };
    }

    /// <summary>
    /// The distance from the middle of the nearest finger nail, across and along: inside it when shorter than 1. Never negative, or a
    /// triangle between two far corners would pass through the middle and show a speck of the nail's colour.
    /// </summary>
    Vector2 Nail(Vector3 p)
    {
        int nearest = Enumerable.Range(0, 5).MinBy(d => field.Digit(d, p));
        Matrix4x4.Invert(bones.Rest[Skeleton.BoneOf(nearest, 2)], out Matrix4x4 toBone);
        Vector3 q = Vector3.Transform(p, toBone);
        if (q.Z > 0)
            return new(0, 9); // far from any nail
        Digit digit = bones.Shape.Digits[nearest];
        float radius = digit.Radius[3],
            along = MathF.Abs(-q.Z - digit.Length[2] * .66f) / (digit.Length[2] * .36f);
        if (q.Y < radius * .1f)
            along += (radius * .1f - q.Y) / radius * 4; // never on the soft side
        return new(MathF.Abs(q.X) / (radius * .86f), along);
    }
}
