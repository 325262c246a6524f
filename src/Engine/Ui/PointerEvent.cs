using System.Numerics;

namespace Lumora.Engine.Ui;

/// <summary>A pointer event. Positions are in UI coordinates; <see cref="Pixels"/> is measured from the screen's lower left corner.</summary>
public readonly record struct PointerEvent(PointerKind Kind, Vector2 Position, Vector2 Delta, Vector2 Pixels, Vector2 Wheel);
