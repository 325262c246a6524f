using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>Slides and fades its object into place each time it is shown.</summary>
public sealed class Entrance : Component
{
    const float Seconds = 0.45f;

    Vector2? rest;
    CanvasGroup? veil;
    float time = Seconds;

    /// <summary>Delay in seconds, to stagger neighbouring objects.</summary>
    public float Delay { get; set; }

    /// <summary>Start offset in design units; y up.</summary>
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
        if (time >= Seconds || !Stage.Scenes.IsComplete)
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
