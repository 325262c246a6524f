namespace Lumora.Engine.Ui;

/// <summary>How a button's state tints a picture that has no sprite of its own for that state.</summary>
enum PointerFeedback
{
    None,
    Hovered,
    Pressed,
    Disabled,
}
