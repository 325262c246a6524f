using System.Numerics;

namespace Lumora.Engine.World;

/// <summary>
/// 3D maths: left-handed, y up, z away from the player, angles in degrees.
/// Matrices are System.Numerics ones (row vectors), so a child's world matrix is child * parent.
/// </summary>
public static class Space
{
    public static float Radians(float degrees) => degrees * (MathF.PI / 180);

    /// <summary>A rotation about z, then x, then y. Positive x looks down.</summary>
    public static Matrix4x4 Turn(float x, float y, float z) =>
        Matrix4x4.CreateRotationZ(Radians(z)) * Matrix4x4.CreateRotationX(Radians(x)) * Matrix4x4.CreateRotationY(Radians(y));

    public static Matrix4x4 Turn(Vector3 degrees) => Turn(degrees.X, degrees.Y, degrees.Z);

    /// <summary>The inverse of <see cref="Turn(Vector3)"/>: a matrix's Euler angles in degrees, ignoring scale and translation.</summary>
    public static Vector3 Angles(in Matrix4x4 matrix)
    {
        Vector3 x = Vector3.Normalize(new(matrix.M11, matrix.M12, matrix.M13)),
            y = Vector3.Normalize(new(matrix.M21, matrix.M22, matrix.M23)),
            z = Vector3.Normalize(new(matrix.M31, matrix.M32, matrix.M33));
        bool steep = MathF.Abs(z.Y) > .99999f; // gimbal lock: only the sum of the other two angles is known
        return new Vector3(
                MathF.Asin(Math.Clamp(-z.Y, -1, 1)),
                steep ? MathF.Atan2(-x.Z, x.X) : MathF.Atan2(z.X, z.Z),
                steep ? 0 : MathF.Atan2(x.Y, y.Y)
            ) * (180 / MathF.PI);
    }

    public static Matrix4x4 Place(Vector3 position, Vector3 degrees, float scale = 1) =>
        Matrix4x4.CreateScale(scale) * Turn(degrees) * Matrix4x4.CreateTranslation(position);

    /// <summary>
    /// Left-handed perspective: depth grows with w, -1 to 1 between the planes.
    /// The field of view is the vertical one.
    /// </summary>
    public static Matrix4x4 Perspective(float fieldOfView, float aspect)
    {
        const float near = .1f,
            far = 40;
        float f = 1 / MathF.Tan(Radians(fieldOfView) / 2);
        return new Matrix4x4
        {
            M11 = f / aspect,
            M22 = f,
            M33 = (far + near) / (far - near),
            M34 = 1,
            M43 = -2 * far * near / (far - near),
        };
    }
}
