namespace Lumora.Client.TableUi;

/// <summary>While the player holds free space of the window, it fades, so that he sees the table behind it.</summary>
public abstract partial class BaseGoldResultWindow
{
    /// <summary>Alpha per second: a fade takes ten frames at 60 a second.</summary>
    const float FadeSpeed = 6;

    public Transform touchArea = null!;
    float curAlpha = 1,
        alphaSpeed;
    double lastPress = double.NegativeInfinity;

    /// <summary>The player is looking at the table or at one row after the other.</summary>
    bool IsBeingRead => curAlpha < 1 || Stage.Clock.Time - lastPress < OfferDelay;

    public override void InitUI()
    {
        base.InitUI();
        var trigger = touchArea.Object.AddComponent<EventTrigger>();
        trigger.Add(PointerKind.Down, _ => OnMouseDown());
        trigger.Add(PointerKind.Up, _ => OnMouseUp());
    }

    /// <summary>Buttons and windows in front take their own presses, so only presses on free space arrive here.</summary>
    void OnMouseDown() => alphaSpeed = -FadeSpeed;

    void OnMouseUp() => alphaSpeed = FadeSpeed;

    protected override void OnFrame()
    {
        if (Stage.Host.Input.PrimaryDown)
            lastPress = Stage.Clock.Time;
        HandleTouchEvent();
    }

    /// <summary>Fades the window a little further.</summary>
    void HandleTouchEvent()
    {
        var next = Math.Clamp(curAlpha + alphaSpeed * Stage.Clock.DeltaTime, 0, 1);
        if (next == curAlpha)
            return;
        curAlpha = next;
        Object.GetComponent<CanvasGroup>()!.Alpha = curAlpha;
    }
}
