namespace Lumora.Client.Table;

/// <summary>Shrinks an interface effect once on screens that are narrower than the design.</summary>
public sealed class ParticleScaler : Component
{
    public static float Factor => GlobalConst.DesignScreenHeight / App.DeviceManager.GetScreenHeight();

    protected override void OnCreate() => Transform.LocalScale *= Factor;
}
