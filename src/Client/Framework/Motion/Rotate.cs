using System.Numerics;

namespace Lumora.Client.Framework;

/// <summary>Spins its object about the vertical axis; its parents must not be tilted.</summary>
public sealed class Rotate : Component
{
    const float DegreesPerSecond = 100;

    Vector3 angle;

    protected override void OnStart() => angle = Transform.LocalRotation;

    protected override void OnFrame()
    {
        angle.Y = (angle.Y + Stage.Clock.DeltaTime * DegreesPerSecond) % 360;
        Transform.LocalRotation = angle;
    }
}
