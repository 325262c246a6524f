/*
 * Each kind except None must match a Responder method's name.
 */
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
