namespace Lumora.Client.Table;

/// <summary>Reports the end of the particle effect on its object, once for each play.</summary>
public sealed class ParticleStop : Component
{
    [SetByCode]
    public Action? stopAction;

    bool reported;

    protected override void OnEnable() => reported = false;

    protected override void OnLateFrame()
    {
        var over = Object.GetComponent<IEffect>() is { Over: true };
        if (over == reported)
            return;
        reported = over;
        if (over)
            stopAction?.Invoke();
    }
}
