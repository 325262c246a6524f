namespace Lumora.Client.Framework;

/// <summary>Tells a press that lands beside its panel.</summary>
public sealed class ClickOutside : Responder
{
    bool isPointerInside;

    public UiEvent onOutside { get; } = new();

    protected override void Enter(PointerEvent e) => isPointerInside = true;

    protected override void Exit(PointerEvent e) => isPointerInside = false;

    protected override void OnFrame()
    {
        if (Stage.Host.Input.PrimaryDown && !isPointerInside)
            onOutside.Invoke();
    }
}

/// <summary>The same by the panel's own rectangle: a press on any other widget counts, one on nothing does not.</summary>
public sealed class UI_ClickOutsideHide : Component
{
    public UiEvent OutSideEvent { get; } = new();

    protected override void OnFrame()
    {
        if (!Stage.Host.Input.PrimaryDown)
            return;
        var world = Stage.Single<FlatWorld>();
        if (world.OverInterface && !Transform.Covers(Transform.ToFlat(world.PointerPosition)))
            OutSideEvent.Invoke();
    }
}
