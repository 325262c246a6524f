/*
 * Hands each stage of a drag to its own event, while presses still run through BaseButton.
 */
namespace Lumora.Client.Framework;

/// <summary>A button that can be dragged too.</summary>
public class BaseDragButton : BaseButton
{
    public UiEvent<PointerEvent> m_OnDragEvent { get; } = new();
    public UiEvent<PointerEvent> m_OnBeginDragEvent { get; } = new();
    public UiEvent<PointerEvent> m_OnEndDragEvent { get; } = new();

    /// <summary>
    /// Like the two overrides below, this does not call the base method, so listeners alone decide
    /// what moves.
    /// </summary>
    protected override void Drag(PointerEvent e) => m_OnDragEvent.Invoke(e);

    protected override void BeginDrag(PointerEvent e) => m_OnBeginDragEvent.Invoke(e);

    protected override void EndDrag(PointerEvent e) => m_OnEndDragEvent.Invoke(e);
}
