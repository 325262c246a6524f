using System.Numerics;
using SkiaSharp;

namespace Lumora.Engine.World;

/// <summary>
/// A camera's projection from world space to image coordinates, x right and y down. Drawing, effects, picking and tests all share it, so
/// they always agree.
/// </summary>
/// <param name="View">World to camera.</param>
/// <param name="FieldOfView">Vertical, in degrees.</param>
/// <param name="Size">The image's size, in the units wanted for the results.</param>
public readonly record struct Lens(Matrix4x4 View, float FieldOfView, Vector2 Size)
{
    float Focal => 1 / MathF.Tan(Space.Radians(FieldOfView) / 2);

    /// <summary>A camera at a place, tilted down by some degrees.</summary>
    public static Lens At(Vector3 eye, float tilt, Vector2 size, float fieldOfView = 30) =>
        From(Space.Place(eye, new(tilt, 0, 0)), size, fieldOfView);

    /// <summary>A camera with the given camera-to-world matrix.</summary>
    public static Lens From(in Matrix4x4 camera, Vector2 size, float fieldOfView = 30)
    {
        Matrix4x4.Invert(camera, out Matrix4x4 view);
        return new Lens(view, fieldOfView, size);
    }

    /// <summary>The world-to-clip matrix for the GPU.</summary>
    public Matrix4x4 ToClip() => View * Space.Perspective(FieldOfView, Size.X / Size.Y);

    public Vector2 ToPicture(Vector3 world) => ToPicture(world, out _);

    /// <param name="scale">Picture units that one world unit takes up at that depth; 0 behind the camera.</param>
    public Vector2 ToPicture(Vector3 world, out float scale)
    {
        Vector3 at = Vector3.Transform(world, View);
        scale = at.Z > 0 ? Focal * Size.Y / 2 / at.Z : 0;
        return new(Size.X / 2 + at.X * scale, Size.Y / 2 - at.Y * scale);
    }

    /// <summary>
    /// The matrix that projects an object's xy plane into the image, for 2D drawing (y down) on a 3D surface such as the table or a tile.
    /// </summary>
    public SKMatrix Flatten(in Matrix4x4 world)
    {
        Matrix4x4 v = world * View;
        float focal = Focal * Size.Y / 2,
            middle = Size.X / 2,
            centre = Size.Y / 2,
            near = v.M43 != 0 ? v.M43 : 1e-6f;
        return new SKMatrix(
            (middle * v.M13 + focal * v.M11) / near,
            -(middle * v.M23 + focal * v.M21) / near,
            (middle * v.M43 + focal * v.M41) / near,
            (centre * v.M13 - focal * v.M12) / near,
            -(centre * v.M23 - focal * v.M22) / near,
            (centre * v.M43 - focal * v.M42) / near,
            v.M13 / near,
            -v.M23 / near,
            v.M43 / near
        );
    }

    /// <summary>From the camera through a point of the picture; the direction has length 1.</summary>
    public (Vector3 From, Vector3 Direction) Ray(Vector2 point)
    {
        Matrix4x4.Invert(View, out Matrix4x4 camera);
        float unit = 2 / (Focal * Size.Y);
        var direction = new Vector3((point.X - Size.X / 2) * unit, (Size.Y / 2 - point.Y) * unit, 1);
        return (camera.Translation, Vector3.Normalize(Vector3.TransformNormal(direction, camera)));
    }
}
