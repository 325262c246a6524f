/*
 * Lists the keys that IInput reports, with editing commands such as Copy as single values.
 */
namespace Lumora.Engine.Platform;

public enum Key
{
    Escape,
    Enter,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Tab,
    SelectAll,
    Copy,
    Cut,
    Paste,
    Shift,
    F1,
    F2,
    F3,
    F4,
    F5,
    F11,
}
