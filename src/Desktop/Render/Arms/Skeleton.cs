using System.Numerics;
using Lumora.Engine.World;

namespace Lumora.Desktop.Render.Arms;

/// <summary>The bones of a hand: 0 forearm, 1 hand, then three for each digit from the thumb on.</summary>
sealed class Skeleton
{
    public const int Count = 17;

    /// <summary>The number of a digit's bone; joint 0 is at its root.</summary>
    public static int BoneOf(int digit, int joint) => 2 + digit * 3 + joint;

    public HandShape Shape { get; }

    /// <summary>Bone to model in the rest pose, in which the mesh is made.</summary>
    public Matrix4x4[] Rest { get; } = new Matrix4x4[Count];

    readonly Matrix4x4[] restInverse = new Matrix4x4[Count],
        digitRoots = new Matrix4x4[5];

    public Skeleton(HandShape shape)
    {
        Shape = shape;
        HandPose rest = default;
        for (int d = 0; d < 5; d++)
        {
            Digit digit = shape.Digits[d];
            Vector3 z = -digit.Along,
                y = Vector3.Normalize(-digit.Pad - z * Vector3.Dot(-digit.Pad, z)),
                x = Vector3.Cross(y, z);
            digitRoots[d] = Axes(x, y, z, digit.Root);
            for (int joint = 0; joint < 3; joint++)
                rest[d * 3 + joint] = digit.Rest[joint];
        }
        Place(rest, Matrix4x4.Identity, Matrix4x4.Identity, Rest);
        for (int i = 0; i < Count; i++)
            Matrix4x4.Invert(Rest[i], out restInverse[i]);
    }

    public static Matrix4x4 Axes(Vector3 x, Vector3 y, Vector3 z, Vector3 at) =>
        new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, at.X, at.Y, at.Z, 1);

    /// <summary>Bone to world for a pose; forearm and hand are given.</summary>
    public void Place(in HandPose pose, in Matrix4x4 forearm, in Matrix4x4 hand, Span<Matrix4x4> bones)
    {
        bones[0] = forearm;
        bones[1] = hand;
        for (int d = 0; d < 5; d++)
        {
            Matrix4x4 parent = digitRoots[d] * hand;
            for (int joint = 0; joint < 3; joint++)
            {
                Matrix4x4 turn = joint == 0 ? Matrix4x4.CreateRotationZ(Space.Radians(pose.Twist(d))) : Matrix4x4.Identity;
                turn *= Matrix4x4.CreateRotationX(Space.Radians(-pose.Bend(d, joint)));
                if (joint == 0)
                    turn *= Matrix4x4.CreateRotationY(Space.Radians(-pose.Side(d)));
                else
                    turn *= Matrix4x4.CreateTranslation(0, 0, -Shape.Digits[d].Length[joint - 1]);
                bones[BoneOf(d, joint)] = parent = turn * parent;
            }
        }
    }

    /// <summary>The skinning matrices from the rest pose to this one, as three rows per bone.</summary>
    public void Skin(ReadOnlySpan<Matrix4x4> bones, Span<Vector4> rows)
    {
        for (int i = 0; i < Count; i++)
            ShaderProgram.WriteRows(restInverse[i] * bones[i], rows[(i * 3)..]);
    }

    public Vector3 Tip(int digit, ReadOnlySpan<Matrix4x4> bones) =>
        Vector3.Transform(new(0, 0, -Shape.Digits[digit].Length[2]), bones[BoneOf(digit, 2)]);
}
