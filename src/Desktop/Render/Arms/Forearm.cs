using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render.Arms;

/// <summary>
/// How an arm goes on behind its wrist, which it leaves halfway between the hand's direction and the direction to the shoulder. The sleeve
/// runs within the triangle of wrist, elbow and shoulder.
/// </summary>
/// <param name="Size">The hand's length.</param>
/// <param name="Place">The forearm bone's transform.</param>
readonly record struct Forearm(Vector3 Wrist, Vector3 Elbow, Vector3 Shoulder, Vector3 Up, float Size, Matrix4x4 Place)
{
    const int LengthSteps = 12;

    public static Forearm Of(in ArmInstance arm)
    {
        Vector3 wrist = arm.Hand.Translation,
            up = Vector3.TransformNormal(Vector3.UnitY, arm.Hand);
        float size = up.Length();
        Vector3 back = Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, arm.Hand));
        Vector3 along = Vector3.Normalize(back * .55f + Vector3.Normalize(arm.Shoulder - wrist) * .45f);
        Vector3 side = Vector3.Normalize(Vector3.Cross(up, along));
        up = Vector3.Cross(along, side);
        if (arm.Hand.GetDeterminant() < 0)
            side = -side;
        Vector3 elbow = wrist + along * (arm.Shoulder - wrist).Length() * .48f;
        return new(wrist, elbow, arm.Shoulder, up, size, Skeleton.Axes(side * size, up * size, along * size, wrist));
    }

    /// <summary>The length of the curve from the wrist to the shoulder.</summary>
    public float SleeveLength()
    {
        Vector3 last = Wrist;
        float length = 0;
        for (int i = 1; i <= LengthSteps; i++)
        {
            float t = (float)i / LengthSteps;
            Vector3 at = Vector3.Lerp(Vector3.Lerp(Wrist, Elbow, t), Vector3.Lerp(Elbow, Shoulder, t), t);
            length += (at - last).Length();
            last = at;
        }
        return length;
    }
}
