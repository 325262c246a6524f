namespace Lumora.Client.Framework;

/// <summary>Pulses the opacity of a material.</summary>
public sealed class MaterialShine : Component
{
    /// <summary>Where in the pulse it starts: radians, not degrees, which makes the material nearly opaque at first.</summary>
    const float Phase = 90;

    [SetByCode]
    public Material? targetMat;

    /// <summary>Radians per second.</summary>
    public float shineScale = 5;

    bool isShining;
    float pastTime;

    [CalledByPatches]
    public void StartShine() => isShining = true;

    [CalledByPatches]
    public void StopShine(float alpha)
    {
        (pastTime, isShining) = (0, false);
        targetMat?.AlphaScale = alpha;
    }

    protected override void OnFrame()
    {
        if (!isShining || targetMat == null)
            return;
        pastTime += Stage.Clock.DeltaTime;
        targetMat.AlphaScale = 0.5f + 0.5f * MathF.Sin(pastTime * shineScale + Phase);
    }
}
