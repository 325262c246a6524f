/*
 * Tracks through Enter and Exit whether the pointer is over the panel, and invokes onOutside in a
 * frame where PrimaryDown is set while it is not.
 */
namespace Lumora.Client.Framework;

/// <summary>Reports a press outside its panel.</summary>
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
