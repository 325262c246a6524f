using System.Numerics;

namespace Lumora.Engine.World;

/// <summary>
/// A 3D camera that looks along its object's z axis. The active camera with the lowest <see cref="Depth"/> renders the scene; the others
/// add the layers they see.
/// </summary>
public sealed class Camera : Component
{
    float fieldOfView = 30;
    int mask = -1,
        depth;

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView
    {
        get => fieldOfView;
        set
        {
            fieldOfView = value;
            Stage.MarkChanged();
        }
    }

    /// <summary>The layers that this camera sees, one bit for each.</summary>
    public int Mask
    {
        get => mask;
        set
        {
            mask = value;
            Stage.MarkChanged();
        }
    }

    public int Depth
    {
        get => depth;
        set
        {
            depth = value;
            Stage.MarkChanged();
        }
    }

    public void ShowLayer(int layer, bool visible) => Mask = visible ? Mask | 1 << layer : Mask & ~(1 << layer);

    public bool Sees(int layer) => (mask >> layer & 1) != 0;

    /// <summary>The projection for an image of that size, with y down.</summary>
    public Lens Lens(Vector2 size) => World.Lens.From(Transform.World, size, fieldOfView);

    /// <summary>The projection for the whole window, in pixels.</summary>
    public Lens ScreenLens => Lens(ScreenSize);

    /// <summary>Projects a world point to pixels from the lower left corner, as used for the pointer.</summary>
    public Vector2 WorldToScreen(Vector3 world)
    {
        Vector2 at = ScreenLens.ToPicture(world);
        return at with { Y = ScreenSize.Y - at.Y };
    }

    /// <summary>The ray through a pixel counted from the lower left corner.</summary>
    public (Vector3 From, Vector3 Direction) ScreenToRay(Vector2 pixel) => ScreenLens.Ray(pixel with { Y = ScreenSize.Y - pixel.Y });

    /// <summary>The point at that distance in front of the camera which shows at a pixel.</summary>
    public Vector3 ScreenToWorld(Vector2 pixel, float distance)
    {
        var (from, direction) = ScreenToRay(pixel);
        Vector3 ahead = Vector3.Normalize(Transform.DirectionToWorld(Vector3.UnitZ));
        return from + direction * (distance / Vector3.Dot(direction, ahead));
    }

    Vector2 ScreenSize => new(Stage.Host.Screen.Width, Stage.Host.Screen.Height);

    protected override void OnEnable() => WorldList.Of(Stage).Add(this);

    protected override void OnDisable() => WorldList.Of(Stage).Remove(this);
}
