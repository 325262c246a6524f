using System.Numerics;

namespace Lumora.Desktop.Machine;

/// <summary>
/// A press or release of the left button, or a turn of the wheel, left and up positive. The place is in the unit of the window library.
/// </summary>
readonly record struct MouseEvent(bool IsDown, Vector2 Wheel, Vector2 At);
