using System.Numerics;

namespace Lumora.Engine.World;

/// <summary>
/// The arithmetic of the 3D world: left-handed, y up, z away from the player, angles in degrees.
/// Matrices are System.Numerics ones (row vectors), so a child's place is child * parent.
/// </summary>
public static class Space
{
    public static float Radians(float degrees) => degrees * (MathF.PI / 180);

    /// <summary>A turn about z, then x, then y. Positive x looks down.</summary>
    public static Matrix4x4 Turn(float x, float y, float z) =>
        Matrix4x4.CreateRotationZ(Radians(z)) * Matrix4x4.CreateRotationX(Radians(x)) * Matrix4x4.CreateRotationY(Radians(y));

    public static Matrix4x4 Turn(Vector3 degrees) => Turn(degrees.X, degrees.Y, degrees.Z);

    public static Matrix4x4 Place(Vector3 position, Vector3 degrees, float scale = 1) =>
        Matrix4x4.CreateScale(scale) * Turn(degrees) * Matrix4x4.CreateTranslation(position);

    /// <summary>
    /// Left-handed perspective: depth grows with w, -1 to 1 between the planes.
    /// The field of view is the vertical one.
    /// </summary>
    public static Matrix4x4 Perspective(float fieldOfView, float aspect, float near, float far)
    {
        float f = 1 / MathF.Tan(Radians(fieldOfView) / 2);
        return new Matrix4x4(
            f / aspect, 0, 0, 0,
            0, f, 0, 0,
            0, 0, (far + near) / (far - near), 1,
            0, 0, -2 * far * near / (far - near), 0);
    }
}
