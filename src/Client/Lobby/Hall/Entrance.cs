using System.Numerics;

namespace Lumora.Client.Lobby;

/// <summary>Slides and fades its object into place each time it is shown.</summary>
public sealed class Entrance : Component
{
    const float Seconds = 0.45f;

    /// <summary>However late an object arrives, it is seen early: the place must not look empty.</summary>
    const float FadeSeconds = 0.2f;

    Vector2? rest;
    CanvasGroup? fade;
    float time = float.MaxValue;

    /// <summary>Seconds by which it arrives later, to stagger neighbouring objects.</summary>
    public float Delay { get; set; }

    /// <summary>Start offset in design units; y up.</summary>
    public float FromX { get; set; }

    public float FromY { get; set; }

    protected override void OnEnable()
    {
        rest ??= Transform.AnchoredPosition;
        fade ??= Object.GetComponent<CanvasGroup>() ?? Object.AddComponent<CanvasGroup>();
        if (DisplayManager.IsLowQuality())
            return;
        time = 0;
        Place();
    }

    protected override void OnFrame()
    {
        if (time >= Seconds + Delay || !Stage.Scenes.IsComplete)
            return;
        time += Stage.Clock.DeltaTime;
        Place();
    }

    protected override void OnDisable()
    {
        time = Seconds + Delay;
        Place();
    }

    void Place()
    {
        var part = Eases.OutQuart(MathF.Min(1, time / (Seconds + Delay)));
        Transform.AnchoredPosition = rest!.Value + new Vector2(FromX, FromY) * (1 - part);
        fade!.Alpha = MathF.Min(1, time / FadeSeconds);
    }
}
