using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>Comes in from a little way off each time it is shown, and ends where the template has it.</summary>
public sealed class Entrance : Component
{
    const float Seconds = 0.45f;

    Vector2? rest;
    CanvasGroup? veil;
    float time = Seconds;

    /// <summary>Seconds before it sets out, so that neighbours follow one another.</summary>
    public float Delay { get; set; }

    /// <summary>From where, in design units; y up.</summary>
    public float FromX { get; set; }

    public float FromY { get; set; }

    protected override void OnEnable()
    {
        rest ??= Transform.AnchoredPosition;
        veil ??= Object.GetComponent<CanvasGroup>() ?? Object.AddComponent<CanvasGroup>();
        if (DisplayManager.IsLowQuality())
            return;
        time = -Delay;
        Place();
    }

    protected override void OnFrame()
    {
        if (time >= Seconds)
            return;
        time += Stage.Clock.DeltaTime;
        Place();
    }

    protected override void OnDisable()
    {
        time = Seconds;
        Place();
    }

    void Place()
    {
        var part = Eases.OutQuart(Math.Clamp(time / Seconds, 0, 1));
        Transform.AnchoredPosition = rest!.Value + new Vector2(FromX, FromY) * (1 - part);
        veil!.Alpha = part;
    }
}
