using System.Numerics;
using SkiaSharp;

namespace Lumora.Client.Framework;

/// <summary>Reports a press on another widget outside this panel's rectangle. A press on empty space does not count.</summary>
public sealed class UI_ClickOutsideHide : Component
{
    /// <summary>The panel in world coordinates.</summary>
    SKRect m_rect;

    public UiEvent OutSideEvent { get; } = new();

    /// <summary>Measures the panel again.</summary>
    public void OnResize()
    {
        Vector3 from = Transform.ToWorld(new(Transform.Corner, 0)),
            to = Transform.ToWorld(new(Transform.Corner + Transform.Size, 0));
        m_rect = new SKRect(from.X, from.Y, to.X, to.Y).Standardized;
    }

    /// <summary>Projects a screen point onto the plane of the interface.</summary>
    public Vector2 TransToWorldPos(Vector2 screenPos) => Stage.Single<FlatWorld>().ToPlane(screenPos);

    protected override void OnFrame()
    {
        var input = Stage.Host.Input;
        if (!input.PrimaryDown || !Stage.Single<FlatWorld>().OverInterface)
            return;
        // At every press, because the panel may have moved as well as changed its size.
        OnResize();
        var press = TransToWorldPos(input.Pointer);
        if (!m_rect.Contains(press.X, press.Y))
            OutSideEvent.Invoke();
    }
}
