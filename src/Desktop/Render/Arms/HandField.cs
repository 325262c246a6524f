using System.Numerics;

namespace Lumora.Desktop.Render.Arms;

/// <summary>
/// The hand in its rest pose as a signed distance field: each finger a ball rolled along a curve, the palm a blend of cones and
/// ellipsoids. Negative is inside.
/// </summary>
sealed class HandField
{
    /// <summary>Pieces of a finger's curve.</summary>
    const int Steps = 15;

    /// <summary>A distance beyond all others, from which the search for the nearest part begins.</summary>
    const float Far = 9;

    readonly HandShape shape;
    readonly Vector3[][] joints = new Vector3[5][];
    readonly (Vector3 At, float Radius)[][] curves = new (Vector3, float)[5][];

    public HandField(Skeleton bones)
    {
        shape = bones.Shape;
        for (int d = 0; d < 5; d++)
        {
            joints[d] =
            [
                bones.Rest[Skeleton.BoneOf(d, 0)].Translation,
                bones.Rest[Skeleton.BoneOf(d, 1)].Translation,
                bones.Rest[Skeleton.BoneOf(d, 2)].Translation,
                bones.Tip(d, bones.Rest),
            ];
            float[] radius = shape.Digits[d].Radius;
            Vector3[] way = [.. joints[d]];
            way[3] -= Vector3.Normalize(way[3] - way[2]) * radius[3]; // the ball's front, not its centre, touches the tip
            curves[d] =
            [
                .. Enumerable
                    .Range(0, Steps + 1)
                    .Select(i => (Along(way, (float)i / Steps, Spline), Along(radius, (float)i / Steps, Spline))),
            ];
        }
    }

    public Vector3[] Joints(int digit) => joints[digit];

    public float At(Vector3 p)
    {
        // Fingers blend together only at their roots; farther out a soft blend would tear the webs.
        float web = float.Lerp(.008f, .050f, Step(-.66f, -.50f, p.Z)),
            fingers = Far;
        for (int d = 1; d < 5; d++)
            fingers = Blend(fingers, Digit(d, p), web);
        return Blend(Blend(Palm(p), fingers, .045f), Digit(0, p), .05f);
    }

    public Vector3 Slope(Vector3 p)
    {
        const float e = .002f;
        return new Vector3(
                At(p + Vector3.UnitX * e) - At(p - Vector3.UnitX * e),
                At(p + Vector3.UnitY * e) - At(p - Vector3.UnitY * e),
                At(p + Vector3.UnitZ * e) - At(p - Vector3.UnitZ * e)
            ) / (2 * e);
    }

    public float Digit(int digit, Vector3 p)
    {
        (Vector3 At, float Radius)[] curve = curves[digit];
        float far = (p - curve[Steps / 2].At).Length() - .30f;
        if (far > .12f)
            return far; // an estimate is enough out there
        float value = Far;
        for (int i = 0; i < Steps; i++)
            value = MathF.Min(value, Cone(p, curve[i].At, curve[i + 1].At, curve[i].Radius, curve[i + 1].Radius));
        return shape.Knuckle > 0
            ? Blend(value, (p - joints[digit][1]).Length() - shape.Digits[digit].Radius[1] - shape.Knuckle, .03f)
            : value;
    }

    public float Palm(Vector3 p)
    {
        float k = shape.Palm,
            w = shape.Wrist,
            value = Far;
        Vector3 flat = new(1, 1.10f, 1),
            thumb = joints[0][0],
            thumbJoint = joints[0][1];
        for (int d = 1; d < 5; d++)
        {
            Vector3 root = joints[d][0];
            value = Blend(
                value,
                Cone(
                    p * flat,
                    new Vector3(root.X * .46f, -.004f, -.03f) * flat,
                    (root + new Vector3(0, -.010f, .02f)) * flat,
                    .062f * k,
                    .050f * k
                ),
                .045f
            );
        }
        value = Blend(value, Ball(p, new(.002f, -.022f, -.27f), new Vector3(.135f, .052f, .20f) * k), .05f); // body of the palm
        value = Blend(value, Ball(p, new(-.088f * k, -.038f, -.20f), new Vector3(.050f, .044f, .15f) * k), .05f); // outer edge
        value = Blend(
            value,
            Cone(p, thumb + new Vector3(-.02f, -.005f, .03f), Vector3.Lerp(thumb, thumbJoint, .72f), .060f * k, .050f * k),
            .06f
        ); // ball of the thumb
        value = Blend(
            value,
            Cone(
                p,
                Vector3.Lerp(thumb, thumbJoint, .55f) + new Vector3(-.02f, .012f, 0),
                Vector3.Lerp(joints[1][0], Vector3.Zero, .28f),
                .022f,
                .034f
            ),
            .075f
        ); // web to the forefinger
        Vector3 narrow = p * new Vector3(.78f, 1, 1);
        return Blend(value, Cone(narrow, new(0, -.004f, -.02f), new(0, -.004f, .42f), .077f * w, .088f * w), .075f); // wrist
    }

    /// <summary>0 before the first place, 1 after the second, and a smooth way between.</summary>
    public static float Step(float from, float to, float x)
    {
        x = Math.Clamp((x - from) / (to - from), 0, 1);
        return x * x * (3 - 2 * x);
    }

    /// <summary>The nearer of two surfaces, with a soft seam so wide.</summary>
    static float Blend(float a, float b, float k)
    {
        float h = MathF.Max(k - MathF.Abs(a - b), 0) / k;
        return MathF.Min(a, b) - h * h * k * .25f;
    }

    static float Cone(Vector3 p, Vector3 a, Vector3 b, float radiusA, float radiusB)
    {
        Vector3 along = b - a;
        float t = Math.Clamp(Vector3.Dot(p - a, along) / along.LengthSquared(), 0, 1);
        return (p - a - along * t).Length() - float.Lerp(radiusA, radiusB, t);
    }

    static float Ball(Vector3 p, Vector3 centre, Vector3 radius)
    {
        Vector3 q = (p - centre) / radius;
        float k = q.Length();
        return k < 1e-4f ? -MathF.Min(radius.X, MathF.Min(radius.Y, radius.Z)) : k * (k - 1) / (q / radius).Length();
    }

    static T Along<T>(T[] points, float t, Func<T, T, T, T, float, T> spline)
    {
        int last = points.Length - 1,
            i = Math.Min((int)(t * last), last - 1);
        return spline(points[Math.Max(i - 1, 0)], points[i], points[i + 1], points[Math.Min(i + 2, last)], t * last - i);
    }

    static float Spline(float a, float b, float c, float d, float t) =>
        b + .5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));

    static Vector3 Spline(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        new(Spline(a.X, b.X, c.X, d.X, t), Spline(a.Y, b.Y, c.Y, d.Y, t), Spline(a.Z, b.Z, c.Z, d.Z, t));
}
