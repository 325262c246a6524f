namespace Lumora.Client.Framework;

/// <summary>Spins its object about the local z axis.</summary>
public class AutoRotate : Component
{
    /// <summary>Degrees per second.</summary>
    public float rotateSpeed = -360;

    /// <summary>The present angle in degrees.</summary>
    public float curRotate;

    /// <summary>The angle that is drawn.</summary>
    protected virtual float ShownAngle => curRotate;

    protected override void OnFrame()
    {
        curRotate += Stage.Clock.DeltaTime * rotateSpeed;
        Transform.LocalRotation = new(0, 0, ShownAngle % 360);
    }
}
