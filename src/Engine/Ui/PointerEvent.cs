using System.Numerics;

namespace Lumora.Engine.Ui;

[Flags]
public enum PointerKind
{
    None = 0,
    Enter = 1,
    Exit = 2,
    Down = 4,
    Up = 8,
    Click = 16,
    BeginDrag = 32,
    Drag = 64,
    EndDrag = 128,
    Scroll = 256,
}

/// <summary>A pointer event. Positions are in UI coordinates; <see cref="Pixels"/> is measured from the screen's lower left corner.</summary>
public readonly record struct PointerEvent(
    PointerKind Kind,
    int Id,
    Vector2 Position,
    Vector2 Delta,
    Vector2 PressPosition,
    Vector2 Pixels,
    Vector2 Wheel,
    SceneObject? Hit
);
