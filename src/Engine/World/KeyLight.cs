using System.Numerics;

namespace Lumora.Engine.World;

/// <summary>The lamp that lights the table and casts its shadows. It stands to the left, beyond the table; only its height varies.</summary>
public sealed class KeyLight : WorldModel
{
    public const float DefaultTilt = 59.2f;

    static readonly Vector2 Bearing = Vector2.Normalize(new(-.3865f, .3359f));

    float tilt = DefaultTilt;

    /// <summary>
    /// The light's elevation in degrees. Never below the default, because partial redraws assume that shadows are no longer than that.
    /// </summary>
    public float Tilt
    {
        get => tilt;
        set => Set(ref tilt, Math.Clamp(value, DefaultTilt, 90));
    }

    /// <summary>The unit vector towards a lamp of that tilt.</summary>
    public static Vector3 Direction(float tilt)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(tilt));
        return new(Bearing.X * cos, sin, Bearing.Y * cos);
    }

    internal override void Gather(ModelGroup group, WorldFrame frame) => frame.LightTilt = tilt;
}
