/*
 * Polls the pointer in every frame and plays a burst at the pressed point. Bursts are made on
 * demand, and each returns to the pool of its kind when its particles stop.
 */
using System.Numerics;

namespace Lumora.Client.Table;

/// <summary>Shows a pooled particle burst where the screen is pressed; the kinds take turns.</summary>
public sealed class ClickEffect : BaseBehaviour
{
    const int Most = 30,
        PauseMilliseconds = 100;
    const float Size = 1.5f;

    public int effectCount = 3;

    readonly Dictionary<int, Stack<Figure>> effectPool = [];
    int createCount,
        clickIndex;
    /// <summary>
    /// Starts one pause in the past, so a press at time 0 counts: 0 + 100 is not below 100.
    /// </summary>
    long lastTouchTime = -PauseMilliseconds;

    protected override void OnStart()
    {
        for (var kind = 0; kind < effectCount; kind++)
            effectPool[kind] = [];
    }

    protected override void OnFrame() => HandleTouchEvent();

    void HandleTouchEvent()
    {
        if (Stage.Host.Input.PrimaryDown)
            OnTouchStart(Stage.Single<FlatWorld>().PointerPosition);
    }

    void OnTouchStart(Vector2 point)
    {
        if (Stage.Clock.Milliseconds - lastTouchTime < PauseMilliseconds)
            return;
        lastTouchTime = Stage.Clock.Milliseconds;
        // With three kinds, a clickIndex of 4 asks for kind 1. If none is to be had, the index
        // stays and the next press tries the same kind.
        if (GetFreeParticle(clickIndex % effectCount) is not { } burst)
            return;
        clickIndex++;
        burst.Transform.LocalPosition = new(point, 0);
        burst.Transform.LocalScale = new(Size * ParticleScaler.Factor);
        burst.Object.SetActive(true);
        burst.Restart();
    }

    Figure? GetFreeParticle(int kind)
    {
        if (effectPool[kind].TryPop(out var free))
            return free;
        // The limit covers all kinds together, so a kind with an empty pool gets nothing once 30
        // exist, even if others have free bursts.
        if (createCount >= Most)
            return null;
        createCount++;
        var burst = new SceneObject($"dianji_{kind}", Transform).AddComponent<Figure>();
        burst.Source = burst.Object.Name;
        burst.Object.AddComponent<ParticleStop>().stopAction = () =>
        {
            burst.Object.SetActive(false);
            effectPool[kind].Push(burst);
        };
        return burst;
    }
}
