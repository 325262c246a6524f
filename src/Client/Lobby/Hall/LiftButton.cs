namespace Lumora.Client.Lobby;

/// <summary>A button that rises and glows when the pointer is over it.</summary>
public sealed class LiftButton : BaseButton
{
    const float Seconds = 0.16f,
        Brightest = 0.75f;

    float raised,
        wanted,
        home;

    /// <summary>How far it rises, in design units.</summary>
    public float Lift { get; set; } = 8;

    /// <summary>The light behind it.</summary>
    public Image? Glow;

    protected override void Enter(PointerEvent e)
    {
        base.Enter(e);
        wanted = Interactable ? 1 : 0;
    }

    protected override void Exit(PointerEvent e)
    {
        base.Exit(e);
        wanted = 0;
    }

    protected override void OnDisable()
    {
        wanted = 0;
        if (raised != 0)
            Place(0);
    }

    protected override void OnFrame()
    {
        if (raised == wanted)
            return;
        if (raised == 0)
            home = Transform.AnchoredPosition.Y; // a group may have moved it since
        var step = Stage.Clock.DeltaTime / Seconds;
        Place(wanted > raised ? MathF.Min(wanted, raised + step) : MathF.Max(wanted, raised - step));
    }

    void Place(float part)
    {
        raised = part;
        var eased = Eases.OutSine(part);
        Transform.AnchoredPosition = Transform.AnchoredPosition with { Y = home + Lift * eased };
        if (Glow != null)
            Glow.Alpha = eased * Brightest;
    }
}
